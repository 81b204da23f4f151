#pragma once
#include <gtest/gtest.h>

#include <cstdlib>
#include <string>
#include <vector>

#include "Classes/data/data_manager.h"
#include "engine/files/files.h"

/// The game's packed tables and pictures, for as long as this object lives. Fixtures have it as their first member, so
/// that it outlives the others.
class GameTables {
 public:
  GameTables() {
    files().setSearchPaths({"build/assets/images/hd"});
    const char* serversKey = std::getenv("GAME_DATA_KEY");  // the tables have a key of their own
    const std::string key = serversKey ? serversKey : "";
    unsetenv("GAME_DATA_KEY");
    EXPECT_TRUE(gameData().loadDataBases());
    if (!key.empty()) setenv("GAME_DATA_KEY", key.c_str(), 1);
  }
  ~GameTables() {
    QZDataManager::purgeSharedManager();
    files().setSearchPaths(before_);
  }
  GameTables(const GameTables&) = delete;

 private:
  const std::vector<std::string> before_ = files().getSearchPaths();
};
