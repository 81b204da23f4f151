/*
 * Runs the hero's shadow as a short-lived double that walks ahead on the ground and repeats three
 * of the hero's skills with the hero's own bullets. Each update probes the next step and then
 * walks or waits, while a repeating timer narrows the region that bounds the shadow. Region and
 * healing come from the caster, so the timer ends the shadow once the caster or the map layer is
 * gone.
 */
#include "Classes/heroes/kinds/tang_shadow.h"

#include "Classes/heroes/kinds/tang.h"
#include "Classes/world/bullets/role_bullet.h"
#include "Classes/world/field/battle_manager.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/map/game_layer.h"

bool QZTangShadow::init(QZTang* caster) {
  constexpr float kLifetime = 6;
  return HeroDouble::init(caster, kRecord, kLifetime);
}

const HeroSkillSet& QZTangShadow::skillSet() const {
  using S = QZTangShadow;
  // The table gives all three skills an endless duration; 52130 and 52210 set their own end with
  // endPhaseAfter.
  static const HeroSkillSet skillSet{.skills = {{52130, 0, 0, 0, kForever, as(&S::_skill_52130)},
                                                {52140, 0, 0, 0, kForever, as(&S::_skill_52140)},
                                                {52210, 0, 0, 0, kForever, as(&S::_skill_52210)}}};
  return skillSet;
}

void QZTangShadow::_skill_52130(int) {
  constexpr float kLater = .2f, kOnPK = 1.2f, kInDuelsAndWars = .7f * .5f;
  hover();
  strike(2131, {.sound = 2130, .stays = true});
  const auto* fight = QZGameSceneProtocol::running();
  const bool isOnline = fight && fight->isOnline();
  // Gives 1 outside PK, 1.2 in online PK, and 1.2 * 0.35 = 0.42 in any other PK.
  const float share = !getCaster()->getIsOnPK() ? 1 : isOnline ? kOnPK : kOnPK * kInDuelsAndWars;
  // The share is fixed now, but the caster is looked up again after the delay, because it may be
  // gone by then.
  later(kLater, [this, share] {
    if (getCaster()) static_cast<QZTang*>(getCaster())->bloom(share);
  });
  endPhaseAfter(2);
}

void QZTangShadow::_skill_52140(int) {
  hover();
  strike(2141, {2140});
  strike(2142, {kSilent});
}

void QZTangShadow::_skill_52210(int) {
  hover();
  playSkillSfx(2210);
  for (const Blow& storm : QZTang::storms(*this, .3f)) strike(2211, storm);
  endPhaseAfter(1.9f);
}

/// In duels its flying bullets are slightly stronger than the hero's.
void QZTangShadow::arm(QZRoleBullet& bullet) const {
  constexpr float kOnPK = 1.05f;
  HeroDouble::arm(bullet);
  // Melee bullets keep their coefficient; for others in PK, 2 becomes 2.1.
  if (getCaster() && getCaster()->getIsOnPK() && !bullet.bulletCapabilityTest(QZBulletObj::MELEE))
    bullet.setDamageCoefficient(bullet.getDamageCoefficient() * kOnPK);
}

// --- Movement

void QZTangShadow::scheduleNecessaryObjSelectors() {
  HeroDouble::scheduleNecessaryObjSelectors();
  scheduleObjSelector(&QZTangShadow::positionLimiter, kMoveInterval);
}

void QZTangShadow::setState_impl() {
  HeroDouble::setState_impl();
  // Stops the limiter for a cast, so that it neither shifts nor removes the shadow in the middle
  // of a skill.
  if (getState() == CASTING) unscheduleObjSelector(&QZTangShadow::positionLimiter);
}

/// Walks until something is in the way, and waits there.
void QZTangShadow::updateGameState(float) {
  if (!getIsOnTerra() || (getState() != IDLE && getState() != MOVING)) return;
  isWayFree() ? void(walkWithoutDestination(getOrientation() == 1 ? WALK_RIGHT : WALK_LEFT)) : void(stopPacing());
}

bool QZTangShadow::isWayFree() {
  const Point here = getPosition();
  // Tries one pace ahead and sees whether setPosition lets x change, then goes back, so the probe
  // itself moves nothing.
  setPosition(here + Point{forward(getPaceLength()), 0});
  const bool moves = getPosition().x != here.x;
  setPosition(here);
  return moves;
}

/// Keeps the shadow inside the hero's region and the visible area. Removes it if it would stand in something solid.
void QZTangShadow::positionLimiter(float) {
  if (!getCaster() || !getGameLayer()) return lifeEndsTimer(0);
  Rect region = getCaster()->getLimitationRegion();
  // An empty size means that the hero has no region of its own, so the whole level counts.
  if (region.size == Size{}) region = getGameLayer()->getLevelTotalRegion();
  const Rect seen = getCaster()->view();
  const float left = std::max(region.minX(), seen.minX()), right = std::min(region.maxX(), seen.maxX());
  // Region 0 to 1000 and view 800 to 1600 leave 800 to 1000. If the two don't overlap, the width
  // becomes 0 instead of negative.
  setLimitationRegion({left, region.minY(), std::max(0.f, right - left), region.size.height});
  // Not a no-op: it applies the region just set to the current position, so it must follow that
  // call and precede the check for solid ground.
  setPosition(getPosition());
  constexpr bool kTerracesOnly = false, kElementsToo = true;
  if (battles().isPositionSolid(getObjCenter(), kTerracesOnly, kElementsToo)) lifeEndsTimer(0);
}
