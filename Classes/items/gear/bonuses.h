#pragma once

class Gear;
class QZItem;

// What improvements are worth. Each works out one of a piece's bonuses anew, from its record and how far the piece has
// been improved: only the latter is saved. Nothing is asked or paid here.

/// Of the level that it has, and so many more. Magic weapons, too.
void _enhance_impl(Gear* item, int levels);
inline constexpr int kMagicWeaponLevels = 15;

/// False, and nothing happens, when this can't be raised.
bool raiseDegreeWithoutAnyConditionAndConsume(QZItem* item, int degree);
/// What a piece, or a material, is worth in experience.
int getBaseContributeExp(const QZItem* item);
/// Experience that the next degree takes.
int getBaseDegreeExp(Gear* item);

/// Of a grade above the record's.
void applyRaiseGradeEffect(QZItem* item);

// Old games have saved a magic weapon's own values together with what its level adds.
void _PATCH_BUG_3(QZItem* item);  ///< up to 0.9.21, without what its second element favours
void _PATCH_BUG_4(QZItem* item);  ///< up to 0.9.32: from now on the own values stand alone

int getAuraBallMaxLevel(int ball);            ///< without breaking its limit
int getAuraBallLimitBreakMaxLevel(int ball);  ///< how many more it can have

/// What the player's fighting power owes to it; `power` stays for none.
void GET_EQUIP_POWER(QZItem* item, int& power);
inline int powerOf(QZItem* item) {
  int power = 0;
  GET_EQUIP_POWER(item, power);
  return power;
}
