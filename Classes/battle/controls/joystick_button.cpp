/*
 * Reports a press when the finger lands and a release when it lifts, with `held_` pairing the two.
 * The icon lies between the ground and the cooldown shade, and a new icon starts without a
 * cooldown.
 */
#include "Classes/battle/controls/joystick_button.h"

#include "Classes/ui/layout/layout.h"
#include "engine/draw/progress_bar.h"
#include "engine/motion/actions.h"

using namespace ui;

bool QZJoystickButton::init(std::string_view frame, Callback<bool> pressed) {
  pressed_ = std::move(pressed);
  QZSprite* ground = picture(frame);
  setContentSize(ground->getContentSize());
  setAnchorIgnoredForPosition(false);
  setCascadeOpacityEnabled(true);
  setCascadeColorEnabled(true);
  shade_ = ProgressBar::create(picture("joystick_slot_shade.png"));
  shade_->setMidpoint({0, 0});
  shade_->setBarChangeRate({0, 1});
  lay(*this, {{ground, at(kCentre)}, {shade_, at(kCentre), kNoTag, 2}});
  return true;
}

void QZJoystickButton::setIcon(std::string_view file) {
  replaceChild(*this, icon_, file.empty() ? nullptr : QZSprite::create(file), at(kCentre), kNoTag, 1);
  // Set only here, so a button that never gets an icon, such as attack or jump, doesn't count as
  // empty.
  empty_ = !icon_;
  setCooldown(0);
}

void QZJoystickButton::setUsable(bool usable) {
  constexpr Color kDull{110, 110, 110};
  if (icon_) icon_->setColor(usable ? kWhite : kDull);
}

void QZJoystickButton::setCooldown(float share) {
  // Must be read before the shade changes. Going from 0.1 to 0 makes the icon pop once; repeated
  // calls with 0 don't.
  const bool ready = share <= 0 && shade_->getPercentage() > 0;
  shade_->setPercentage(share * 100);
  if (ready && icon_) icon_->runAction(act::sequence({act::scaleTo(.08f, 1.25f), act::scaleTo(.15f, 1)}));
}

bool QZJoystickButton::touchBegan(Touch* touch) {
  if (!Control::touchBegan(touch)) return false;
  if (!std::exchange(held_, true)) pressed_(true);
  return true;
}

void QZJoystickButton::showPressed(Node&, bool pressed) {
  setScale(pressed ? .9f : 1);
  setColor(pressed ? Color{200, 200, 200} : kWhite);
}

void QZJoystickButton::released() {
  if (std::exchange(held_, false)) pressed_(false);
}
