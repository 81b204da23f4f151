/*
 * Gives the bullets of heroes and magic weapons a limited time to hit, pauses between hits on the
 * same target, and healing from damage. The launch sets the collision time, starts a straight
 * flight if the record has one, and enters the fight. Sensor ticks then use up that time, while
 * hits run through hasCollidedWith and hitEnemy. Whether the flight, the animation or the
 * collision time ends the bullet depends on its abilities.
 */
#include "Classes/world/bullets/role_bullet.h"

#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/objects/game_obj.h"

void QZRoleBullet::cleanup() {
  QZBulletObj::cleanup();
  setRoleBulletDelegate(nullptr);
}

void QZRoleBullet::launch(Point start) {
  const QZBulletData& data = *bulletData();
  awake();
  // Adds to the stored value, 0.5 + 1 = 1.5 seconds for example, so a second launch without a
  // reset would add the record's time again.
  setCollisionDuration(data.collisionDuration + getCollisionDuration());
  enterMap(start, getBulletOffset());
  // The duration must not be 0, because it becomes a divisor below. The velocity is a step per
  // frame: 600 units in 120 frames make 5.
  if (!bulletCapabilityTest(STANDS_STILL | CURVES | BOOMERANG) && data.movingDuration != 0) {
    const Point way = scaled(data.movingVec);
    setDestinationPosition(getPosition() + way);
    setVelocity(way / nominalFrames(data.movingDuration));
    startMoving();
  }
  playLaunchEffects();
  enterFight();
}

void QZRoleBullet::setState(int state) {
  const bool changes = state != getState();
  QZBulletObj::setState(state);
  if (!changes || state != COLLISION_OVER) return;
  QZRoleBulletDelegate* delegate = getRoleBulletDelegate();
  if (bulletCapabilityTest(OUTLIVES_FLIGHT)) delegate ? delegate->collisionDurationEnd(this) : vanish();
  if (bulletCapabilityTest(ENDS_WITH_COLLISION) && !bulletCapabilityTest(TOUCHES_NOBODY)) vanish();
}

void QZRoleBullet::movingSchedule(float seconds) {
  setMovingElapse(getMovingElapse() + seconds);
  // Time alone does not end a flight with a destination: the bullet keeps flying until it is
  // exactly there, so uneven frame times can't leave it short.
  if (getMovingElapse() >= bulletData()->movingDuration && (!hasDestination() || position_ == destination_)) {
    stopMoving();
    if (!bulletCapabilityTest(OUTLIVES_FLIGHT)) vanish();
  } else if (velocity_ != Point{} && hasDestination()) {
    fly(seconds);
  }
}

void QZRoleBullet::animationFinishedPlaying(QZAnimation* animation) {
  const QZBulletData& data = *bulletData();
  const bool flies = !bulletCapabilityTest(STANDS_STILL) && data.movingDuration != 0;
  const bool endedByOthers = bulletCapabilityTest(OUTLIVES_FLIGHT) && getRoleBulletDelegate();
  const bool hasBoxesLeft = animation && data.boudingCount;
  if (!flies && !endedByOthers && !hasBoxesLeft && bulletCapabilityTest(ENDS_WITH_COLLISION)) vanish();
}

// --- Hits

bool QZRoleBullet::updateSensorBBSchedule_impl(float seconds) {
  setCollisionElapse(getCollisionElapse() + seconds);
  // The tick that reaches the limit no longer tests for hits: with 1 second and ticks of 0.25,
  // there are three tests. A duration of 0 allows none.
  if (getCollisionElapse() >= getCollisionDuration()) return false;
  QZBulletObj::updateSensorBBSchedule_impl(seconds);
  QZRoleBulletDelegate* delegate = getRoleBulletDelegate();
  if (delegate && bulletCapabilityTest(REPORTS_ALL_TESTS))
    delegate->collisionEventTriggerd(this, static_cast<unsigned>(getCollidedTargets().size()));
  return true;
}

bool QZRoleBullet::hasCollidedWith(QZGameObj& target) {
  constexpr float kRounding = 1e-3f;  // tolerance for sums of frame times
  const QZBulletData& data = *bulletData();
  if (!isTimeToHit(target)) return false;
  TargetHitCondition_& hit = hitsOf(target);
  // Immunity is measured in collision time: after a hit at 0.2 with 0.5 seconds of immunity, the
  // next one is possible at 0.7, and the tolerance also accepts 0.6995.
  if (isHitLimitReached(hit) || getCollisionElapse() + kRounding < hit.immuneUntil) return false;
  ++hit.hitCount;
  hit.immuneUntil = getCollisionElapse() + data.hurtImmunityDuration;
  hitEnemy(target);
  // With an immunity time the result is false even though the hit was dealt.
  return data.hurtImmunityDuration <= 0;
}

void QZRoleBullet::hitEnemy(QZGameObj& target) {
  if (!damageAndPush(target)) return;
  for (const unsigned buff : bulletData()->buffIDList) castBuff(buff, target, getFighter());
  if (QZRoleBulletDelegate* delegate = getRoleBulletDelegate()) delegate->bulletHitTarget(this, &target);
}

/// Returns whether this is a duel between two devices. Both must get the same result, so nothing is random then.
bool QZRoleBullet::isOnlinePK() {
  const auto* fight = QZGameSceneProtocol::running();
  return fight && fight->isOnline();
}

// In an online duel no random number is drawn, and even a chance of 1 fails.
bool QZRoleBullet::happens(float chance) const { return !isOnlinePK() && QZBulletObj::happens(chance); }

float QZRoleBullet::wound(QZGameObj& target, float damage, bool critical) {
  if (QZBulletObj::wound(target, damage, critical) == 0) return 0;
  if (QZGameObj* fighter = getFighter()) fighter->increaseHyperEnergyFromDamage(damage);
  if (bulletCapabilityTest(SUCKS_BLOOD) && getBloodSuckingRate() > 0) healLauncher(damage * getBloodSuckingRate());
  // Only whole points are healed: 130 damage at a rate of 0.05 gives 6.5 and heals 6, while 10
  // damage gives 0.5 and heals nothing.
  if (const float blood = damage * getCriticalBloodSuckingRate(); critical && blood >= 1)
    healLauncher(std::floor(blood));
  return damage;
}

void QZRoleBulletClose::hitEnemy(QZGameObj& target) {
  // The limit is shared by all targets: with a value of 2, the third hit pulls nobody, whoever it
  // strikes.
  const bool enough = getDragBackTimeEffective() && static_cast<float>(drags_) >= getBulletFactorByType(DRAGS_BACK, 0);
  if (bulletCapabilityTest(DRAGS_BACK) && !enough) ++drags_, dragBack(target);
  QZRoleBullet::hitEnemy(target);
}

// --- Appearance

std::string QZRoleBullet::imgResPath_impl() const {
  const std::string role = "role_" + std::to_string(bulletData()->id / 1000);
  return sheetIn("roles/" + role + "/bullet", role + "_bul_" + std::to_string(getResourceId()));
}

std::string QZRoleBullet::magicWeaponSheet() const {
  return sheetIn("magic_weapons/bullet", "bul_" + std::to_string(getResourceId()));
}
