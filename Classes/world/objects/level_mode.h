#pragma once
#include "Classes/world/objects/game_obj.h"

/// Sets the fighter's level. `mode` selects the columns of its record that define its attributes.
inline void setLevelInMode(QZGameObj& fighter, unsigned level, LEVEL_MODE mode) {
  if (mode == ENDLESS_LEVEL) return fighter.setLevelInEndlessLevel(level);
  if (mode == WHEEL_FIGHTING_LEVEL) return fighter.setLevelInWheelFightingLevel(level);
  fighter.setLevel(level);
}
