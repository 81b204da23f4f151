#pragma once
#include "Classes/lib/messages/joystick_event.h"
#include "Classes/world/objects/movable_obj.h"

/// What a hero has just begun, as another device must know it so that his copy there does the same.
struct Order {
  int event = JOYSTICK_NONE;  ///< jump, attack, hyper, skill, run to the left or right, let go; none: he is there
  Point at = kNoPlace;        ///< where he stood
  int facing = 0;             ///< his orientation
  int flags = 0;              ///< a jump's; 0: he falls from a terrace
  int step = 0;               ///< which blow of his combo, or which jump since he left the ground
  unsigned skill = 0;
  Point target = kNoPlace;  ///< where whom he meant stood
};
