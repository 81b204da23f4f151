/*
 * Leaves fading pictures of a fighter behind, either at a fixed interval or one at a time with a
 * change of scale.
 */
#include "Classes/world/objects/game_spr.h"

#include "engine/motion/actions.h"

void QZGameSpr::setFollowingGhostsEnabled(bool enabled) {
  constexpr float kInterval = .15f;
  enabled ? schedule(&QZGameSpr::ghostSchedule, kInterval) : unschedule(&QZGameSpr::ghostSchedule);
}

void QZGameSpr::ghostSchedule(float) { addGhost(.8f); }

void QZGameSpr::addScaledGhost(float scale) {
  // The scaling ends after .125 seconds, while the picture takes a full second to fade.
  if (Node* ghost = addGhost(1)) ghost->runAction(act::scaleTo(.125f, scale));
}

/// Adds a ghost behind the fighter. Returns its picture, or null if the sprite shows none.
Node* QZGameSpr::addGhost(float lifetime) {
  QZAnimationClip* image = getDisplayingClip();
  if (!image || !getParent()) return nullptr;
  auto* ghost = Node::create();
  for (Node* node : {static_cast<Node*>(ghost), static_cast<Node*>(image)}) {
    // Set before any action starts, so that both nodes run on the sprite's own scheduler and
    // action manager.
    node->setScheduler(getScheduler());
    node->setActionManager(getActionManager());
  }
  ghost->setPosition(getTransform()(getAnimationPlace()));
  // The outer node carries the sprite's scale, so addScaledGhost can scale the picture inside it
  // relative to that.
  ghost->setScale(getScaleX(), getScaleY());
  ghost->addChild(image);
  image->setColor(getColor());
  getParent()->addChild(ghost, getZOrder() - 1);
  image->runAction(act::fadeOut(lifetime));
  ghost->runAction(act::sequence({act::wait(lifetime), act::removeSelf()}));
  return image;
}
