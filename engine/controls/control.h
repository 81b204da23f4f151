#pragma once
#include "engine/core/callback.h"
#include "engine/stage/layer.h"

namespace engine {

/// What a finger can press. It follows one finger at a time from landing to leaving: pressed, gone
/// off it, back on it, let go. Kinds say what of them is pressed and what each step means.
class Control : public Layer {
 public:
  /// Asked just before alerts, which take every touch at -127.
  static constexpr int kTouchPriority = -128;

  Control();

  /// A disabled one takes no touch, and lets go of the one it has.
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
  /// The part that a finger there would press: itself unless overridden. None = the touch isn't for it.
  virtual Node* partUnder(const Touch& touch);
  /// The finger that pressed it has landed or moved, wherever it is now. Where it does not swallow touches, whoever
  /// shares them may scroll: a finger that strays is no tap there.
  virtual void dragged(const Touch& touch);
  /// Whether the pressed part should look so: not while the finger is off it.
  virtual void showPressed(Node& /*part*/, bool /*pressed*/) {}
  /// The finger has left on the part that it pressed.
  virtual void tapped(Node& /*part*/) {}
  /// The finger has nothing more to do with it.
  void letGo();
  /// It has let go of a part, for whatever reason.
  virtual void released() {}

 private:
  void follow(const Touch& touch);
  void press(bool on);

  bool enabled_ = true;
  bool on_ = false;    // the finger lies on the part
  Weak<Touch> touch_;  // gone with the finger, even if nobody told
  Weak<Node> part_;
};

}  // namespace engine
