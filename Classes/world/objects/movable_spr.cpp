/*
 * Shows an object's current animation inside a node of its own, `pose_`, so that it can be
 * replaced, hidden or shifted without touching what subclasses add to the sprite. Pausing is
 * remembered and also applies to animations set later.
 */
#include "Classes/world/objects/movable_spr.h"

#include "Classes/world/objects/movable_obj.h"
#include "engine/draw/shapes.h"

bool QZMovableSpr::init(QZMovableObj* object) {
  object_ = object;
  pose_ = Node::create();
  for (Node* node : {static_cast<Node*>(this), pose_.get()}) {
    // Colour and opacity must pass through both nodes to reach the animation.
    node->setCascadeColorEnabled(true);
    node->setCascadeOpacityEnabled(true);
  }
  addChild(pose_);
  return object && Node::init();
}

void QZMovableSpr::setAnimationOffset(Point offset) {
  offset_ = offset;
  pose_->setPosition(dynamic_cast<QZSkeletonAnimation*>(animation_.get()) ? Point{} : offset);
}

void QZMovableSpr::setAnimation(QZAnimation* animation, float delay, unsigned startFrame) {
  if (animation != animation_) {
    pose_->removeAllChildren(false);
    animation_ = animation;
    if (animation) pose_->addChild(animation);
    // The offset depends on the kind of animation, which may have changed. The qualified call
    // skips overrides in subclasses.
    QZMovableSpr::setAnimationOffset(offset_);
  }
  if (!animation) return;
  // Setting the same animation again restarts it.
  animation->play(delay, startFrame);
  if (paused_) animation->pause();
}

void QZMovableSpr::pauseAnimation() {
  paused_ = true;
  if (animation_) animation_->pause();
}

void QZMovableSpr::resumeAnimtaion() {
  paused_ = false;
  if (animation_) animation_->resume();
}

void QZMovableSpr::draw(Canvas& canvas) {
  if (!showBoxes_ || !object_ || object_->getSleep()) return;
  const Rect box = object_->getLocalBB();
  static const ColorA kOutline{{0, 0, 0}, 100};
  drawPolygon(canvas,
              {{box.minX(), box.minY()}, {box.maxX(), box.minY()}, {box.maxX(), box.maxY()}, {box.minX(), box.maxY()}},
              {}, 2, kOutline);
}
