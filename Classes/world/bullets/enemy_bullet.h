#pragma once
#include "Classes/world/bullets/bullet_obj.h"

/// A bullet of an enemy or a pet. Until it vanishes, it can hit each target `maxHurtCount` times.
class QZEnemyBullet : public QZBulletObj {
 public:
  void cleanup() override;
  void launch(Point start = kNoPlace) override;
  void setState(int state) override;
  bool hasCollidedWith(QZGameObj& target) override;
  /// Rotates the picture forever, by `degrees` in `seconds`.
  void runRotateAction(float seconds, float degrees);

  QZ_PROPERTY(Weak<QZEnemyBulletDelegate>, getEnemyBulletDelegate, setEnemyBulletDelegate);
  // The first property limits the total number of hits to the record's `maxBatchHurtCount`. With the second one, the
  // bullet vanishes after that.
  QZ_PROPERTY(bool, getMaxBatchHurtCountEffective, setMaxBatchHurtCountEffective);
  QZ_PROPERTY(bool, getVanishBatchHurtCountEffect, setVanishBatchHurtCountEffect, true);
  QZ_PROPERTY(bool, getIsDodgeTimesCountIntoMaxHitCount, setIsDodgeTimesCountIntoMaxHitCount);

 protected:
  float getWholeDelay() const { return bulletData()->launchDelay + getLaunchDelay(); }
  void startEffects();
  void launcherFollowSchedule(float seconds) override;
  void objectDidEnterMap() override;
  virtual void hitTarget(QZGameObj& target);
  bool updateSensorBBSchedule_impl(float seconds) override;
  float wound(QZGameObj& target, float damage, bool critical) override;
  std::string imgResPath_impl() const override;
  bool hasHit() const { return hasHit_; }

 private:
  bool isUsedUp() const;
  void castBuffs(QZGameObj& target);
  void siphonManaSchedule(float);
  void rotateSchedule(float);

  bool hasHit_ = false;
  int launcherLooks_ = -1;  // the launcher's last orientation
};

/// A melee hit. It ends with its animation. If it follows its launcher, it also ends with that. Some of these bullets
/// bind their targets, which then can't move until the bullet ends.
class QZEnemyBulletClose : public QZEnemyBullet {
 public:
  void cleanup() override;
  void launch(Point start = kNoPlace) override;
  void animationFinishedPlaying(QZAnimation* animation) override;

 protected:
  void hitTarget(QZGameObj& target) override;
  void launcherFollowSchedule(float seconds) override;

 private:
  void strikeSchedule(float);
  void bindingTimer(float) { vanish(); }

  std::vector<Ref<QZGameObj>> bound_;
};

/// A projectile. It flies straight, follows its target, returns like a boomerang, or runs actions.
class QZEnemyBulletProjectile : public QZEnemyBullet {
 public:
  void launch(Point start = kNoPlace) override;
  void addCustomizeAction(Action* action) { actions_.emplace_back(action); }
  /// Runs the added actions one after the other. `notifyWhenDone`: afterwards, the bullet's position no longer depends
  /// on them.
  void runCustomizeActions(bool notifyWhenDone);

  QZ_PROPERTY(bool, getStopSyncPosWhenCustomizeActionDone, setStopSyncPosWhenCustomizeActionDone);

 protected:
  virtual void launch_impl();
  void hitTarget(QZGameObj& target) override;
  void updatePositionSchedule(float seconds) override;
  void onTraceEvent(TRACE_EVENT news) override;
  Point placeToHit(const QZGameObj& target) const override;

 private:
  void delayLauchSchedule(float);
  void stopMovingSchedule(float) { setVelocity({}), stopMoving(); }
  void vanishSchedule(float) { vanish(); }
  void _customizeActionsDone() { updatePositionSchedule(0), stopTrack(); }  // moves to the last point first

  std::vector<Ref<Action>> actions_;
};
