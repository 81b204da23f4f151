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
  virtual void hitEnemy(QZGameObj& target);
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

/// One that flies.
class QZRoleBulletProjectile : public QZRoleBullet {
 public:
  bool init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) override;
  void launch(Point start = kNoPlace) override;

  QZ_PROPERTY(float, getLaunchDelay, setLaunchDelay);  ///< added to its record's
  QZ_PROPERTY(float, getLaunchAngle, setLaunchAngle);  ///< degrees
  QZ_PROPERTY(Point, getPredefinedVelocity, setPredefinedVelocity);

 protected:
  void launch_impl();

 private:
  void delayLauchSchedule(float);

  Point start_ = kNoPlace;
};

class QZMagicBulletProjectile : public QZRoleBulletProjectile {
 protected:
  std::string imgResPath_impl() const override { return magicWeaponSheet(); }
};
