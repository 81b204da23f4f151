/*
 * Follows one finger from landing to lifting and turns it into calls that subclasses override.
 * touchBegan stores the touch and the part under it; later events count only if they carry that
 * touch, and pass through follow, which lets dragged drop the touch before press updates the look.
 */
#include "engine/controls/control.h"

namespace engine {

Control::Control() {
  setTouchPriority(kTouchPriority);
  setTouchEnabled(true);
}

void Control::setEnabled(bool enabled) {
  enabled_ = enabled;
  if (!enabled) letGo();
}

void Control::setTouchEnabled(bool enabled) {
  if (!enabled) letGo();
  Layer::setTouchEnabled(enabled);
}

void Control::onExit() {
  letGo();
  Layer::onExit();
}

Node* Control::partUnder(const Touch& touch) { return touch.isOn(*this) ? this : nullptr; }

bool Control::touchBegan(Touch* touch) {
  if (!enabled_ || !isOnShow()) return false;
  Node* part = partUnder(*touch);
  if (!part) return false;
  if (touch_) return true;  // a second finger is ignored, but claimed like the first one
  // A touch that vanished without an end event leaves its part behind; this releases it first.
  letGo();
  touch_ = touch;
  part_ = part;
  follow(*touch);
  return true;
}

void Control::dragged(const Touch& touch) {
  const bool strayed = touch.getLocation().distance(touch.getStartLocation()) > Touch::kTapSlack;
  if (strayed && !getSwallowsTouches()) letGo();
}

void Control::follow(const Touch& touch) {
  dragged(touch);
  press(part_ && touch.isOn(*part_));
}

void Control::press(bool on) {
  if (on == on_) return;
  on_ = on;
  if (part_) showPressed(*part_, on);
}

void Control::letGo() {
  // Needs part_, so it precedes the clearing. part_ is emptied before released runs, so a nested
  // call can't report it twice.
  press(false);
  touch_ = nullptr;
  if (std::exchange(part_, nullptr)) released();
}

void Control::touchMoved(Touch* touch) {
  if (touch_ == touch) follow(*touch);
}

void Control::touchEnded(Touch* touch) {
  if (touch_ != touch) return;
  follow(*touch);
  const Ref<Node> part = on_ ? part_.get() : nullptr;
  letGo();
  if (part) tapped(*part);
}

void Control::touchCancelled(Touch* touch) {
  if (touch_ == touch) letGo();
}

}  // namespace engine
