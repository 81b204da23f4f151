/*
 * Prices the decomposing of a hero's piece and works out the aura gained from it. Both results
 * first pass through `worthy`, so pets' gear, plain items and records below grade 3 end in 0.
 */
#include "Classes/items/gear/decomposing.h"

#include <algorithm>

#include "Classes/data/items/equip_data.h"
#include "Classes/items/gear/equip_item.h"

namespace {

constexpr int kFirstGrade = 3;

/// Returns the item if it can be decomposed, otherwise null.
const QZEquipItem* worthy(const QZItem* piece) {
  const auto* equip = dynamic_cast<const QZEquipItem*>(piece);
  return equip && equip->getEquipData()->grade >= kFirstGrade ? equip : nullptr;
}

}  // namespace

// The price doubles with each grade: 1000 at grade 3, 2000 at grade 4, 4000 at grade 5.
int getDecomposeDemandSpirit(const QZItem* piece) {
  const QZEquipItem* equip = worthy(piece);
  return equip ? 1000 << (gradeOf(*equip) - kFirstGrade) : 0;
}

int getAuraAfterDecompose(const QZItem* piece) {
  const QZEquipItem* equip = worthy(piece);
  if (!equip) return 0;
  // Negative values count as 0. A piece of grade 4 with 5 enhancements and 2 degrees gives 10 * (5
  // + 4 + 2) = 110.
  const auto steps = [](float value) { return std::max(static_cast<int>(valueOr(value)), 0); };
  return 10 *
         (steps(equip->getAttributeByEnhanced(ENHANCEMENT)) + gradeOf(*equip) + steps(equip->getAttribute(DEGREE)));
}
