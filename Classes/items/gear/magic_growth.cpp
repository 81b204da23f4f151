/*
 * Calculates prices from the current level of a weapon and changes its growth by a weighted random
 * step. The two price functions take turns: from level 10 on, the first returns 0 and the second
 * takes over.
 */
#include "Classes/items/gear/magic_growth.h"

#include <algorithm>

#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/enhancing.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/items/gear/equip_wrapper.h"
#include "Classes/items/gear/rolls.h"

namespace {

constexpr int kLastForSpirit = 9;

bool isPrecious(const QZEquipItem& weapon) { return weapon.getItemData()->grade >= 6; }

/// The change in tenths, for random numbers below each percentage.
constexpr struct { int below, tenths; } kGrowthSteps[] = {{5, -3}, {15, -2}, {25, -1}, {70, 1}, {90, 2}, {100, 3}};

}  // namespace

int _COMPUTE_UPGRADE_SPIRIT_COST_(const QZEquipItem* weapon) {
  // Level 0 pays like level 1. At level 9, a precious weapon pays 1000 * 81 * 5 = 405000.
  const int level = std::max(getItemEnhanceLevel(weapon), 1);
  return level > kLastForSpirit ? 0 : 1000 * level * level * (isPrecious(*weapon) ? 5 : 1);
}

int _COMPUTE_UPGRADE_TEAR_COST_(const QZEquipItem* weapon) {
  // Counted from level 9: level 12 gives 2 * 3 * 3 = 18, or 36 if precious.
  const int level = getItemEnhanceLevel(weapon), above = level - kLastForSpirit;
  return above <= 0 || level >= kMagicWeaponLevels ? 0 : 2 * above * above * (isPrecious(*weapon) ? 2 : 1);
}

float rollMagicGrowth(QZEquipItem* weapon) {
  constexpr float kLowest = .8f;
  const int percent = static_cast<int>(roll(Values::rolled) * 99);
  // The search leaves out the last row, which is thus the result when no other fits. A percent of
  // 30 gives +0.1, and 95 gives +0.3.
  const auto* step = std::find_if(std::begin(kGrowthSteps), std::end(kGrowthSteps) - 1,
                                  [percent](const auto& row) { return percent < row.below; });
  const float growth = valueOr(weapon->getAttribute(GROWTH)) + static_cast<float>(step->tenths) / 10;
  return std::clamp(growth, kLowest, QZEquipWrapper(weapon).getGrowthRateMax());
}
