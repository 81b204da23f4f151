#include "Classes/battle/controls/joystick_pad.h"

#include <numbers>

#include "Classes/battle/controls/joystick_unit.h"
#include "Classes/ui/layout/layout.h"
#include "engine/stage/director.h"
#include "engine/touch/touch_dispatcher.h"

using namespace ui;

namespace {

constexpr float kReach = 40;  // distance that the knob can move

int directionOf(Point push) {
  constexpr float kNone = .2f, kRun = .6f;  // fractions of `kReach`
  const float strength = push.length() / kReach;
  if (strength < kNone) return JOYSTICK_LET_GO;
  const float eighths = std::atan2(push.x, push.y) / (std::numbers::pi_v<float> / 4);
  return (strength < kRun ? JOYSTICK_WALK : JOYSTICK_RUN) + (static_cast<int>(std::lround(eighths)) + 8) % 8;
}

}  // namespace

bool QZJoystickPad::init(Callback<int> turned) {
  turned_ = std::move(turned);
  direction_ = JOYSTICK_LET_GO;
  QZSprite* ground = picture("joystick_pad.png");
  knob_ = picture("joystick_knob.png");
  setContentSize(ground->getContentSize());
  setAnchorIgnoredForPosition(false);
  setCascadeOpacityEnabled(true);
  lay(*this, {{ground, at(kCentre)}, {knob_, at(kCentre)}});
  director().touches().setCatcher(this);  // a finger may already rest on the pad while the fight loads
  return true;
}

/// Touches slightly beside the pad count, too.
Node* QZJoystickPad::partUnder(const Touch& touch) {
  constexpr float kCatch = 1.5f;
  const Point centre = Rect({}, getContentSize()).center();
  return touch.getLocationIn(*this).distance(centre) < getContentSize().width / 2 * kCatch ? this : nullptr;
}

/// Treats a move like a press: a rolling finger may be reported as a new one before the old one is lifted.
void QZJoystickPad::touchMoved(Touch* touch) {
  touchBegan(touch);
  Control::touchMoved(touch);
}

void QZJoystickPad::dragged(const Touch& touch) {
  const Point centre = Rect({}, getContentSize()).center(), push = touch.getLocationIn(*this) - centre;
  knob_->setPosition(centre + push * std::min(1.f, kReach / std::max(push.length(), 1.f)));
  turn(directionOf(push));
}

void QZJoystickPad::released() {
  knob_->setPosition(Rect({}, getContentSize()).center());
  turn(JOYSTICK_LET_GO);
}

void QZJoystickPad::turn(int direction) {
  if (std::exchange(direction_, direction) != direction) turned_(direction);
}
