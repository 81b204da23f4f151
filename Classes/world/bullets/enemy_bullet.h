#pragma once
#include "Classes/world/bullets/bullet_obj.h"

/// A bullet of those whom the player fights, and of his pets. It hits until it vanishes.
class QZEnemyBullet : public QZBulletObj {
 public:
  void cleanup() override;
  void launch(Point start = kNoPlace) override;
  void setState(int state) override;
  bool hasCollidedWith(QZGameObj& target) override;
  /// Turns for ever, by so many degrees in that time.
  void runRotateAction(float seconds, float degrees);

  QZ_PROPERTY(Weak<QZEnemyBulletDelegate>, getEnemyBulletDelegate, setEnemyBulletDelegate);
  // All it hits count together; after as many as its record says it is used up, and perhaps vanishes.
  QZ_PROPERTY(bool, getMaxBatchHurtCountEffective, setMaxBatchHurtCountEffective);
  QZ_PROPERTY(bool, getVanishBatchHurtCountEffect, setVanishBatchHurtCountEffect, true);
  QZ_PROPERTY(bool, getIsDodgeTimesCountIntoMaxHitCount, setIsDodgeTimesCountIntoMaxHitCount);

 protected:
  virtual void hitTarget(QZGameObj& target);
  bool updateSensorBBSchedule_impl(float seconds) override;
  float wound(QZGameObj& target, float damage, bool critical) override;
  std::string imgResPath_impl() const override;
  bool hasHit() const { return hasHit_; }

 private:
  bool isUsedUp() const;
  void rotateSchedule(float);

  bool hasHit_ = false;
};

/// A blow. It ends with its animation, or with whoever strikes it; some hold their target until then.
class QZEnemyBulletClose : public QZEnemyBullet {
 public:
  void launch(Point start = kNoPlace) override;
  void animationFinishedPlaying(QZAnimation* animation) override;

 protected:
  void launcherFollowSchedule(float seconds) override;
};

/// One that flies.
class QZEnemyBulletProjectile : public QZEnemyBullet {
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
  void vanishSchedule(float) { vanish(); }
};
