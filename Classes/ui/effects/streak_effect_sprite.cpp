/*
 * Lets a picture fly along an action with a trail behind it. The trail follows an invisible head
 * node, which runs its own copy of the action, so picture and trail can start at different times.
 * In each frame, update moves the trail to the head, and after lifeTime the whole node removes
 * itself.
 */
#include "Classes/ui/effects/streak_effect_sprite.h"

#include "Classes/pictures/sprite.h"
#include "engine/figures/motion_streak.h"
#include "engine/motion/actions.h"

bool QZStreakEffectSprite::init(const QZStreakConfig& config) {
  trail_ = MotionStreak::create(.5f, 0, 16, kWhite, config.streakTexture);
  head_ = Node::create();
  QZSprite* image = QZSprite::create(config.imageFile);
  image->setRotation(config.rotation);
  for (Node* part : {trail_.get(), head_.get(), static_cast<Node*>(image)}) {
    // There may be no trail, which update allows for as well.
    if (!part) continue;
    part->setPosition(config.position);
    addChild(part);
  }
  const auto fly = [&](Node& node, float delay) {
    const Ref<Action> flight = config.action ? config.action->copy() : nullptr;
    node.runAction(act::sequence({act::wait(delay), flight}));
  };
  fly(*image, config.imageDelay);
  fly(*head_, config.headDelay);
  runAction(act::sequence({act::wait(config.lifeTime), act::removeSelf()}));
  scheduleUpdate();
  return true;
}

void QZStreakEffectSprite::update(float) {
  if (trail_) trail_->setPosition(head_->getPosition());
}
