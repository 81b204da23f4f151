#include "Classes/world/bullets/bullet_obj.h"
#include "Classes/world/objects/game_obj.h"

// Bullets that pull their target towards themselves.

void QZBulletObj::dragBack(QZGameObj& target) {
  enum Factor : unsigned short { OFFSET_X = 3, OFFSET_Y = 4, IMPULSE = 6, EVERYBODY = 7 };
  const auto factor = [this](Factor key) { return getBulletFactorByType(DRAGS_BACK, key, 0); };
  if ((target.getInvincibleEnabled() || target.isUndragable()) && factor(EVERYBODY) != 1) return;
  const Point place = getAABB().center() + scaled({factor(OFFSET_X), factor(OFFSET_Y)});
  QZImpulse pull = impulse();
  if (factor(IMPULSE) != 0) pull.flags = static_cast<unsigned short>(factor(IMPULSE));
  target.applyImpulse(pull, place, false, true);
  constexpr float kAfterwards = .1f;
  target.depriveObjOfControl(std::abs(pull.strength.x) + kAfterwards);
  target.stopPacing();
  constexpr float kThere = 16;
  QZBulletDelegate* delegate = getBulletDelegate();
  if (delegate && target.getPosition().distance(place) < kThere)
    delegate->targetHasBeenDragedToDestination(this, &target);
}
