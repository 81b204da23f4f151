/*
 * Calculates the bonuses of gear from enhancement, degree and grade, and the power rating of an
 * item. Each source has its own set of bonuses, whose values are overwritten and not added to, so
 * these calculations can be repeated. A degree also raises the gain from enhancements, so
 * _enhance_impl must run after it. mendOwnValues differs: it corrects the item's own attributes.
 */
#include "Classes/items/gear/bonuses.h"

#include <climits>
#include <cmath>

#include "Classes/data/data_manager.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/items/gear/equip_wrapper.h"
#include "Classes/lib/rounding.h"

namespace {

/// Returns the number of bonus steps at a level. Higher levels add more of them.
int stepsOf(int level) {
  // Levels 1 to 5 add one step each, levels 6 to 9 add 2, 4, 6 and 8, and each later one adds 8.
  // Level 9 has 25 steps, level 10 has 33.
  if (level <= 5) return level;
  return level < 10 ? (level - 5) * (level - 4) + 5 : 8 * level - 47;
}

constexpr struct {
  const char* key;
  int element;  // the element that raises it
} kFavours[] = {{HP, 4}, {MP, 3}, {STR, 1}, {DEF, 5}};

using Marks = std::initializer_list<const char*>;

/// Returns the bonus of a magic weapon's level. It depends on the growth rate, and is higher for attributes of its
/// elements.
float _COMPUTE_DELTA_(const QZEquipItem& item, int level, int element, float improve, Marks marks) {
  const bool favoured = std::any_of(marks.begin(), marks.end(), [&](const char* mark) {
    return item.getAttribute(mark) == static_cast<float>(element);
  });
  const float growth = valueOr(item.getAttribute(GROWTH)) + (favoured ? 1.f : 0.f);
  // Truncates the gain per level before multiplying. With growth 1.5 and improve 10, level 11
  // gives 10 * 15 = 150, or 10 * 25 = 250 if favoured. Level 1 gives 0. Several matching elements
  // still add only 1 to the growth.
  return static_cast<float>(level - 1) * std::trunc(growth * improve);
}

void setMagicWeaponLevel(QZEquipItem& item, int level) {
  const QZEquipWrapper wrapper(&item);
  item.getEnhancePlus()->setAttribute(ENHANCEMENT, static_cast<float>(level));
  for (const auto& [key, element] : kFavours) {
    const float improve = wrapper.getEnhanceImproveByAttributeName(key);
    item.getEnhancePlus()->setAttribute(
        key, _COMPUTE_DELTA_(item, level, element, improve, {FIVE_ELEMENT_1, FIVE_ELEMENT_2, FIVE_ELEMENT_3}));
  }
}

/// Removes the level's bonus with the elements `saved` from the saved values, and adds it with the elements `now`, if
/// there are any.
void mendOwnValues(QZEquipItem& item, Marks saved, Marks now) {
  const int level = static_cast<int>(valueOr(item.getAttribute(ENHANCEMENT), 1));
  for (const auto& [key, element] : kFavours) {
    const float improve = (item.getEquipData()->*gearAttribute(key)->equip.improve).raw();
    // With level 11, growth 1 and improve 10, a saved 300 that wasn't favoured contains 100 from
    // the level, so 200 is its own. If `now` favours the attribute, it becomes 200 + 200 = 400.
    const float own = item.getOriginAttribute(key) - _COMPUTE_DELTA_(item, level, element, improve, saved);
    const float added = now.size() ? _COMPUTE_DELTA_(item, level, element, improve, now) : 0;
    item.setAttribute(key, std::max(own, 0.f) + added);
  }
}

}  // namespace

// Takes the present level from the enhancement bonuses and calculates them for the new level. With
// `levels` = 0 it only refreshes them, which is needed after growth, elements or degree have
// changed.
void _enhance_impl(Gear* item, int levels) {
  QZItemAttributes& bonus = *item->getEnhancePlus();
  auto* equip = dynamic_cast<QZEquipItem*>(item);
  const bool magic = equip && equip->isMagicWeapon();
  constexpr float kHighest = 100;  // ten above the maximum level of heroes, against damaged saves
  const float present = std::clamp(valueOr(bonus.getAttribute(ENHANCEMENT), magic ? 1 : 0), 0.f, kHighest);
  const int level = static_cast<int>(present) + levels;
  // Raising a magic weapon at its maximum changes nothing, because the level is clamped here.
  if (magic) return setMagicWeaponLevel(*equip, std::clamp(level, 1, kMagicWeaponLevels));

  const QZEquipWrapper wrapper(item);
  const auto steps = static_cast<float>(stepsOf(level));
  bonus.setAttribute(ENHANCEMENT, static_cast<float>(level));
  for (const GearAttribute& row : gearAttributes()) {
    // Gear that isn't a QZEquipItem gets only the attributes with an improvement for pets.
    if (!row.extraImprove || (!equip && !row.petEquip.improve)) continue;
    const float value = steps * wrapper.getEnhanceImproveByAttributeName(row.key);
    bonus.setAttribute(row.key, row.equip.limit ? std::min(value, wrapper.getEnhancePlusLimitMax(row.key)) : value);
  }
}

bool raiseDegreeWithoutAnyConditionAndConsume(QZItem* item, int degree) {
  QZEquipWrapper wrapper(item);
  if (!wrapper.isDegreeRaisable()) return false;
  const auto times = static_cast<float>(degree);
  QZItemAttributes& bonus = *wrapper.getDegreePlus();
  // `degree` is the new total and not an increase.
  bonus.setAttribute(DEGREE, times);
  for (const GearAttribute& row : gearAttributes()) {
    if (!row.extraImprove) continue;
    bonus.setAttribute(row.key, times * wrapper.getRaiseDegreeImprove(row.key));
    bonus.setAttribute(row.extraImprove, times * wrapper.getImproveRaiseDegreeImprove(row.key));
  }
  _enhance_impl(static_cast<Gear*>(item), 0);  // calculates the bonuses of enhancements again, which are now higher
  return true;
}

int getBaseContributeExp(const QZItem* item) {
  if (item->getData()->type == ITEM_DATA) return item->getItemData()->base_contribute_degree_exp;
  const int degree = static_cast<int>(valueOr(item->getAttribute(DEGREE)));
  // Doubles with each degree: 100 without one, then 1000, 2000, 4000. The shift stops at 20, where
  // 1,048,576,000 still fits into an int.
  return degree < 1 ? 100 : 1000 << std::min(degree - 1, 20);
}

int getBaseDegreeExp(Gear* item) {
  const double needed = getBaseContributeExp(item) * static_cast<double>(QZEquipWrapper(item).getBaseDegreeExpRate());
  // The product is a double, so it can't overflow before this check. A result below 1 becomes
  // INT_MAX too, so a rate of 0 never makes a degree free.
  return needed < 1 || needed > INT_MAX ? INT_MAX : static_cast<int>(needed);
}

void applyRaiseGradeEffect(QZItem* item) {
  QZEquipWrapper wrapper(item);
  if (!wrapper.isGradeChangeable()) return;
  // Without a raised grade this is 0, and the loop then overwrites earlier bonuses with zeros.
  const auto raised = static_cast<float>(std::max(wrapper.getGradeActually() - wrapper.getGrade(), 0));
  QZItemAttributes& bonus = *wrapper.getGradePlus();
  for (const GradeImprove& row : kGradeImproves)
    bonus.setAttribute(row.attribute, raised * valueOr(wrapper.raiseGradeImprove(row.key)));
}

// The cast is unchecked, so the item must be a QZEquipItem. The saved values were calculated with
// the first element only; afterwards they include the second.
void _PATCH_BUG_3(QZItem* item) {
  mendOwnValues(*static_cast<QZEquipItem*>(item), {FIVE_ELEMENT_1}, {FIVE_ELEMENT_1, FIVE_ELEMENT_2});
}
// Takes the level's bonus out of the saved values without adding a new one. The item must be a
// QZEquipItem here too.
void _PATCH_BUG_4(QZItem* item) {
  mendOwnValues(*static_cast<QZEquipItem*>(item), {FIVE_ELEMENT_1, FIVE_ELEMENT_2}, {});
}

int getAuraBallMaxLevel(int ball) {
  const auto* data = gameData().getData<QZAuraBallData>(ball);
  const int grade = data ? static_cast<int>(data->grade) : 0;
  // Grades 2 to 5 give 20, 50, 80 and 110, and grade 6 gives 80. An unknown ball gives 0.
  return !data ? 0 : grade <= 5 ? 30 * (grade - 2) + 20 : 10 * grade + 20;
}

int getAuraBallLimitBreakMaxLevel(int ball) {
  // Equals AGAINST_MAGIC in aura_balls.cpp, whose enum is local to that file, so both must change
  // together.
  constexpr int kUnbreakable = 6;
  const auto* data = gameData().getData<QZAuraBallData>(ball);
  if (!data || data->ball_type == kUnbreakable) return 0;
  return data->grade == 2 ? 10 : data->grade == 3 ? 30 : data->grade == 4 ? 40 : 0;
}

// Adds the item's rating to the incoming `power`, so calls for several pieces build up a total.
// Null leaves it unchanged. The sum is truncated at several points, so regrouping the terms can
// change the result.
void GET_EQUIP_POWER(QZItem* item, int& power) {
  if (!item) return;
  const auto* equip = dynamic_cast<const QZEquipItem*>(item);
  const auto value = [&](const char* key) {
    const float improved =
        equip ? valueOr(equip->getAttributeByPray(key)) + valueOr(equip->getAttributeByGrade(key)) : 0;
    return valueOr(item->getAttribute(key)) + improved;
  };
  const float fighting =
      static_cast<float>(power) + value(STR) + value(DEF) + value(CRITICAL) * 1000 + value(DODGE) * 5000;
  double all =
      std::trunc(fighting + value(HP) * .08 + value(MP) * .12 + value(HP_RECOVER) * 200. + value(MP_RECOVER) * 200. +
                 value(MAG_DEF) * 2000. + value(GODPOWER) * 10. + value(IMMUNITY) * 10.);

  const float enhancement = valueOr(item->getAttribute(ENHANCEMENT));
  if (QZEquipWrapper(item).isDegreeRaisable())
    all += std::trunc(valueOr(item->getAttribute(DEGREE)) * enhancement * 100);
  // Grows with the square of the level: enhancement 10 adds 10,000, and degree 2 adds another 2 *
  // 10 * 100 = 2000 above.
  if (enhancement > 0) all += std::trunc(enhancement * enhancement * 100);
  if (const auto* data = item->getItemData()) all += data->grade * 1000.;
  if (equip)
    for (const auto& slot : equip->getAuraSlots()) all += (slot.level + slot.limitBroken) * 100;
  power = cutToInt(all);
}
