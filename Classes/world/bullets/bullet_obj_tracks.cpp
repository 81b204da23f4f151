/*
 * Steers bullets along paths that aren't a single straight flight. For boomerangs and other action
 * paths, an action moves the motion node, and `updatePositionSchedule` copies its place to the
 * bullet. Tracking instead keeps the normal flight and gives it a new destination at intervals.
 */
#include "Classes/world/bullets/bullet_obj.h"
#include "Classes/world/objects/game_obj.h"
#include "engine/motion/actions.h"

// Paths of bullets that don't fly straight.

void QZBulletObj::flyTo(Point place) {
  setDestinationPosition(place);
  approachDestination();
  startMoving();
}

// --- Paths defined by actions

void QZBulletObj::runTrack(Action* action) {
  // Ends the straight flight, which would otherwise move the bullet as well as the action.
  stopMoving();
  runMotion(action);
  scheduleObjSelector(&QZBulletObj::updatePositionSchedule, 0);
}

void QZBulletObj::stopTrack() {
  stopMotion();
  unscheduleObjSelector(&QZBulletObj::updatePositionSchedule);
}

void QZBulletObj::updatePositionSchedule(float) {
  const Point way = getMotionNode()->getPosition() - position_;
  if (way == Point{}) return;
  setPosition(position_ + way);
  if (getAutoRotation()) rotateAlongDirection(way);
}

void QZBulletObj::flyAsBoomerang() {
  constexpr float kWay = 240;
  const float speed = std::abs(velocity_.x);
  // Only horizontal speed counts, and it is a divisor below.
  if (speed == 0) return vanish();
  const QZGameObj* fighter = getFighter();
  const Rect region = fighter ? fighter->getLimitationRegion() : Rect{};
  const auto leg = [&](float way) {
    Point turn = position_ + Point{way, 0};
    if (region.size != Size{}) turn.x = std::clamp(turn.x, region.minX(), region.maxX());
    // From x = 100, a way of 240 limited to 250 at speed 300 takes 150 / 300 = 0.5 seconds each
    // way. The minimum keeps a leg without any room from taking no time.
    const float seconds = std::max(std::abs(turn.x - position_.x) / speed, kMoveInterval);
    const auto done = [&] { return act::call({this, &QZBulletObj::_updateBoomerangTimes}); };
    return act::sequence({act::moveTo(seconds, turn), done(), act::moveTo(seconds, position_), done()});
  };
  const float forward = fighter && fighter->getOrientation() == 1 ? 1 : -1;
  runTrack(act::forever(act::sequence({leg(forward * getBulletFactorByType(BOOMERANG, 1, kWay)),
                                       leg(-forward * getBulletFactorByType(BOOMERANG, 2, kWay))})));
}

void QZBulletObj::_updateBoomerangTimes() {
  // Two legs make one flight: with 2 flights, leg 3 gives 3 / 2 = 1 and goes on, leg 4 ends the
  // bullet.
  if (++legs_ / 2 >= countOf(BOOMERANG, 0)) vanish();
}

// --- Tracking a target

Point QZBulletObj::placeToHit(const QZGameObj& target) const { return target.getObjCenter(); }

void QZBulletObj::startTraceTarget(QZGameObj* target) {
  constexpr float kInterval = .1f;
  setTarget(target);
  traceTicks_ = countOf(TRACKS, 0);
  scheduleObjSelector(&QZBulletObj::traceSchedule, getBulletFactorByType(TRACKS, 1, kInterval));
}

void QZBulletObj::traceSchedule(float) {
  // With 3 turns, ticks 1 to 3 steer and tick 4 ends the schedule.
  if (traceTicks_-- <= 0) {
    unscheduleObjSelector(&QZBulletObj::traceSchedule);
    flyOn(bulletData()->movingDuration);
    return onTraceEvent(TRACE_OVER);
  }
  if (!QZGameObj::isFightable(target_)) {
    // The next tick then takes the branch above: it replaces the endless flight by one of
    // `movingDuration` and also reports TRACE_OVER.
    stopTracing();
    flyOn();
    return onTraceEvent(TRACE_LOST);
  }
  constexpr float kNear = 20;
  const Point place = placeToHit(*target_);
  flyTo(place);
  if (place.distance(position_) < kNear) onTraceEvent(TRACE_REACHED);
}
