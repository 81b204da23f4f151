/*
 * Works out an upper bound for each attribute of a piece by building it from ideal ingredients.
 * `createBest` starts with the highest random values and stones, then adds what recipes pass on,
 * and finally compares the result with the legend made from another piece. `createSource` calls
 * `createBest` again for ingredients that are gear, so the two recurse, with `generations` falling
 * by one each time.
 */
#include "Classes/items/craft/best_piece.h"

#include <algorithm>

#include "Classes/data/data_manager.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/items/craft/compose_manager.h"
#include "Classes/items/craft/cross_disaster_manager.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/enhancing.h"
#include "Classes/items/gear/gear_columns.h"

namespace {

constexpr int kGenerations = 8;  // the maximum number of recipes in a row, since ingredients are crafted, too

Ref<QZEquipItem> createBest(const QZEquipData& record, int generations);

/// Returns an ingredient with the best possible values.
Ref<QZItem> createSource(int id, int generations) {
  const auto* record = gameData().findData<QZEquipData>(static_cast<unsigned>(id));
  // An ingredient that isn't gear has no range to maximize here, so it is created as it is.
  if (!record) return createMinAttrItemByData(gameData().findData<QZObjData>(static_cast<unsigned>(id)));
  const Ref<QZEquipItem> piece = createBest(*record, generations);
  // Degree and enhancement are raised before the piece is used, because recipes can pass on a
  // larger share at a higher level.
  raiseDegreeWithoutAnyConditionAndConsume(piece, Gear::DEGREE_MAX_LIMIT);
  _enhance_impl(piece, kMaxEnhanced);
  return piece;
}

float mostByStones(const GearAttribute& row) {
  constexpr int kStones = 3;
  // Starting at 0 means that a row which no stone improves gets nothing.
  float most = 0;
  for (const auto& stone : gameData().queryDataListByType(STONE_DATA))
    most = std::max(most, row.stone.highest(static_cast<const QZStoneData&>(*stone)));
  return kStones * most;
}

/// Adds what the piece inherits from the best possible ingredient in this position.
void addFrom(const Recipe& recipe, size_t ingredient, QZEquipItem& best, int generations) {
  QZItemAttributes most;
  // The sources are alternatives, so only the highest gain counts. It is chosen for each attribute
  // separately: one source may give the HP and another the DEF.
  for (const int source : recipe.ingredients[ingredient].ids) {
    Crafting what{.recipe = &recipe};
    what.materials[ingredient].item = createSource(source, generations);
    // The two results differ only by this ingredient: 130 with it and 100 without it mean a gain
    // of 30.
    const Ref<QZItem> with = QZComposeManager::getComposeItem(what),
                      without = QZComposeManager::getComposeItem({&recipe});
    for (const GearAttribute& row : gearAttributes())
      most.setAttribute(row.key,
                        std::max(valueOr(most.getAttribute(row.key)),
                                 valueOr(with->getAttribute(row.key)) - valueOr(without->getAttribute(row.key))));
  }
  // Gains are added to what `best` has already, since a recipe uses its other positions as well.
  for (const auto& [key, gain] : most.getAttributes()) best.setAttribute(key, best.getOriginAttribute(key) + gain);
}

Ref<QZEquipItem> createBest(const QZEquipData& record, int generations) {
  const Ref<QZEquipItem> best = static_cast<QZEquipItem*>(createMinAttrItemByData(&record));
  for (const GearAttribute& row : gearAttributes())
    best->setAttribute(row.key, row.equip.highest(record) + mostByStones(row));
  // Ends the recursion, which recipes that lead back to the same piece would otherwise keep going.
  // At 0, only random values and stones count.
  if (generations == 0) return best;
  const int id = static_cast<int>(record.id);
  for (const Recipe& recipe : QZComposeManager::getRecipes())
    for (size_t i = 0; recipe.output == id && i < recipe.ingredients.size(); ++i)
      addFrom(recipe, i, *best, generations - 1);
  for (const auto& other : gameData().queryDataListByType(EQUIP_DATA)) {
    // `legend_id` names the piece that a record turns into, so this finds the predecessors of
    // `record`.
    if (static_cast<const QZEquipData&>(*other).legend_id != id) continue;
    const Ref<QZItem> source = createSource(static_cast<int>(other->id), generations - 1);
    const Ref<QZEquipItem> legend = QZCrossDisasterManager::generatePreviewLegendEquip(source);
    // The maximum and not the sum, because a piece is either crafted or transformed: 120 and 150
    // give 150.
    for (const GearAttribute& row : gearAttributes())
      best->setAttribute(row.key, std::max(best->getOriginAttribute(row.key), legend->getOriginAttribute(row.key)));
  }
  return best;
}

}  // namespace

Ref<QZEquipItem> createBestPiece(const QZEquipData& record) { return createBest(record, kGenerations); }
