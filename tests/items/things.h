/*
 * Builds the small world in which the item tests run: a few table rows, a hero and an empty bag.
 * The constructor adds the rows through add, get then creates items from them and puts them into
 * the bag, and the destructor clears it all. The player, the bag and the tables are global, so
 * each test has to start and end with this cycle.
 */
#pragma once
#include <gtest/gtest.h>

#include "Classes/account/player.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/data_table.h"
#include "Classes/heroes/hero.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"

// The result is dereferenced unchecked, so the text must be valid JSON. It needn't be an object.
inline Json::Value parse(const std::string& text) { return *parseJson(text); }

/// Items of several kinds, and a hero with an empty bag.
struct Things {
  // These ids match the rows that the constructor adds, so items can be created from them without
  // further setup.
  enum : int {
    sword = 500001,
    greatSword = 500002,
    legend = 500003,
    armor = 500101,
    magic = 500301,
    fashion = 500401,
    potion = 503500,
    spiritPack = 503501,
    stone = 502001,
    petCollar = 508001
  };

  Things() {
    // The hero is created from this row, so it has to be there first.
    add("role", R"({"id": 1, "type": 1, "name": "石猴", "base_exp": [1, 100, 0]})");
    player().setHero(Hero::create(1));
    add("equip", R"({"id": 500001, "type": 12, "name": "木棍", "grade": 1, "str_min": 10, "str_max": 12, "dodge": 0.046,
        "spirit_sale": 100, "str_improve": 2, "hp_min": 100, "hp_max": 100, "critical": 0.53})");
    add("equip", R"({"id": 500002, "type": 12, "name": "铁棒", "grade": 5, "str_min": 50, "str_max": 50,
        "equip_require_level": 5, "str_improve": 3, "degree_raisable": true, "str_raise_degree_improve": 7,
        "str_improve_raise_degree_improve": 1, "init_enhance_level_min": 6, "init_enhance_level_max": 6})");
    add("equip", R"({"id": 500003, "type": 12, "name": "定海神针", "grade": 7, "str_min": 90, "str_max": 90})");
    add("equip", R"({"id": 500101, "type": 12, "name": "布衣", "equip_type": 1, "def_min": 5, "def_max": 5})");
    add("equip", R"({"id": 500401, "type": 12, "name": "新衣", "equip_type": 4})");
    add("magic",
        R"({"id": 500301, "type": 12, "name": "葫芦", "equip_type": 3, "hp_improve": 10, "growth_rate_min": 1.5,
        "growth_rate_max": 1.5})");
    add("item", R"({"id": 503500, "type": 11, "name": "药水", "stackable": true, "spirit_sale": 10, "use_type": 6,
        "gainable_amount": 50})");
    add("item", R"({"id": 503501, "type": 11, "name": "灵魂包", "stackable": true, "use_type": 1,
        "gainable_amount": 600000, "spirit_sale": 500001})");
    add("item", R"({"id": 502400, "type": 11, "name": "礼包", "stackable": true, "useable": true})");
    add("stone", R"({"id": 502001, "type": 19, "name": "矿石", "stackable": true})");
    add("pet_equip", R"({"id": 508001, "type": 27, "name": "项圈", "equip_type": 1, "str_min": 40, "str_max": 40,
        "dodge_min": 0.05, "dodge_max": 0.08, "str_improve": 4})");
    // Prices and rewards name a currency by its item id, so the currencies need rows as well.
    for (const int currency :
         {ID_REWARD_SPIRIT_, ID_REWARD_EXP_, ID_REWARD_AURA_, ID_POINT_, ID_EXPLOITS_, ID_GHOST_COIN_})
      add("item", R"({"type": 11, "stackable": true, "id": )" + std::to_string(currency) + "}");
  }
  ~Things() {
    // Takes things down in the reverse order of use: the items, the player who owned them, then
    // the tables behind both. The frame ends last, after all three have let go.
    purgeBag();
    QZPlayer::purgePlayer();
    QZDataManager::purgeSharedManager();
    endFrame();
  }

  /// Adds a row to a table. Missing texts are empty.
  static void add(const char* table, const std::string& row) {
    // The loader expects an object of rows. The key "row" is just a label for the single one.
    Json::Value rows;
    rows["row"] = parse(row);
    for (const char* text : {"name", "introduction", "type_info", "skill_name", "skill_introduction"})
      if (!rows["row"].isMember(text)) rows["row"][text] = "";
    for (const DataTable& one : dataTables()) {
      // The string_view makes this compare the text and not the pointers. The name must match
      // exactly.
      if (one.name != std::string_view(table)) continue;
      DataTable::Records records;
      Problems problems;
      one.loadRows(rows, records, problems);
      // A bad row fails the test but doesn't stop it.
      for (const std::string& problem : problems) ADD_FAILURE() << row << problem;
      for (const auto& record : records) gameData().addNewData(record);
    }
  }

  /// Creates an item and puts it into the bag.
  static QZItem* get(int id, unsigned amount = 1) {
    QZItem* item = createItemByID(id);
    // Set before the item goes into the bag, so that the bag sees the whole amount when it looks
    // for room.
    item->setAmount(amount);
    EXPECT_TRUE(bag().addItemToBag(item)) << id;
    return item;
  }
  static unsigned amountOf(int id) {
    // Looks at one stack. An item that isn't there counts as 0.
    const QZItem* item = bag().anyItemByDataID(id);
    return item ? item->getAmount() : 0;
  }
};

// Things is built before the constructor of a derived fixture runs, so that constructor can
// already add rows.
struct ItemsTest : testing::Test, Things {};
