#pragma once
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>

#include "Classes/lib/shared_manager.h"

/// Plays music and sound effects by their keys. Effects of skills have numbers as keys. Stores whether the player has
/// switched music and effects off; music that is off goes on without volume.
class QZSoundManager final : public Object, public SharedManager<QZSoundManager> {
 public:
  /// Returned by `playSfx` if no effect has this key.
  static constexpr int kNoSound = 0x7fffffff;

  bool init();

  void registerBgm(std::string_view key, std::string_view file);
  void registerSfx(std::string_view key, std::string_view file);
  void registerSfx(int id, std::string_view file);

  // --- Music. The current track isn't restarted.
  void playBgm(std::string_view key, bool loop);
  void switchBgm(std::string_view key, bool loop);  ///< stops the old track first
  void stopBgm();
  void pauseBgm();
  void resumeBgm();
  void reloadBgm();  ///< starts the track again, after the audio device was lost

  // --- Effects, by name or by skill number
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

  // --- The player's settings, stored on the device
  bool getBgmSwitch() const { return bgmOn_; }
  void setBgmSwitch(bool on) { on ? turnBgmOn() : turnBgmOff(); }
  void turnBgmOn();
  void turnBgmOff();
  bool getSfxSwitch() const { return sfxOn_; }
  void setSfxSwitch(bool on) { on ? turnSfxOn() : turnSfxOff(); }
  void turnSfxOn();
  void turnSfxOff();

  // Mutes music and effects until the web page with hints is closed. The player's settings stay.
  void turnBgmOffSystemic();
  void turnSfxOffSystemic();

  // --- Public API, unused in this repository
  void preloadBgm(std::string_view key);
  template <class Key>
  void unloadSfx(const Key& key) {
    if (const std::string* file = findSfx(key)) unload(*file);
  }
  void reloadAllSfxes();  ///< for audio devices that lose effects in the background
  void stopAllSfxes();
  void unloadAllSfxes() {}  ///< does nothing: effects stay loaded for the next battle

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
  std::set<std::string> loaded_;  // files of all effects that were ever loaded
  std::string bgm_;               // the current track's key
  bool looping_ = false;
  bool bgmOn_ = true, sfxOn_ = true;
};
inline QZSoundManager& sounds() { return *QZSoundManager::sharedManager(); }
