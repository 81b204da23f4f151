#include "Classes/ui/guide/guide_target_frame.h"

#include "Classes/ui/layout/layout.h"
#include "engine/motion/actions.h"

using namespace ui;

bool QZGuideTargetFrame::init() {
  frame_ = patch("frm_guide_target.png", {}, {10, 10});
  glow_ = patch("frm_guide_target.png", {}, {10, 10});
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
  frame_->runAction(act::forever(act::sequence({blinks, act::wait(2)})));
  hand_->setVisible(false);
}

void QZGuideTargetFrame::setHandTokenDirection(QZGuideStepData::HAND_TOKEN_TYPE side) {
  const auto [w, h] = frame_->getPreferredSize();
  switch (side) {
    case 0:
      hand_->setPosition(w / 2, h / 2);
      hand_->setScale(1);
      break;
    case 1:
      hand_->setPosition(10 - w, 10 - h);
      hand_->setScaleX(-1);
      hand_->setRotation(-90);
      break;
    case 2:
      hand_->setPosition(10 - w, h / 2);
      hand_->setScaleX(-1);
      break;
    case 3:
      hand_->setPosition(w / 2, 10 - h);
      hand_->setRotation(90);
      break;
    default:
      break;
  }
}

void QZGuideTargetFrame::setHandAction(Action* action, QZGuideStepData::HAND_TOKEN_TYPE side) {
  hand_->stopAllActions();
  if (!hand_->isVisible()) return;
  if (action) {
    hand_->runAction(action);
    return;
  }
  const Point way = side == 2 || side == 3 ? Point{10, -10} : Point{10, 10};
  hand_->setOpacity(255);
  hand_->runAction(act::forever(act::sequence({act::moveBy(.4f, way), act::moveBy(.4f, -way)})));
}
