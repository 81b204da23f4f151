/*
 * Declares a hero whose skills run in private methods that take a phase. The shield is no state of
 * its own but a current skill, so the binding rule follows from the skill number alone.
 */
#pragma once
#include "Classes/heroes/body/role_obj.h"

/// Hero 3: fights with a heavy hammer, and has thick skin and a shield that returns damage.
class QZVuror : public QZRoleObj {
 public:
  // The shield is tested first: while it is up the answer is false, whatever the base class would
  // say.
  bool isBindable() const override { return !hasShield() && QZRoleObj::isBindable(); }
  bool isSkillStillTakingEffect(unsigned skill, int phase = -1) const override;
  float calculateDamage(float raw, int type) const override;
  float takeDamageFromAttacker(QZGameObj* attacker, int type, float value, bool critical, bool silent = false) override;

 protected:
  const HeroSkillSet& skillSet() const override;
  Point getSprOffset_impl() const override { return {5, 30}; }

 private:
  void _skill_3100(int phase);
  void _skill_3110(int phase);
  void _skill_3130(int phase);
  void _skill_3140(int phase);
  void _skill_3200(int phase);
  void _skill_3210(int phase);
  void _skill_3220(int phase);
  void _skill_3230(int phase);
  void _skill_3240(int phase);

  // Replacing 3240 as the current skill ends the shield at once, with no flag to clear.
  bool hasShield() const { return getCurrSkillID() == 3240; }
  void throwBack(QZGameObj* attacker, float damage);
  void fireRing();
};
