#pragma once
#include "Classes/heroes/body/role_obj.h"

class QZTangShadow;

/// Hero 2: casts chanted skills, keeps enemies away with light, and swaps places with its shadow.
class QZTang : public QZRoleObj {
 public:
  bool isSkillStillTakingEffect(unsigned skill, int phase = -1) const override;
  unsigned formOf(unsigned skill) const override;
  void setLimitationRegion(Rect region) override;

  // Skills that the shadow casts, too:
  static std::vector<Blow> storms(const QZRoleObj& from, float delay);  ///< the whirlwinds of skill 2210
  void bloom(float share);                                              ///< heals the hero with skill 2130

 protected:
  const HeroSkillSet& skillSet() const override;
  QZMovableObj* createHelper() override;
  float getBulletDamageCoefByID(unsigned bullet) const override;
  float chantFactor() const override { return isCalm() ? .5f : 1; }
  bool mayBegin(unsigned skill, int phase) const override;
  void skillBulletHitTarget(QZRoleBullet& bullet, QZGameObj& target) override;
  Point getSprOffset_impl() const override { return {-10, 30}; }

 private:
  void _skill_2100(int phase);
  void _skill_2110(int phase);
  void _skill_2120(int phase);
  void _skill_2130(int phase);
  void _skill_2140(int phase);
  void _skill_2200(int phase);
  void _skill_2210(int phase);
  void _skill_2220(int phase);
  void _skill_2240(int phase);

  bool isCalm() const;
  void chantAndThrow(int phase, float seconds, unsigned bullet);
  QZTangShadow* shadow() const;
  void letShadowCast(unsigned skill);
  void changePlaces(int phase);
  QZBulletObj* orb() const;
};
