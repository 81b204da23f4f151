#pragma once
#include "Classes/lib/cooked_num.h"

class QZGameObjData;

/// The kind of level that is played. Records have attribute columns for each of them.
enum LEVEL_MODE : int { NORMAL_LEVEL, ENDLESS_LEVEL, WHEEL_FIGHTING_LEVEL };

/// A fighter's attributes, without the effects of gear, buffs and skills.
struct Attributes {
  /// Sets the attributes to the record's values for this level.
  void grow(const QZGameObjData& data, unsigned level, LEVEL_MODE mode = NORMAL_LEVEL);

  QZCookedNum<float> hp, str, def, magDefRate, dodge, critical;
};

/// Returns `base` at level 1, and adds `more` for each further level.
inline float valueAtLevel(unsigned level, float base, float more) {
  return level > 0 ? base + static_cast<float>(level - 1) * more : base;
}
