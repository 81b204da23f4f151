#pragma once
#include "Classes/ai/words.h"

class QZBulletObj;
class QZGameObj;
class QZMovableObj;

/// A class that uses a behaviour tree: a pet for itself, an AI for its hero. The functions here are what tree nodes
/// call. Each action returns whether it was possible. By default, only `seekNaturally` works. Subclasses override
/// the actions that they support.
///   thinker.setTree(all({within(90), attack()}));
///   thinker.think(body, seconds);  // ten times a second
class Thinker {
 public:
  virtual ~Thinker() = default;

  /// Builds this owner's nodes from `tree`. An empty one removes the tree.
  void setTree(const BehaviorTree::Branch& tree);
  bool hasTree() const { return tree_; }
  /// Runs the tree once for this fighter. Returns false if there is no tree.
  bool think(QZGameObj& body, float seconds);

  // --- For nodes, while the tree runs
  QZGameObj& body() const { return *body_; }
  float getCurrStepDeltaTime() const { return seconds_; }  ///< since the last run
  /// Returns null if there is no such fighter.
  QZGameObj* fighter(BehaviorTree::Who who) const;
  QZMovableObj* queryAssociatedMovableObj(BehaviorTree::Who who) const;  ///< can also be a bullet

  /// The bullet that the last `alert` found; null once it has vanished.
  QZBulletObj* getThreatBullet() const;
  void setThreatBullet(QZBulletObj* bullet);

  // --- Actions
  virtual bool normalAttackNaturally() { return false; }
  virtual bool castSkillNaturally(int /*skill*/) { return false; }   ///< 0 or less: the subclass defines the meaning
  virtual bool dodgeNaturally(unsigned /*skill*/) { return false; }  ///< 0: the usual way
  virtual bool jumpNaturally(int /*orientation*/) { return false; }  ///< BehaviorTree::kUp: straight up
  virtual bool enterHyperNaturally() { return false; }
  virtual bool useMagicWeaponNaturally() { return false; }
  /// Returns a target; null if no enemy is within `radius`.
  virtual QZGameObj* seekNaturally(float radius) const;

  // --- Conditions
  virtual bool isFloatingNaturally() const { return false; }
  virtual bool hasAbilityToCastSkill(unsigned /*skill*/) const { return false; }
  /// Returns the skill phase that a second press of the button would start now; -1: none.
  virtual int getNextManualSkillPhase() const { return -1; }

 private:
  Ref<BehaviorTree::BehaviorTreeNode> tree_;
  QZGameObj* body_ = nullptr;
  float seconds_ = 0;
  Weak<QZBulletObj> threat_;
};
