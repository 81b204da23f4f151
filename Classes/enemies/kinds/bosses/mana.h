#pragma once
#include "Classes/world/objects/game_obj.h"

/// Takes all MP of a fighter, and returns how many it had.
inline float takeMana(QZGameObj& one) {
  const float mana = one.getMP();
  if (mana > 0) one.increaseMP(-mana, true, true);
  return mana;
}
