#pragma once
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>

#include "Classes/lib/shared_manager.h"

/// Music and effects by key; skills have a number for theirs. It keeps the player's two switches. A
/// channel that is switched off plays on unheard.
class QZSoundManager final : public Object, public SharedManager<QZSoundManager> {
 public:
  /// What `playSfx` gives for a sound that nobody has registered.
  static constexpr int kNoSound = 0x7fffffff;

  bool init();

  void registerBgm(std::string_view key, std::string_view file);
  void registerSfx(std::string_view key, std::string_view file);
  void registerSfx(int id, std::string_view file);

  // --- Music. The track that plays already just goes on.
  void playBgm(std::string_view key, bool loop);
  void switchBgm(std::string_view key, bool loop);  ///< lets go of the old one first
  void stopBgm();
  void pauseBgm();
  void resumeBgm();
  void reloadBgm();  ///< begins the track anew, when the sound device was lost

  // --- Effects, by text or number
  template <class Key>
  void preloadSfx(const Key& key) {
    if (const std::string* file = findSfx(key)) preload(*file);
  }
  template <class Key>
  int playSfx(const Key& key, bool loop = false) {
    const std::string* file = findSfx(key);
    return file ? play(*file, loop) : kNoSound;
  }
  void pauseAllSfxes();
  void resumeAllSfxes();

  // --- The player's switches, which outlast the program
  bool getBgmSwitch() const { return bgmOn_; }
  void setBgmSwitch(bool on) { on ? turnBgmOn() : turnBgmOff(); }
  void turnBgmOn();
  void turnBgmOff();
  bool getSfxSwitch() const { return sfxOn_; }
  void setSfxSwitch(bool on) { on ? turnSfxOn() : turnSfxOff(); }
  void turnSfxOn();
  void turnSfxOff();

  // Silence for a while, whatever the switches say: until the guide's web page is closed.
  void turnBgmOffSystemic();
  void turnSfxOffSystemic();

  // --- Public API, unused in this repository
  void preloadBgm(std::string_view key);
  template <class Key>
  void unloadSfx(const Key& key) {
    if (const std::string* file = findSfx(key)) unload(*file);
  }
  void reloadAllSfxes();  ///< for a device that loses them; ours keeps them while it rests
  void stopAllSfxes();
  void unloadAllSfxes() {}  ///< they stay for the next battle

 private:
  const std::string* findSfx(std::string_view key) const;
  const std::string* findSfx(int id) const;
  void preload(const std::string& file);
  int play(const std::string& file, bool loop);
  void unload(const std::string& file);
  void _handleWebViewClosed(Object* tag);
  void _resumeSoundSetting();

  std::map<std::string, std::string, std::less<>> bgms_, sfxes_;
  std::unordered_map<int, std::string> skillSfxes_;
  std::set<std::string> loaded_;  // files of effects
  std::string bgm_;               // the current track's key
  bool looping_ = false;
  bool bgmOn_ = true, sfxOn_ = true;
};
inline QZSoundManager& sounds() { return *QZSoundManager::sharedManager(); }
