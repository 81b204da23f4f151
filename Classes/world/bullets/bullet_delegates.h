#pragma once
#include "Classes/lib/game.h"
#include "engine/core/geometry.h"

class QZBulletObj;
class QZEnemyBullet;
class QZGameObj;
class QZRoleBullet;

/// A listener: it hears how a bullet flies.
class QZBulletDelegate : public virtual Watchable {
 public:
  virtual void bulletCenterHitTerra(QZBulletObj*) {}
  virtual void bulletBottomCenterHitTerra(QZBulletObj*) {}
  virtual void bulletReachDestination(QZBulletObj*) {}
  virtual void bulletFollowingLauncher(QZBulletObj*, Point& /*position, may be changed*/) {}
  virtual void targetHasBeenDragedToDestination(QZBulletObj*, QZGameObj* /*target*/) {}
  virtual void bulletCenterHitEdge(QZBulletObj*) {}
  virtual void bulletBorderHitEdge(QZBulletObj*) {}
};

/// A listener to what a bullet of the player's side does.
class QZRoleBulletDelegate : public virtual Watchable {
 public:
  virtual void collisionDurationEnd(QZRoleBullet*) {}
  /// After each look around, also when nobody was hit.
  virtual void collisionEventTriggerd(QZRoleBullet*, unsigned /*hitTargetCount*/) {}
  virtual void bulletHitTarget(QZRoleBullet*, QZGameObj* /*target*/) {}
  virtual void bezierBulletReachDestination(QZRoleBullet*) {}
};

/// A listener to what a bullet of an enemy or a pet does.
class QZEnemyBulletDelegate : public virtual Watchable {
 public:
  virtual void bulletVinished(QZEnemyBullet*) {}
  virtual void updateLauncherPostionByBullet(QZEnemyBullet*) {}
  virtual void bulletTraceStopped(QZEnemyBullet*) {}
  virtual void bulletHitTarget(QZEnemyBullet*, QZGameObj* /*target*/) {}
  virtual void bulletTracingTargetWasDead(QZEnemyBullet*) {}
  virtual void bulletTracingReachDestination(QZEnemyBullet*) {}
};
