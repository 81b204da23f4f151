#pragma once
#include "Classes/ai/thinker.h"
#include "Classes/ai_heroes/copy_kind.h"
#include "Classes/heroes/body/intelligent_role_protocol.h"

class QZMagicWeapon;
class QZRoleSkillDescData;

/// The mind of a copy: it moves a hero as a player would who wants to win. Where a tree is enabled, as in duels, it
/// knows its rival's skills and answers them (`tree.cpp`). Else, as in levels, he runs after his target and casts what
/// reaches it (`simple.cpp`).
class Fighter : public QZIntelligentRoleProtocol, public Thinker {
 public:
  // --- What trees ask
  bool hasLearnt(unsigned skill) const;
  /// When and from where it is cast; null when the tables don't say.
  const QZRoleSkillDescData* describe(unsigned skill) const;
  unsigned getLastBlow() const;

  // --- What the hero tells and asks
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
  QZRoleObj* hero() const { return hero_; }  ///< whom it moves; null before he enters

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
  std::vector<unsigned> skills_;  // as on the buttons of who has learnt them
  const CopyWays* ways_ = nullptr;
  bool usesTree_ = false;
  float stands_ = 0;  // for so many seconds
};
