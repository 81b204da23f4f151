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
  int playEffect(const std::string& file, bool loop = false);  ///< a new id each time, from 1 up
  void unloadEffect(const std::string& file);                  ///< silences it, too
  void pauseEffects();
  void resumeEffects();
  void stopEffects();
  void setEffectsVolume(float volume);

 private:
  struct Track;
  struct Effect;

  static std::unique_ptr<Track> loadMusic(const std::string& file);
  Effect* findEffect(const std::string& file);

  std::unique_ptr<Track> music_, nextMusic_;
  std::unordered_map<std::string, std::unique_ptr<Effect>> effects_;
  int lastEffect_ = 0;
};

/// The game's own. The device opens at the first call.
Audio& audio();

}  // namespace engine
