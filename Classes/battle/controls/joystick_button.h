#pragma once
#include <string_view>

#include "Classes/lib/game.h"
#include "engine/controls/control.h"

namespace engine {
class ProgressBar;
}

/// A button that reacts as soon as a finger lands on it. It can have an icon, and a shade that shows the remaining
/// cooldown.
class QZJoystickButton : public Control {
 public:
  /// `pressed` gets true when a finger lands, and false when it is lifted.
  static QZJoystickButton* create(std::string_view frame, Callback<bool> pressed) {
    return make<QZJoystickButton>(frame, std::move(pressed));
  }
  bool init(std::string_view frame, Callback<bool> pressed);

  bool isHeld() const { return held_; }
  /// Sets the icon from a picture file; "" makes the button empty.
  void setIcon(std::string_view file);
  bool isEmpty() const { return empty_; }
  void setUsable(bool usable);    ///< false: the icon is dark
  void setCooldown(float share);  ///< 1: just used, 0: ready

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
