#pragma once
#include "Classes/heroes/body/role_obj.h"

/// Hero 5: fast claws, orbs that wait behind it, a stance with a counterattack, and a cat that attacks from the edge of
/// the screen. With one of its skills, it gains strength as it loses HP.
class QZKitty : public QZRoleObj {
 public:
  bool isSkillStillTakingEffect(unsigned skill, int phase = -1) const override;
  unsigned formOf(unsigned skill) const override;
  float getSumStr() const override;
  float getCriticalBonusFactor() const override;
  void arm(QZRoleBullet& bullet) const override;
  void bezierBulletReachDestination(QZRoleBullet* bullet) override;

  /// Called by the cat, which jumps at its target and disappears.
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

  float gathered_ = 0;  // position of the orbs: 0: each in its own place, 1: all together
  int followUps_ = 0;   // additional hits of the attack out of the stance
};
