#include "Classes/heroes/kinds/tang.h"

#include "Classes/heroes/body/role_factory.h"
#include "Classes/heroes/kinds/tang_shadow.h"
#include "Classes/world/bullets/role_bullet.h"
#include "Classes/world/map/game_layer.h"

static const HeroClass<QZTang> tang{2};

namespace {
constexpr unsigned kRecovery = 200003, kBloom = 200004;
constexpr unsigned kSummon = 2220, kChangePlaces = 22200, kOrb = 2241;
}  // namespace

const HeroSkillSet& QZTang::skillSet() const {
  using T = QZTang;
  constexpr HeroSkill::Animations held{.count = 2, .loops = 1};  // the first animation loops until the next phase
  static const HeroSkillSet skillSet{
      .combo = {2000},
      .jumpAttack = 2000,
      .skills = {{2000, 0, 0, 1.3f, .6f},
                 // MP, cooldown, cooldown in duels, duration
                 {2100, 20, 0, 5, kForever, as(&T::_skill_2100), {.next = {1}}, held},
                 {2110, 50, 1.5f, 8, 1.1f, as(&T::_skill_2110), {.next = {1}}, {}, {}, {kRecovery}},
                 {2120, 50, 1, 2, .4f, as(&T::_skill_2120)},
                 {2130, 80, 2.5f, 15, 2.1f, as(&T::_skill_2130), {}, {}, {}, {kBloom}},
                 {2140, 100, 3.3f, 8, 3.1f, as(&T::_skill_2140)},
                 {2200, 20, .6f, 2, kForever, as(&T::_skill_2200), {.next = {1}}, held},
                 {2210, 40, 2, 4, kForever, as(&T::_skill_2210), {.next = {1}}},
                 {kSummon, 40, .3f, 1, .01f, as(&T::_skill_2220), {}, {.count = 0}},
                 {kChangePlaces, 0, .3f, 1, .01f, as(&T::changePlaces), {}, {.count = 0}},
                 {2240, 100, 2.2f, 5, kForever, as(&T::_skill_2240), {.pressed = {1}}, held, HeroSkill::OnGround}},
      .hyperStrength = 1.5f};
  return skillSet;
}

/// With the skill "calm", chanting is faster and skills do more damage.
bool QZTang::isCalm() const { return getRoleInfoDesc()->isInitiativeSkillLearned(2230); }

float QZTang::getBulletDamageCoefByID(unsigned bullet) const {
  return getAttackValue() * (bullet != 2001 && isCalm() ? 1.3f : 1);
}

// --- Chanted skills

/// Throws a wheel of light that rolls over all enemies.
void QZTang::_skill_2100(int phase) { chantAndThrow(phase, isCopy() && getIsOnPK() ? 1.3f : 2, 2101); }

/// Throws a crescent that cuts through enemies.
void QZTang::_skill_2200(int phase) { chantAndThrow(phase, 1.5f, 2201); }

void QZTang::chantAndThrow(int phase, float seconds, unsigned bullet) {
  if (phase == 0) {
    halt();
    return chant(seconds);
  }
  strike(bullet, {.sound = getCurrSkillID(), .stays = true});
  endPhaseAfter(.3f);
}

// --- Defence

/// Plants its staff: nearby enemies are thrown back, and the hero recovers.
void QZTang::_skill_2110(int phase) {
  if (phase == 0) {
    hover();
    strike(2111, {2110});
    return;
  }
  removeBuff(kRecovery, true);
  give(kRecovery, getIsOnPK() && !isCopy() ? getAttackValue() : effectOf(kRecovery) * getAttackValue());
  endPhaseAfter(0);
}

/// Throws enemies back with the palm of its hand.
void QZTang::_skill_2120(int) {
  hover();
  strike(2121, {.sound = 2120, .stays = true});
}

/// Opens a flower of light: it burns enemies, and heals the hero.
void QZTang::_skill_2130(int) {
  hover();
  strike(2131, {.sound = 2130, .stays = true});
  letShadowCast(52130);
  bloom(isCopy() && getIsOnPK() ? 1.2f * .7f : 1);
  endPhaseAfter(2);
}

/// A copy with the HP of a boss heals no more than a player's hero.
void QZTang::bloom(float share) {
  const float hp = isCopy() ? getHero().getSumHPBaseExceptExtraPlus() : getSumHPBase();
  give(kBloom, effectOf(kBloom) * hp * share);
}

/// Light strikes enemies around the hero, then those in front of it.
void QZTang::_skill_2140(int) {
  hover();
  strike(2141, {2140});
  strike(2142, {kSilent});
  letShadowCast(52140);
}

/// Creates whirlwinds, alternately in front of the hero and behind it.
void QZTang::_skill_2210(int phase) {
  if (phase == 0) {
    hover();
    letShadowCast(52210);
    return endPhaseAfter(.3f);
  }
  playSkillSfx(2210);
  for (const Blow& storm : storms(*this, 0)) {
    QZRoleBullet* bullet = strike(2211, storm);
    if (bullet && getIsOnPK() && !isCopy()) bullet->setDamageCoefficient(2 * getBulletDamageCoefByID(2211));
  }
  endPhaseAfter(1.5f);
}

std::vector<Blow> QZTang::storms(const QZRoleObj& from, float delay) {
  constexpr float kNext = .25f;
  std::vector<Blow> storms;
  for (const float distance : {35.f, 65.f})
    for (const bool behind : {false, true}) {
      const Point way{from.forward(behind ? -distance : distance), 0};
      storms.push_back({.sound = kSilent,
                        .from = from.getPosition() + way,
                        .delay = delay + kNext * static_cast<float>(storms.size()),
                        .mirrored = behind,
                        .stays = true});
    }
  return storms;
}

// --- Shadow

QZTangShadow* QZTang::shadow() const { return static_cast<QZTangShadow*>(controllableObjByID(QZTangShadow::kRecord)); }

unsigned QZTang::formOf(unsigned skill) const { return skill == kSummon && shadow() ? kChangePlaces : skill; }

/// Creates the shadow, which walks on from the hero's position.
void QZTang::_skill_2220(int) {
  halt();
  auto* shadow = make<QZTangShadow>(this);
  if (!shadow) return;
  addControllableObj(shadow);
  shadow->appear(getPosition());
  playSkillSfx(kSummon);
}

void QZTang::changePlaces(int) {
  halt();
  QZTangShadow* there = shadow();
  setPosition(there->getPosition());
  removeControllableObject(there);
  setIsOnTerra(false);
  setGravityEffectEnabled(true);
}

void QZTang::letShadowCast(unsigned skill) {
  if (QZTangShadow* one = shadow()) one->castSkill(skill);
}

bool QZTang::isSkillStillTakingEffect(unsigned skill, int) const {
  constexpr float kApart = 1;
  const QZTangShadow* one = skill == kSummon ? shadow() : nullptr;
  return one && one->getPosition().distance(getPosition()) > kApart;
}

/// Removes the shadow if the hero can no longer reach its position.
void QZTang::setLimitationRegion(Rect region) {
  const bool changes = region != getLimitationRegion();
  QZRoleObj::setLimitationRegion(region);
  QZTangShadow* one = changes ? shadow() : nullptr;
  if (one && positionLimiter(one->getPosition()) != one->getPosition()) removeControllableObject(one);
}

QZMovableObj* QZTang::createHelper() { return make<QZTangShadow>(this); }

// --- Orb

QZBulletObj* QZTang::orb() const { return findAnyBulletInInterruptablePool(kOrb); }

bool QZTang::mayBegin(unsigned skill, int phase) const { return skill != 2240 || phase == 0 || orb(); }

/// Rises from the ground and sends an orb forwards. A second press makes the orb explode.
void QZTang::_skill_2240(int phase) {
  if (phase == 0) {
    constexpr float kRises = 2;
    hover();
    setDestinationPosition({getPosition().x, FLT_MAX});
    setVelocity(Point{0, kRises});
    strike(kOrb, {2240});
    return;
  }
  const Point aim = orb()->getPosition();
  purgeInterruptableBulletPool(true);
  halt();
  strike(2242, {.sound = 2110, .from = aim, .stays = true});
  if (QZGameLayer* layer = getGameLayer()) layer->shakeMap(SHAKE_HORIZONTAL, 1, 4, .5f, false);
  endPhaseAfter(.5f);
  if (!getIsOnPK() && !isCopy()) setSkillCD(2240, .5f);
}

/// In duels the orb of a copy explodes when it hits an enemy, since there is no second press.
void QZTang::skillBulletHitTarget(QZRoleBullet& bullet, QZGameObj& target) {
  const bool flies = bullet.getData()->id == kOrb && getCurrSkillID() == 2240 && getCurrSkillPhase() == 0;
  if (!flies || !isCopy() || !getIsOnPK() || target.getGroupIndex() != getGroupIndexOfTarget()) return;
  later(kMoveInterval, [this] {
    if (getCurrSkillPhase() == 0 && orb()) startPhase(1);
  });
}
