/*
 * Turns an ability's factors into a pulse timing and pulls the bullet's target at each pulse.
 * `dragBackSchedule` checks launcher and target before each pull and ends its own schedule once
 * one of them is gone or asleep.
 */
#include "Classes/world/bullets/bullet_obj.h"
#include "Classes/world/objects/game_obj.h"

// Bullets that pull their target towards themselves.

Timing QZBulletObj::pulses(ABILITY ability, unsigned short delayKey) const {
  enum Factor : unsigned short { TIMES = 0, DURATION = 1, INTERVAL = 2 };
  const float interval = std::max(getBulletFactorByType(ability, INTERVAL, 0), kMoveInterval);
  const float delay = getBulletFactorByType(ability, delayKey, -1), first = delay >= 0 ? delay : interval;
  auto times = static_cast<unsigned>(countOf(ability, TIMES));
  const float duration = getBulletFactorByType(ability, DURATION);
  // The duration caps the count, but one pulse remains even if the delay is longer. With duration
  // 1, delay 0.2 and interval 0.3, (1 - 0.2) / 0.3 is cut to 2, so at most 3 pulses follow, at
  // 0.2, 0.5 and 0.8.
  if (duration > 0 && duration != kForever)
    times = std::min(times, 1 + static_cast<unsigned>(std::max(0.f, (duration - first) / interval)));
  return {.interval = interval, .times = times, .delay = first};
}

bool QZBulletObj::canReachTarget() const {
  return getTarget() && !getTarget()->getSleep() && getLauncher() && !getLauncher()->getSleep();
}

void QZBulletObj::dragBackSchedule(float) {
  canReachTarget() ? dragBack(*getTarget()) : unscheduleObjSelector(&QZBulletObj::dragBackSchedule);
}

void QZBulletObj::dragBack(QZGameObj& target) {
  enum Factor : unsigned short { OFFSET_X = 3, OFFSET_Y = 4, IMPULSE = 6, EVERYBODY = 7 };
  const auto factor = [this](Factor key) { return getBulletFactorByType(DRAGS_BACK, key, 0); };
  if ((target.getInvincibleEnabled() || target.isUndragable()) && factor(EVERYBODY) != 1) return;
  // A negative x scale mirrors the offset: 30 with scale -1 pulls to 30 left of the centre.
  const Point place = getAABB().center() + scaled({factor(OFFSET_X), factor(OFFSET_Y)});
  QZImpulse pull = impulse();
  if (factor(IMPULSE) != 0) pull.flags = static_cast<unsigned short>(factor(IMPULSE));
  target.applyImpulse(pull, place, false, true);
  constexpr float kAfterwards = .1f;
  target.depriveObjOfControl(std::abs(pull.strength.x) + kAfterwards);
  target.stopPacing();
  constexpr float kThere = 16;
  QZBulletDelegate* delegate = getBulletDelegate();
  // Tested at each pull, so the delegate can be called repeatedly while the target stays near.
  if (delegate && target.getPosition().distance(place) < kThere)
    delegate->targetHasBeenDragedToDestination(this, &target);
}
