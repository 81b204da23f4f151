/*
 * Works out which items a player can get. The constructor of Supply starts with what levels and
 * item_illustrated give, and then adds the output of recipes and other changes until nothing new
 * turns up. makings supplies the recipes, and changes the conversions that need none; both have
 * the same form, so one loop handles them.
 */
#include "tools/contentpack/checks/supply.h"

#include <algorithm>

#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/outfit_ids.h"
#include "tools/contentpack/checks/records.h"

namespace contentpack {
namespace {

/// Returns the item ids in a column. Numbers up to 999 are amounts, not ids.
std::set<unsigned> idsIn(const Json::Value& column) {
  // Amounts are left out only in lists, and a single number is taken whatever its size; the list
  // [508001, 20] gives just 508001.
  constexpr unsigned kMaxAtOnce = 999;
  std::set<unsigned> ids;
  if (column.isUInt()) ids.insert(column.asUInt());
  for (const Json::Value& id : column.isArray() ? column : Json::Value())
    if (id.isUInt() && id.asUInt() > kMaxAtOnce) ids.insert(id.asUInt());
  ids.erase(0);
  return ids;
}

/// Returns what items turn into without a recipe: legends, balls with a higher limit, and fragments of artifacts.
std::vector<Making> changes(const Tables& tables) {
  std::vector<Making> all;
  // Only output and sources matter for these, as they are used nowhere but in Supply's
  // constructor.
  const auto add = [&](unsigned from, unsigned to) { all.push_back({"", "", to, {{"", {from}}}}); };
  for (const Json::Value& piece : tables["equip"])
    if (piece.isMember("legend_id")) add(piece["id"].asUInt(), piece["legend_id"].asUInt());
  for (const Json::Value& ball : tables["aura_ball"])
    if (ball.isMember("limitbreak_id")) add(ball["id"].asUInt(), ball["limitbreak_id"].asUInt());
  for (const Json::Value& item : tables["item"])
    if (const unsigned id = item["id"].asUInt(); isArtifactSplit(static_cast<int>(id))) add(id, id + 1);
  return all;
}

}  // namespace

std::vector<Making> makings(const Tables& tables) {
  std::vector<Making> all;
  for (const char* table : {"forge", "compose"})
    tables.forEachRow(table, [&](const std::string& name, const Json::Value& row) {
      Making making{table, name, row["output_id"].asUInt(), {}};
      // the manual for the recipe
      if (table == std::string_view("forge")) making.sources.push_back({"id", {row["id"].asUInt()}});
      // An empty column must not become a source, since hasAny is false for an empty set and the
      // recipe could then never be met.
      for (const char* column : {"source_id_1", "source_id_2", "source_id_3"})
        if (const auto ids = idsIn(row[column]); !ids.empty()) making.sources.push_back({column, ids});
      all.push_back(std::move(making));
    });
  return all;
}

bool Supply::hasAny(const std::set<unsigned>& things) const {
  return std::any_of(things.begin(), things.end(), [&](unsigned thing) { return has(thing); });
}

Supply::Supply(const Tables& tables) {
  findInLevels(tables);
  findInShops(tables);
  std::vector<Making> open = makings(tables);
  for (Making& change : changes(tables)) open.push_back(std::move(change));
  // An output can be the source of an earlier entry, so passes repeat until one adds nothing. If B
  // → C comes before A → B and only A is known, the first pass adds B, the second C, and the third
  // ends the loop.
  for (size_t before = 0; before != all_.size();) {
    before = all_.size();
    for (const Making& making : open)
      if (std::all_of(making.sources.begin(), making.sources.end(), [&](auto& one) { return hasAny(one.anyOf); }))
        all_.insert(making.output);
  }
}

void Supply::findInLevels(const Tables& tables) {
  forEachRecord<QZEnemyData>(tables, "enemy", [&](const std::string&, const QZEnemyData& enemy) {
    for (const DropInfo& drops : enemy.drop_info)
      for (const unsigned thing : drops.items)
        for (const int each : OutfitIds::ofEachHero(static_cast<int>(thing))) all_.insert(static_cast<unsigned>(each));
  });
  // These lists can hold traps as well as items, and the ids of both go in.
  const auto findTreasures = [&](const Json::Value& treasures) {
    for (const Json::Value& treasure : treasures) all_.insert(treasure["id"].asUInt());
  };
  tables.forEachRow("sublevel", [&](const std::string&, const Json::Value& row) { findTreasures(row["trap"]); });
  tables.forEachRow("map_element_conf",
                    [&](const std::string&, const Json::Value& row) { findTreasures(row["traps"]); });
}

// Only every second element of `origins` is compared, starting with the first: [0, 5, 3, 7] tests
// 0 and 3, and the 3 adds the item.
void Supply::findInShops(const Tables& tables) {
  constexpr int kLevel = 0;  // items dropped in levels are found by findInLevels
  for (const Json::Value& entry : tables["item_illustrated"])
    for (Json::ArrayIndex i = 0; i < entry["origins"].size(); i += 2)
      if (entry["origins"][i].asInt() != kLevel) all_.insert(entry["item_id"].asUInt());
}

}  // namespace contentpack
