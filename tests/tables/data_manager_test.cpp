/*
 * Loads small tables through load() and checks what the data manager makes of them: lookups by
 * type and id, messages about damage, links between places and levels, built-in records, and
 * cached files. The fixture keeps the log in `said`, the message to the player in `tip` and what
 * follows it in `after`.
 */
#include "Classes/data/data_manager.h"

#include "Classes/data/built_in_data.h"
#include "Classes/data/fighters/bullet_data.h"
#include "Classes/data/fighters/skill_data.h"
#include "Classes/data/guide_data.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/data/levels/map_data.h"
#include "tests/tables/tables.h"

namespace {

// Ends the rows of the tables that want these two texts; the rows of "loot" below do without.
const std::string kItem = R"("type_info": "", "introduction": "")";

TEST_F(TablesTest, LoadsThePackedContent) {
  // Reads the tables from the build folder, not rows written here, so the assets must have been
  // built first.
  files().setSearchPaths({"build/assets/images/hd"});
  EXPECT_TRUE(gameData().loadDataBases()) << said;
}

TEST_F(TablesTest, FindsRecordsByTypeAndId) {
  ASSERT_TRUE(
      load({{"item", R"({"a": {"id": 7, "type": 11, "name": "first", )" + kItem + R"(},
                                 "b": {"id": 7, "type": 11, "name": "second", )" +
                         kItem + R"(},
                                 "c": {"id": 8, "name": "no type", )" +
                         kItem + "}}"},
            {"magic", R"({"a": {"id": 9, "type": 12, "name": "fan", "skill_name": "wind", "skill_introduction": "",
                                        )" +
                          kItem + "}}"},
            {"loot", R"({"a": {"id": 7, "type": 5}, "b": {"id": 10, "type": 5}})"},
            {"karma", R"({"a": {"id": 10, "type": 12, "name": "", )" + kItem + "}}"}}))
      << said;
  // Two rows have the id 7, and the lookup returns the first.
  EXPECT_EQ(gameData().getData<QZItemData>(7)->name, "first");
  EXPECT_EQ(gameData().queryDataListByType(ITEM_DATA).size(), 2u);
  EXPECT_EQ(gameData().findData<QZMagicWeaponData>(9)->skill_name, "wind");
  // findData() isn't bound to one type, so it finds the magic weapon as an item too. getData()
  // looks only among the records of the type that belongs to the class, and id 9 isn't there.
  EXPECT_EQ(gameData().findData<QZItemData>(9)->name, "fan");
  EXPECT_FALSE(gameData().getData<QZItemData>(9)) << "it stands among the equipment";
  // Id 10 comes from "karma", whose records share a type with the magic weapons but have another
  // class, so the result is null.
  EXPECT_FALSE(gameData().getData<QZMagicWeaponData>(10)) << "it is no magic weapon";
  EXPECT_FALSE(gameData().getData(ITEM_DATA, 8));
  EXPECT_FALSE(gameData().getData(static_cast<DATA_TYPE>(99), 7));

  // "loot" has both ids, 7 and 10, yet each is reported as the type of the other table that has
  // it.
  EXPECT_EQ(gameData().queryTypeById(7), ITEM_DATA) << "loot doesn't take an item's id";
  EXPECT_EQ(gameData().queryTypeById(10), EQUIP_DATA) << "and leaves it to what comes later";
  EXPECT_EQ(gameData().queryTypeById(11), NO_DATA);

  // The Ref shares ownership, so the record outlives the manager. The next call of gameData() gets
  // a manager without records.
  Ref<const QZItemData> held(gameData().getData<QZItemData>(7));
  QZDataManager::purgeSharedManager();
  EXPECT_EQ(held->name, "first");
  EXPECT_FALSE(gameData().getData(ITEM_DATA, 7));
}

TEST_F(TablesTest, DamagedTablesEndTheGameWithAMessage) {
  const struct {
    const char *table, *text, *logged;
  } cases[] = {{"buff", R"({"row": {"id": 1}})", "database/buff.sdb: row.introduction: is missing (buffDataLoader)"},
               {"trap", R"({"row": {"id": 1, "type": 9, "rotation": "left"}})", "row.rotation: must be a number"},
               {"trap", R"({"row": {"id": 1, "type": 8}})", "trap.sdb: id 1: its \"type\" is another's"},
               {"trap", R"({"row": 5})", "row: must be an object"},
               {"trap", "[]", "trap.sdb: is no table"},
               {"trap", R"({"row": {"id")", "trap.sdb: is no table"},
               {"sublevel", R"({"100001": [{"id": 7}, {"id": 8, "sec": [{"wave": [[{"num": {}}]]}]}]})",
                "100001[1].sec[0].wave[0][0].num: must be a number"}};
  // Each message gives the path to the fault. In the last case that is the second level of 100001,
  // its first section, first wave and first entry, where `num` is an object.
  for (const auto& [table, text, logged] : cases) {
    EXPECT_FALSE(load({{table, text}})) << text;
    EXPECT_EQ(tip, "数据文件已损坏, 请删除游戏并重装");
    EXPECT_EQ(after, AfterFailure::gameEnded);
    EXPECT_NE(said.find(logged), said.npos) << said;
    // Replaces the damaged table with an empty one, or the next case would fail because of this
    // one.
    writeTable(table, "{}");
  }
  // A file that can be read but holds no table counts as damaged. Once it is removed, the player
  // gets another message.
  write("database/item.sdb", "Zm9v");
  EXPECT_FALSE(load({}));
  EXPECT_EQ(tip, "数据文件已损坏, 请删除游戏并重装");
  std::filesystem::remove(folder + "database/item.sdb");
  EXPECT_FALSE(load({}));
  // rfind() from position 0 checks that the tip starts with these words; the rest of it is left
  // open.
  EXPECT_EQ(tip.rfind("无法载入数据文件,请联系客服QQ", 0), 0u);
  EXPECT_NE(said.find("database/item.sdb: can't be read"), said.npos) << said;
}

TEST_F(TablesTest, PlacesContainTheirLevels) {
  const std::string place = R"("type": 6, "name": "", "introduction": "", "items_info": "")";
  ASSERT_TRUE(load({{"level", R"({"a": {"id": 100001, )" + place + R"(}, "b": {"id": 100002, )" + place + "}}"},
                    {"sublevel", R"({"100001": [{"id": 700002}, {"id": 700001}], "100009": [{"id": 700003}]})"}}));
  const auto& levels = gameData().getData<QZLevelData>(100001)->sublevels;
  ASSERT_EQ(levels.size(), 2u);
  // The levels keep the order of the table, 700002 before 700001, and take their level_id from the
  // key above them.
  EXPECT_EQ(levels[0]->id, 700002u);
  EXPECT_EQ(levels[0]->level_id, 100001u);
  EXPECT_TRUE(gameData().getData<QZLevelData>(100002)->sublevels.empty());
  // Levels of an unknown place are only logged; loading still succeeds.
  EXPECT_NE(said.find("there is no 100009"), said.npos);
}

TEST_F(TablesTest, ReadsNamesOfLevelsAndSections) {
  // Levels and sections may also be objects with names as keys, where the other tests use arrays.
  ASSERT_TRUE(load({{"sublevel", R"({"100001": {"1": {"id": 5, "sec": {"a": {"x": 1}, "b": {"x": 2}}}}})"}})) << said;
  ASSERT_TRUE(gameData().getData<QZSubLevelData>(5));
  EXPECT_EQ(gameData().getData<QZSubLevelData>(5)->sections.size(), 2u);
}

TEST_F(TablesTest, UsesBuiltInRecordsIfTheTablesLackThem) {
  ASSERT_TRUE(load({{"bullet", R"({"a": {"id": 435001, "type": 4, "effectValue": 9}})"},
                    {"enemy_skill_desc", R"({"a": {"id": 1231, "type": 22, "cd": 7}})"}}));
  // The row in the table is used for 435001. No table has 435023, so it comes from the built-in
  // records, and id 1 is in neither.
  EXPECT_EQ(gameData().getBulletDataByID(435001)->effectValue, 9);
  EXPECT_EQ(gameData().getBulletDataByID(435023)->specialFactors,
            (std::map<unsigned, float>{{2400, 400}, {2401, .1f}}));
  EXPECT_FALSE(gameData().getBulletDataByID(1));
  EXPECT_EQ(gameData().getBuffDataByID(200100)->duration, 1.5f);
  EXPECT_FALSE(gameData().getBuffDataByID(200101));
  // The last digit is the variant: 1232 has no row and falls back to 1231. For 1241 there is
  // nothing to fall back to.
  EXPECT_EQ(gameData().getEnemySkillDescDataByID(1232)->cd, 7) << "variant 1 serves for variant 2";
  EXPECT_FALSE(gameData().getEnemySkillDescDataByID(1241));
  // A sequence without steps is still a record, unlike an unknown id, which gives null.
  EXPECT_TRUE(seqDataByID(900026)->steps.empty());
  EXPECT_FALSE(seqDataByID(900027));

  // The result is a pointer to the base class, so each cast has to match the type that was asked
  // for.
  EXPECT_EQ(static_cast<const QZSubLevelData*>(getDefaultDataByType(SUBLEVEL_DATA))->name, "无节操策划关卡");
  EXPECT_EQ(static_cast<const QZPortalData*>(getDefaultDataByType(PORTAL_DATA))->category, 17u);
  EXPECT_EQ(static_cast<const QZBulletData*>(getDefaultDataByType(BULLET_DATA))->bulletType, 0x814au);
  EXPECT_FALSE(getDefaultDataByType(LEVEL_DATA));
}

TEST_F(TablesTest, CachesFilesByName) {
  // The length is given because a string made from a plain literal would end at the zero byte.
  write("tree.json", std::string("a\0b", 3));
  EXPECT_EQ(gameData().getDataFromFile("tree.json", true).size(), 3u);
  write("tree.json", "new");
  // With true the cached text is returned although the file has changed; with false the file is
  // read again.
  EXPECT_EQ(gameData().getDataFromFile("tree.json", true).size(), 3u);
  EXPECT_EQ(gameData().getDataFromFile("tree.json", false), "new");
  gameData().saveDataToCache("made", "up");
  EXPECT_EQ(gameData().getDataFromFile("made", true), "up");
  // A missing file gives an empty text, not an error.
  EXPECT_EQ(gameData().getDataFromFile("none", true), "");
}

}  // namespace
