#pragma once
#include "Classes/heroes/body/role_obj.h"

/// Hero 5: quick claws, orbs that wait behind her, a stance to strike from, and a cat that hunts along the screen's
/// edge. The more she has lost, the harder she hits.
class QZKitty : public QZRoleObj {
 public:
  bool isSkillStillTakingEffect(unsigned skill, int phase = -1) const override;
  unsigned formOf(unsigned skill) const override;
  float getSumStr() const override;
  float getCriticalBonusFactor() const override;
  void arm(QZRoleBullet& bullet) const override;
  void bezierBulletReachDestination(QZRoleBullet* bullet) override;

  /// Her cat leaps at somebody, and is gone.
  void launchKittyCatBullet(Point from, Point aim);

 protected:
  const HeroSkillSet& skillSet() const override;
  QZMovableObj* createHelper() override;
  float getBulletDamageCoefByID(unsigned bullet) const override;
  bool mayBegin(unsigned skill, int phase) const override;
  void skillBulletHitTarget(QZRoleBullet& bullet, QZGameObj& target) override;
  void skillEnded(unsigned skill, bool interrupted) override;
  Point getSprOffset_impl() const override { return {0, 30}; }

 private:
  // kitty_skills.cpp
  void _skill_5100(int phase);
  void _skill_5110(int phase);
  void _skill_5120(int phase);
  void _skill_5130(int phase);
  void _skill_5140(int phase);
  void _skill_5210(int phase);
  void _skill_5220(int phase);
  void callOrbs(int phase);
  void fireOrbs(int phase);
  void takeStance(int phase);
  void strikeFromStance(int phase);
  void throwSickle();
  void placeOrbs(float seconds);

  float gathered_ = 0;  // her orbs: 0 = each has its own place, 1 = they are together
  int followUps_ = 0;   // of the blow out of her stance
};
