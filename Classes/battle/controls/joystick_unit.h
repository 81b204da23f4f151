#pragma once
#include "Classes/lib/game.h"
#include "Classes/lib/messages/joystick_event.h"

/// The parts of the controls.
enum JOYSTICK_UNIT : int {
  UNIT_PAD = -118,
  UNIT_PAD_OF_SECOND_LAYOUT = -119,
  UNIT_ATTACK = -120,
  UNIT_JUMP = -121,
  UNIT_MAGIC = -124,
  UNIT_HYPER = -125,
  UNIT_SKILL = -126,  ///< first skill slot; the following ones are smaller
};

class QZJoystickUnitDelegate : public virtual Watchable {
 public:
  /// Called once for each press and each new direction.
  virtual void raiseJoyStickEvent(int unit, int event) = 0;
  virtual void joyStickButtonReleased(int /*unit*/) {}
};
