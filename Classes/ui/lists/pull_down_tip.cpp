/*
 * Shows a text with an arrow that makes half a turn when the tip becomes armed or disarmed.
 * `setArmed` starts the turn at once, and `showText` changes the words when it ends. So `arming_`
 * is the state asked for and `armed_` the one the text shows; they differ during a turn. Changes
 * of text, style or offset end in `layOut`, which fits the node to the text.
 */
#include "Classes/ui/lists/pull_down_tip.h"

#include "Classes/ui/layout/layout.h"
#include "engine/motion/actions.h"

namespace {

constexpr float kTurning = .15f;

}  // namespace

bool QZPullDownTip::init() {
  setAnchorPoint(ui::kCentre);
  setCascadeColorEnabled(true);
  setCascadeOpacityEnabled(true);
  label_ = QZStrokedLabelTTF::create("", ui::kFont, 12);
  arrow_ = QZStrokedLabelTTF::create("⇣", ui::kFont, 14);
  // As a child of the label, the arrow follows it when the offset or the text size changes.
  label_->addChild(arrow_);
  addChild(label_);
  showText();
  return true;
}

void QZPullDownTip::setBaseRotation(float degrees) {
  baseRotation_ = degrees;
  arrow_->setRotation(degrees);
}

void QZPullDownTip::setTexts(std::string_view defaultText, std::string_view pullDownText) {
  texts_[0] = defaultText;
  texts_[1] = pullDownText;
  showText();
}

void QZPullDownTip::setLabelOffset(Point offset) {
  labelOffset_ = offset;
  layOut();
}

void QZPullDownTip::setStyle(Color color, float fontSize, bool stroke, Color strokeColor) {
  for (auto* label : {label_.get(), arrow_.get()}) {
    label->setColor(color);
    label->setFontSize(label == arrow_ ? fontSize + 2 : fontSize);
    stroke ? label->enableStroke(strokeColor) : label->disableStroke();
  }
  layOut();
}

void QZPullDownTip::layOut() {
  const Size text = label_->getContentSize(), arrow = arrow_->getContentSize();
  setContentSize(text);
  label_->setPosition(Point{text.width / 2, text.height / 2} + labelOffset_);
  arrow_->setPosition(-arrow.width / 2, arrow.height / 2);
}

void QZPullDownTip::setArmed(bool armed) {
  // Repeated calls with the same state don't restart the turn.
  if (armed == arming_) return;
  arming_ = armed;
  arrow_->stopAllActions();
  // Begins at the resting angle of the opposite state, since an interrupted turn may have stopped
  // anywhere. With a base of 0, arming turns from 0 to 180 and disarming from 180 to 0, so errors
  // don't add up.
  arrow_->setRotation(baseRotation_ + (armed ? 0 : 180));
  arrow_->runAction(
      act::sequence({act::rotateBy(kTurning, armed ? 180 : -180), act::call({this, &QZPullDownTip::showText})}));
}

void QZPullDownTip::showText() {
  armed_ = arming_;
  // The flag serves as the index: 0 is the default text, 1 the one for an armed tip.
  label_->setString(texts_[armed_]);
  layOut();
}
