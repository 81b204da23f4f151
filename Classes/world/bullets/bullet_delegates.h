#pragma once
#include "Classes/lib/game.h"
#include "engine/core/geometry.h"

class QZBulletObj;
class QZEnemyBullet;
class QZGameObj;
class QZRoleBullet;

/// A listener for the flight of a bullet.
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

/// A listener for a bullet of a hero or a magic weapon.
class QZRoleBulletDelegate : public virtual Watchable {
 public:
  virtual void collisionDurationEnd(QZRoleBullet*) {}
  /// Called after each hit test, even if the bullet touched no target. Only for bullets with REPORTS_ALL_TESTS.
  /// `hitTargetCount`: the number of targets that it has hit so far.
  virtual void collisionEventTriggerd(QZRoleBullet*, unsigned /*hitTargetCount*/) {}
  virtual void bulletHitTarget(QZRoleBullet*, QZGameObj* /*target*/) {}
  virtual void bezierBulletReachDestination(QZRoleBullet*) {}
};

/// A listener for a bullet of an enemy or a pet.
class QZEnemyBulletDelegate : public virtual Watchable {
 public:
  virtual void bulletVinished(QZEnemyBullet*) {}
  virtual void updateLauncherPostionByBullet(QZEnemyBullet*) {}
  virtual void bulletTraceStopped(QZEnemyBullet*) {}
  virtual void bulletHitTarget(QZEnemyBullet*, QZGameObj* /*target*/) {}
  virtual void bulletTracingTargetWasDead(QZEnemyBullet*) {}
  virtual void bulletTracingReachDestination(QZEnemyBullet*) {}
};
