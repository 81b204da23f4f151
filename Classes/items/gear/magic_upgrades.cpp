/*
 * Puts currency and amount of the next level into one price, and rolls a new growth without
 * storing it; the caller has to set the result.
 */
#include "Classes/items/gear/magic_upgrades.h"

#include <algorithm>

#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/enhancing.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/items/gear/equip_wrapper.h"
#include "Classes/items/gear/rolls.h"
#include "Classes/items/item_ids.h"

namespace {

constexpr int kLastForSpirit = 9;
constexpr unsigned kPreciousGrade = 6;

/// Tenths, each for all rolls below that percent.
constexpr struct { int below, tenths; } kGrowthSteps[] = {{5, -3}, {15, -2}, {25, -1}, {70, 1}, {90, 2}, {100, 3}};

}  // namespace

UpgradePrice getMagicUpgradePrice(const QZEquipItem* weapon) {
  const int level = std::max(getItemEnhanceLevel(weapon), 1), above = level - kLastForSpirit;
  const bool precious = weapon->getItemData()->grade >= kPreciousGrade;
  // Checked before the tears, whose formula would otherwise go on charging at the highest level.
  if (level >= kMagicWeaponLevels) return {ID_DRAGON_GIRL_TEARS_, 0};
  if (above > 0) return {ID_DRAGON_GIRL_TEARS_, 2 * above * above * (precious ? 2 : 1)};
  // Level 9 still pays 81000 spirit, or 405000 if precious; level 10 pays 2 tears, or 4.
  return {ID_REWARD_SPIRIT_, 1000 * level * level * (precious ? 5 : 1)};
}

float rollMagicGrowth(QZEquipItem* weapon) {
  constexpr float kLowest = .8f;
  const int percent = static_cast<int>(roll(Values::rolled) * 99);
  // A percent of 3 stops at the first row: growth 1.2 falls to 0.9.
  const auto* step = std::find_if(std::begin(kGrowthSteps), std::end(kGrowthSteps) - 1,
                                  [percent](const auto& row) { return percent < row.below; });
  const float growth = valueOr(weapon->getAttribute(GROWTH)) + static_cast<float>(step->tenths) / 10;
  // The lower bound holds for bad rolls, too: 0.9 - 0.3 ends at 0.8. The maximum must not be below
  // that, or std::clamp is undefined.
  return std::clamp(growth, kLowest, QZEquipWrapper(weapon).getGrowthRateMax());
}
