#pragma once
#include <string_view>

#include "Classes/lib/game.h"
#include "engine/controls/control.h"

namespace engine {
class ProgressBar;
}

/// A button that acts as soon as a finger lands on it. What it does may wear an icon and need its time until the next
/// use: meanwhile a shade sinks over it.
class QZJoystickButton : public Control {
 public:
  /// `pressed` hears true when a finger has landed, false when it has gone.
  static QZJoystickButton* create(std::string_view frame, Callback<bool> pressed) {
    return make<QZJoystickButton>(frame, std::move(pressed));
  }
  bool init(std::string_view frame, Callback<bool> pressed);

  bool isHeld() const { return held_; }
  /// A picture file; "" = the button is empty.
  void setIcon(std::string_view file);
  bool isEmpty() const { return empty_; }
  void setUsable(bool usable);    ///< else it looks dull
  void setCooldown(float share);  ///< 1 = just used, 0 = ready again

  bool touchBegan(Touch* touch) override;

 protected:
  void showPressed(Node& part, bool pressed) override;
  void released() override;

 private:
  Callback<bool> pressed_;
  Ref<Node> icon_;
  Ref<ProgressBar> shade_;
  bool held_ = false, empty_ = false;
};
