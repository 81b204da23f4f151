/*
 * Starts the game once for each outcome of the shell's "copy" call and compares the state it has
 * reached after five steps of play.
 */
#include <gtest/gtest.h>

#include "engine/files/files.h"
#include "host/shell.h"
#include "tests/app/stage.h"
#include "tests/folder.h"

namespace {

/// Everything that the start needs comes from the app.
TEST(StartUpWithAnApp, StartReachesTheLoginUnlessFilesAreMissing) {
  const struct {
    const char* copy;
    int state;
  } cases[] = {{"successful", QZGlobalManager::STATE_LOGIN}, {"failed", QZGlobalManager::STATE_START_UP}};
  for (const auto& expected : cases) {
    const Folder folder;
    files().setWritablePath(folder.folder);
    files().setSearchPaths({"build/assets/images/hd"});
    host::Shell shell(folder.folder);
    FakeStage stage;
    // Set before init() and play(), which drive the start between them.
    shell.setOutcome("copy", expected.copy);
    game().init();
    stage.play(5);
    EXPECT_EQ(game().getState(), expected.state);
  }
}

}  // namespace
