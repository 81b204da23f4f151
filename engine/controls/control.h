#pragma once
#include "engine/core/callback.h"
#include "engine/stage/layer.h"

namespace engine {

/// Base class of controls that react to a finger. It follows one finger at a time: pressed, moved off, moved back on,
/// released. Subclasses define which parts can be pressed and what each step does.
class Control : public Layer {
 public:
  /// Controls are asked just before alerts, which take every touch with priority -127.
  static constexpr int kTouchPriority = -128;

  Control();

  /// A disabled control takes no touches. Disabling it drops the current one.
  bool isEnabled() const { return enabled_; }
  virtual void setEnabled(bool enabled);

  void setTouchEnabled(bool enabled) override;
  bool hasColor() const override { return true; }
  void onExit() override;

  bool touchBegan(Touch* touch) override;
  void touchMoved(Touch* touch) override;
  void touchEnded(Touch* touch) override;
  void touchCancelled(Touch* touch) override;

 protected:
  /// Returns the part that the touch would press: by default the control itself. Null: the touch isn't for this
  /// control.
  virtual Node* partUnder(const Touch& touch);
  /// Called when the finger lands, moves or is lifted, wherever it is. If the control doesn't swallow touches, a list
  /// below may scroll with them, so a finger that has moved too far no longer counts as a tap.
  virtual void dragged(const Touch& touch);
  /// Shows the part as pressed or not. While the finger is off the part, it isn't shown as pressed.
  virtual void showPressed(Node& /*part*/, bool /*pressed*/) {}
  /// Called when the finger was lifted on the part that it pressed.
  virtual void tapped(Node& /*part*/) {}
  /// Drops the current touch.
  void letGo();
  /// Called when the touch of a part ends, for any reason.
  virtual void released() {}

 private:
  void follow(const Touch& touch);
  void press(bool on);

  bool enabled_ = true;
  bool on_ = false;    // the finger is on the pressed part
  Weak<Touch> touch_;  // null once the finger was lifted, even if that wasn't reported
  Weak<Node> part_;
};

}  // namespace engine
