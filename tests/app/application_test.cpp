/*
 * Checks which side of the design is kept for a window and where assets are searched, and then
 * starts and ends the whole game twice in one process. The long test plays the phone's part
 * through native calls, while a fake stage lets the time pass. State that outlives a game, such as
 * the director and the asset path, is cleared by the test itself.
 */
#include "Classes/app/application.h"

#include <gtest/gtest.h>

#include "Classes/account/save_load_manager.h"
#include "Classes/lib/json.h"
#include "engine/files/files.h"
#include "host/shell.h"
#include "tests/app/stage.h"
#include "tests/folder.h"

namespace {

TEST(GameApplicationTest, WideWindowsKeepTheHeightOfTheDesign) {
  using Keep = engine::Director::Keep;
  // The width divided by the height decides: 1.67, 1.78 and 1.5 keep the height, while 1.33 keeps
  // the width.
  const std::pair<engine::Size, Keep> cases[] = {
      {{800, 480}, Keep::height}, {{1280, 720}, Keep::height}, {{960, 640}, Keep::height}, {{1024, 768}, Keep::width}};
  for (auto& [frame, kept] : cases) EXPECT_EQ(GameApplication::keptSide(frame), kept) << frame.width;
}

TEST(GameApplicationTest, ExternalFolderComesFirst) {
  using Paths = std::vector<std::string>;
  EXPECT_EQ(GameApplication::searchPaths(""), Paths{"images/hd"});
  EXPECT_EQ(GameApplication::searchPaths("/sd/"), (Paths{"/sd/images/hd", "/sd/", "images/hd"}));
}

/// Android keeps the process after the game has ended. The app may show a tip before the game has a scene.
TEST(GameApplicationTest, StartsAgainInTheSameProcess) {
  const Folder folder;
  files().setWritablePath(folder.folder);
  const host::Shell shell(folder.folder);
  FakeStage stage;
  natives().call("nativeSetExternalAssetPath", {std::filesystem::absolute("build/assets/").string()});
  for (int start = 1; start <= 2; ++start) {
    SCOPED_TRACE(start);
    if (start == 1) natives().call("nativeShowGameStringTip", {"有新的消息"});
    director().clear();
    GameApplication game;
    ASSERT_TRUE(game.launched());
    stage.play(5);
    EXPECT_EQ(game.getGlobalState(), QZGlobalManager::STATE_LOGIN);

    // Each start uses its own role, so the entry saved by the first can't satisfy the check of the
    // second.
    const int rid = 1000 + start;
    saves().analyzeAndApplyDataToGame(rid, *parseJson(R"({"savedata": {"coins": 5}})"));
    // -1 sets every bit, which marks all parts of the progress as changed.
    saves().setSaveFlag(SavedGame::SAVE_FLAG(-1));
    // The file is read before the app is told to end, so the progress must have been written
    // during these 21 seconds of play.
    stage.play(21);
    LocalSave disk;
    EXPECT_TRUE(disk.load());
    EXPECT_TRUE(disk.get("unsent/0/" + std::to_string(rid)).isObject()) << "the phone may kill the game at any time";
    natives().call("nativeTerminateApp");
    EXPECT_TRUE(director().hasEnded());
    director().clear();
  }
  // The path applies to the whole process, so it is reset for the tests that follow.
  natives().call("nativeSetExternalAssetPath", {""});
}

}  // namespace
