/*
 * Maps keys to sound files and hands the files to the audio engine. `init` applies the saved
 * switches and fills the tables that the play methods search. The current track's key and loop
 * flag are remembered, so that a repeated request is skipped and the track can be started again.
 * The switches `bgmOn_` and `sfxOn_` are separate from the volume: a temporary mute changes only
 * the latter, and the switches decide what is heard again afterwards.
 */
#include "Classes/app/sound_manager.h"

#include "Classes/app/strategy_pages.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/game_events.h"
#include "Classes/lib/game_managers.h"
#include "Classes/lib/shell/natives.h"
#include "engine/core/log.h"
#include "engine/sound/audio.h"

namespace {

constexpr const char* kSfxes[][2] = {
    {"SfxWin", "sfx_win"},
    {"SfxLose", "sfx_lose"},
    {"SfxEnemyGetHurt", "sfx_enemy_get_hurt"},
    {"SfxEnemySwing", "sfx_enemy_swing"},
    {"SfxEnemyThud", "sfx_enemy_thud"},
    {"SfxEnemyFalls", "sfx_enemy_falls"},
    {"SfxBossRoar", "sfx_boss_roar"},
    {"SfxGlanceOff", "sfx_glance_off"},
    {"SfxRoleGetHurt1", "sfx_role_get_hurt_1"},
    {"SfxRoleGetHurt2", "sfx_role_get_hurt_2"},
    {"SfxRoleGetHurt3", "sfx_role_get_hurt_3"},
    {"SfxRoleGetHurt4", "sfx_role_get_hurt_1"},  // only three sounds exist
    {"SfxRoleGetHurt5", "sfx_role_get_hurt_1"},
    {"SfxCutInStart", "sfx_cut_in_start"},
    {"SfxCutInEnd", "sfx_cut_in_end"},
    {"SfxGuildBuild", "sfx_guild_build"},
    {"SfxGuildLevelUp", "sfx_guild_level_up"},
    {"SfxBless", "sfx_bless"},
    {"SfxAlarm", "sfx_alarm"},
    {"SfxIsland", "sfx_island"},
    {"SfxTap", "sfx_tap"},
    {"SfxJump", "sfx_jump"},
    {"SfxPickUp", "sfx_pick_up"},
    {"SfxLevelUp", "sfx_level_up"},
    {"SfxWayOn", "sfx_way_on"},
    {"SfxStar", "sfx_star"},
    {"SfxCount", "sfx_count"},
    {"SfxGong", "sfx_gong"},
};

/// Skills and bullets with a sound. The sound's file is named after their id, or after `file`. All pets of an
/// evolution line share one sound, which has the id of the line's first skill.
constexpr struct {
  int id, file = 0;
} kSkillSfxes[] = {
    {1000},       {1010},        {1020, 1010}, {1030},       {1101},       {1112},       {1131},         {1132},
    {1142},       {1143},        {1144},       {1201},       {1211},       {1221},       {1231},         {1232, 1231},
    {1241},       {1243},        {2000, 2200}, {2100},       {2110},       {2120},       {2130},         {2140},
    {2200},       {2210},        {2220},       {2240},       {3000},       {3010},       {3020},         {3100},
    {3110},       {3120},        {3130},       {3140},       {3200},       {3210},       {3220},         {3230},
    {3241},       {3242},        {4000},       {4010},       {4020},       {4030},       {4040},         {4100},
    {4110},       {4120},        {4130},       {4140},       {4200},       {4210},       {4220},         {4230},
    {4240},       {4300},        {4400},       {4410},       {4420},       {4440},       {346010, 2240}, {5000, 1010},
    {5010, 1000}, {5020, 1112},  {5100, 1101}, {5110, 1132}, {5112, 1211}, {5120, 1144}, {5122, 1143},   {5130, 1221},
    {5132, 1211}, {5133, 2200},  {5140, 2220}, {5142, 1131}, {5143, 1142}, {5210, 2220}, {5211, 3230},   {5220, 1201},
    {5230, 3241}, {52300, 3242}, {5240, 2240}, {5244, 2120}, {5247, 1231}, {210000},     {214000},       {218000},
    {222000},     {226000},      {230000},     {234000},     {238000},     {244000},     {244040, 2240}};

// Tracks count from 0, so the keys run from `LevelBgm0` to `LevelBgm7`.
constexpr int kLevelBgms = 8;

const GameManager registration({.until = GameManager::Until::startUp,
                                .purge = {GameManager::usual, QZSoundManager::purgeSharedManager}});

}  // namespace

bool QZSoundManager::init() {
  // The setters also set the volume, and write the same value back to the saved game.
  setSfxSwitch(savedGame().isSoundOn());
  setBgmSwitch(savedGame().isMusicOn());
  registerBgm("MainBgm", "sounds/bgm/bgm_main.mp3");
  for (int i = 0; i < kLevelBgms; ++i)
    registerBgm("LevelBgm" + std::to_string(i), "sounds/bgm/bgm_level_" + std::to_string(i) + ".mp3");
  for (const auto& [key, file] : kSfxes) registerSfx(key, "sounds/sfx/common/" + std::string(file) + ".mp3");
  // The entry {1020, 1010} gives skill 1020 the file 1010.mp3, while {1000} leaves `file` at 0 and
  // uses 1000.mp3.
  for (const auto& [id, file] : kSkillSfxes)
    registerSfx(id, "sounds/sfx/skill/" + std::to_string(file ? file : id) + ".mp3");
  events().observe(this, QZ_EVENT_WEBVIEW_CLOSED, &QZSoundManager::_handleWebViewClosed);
  return true;
}

// Registering a key again replaces its file.
void QZSoundManager::registerBgm(std::string_view key, std::string_view file) { bgms_[std::string(key)] = file; }
void QZSoundManager::registerSfx(std::string_view key, std::string_view file) { sfxes_[std::string(key)] = file; }
void QZSoundManager::registerSfx(int id, std::string_view file) { skillSfxes_[id] = file; }

// --- Music

void QZSoundManager::preloadBgm(std::string_view key) {
  if (const auto at = bgms_.find(key); at != bgms_.end()) audio().preloadMusic(at->second);
}

void QZSoundManager::playBgm(std::string_view key, bool loop) {
  // The same key with another loop flag passes this check and starts the track anew.
  if (key == bgm_ && loop == looping_) return;
  const auto at = bgms_.find(key);
  // An unknown key leaves the current track and its key as they are. After `switchBgm`, which
  // stops the old track first, there is silence instead.
  if (at == bgms_.end()) return logError("no music is called " + std::string(key));
  audio().playMusic(at->second, loop);
  bgm_ = key;
  looping_ = loop;
}

void QZSoundManager::switchBgm(std::string_view key, bool loop) {
  // `playBgm` has the same check, but `stopBgm` clears the key before it, so without this line the
  // current track would restart.
  if (key == bgm_ && loop == looping_) return;
  stopBgm();
  playBgm(key, loop);
}

void QZSoundManager::stopBgm() {
  // With the key cleared, the same track can be requested again after a stop.
  bgm_.clear();
  looping_ = false;
  audio().stopMusic();
}

void QZSoundManager::pauseBgm() { audio().pauseMusic(); }
void QZSoundManager::resumeBgm() { audio().resumeMusic(); }

void QZSoundManager::reloadBgm() {
  // Calls the engine directly, because `playBgm` would return early for the current track. `bgm_`
  // is set only after its key was found, so the lookup adds no empty entry.
  if (!bgm_.empty()) audio().playMusic(bgms_[bgm_], looping_);
}

void QZSoundManager::turnBgmOn() {
  // A silenced track keeps running, so it is rewound to be heard from its beginning.
  audio().rewindMusic();
  audio().setMusicVolume(1);
  savedGame().saveMusicSwitchSetting(true);
  bgmOn_ = true;
}

void QZSoundManager::turnBgmOff() {
  // Only the volume drops. Tracks can still be changed while music is off, and the right one is
  // heard when it is switched on.
  audio().setMusicVolume(0);
  savedGame().saveMusicSwitchSetting(false);
  bgmOn_ = false;
}

// --- Effects

const std::string* QZSoundManager::findSfx(std::string_view key) const {
  // The map's transparent comparison searches by the view without building a string. The returned
  // pointer stays valid when other effects are registered, because map entries don't move.
  const auto at = sfxes_.find(key);
  return at == sfxes_.end() ? nullptr : &at->second;
}

const std::string* QZSoundManager::findSfx(int id) const {
  const auto at = skillSfxes_.find(id);
  return at == skillSfxes_.end() ? nullptr : &at->second;
}

void QZSoundManager::preload(const std::string& file) {
  // A set, so a file that several skills share is reloaded only once.
  loaded_.insert(file);
  audio().preloadEffect(file);
}

int QZSoundManager::play(const std::string& file, bool loop) {
  // Effects can be played without a preload, so they are recorded here too.
  loaded_.insert(file);
  return audio().playEffect(file, loop);
}

// The file stays in `loaded_`, so `reloadAllSfxes` will load it again.
void QZSoundManager::unload(const std::string& file) { audio().unloadEffect(file); }

void QZSoundManager::reloadAllSfxes() {
  for (const auto& file : loaded_) {
    audio().unloadEffect(file);
    audio().preloadEffect(file);
  }
}

void QZSoundManager::pauseAllSfxes() { audio().pauseEffects(); }
void QZSoundManager::resumeAllSfxes() { audio().resumeEffects(); }
void QZSoundManager::stopAllSfxes() { audio().stopEffects(); }

void QZSoundManager::turnSfxOn() {
  audio().setEffectsVolume(1);
  sfxOn_ = true;
  savedGame().saveSoundSwitchSetting(true);
}

void QZSoundManager::turnSfxOff() {
  // Shares the stop and the volume with the temporary mute; what makes it lasting are the two
  // lines that follow.
  turnSfxOffSystemic();
  sfxOn_ = false;
  savedGame().saveSoundSwitchSetting(false);
}

// --- Silence while a web page is open

void QZSoundManager::turnBgmOffSystemic() { audio().setMusicVolume(0); }

void QZSoundManager::turnSfxOffSystemic() {
  // Volume alone would leave looped effects running, and they would be heard again once it
  // returns.
  audio().stopEffects();
  audio().setEffectsVolume(0);
}

void QZSoundManager::_handleWebViewClosed(Object* tag) {
  // Other web pages send this event too, so only the tag of the strategy page ends the mute.
  const auto* text = unbox<std::string>(tag);
  if (text && *text == TAG_REQUEST_OPEN_STRATEGY) _resumeSoundSetting();
}

// What the player had switched off stays off. Music that is on starts from its beginning, because
// `turnBgmOn` rewinds it.
void QZSoundManager::_resumeSoundSetting() {
  if (sfxOn_) turnSfxOn();
  if (bgmOn_) turnBgmOn();
}
