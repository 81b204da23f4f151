// A table from readable rows through the packer to the game's records.
#include <gtest/gtest.h>

#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/data/items/item_data.h"
#include "Classes/data/levels/level_data.h"
#include "engine/files/files.h"
#include "tests/folder.h"
#include "tools/contentpack/pack.h"

namespace {

// Gives the packer the smallest source folder this test needs: an empty config and three empty
// lists. The search paths, the environment variable and the shared data manager belong to the
// whole process, so the destructor resets all three, or a later test in the same run would find
// them.
struct PackedTablesTest : testing::Test, Folder {
  PackedTablesTest() {
    setenv("GAME_DATA_KEY", "12345678", 1);
    write("config.json", "{}");
    for (const char* list : {"ui/frames.tsv", "ui/sizes.tsv", "ui/captions.tsv"}) write(list, "");
  }
  ~PackedTablesTest() override {
    QZDataManager::purgeSharedManager();
    files().setSearchPaths({});
    unsetenv("GAME_DATA_KEY");
  }
};

TEST_F(PackedTablesTest, RowsBecomeRecords) {
  write("tables/item.json", R"({
    // currencies
    "spirit": {"id": 503031, "type": 11, "name": "灵魂", "type_info": "", "introduction": "", "stackable": true}
  })");
  // drop_info holds a level number, then item numbers, then as many chances: here 503031 with the
  // chance 1.0.
  write("tables/enemy.json", R"({
    "301": {"id": 301, "type": 2, "name": "小妖", "base_hp": 150, "base_hp_factor": 40, "pace_len": 1.2,
            "gravity_effect": -0.6, "drop_info": [0, 503031, 1.0]}
  })");
  write("tables/level.json", R"({
    "forest": {"id": 100001, "type": 6, "name": "花果山", "introduction": "", "items_info": ""}
  })");
  write("tables/sublevel.json", R"({"100001": [
    {"id": 700001, "name": "试炼", "sec": [{"x": 200, "max": 800, "wave": [[{"id": 301, "lv": 1, "num": 2, "x": 560}]]}]}
  ]})");
  EXPECT_EQ(contentpack::check(folder), contentpack::Problems{});
  contentpack::packTables(folder, folder + "packed");
  // The search path must lead to the packed folder before loadDataBases, so that the game reads
  // the packer's output and not the readable sources.
  files().setSearchPaths({folder + "packed"});
  const auto& data = gameData();
  ASSERT_TRUE(gameData().loadDataBases()) << said;

  // The first enemy of a level, and the item that this enemy drops.
  const auto& level = *data.getData<QZLevelData>(100001)->sublevels.at(0);
  const QZEnemyGangInfo& gang = level.sections.at(0)->emitters.at(0).at(0);
  const auto* enemy = data.getData<QZEnemyData>(gang.id);
  ASSERT_TRUE(enemy);
  // 150 + 40 = 190, so the loss of either column shows.
  EXPECT_EQ(enemy->base_hp + enemy->base_hp_factor, 190);
  EXPECT_EQ(data.findData<QZItemData>(enemy->drop_info.at(0).items.at(0))->name, "灵魂");
}

}  // namespace
