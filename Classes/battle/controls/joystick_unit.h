#pragma once
#include "Classes/lib/game.h"

/// What the player wants. Online fights send these numbers.
enum JOYSTICK_EVENT : int {
  JOYSTICK_NONE = -1,
  JOYSTICK_JUMP = 0,
  JOYSTICK_ATTACK = 1,
  JOYSTICK_HYPER = 2,
  JOYSTICK_MAGIC = 3,
  JOYSTICK_SKILL = 4,  ///< and the slot, 1 to 4
  /// Eight directions, clockwise from up: first those of a light push, then those of a full one.
  JOYSTICK_WALK = 10,
  JOYSTICK_RUN = 18,
  JOYSTICK_RUN_RIGHT = 20,
  JOYSTICK_RUN_DOWN = 22,
  JOYSTICK_RUN_LEFT = 24,
  JOYSTICK_LET_GO = 26,  ///< of the direction
};

/// The parts of the controls.
enum JOYSTICK_UNIT : int {
  UNIT_PAD = -118,
  UNIT_PAD_OF_SECOND_LAYOUT = -119,
  UNIT_ATTACK = -120,
  UNIT_JUMP = -121,
  UNIT_MAGIC = -124,
  UNIT_HYPER = -125,
  UNIT_SKILL = -126,  ///< the first slot's; the others count down
};

class QZJoystickUnitDelegate : public virtual Watchable {
 public:
  /// Told once for each press and each new direction.
  virtual void raiseJoyStickEvent(int unit, int event) = 0;
  virtual void joyStickButtonReleased(int /*unit*/) {}
};
