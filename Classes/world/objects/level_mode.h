#pragma once
#include "Classes/world/objects/game_obj.h"

/// Makes it as strong as its record says for that level, counted that way.
inline void setLevelInMode(QZGameObj& fighter, unsigned level, LEVEL_MODE mode) {
  if (mode == ENDLESS_LEVEL) return fighter.setLevelInEndlessLevel(level);
  if (mode == WHEEL_FIGHTING_LEVEL) return fighter.setLevelInWheelFightingLevel(level);
  fighter.setLevel(level);
}
