/*
 * Moves objects in three ways: by a velocity, by an immediate move that can test the terrain, and
 * by knockback. `setVelocity` starts a timer, and `movingSchedule` then takes steps until the
 * destination is reached or the velocity is zero. A knockback is either an impulse, which is part
 * of `velocity_` and fades, or a push, in which an action moves an invisible node and the object
 * copies its position. `impulseSchedule` serves both, and `pushTime_` tells it which one is
 * running.
 */
#include <cmath>

#include "Classes/world/field/battle_manager.h"
#include "Classes/world/objects/movable_obj.h"
#include "Classes/world/objects/movable_spr.h"
#include "engine/motion/actions.h"
#include "engine/stage/director.h"

namespace {

constexpr float kDegrees = 180 / 3.141592653589793f;
constexpr float kFallAgain = FLT_EPSILON;  // a tiny upward speed that makes the object fall again

float frameInterval() { return static_cast<float>(director().getFrameInterval()); }

/// Returns whether a step from `from` to `to` passes `place`.
bool passes(float from, float to, float place) { return (from - place) * (to - place) < 0; }

}  // namespace

// With 60 frames per second, for example, 0.02 seconds are 1.2 nominal frames.
float nominalFrames(float seconds) { return seconds / frameInterval(); }

void QZMovableObj::setPosition(Point position) {
  if (position == position_) return;
  position_ = position;
  // The sprite moves before `moved` is called, because `boxOnMap` reads the sprite's transform.
  updateMovableNodePosition();
  moved();
}

// Ignored during sleep. A zero velocity doesn't cancel the timer here; `movingSchedule` does that
// at its next call.
void QZMovableObj::setVelocity(Point velocity) {
  if (asleep_ || velocity == velocity_) return;
  velocity_ = velocity;
  if (velocity != Point{}) startMoving();
}

bool QZMovableObj::approachDestination() {
  if (!hasDestination() || position_ == destination_) return true;
  const Point way = destination_ - position_;
  const float length = way.length();
  // With a pace of 2, a way of 10 gives a velocity of length 2, and a way of 1 gives exactly 1, so
  // the last step doesn't overshoot.
  setVelocity(length > 0 ? way * std::min(getPaceLength() / length, 1.f) : Point{});
  return true;
}

void QZMovableObj::movingWithDestination(Point destination, float speed) {
  setDestinationPosition(destination);
  const Point way = destination - position_;
  // A zero vector has no direction to normalize. The speed isn't limited by the distance, since
  // `movingSchedule` catches an overshoot.
  setVelocity(way == Point{} ? way : way.normalized() * speed);
}

void QZMovableObj::movingWithOffset(Point offset, float duration, bool testTerra) {
  const Point to = position_ + offset;
  if (duration > 0) {
    setDestinationPosition(to);
    // An offset of 100 in 0.5 seconds at 60 frames per second gives 3.33 points per frame, which
    // makes 100 in 30 frames.
    setVelocity(offset * (frameInterval() / duration));
  } else {
    // In a town `getGameLayer` returns null, so terrain isn't tested there.
    setPosition(testTerra && getGameLayer() && offset.y < 0 ? newPositionWithTerraTest(position_, to) : to);
  }
}

Point QZMovableObj::newPositionWithTerraTest(Point from, Point to) const {
  // Stays the result if the search doesn't change it.
  Point reached = to;
  battles().searchReachablePosWithSolidTest(from, to, reached, isPosNeedConsiderMapElement());
  return reached;
}

void QZMovableObj::movingSchedule(float seconds) {
  if (!sprite_ || velocity_ == Point{}) return stopMoving();
  Point next = position_ + velocity_ * nominalFrames(seconds);
  // An axis that has arrived is held there, while the other one moves on.
  if (position_.x == destination_.x) velocity_.x = 0, next.x = destination_.x;
  if (position_.y == destination_.y) velocity_.y = 0, next.y = destination_.y;
  // Going from x = 10 to 22 with the destination at 20 gives (-10) * 2 < 0, so the object stops at
  // the destination. Without a destination, both differences from `kNoPlace` are huge and
  // positive, so nothing counts as passed.
  if (next == destination_ || passes(position_.x, next.x, destination_.x) ||
      passes(position_.y, next.y, destination_.y))
    next = destination_, velocity_ = {};
  // Near the destination each step halves the velocity. For example, 3 becomes 1.5, then 0.75,
  // which is below 1, so the object is put on the destination. With the default braking distance,
  // a step that has landed there also ends here and stops the timer.
  if (hasDestination() && next.distance(destination_) <= getBrakingDistance()) {
    velocity_ = velocity_ / 2;
    if (std::abs(velocity_.x) < 1 && std::abs(velocity_.y) < 1) {
      velocity_ = {};
      next = destination_;
      stopMoving();
    }
  }
  setPosition(next);
}

void QZMovableObj::rotateLocally(float degrees) {
  if (!sprite_) return;
  // Mirroring on one axis reverses the sense of rotation; mirroring on both leaves it as it is.
  sprite_->setRotation(sprite_->getScaleX() * sprite_->getScaleY() < 0 ? -degrees : degrees);
  moved();
}

void QZMovableObj::rotateAlongDirection(Point direction) {
  if (!sprite_) return;
  const float x = sprite_->getScaleX(), y = sprite_->getScaleY();
  const Point seen{x < 0 ? -direction.x : direction.x, y < 0 ? -direction.y : direction.y};
  // Calculated in double and then rounded, like `Point::direction`, so that all devices get the same result.
  auto degrees = static_cast<float>(std::atan2(double{seen.y}, double{seen.x}) * kDegrees);
  if (x * y >= 0) degrees = -degrees;
  // Without mirroring, a direction of (-1, 0) gives 180, then -180, and finally 0: the picture
  // stays as drawn. A zero direction gives 0.
  if (direction != Point{}) degrees += 180;  // the pictures face left
  sprite_->setRotation(degrees);
  moved();
}

// --- Knockback

bool QZMovableObj::applyImpulse(Point way, bool force) {
  if (!canBeMoved(force)) return false;
  // Splits off the object's own movement before the impulse grows. With velocity 3, of which 1 is
  // impulse, a new impulse of 4 gives 2 + 5 = 7.
  const Point own = velocity_ - impulse_;
  impulse_ += way;
  constexpr float kFadeInterval = .1f;
  scheduleObjSelector(&QZMovableObj::impulseSchedule, kFadeInterval);
  setVelocity(own + impulse_);
  movingSchedule(frameInterval());  // takes the first step immediately
  impulseApplied();
  return true;
}

// A negative power pulls the object towards `origin`.
bool QZMovableObj::applyImpulse(Point origin, float power, bool force) {
  const Point way = getObjCenter() - origin;
  return power != 0 && way != Point{} && applyImpulse(way.normalized() * power, force);
}

bool QZMovableObj::applyImpulse(const QZImpulse& impulse, Point origin, bool mirror, bool force) {
  if (!canBeMoved(force)) return false;
  if (impulse.has(QZImpulse::CANCEL_LAST)) {
    // `velocity_` contains the impulse, so it is taken out of both and only the object's own
    // movement remains.
    velocity_ -= impulse_;
    impulse_ = {};
    if (isPushed()) {
      pushTime_ = kUnset;
      stopMotion();
      setVelocity({0, kFallAgain});
    }
  }
  if (impulse.has(QZImpulse::STOP)) setVelocity({});
  // A running push can't be combined with another impulse, even with `force`; `CANCEL_LAST` must
  // end it first. The two flags above take effect even if the strength is zero and the result is
  // false.
  if (isPushed() || impulse.strength == Point{}) return false;

  constexpr float kAside = .1f;  // moves the origin if it is the object's centre, so that there is a direction
  const Point center = getObjCenter();
  const bool mirrorX = mirror && impulse.has(QZImpulse::MIRROR_X), mirrorY = mirror && impulse.has(QZImpulse::MIRROR_Y);
  const auto power = [&](bool mirrored) { return mirrored ? -impulse.strength.x : impulse.strength.x; };
  switch (impulse.way()) {
    case QZImpulse::AWAY:
      if (origin == center) origin += {kAside, kAside};
      // The way is a line through the origin, so one or both mirror flags reverse it just once.
      return applyImpulse(origin, power(mirrorX || mirrorY), force);
    case QZImpulse::AWAY_UPRIGHT:
      // Taking the centre's x makes the way vertical. For centre (50, 80) and origin (20, 60) it
      // becomes (0, 20).
      return applyImpulse({center.x, origin.y == center.y ? origin.y + kAside : origin.y}, power(mirrorY), force);
    case QZImpulse::AWAY_SIDEWAYS:
      return applyImpulse({origin.x == center.x ? origin.x + kAside : origin.x, center.y}, power(mirrorX), force);
    case QZImpulse::TO_ORIGIN:
      velocity_ = impulse_ = {};
      // Here `strength.x` is a duration in seconds, not a power.
      return applyImpulseTowardDestination(origin, std::abs(impulse.strength.x), force);
    default:
      return applyImpulse(
          {mirrorX ? -impulse.strength.x : impulse.strength.x, mirrorY ? -impulse.strength.y : impulse.strength.y},
          force);
  }
}

// A duration of 0 does move the object, but returns false because no impulse is left running.
bool QZMovableObj::applyImpulseTowardDestination(Point place, float duration, bool force) {
  if (!canBeMoved(force) || duration < 0 || getObjCenter() == place) return false;
  if (duration == 0) {
    setPosition(place);
    return false;
  }
  runMotion(act::moveTo(duration, place)->ease(ease::sineOut()));
  pushTime_ = duration;
  // The timer may still run at the slower interval of a fading impulse, too coarse for copying
  // positions.
  unscheduleObjSelector(&QZMovableObj::impulseSchedule);
  scheduleObjSelector(&QZMovableObj::impulseSchedule, kMoveInterval);
  impulseApplied();
  return true;
}

void QZMovableObj::impulseSchedule(float seconds) {
  if (!sprite_ || asleep_) return;
  if (isPushed()) {
    pushTime_ -= seconds;
    // `motion_` exists here, because `pushTime_` is only set after `runMotion`.
    setPosition(motion_->getPosition());
    if (pushTime_ <= 0) pushTime_ = kUnset;
    // The object's own velocity is held at zero during the push. Afterwards the tiny speed starts
    // the movement timer again.
    return setVelocity(isPushed() ? Point{} : Point{0, kFallAgain});
  }
  constexpr float kSpent = .05f;
  Point own = velocity_ - impulse_;
  // Works on each axis separately. Impulse 8 against own speed -3 stops both; with own speed 3 it
  // becomes 4, and the velocity 7. Unopposed, 8 falls below `kSpent` at the eighth halving, after
  // about 0.8 seconds.
  const auto fade = [](float& blow, float& walk) { blow* walk < 0 ? blow = walk = 0 : blow /= 2; };
  fade(impulse_.x, own.x);
  fade(impulse_.y, own.y);
  if (std::abs(impulse_.x) > kSpent || std::abs(impulse_.y) > kSpent) return setVelocity(own + impulse_);
  impulse_ = {};
  setVelocity(own);
  unscheduleObjSelector(&QZMovableObj::impulseSchedule);
}

Node* QZMovableObj::runMotion(Action* action) {
  if (!motion_) motion_ = Node::create();
  motion_->stopAllActions();
  motion_->setScheduler(scheduler_);
  motion_->setActionManager(actionManager_);
  motion_->setPosition(position_);
  // `setSleep` may have paused the node, which is reused for all motions.
  motion_->resume();
  motion_->runAction(action);
  return motion_;
}

void QZMovableObj::stopMotion() {
  if (motion_) motion_->stopAllActions();
}
