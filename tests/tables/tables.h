/*
 * Gives table tests a folder of their own in which each table from dataTables() starts as an
 * encrypted "{}", so a test writes just the tables it is about. load() replaces those files, drops
 * the shared manager and loads anew; a failure reported on the way ends up in `tip` and `after`.
 */
#pragma once
#include <gtest/gtest.h>

#include <map>

#include "Classes/data/data_manager.h"
#include "Classes/data/data_table.h"
#include "Classes/lib/app_config.h"
#include "Classes/lib/ciphers/cipher.h"
#include "Classes/lib/failure.h"
#include "engine/files/files.h"
#include "tests/folder.h"

/// Loads the tables of a test; all others are empty.
struct TablesTest : testing::Test, Folder {
  TablesTest() {
    files().setSearchPaths({"build/assets/images/hd"});
    qzGetSK();  // reads the settings of the packed content first, since they are cached
    files().setSearchPaths({folder});
    for (const DataTable& table : dataTables()) writeTable(table.name, "{}");
    setFailureHandler([this](AfterFailure next, std::string_view text) { tip = text, after = next; });
  }
  ~TablesTest() override {
    // The handler captures `this`, so it has to go before the fixture does.
    setFailureHandler(nullptr);
    QZDataManager::purgeSharedManager();
    files().setSearchPaths({});
  }
  void writeTable(const std::string& name, const std::string& text) {
    write("database/" + name + ".sdb", *qzDesEncrypt(qzGetSK(), text, DES_TEXT));
  }
  bool load(const std::map<std::string, std::string>& tables) {
    for (const auto& [name, text] : tables) writeTable(name, text);
    // `after` keeps its old value, so read it only when `tip` has text.
    tip.clear(), said.clear();
    QZDataManager::purgeSharedManager();
    return gameData().loadDataBases();
  }

  std::string tip;
  AfterFailure after{};
};
