#include "Classes/heroes/kinds/monkey.h"

#include "Classes/heroes/body/role_factory.h"
#include "Classes/heroes/kinds/monkey_shadow.h"
#include "Classes/world/bullets/role_bullet.h"

static const HeroClass<QZMonkey> monkey{1};

const HeroSkillSet& QZMonkey::skillSet() const {
  using M = QZMonkey;
  static const HeroSkillSet skillSet{
      .combo = {1000, 1000, 1010, 1020, 1030},
      .jumpAttack = 1010,
      .skills = {{1000, 0, 0, 0, .4f},
                 {1010, 0, 0, 0, .38f},
                 {1020, 0, 0, 0, .7f},
                 {1030, 0, 0, 0, .8f},
                 // MP, cooldown, cooldown in duels, duration
                 {1100, 10, .6f, 3, .3f, as(&M::_skill_1100)},
                 {1110, 20, 1.35f, 5, 1.15f, as(&M::_skill_1110), {.next = {1}}},
                 {1130, 40, .5f, 2, kForever, as(&M::_skill_1130), {.next = {4, 4}}},
                 {1140, 50, .4f, 3, kForever, as(&M::_skill_1140), {.next = {1, 3, 3, 4}}},
                 {1200, 20, .8f, 3, .6f, as(&M::_skill_1200), {}, {.count = 0}},
                 {1210, 20, .8f, 4, .6f, as(&M::_skill_1210)},
                 {1220, 40, 1, 5, .45f, as(&M::_skill_1220), {}, {.loops = 1}},
                 {1230, 40, 2.4f, 10, 2.2f, as(&M::_skill_1230), {.pressed = {1}}, {.count = 2, .loops = 2}},
                 {1240, 50, .9f, 5, .8f, as(&M::_skill_1240), {}, {}, HeroSkill::OnGround}},
      .hyperStrength = 1.5f,
      .hyperArmor = true};
  return skillSet;
}

/// The dash of skill 1200 does little damage, whatever the hero's strength.
float QZMonkey::getBulletDamageCoefByID(unsigned bullet) const { return bullet == 1201 ? 1 : getAttackValue(); }

/// Sweeps everything nearby away.
void QZMonkey::_skill_1100(int) {
  hover();
  strike(1101);
}

/// A series of fast attacks, and a final one.
void QZMonkey::_skill_1110(int phase) {
  if (phase == 1) return void(strike(1112));
  hover();
  letShadowsCast(51110);
  strike(1111, {kSilent});
}

/// Rushes forwards. When it meets an enemy, the hero disappears, hits everything nearby and creates a shadow.
void QZMonkey::_skill_1130(int phase) {
  switch (phase) {
    case 0:
      hover();
      dash({150, 0}, .3f);
      strike(1132);
      return;
    case 1:
      setVisible(false);
      halt();
      summonShadow();
      strike(1131);
      return;
    default:
      setVisible(true);
      halt();
      setGravityEffectEnabled(true);
      switchAnimation(REST);
      endPhaseAfter(.2f);
  }
}

/// Jumps out of view and drops onto enemies. If one is near the top, it is pulled down, too.
void QZMonkey::_skill_1140(int phase) {
  switch (phase) {
    case 0:
      hover();
      setInvincibleEnabled(true, 1140);
      dash({80, 80}, .2f);
      playSkillSfx(1144);
      return endPhaseAfter(.12f);
    case 1:
      halt();
      setVisible(false);
      strike(1144, {kSilent});
      return;
    case 2:
      dive({20, -20}, 1.4f);
      strike(1142);
      return;
    case 3:
      dive({1000, -1000}, .2f);
      strike(1141, {1143});
      return endPhaseAfter(.2f);
    default:
      purgeInterruptableBulletPool(true);
      halt();
      strike(1143, {kSilent});
  }
}

/// Moves the hero by this distance. If the ground is in the way, it lands there, slightly further ahead.
void QZMonkey::dive(Point way, float seconds) {
  constexpr float kIntoTheCorner = 8;
  const Point from = getPosition(), aim = from + Point{forward(way.x), way.y};
  Point end = newPositionWithTerraTest(from, aim);
  if (end != aim) end.x += forward(kIntoTheCorner);
  movingWithOffset(end - from, seconds, true);
}

/// Moves to the other side of the enemies, invisible and invincible.
void QZMonkey::_skill_1200(int) {
  hover();
  setVisible(false);
  setInvincibleEnabled(true, 1200);
  dash({200, 0}, .5f);
  strike(1201);
}

/// Throws its staff and runs after it.
void QZMonkey::_skill_1210(int) {
  hover();
  dash({200, 0}, .5f);
  strike(1211);
}

/// Throws a spinning staff through all enemies.
void QZMonkey::_skill_1220(int) {
  hover();
  letShadowsCast(51220);
  strike(1221);
}

/// Spins forwards. A second press turns the movement upwards.
void QZMonkey::_skill_1230(int phase) {
  constexpr float kSpeed = 8;
  hover();
  if (phase == 0) {
    setDestinationPosition({forward(FLT_MAX), getPosition().y});
    setVelocity(Point{forward(kSpeed), 0});
    strike(1231);
    return;
  }
  const auto* first = static_cast<QZRoleBullet*>(findAnyBulletInInterruptablePool(1231));
  const float over = first ? first->getCollisionElapse() : 0;
  purgeInterruptableBulletPool(true);
  setDestinationPosition({getPosition().x, FLT_MAX});
  setVelocity(Point{0, kSpeed});
  if (QZRoleBullet* bullet = strike(1232)) bullet->setCollisionDuration(bullet->getCollisionDuration() - over);
}

/// Smashes the ground. Afterwards rocks fall from the sky.
void QZMonkey::_skill_1240(int) {
  halt();
  endPhaseAfter(.8f);
  strike(1241);
  strike(1242, {kSilent});
}

void QZMonkey::skillEnded(unsigned skill, bool interrupted) {
  if (skill != 1240 || interrupted || isDead()) return;
  const auto fall = [self = Weak(this), from = getPosition(), orientation = getOrientation()](float) {
    if (!self || self->getSleep()) return;
    constexpr Size kOfCopies{480, 320};  // copies search a smaller area in duels
    const Size reach = self->isCopy() && self->getIsOnPK() ? kOfCopies : Ahead::kView;
    const QZGameObj* target =
        self->targetAhead({.below = 100, .reach = reach, .from = from, .orientation = orientation});
    if (target) self->strike(1243, {.from = target->getObjCenter(), .stays = true});
  };
  fall(0);
  getScheduler()->schedule(fresh<Object>(), fall, {.interval = 1, .times = 2});
}

// --- Bullet callbacks

void QZMonkey::skillBulletTriggeredCollision(QZRoleBullet& bullet, unsigned hitTargetCount) {
  const unsigned id = bullet.getData()->id;
  const bool feelsAhead = id == 1132 && hitTargetCount > 0, looksAround = id == 1144;
  if ((!feelsAhead && !looksAround) || getCurrSkillID() != id / 10 * 10) return;
  bullet.vanish();
  startPhase(feelsAhead ? 1 : hitTargetCount > 0 ? 2 : 3);
}

void QZMonkey::skillBulletHitTarget(QZRoleBullet& bullet, QZGameObj&) {
  constexpr float kAnotherShadow = .04f;
  if (bullet.getData()->id == 1131 && chance() < kAnotherShadow) summonShadow();
}

// --- Shadows

QZMovableObj* QZMonkey::createHelper() { return make<QZMonkeyShadow>(this); }

void QZMonkey::summonShadow() {
  constexpr float kNear = 40;
  auto* shadow = make<QZMonkeyShadow>(this);
  if (!shadow) return;
  addControllableObj(shadow);
  shadow->appear(getPosition() + Point{kNear - 2 * kNear * chance(), 0});
  playSkillSfx(1131);
}

bool QZMonkey::isSkillStillTakingEffect(unsigned skill, int) const {
  return skill == 1130 && controllableObjByID(QZMonkeyShadow::kRecord);
}

void QZMonkey::letShadowsCast(unsigned skill) {
  for (const auto& one : getControllableObjs())
    if (auto* shadow = dynamic_cast<QZMonkeyShadow*>(one.get())) shadow->castSkill(skill);
}
