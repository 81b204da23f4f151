/*
 * Turns the recipe table into `Recipe` objects and crafts items from them. `getComposeItem`
 * creates the output and adds the values that each material passes on, which serves previews as
 * well as real crafting, and changes nothing in the bag itself. `compose` checks the refusals,
 * rolls the output and hands it to `carryOut` of the `Crafting`. Materials and ingredients belong
 * together by position, so both must keep the same order.
 */
#include "Classes/items/craft/compose_manager.h"

#include <algorithm>
#include <cmath>

#include "Classes/data/data_manager.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/craft/refusal.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/lib/item_ids.h"

namespace {

constexpr int kHunYuanBall = 500211, kUniverseBall = 503042;

// Rows that use the recipe must stay below the one that refuses a missing recipe. The check of
// magic weapons may precede it, since it reads only the materials.
const Refusal<const Crafting&> kRefusals[] = {
    {[](const Crafting&) { return bag().isBagOverflow(); }, "背包已满,无法进行合成 "},
    {[](const Crafting& what) {
       return std::any_of(what.materials.begin(), what.materials.end(),
                          [](const auto& portion) { return isYoungMagicWeapon(portion.item); });
     },
     "法宝必须达到15级才能进行合成 "},
    {[](const Crafting& what) { return !what.recipe; }, "合成规则异常！"},
    {[](const Crafting& what) { return bag().getSpirit() < what.recipe->spirit; }, "灵魂数量不足"},
    {[](const Crafting& what) {
       return what.anyMaterial([](const auto&, const auto& portion) { return !portion.item; });
     },
     "合成材料不足！"},
    {[](const Crafting& what) { return what.isAnyShort(); }, "合成材料数量不足！！"},
};

// --- Recipes

using Sources = std::vector<QZCookedNum<unsigned>>;

/// Reads an ingredient. With a tag, the sources are items to choose from. Without one, they are an item and its amount.
Recipe::Ingredient ingredient(const Sources& sources, unsigned tag, const QZComposeRuleData::SourceAttr& carries) {
  Recipe::Ingredient read{.isOptional = tag != 0, .carries = carries};
  for (const auto& id : sources) read.ids.push_back(static_cast<int>(id));
  // Untagged sources {700, 20} mean 20 pieces of item 700. With a tag, 700 and 20 would both be
  // ids to choose from, and the amount keeps its default.
  if (read.isOptional || sources.size() < 2) return read;
  read.ids.resize(1);
  read.amount = sources[1];
  return read;
}

// --- Inherited values

float calcContributeAttr(const Recipe::Ingredient& from, const QZItem* material, std::string_view key) {
  // An empty position adds nothing, so an output can be created before any material is chosen.
  if (!material) return 0;
  // The player gets the aura balls back, so their bonuses aren't inherited.
  const auto* equip = dynamic_cast<const QZEquipItem*>(material);
  const float value = valueOr(equip ? equip->getAttributeExceptAuraBoosted(key) : material->getAttribute(key));
  // A negative kind passes on the whole value, without rounding.
  if (from.carries.kind < 0) return value;
  constexpr int kByLevel = 1;
  const float level = valueOr(material->getAttribute(ENHANCEMENT));
  const bool grows = from.carries.kind == kByLevel && level > from.carries.levelThreshold;
  // With a threshold of 5 and 0.1 per level, a material at level 8 passes on 0.8 of its value, so
  // 101 becomes 80. At level 5 or below, the fixed ratio applies. The growing ratio counts all
  // levels, not just those above the threshold.
  return std::trunc(value * (grows ? from.carries.ratioPerLevel * level : from.carries.ratio.raw()));
}

}  // namespace

/// Returns the recipes: magic weapons, then other gear and rare items in reverse order of the table, then the rest.
std::vector<Recipe> QZComposeManager::getRecipes() {
  std::vector<Recipe> magic, others;
  for (const auto& record : gameData().queryDataListByType(COMPOSE_DATA)) {
    const auto& rule = static_cast<const QZComposeRuleData&>(*record);
    const Recipe recipe{.ingredients = {ingredient(rule.source_id_1, rule.source_id_1_tag, rule.source_1_attr),
                                        ingredient(rule.source_id_2, rule.source_id_2_tag, rule.source_2_attr),
                                        ingredient(rule.source_id_3, rule.source_id_3_tag, rule.source_3_attr)},
                        .spirit = static_cast<int>(rule.spirit_cost),
                        .output = static_cast<int>(rule.output_id)};
    const int id = recipe.output;
    const bool isRare = id == ID_IMPERIAL_EDICT_ || id == kHunYuanBall || id == kUniverseBall;
    const auto* equip = gameData().findData<QZEquipData>(id);
    // Rare items are excluded first, so they join the others whatever their type. Inserting at the
    // front is what reverses the order there, while the rest is appended.
    if (!isRare && equip && equip->equip_type == QZEquipItem::MAGIC_WEAPON)
      magic.push_back(recipe);
    else
      others.insert(isRare || equip ? others.begin() : others.end(), recipe);
  }
  magic.insert(magic.end(), others.begin(), others.end());
  return magic;
}

// `what.recipe` must not be null. Materials may be missing, and their amounts aren't checked here.
QZItem* QZComposeManager::getComposeItem(const Crafting& what, Values values) {
  const auto* data = gameData().findData<QZObjData>(what.recipe->output);
  QZItem* made = values == Values::lowest ? createMinAttrItemByData(data) : createItemByData(data);
  const auto* piece = dynamic_cast<const QZEquipItem*>(made);
  // Also covers an item that couldn't be created: the cast of null gives null, which the caller
  // gets back.
  if (!piece) return made;
  constexpr const char* kCarried[] = {HP, MP, STR, DEF, HP_RECOVER, MP_RECOVER};
  constexpr size_t kOfMagicWeapons = 4;
  // Magic weapons inherit only the first four keys, HP to DEF, so the order of `kCarried` matters.
  for (size_t i = 0; i < (piece->isMagicWeapon() ? kOfMagicWeapons : std::size(kCarried)); ++i) {
    // Starts from the output's own value, so inherited values come on top: 50 of its own and 80
    // from a material make 130.
    float value = piece->getOriginAttribute(kCarried[i]);
    for (size_t from = 0; from < what.materials.size(); ++from)
      value += calcContributeAttr(what.recipe->ingredients[from], what.materials[from].item, kCarried[i]);
    made->setAttribute(kCarried[i], value);
  }
  return made;
}

std::string QZComposeManager::compose(engine::Node& board, const Crafting& what, const Callback<QZItem*>& done) {
  if (const char* why = refusalOf(kRefusals, what)) return why;
  // The output is created before anything is paid, so if that fails, the materials are still
  // there.
  QZItem* output = getComposeItem(what, Values::rolled);
  if (!output) return "生成合成物出现异常！";
  return what.carryOut(board, output, done) ? "" : "背包已满";
}
