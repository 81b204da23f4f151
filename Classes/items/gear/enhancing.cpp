/*
 * Calculates the chances, the price and the preview of enhancing a piece. Chances depend on the
 * stone's grade and the piece's current level, while the price and the check for losses read that
 * level from the piece's enhancement bonuses. `enhanceToNew` works on a clone, so the original
 * piece keeps its level.
 */
#include "Classes/items/gear/enhancing.h"

#include <algorithm>

#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/equip_wrapper.h"
#include "Classes/lib/item_ids.h"

int getItemEnhanceLevel(const Gear* piece) {
  return std::max(static_cast<int>(valueOr(piece->getEnhancePlus()->getAttribute(ENHANCEMENT))), 0);
}

bool isImproved(const Gear* piece) { return getItemEnhanceLevel(piece) || valueOr(piece->getAttribute(DEGREE)) > 0; }

bool isLegend(const Gear* piece) { return gradeOf(*piece) >= kLegendGrade; }

// --- Chances

float getEnhanceStoneProbability(int stoneGrade, int level) {
  constexpr float kByLevelsAbove[] = {37.5f, 9.37f, 2.34f, .58f};  // beginning at a level one below the stone's grade
  // A stone of grade 3 is certain up to level 1, adds 37.5 at level 2 and .58 at level 5, and
  // nothing from level 6 on.
  const int step = level - stoneGrade + 1;
  if (step < 0) return 100;
  return step < static_cast<int>(std::size(kByLevelsAbove)) ? kByLevelsAbove[step] : 0;
}

float getColoredGlazeProbability(int stoneGrade, int level) {
  // A stone of grade 3 adds 30 at level 1, 10 at level 3 and 0 from level 4 on.
  return static_cast<float>(std::max(10 * (stoneGrade - level + 1), 0));
}

float getStoneProbability(const QZItem* stone, int level) {
  const int id = stone->getDataID(), grade = gradeOf(*stone);
  return isEnhanceStone(id)   ? getEnhanceStoneProbability(grade, level)
         : isColoredGlaze(id) ? getColoredGlazeProbability(grade, level)
                              : 0;
}

float getHopelessPercent(const Gear* piece) { return isLegend(piece) ? 40 : 10; }

// --- Prices and results

long long getItemEnhanceSpiritCost(const Gear* piece) {
  return 100LL * gradeOf(*piece) * (getItemEnhanceLevel(piece) + 1);
}

Gear* enhanceToNew(const Gear* piece, int levels) {
  Gear* other = piece->clone();
  _enhance_impl(other, levels);
  return other;
}

bool isEnhanceValueCapTheThreshold(Gear* piece, std::string_view key) {
  const float limit = QZEquipWrapper(piece).getEnhancePlusLimitMax(key);
  // A limit of 0, which is also the result for a key without a limit column, means that the value
  // isn't capped.
  return limit > 0 && valueOr(piece->getEnhancePlus()->getAttribute(key)) >= limit;
}
