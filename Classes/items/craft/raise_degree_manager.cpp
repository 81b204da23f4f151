/*
 * Lets one piece of gear swallow other items to gain degree experience. testSwallow settles which
 * piece stays, and its result goes to isRefuseSwallow and swallow. The latter checks the refusals
 * again itself, and adds the experience only after the Exchange has succeeded. requireDataSource
 * supplies the lists to choose from.
 */
#include "Classes/items/craft/raise_degree_manager.h"

#include <algorithm>

#include "Classes/items/bag/bag.h"
#include "Classes/items/bag/exchange.h"
#include "Classes/items/craft/refusal.h"
#include "Classes/items/gear/enhancing.h"
#include "Classes/items/gear/equip_wrapper.h"
#include "Classes/items/gear/swallowing.h"
#include "Classes/items/lists/bag_lists.h"

namespace {

template <class Condition>
bool anyMaterial(const Swallowing& meal, Condition condition) {
  return std::any_of(meal.materials.begin(), meal.materials.end(), condition);
}

// The order matters: the second entry rejects a missing target, and the later ones dereference it.
const Refusal<const Swallowing&> kRefusals[] = {
    {[](const Swallowing& meal) { return meal.materials.empty(); }, "请至少选择一个被吞噬的装备 "},
    {[](const Swallowing& meal) { return !meal.target || !QZEquipWrapper(meal.target).isDegreeRaisable(); },
     "请选择要进行吞噬的装备 "},
    {[](const Swallowing& meal) {
       const auto [currency, amount] = getDemandOfCurrencyToSwallowItem(meal.target);
       return !bag().hasEnoughCurrency(currency, amount);
     },
     "所需要的货币不足"},
    {[](const Swallowing& meal) { return degreeOf(*meal.target) >= Gear::DEGREE_MAX_LIMIT; },
     "当前装备阶级已达到最顶级"},
    {[](const Swallowing& meal) {
       return anyMaterial(meal, [&](const auto& one) { return one == meal.target || !bag().containsItem(one); });
     },
     "被吞噬的装备只能来自背包"},
    {[](const Swallowing& meal) {
       const auto grade = meal.target->getItemData()->grade;
       // Only gear is compared by grade; other materials pass whatever their grade is.
       return anyMaterial(
           meal, [&](const auto& one) { return dynamic_cast<Gear*>(one.get()) && one->getItemData()->grade > grade; });
     },
     "低品质装备不可吞噬高品质装备"},
};

ItemList bestFirst(ItemList pieces) {
  std::stable_sort(pieces.begin(), pieces.end(), [](const auto& one, const auto& other) {
    const bool worn = one->getData()->type == EQUIP_DATA, otherWorn = other->getData()->type == EQUIP_DATA;
    return worn != otherWorn ? worn : degreeOf(*one) > degreeOf(*other);
  });
  return pieces;
}

}  // namespace

Swallowing QZRaiseDegreeManager::testSwallow(Gear* target, const ItemList& materials) {
  Swallowing meal{.target = target};
  for (const auto& one : materials) {
    auto* piece = dynamic_cast<Gear*>(one.get());
    const bool better = piece && meal.target && degreeOf(*piece) > degreeOf(*meal.target);
    // The old target takes the place of the better piece, so the number of materials stays the
    // same. With a target of degree 2 and materials of 3, 1 and 5, the target becomes 3, then 5,
    // and the materials end as 2, 1 and 3. Equal degrees don't swap.
    meal.materials.push_back(better ? Ref<QZItem>(std::exchange(meal.target, Ref<Gear>(piece))) : one);
    meal.swapped |= better;
  }
  // Runs after the swaps, so that a former target counts as a material and the final target
  // doesn't.
  meal.enhanced = anyMaterial(meal, [](const auto& one) {
    const auto* piece = dynamic_cast<const Gear*>(one.get());
    return piece && getItemEnhanceLevel(piece);
  });
  return meal;
}

const char* QZRaiseDegreeManager::isRefuseSwallow(const Swallowing& meal) { return refusalOf(kRefusals, meal); }

std::string QZRaiseDegreeManager::swallow(const Swallowing& meal) {
  if (const char* why = isRefuseSwallow(meal)) return why;
  const auto [currency, amount] = getDemandOfCurrencyToSwallowItem(meal.target);
  int exp = 0;
  Exchange exchange;
  exchange.pays(currency, amount);
  for (const auto& one : meal.materials) {
    exp += getContributeExpAsMatrial(one, meal.target);
    exchange.gives(one);
  }
  if (!exchange.take()) return exchange.lack();
  meal.target->increaseDegreeExp(exp);
  bag().itemImproved(meal.target);  // the next upload tells the server
  return {};
}

QZItemDataSource* QZRaiseDegreeManager::requireDataSource(Gear* target) {
  // Captures the piece as a Ref instead of the raw pointer, so that it stays valid if the function
  // is called after this method has returned.
  const auto build = [target = Ref<Gear>(target)] {
    if (!target) return bestFirst(getDegreeRaisableItems());
    ItemList items = getAbleSwallowedItems();
    std::erase_if(items, [&](const auto& one) { return one == target || !isAbleSwallowed(one, target); });
    return items;
  };
  return listOf(build, {.minPages = 1});
}
