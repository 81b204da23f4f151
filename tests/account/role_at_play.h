#pragma once
#include "Classes/account/login_manager.h"
#include "Classes/account/save_load_manager.h"
#include "Classes/data/data_manager.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/gear/equip_item.h"
#include "engine/files/files.h"
#include "tests/app/stage.h"
#include "tests/folder.h"
#include "tests/net/play.h"

/// Creates a new role, with the game's own tables, a server and fake scenes.
struct RoleAtPlay : ServerTest {
  RoleAtPlay() {
    files().setWritablePath(folder.folder);
    files().setSearchPaths({"build/assets/images/hd"});
    loadTables();
    saves().loadBaseData();
    game().observeEvents();
    game().setState(QZGlobalManager::STATE_LOGIN);
    login().signInAsGuest();
    runFrames(5);
    login().createNewRole(1, "青云");
    runFrames(5);
    EXPECT_EQ(game().getState(), QZGlobalManager::STATE_TO_TOWN) << Folder::said;
  }
  ~RoleAtPlay() override {
    QZGlobalManager::purgeSharedManager();
    QZSaveLoadManager::purgeSharedManager();
    QZDataManager::purgeSharedManager();
    files().setSearchPaths({});
  }

  static void loadTables() {
    unsetenv("GAME_DATA_KEY");  // the tables have a key of their own
    EXPECT_TRUE(gameData().loadDataBases()) << Folder::said;
    setenv("GAME_DATA_KEY", "12345678", 1);
  }

  /// Leaves the game and drops its data. The next sign-in reads it from the disk and the server.
  void leave() {
    game().setState(QZGlobalManager::STATE_LOGIN);
    game().purgeGameManagers();
    QZSaveLoadManager::purgeSharedManager();
    QZLoginManager::purgeSharedManager();
    saves().loadBaseData();
  }
  void comeBack() {
    login().start(false);
    runFrames(5);
  }

  Folder folder;
  FakeStage stage;
};
