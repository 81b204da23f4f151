#pragma once
#include "Classes/lib/cooked_num.h"

class QZGameObjData;

/// How levels are counted: each way has its own measure in the records.
enum LEVEL_MODE : int { NORMAL_LEVEL, ENDLESS_LEVEL, WHEEL_FIGHTING_LEVEL };

/// The attributes that a fighter has by himself, before anything helps him.
struct Attributes {
  /// As his record says for that level.
  void grow(const QZGameObjData& data, unsigned level, LEVEL_MODE mode = NORMAL_LEVEL);

  QZCookedNum<float> hp, str, def, magDefRate, dodge, critical;
};

/// `base` at level 1, and so much more with each further one.
inline float valueAtLevel(unsigned level, float base, float more) {
  return level > 0 ? base + static_cast<float>(level - 1) * more : base;
}
