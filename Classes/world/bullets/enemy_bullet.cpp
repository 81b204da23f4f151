/*
 * Makes the bullets of enemies and pets follow their launcher, limits their hits, and turns hits
 * into damage, buffs, healing or a pause of the target. A sensor tick refreshes the bullet's box
 * and tests for collisions. hasCollidedWith checks and counts the hits, then calls the virtual
 * hitTarget, where the subclasses add binding or the end of tracing. Melee hits and projectiles
 * have launches of their own, which can wait for a delay. The delegate is told about the end of
 * the bullet and is dropped at that moment.
 */
#include "Classes/world/bullets/enemy_bullet.h"

#include "Classes/world/objects/game_obj.h"
#include "Classes/world/objects/movable_spr.h"
#include "engine/core/log.h"
#include "engine/motion/actions.h"

void QZEnemyBullet::cleanup() {
  // Gives the launcher its own body box back, because updateSensorBBSchedule_impl replaces it with
  // the bullet's box while the bullet acts as the body.
  if (QZMovableObj* body = getLauncher(); body && bulletCapabilityTest(IS_LAUNCHERS_BODY))
    body->setLocalBB(body->getBodyRect());
  QZBulletObj::cleanup();
  setEnemyBulletDelegate(nullptr);
}

void QZEnemyBullet::launch(Point start) {
  QZBulletObj::launch(start);
  startEffects();
}

void QZEnemyBullet::objectDidEnterMap() {
  // Without this value, the first follow tick would compare with the initial -1 and could mirror a
  // bullet whose launcher has not turned.
  if (const QZGameObj* fighter = getFighter()) launcherLooks_ = fighter->getOrientation();
}

/// Follows the launcher and turns with it. The bullet vanishes when its launcher falls asleep.
void QZEnemyBullet::launcherFollowSchedule(float seconds) {
  QZBulletObj::launcherFollowSchedule(seconds);
  const Ref<QZGameObj> fighter = getFighter();
  if (!fighter) return;
  if (fighter->getSleep()) return vanish();
  const int before = std::exchange(launcherLooks_, fighter->getOrientation());
  if (before == launcherLooks_) return;
  QZMovableObj::setScaleX(-getScaleX());
  // Mirrors the place at the launcher's x: with the launcher at 100, a bullet at 130 moves to 2 *
  // 100 - 130 = 70.
  setPosition({2 * fighter->getPosition().x - position_.x, position_.y});
}

void QZEnemyBullet::startEffects() {
  enum FirstDelay : unsigned short { OF_SIPHON = 4, OF_DRAG = 5 };
  if (getState() == VANISHED) return;
  if (bulletData()->rotationAngle != 0) scheduleObjSelector(&QZEnemyBullet::rotateSchedule, kMoveInterval);
  if (bulletCapabilityTest(DRAGS_BACK))
    getScheduler()->schedule(this, &QZEnemyBullet::dragBackSchedule, pulses(DRAGS_BACK, OF_DRAG));
  if (bulletCapabilityTest(SIPHONS_MANA))
    getScheduler()->schedule(this, &QZEnemyBullet::siphonManaSchedule, pulses(SIPHONS_MANA, OF_SIPHON));
}

// Calls the delegate before the base changes the state, so the callback still sees the old one. If
// the callback ends the bullet itself, the nested call finds no delegate and goes straight to the
// base.
void QZEnemyBullet::setState(int state) {
  if (QZEnemyBulletDelegate* delegate = getEnemyBulletDelegate(); delegate && state == VANISHED) {
    setEnemyBulletDelegate(nullptr);  // the listener may end the bullet, too, but is only called once
    delegate->bulletVinished(this);
  }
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
  // The inverse transform brings the bullet's box into the coordinates of the launcher's sprite:
  // if the sprite is only shifted by (100, 50), a box at (130, 60) becomes one at (30, 10).
  if (body && bulletCapabilityTest(IS_LAUNCHERS_BODY))
    getLauncher()->setLocalBB(body->getTransform().inverse()(getAABB()));
  handleCollision();
  return true;
}

// Adds up the hits on all targets: with a maximum of 3, two hits on one target and one on another
// use the bullet up. With the property off there is no common limit; with it on, a maximum of 0
// allows no hit.
bool QZEnemyBullet::isUsedUp() const {
  if (!getMaxBatchHurtCountEffective()) return false;
  int hits = 0;
  for (const auto& hit : getCollidedTargets()) hits += hit.hitCount;
  return hits >= bulletData()->maxBatchHurtCount;
}

bool QZEnemyBullet::hasCollidedWith(QZGameObj& target) {
  TargetHitCondition_& hit = hitsOf(target);
  if (isHitLimitReached(hit)) return false;
  // The last allowed hit does not end the bullet. It vanishes at the next contact with a target
  // whose own limit is not reached yet.
  if (isUsedUp()) {
    if (getVanishBatchHurtCountEffect()) vanish();
    return false;
  }
  ++hit.hitCount;
  hitTarget(target);
  return true;
}

void QZEnemyBullet::hitTarget(QZGameObj& target) {
  const bool hit = damageAndPush(target);
  hasHit_ |= hit || getIsDodgeTimesCountIntoMaxHitCount();
  if (!hit) return;
  castBuffs(target);
  if (QZEnemyBulletDelegate* delegate = getEnemyBulletDelegate()) delegate->bulletHitTarget(this, &target);
}

/// Applies the bullet's buffs. With some abilities the first one is applied by chance, and without a launcher.
void QZEnemyBullet::castBuffs(QZGameObj& target) {
  struct Chance {
    ABILITY ability;
    unsigned short factor;
  };
  // The number is the index of the factor that holds the chance. An ability sets `certain` to 1
  // even if its roll fails, so the first buff is left out of the loop at the end: with buffs {7,
  // 8} and CHANCE_BUFF, 7 depends on factor 1, and 8 is cast anyway. Each ability that is present
  // rolls separately.
  static constexpr Chance kChances[] = {{CHANCE_BUFF_TOO, 0}, {CHANCE_BUFF, 1}, {CHANCE_BUFF_BY_DAMAGE, 0}};
  const std::vector<unsigned>& buffs = bulletData()->buffIDList;
  size_t certain = 0;
  for (const auto& [ability, factor] : kChances) {
    if (buffs.empty() || !bulletCapabilityTest(ability)) continue;
    certain = 1;
    const bool grows = ability == CHANCE_BUFF_BY_DAMAGE && getBulletFactorByType(ability, 1) == 1;
    if (happens(getBulletFactorByType(ability, factor)))
      castBuff(buffs.front(), target, nullptr, grows ? getSumDamage() : 1);
  }
  for (size_t i = certain; i < buffs.size(); ++i) castBuff(buffs[i], target, getFighter());
}

/// Takes all of the target's MP, and applies a buff. Its effect is multiplied by the MP taken.
void QZEnemyBullet::siphonManaSchedule(float) {
  if (!canReachTarget()) return;
  const std::vector<unsigned>& buffs = bulletData()->buffIDList;
  const Ref<QZGameObj> target(getTarget());
  // Read before the buff is cast, so that the buff and the deduction use the same number: 40 MP
  // give a factor of 40 and a loss of 40.
  const float mana = target->getMP();
  if (mana <= 0) return;
  if (!buffs.empty()) castBuff(buffs.front(), *target, nullptr, mana);
  target->increaseMP(-mana, true);
}

float QZEnemyBullet::wound(QZGameObj& target, float damage, bool) {
  const float taken = QZBulletObj::wound(target, damage, false);  // critical hits of enemies look like others
  if (taken > 0 && bulletCapabilityTest(SUCKS_BLOOD) && happens(getBulletFactorByType(SUCKS_BLOOD, 1)))
    healLauncher(taken * getBulletFactorByType(SUCKS_BLOOD, 0, 0));
  return taken;
}

/// Returns the picture's path. Bullets of pets and enemies are in the folders of their kinds, shared ones in
/// pet_common.
std::string QZEnemyBullet::imgResPath_impl() const {
  // The kind is the number without its last three digits: 210305 gives pet/pet_210/bullet and
  // pet_210_bul_210305. The shared range lies above kFirstEnemies, so without its own test these
  // pictures would be looked for among the enemies.
  constexpr unsigned kFirstPets = 210000, kFirstEnemies = 300000, kOfAllPets = 507500, kLastOfAllPets = 507506;
  const unsigned id = getResourceId();
  const std::string number = std::to_string(id), own = std::to_string(id / 1000);
  if (id >= kOfAllPets && id <= kLastOfAllPets) return sheetIn("pet/pet_common", "pet_bul_" + number);
  if (id >= kFirstPets && id < kFirstEnemies)
    return sheetIn("pet/pet_" + own + "/bullet", "pet_" + own + "_bul_" + number);
  return sheetIn("enemies/enemy_" + own + "/bullet", "enemy_" + own + "_bul_" + number);
}

// --- Melee hits

void QZEnemyBulletClose::cleanup() {
  // Empties the list before the loop, so that a second cleanup releases nobody again. A target
  // that was bound twice is in it twice.
  for (const auto& target : std::exchange(bound_, {})) target->endPause();
  QZEnemyBullet::cleanup();
}

void QZEnemyBulletClose::launch(Point start) {
  const float delay = getWholeDelay();
  awake();
  enterMap(start);
  playLaunchEffects(delay);
  if (delay <= 0) return strikeSchedule(0);
  setVisible(false);
  setCollisionEnabled(false);
  addThisBulletToPool();
  scheduleObjSelectorOnce(&QZEnemyBulletClose::strikeSchedule, delay);
}

void QZEnemyBulletClose::strikeSchedule(float) {
  // Undoes the hiding done in launch, and only if there was a delay. The delay must therefore not
  // change in between.
  if (getWholeDelay() > 0) setVisible(true), setCollisionEnabled(!bulletCapabilityTest(TOUCHES_NOBODY));
  enterFight();
  startEffects();
  // Runs even if nobody gets bound, because animationFinishedPlaying leaves the end of binding
  // bullets to this timer.
  if (getState() != VANISHED && bulletCapabilityTest(BINDS))
    scheduleObjSelectorOnce(&QZEnemyBulletClose::bindingTimer, getBulletFactorByType(BINDS, 1));
}

void QZEnemyBulletClose::hitTarget(QZGameObj& target) {
  QZEnemyBullet::hitTarget(target);
  // The base call can end the bullet or kill the target. Binding after that could pause a target
  // that no cleanup releases any more. The roll comes last, so only bindable targets need one.
  if (getState() == VANISHED || target.isDead() || !bulletCapabilityTest(BINDS) || !target.isBindable() ||
      !happens(getBulletFactorByType(BINDS, 0)))
    return;
  const float seconds = getBulletFactorByType(BINDS, 1);
  target.pauseForDuration(seconds);
  bound_.emplace_back(&target);
  scheduleObjSelectorOnce(&QZEnemyBulletClose::bindingTimer, seconds);
}

void QZEnemyBulletClose::animationFinishedPlaying(QZAnimation* animation) {
  const bool hasBoxesLeft = animation && bulletData()->boudingCount;
  if (getState() == IDLE) return;  // ignores the animation before the launch
  if (!hasBoxesLeft && !bulletCapabilityTest(BINDS)) vanish();
}

void QZEnemyBulletClose::launcherFollowSchedule(float seconds) {
  QZEnemyBullet::launcherFollowSchedule(seconds);
  if (const QZGameObj* fighter = getFighter(); fighter && fighter->isDead()) vanish();
}

// --- Projectiles

void QZEnemyBulletProjectile::launch(Point start) {
  const float delay = getWholeDelay();
  const Point own = turned(getPredefinedVelocity(), getLaunchAngle());
  awake();
  enterMap(start);
  playLaunchEffects(delay);
  switchAnimation(0, true, bulletData()->aniPreDelay);
  addThisBulletToPool();
  // Unlike a melee hit, a projectile starts its effects before the delay is over, so it can
  // already rotate or pull while it waits.
  startEffects();
  setPaceLength(own.length());
  if (getLaunchAngle() != 0) rotateAlongDirection(scaled(own));
  if (!bulletCapabilityTest(TRACKS)) velocity_ = scaled(own);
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
  if (getTarget() && bulletCapabilityTest(TRACKS)) {
    startTraceTarget(getTarget());
    scheduleObjSelectorOnce(&QZEnemyBulletProjectile::stopMovingSchedule, data.movingDuration);
  } else {
    flyOn(data.movingDuration);
  }
  if (bulletCapabilityTest(BOOMERANG)) {
    flyAsBoomerang();
  } else {
    const float lifetime = data.movingDuration + data.extraLifecycle;
    if (lifetime == 0)
      logOnce("bullet " + std::to_string(data.id) + " vanishes at once: it needs movingDuration or extraLifecycle");
    scheduleObjSelectorOnce(&QZEnemyBulletProjectile::vanishSchedule, lifetime);
  }
  if (bulletCapabilityTest(FLIES_BY_ACTIONS)) runCustomizeActions(getStopSyncPosWhenCustomizeActionDone());
  // Without this check, a bullet that has already ended would be set back to LAUNCHED.
  if (getState() == VANISHED) return;
  setCollisionEnabled(!bulletCapabilityTest(TOUCHES_NOBODY));
  setState(LAUNCHED);
}

void QZEnemyBulletProjectile::runCustomizeActions(bool notifyWhenDone) {
  if (actions_.empty()) return;
  std::vector<Action*> steps(actions_.begin(), actions_.end());
  if (notifyWhenDone) steps.push_back(act::call({this, &QZEnemyBulletProjectile::_customizeActionsDone}));
  runTrack(act::sequence(steps));
  // `steps` only holds plain pointers, so the list must keep the actions until the sequence runs.
  // A second call then finds nothing to run.
  actions_.clear();
}

void QZEnemyBulletProjectile::updatePositionSchedule(float seconds) {
  QZEnemyBullet::updatePositionSchedule(seconds);
  testTerraTestIfNeccessary(position_);
  if (QZEnemyBulletDelegate* delegate = getEnemyBulletDelegate()) delegate->updateLauncherPostionByBullet(this);
}

void QZEnemyBulletProjectile::hitTarget(QZGameObj& target) {
  QZEnemyBullet::hitTarget(target);
  if (hasHit()) stopTracing();
}

Point QZEnemyBulletProjectile::placeToHit(const QZGameObj& target) const {
  constexpr Point kAboveFeet{0, 20};
  return target.getPosition() + kAboveFeet;
}

void QZEnemyBulletProjectile::onTraceEvent(TRACE_EVENT news) {
  QZEnemyBulletDelegate* delegate = getEnemyBulletDelegate();
  if (!delegate) return;
  if (news == TRACE_REACHED) delegate->bulletTracingReachDestination(this);
  if (news == TRACE_LOST) delegate->bulletTracingTargetWasDead(this);
  if (news == TRACE_OVER) delegate->bulletTraceStopped(this);
}
