#pragma once
#include "Classes/world/bullets/bullet_obj.h"

/// A bullet of a hero or a magic weapon. It hits for a limited time, can hit critically, and can heal its launcher.
class QZRoleBullet : public QZBulletObj {
 public:
  void cleanup() override;
  void launch(Point start = kNoPlace) override;
  void setState(int state) override;
  bool hasCollidedWith(QZGameObj& target) override;
  void animationFinishedPlaying(QZAnimation* animation) override;
  float getBloodSuckingRate() const { return getBulletFactorByType(SUCKS_BLOOD, 0, 0) + getAdditionBloodSuckingRate(); }

  QZ_PROPERTY(Weak<QZRoleBulletDelegate>, getRoleBulletDelegate, setRoleBulletDelegate);
  QZ_PROPERTY(Point, getBulletOffset, setBulletOffset);  ///< added to the record's offset
  QZ_PROPERTY(float, getCollisionElapse, setCollisionElapse);
  QZ_PROPERTY(float, getCollisionDuration, setCollisionDuration);  ///< in seconds; the launch adds the record's value
  QZ_PROPERTY(float, getMovingElapse, setMovingElapse);
  QZ_PROPERTY(QZCookedNum<float>, getAdditionBloodSuckingRate, setAdditionBloodSuckingRate);
  QZ_PROPERTY(QZCookedNum<float>, getCriticalBloodSuckingRate, setCriticalBloodSuckingRate);

 protected:
  virtual bool isTimeToHit(QZGameObj&) { return true; }
  virtual void hitEnemy(QZGameObj& target);
  static bool isOnlinePK();
  void movingSchedule(float seconds) override;
  void arrived() override {}  // the bullet stays there until its time is over
  bool updateSensorBBSchedule_impl(float seconds) override;
  bool happens(float chance) const override;
  float wound(QZGameObj& target, float damage, bool critical) override;
  std::string imgResPath_impl() const override;
  std::string magicWeaponSheet() const;
};

/// A melee hit, which may pull its targets towards itself.
class QZRoleBulletClose : public QZRoleBullet {
 public:
  /// Limits the number of pulls to the record's value.
  QZ_PROPERTY(bool, getDragBackTimeEffective, setDragBackTimeEffective);

 protected:
  void hitEnemy(QZGameObj& target) override;

 private:
  int drags_ = 0;
};

/// A melee hit of a magic weapon.
class QZMagicBulletClose : public QZRoleBulletClose {
 protected:
  std::string imgResPath_impl() const override { return magicWeaponSheet(); }
};

/// A projectile. It flies straight, in a curve, after its target, from target to target, or like a boomerang.
class QZRoleBulletProjectile : public QZRoleBullet {
 public:
  bool init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) override;
  void launch(Point start = kNoPlace) override;

  // Control points of a curve; kNoPlace = calculated from the record
  QZ_PROPERTY(Point, getBezierControlPoint1, setBezierControlPoint1, kNoPlace);
  QZ_PROPERTY(Point, getBezierControlPoint2, setBezierControlPoint2, kNoPlace);
  // Search for the next target of a bouncing bullet: conditions from field_detection.h; 0 = living enemies and bosses.
  // If there is no target, it can circle around the last one for some seconds.
  QZ_PROPERTY(int, getScanCondition, setScanCondition);
  QZ_PROPERTY(int, getSeekCondition, setSeekCondition);
  QZ_PROPERTY(bool, getIsBouncingItself, setIsBouncingItself);
  QZ_PROPERTY(float, getBouncingItselfDuration, setBouncingItselfDuration);

 protected:
  virtual void launch_impl();
  bool isTimeToHit(QZGameObj& target) override;
  void hitEnemy(QZGameObj& target) override;
  bool updateSensorBBSchedule_impl(float seconds) override;
  void onTraceEvent(TRACE_EVENT news) override;
  Point getNextPositionForStreak() const override;

 private:
  void delayLauchSchedule(float);
  void flyCurve();
  void berzierTrackSchedule(float seconds);
  void homeIn();
  void bouncing();
  QZGameObj* nextTarget() const;
  void flyAround();
  void _cardinalSplineAcitonEnd();
  bool isTargetAlive() const;

  Point start_ = kNoPlace;
  bool hitThisTick_ = false;
  int hitTicks_ = 0, bounces_ = 0;
  float nearest_ = FLT_MAX;  // last squared distance to the target
};

class QZMagicBulletProjectile : public QZRoleBulletProjectile {
 protected:
  std::string imgResPath_impl() const override { return magicWeaponSheet(); }
};
