#pragma once
#include "Classes/world/bullets/bullet_obj.h"

/// A bullet of the player's side: it hits for a certain time, may be critical, and feeds its launcher.
class QZRoleBullet : public QZBulletObj {
 public:
  void cleanup() override;
  void launch(Point start = kNoPlace) override;
  void setState(int state) override;
  bool hasCollidedWith(QZGameObj& target) override;
  void animationFinishedPlaying(QZAnimation* animation) override;
  float getBloodSuckingRate() const { return getBulletFactorByType(SUCKS_BLOOD, 0, 0) + getAdditionBloodSuckingRate(); }

  QZ_PROPERTY(Weak<QZRoleBulletDelegate>, getRoleBulletDelegate, setRoleBulletDelegate);
  QZ_PROPERTY(Point, getBulletOffset, setBulletOffset);  ///< added to its record's
  QZ_PROPERTY(float, getCollisionElapse, setCollisionElapse);
  QZ_PROPERTY(float, getCollisionDuration, setCollisionDuration);  ///< at launch its record's is added
  QZ_PROPERTY(float, getMovingElapse, setMovingElapse);
  QZ_PROPERTY(QZCookedNum<float>, getAdditionBloodSuckingRate, setAdditionBloodSuckingRate);
  QZ_PROPERTY(QZCookedNum<float>, getCriticalBloodSuckingRate, setCriticalBloodSuckingRate);

 protected:
  virtual bool isTimeToHit(QZGameObj&) { return true; }
  virtual void hitEnemy(QZGameObj& target);
  static bool isOnlinePK();
  void movingSchedule(float seconds) override;
  void arrived() override {}  // it stays there until its time is over
  bool updateSensorBBSchedule_impl(float seconds) override;
  bool happens(float chance) const override;
  float wound(QZGameObj& target, float damage, bool critical) override;
  std::string imgResPath_impl() const override;
  std::string magicWeaponSheet() const;
};

/// A blow, which may drag along whom it hits.
class QZRoleBulletClose : public QZRoleBullet {
 public:
  /// Only as many as its record says.
  QZ_PROPERTY(bool, getDragBackTimeEffective, setDragBackTimeEffective);

 protected:
  void hitEnemy(QZGameObj& target) override;

 private:
  int drags_ = 0;
};

/// A magic weapon's blow.
class QZMagicBulletClose : public QZRoleBulletClose {
 protected:
  std::string imgResPath_impl() const override { return magicWeaponSheet(); }
};

/// A projectile: it flies straight, in a curve, after its target, from one to the next, or out and back.
class QZRoleBulletProjectile : public QZRoleBullet {
 public:
  bool init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) override;
  void launch(Point start = kNoPlace) override;

  // Where a curve leads, towards its destination; unset = as its record says
  QZ_PROPERTY(Point, getBezierControlPoint1, setBezierControlPoint1, kNoPlace);
  QZ_PROPERTY(Point, getBezierControlPoint2, setBezierControlPoint2, kNoPlace);
  // Whom it goes on to when it bounces, as the field's detection counts them. Finding nobody it may fly around its last
  // target for so many seconds.
  QZ_PROPERTY(int, getScanCondition, setScanCondition);
  QZ_PROPERTY(int, getSeekCondition, setSeekCondition);
  QZ_PROPERTY(bool, getIsBouncingItself, setIsBouncingItself);
  QZ_PROPERTY(float, getBouncingItselfDuration, setBouncingItselfDuration);

 protected:
  virtual void launch_impl();
  bool isTimeToHit(QZGameObj& target) override;
  void hitEnemy(QZGameObj& target) override;
  bool updateSensorBBSchedule_impl(float seconds) override;
  void traceNews(TRACE_NEWS news) override;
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
  float nearest_ = FLT_MAX;  // it was to the target it homes in on, squared
};

class QZMagicBulletProjectile : public QZRoleBulletProjectile {
 protected:
  std::string imgResPath_impl() const override { return magicWeaponSheet(); }
};
