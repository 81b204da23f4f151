/*
 * Turns the wish to walk, jump, drop from a platform or stop into velocity and state, and tells it
 * to the other devices. Gravity then does the rest: gravitySchedule() calls land() as soon as the
 * hero is on the ground, and land() refills jumpsLeft_ and picks the next state. stopsOnLanding_
 * links the two halves: stopPacing() sets it when he can't stop yet, walk() and jump() clear it,
 * and land() uses it up.
 */
#include "Classes/app/sound_manager.h"
#include "Classes/heroes/body/order.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/world/map/game_layer.h"

bool QZRoleObj::walk(ROLE_WALK_DIRECTION direction, bool run) {
  const int state = run ? RUNNING : MOVING;
  // A hero who is moving already may change direction or pace without asking whether the new state
  // is acceptable.
  if (!obeys() || !getIsOnTerra() || !(isMovingNaturally() || newStateIsAcceptable(state))) return false;
  const Point velocity{direction == WALK_RIGHT ? speedOf(run) : -speedOf(run), velocity_.y};
  stopsOnLanding_ = false;
  // A repeated wish changes nothing more and isn't told again, so a held button sends no stream of
  // orders.
  if (velocity == velocity_ && getState() == state) return true;
  setState(state, true);
  setVelocity(velocity, true);
  clearImpulse();
  tell({.event = direction == WALK_RIGHT ? JOYSTICK_RUN_RIGHT : JOYSTICK_RUN_LEFT, .at = getPosition()});
  return true;
}

bool QZRoleObj::walkWithoutDestination(ROLE_WALK_DIRECTION direction, bool run) {
  if (!walk(direction, run)) return false;
  // A place at FLT_MAX can't be reached, so he goes on until something else stops him.
  setDestinationPosition({direction == WALK_RIGHT ? FLT_MAX : -FLT_MAX, FLT_MAX});
  return true;
}

bool QZRoleObj::moveToDestinationNaturally(Point place) {
  if (const QZGameLayer* layer = getGameLayer())
    place = layer->positionLimiter(place, getLimitationRegion(), getLimitationRegionMargin());
  // Compared after the limits are applied: a place beyond the edge may turn out to be where he
  // stands.
  if (place.x == position_.x || !run(place.x > position_.x ? WALK_RIGHT : WALK_LEFT)) return false;
  setDestinationPosition(place);
  return true;
}

bool QZRoleObj::stopPacing() {
  if (getSleep() || getIsOutOfControl()) return false;
  if (getState() == IDLE) return true;
  stopsOnLanding_ = !setState(getIsOnTerra() ? IDLE : IN_AIR);  // if the hero can't stop now, it does so after landing
  // Only the sideways speed is taken away, so a fall goes on.
  if (!stopsOnLanding_) setVelocity(Point{0, velocity_.y});
  tell({.event = JOYSTICK_LET_GO});
  return true;
}

bool QZRoleObj::jump(int flags) {
  constexpr float kRises = .13f;  // speed factor; the hero rises as long as the button is held
  const bool isFlight = ride_.flies(), up = flags & JUMP_UP && (isFlight || jumpsLeft_ > 0);
  // Without JUMP_UP this merely steers in the air, hence the refusal on the ground.
  if (!obeys() || !newStateIsAcceptable(IN_AIR) || (!up && getIsOnTerra())) return false;
  const float speed = speedOf(true);
  const Point velocity{flags & JUMP_RIGHT  ? speed
                       : flags & JUMP_LEFT ? -speed
                                           : 0,
                       up ? getJumpSpeed() * (isFlight ? kRises : 1) : getVelocity().y};
  if (velocity == velocity_) return false;
  // Told before jumpsLeft_ goes down, so `step` is the number of jumps used before this one.
  // follow() computes jumpsLeft_ back from it.
  tell({.event = JOYSTICK_JUMP, .at = getPosition(), .flags = flags, .step = kJumps - jumpsLeft_});
  if (up && isFlight) ride_.rise();
  jumpsLeft_ -= up && !isFlight;
  if (up && !isFlight) sounds().playSfx("SfxJump");
  stopsOnLanding_ = false;
  setVelocity(velocity, true);
  if (velocity.x != 0) setDestinationPosition({velocity.x > 0 ? FLT_MAX : -FLT_MAX, FLT_MAX});
  setState(IN_AIR, true);
  clearImpulse();
  return true;
}

bool QZRoleObj::fallFromTerrace() {
  const QZGameLayer* layer = getGameLayer();
  if (!obeys() || !layer || !getIsOnTerra() || !layer->isMapPostitionSoild(position_, true)) return false;
  if (!newStateIsAcceptable(IN_AIR)) return false;
  // An order to jump without flags is what follow() takes for a drop. It is told before he moves,
  // so `at` is still the place on the platform.
  tell({.event = JOYSTICK_JUMP, .at = getPosition()});
  constexpr float kBelowItsLine = 1;  // just below the platform, so that the next ground is the one further down
  jumpsLeft_ = 1;
  setIsOnTerra(false);
  setPosition(position_ - Point{0, kBelowItsLine});
  startFalling();
  return setState(IN_AIR);
}

void QZRoleObj::gravitySchedule(float seconds) {
  if (getTownLayer()) return;
  if (ride_.floats() && velocity_.y == 0) ride_.sink();  // the hero has reached the ceiling
  const float before = velocity_.y;
  QZGameObj::gravitySchedule(seconds);
  if (getIsOnTerra()) return land();
  // The product is negative when the sign changes, as from 3 to -1, and 0 when he starts from rest
  // or stops.
  if (getGravity() != 0 && before * velocity_.y <= 0) setState(IN_AIR);  // the hero begins to rise or fall
}

void QZRoleObj::land() {
  ride_.land();
  // exchange() stands on the left so that it runs in either case, and the flag can't linger until
  // a later landing.
  const bool stops = std::exchange(stopsOnLanding_, false) || getState() == ATTACKING;
  if (stops && !isSufferringImpulse()) velocity_.x = 0;
  if (!isStateLocked()) {
    const bool runs = velocity_.x != 0 && !isSufferringImpulse();
    // The exact comparison works because walk() sets the speed from the same speedOf(false). Other
    // speeds count as running.
    setState(!runs ? IDLE : std::abs(velocity_.x) == speedOf(false) ? MOVING : RUNNING);
  }
  // Still IN_AIR means that the state was locked or refused the change.
  if (getState() != IN_AIR) {
    jumpsLeft_ = kJumps;
  } else {  // the hero can't land now
    setIsOnTerra(false);
    startFalling();
  }
  casting_.land();
}

void QZRoleObj::movingSchedule(float seconds) {
  QZGameObj::movingSchedule(seconds);
  if (velocity_.x == 0 && isMovingNaturally()) setState(IDLE);
}

void QZRoleObj::setPosition(Point position) {
  QZGameObj::setPosition(position);
  if (!getCameraPushEnabled()) return;
  // Takes position_ and not the argument, as the base class has the last word on where he is.
  if (QZGameLayer* layer = getAnyLayer()) layer->pushCameraByPosition(position_, 0, false);
}

QZRegionMargin QZRoleObj::getLimitationRegionMargin() const {
  constexpr float kGroundLine = 8;
  const Size body = getBodyRect().size;
  return {body.width / 2, body.width / 2, kGroundLine, body.height};
}
