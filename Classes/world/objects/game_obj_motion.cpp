/*
 * Moves a fighter in two scheduled steps that share velocity_: movingSchedule handles x and
 * gravitySchedule handles y, and each stops itself when it has nothing left to do. With gravity_
 * at 0, movingSchedule leaves both axes to the base class. Walking and falling hand their next
 * place to setPosition, which limits it to the allowed region, stops it at walls and reports
 * arrivals. The destination stays set until the arrival is handled, then becomes kNoPlace.
 */
#include <cmath>

#include "Classes/world/field/battle_manager.h"
#include "Classes/world/map/game_layer.h"
#include "Classes/world/objects/game_obj.h"
#include "Classes/world/objects/movable_spr.h"

// Movement of fighters. With gravity they walk and fall, without it they move in any direction.

void QZGameObj::setVelocity(Point velocity, bool turn) {
  // An unchanged velocity returns here too, so `turn` has no effect then.
  if (getIsPaused() || getSleep() || velocity == velocity_) return;
  velocity_ = velocity;
  if (velocity != Point{}) {
    startMoving();
    // Upward speed takes the fighter off the ground, and the falling step has to run for it to
    // come down again.
    if (velocity.y > 0 && (gravity_ < 0 || !getIsGravityScheduleStopByEffectZero()))
      setIsOnTerra(false), startFalling();
  }
  if (turn && velocity.x != 0) setOrientation(velocity.x > 0 ? 1 : 0);
}

void QZGameObj::setOrientation(int orientation) {
  orientation_ = orientation;
  // Setting the same scale again applies the new orientation, since setScaleX derives the sign
  // from it.
  setScaleX(getScaleX());
}

/// Sets the scale, and mirrors the picture if the fighter looks to the right. The original pictures face left.
void QZGameObj::setScaleX(float scale) {
  QZMovableObj::setScaleX(orientation_ == 1 ? -std::abs(scale) : std::abs(scale));
}

Point QZGameObj::positionLimiter(Point place) const {
  const QZGameLayer* layer = getGameLayer();
  return layer ? layer->positionLimiter(place, getLimitationRegion(), getLimitationRegionMargin()) : place;
}

void QZGameObj::setDestinationPosition(Point place) {
  const bool anywhere = std::abs(place.x) == FLT_MAX;  // FLT_MAX: walks without a limit, or has no destination
  destination_ = anywhere ? place : positionLimiter(place);
}

void QZGameObj::movingWithDestination(Point destination, float speed) {
  setDestinationPosition(destination);
  const Point way = destination - position_;
  // A zero way has no direction to normalize, so it stands for a stop.
  setVelocity(way == Point{} ? way : way.normalized() * speed, true);
}

bool QZGameObj::moveToDestinationNaturally(Point place) {
  place = positionLimiter(place);
  // Only x counts here. If the limited place has the fighter's own x, the call fails before the
  // state changes.
  if (place.x == position_.x || (state_ != MOVING && !setState(MOVING))) return false;
  setDestinationPosition(place);
  approachDestination();
  return true;
}

bool QZGameObj::approachDestination() {
  if (gravity_ == 0) return QZMovableObj::approachDestination();
  if (!hasDestination() || position_ == destination_) return true;
  // The last pace is no longer than the way left: 3 points from the goal, a pace of 5 becomes 3.
  // The vertical speed stays, so a jump or fall goes on.
  const float way = destination_.x - position_.x, step = std::min(std::abs(way), getPaceLength());
  setVelocity({way > 0 ? step : -step, velocity_.y}, true);
  return true;
}

void QZGameObj::movingSchedule(float seconds) {
  if (getIsPaused()) return;
  const bool heavy = gravity_ != 0;
  if (!getSprite() || (velocity_.x == 0 && (heavy || velocity_.y == 0))) return stopMoving();
  if (!heavy) {
    const Point before = position_;
    QZMovableObj::movingSchedule(seconds);
    // Compared with the place before the step, so that a fighter already standing there reports
    // nothing. The destination is cleared first, which lets the callback set a new one.
    if (before != position_ && position_ == destination_) destination_ = kNoPlace, objReachedDestinationInDirectionX();
    return;
  }
  if (getIsOnTerra() && !isOnTerraReally()) setIsOnTerra(false), startFalling();  // walked over an edge
  // Velocity counts points per nominal frame: 4 over 1.5 frames moves the fighter by 6.
  Point next = position_ + Point{velocity_.x * nominalFrames(seconds), 0};
  const float left = destination_.x - next.x;
  // The product is positive while both places lie on the same side of the destination. From 10
  // towards 15, a step to 13 gives -5 * -2 = 10, not passed; a step to 16 gives -5 * 1 = -5,
  // passed.
  const bool passed = (position_.x - destination_.x) * -left <= 0;
  bool reached = false;
  if (!hasDestination()) {
  } else if (getNeedAdjustDestinationInAir() && !getIsOnTerra()) {
    if (passed) destination_ = next + velocity_;  // the destination stays ahead until the fighter lands
  } else if (passed || std::abs(left) <= getBrakingDistance()) {
    // Within the braking distance the speed halves at each step: 5 becomes 2.5, 1.25, then 0.625,
    // which is below 1 and counts as arrived.
    if (!passed) velocity_.x /= 2;
    reached = passed || std::abs(velocity_.x) < 1;
  }
  if (reached) {
    velocity_.x = 0;
    next.x = destination_.x;
    stopMoving();
  }
  setPosition(next);
  // Cleared after setPosition, because notifyArrival compares the new place with the destination,
  // and before the callback, which may set the next one.
  if (reached) destination_ = kNoPlace, objReachedDestinationInDirectionX();
}

void QZGameObj::gravitySchedule(float seconds) {
  if (!getSprite() || (gravity_ == 0 && getIsGravityScheduleStopByEffectZero())) return stopFalling();
  // With 0 seconds neither speed nor place changes and just the ground test takes effect, as
  // setGravityEffectEnabled needs.
  velocity_.y += gravity_ * gravityFactor() * nominalFrames(seconds);
  Point next = position_ + Point{0, velocity_.y * nominalFrames(seconds)};
  Point ground = next;
  // A rising fighter skips the ground test, or the ground it jumps from could catch it again.
  if (velocity_.y <= 0 &&
      battles().searchReachablePosWithSolidTest(position_, next, ground, isPosNeedConsiderMapElement())) {
    next.y = ground.y;
    velocity_.y = 0;
    setIsOnTerra(true);
    stopFalling();
  }
  setPosition(next);
}

void QZGameObj::setGravityEffectEnabled(bool enabled) {
  gravity_ = enabled ? fullGravity_ : 0;
  enabled ? startFalling() : stopFalling();
  enabled ? gravitySchedule(0) : setIsOnTerra(false);  // a fighter that is still on the ground lands immediately
}

bool QZGameObj::isOnTerraReally() const {
  return battles().isPositionSolid(position_, false, isPosNeedConsiderMapElement());
}

// --- Obstacles

void QZGameObj::setPosition(Point position) {
  // A first placement has no earlier place, so the requested one serves as the start.
  const Point from = hasPosition() ? getPosition() : position;
  position = positionLimiter(position);
  if (const QZGameLayer* layer = getGameLayer(); layer && layer->isObjNeedsWallTestWhileMoving())
    position = stopAtWalls(from, position);
  if (position == position_) return;
  QZMovableObj::setPosition(position);
  notifyArrival(from);
}

Point QZGameObj::stopAtWalls(Point from, Point to) {
  if (velocity_.y > 0) {
    const Point head{0, getSprOffset_impl().y};
    const Point free = newPositionWithTerraTest(from + head, Point{from.x, to.y} + head);
    // The rise is cut short only if the test ends between start and target. A result equal to the
    // start leaves the jump as it is.
    if (free.y != to.y + head.y && free.y != from.y + head.y) to.y = free.y - head.y, velocity_.y = 0;
  }
  if (to.x == from.x) return to;
  // Looks half a tile ahead, so that the fighter stops in front of the wall.
  const Size tile = getGameLayer()->mapTileSizeInPoints();
  // The test runs above the feet, so that the ground underfoot doesn't count as a wall.
  const float side = to.x > from.x ? 1 : -1, reach = (tile.width / 2 + 1) * side, knee = from.y + tile.height / 2 + 1;
  const Point free = newPositionWithTerraTest({from.x, knee}, {to.x + reach, knee});
  // With tiles 32 wide the reach is 17. Going from 100 to 110 tests up to 127; if the way is free
  // to 120, the fighter stops at 103. If it is free only to 110, the result of 93 would push it
  // back, so it stays at 100.
  if (free.x != to.x + reach) to.x = (free.x - reach - from.x) * side > 0 ? free.x - reach : from.x;
  return to;
}

void QZGameObj::notifyArrival(Point from) {
  QZGameObjDelegate* delegate = getDelegate();
  if (!delegate || !hasDestination()) return;
  // An axis is reported only by the move that brings it to the destination, so standing on the
  // right x doesn't repeat the call.
  const bool reachedX = position_.x != from.x && position_.x == destination_.x;
  const bool reachedY = position_.y != from.y && position_.y == destination_.y;
  if (reachedX) delegate->objReachDestinationInHorizon(this);
  if (reachedY) delegate->objReachDestinationInVertical(this);
  if (position_ == destination_) delegate->objReachDestination(this);
}

bool QZGameObj::applyImpulse(const QZImpulse& impulse, Point origin, bool mirror, bool force) {
  QZGameObjDelegate* delegate = getDelegate();
  // The delegate can refuse before anything about the movement changes.
  if (delegate && !delegate->objWillApplyImpulse(this, impulse, origin, mirror, force)) return false;
  return QZMovableObj::applyImpulse(impulse, origin, mirror, force);
}

void QZGameObj::impulseApplied() {
  if (QZGameObjDelegate* delegate = getDelegate()) delegate->objAppliedImpulse(this);
}
