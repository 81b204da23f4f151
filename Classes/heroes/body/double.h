#pragma once
#include "Classes/heroes/body/role_obj.h"

/// A short-lived double of a hero. It can't be hit, and its hits count as the hero's.
class HeroDouble : public QZRoleObj {
 public:
  bool init(QZRoleObj* caster, int roleId, float lifetime);
  QZRoleObj* getCaster() const { return caster_; }
  /// Adds the double to the map. It faces the same way as the hero.
  void appear(Point position);

 protected:
  /// Returns true for doubles that stand on the ground and can walk. Others float where they appeared.
  virtual bool hasFeet() const { return false; }
  void lifeEndsTimer(float);
  void skillEnded(unsigned, bool) override { lifeEndsTimer(0); }
  void setState_impl() override;
  void scheduleNecessaryObjSelectors() override;
  void objectWillEnterMap() override;

  void arm(QZRoleBullet& bullet) const override;
  void commonBulletProcess(QZRoleBullet* bullet, Point start) override;
  void collisionDurationEnd(QZRoleBullet* bullet) override;
  void collisionEventTriggerd(QZRoleBullet* bullet, unsigned hitTargetCount) override;
  void bulletHitTarget(QZRoleBullet* bullet, QZGameObj* target) override;

 private:
  Weak<QZRoleObj> caster_;
  float lifetime_ = 0;
};
