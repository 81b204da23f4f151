#pragma once
#include "Classes/lib/messages/joystick_event.h"
#include "Classes/world/objects/movable_obj.h"

/// An action that a hero has just started. It is sent to other devices, where a copy of the hero does the same.
struct Order {
  /// a JOYSTICK_EVENT; JOYSTICK_NONE: the order only reports the hero's position
  int event = JOYSTICK_NONE;
  Point at = kNoPlace;  ///< position of the hero
  int facing = 0;       ///< orientation of the hero
  int flags = 0;        ///< flags of a jump; 0: drops through a platform
  int step = 0;         ///< index of the attack in the combo, or of the jump since the hero left the ground
  unsigned skill = 0;
  Point target = kNoPlace;  ///< position of the target
};
