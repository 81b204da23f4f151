#pragma once
#include "Classes/heroes/body/role_obj.h"

/// A hero's double: nobody can touch it, it lives for a moment, and whom it hits its master has hit.
class HeroDouble : public QZRoleObj {
 public:
  bool init(QZRoleObj* caster, int roleId, float lifetime);
  QZRoleObj* getCaster() const { return caster_; }
  /// It looks the way its master does.
  void appear(Point position);

 protected:
  /// It stands on the ground, and can walk. Others float where they have appeared.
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
