#pragma once
#include "Classes/lib/game.h"
#include "engine/controls/control.h"

/// The direction pad. Its knob follows the finger, also outside the pad.
class QZJoystickPad : public Control {
 public:
  /// `turned` gets each new direction, a JOYSTICK_EVENT.
  static QZJoystickPad* create(Callback<int> turned) { return make<QZJoystickPad>(std::move(turned)); }
  bool init(Callback<int> turned);

  void touchMoved(Touch* touch) override;

 protected:
  Node* partUnder(const Touch& touch) override;
  void dragged(const Touch& touch) override;
  void released() override;

 private:
  void turn(int direction);

  Callback<int> turned_;
  Ref<Node> knob_;
  int direction_;
};
