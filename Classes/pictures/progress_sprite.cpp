/*
 * Shows progress by sliding a fill upwards behind a mask. The fill and its optional head sit in
 * one container, so a single position moves both, either at once or with an action. The stored
 * progress is the target, which a running action may not have reached yet.
 */
#include "Classes/pictures/progress_sprite.h"

#include "Classes/pictures/mask_sprite.h"
#include "engine/motion/actions.h"

namespace {

constexpr float kUsualSpeed = 25;

}  // namespace

QZProgressSprite::QZProgressSprite() = default;
QZProgressSprite::~QZProgressSprite() = default;

bool QZProgressSprite::init(QZMaskSprite* mask, Sprite* fill, Sprite* head) {
  if (!mask || !fill || !Sprite::init()) return false;
  mask_ = mask;
  addChild(mask);
  container_ = Node::create();
  container_->addChild(fill);
  if (head) {
    // Puts the head on the top edge of the fill, whose centre is at the container's origin.
    head->setPosition(0, fill->getContentSize().height / 2);
    container_->addChild(head);
    for (Sprite* part : {head, fill})
      if (Texture* texture = part->getTexture()) texture->setSmooth(false);  // avoids a visible line between both parts
  }
  mask->addChild(container_);
  // The mask doesn't notice when the container moves, so it must redraw in every frame.
  mask->setAutoLayoutEnabled(true);
  // Progress starts at -1, so this call isn't skipped as unchanged and places the container.
  setProgress(0);
  return true;
}

Point QZProgressSprite::placeAt(float percent) const {
  const auto [width, height] = mask_->getContentSize();
  // At 100 percent the container is in the centre of the mask. With a height of 200, 25 percent
  // puts it at 100 - 0.75 * 200 = -50.
  return {width / 2, height / 2 - (100 - percent) / 100 * height};
}

void QZProgressSprite::setProgress(float percent) {
  if (percent == progress_) return;
  container_->stopAllActions();
  container_->setPosition(placeAt(percent));
  progress_ = percent;
}

void QZProgressSprite::updateProgressTo(float percent, float speed) {
  if (percent == progress_) return;
  container_->stopAllActions();
  // The distance in percent divided by the speed: from 20 to 70 at 25 takes 2 seconds.
  const float seconds = std::abs(progress_ - percent) / (speed > 0 ? speed : kUsualSpeed);
  container_->runAction(act::moveTo(seconds, placeAt(percent)));
  progress_ = percent;
}
