/*
 * Draws attention to a target with a stretched frame, a glowing copy of it and a hand. `shine` and
 * `blink` choose between the two looks, and `setHandAction` relies on the visibility that they set
 * and on the direction that `setHandTokenDirection` leaves in the hand's scale.
 */
#include "Classes/ui/guide/guide_target_frame.h"

#include "Classes/ui/layout/layout.h"
#include "engine/motion/actions.h"
#include "engine/stage/director.h"

using namespace ui;

bool QZGuideTargetFrame::init() {
  frame_ = patch("frm_guide_target.png", {}, {10, 10});
  glow_ = patch("frm_guide_target.png", {}, {10, 10});
  // Adds its light to the same picture below, so fading it makes the frame pulse.
  glow_->setBlendFunc(kAdditive);
  hand_ = picture("icon_guide_target.png");
  lay(*this, {{frame_, at(0, 0)}, {glow_, at(0, 0)}, {hand_, at(0, 0)}});
  return true;
}

void QZGuideTargetFrame::setFrameSize(Size size) {
  frame_->setPreferredSize(size);
  glow_->setPreferredSize(size);
  hand_->setPosition(size.width / 2, size.height / 2);
}

void QZGuideTargetFrame::shine() {
  frame_->stopAllActions();
  // A stopped blink may have left the frame half transparent.
  frame_->setOpacity(255);
  glow_->stopAllActions();
  glow_->setVisible(true);
  glow_->runAction(act::forever(act::sequence({act::fadeOut(.5f), act::fadeIn(.5f)})));
  hand_->setVisible(true);
}

void QZGuideTargetFrame::blink() {
  glow_->stopAllActions();
  glow_->setVisible(false);
  frame_->stopAllActions();
  frame_->setOpacity(255);
  Action* blinks = act::repeat(5, act::sequence({act::fadeOut(.1f), act::fadeIn(.1f)}));
  // Five blinks of .2 seconds each, then 2 seconds of rest.
  frame_->runAction(act::forever(act::sequence({blinks, act::wait(2)})));
  hand_->setVisible(false);
}

/// Puts the hand at the corner that the step names, or at the opposite one if it would leave the window.
void QZGuideTargetFrame::setHandTokenDirection(QZGuideStepData::HAND_TOKEN_TYPE corner) {
  using Step = QZGuideStepData;
  constexpr float kHand = 30;
  const Size frame = frame_->getPreferredSize(), window = director().getWinSize();
  Point side{corner == Step::LOWER_LEFT || corner == Step::UPPER_LEFT ? -1.f : 1.f,
             corner == Step::LOWER_LEFT || corner == Step::LOWER_RIGHT ? -1.f : 1.f};
  const Point there = getPosition() + Point{side.x * frame.width, side.y * frame.height} / 2;
  // Example: a frame 100 wide at x = 450 has its right corner at 500. In a window 480 wide that is
  // beyond 450, so the hand goes to the left corner, at -50 from the centre.
  if (there.x < kHand || there.x > window.width - kHand) side.x = -side.x;
  if (there.y < 0 || there.y > window.height - kHand) side.y = -side.y;  // part of the hand may lie below the window
  hand_->setPosition(side.x * frame.width / 2, side.y * frame.height / 2);
  // Negative values mirror the picture, so one picture serves all four corners.
  hand_->setScale(side.x, side.y);
}

void QZGuideTargetFrame::setHandAction(Action* action) {
  hand_->stopAllActions();
  if (!hand_->isVisible()) return;
  if (action) {
    hand_->runAction(action);
    return;
  }
  // The scale's signs give the direction: at the lower left corner the hand moves by (-10, -10)
  // and back.
  const Point way{10 * hand_->getScaleX(), 10 * hand_->getScaleY()};
  // A finger action that was stopped may have left the hand faded out.
  hand_->setOpacity(255);
  hand_->runAction(act::forever(act::sequence({act::moveBy(.4f, way), act::moveBy(.4f, -way)})));
}
