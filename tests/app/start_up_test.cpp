/*
 * Walks the game through its start-up while the test plays everything the game depends on. The
 * fixture stands in for both the platform shell and the update manager, so a call from the game
 * becomes a word in the log, and the test gives the reply by posting an event or calling
 * `onUpdateCheckingFinished` and `onUpdateFinished`. Between replies, `play` runs frames, and
 * `getInitProgress` shows how far the start-up has come. `said` returns the log and empties it, so
 * each check covers only what happened since the last one.
 */
#include <gtest/gtest.h>

#include "Classes/net/error.h"
#include "engine/draw/sprite_frame.h"
#include "engine/files/files.h"
#include "engine/platform/shell.h"
#include "tests/app/neighbours.h"
#include "tests/app/stage.h"
#include "tests/folder.h"

namespace {

using G = QZGlobalManager;

/// Replaces the app around the game and the update manager. Logs what the app has to do, and each check for updates.
struct StartUpTest : testing::Test, FakeStage, FakeNeighbours, Shell, Updates {
  StartUpTest() {
    Shell::use(this);
    files().setSearchPaths({"build/assets/images/hd"});
  }
  ~StartUpTest() override {
    Shell::use(nullptr);
    files().setSearchPaths({});
  }

  std::optional<ShellValue> call(const ShellMethod& method, const ShellValues&) override {
    // This query gets an answer but no log entry, so the expected logs don't depend on how often
    // the game asks.
    if (method.name == "isOrwenSDKInitEnd") return ready;
    log += (log.empty() ? "" : ", ") + std::string(method.name);
    return std::nullopt;
  }
  void checkUpdateWithUpdateDelay(float delay) override {
    log += (log.empty() ? "" : ", ") + ("check in " + std::to_string(static_cast<int>(delay)));
  }
  int getLeftDownloderCount() const override { return left; }
  bool needsNewApp() const override { return newApp; }
  // Clears `newApp`, so a test has to set it after the game has initialised the updates.
  void init(QZUpdateDelegate* delegate) override { newApp = false, Updates::init(delegate); }
  // Plays the removal of downloaded packages: the search path shrinks to the original files. The
  // exchange makes only the first call succeed, and leaves `updated` false as proof that the game
  // asked.
  bool refusePackages() override {
    if (updated) files().setSearchPaths({"build/assets/images/hd"});
    return std::exchange(updated, false);
  }

  void copied(const char* result) {
    events().post("QZJNI_EVENT_COPY_ASSESTS_FINISHED", box(std::string("QZJNI_COPY_ASSESTS_RESULT_") + result));
  }
  /// Runs the start-up until it checks for updates.
  void begin() {
    // The waits are 3 and 9 frames. The last call drops the words logged on the way, so that a
    // test starts with an empty log.
    game().init();
    play(.1f);
    copied("OK");
    play(.3f);
    said();
  }

  /// Replaces the scene that shows an update.
  struct Screen : UpdateScreen {
    void reset() override {}
    void resetDefaultTip() override {}
    void setTip(const std::string&) override {}
    void setTotalProgressSteps(unsigned) override {}
    void setCurrentPackageSize(long) override {}
    void abandonRes() override {}
    void showExtraFuctionButton(const std::string&, const Callback<>& tapped) override { offer = tapped; }
    // Stays empty until the game offers the extra button; calling it acts as the player's tap.
    Callback<> offer;
  } screen;

  bool ready = true, updated = false, newApp = false;
  int left = 0;
  const InPlace<Updates> updates_{this};
};

TEST_F(StartUpTest, LeadsToTheLoginStepByStep) {
  game().init();
  EXPECT_EQ(running()->tag, G::SCENE_INIT);
  play(1);
  EXPECT_EQ(game().getInitProgress(), 1);
  EXPECT_EQ(said(), "copyAssets");
  ready = false;
  copied("OK");
  play(1);
  // Without the service, the bar stands between step 1 and step 2.
  EXPECT_EQ(running()->progress, 1.6f);
  EXPECT_EQ(said(), "initOrwenSDKPlatform");
  ready = true;
  play(1);
  EXPECT_EQ(said(), "check in 2");
  EXPECT_EQ(game().getInitProgress(), 2);
  game().onUpdateCheckingFinished(nullptr, 0, nullptr);
  play(1);
  EXPECT_EQ(said(), "initBroltSDK");
  EXPECT_EQ(game().getInitProgress(), 21);
  events().post("EVENT_Brolt_SDK_INIT_SUCCESSFUL");
  play(1);
  EXPECT_EQ(game().getState(), G::STATE_LOGIN);
  EXPECT_EQ(running()->tag, G::SCENE_LOGIN);
  EXPECT_TRUE(spriteFrames().find("btn_close_round.png")) << "common pictures stay loaded";
}

TEST_F(StartUpTest, StartUpStopsWithoutTheGamesFiles) {
  game().init();
  play(1);
  copied("FAILED");
  // A full minute shows that no timeout skips this step, unlike the missing services below.
  play(60);
  EXPECT_EQ(game().getInitProgress(), 1);
}

TEST_F(StartUpTest, StartUpStopsWithoutTables) {
  // Overrides the path set by the fixture, so that no table can be found.
  files().setSearchPaths({});
  begin();
  game().onUpdateCheckingFinished(nullptr, 0, nullptr);
  play(1);
  EXPECT_EQ(game().getInitProgress(), 11);
  play(4);
  ASSERT_FALSE(tips().empty()) << "the tip is still shown";
  // `rfind` from position 0 returns 0 only if the text starts with these words; what follows them
  // is left open.
  EXPECT_EQ(labelOf(tips().back())->getString().rfind("无法载入数据文件,请联系客服QQ", 0), 0u);
}

TEST_F(StartUpTest, MissingServicesTimeOut) {
  // Neither service ever replies: `ready` stays false, and the event that reports the second one
  // is never posted. Each wait has to end by itself within 20 seconds.
  ready = false;
  begin();
  play(20);
  EXPECT_EQ(game().getInitProgress(), 2);
  game().onUpdateCheckingFinished(nullptr, 0, nullptr);
  play(20);
  EXPECT_EQ(game().getState(), G::STATE_LOGIN);
}

TEST_F(StartUpTest, AvailableUpdatesAreDownloaded) {
  // Flag 1 leads to a download only if files are left, as {1, 0} and {1, 2} show; flags 2 and 4 do
  // so even with none left. A due update holds the progress at 2, otherwise it moves on to 3. The
  // last case must be a due one, since the lines after the loop finish its download.
  const struct {
    int flags, left;
    bool due;
  } cases[] = {{0, 0, false}, {1, 0, false}, {1, 2, true}, {2, 0, true}, {4, 0, true}};
  for (const auto& expected : cases) {
    game().setStateForcely(G::STATE_NONE);
    begin();
    left = expected.left;
    game().onUpdateCheckingFinished(nullptr, expected.flags, nullptr);
    EXPECT_EQ(game().getState() == G::STATE_UPDATE, expected.due) << expected.flags;
    EXPECT_EQ(game().getInitProgress(), expected.due ? 2 : 3) << expected.flags;
  }
  game().onUpdateFinished(nullptr, true, nullptr);
  EXPECT_EQ(game().getState(), G::STATE_START_UP);
  play(20);
  EXPECT_EQ(game().getState(), G::STATE_LOGIN);
}

TEST_F(StartUpTest, FailedUpdateCheckIsRepeated) {
  begin();
  auto* error = make<QZError>(QZError::ERROR_LINK, "", "断网");
  // The delay doubles with each further failure. After the third, the game also changes to the
  // update state.
  for (const char* expected : {"check in 2", "check in 4", "check in 8"}) {
    game().onUpdateCheckingFinished(nullptr, 0, error);
    EXPECT_EQ(said(), expected);
    EXPECT_EQ(labelOf(tips().back())->getString(), "断网");
  }
  EXPECT_EQ(game().getState(), G::STATE_UPDATE) << "there the player may skip the update";
  game().onUpdateCheckingFinished(nullptr, 0, nullptr);
  play(20);
  EXPECT_EQ(game().getState(), G::STATE_LOGIN) << "no update is available any more";
}

TEST_F(StartUpTest, PlayerMaySkipAnUpdateThatKeepsFailing) {
  // Three failures free the player, whether the list or a package failed: "pp" is too few, "ppl"
  // is enough. With flag 4 even the four failures of "pppl" don't.
  const struct {
    const char* failures;  // requests that fail, in order: l = the list of updates, p = a package
    int flags;
    bool free;
  } cases[] = {{"pp", 1, false},  {"ppp", 1, true}, {"ppl", 1, true},  {"pllp", 1, true},
               {"plll", 1, true}, {"ppp", 2, true}, {"pppl", 4, false}};
  left = 1;
  const Ref<QZError> error = make<QZError>(QZError::ERROR_LINK, "", "空间不足");
  for (const auto& [failures, flags, free] : cases) {
    SCOPED_TRACE(failures + std::to_string(flags));
    game().setStateForcely(G::STATE_NONE);
    // A callback left from the case before would look like a new offer.
    screen.offer = {};
    begin();
    for (const char what : std::string_view(failures)) {
      // For `p` the check succeeds and finds an update, whose download then fails; for `l` the
      // check itself fails.
      game().onUpdateCheckingFinished(nullptr, flags, what == 'l' ? error.get() : nullptr);
      game().setProgressDelegate(&screen);
      if (what == 'p') game().onUpdateFinished(nullptr, false, error);
    }
    EXPECT_EQ(static_cast<bool>(screen.offer), free);
    if (!free) continue;
    screen.offer();
    play(20);
    EXPECT_EQ(game().getState(), G::STATE_LOGIN);
  }
}

TEST_F(StartUpTest, OnlyAForcedAppUpdateBlocksTheGame) {
  for (const bool forced : {false, true}) {
    game().setStateForcely(G::STATE_NONE);
    begin();
    game().onUpdateCheckingFinished(nullptr, forced ? 4 : 2, nullptr);
    game().setProgressDelegate(&screen);
    // Set after `begin`, because `init` clears it. The download then counts as finished, but the
    // game still needs a new app.
    newApp = true;
    game().onUpdateFinished(nullptr, true, nullptr);
    screen.offer();
    play(20);
    EXPECT_EQ(game().getState() == G::STATE_LOGIN, !forced);
  }
}

/// A pause during an update must not prevent the scene of a later update.
TEST_F(StartUpTest, UpdateSceneAppearsAgainAfterAPause) {
  begin();
  left = 1;
  game().onUpdateCheckingFinished(nullptr, 1, nullptr);
  game().pause(), game().resume();
  EXPECT_EQ(game().getState(), G::STATE_UPDATE);
  game().onUpdateFinished(nullptr, true, nullptr);
  play(20);
  // This state enters the start-up again through a loading scene, so the test completes the
  // loading and reports the copied files itself instead of calling `begin`.
  game().setStateForcely(G::STATE_START_UP_AGAIN);
  next()->tell(100);
  copied("OK");
  play(.3f);
  game().onUpdateCheckingFinished(nullptr, 1, nullptr);
  EXPECT_EQ(game().getState(), G::STATE_UPDATE);
}

TEST_F(StartUpTest, DamagedUpdateIsRemoved) {
  // The folder comes first in the search path, so its broken table hides the good one until
  // `refusePackages` takes the folder out.
  const Folder folder;
  std::filesystem::create_directories(folder.folder + "database");
  std::ofstream(folder.folder + "database/item.sdb") << "cut";
  files().setSearchPaths({folder.folder, "build/assets/images/hd"});
  updated = true;
  begin();
  game().onUpdateCheckingFinished(nullptr, 0, nullptr);
  play(20);
  EXPECT_EQ(game().getState(), G::STATE_LOGIN);
  EXPECT_FALSE(updated);
}

TEST_F(StartUpTest, StartUpRepeatsAfterAKickOut) {
  begin();
  game().onUpdateCheckingFinished(nullptr, 0, nullptr);
  play(20);
  game().setStateForcely(G::STATE_START_UP_AGAIN);
  // The reference keeps the scene alive for the comparison after the change of scenes.
  Ref<Scene> init = next();
  next()->tell(100);
  EXPECT_EQ(game().getState(), G::STATE_START_UP);
  EXPECT_EQ(running(), init);
  EXPECT_EQ(game().getInitProgress(), 1);
}

}  // namespace
