/*
 * Runs a tree for one fighter and answers the questions that its nodes ask. `think` stores the
 * body and the step time, then executes the root, whose nodes call back into this class. Queries
 * that use body_ therefore need a `think` first, as it is null before that.
 */
#include "Classes/ai/thinker.h"

#include "Classes/world/bullets/bullet_obj.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/objects/game_obj.h"

using namespace BehaviorTree;

void Thinker::setTree(const Branch& tree) {
  tree_ = grow(tree, *this);
  // The new tree mustn't react to a bullet that the old one found.
  threat_ = nullptr;
}

bool Thinker::think(QZGameObj& body, float seconds) {
  const Ref<BehaviorTreeNode> tree(tree_);  // keeps the tree alive: an action may call `setTree`
  if (!tree) return false;
  body_ = &body;
  seconds_ = seconds;
  // The status is dropped: true only means that there was a tree, even if it failed.
  tree->execute(*this);
  return true;
}

QZGameObj* Thinker::seekNaturally(float radius) const {
  auto* fight = QZGameSceneProtocol::running();
  return fight ? fight->seekNearestTarget(body_->getObjCenter(), radius, body_->foesToSeek()) : nullptr;
}

QZGameObj* Thinker::fighter(Who who) const {
  switch (who.type) {
    case SELF:
      return body_;
    case RIVAL:
      return body_->getTargetOfHatred();
    case MASTER:
      return body_->getMaster();
    // THREAT ends up here, since a bullet is no fighter.
    default:
      return nullptr;
  }
}

QZMovableObj* Thinker::queryAssociatedMovableObj(Who who) const {
  if (who.type != THREAT) return fighter(who);
  QZBulletObj* bullet = getThreatBullet();
  // An id of 0 accepts whichever bullet is the threat.
  return bullet && (who.id == 0 || bullet->getData()->id == who.id) ? bullet : nullptr;
}

void Thinker::setThreatBullet(QZBulletObj* bullet) { threat_ = bullet; }

QZBulletObj* Thinker::getThreatBullet() const {
  QZBulletObj* bullet = threat_;
  // The object can outlast its flight, so its state is checked too.
  return bullet && bullet->getState() != QZBulletObj::VANISHED ? bullet : nullptr;
}
