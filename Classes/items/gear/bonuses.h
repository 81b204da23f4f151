#pragma once

class Gear;
class QZItem;

// Calculate the bonuses of improvements from a piece's record and its levels. Only the levels are saved. Prices and
// conditions are checked elsewhere.

/// Sets the bonuses for the current level plus `levels`. Also for magic weapons.
void _enhance_impl(Gear* item, int levels);
inline constexpr int kMagicWeaponLevels = 15;

/// Returns false and changes nothing if the item has no degrees.
bool raiseDegreeWithoutAnyConditionAndConsume(QZItem* item, int degree);
/// Returns the experience that a plain item gives as a material. For gear, returns a base value, from which
/// swallowing.h and `getBaseDegreeExp` calculate.
int getBaseContributeExp(const QZItem* item);
/// Returns the experience for the next degree.
int getBaseDegreeExp(Gear* item);

/// Sets the bonuses of a grade that is higher than in the record.
void applyRaiseGradeEffect(QZItem* item);

// Old versions of the game have saved a magic weapon's own values including the bonus of its level.
void _PATCH_BUG_3(QZItem* item);  ///< for saves up to 0.9.21, which ignored the second element
void _PATCH_BUG_4(QZItem* item);  ///< for saves up to 0.9.32: separates the own values from the bonus

int getAuraBallMaxLevel(int ball);            ///< the maximum level while the ball's limit isn't broken
int getAuraBallLimitBreakMaxLevel(int ball);  ///< number of times that the ball's limit can be broken

/// Adds the item's share of the player's fighting power to `power`.
void GET_EQUIP_POWER(QZItem* item, int& power);
inline int powerOf(QZItem* item) {
  int power = 0;
  GET_EQUIP_POWER(item, power);
  return power;
}
