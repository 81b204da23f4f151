/*
 * Turns rows of the tables into bullets. fire() reads a Fire, works out start, delay and angle for
 * each repetition, and has arm() make the bullet; blow() and shoot() do this for a single Shot.
 * arm() doesn't launch, so callers can still adjust the bullet before launch(). Until then it
 * waits in waiting_, from where dropWaiting() can remove it. The functions in `rows` build short
 * lists of steps around a Fire.
 */
#include <cmath>

#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/bullet_data.h"
#include "Classes/lib/random.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/fighters/skilled_obj.h"
#include "Classes/world/map/game_layer.h"
#include "engine/core/log.h"

// Creates the bullets of enemies and pets: their start, strength and delay.

namespace {

/// Returns the degrees to add to the bullet's own direction, so that it hits `place`.
float angleTowards(Point place, Point start, Point own, bool toTheRight) {
  constexpr double kDegrees = 180 / 3.141592653589793;
  const Point way = place - start;
  // A zero vector has no direction, so nothing is turned.
  if (own == Point{} || way == Point{}) return 0;
  // Pictures and velocities face left. Calculated in double: for floats, the result differs between C libraries.
  const auto angleOf = [](double x, double y) { return std::atan2(y, x); };
  // A fighter facing right has its way mirrored, so both directions are measured facing left. With
  // `own` {-1, 0} and a target 100 to the right and 100 above, the angles are 180 and 135, and the
  // result is 45.
  return static_cast<float>((angleOf(own.x, own.y) - angleOf(toTheRight ? -way.x : way.x, way.y)) * kDegrees);
}

}  // namespace

// x chooses whose place counts and y the height. Later lines override earlier ones. If there is no
// target, no last place or no layer, the fighter's own place remains.
Point QZSkilledObj::placeOf(const Spot& spot) const {
  const QZGameObj* target = getTargetOfHatred();
  const bool atTarget = target && (spot.x == Spot::TARGET || spot.x == Spot::TARGETS_BACK);
  const QZGameObj& one = atTarget ? *target : *this;
  const QZGameLayer* layer = getGameLayer();
  Point place = spot.y == Spot::CENTRE ? one.getObjCenter() : one.getPosition();
  if (spot.x == Spot::LAST && lastPlace_ != kNoPlace) place = lastPlace_;
  if (spot.x == Spot::CAMERA && layer) place = layer->getCameraPosition();
  if (spot.y == Spot::OWN_FEET) place.y = getPosition().y;
  if (spot.y == Spot::FLOOR && layer) place.y = layer->getLevelTotalRegion().minY();
  // plus.x counts in the direction the fighter faces. For TARGETS_BACK it counts against the
  // direction the target faces, so 50 means 50 behind it.
  return place + Point{spot.x == Spot::TARGETS_BACK ? -one.forward(spot.plus.x) : forward(spot.plus.x), spot.plus.y};
}

// Tests the way straight down to the lower edge of the level. Without a layer, the place is
// returned as it is.
Point QZSkilledObj::groundUnder(Point place) const {
  const QZGameLayer* layer = getGameLayer();
  return layer ? newPositionWithTerraTest(place, {place.x, layer->getLevelTotalRegion().minY()}) : place;
}

// Shoots a row's bullets one after another. A target that can't be fought counts as none.
void QZSkilledObj::fire(unsigned skill, const Fire& fire) {
  QZGameObj* target = isFightable(getTargetOfHatred()) ? getTargetOfHatred() : nullptr;
  if (!target && (fire.from.x == Spot::TARGET || fire.from.x == Spot::TARGETS_BACK)) return;  // needs a target
  const Point start = placeOf(fire.from);
  const auto* fight = QZGameSceneProtocol::running();
  const bool scatters = fire.scatter != Point{} && !(fight && fight->avoidRandomIfPossible());
  // A scatter of 30 moves the start by -30 to 30. Fights that avoid randomness get exact places.
  const auto chance = [&](float most) { return scatters ? qzBetween(-most, most) : 0; };
  const bool casts = isCastingSkillNaturally();
  for (int i = 0; i < fire.times; ++i) {
    const auto number = static_cast<float>(i);
    // The first bullet has number 0 and so no shift. With `way` {40, 0}, `apart` .2 and `turn` 10,
    // the third starts 80 further ahead, .4 later and turned by 20.
    const Point way = fire.way * number;
    Shot shot{.flies = fire.flies,
              .power = fire.power,
              .target = fire.aimed ? target : nullptr,
              .from = start + Point{forward(way.x) + chance(fire.scatter.x), way.y + chance(fire.scatter.y)},
              .delay = fire.delay + fire.apart * number,
              .angle = fire.angle + fire.turn * number,
              .turns = fire.turns,
              .hidden = fire.hidden,
              .harmless = fire.harmless,
              .survivesInterrupt = fire.survivesInterrupt,
              .scale = fire.scale};
    QZEnemyBullet* bullet = arm(fire.numberIn(skill), shot);
    // The fighter may no longer act, or the bullet is unknown. The remaining ones would fail as
    // well.
    if (!bullet) return;
    // Replaces the angle set by arm(), because the velocity needed here is known only from the
    // finished bullet.
    if (fire.straight && target)
      bullet->setLaunchAngle(shot.angle + angleTowards(target->getObjCenter(), shot.from,
                                                       bullet->getPredefinedVelocity(), getOrientation() == 1));
    // Shots from LAST don't move the last place, so several of them can start around the same
    // spot.
    if (fire.from.x != Spot::LAST) lastPlace_ = shot.from;
    if (fire.holds) holding_.emplace_back(bullet);
    if (fire.endsWithSkill) companions_.emplace_back(bullet);
    // A fighter at {10, 0} on a bullet starting at {50, 20} keeps the offset {-40, -20}.
    if (fire.rides) carrier_ = bullet, offsetFromCarrier_ = getPosition() - shot.from;
    // Comes after all the bookkeeping: a launch can interrupt the skill, and then companions_ must
    // already contain this bullet to be dropped with the others.
    bullet->launch();
    if (casts && !isCastingSkillNaturally()) return;  // reflected damage has interrupted the skill
  }
}

// Calculates the strength from the chosen base. For a target with 200 HP, factor .1, plus 5 and
// wild 2, it is (20 + 5) * 2 = 50. A fighter with a master ignores `wild` and gets 25.
float QZSkilledObj::damageCoefficient(const Power& power, const QZGameObj* target) const {
  const float wild = getMaster() ? 1 : power.wild;
  const auto own = [&]() -> float {
    switch (power.of) {
      case Power::ATTACK:
        return getAttackValue() * power.factor;
      case Power::LEVEL:
        return factorByLevel(power.factor);
      case Power::RECORD:
        return power.factor * growth();
      case Power::TARGET_HP:
        return target ? target->getHP() * power.factor : 0;
      case Power::TARGET_HP_BASE:
        return target ? target->getSumHPBase() * power.factor : 0;
    }
    return 0;
  };
  return (own() + power.plus) * wild;
}

// Makes a bullet and sets it up without launching it. Returns null if the fighter may not act or
// the number is in no table, so callers must check.
QZEnemyBullet* QZSkilledObj::arm(unsigned bulletId, const Shot& shot) {
  if (!mayAct()) return nullptr;
  const QZBulletData* record = gameData().getBulletDataByID(bulletId);
  if (!record) return logOnce("bullet " + std::to_string(bulletId) + " is in no table"), nullptr;
  QZEnemyBullet* bullet =
      shot.flies
          ? static_cast<QZEnemyBullet*>(make<QZEnemyBulletProjectile>(record, getScheduler(), getActionManager()))
          : make<QZEnemyBulletClose>(record, getScheduler(), getActionManager());
  if (!bullet) return nullptr;
  bullet->setLauncher(this);
  // The strength is fixed now, not on impact. A shot that isn't aimed still takes the target of
  // hatred for powers that depend on a target's HP.
  bullet->setDamageCoefficient(damageCoefficient(shot.power, shot.target ? shot.target : getTargetOfHatred()));
  bullet->setTarget(shot.target);
  bullet->setStart(shot.from);
  bullet->setLaunchDelay(shot.delay);
  bullet->setLaunchAngle(shot.angle);
  bullet->setAutoRotation(shot.turns);
  bullet->setEnemyBulletDelegate(shot.listener ? shot.listener : this);
  bullet->setBulletDelegate(this);
  bullet->setVisible(!shot.hidden);
  // The fighter's own scale counts too: 1.5 and a shot of 2 give 3. With 1, the bullet keeps the
  // scale it was made with.
  if (shot.scale != 1) bullet->setScaleX(getScaleX() * shot.scale), bullet->setScaleY(getScaleY() * shot.scale);
  if (shot.harmless) bullet->setCollisionDelegate(nullptr);
  strengthen(*bullet);
  // Projectiles aren't marked, so they fly on when the skill is interrupted.
  if (!shot.flies && !shot.survivesInterrupt) markBulletInterruptable(bullet);
  // Launched bullets are sorted out here, whenever a new one is added, so the list doesn't grow
  // during a fight.
  std::erase_if(waiting_, [](const auto& one) { return !one || one->getState() != QZBulletObj::IDLE; });
  waiting_.emplace_back(bullet);
  return bullet;
}

// The bullet is already launched when it is returned, so its start, delay and angle belong in
// `shot`. shoot() works the same way for projectiles.
QZEnemyBullet* QZSkilledObj::blow(unsigned bulletId, Shot shot) {
  shot.flies = false;
  QZEnemyBullet* bullet = arm(bulletId, shot);
  if (bullet) bullet->launch();
  return bullet;
}

QZEnemyBullet* QZSkilledObj::shoot(unsigned bulletId, Shot shot) {
  shot.flies = true;
  QZEnemyBullet* bullet = arm(bulletId, shot);
  if (bullet) bullet->launch();
  return bullet;
}

/// Removes the bullets that aren't launched yet.
void QZSkilledObj::dropWaiting() {
  // The list can still contain bullets launched since the last arm(). The check of the state
  // spares them.
  for (const auto& bullet : std::exchange(waiting_, {}))
    if (bullet && bullet->getState() == QZBulletObj::IDLE) bullet->vanish();
}

void QZSkilledObj::dropCompanions() {
  for (const auto& bullet : std::exchange(companions_, {})) bullet->vanish();
}

std::vector<Step> rows::blow(const Fire& fire) { return {{.fires = {fire}}}; }

std::vector<Step> rows::shot(Fire fire) {
  fire.flies = true;
  return blow(fire);
}

// The empty first step passes before the bullet is fired in the second one.
std::vector<Step> rows::after(const Fire& fire) { return {{}, {.lasts = kAtOnce, .fires = {fire}}}; }

std::vector<Step> rows::thrown(Fire fire) {
  fire.flies = true;
  return after(fire);
}
