/*
 * Flies the projectiles of heroes and magic weapons along straight lines, curves or boomerang
 * paths, or from target to target. After an optional delay, launch_impl runs the base launch first
 * and then replaces its flight as the abilities demand. A bouncing bullet homes in on its target,
 * and isTimeToHit holds the hit back until the bullet is close enough. hitEnemy marks the tick,
 * and the sensor tick then calls bouncing, which picks the next target, circles around the last
 * one or ends the bullet.
 */
#include "Classes/lib/random.h"
#include "Classes/world/bullets/role_bullet.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/objects/game_obj.h"
#include "engine/motion/actions.h"

namespace {
constexpr float kHomingInterval = .05f;
// Unlike happens, this also works in an online duel, so bouncing sets a fixed seed there.
bool coin(float chance) { return qzChance() < chance; }
}  // namespace

bool QZRoleBulletProjectile::init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) {
  if (!QZRoleBullet::init(data, scheduler, actionManager)) return false;
  setLaunchAngle(bulletData()->rotationAngle);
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
  // The launcher may have died during the delay. A launch without a delay skips this test.
  QZGameObj::isFightable(getFighter()) ? launch_impl() : vanish();
}

void QZRoleBulletProjectile::launch_impl() {
  QZRoleBullet::launch(start_);
  if (getState() == VANISHED) return;
  const QZBulletData& data = *bulletData();
  if (getTarget() && bulletCapabilityTest(TRACKS)) startTraceTarget(getTarget());

  const bool followsTrack = bulletCapabilityTest(CURVES | BOUNCES | BOOMERANG);
  const bool isTurned = getLaunchAngle() != 0 && data.movingDuration > 0;
  if (followsTrack || isTurned) {
    // The base launch has set a velocity for the unturned direction. A turned straight flight
    // calculates it anew, and its duration can't be 0 here, because isTurned requires more than
    // that.
    const Point own = followsTrack ? getPredefinedVelocity() : data.movingVec / nominalFrames(data.movingDuration);
    setVelocity(scaled(turned(own, getLaunchAngle())));
  }
  if (isTurned) {
    setAutoRotation(true);
    if (!bulletCapabilityTest(CURVES)) flyOn(data.movingDuration);
  }
  setPaceLength(velocity_.getLength());
  if (bulletCapabilityTest(CURVES)) flyCurve();
  if (bulletCapabilityTest(BOUNCES) && getTarget()) homeIn();
  if (bulletCapabilityTest(BOOMERANG)) flyAsBoomerang();
}

bool QZRoleBulletProjectile::isTargetAlive() const { return QZGameObj::isFightable(getTarget()); }

void QZRoleBulletProjectile::onTraceEvent(TRACE_EVENT news) {
  if (news == TRACE_LOST) setTarget(nullptr);
}

// --- Curves

Point QZRoleBulletProjectile::getNextPositionForStreak() const {
  constexpr float kAhead = 1.5f;
  return bulletCapabilityTest(CURVES) ? getPosition() + velocity_ * kAhead : getPosition();
}

void QZRoleBulletProjectile::flyCurve() {
  constexpr float kHeight = 150, kGently = 1.5f;
  const float speed = velocity_.getLength(), height = getBulletFactorByType(CURVES, 0, kHeight);
  if (speed == 0 || !hasDestination()) return vanish();
  Point first = getBezierControlPoint1(), second = getBezierControlPoint2();
  if (first == kNoPlace) first = position_ + velocity_.normalize() * height;
  if (second == kNoPlace) second = destination_;
  // Estimates the length as the way to the first control point plus the straight line from there.
  // With 150 + 450 units, 10 units per frame and 60 frames per second, this gives 600 / 10 / 60 =
  // 1 second.
  const float seconds = (height + first.distance(destination_)) / speed / nominalFrames(1);
  stopMoving();
  velocity_ = {};
  runMotion(act::bezierTo(seconds, first, second, destination_)->ease(ease::in(kGently)));
  scheduleObjSelector(&QZRoleBulletProjectile::berzierTrackSchedule, kMoveInterval);
}

void QZRoleBulletProjectile::berzierTrackSchedule(float seconds) {
  constexpr float kNearSquared = 16;  // the bullet leaves its curve this many frames before the destination; squared
  const auto endTrack = [this] {
    unscheduleObjSelector(&QZRoleBulletProjectile::berzierTrackSchedule);
    stopMotion();
  };
  setMovingElapse(getMovingElapse() + seconds);
  if (getMovingElapse() >= bulletData()->movingDuration) {
    endTrack();
    if (!bulletCapabilityTest(OUTLIVES_FLIGHT)) vanish();
    return;
  }
  const Point next = getMotionNode()->getPosition(), now = (next - position_) / nominalFrames(seconds);
  // The zero velocity left by flyCurve makes the first tick take `now`. Later, with a velocity of
  // (4, 0), a step of (3, 1) is shorter and points forwards, so the speed stays 4.
  if (now.dot(velocity_) <= 0 || now.length() > velocity_.getLength()) velocity_ = now;  // the bullet never slows down
  const Point left = destination_ - next;
  setPosition(next);
  rotateAlongDirection(now);
  const float speed = velocity_.getLength();
  // With the default, the square root is 4 frames: at 10 units per frame the bullet leaves the
  // curve 40 units before the destination and flies on straight.
  if (left.length() > speed * std::sqrt(getBulletFactorByType(CURVES, 1, kNearSquared))) return;
  endTrack();
  if (left != Point{}) setVelocity(left.normalized() * speed);
  flyOn();
  if (QZRoleBulletDelegate* delegate = getRoleBulletDelegate()) delegate->bezierBulletReachDestination(this);
}

// --- Bouncing from target to target

void QZRoleBulletProjectile::homeIn() {
  // Needs a target, which both callers check before.
  setAutoRotation(true);
  startTraceTarget(getTarget());
  scheduleObjSelector(&QZRoleBulletProjectile::traceSchedule, kHomingInterval);
  flyTo(getTarget()->getObjCenter());
}

/// Returns whether the bullet may hit now. A bouncing bullet only hits its target, at the nearest point of its path.
bool QZRoleBulletProjectile::isTimeToHit(QZGameObj& target) {
  if (!bulletCapabilityTest(BOUNCES)) return true;
  if (&target != getTarget()) return false;
  constexpr float kThere = 100;
  const Point way = target.getObjCenter() - position_;
  const float distance = way.dot(way);
  const bool comesNearer = distance < nearest_;
  nearest_ = distance;
  // Compares squared distances, so kThere means 10 units. Distances of 400, 250 and 300 hit at the
  // third test, when the bullet moves away again; 90 hits at once. The reset to FLT_MAX lets the
  // next approach start afresh.
  if (comesNearer && distance > kThere) return false;
  nearest_ = FLT_MAX;
  return true;
}

void QZRoleBulletProjectile::hitEnemy(QZGameObj& target) {
  hitThisTick_ |= !bulletCapabilityTest(HARMLESS) || bulletCapabilityTest(BOUNCES);
  QZRoleBullet::hitEnemy(target);
}

bool QZRoleBulletProjectile::updateSensorBBSchedule_impl(float seconds) {
  const QZBulletData& data = *bulletData();
  // The limit counts ticks with a hit, not targets: three enemies struck in the same tick count
  // once. If both values are 0, there is no limit.
  const int limit = data.maxBatchHurtCount ? data.maxBatchHurtCount : data.maxHurtCount;
  hitThisTick_ = false;
  if (!QZRoleBullet::updateSensorBBSchedule_impl(seconds) || getState() == VANISHED) return false;
  hitTicks_ += hitThisTick_;
  if (isCollisionEnabled() && limit > 0 && hitTicks_ >= limit) {
    setCollisionEnabled(false);
    if (bulletCapabilityTest(ENDS_WITH_COLLISION)) return false;
  }
  // Bounces only after the base has finished its collision test, so the target does not change
  // during it.
  if (hitThisTick_ && bulletCapabilityTest(BOUNCES)) bouncing();
  if (getState() == VANISHED || getLegs() == 0 || !getLauncher()->collideWith(*this, true)) return true;
  stopTrack();  // the launcher has caught its boomerang
  setCollisionElapse(kForever);
  return false;
}

QZGameObj* QZRoleBulletProjectile::nextTarget() const {
  using Field = QZGameFieldDetectionDelegate;
  constexpr int kScan = (Field::FOES_ALIVE << Field::SCAN_SHIFT) + 0x10;
  constexpr float kBeside = 32;
  QZGameSceneProtocol* fight = QZGameSceneProtocol::running();
  if (!fight) return nullptr;
  const Field::Targets last{getTarget()};
  const Size reach{getBulletFactorByType(BOUNCES, 1, 0), getBulletFactorByType(BOUNCES, 2, 0)};
  const bool right = coin(.5f);
  // Looks first on one random side, then in the whole area. With the bullet at x 500 and a reach
  // of 400, the right side covers 532 to 732 and the left one 268 to 468; the nearest target must
  // then lie between 300 and 700.
  const float left = right ? position_.x + kBeside : position_.x - kBeside - reach.width / 2;
  const Rect side(left, position_.y - reach.height / 2, reach.width / 2, reach.height);
  const int scan = (getScanCondition() ? getScanCondition() : kScan) | (right ? 1 : Field::FROM_RIGHT);
  if (QZGameObj* next = fight->scanTargets(side, scan, &last)) return next;
  const int seek = getSeekCondition() ? getSeekCondition() : static_cast<int>(Field::FOES_ALIVE);
  QZGameObj* next = fight->seekNearestTarget(position_, seek, &last);
  const Rect around(position_.x - reach.width / 2, position_.y - reach.height / 2, reach.width, reach.height);
  return next && around.contains(next->getObjCenter()) ? next : nullptr;
}

void QZRoleBulletProjectile::bouncing() {
  constexpr long kSeed = 1000;  // the same on all devices
  stopTrack();
  // Tested before counting: with a value of 3 the bullet bounces three times and vanishes after
  // its fourth hit. Circling around a target counts as a bounce, too.
  if (bounces_ >= countOf(BOUNCES, 0)) return vanish();
  // Must come before nextTarget and flyAround, which both draw random numbers.
  if (isOnlinePK()) srand48(kSeed);
  ++bounces_;
  if (QZGameObj* next = nextTarget()) {
    const float before = velocity_.x;
    setTarget(next);
    flyTo(next->getObjCenter());
    if (velocity_.x * before < 0) QZMovableObj::setScaleX(-getScaleX());
  } else if (getIsBouncingItself() && isTargetAlive() && getBouncingItselfDuration() > 0) {
    flyAround();
  } else {
    vanish();
  }
}

void QZRoleBulletProjectile::flyAround() {
  const float side = coin(.49f) ? 1 : -1, rise = coin(.49f) ? 30 : -30;
  std::vector<Point> way{{}};
  const auto go = [&](Point further) { way.push_back(way.back() + further); };
  // Each point is added to the last one, so the path crosses to the other side: steps of 60, -50
  // and -50 lead to x 60, 10 and -40. The braces also fix the order of the random draws from left
  // to right.
  go({side * qzBetween(40, 90), qzBetween(0, 20) + rise});
  go({-side * qzBetween(30, 80), qzBetween(30, 50)});
  go({-side * qzBetween(30, 70), -qzBetween(30, 50)});
  runTrack(act::sequence({act::splineBy(getBouncingItselfDuration(), way, 0),
                          act::call({this, &QZRoleBulletProjectile::_cardinalSplineAcitonEnd})}));
}

void QZRoleBulletProjectile::_cardinalSplineAcitonEnd() {
  stopTrack();
  // Flies back to the same target for another hit, after which bouncing checks the limit again.
  isTargetAlive() ? homeIn() : vanish();
}
