#include "Classes/world/bullets/role_bullet.h"
#include "Classes/world/objects/game_obj.h"

bool QZRoleBulletProjectile::init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) {
  if (!QZRoleBullet::init(data, scheduler, actionManager)) return false;
  setLaunchAngle(bulletData()->rotationAngle);
  setPredefinedVelocity(bulletData()->movingVec);
  return true;
}

void QZRoleBulletProjectile::launch(Point start) {
  start_ = start;
  const float delay = bulletData()->launchDelay + getLaunchDelay();
  if (delay <= 0) return launch_impl();
  addThisBulletToPool();
  scheduleObjSelectorOnce(&QZRoleBulletProjectile::delayLauchSchedule, delay);
}

void QZRoleBulletProjectile::delayLauchSchedule(float) {
  const QZGameObj* fighter = getFighter();
  fighter && !fighter->isDead() && !fighter->getSleep() ? launch_impl() : vanish();
}

void QZRoleBulletProjectile::launch_impl() {
  QZRoleBullet::launch(start_);
  if (getState() == VANISHED || getLaunchAngle() == 0) return;
  setAutoRotation(true);
  const float x = getScaleX(), y = getScaleY();
  setVelocity(scaled(turned({velocity_.x / x, velocity_.y / y}, getLaunchAngle())));
  flyOn(bulletData()->movingDuration);
}
