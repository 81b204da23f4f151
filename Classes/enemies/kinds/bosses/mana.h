#pragma once
#include "Classes/world/objects/game_obj.h"

/// All that he has.
inline float takeMana(QZGameObj& one) {
  const float mana = one.getMP();
  if (mana > 0) one.increaseMP(-mana, true, true);
  return mana;
}
