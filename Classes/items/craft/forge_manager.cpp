/*
 * Builds the forging recipes from the manuals in the game data and makes items by them. The output
 * is created and, if stones were added, gets new random values before carryOut is asked to do the
 * exchange. Recipes and refusals share the convention that the manual is the ingredient at
 * kManual.
 */
#include "Classes/items/craft/forge_manager.h"

#include "Classes/data/data_manager.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/craft/refusal.h"
#include "Classes/items/gear/gear_columns.h"
#include "Classes/items/gear/rolls.h"

namespace {

// The first row guards the second, which reads the recipe's price.
const Refusal<const Crafting&> kRefusals[] = {
    {[](const Crafting& what) { return !what.recipe || !what.materials[QZForgeManager::kManual].item; },
     "没有制作书！"},
    {[](const Crafting& what) { return bag().getSpirit() < what.recipe->spirit; }, "灵魂不够!"},
    {[](const Crafting&) { return bag().isBagOverflow(); }, "背包已满!"},
    {[](const Crafting& what) { return what.isAnyShort(); }, "材料不够!"},
};

Recipe::Ingredient material(unsigned id, unsigned amount) {
  // An id of 0 gives an empty ingredient instead of none, so that the manual keeps its position.
  return id ? Recipe::Ingredient{.ids = {static_cast<int>(id)}, .amount = amount} : Recipe::Ingredient();
}

/// Gives a piece new random values within the ranges of its record, plus the bonuses of the stones. Rates are whole
/// percentages.
void generateDataWithStone(QZItem& piece, const std::vector<Ref<QZItem>>& stones) {
  const auto* data = dynamic_cast<const QZEquipData*>(piece.getData());
  // Without stones the piece keeps the values it was created with.
  if (!data || stones.empty()) return;
  for (const GearAttribute& row : gearAttributes()) {
    // Attributes that stones can't raise are left alone.
    if (!row.stone.min) continue;
    float min = data->*row.equip.min, max = row.equip.highest(*data);
    for (const auto& stone : stones)
      if (const auto* adds = dynamic_cast<const QZStoneData*>(stone->getData()))
        min += adds->*row.stone.min, max += adds->*row.stone.max;
    const float unit = isAttributeInPercentage(row.key) ? 100 : 1;
    // Rates are rolled as whole percentages: .05 to .08 becomes 5 to 8, and a 7 is stored as .07.
    // Equal limits skip the roll and so keep their exact value.
    piece.setAttribute(row.key,
                       min == max ? min : static_cast<float>(rollWhole(min * unit, max * unit, Values::rolled)) / unit);
  }
}

}  // namespace

std::vector<Recipe> QZForgeManager::getRecipes() {
  std::vector<Recipe> recipes;
  for (const auto& record : gameData().queryDataListByType(FORGE_DATA)) {
    const auto& manual = static_cast<const QZForgeManualData&>(*record);
    recipes.push_back({.ingredients = {material(manual.source_id_1, manual.source_need_1),
                                       material(manual.source_id_2, manual.source_need_2), material(manual.id, 1)},
                       .spirit = static_cast<int>(manual.spirit_cost),
                       .output = static_cast<int>(manual.output_id),
                       .takesStones = gameData().findData<QZEquipData>(manual.output_id) != nullptr,
                       .takesDodgeStones = manual.enable_dodge_material});
  }
  return recipes;
}

std::string QZForgeManager::forge(engine::Node& board, const Crafting& what, const Callback<QZItem*>& done) {
  if (const char* why = refusalOf(kRefusals, what)) return why;
  QZItem* output = createItemByID(what.recipe->output);
  // An output that can't be created ends the attempt before carryOut is called.
  if (!output) return "生成合成物出现异常！";
  generateDataWithStone(*output, what.stones);
  return what.carryOut(board, output, done) ? "" : "背包已满!";
}
