/*
 * Picks the ingredients of a recipe from the bag and exchanges them for the finished item.
 * getAutoFilledItems produces a Crafting whose portions may be empty or too small, which
 * isAnyShort reports. carryOut then puts spirit, materials and stones into one Exchange. The
 * recipe is held as a plain pointer, so it must outlive the Crafting.
 */
#include "Classes/items/craft/recipe.h"

#include <algorithm>

#include "Classes/items/bag/exchange.h"
#include "Classes/items/bag/stacks.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/lib/item_ids.h"

namespace {

/// Returns the number of improvements of an item.
int effortIn(const QZItem& item) {
  const auto* equip = dynamic_cast<const QZEquipItem*>(&item);
  if (!equip) return 0;
  int steps = static_cast<int>(valueOr(item.getAttribute(ENHANCEMENT)) + valueOr(item.getAttribute(DEGREE)));
  for (const auto& slot : equip->getAuraSlots())
    if (slot.isFilled()) steps += slot.level;
  return steps;
}

/// Returns the possible ingredients, the least valuable first. Magic weapons below the maximum level come last.
std::vector<Ref<QZItem>> candidates(const Recipe::Ingredient& ingredient) {
  std::vector<Ref<QZItem>> items;
  for (const int id : ingredient.ids)
    for (const auto& item : stacksOf(id)) items.push_back(item);
  // As false sorts before true, magic weapons below their maximum come last whatever their effort.
  // Equal items keep the order of the recipe's IDs.
  std::stable_sort(items.begin(), items.end(), [](const auto& one, const auto& other) {
    return std::pair(isYoungMagicWeapon(one), effortIn(*one)) < std::pair(isYoungMagicWeapon(other), effortIn(*other));
  });
  return items;
}

}  // namespace

bool isYoungMagicWeapon(const QZItem* item) {
  const auto* equip = dynamic_cast<const QZEquipItem*>(item);
  return equip && equip->isMagicWeapon() && valueOr(equip->getAttribute(ENHANCEMENT)) < kMagicWeaponLevels;
}

// --- Ingredients

Crafting Crafting::getAutoFilledItems(const Recipe& recipe, const Chosen& chosen) {
  Crafting what{.recipe = &recipe};
  // Stackable items are counted by ID across the bag, others by the object itself. With 5 in the
  // bag and two ingredients that need 3 each, the first portion gets 3 and the second 2.
  const auto left = [&](const QZItem& item) {
    unsigned amount = item.isStackable() ? getAmountInBag(item.getIdentify()) : item.getAmount();
    for (const Portion& other : what.materials)
      if (other.item && (item.isStackable() ? other.item->getIdentify() == item.getIdentify() : other.item == &item))
        amount -= other.amount;
    return amount;
  };
  const auto fill = [&](size_t place, const QZItem* wanted) {
    const Recipe::Ingredient& ingredient = recipe.ingredients[place];
    for (const auto& item : candidates(ingredient))
      if (const unsigned some = std::min(ingredient.amount, left(*item)); some && (!wanted || wanted == item))
        return what.materials[place] = {item, some}, void();
  };
  // The player's choices go first, so that automatic filling can't use them up. The second loop
  // also fills places whose chosen item wasn't available.
  for (size_t i = 0; i < chosen.size(); ++i)
    if (chosen[i]) fill(i, chosen[i]);
  for (size_t i = 0; i < chosen.size(); ++i)
    if (!what.materials[i].item) fill(i, nullptr);
  return what;
}

// A place without an item has the amount 0 and counts as short, even if the ingredient is
// optional.
bool Crafting::isAnyShort() const {
  return anyMaterial([](const auto& needed, const auto& portion) { return portion.amount < needed.amount; });
}

// --- Crafting

bool Crafting::carryOut(engine::Node& board, QZItem* output, const Callback<QZItem*>& done) const {
  if (!output) return false;
  Exchange exchange;
  for (const auto& [item, amount] : materials)
    if (item) item->isStackable() ? exchange.gives(item->getIdentify(), amount) : exchange.gives(item);
  for (const auto& stone : stones) exchange.gives(stone);
  if (!exchange.pays(ID_REWARD_SPIRIT_, recipe->spirit).brings(output).take()) return false;
  // The exchange has already been taken here; only the request is left out, and `done` runs at
  // once.
  if (isRehearsal) return done(output), true;
  // The Ref keeps the new item alive until the answer arrives, which may be after this method has
  // returned true.
  exchange.commit(board, [done, made = Ref<QZItem>(output)](bool holds) {
    if (holds) done(made);
  });
  return true;
}
