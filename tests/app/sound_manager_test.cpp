/*
 * Tests the sound manager against the real mixer. The fixture writes one silent music file into a
 * folder and makes this the only search path, so music can really play while effects are
 * recognised by the missing files in the log. It also keeps the player's switches, which the
 * manager reads and saves through the fake neighbours, so they outlive a purged manager.
 */
#include "Classes/app/sound_manager.h"

#include <SDL_mixer.h>
#include <gtest/gtest.h>

#include "Classes/app/strategy_pages.h"
#include "Classes/lib/shell/natives.h"
#include "engine/files/files.h"
#include "tests/app/neighbours.h"
#include "tests/folder.h"

namespace {

/// Returns a WAV file with a minute of silence.
std::string silence() {
  // The lengths are given because the texts contain zero bytes, at which a plain conversion would
  // stop.
  const std::string size("\x00\x53\x07\x00", 4),
      head("WAVEfmt \x10\0\0\0\1\0\1\0\x40\x1f\0\0\x40\x1f\0\0\1\0\x08\0data", 32);
  // 8-bit samples are unsigned, so silence is 0x80 and not 0. A minute of 480000 bytes means 8000
  // per second.
  return "RIFF" + std::string("\x24\x53\x07\x00", 4) + head + size + std::string(480000, '\x80');
}

/// Provides one music file. The log reports all others as missing.
struct SoundManagerTest : testing::Test, Folder, FakeNeighbours {
  SoundManagerTest() {
    write("sounds/bgm/bgm_main.mp3", silence());
    files().setSearchPaths({folder});
  }
  ~SoundManagerTest() override {
    sounds().stopBgm();
    QZSoundManager::purgeSharedManager();
    files().setSearchPaths({});
  }
  bool isMusicOn() const override { return music; }
  bool isSoundOn() const override { return effects; }
  void saveMusicSwitchSetting(bool on) override { music = on; }
  void saveSoundSwitchSetting(bool on) override { effects = on; }

  static std::string heard() {
    // -1 only asks for the volume and leaves it as it is.
    return std::string(Mix_VolumeMusic(-1) ? "music " : "") + (Mix_Volume(0, -1) ? "effects" : "");
  }

  bool music = true, effects = true;
};

TEST_F(SoundManagerTest, PlayingTrackIsntRestarted) {
  sounds().playBgm("MainBgm", true);
  ASSERT_TRUE(Mix_PlayingMusic());
  sounds().pauseBgm();
  // With true, the same track is left as it is, even paused; with false it plays again.
  sounds().playBgm("MainBgm", true);
  EXPECT_TRUE(Mix_PausedMusic());
  sounds().playBgm("MainBgm", false);
  EXPECT_FALSE(Mix_PausedMusic());
  sounds().playBgm("NoSuchBgm", true);
  // A track that can't be found doesn't stop the current one.
  EXPECT_TRUE(Mix_PlayingMusic());
  sounds().stopBgm();
  sounds().reloadBgm();
  EXPECT_FALSE(Mix_PlayingMusic());
}

TEST_F(SoundManagerTest, EffectsPlayTheRightFiles) {
  const std::pair<int, const char*> skills[] = {{1010, "skill/1010"}, {1020, "skill/1010"}, {346010, "skill/2240"}};
  for (auto [id, file] : skills) {
    // Both bases have a member called said, so the name must be qualified.
    Folder::said.clear();
    // A known id counts as a sound even if its file is missing. kNoSound is for unknown ids and
    // names, as below.
    EXPECT_NE(sounds().playSfx(id), QZSoundManager::kNoSound);
    EXPECT_NE(Folder::said.find(file), std::string::npos) << id << Folder::said;
    // 1020 shares its file with 1010, so the file has to be looked for, and logged, again.
    sounds().unloadSfx(id);
  }
  sounds().preloadSfx("SfxRoleGetHurt4");
  sounds().unloadSfx("SfxRoleGetHurt4");  // waits until the file has been read
  EXPECT_NE(Folder::said.find("common/sfx_role_get_hurt_1.mp3"), std::string::npos);
  for (const char* cry : {"SfxRoleGetHurt1", "SfxRoleGetHurt5"})  // of the first and the last hero
    EXPECT_NE(sounds().playSfx(cry), QZSoundManager::kNoSound);
  EXPECT_EQ(sounds().playSfx("SfxNobody"), QZSoundManager::kNoSound);
  EXPECT_EQ(sounds().playSfx(7), QZSoundManager::kNoSound);
}

TEST_F(SoundManagerTest, SoundSettingsOfThePlayerPersist) {
  sounds().setBgmSwitch(false);
  EXPECT_EQ(heard(), "effects");
  EXPECT_NE(sounds().playSfx(1010), QZSoundManager::kNoSound);
  // The next call creates a new manager, which must find the saved switches.
  QZSoundManager::purgeSharedManager();
  EXPECT_FALSE(sounds().getBgmSwitch());
  EXPECT_TRUE(sounds().getSfxSwitch());

  // A web page mutes everything. After it has closed, the player's settings apply again.
  sounds().turnBgmOffSystemic();
  sounds().turnSfxOffSystemic();
  EXPECT_EQ(heard(), "");
  // Only the closing of the page with the matching tag ends the silence. The music stays off then,
  // because the player had switched it off.
  events().post(QZ_EVENT_WEBVIEW_CLOSED, box("another page"));
  EXPECT_EQ(heard(), "");
  events().post(QZ_EVENT_WEBVIEW_CLOSED, box(std::string(TAG_REQUEST_OPEN_STRATEGY)));
  EXPECT_EQ(heard(), "effects");
}

}  // namespace
