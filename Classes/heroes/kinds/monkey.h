/*
 * Runs skills in phases, some of them chosen by bullets: when those of skills 1130 and 1140
 * collide, a callback picks the next phase. Summoned shadows are kept as controllable objects and
 * join in skills 1110 and 1220.
 */
#pragma once
#include "Classes/heroes/body/role_obj.h"

/// Hero 1: fights with a staff, somersaults and shadows of itself.
class QZMonkey : public QZRoleObj {
 public:
  bool isSkillStillTakingEffect(unsigned skill, int phase = -1) const override;

 protected:
  const HeroSkillSet& skillSet() const override;
  QZMovableObj* createHelper() override;
  float getBulletDamageCoefByID(unsigned bullet) const override;
  Point getSprOffset_impl() const override { return {0, 38}; }
  void skillBulletTriggeredCollision(QZRoleBullet& bullet, unsigned hitTargetCount) override;
  void skillBulletHitTarget(QZRoleBullet& bullet, QZGameObj& target) override;
  void skillEnded(unsigned skill, bool interrupted) override;

 private:
  void _skill_1100(int phase);
  void _skill_1110(int phase);
  void _skill_1130(int phase);
  void _skill_1140(int phase);
  void _skill_1200(int phase);
  void _skill_1210(int phase);
  void _skill_1220(int phase);
  void _skill_1230(int phase);
  void _skill_1240(int phase);

  void summonShadow();
  void letShadowsCast(unsigned skill);
  // Positive x means ahead of the hero: facing left, {20, -20} aims 20 to the left and 20 down.
  void dive(Point forward, float seconds);
};
