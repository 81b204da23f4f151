#include "Classes/heroes/kinds/vuror.h"

#include <cmath>
#include <numbers>

#include "Classes/heroes/body/role_factory.h"
#include "Classes/world/bullets/role_bullet.h"
#include "Classes/world/field/battle_record_manager.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/map/game_layer.h"

static const HeroClass<QZVuror> vuror{3};

namespace {
constexpr unsigned kArmour = 200005, kHealing = 200006, kShield = 3241;
constexpr float kHard = 2;  // factor for critical hits of strong attacks
}  // namespace

const HeroSkillSet& QZVuror::skillSet() const {
  using V = QZVuror;
  static const HeroSkillSet skillSet{
      .combo = {3010, 3000, 3020},
      .jumpAttack = 3000,
      .skills = {{3000, 0, 0, 0, .6f},
                 {3010, 0, 0, 0, .6f},
                 {3020, 0, 0, 0, .6f},
                 // MP, cooldown, cooldown in duels, duration
                 {3100, 10, 1.6f, 3, 1.4f, as(&V::_skill_3100), {.next = {1}}, {.count = 2}},
                 {3110, 20, .5f, 15, .01f, as(&V::_skill_3110), {}, {.count = 0}, {}, {kArmour, kHealing}},
                 {3130, 20, .6f, 8, .4f, as(&V::_skill_3130), {.next = {1}}},
                 {3140, 50, .7f, 10, .6f, as(&V::_skill_3140), {.next = {1}}},
                 {3200, 15, .9f, 1, .7f, as(&V::_skill_3200), {.next = {1}}, {}, HeroSkill::OnGround},
                 {3210, 25, 1.4f, 4, 1.4f, as(&V::_skill_3210), {}, {}, HeroSkill::OnGround},
                 {3220, 35, 2, 3, 2.1f, as(&V::_skill_3220), {.next = {1}}},
                 {3230, 45, 1.2f, 5, 1.1f, as(&V::_skill_3230), {.next = {1}}},
                 {3240, 30, 0, 10, kForever, as(&V::_skill_3240), {.next = {1}, .pressed = {-1, 2}}}}};
  return skillSet;
}

/// Pulls enemies closer, and sweeps them away.
void QZVuror::_skill_3100(int phase) {
  if (phase == 1) return void(strike(3102, {kSilent}));
  halt();
  strike(3101, {3100});
}

/// Roars: for a while hits don't interrupt the hero, and it recovers.
void QZVuror::_skill_3110(int) {
  hover();
  strike(3111, {.sound = 3110, .stays = true});
  give(kArmour);
  give(kHealing, effectOf(kHealing) * (1 + getHero().getSumHPRecover() * getHealPercent()));
  endPhaseAfter(0);
}

/// Butts enemies down; then the ground shakes behind them.
void QZVuror::_skill_3130(int phase) {
  if (phase == 1) return void(strike(3132, {.sound = kSilent, .stays = true}));
  hover();
  strike(3131, {3130});
  if (isCopy()) strike(3132, {.sound = kSilent, .stays = true});  // for copies the ground also shakes at once
  endPhaseAfter(.15f);
}

/// Throws enemies up, and strikes them down again.
void QZVuror::_skill_3140(int phase) {
  if (phase == 0) {
    hover();
    strike(3141, {3140});
  } else {
    strike(3142, {.sound = kSilent, .stays = true});
    endPhaseAfter(0);
  }
}

/// Strikes the ground; three rocks shoot out, one behind the other.
void QZVuror::_skill_3200(int phase) {
  constexpr float kApart = 35, kAfter = .4f;
  if (phase == 0) {
    halt();
    strike(3202, {kSilent});
    return;
  }
  playSkillSfx(3200);
  for (int i = 0; i < 3; ++i) {
    const auto number = static_cast<float>(i);
    strike(3201, {.sound = kSilent,
                  .from = getPosition(),
                  .ahead = {kApart * number, 0},
                  .delay = kAfter * number,
                  .stays = true});
    if (QZGameLayer* layer = getGameLayer())
      layer->shakeMap(SHAKE_HORIZONTAL, 1, 4, kAfter * (number + 1) + .05f, true);
  }
  endPhaseAfter(.2f);
}

/// Spins with its hammer on the spot.
void QZVuror::_skill_3210(int) {
  hover();
  strike(3211, {.sound = 3210, .critical = kHard});
}

/// Rolls through enemies.
void QZVuror::_skill_3220(int phase) {
  if (phase == 0) {
    halt();
    return endPhaseAfter(.3f);
  }
  setVisible(false);
  dash({250, 0}, 1.6f);
  strike(3221, {.sound = 3220, .critical = kHard});
}

/// Sends out a spirit that charges forwards.
void QZVuror::_skill_3230(int phase) {
  if (phase == 0) {
    hover();
    return endPhaseAfter(.07f);
  }
  setVisible(false);
  strike(3231, {.sound = 3230, .critical = kHard});
}

/// Creates a shield that returns half of each hit's damage. A second press makes it explode into a ring of stars.
void QZVuror::_skill_3240(int phase) {
  switch (phase) {
    case 0:
      halt();
      setSuperArmorEnabled(true, 3240);
      strike(kShield);
      return endPhaseAfter(1.1f);
    case 1:  // waits for the end, or for a second press
      setVisible(false);
      return switchAnimation(REST);
    default:
      setVisible(true);
      purgeInterruptableBulletPool(true);
      fireRing();
      endPhaseAfter(.1f);
      if (!getIsOnPK() || isCopy()) setSkillCD(3240, 1.5f);
  }
}

void QZVuror::fireRing() {
  constexpr int kStars = 10;
  constexpr float kRadius = 45;
  const bool copied = isCopy();
  // a copy may have the HP of a boss, which would cause too much damage
  const float hp = copied ? getHero().getSumHPBaseExceptExtraPlus() : getSumHPBase();
  const float share = (copied ? .03f : .02f) * (!getIsOnPK() ? 1 : copied ? .115f : .1f);
  auto* fight = QZGameSceneProtocol::running();
  const QZGameObj* target = fight ? fight->seekNearestTarget(getPosition(), foesToSeek()) : nullptr;
  const Point center = getObjCenter(), aim = target ? target->getObjCenter() : center;
  playSkillSfx(3242);
  for (int i = 0; i < kStars; ++i) {
    const float angle = static_cast<float>(i) / kStars * 360;
    strike(3242, {.sound = kSilent,
                  .from = center,
                  .ahead = Point::direction(-angle) * kRadius,
                  .angle = angle,
                  .speed = copied ? 7 / 6.f : 1,
                  .to = aim,
                  .extra = hp * share,
                  .stays = true});
  }
}

bool QZVuror::isSkillStillTakingEffect(unsigned skill, int phase) const {
  if (skill == 3110) return hasBuff(kArmour) || hasBuff(kHealing);
  return skill == 3240 && phase < 2 && findAnyBulletInInterruptablePool(kShield);
}

// --- Hits taken

/// In the hyper state the hero takes much less damage.
float QZVuror::calculateDamage(float raw, int type) const {
  const float damage = QZRoleObj::calculateDamage(raw, type);
  return getHyperEnabled() && damage > 0 ? std::max(1.f, damage / 4) : damage;
}

float QZVuror::takeDamageFromAttacker(QZGameObj* attacker, int type, float value, bool critical, bool silent) {
  constexpr int kLearnt = 3120;
  constexpr float kHeals = .1f;
  const Ref<QZGameObj> alive(this);
  const float taken = QZRoleObj::takeDamageFromAttacker(attacker, type, value, critical, silent);
  if (isDead() || taken <= 1) return taken;
  if (hasShield() && !(type & REFLECTED)) throwBack(attacker, taken);
  if (getRoleInfoDesc()->isInitiativeSkillLearned(kLearnt) && chance() <= kHeals) increaseHP(getAttackValue(), true);
  return taken;
}

void QZVuror::throwBack(QZGameObj* attacker, float damage) {
  if (!isFightable(attacker)) return;
  const float share = !isCopy() ? .5f : getIsOnPK() ? .24f : .2f;
  const float taken = attacker->takeDamageFromAttacker(this, REFLECTED | MAGICAL, damage * share, false);
  battleRecord().recordSufferDamage(taken, attacker, this);
}
