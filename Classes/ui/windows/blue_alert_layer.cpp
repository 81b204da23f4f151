/*
 * Fills a blue window with a text and up to two buttons, and sizes it by the text. setAlertText
 * changes the window's size, which leads to doLayout and so places the buttons. The countdown
 * variant starts with Confirm disabled, and its tick enables it when the time is over.
 */
#include "Classes/ui/windows/blue_alert_layer.h"

#include <algorithm>
#include <cmath>

#include "Classes/pictures/stroked_label_ttf.h"

using namespace ui;

namespace {

QZStrokedLabelTTF* outlined(Color color, Color stroke) {
  // 244 leaves 8 on either side in a window 260 wide.
  auto* label = QZStrokedLabelTTF::create("", kFont, 14, {244, 0});
  label->setColor(color);
  label->enableStroke(stroke);
  return label;
}

}  // namespace

bool QZBlueAlertLayer::initWithAlertStyle(unsigned alertStyle, std::string_view text) {
  const unsigned close = alertStyle & ALERT_CLOSE_BUTTON ? STYLE_CLOSE_BUTTON : 0u;
  // This already calls doLayout, before the buttons exist.
  if (!initWithBaseStyle(close | STYLE_FOCUSED_MASK | STYLE_SPRING, {260, 140})) return false;
  setTouchPriority(-30000);
  // Both buttons are always created and merely hidden if the style lacks them, so doLayout can
  // rely on them.
  const auto choice = [&](int tag, std::string_view title, bool shown) {
    auto* button = QZSingleButton::create(tag, picture("u_blue_btn.png"), picture("u_blue_btn_sel.png"), picture(title),
                                          {this, &QZBlueAlertLayer::onComponentTouched});
    button->setVisible(shown);
    addExtenseComponent(button);
    return button;
  };
  confirmButton_ = choice(kConfirmTag, "u_txt_orange_confirm.png", alertStyle & ALERT_CONFIRM);
  cancelButton_ = choice(kCancelTag, "u_txt_orange_cancel.png", alertStyle & ALERT_CANCEL);
  textLabel_ = outlined(kWhite, kBlack);
  textLabel_->setPosition(0, 20);
  addExtenseComponent(textLabel_);
  // Comes last, since it needs the label and its doLayout is the first that can place the buttons.
  setAlertText(text);
  return true;
}

void QZBlueAlertLayer::setAlertText(std::string_view text) {
  constexpr float kHighest = 170;  // a higher text would push the buttons off the screen
  textLabel_->setString(text);
  const Size size = textLabel_->getContentSize();
  shrinkTo(*textLabel_, size.width, kHighest);
  // A text 60 high gives a window 200 high. From 170 on, it stays at 310.
  setWndSize({260, 140 + std::min(size.height, kHighest)});
}

void QZBlueAlertLayer::doLayout() {
  QZBlueWndLayer::doLayout();
  if (!confirmButton_ || !cancelButton_) return;  // called before both buttons exist
  const auto [width, height] = confirmButton_->getBtnContentSize();
  // Positions count from the window's centre. In a window 200 high, buttons of 80 x 30 go to y =
  // -100 + 15 + 16 = -69 and x = -48 and 48, with 16 between and below them. A single one is
  // centred.
  const float step = width + 16, y = -getWndSize().height / 2 + height / 2 + 16;
  const bool both = confirmButton_->isVisible() && cancelButton_->isVisible();
  confirmButton_->setPosition(both ? -step / 2 : 0, y);
  cancelButton_->setPosition(both ? step / 2 : 0, y);
}

bool QZCountDownAlertLayer::init(std::string_view text) {
  if (!initWithAlertStyle(ALERT_CONFIRM | ALERT_CANCEL, text)) return false;
  countLabel_ = outlined({255, 0, 0}, kWhite);
  countLabel_->setPosition(0, -3);
  addExtenseComponent(countLabel_);
  // The text moves up from 20 to make room for the count below it.
  textLabel_->setPosition(0, 25);
  confirmButton_->useDesaturationDisableEffect(true);
  confirmButton_->setEnabled(false);
  return true;
}

void QZCountDownAlertLayer::onEnter() {
  QZBlueAlertLayer::onEnter();
  schedule(&QZCountDownAlertLayer::tick, 1);
  // Shows the count at once instead of after the first second. The time must be set before this,
  // or the countdown may end here.
  tick(0);
}

void QZCountDownAlertLayer::tick(float seconds) {
  // The sum is not reset in onEnter, so an alert that is shown again goes on counting where it
  // was.
  elapsed_ += seconds;
  const bool over = elapsed_ >= getCountDownTime();
  if (over) unschedule(&QZCountDownAlertLayer::tick);
  countLabel_->setVisible(!over);
  confirmButton_->setEnabled(over);
  // Rounded, since ticks are not exact: 5 - 1.02 = 3.98 should show 4, not 3.
  const long left = std::lround(getCountDownTime() - elapsed_);
  countLabel_->setString("( " + std::to_string(left) + " 秒后可迁移 )");
}
