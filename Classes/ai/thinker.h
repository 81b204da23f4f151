#pragma once
#include "Classes/ai/words.h"

class QZBulletObj;
class QZGameObj;
class QZMovableObj;

/// Who lets a behaviour tree decide for a fighter: a pet does so for itself, a mind for the hero whom it moves. Here
/// stands what trees ask for beyond what every fighter can. Each action answers whether it was possible; whoever is
/// able to one says so, for the others the answer is no.
///   thinker.setTree(all(within(90), attack()));
///   thinker.think(body, seconds);  // ten times a second
class Thinker {
 public:
  virtual ~Thinker() = default;

  /// Nodes of its own grow from it. An empty one: no tree decides any more.
  void setTree(const BehaviorTree::Branch& tree);
  bool hasTree() const { return tree_; }
  /// The tree moves that fighter, once. False without one.
  bool think(QZGameObj& body, float seconds);

  // --- While it thinks
  QZGameObj& body() const { return *body_; }
  float getCurrStepDeltaTime() const { return seconds_; }  ///< since the last time
  /// Null when there is nobody like that.
  QZGameObj* fighter(BehaviorTree::Who who) const;
  QZMovableObj* queryAssociatedMovableObj(BehaviorTree::Who who) const;  ///< a bullet, too

  /// Of which the tree has warned it; null when that has vanished.
  QZBulletObj* getThreatBullet() const;
  void setThreatBullet(QZBulletObj* bullet);

  // --- Actions
  virtual bool normalAttackNaturally() { return false; }
  virtual bool castSkillNaturally(int /*skill*/) { return false; }   ///< 0 and less: as the owner understands it
  virtual bool dodgeNaturally(unsigned /*skill*/) { return false; }  ///< 0: by any means
  virtual bool jumpNaturally(int /*orientation*/) { return false; }  ///< BehaviorTree::kUp: straight
  virtual bool enterHyperNaturally() { return false; }
  virtual bool useMagicWeaponNaturally() { return false; }
  virtual QZGameObj* seekNaturally(float radius) const;  ///< whom to fight next; null when nobody is so near

  // --- Questions
  virtual bool isFloatingNaturally() const { return false; }
  virtual bool hasAbilityToCastSkill(unsigned /*skill*/) const { return false; }
  /// The one that a second press of its button would begin now; -1 = none.
  virtual int getNextManualSkillPhase() const { return -1; }

 private:
  Ref<BehaviorTree::BehaviorTreeNode> tree_;
  QZGameObj* body_ = nullptr;
  float seconds_ = 0;
  Weak<QZBulletObj> threat_;
};
