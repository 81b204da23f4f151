#pragma once
#include <memory>
#include <string>
#include <unordered_map>

namespace engine {

/// Plays one track of music, and up to 32 effects at a time. The file type is recognised by its content, not by its
/// name. Volumes go from 0 to 1; with 0 the music continues silently. Missing files and devices are logged, and the
/// game continues without sound. Main thread only.
class Audio {
 public:
  Audio();
  ~Audio();

  void preloadMusic(const std::string& file);
  void playMusic(const std::string& file, bool loop);  ///< replaces the current track
  void pauseMusic();
  void resumeMusic();
  void rewindMusic();
  void stopMusic();  ///< frees the data of the track, too
  void setMusicVolume(float volume);

  void preloadEffect(const std::string& file);
  bool areEffectsThere() const;                                ///< true if none is still being loaded
  int playEffect(const std::string& file, bool loop = false);  ///< returns a unique id, from 1 up
  void unloadEffect(const std::string& file);                  ///< stops the effect first
  void pauseEffects();
  void resumeEffects();
  void stopEffects();
  void setEffectsVolume(float volume);

  /// Closes the device while the app is in the background. After `wake` the music continues where it stopped; effects
  /// don't.
  void rest();
  void wake();

 private:
  struct Track;
  struct Effect;

  void open();
  std::unique_ptr<Track> loadMusic(const std::string& file) const;
  Effect* findEffect(const std::string& file);

  std::unique_ptr<Track> music_, nextMusic_;
  std::unordered_map<std::string, std::unique_ptr<Effect>> effects_;
  int lastEffect_ = 0;
  bool rests_ = false;
  int musicVolume_ = 0, effectsVolume_ = 0;  // while resting
};

/// The game's sound. The first call opens the device.
Audio& audio();

}  // namespace engine
