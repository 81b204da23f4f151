#pragma once
#include <memory>
#include <string>
#include <unordered_map>

namespace engine {

/// What the player hears: one track of music, and any number of effects at once. The first bytes of
/// a file decide what kind it is, not its name. Volumes go from 0 to 1; what plays at 0 runs on
/// unheard. A missing file, or no sound device, is a word in the log: the game goes on as if it had
/// played. Main thread only.
class Audio {
 public:
  Audio();
  ~Audio();

  void preloadMusic(const std::string& file);
  void playMusic(const std::string& file, bool loop);  ///< in place of the track before
  void pauseMusic();
  void resumeMusic();
  void rewindMusic();
  void stopMusic();  ///< and lets go of its data
  void setMusicVolume(float volume);

  void preloadEffect(const std::string& file);
  bool areEffectsThere() const;  ///< all that were asked for; see `LatePictures::areAllThere`
  int playEffect(const std::string& file, bool loop = false);  ///< a new id each time, from 1 up
  void unloadEffect(const std::string& file);                  ///< silences it, too
  void pauseEffects();
  void resumeEffects();
  void stopEffects();
  void setEffectsVolume(float volume);

  /// Closes the device, which would go on mixing while the player is elsewhere. What is asked of it meanwhile is heard
  /// after `wake`: the music goes on where it was, effects are over.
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
  int musicVolume_ = 0, effectsVolume_ = 0;  // while it rests
};

/// The game's own. The device opens at the first call.
Audio& audio();

}  // namespace engine
