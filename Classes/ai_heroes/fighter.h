#pragma once
#include "Classes/ai/thinker.h"
#include "Classes/ai_heroes/copy_kind.h"
#include "Classes/heroes/body/intelligent_role_protocol.h"

class QZMagicWeapon;
class QZRoleSkillDescData;

/// The AI of a copy, which plays a hero to win. In duels a behaviour tree reacts to the rival's skills (`tree.cpp`). In
/// levels the hero just runs after its target and casts skills in range (`simple.cpp`).
class Fighter : public QZIntelligentRoleProtocol, public Thinker {
 public:
  // --- For behaviour trees
  bool hasLearnt(unsigned skill) const;
  /// Returns when and from where the skill is cast; null if the tables don't say.
  const QZRoleSkillDescData* describe(unsigned skill) const;
  unsigned getLastBlow() const;

  // --- For the hero
  void decide(QZRoleObj& hero, float seconds) override;
  void entered(QZRoleObj& hero) override;
  void left(QZRoleObj& hero) override;
  void hurtDuring(QZRoleObj& hero, unsigned skill) override;
  void leaveLoot(QZRoleObj& hero, Point place) override;
  float waitingTime(unsigned skill, float usual) const override;
  float bulletFactor(unsigned bullet) const override;
  void enableBehaviorTree(bool enabled) override;
  void setMagicWeapon(QZMagicWeapon* weapon) override;
  void setTargetOfHatred(QZGameObj* target) override;
  QZGameObj* getTargetOfHatred() const override { return target_; }

  // --- Actions
  bool normalAttackNaturally() override;
  bool castSkillNaturally(int skill) override;
  bool dodgeNaturally(unsigned skill) override;
  bool jumpNaturally(int orientation) override;
  bool enterHyperNaturally() override;
  bool useMagicWeaponNaturally() override;
  bool isFloatingNaturally() const override;

 protected:
  QZRoleObj* hero() const { return hero_; }  ///< null before the hero has entered the map

 private:
  void prepareSkills();
  void plantTree();
  void chooseTarget();
  bool comesDown(Point way);
  void stayLively(float seconds);

  // companions.cpp
  void bringCompanions();
  void dismissCompanions();

  // tree.cpp
  BehaviorTree::Branch tree() const;

  // simple.cpp
  void pursue();
  bool tryCastSkill();
  bool canCast(unsigned skill) const;

  Weak<QZRoleObj> hero_;
  Ref<QZMagicWeapon> weapon_;
  Weak<QZGameObj> target_;
  std::vector<unsigned> skills_;  // in the order in which they are tried
  const CopyWays* ways_ = nullptr;
  bool usesTree_ = false;
  float stands_ = 0;  // seconds without movement
};
