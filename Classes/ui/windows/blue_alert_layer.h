#pragma once
#include <string_view>

#include "Classes/ui/windows/blue_wnd_layer.h"

class QZStrokedLabelTTF;

/// A blue window with a text, and with Confirm (tag 0), Cancel (tag 1) or both.
class QZBlueAlertLayer : public QZBlueWndLayer {
 public:
  enum ALERT_STYLE : unsigned { ALERT_CLOSE_BUTTON = 1, ALERT_CONFIRM = 2, ALERT_CANCEL = 4 };
  static constexpr int kConfirmTag = 0, kCancelTag = 1;

  static QZBlueAlertLayer* createWithAlertStyle(unsigned alertStyle, std::string_view text) {
    return makeWith<QZBlueAlertLayer>([&](auto& alert) { return alert.initWithAlertStyle(alertStyle, text); });
  }
  bool initWithAlertStyle(unsigned alertStyle, std::string_view text);
  /// The window's height follows the text. A text that is too high for the screen is shown smaller.
  void setAlertText(std::string_view text);

 protected:
  void doLayout() override;

  Ref<QZSingleButton> confirmButton_;
  Ref<QZStrokedLabelTTF> textLabel_;

 private:
  Ref<QZSingleButton> cancelButton_;
};

/// An alert whose Confirm button is disabled for some seconds, so that the player reads the text.
class QZCountDownAlertLayer : public QZBlueAlertLayer {
 public:
  static QZCountDownAlertLayer* create(std::string_view text) { return make<QZCountDownAlertLayer>(text); }
  using QZBlueAlertLayer::init;
  bool init(std::string_view text);
  void onEnter() override;

  QZ_PROPERTY(float, getCountDownTime, setCountDownTime);  ///< in seconds

 private:
  void tick(float seconds);

  float elapsed_ = 0;
  Ref<QZStrokedLabelTTF> countLabel_;
};
