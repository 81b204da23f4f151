#include "Classes/world/bullets/enemy_bullet.h"

#include "Classes/world/objects/game_obj.h"
#include "Classes/world/objects/movable_spr.h"
#include "engine/motion/actions.h"

void QZEnemyBullet::cleanup() {
  QZBulletObj::cleanup();
  setEnemyBulletDelegate(nullptr);
}

void QZEnemyBullet::launch(Point start) {
  QZBulletObj::launch(start);
  if (getState() != VANISHED && bulletData()->rotationAngle != 0)
    scheduleObjSelector(&QZEnemyBullet::rotateSchedule, kMoveInterval);
}

void QZEnemyBullet::setState(int state) {
  QZEnemyBulletDelegate* delegate = getEnemyBulletDelegate();
  if (state == VANISHED && state != getState() && delegate) delegate->bulletVinished(this);
  QZBulletObj::setState(state);
}

void QZEnemyBullet::rotateSchedule(float) { rotateLocally(bulletData()->rotationAngle); }

void QZEnemyBullet::runRotateAction(float seconds, float degrees) {
  if (Node* sprite = getSprite()) sprite->runAction(act::forever(act::rotateBy(seconds, degrees)));
}

// --- Hits

bool QZEnemyBullet::updateSensorBBSchedule_impl(float) {
  setLocalBB(currentBulletBounding());
  const QZMovableSpr* body = getLauncher() ? getLauncher()->getSprite() : nullptr;
  if (body && bulletCapabilityTest(IS_LAUNCHERS_BODY))
    getLauncher()->setLocalBB(body->getTransform().inverse()(getAABB()));
  handleCollision();
  return true;
}

bool QZEnemyBullet::isUsedUp() const {
  if (!getMaxBatchHurtCountEffective()) return false;
  int hits = 0;
  for (const auto& hit : getCollidedTargets()) hits += hit.hitCount;
  return hits >= bulletData()->maxBatchHurtCount;
}

bool QZEnemyBullet::hasCollidedWith(QZGameObj& target) {
  TargetHitCondition_& hit = hitsOf(target);
  if (isSpared(hit)) return false;
  if (isUsedUp()) {
    if (getVanishBatchHurtCountEffect()) vanish();
    return false;
  }
  ++hit.hitCount;
  hitTarget(target);
  return true;
}

void QZEnemyBullet::hitTarget(QZGameObj& target) {
  const bool hit = strike(target);
  hasHit_ |= hit || getIsDodgeTimesCountIntoMaxHitCount();
  if (!hit) return;
  for (const unsigned buff : bulletData()->buffIDList) castBuff(buff, target);
  if (QZEnemyBulletDelegate* delegate = getEnemyBulletDelegate()) delegate->bulletHitTarget(this, &target);
}

float QZEnemyBullet::wound(QZGameObj& target, float damage, bool) {
  const float taken = QZBulletObj::wound(target, damage, false);  // on this side nobody sees what is critical
  if (taken > 0 && bulletCapabilityTest(SUCKS_BLOOD) && happens(getBulletFactorByType(SUCKS_BLOOD, 1)))
    regainBlood(taken * getBulletFactorByType(SUCKS_BLOOD, 0, 0));
  return taken;
}

std::string QZEnemyBullet::imgResPath_impl() const {
  const std::string enemy = "enemy_" + std::to_string(getResourceId() / 1000);
  return sheetIn("enemies/" + enemy + "/bullet", enemy + "_bul_" + std::to_string(getResourceId()));
}

// --- Blows

void QZEnemyBulletClose::launch(Point start) { QZEnemyBullet::launch(start); }

void QZEnemyBulletClose::animationFinishedPlaying(QZAnimation* animation) {
  const bool hasBoxesLeft = animation && bulletData()->boudingCount;
  if (!hasBoxesLeft) vanish();
}

void QZEnemyBulletClose::launcherFollowSchedule(float seconds) {
  QZEnemyBullet::launcherFollowSchedule(seconds);
  if (const QZGameObj* fighter = getFighter(); fighter && fighter->isDead()) vanish();
}

// --- What flies

bool QZEnemyBulletProjectile::init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) {
  if (!QZEnemyBullet::init(data, scheduler, actionManager)) return false;
  setPredefinedVelocity(bulletData()->movingVec);
  return true;
}

void QZEnemyBulletProjectile::launch(Point start) {
  const float delay = bulletData()->launchDelay + getLaunchDelay();
  awake();
  enterMap(start);
  playLaunchEffects(delay);
  switchAnimation(0, true, bulletData()->aniPreDelay);
  if (getLaunchAngle() != 0) rotateAlongDirection(turned(getPredefinedVelocity(), getLaunchAngle()));
  setVelocity(scaled(turned(getPredefinedVelocity(), getLaunchAngle())));
  addThisBulletToPool();
  if (delay <= 0) return launch_impl();
  setCollisionEnabled(false);
  scheduleObjSelectorOnce(&QZEnemyBulletProjectile::delayLauchSchedule, delay);
}

void QZEnemyBulletProjectile::delayLauchSchedule(float) {
  setVisible(true);
  launch_impl();
}

void QZEnemyBulletProjectile::launch_impl() {
  const QZBulletData& data = *bulletData();
  flyOn(data.movingDuration);
  scheduleObjSelectorOnce(&QZEnemyBulletProjectile::vanishSchedule, data.movingDuration + data.extraLifecycle);
  setCollisionEnabled(!bulletCapabilityTest(TOUCHES_NOBODY));
  setState(LAUNCHED);
}
