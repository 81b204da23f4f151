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
  int launcherLooks_ = -1;  // as its orientation says
};

/// A blow. It ends with its animation, or with whoever strikes it. Some bind whom they hit: he can't move until then.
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

/// A projectile: it flies straight, after its target, out and back, or as somebody tells it.
class QZEnemyBulletProjectile : public QZEnemyBullet {
 public:
  void launch(Point start = kNoPlace) override;
  void addCustomizeAction(Action* action) { actions_.emplace_back(action); }
  /// One after the other. `notifyWhenDone`: then it stays where it is, whatever moves it otherwise.
  void runCustomizeActions(bool notifyWhenDone);

  QZ_PROPERTY(bool, getStopSyncPosWhenCustomizeActionDone, setStopSyncPosWhenCustomizeActionDone);

 protected:
  virtual void launch_impl();
  void hitTarget(QZGameObj& target) override;
  void updatePositionSchedule(float seconds) override;
  void traceNews(TRACE_NEWS news) override;
  Point placeToHit(const QZGameObj& target) const override;

 private:
  void delayLauchSchedule(float);
  void stopMovingSchedule(float) { setVelocity({}), stopMoving(); }
  void vanishSchedule(float) { vanish(); }
  void _customizeActionsDone() { updatePositionSchedule(0), stopTrack(); }  // with the last step

  std::vector<Ref<Action>> actions_;
};
