#include "Classes/heroes/kinds/varar.h"

#include "Classes/data/data_manager.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/heroes/body/role_factory.h"
#include "Classes/heroes/kinds/voodoo_doll.h"
#include "Classes/world/bullets/role_bullet.h"
#include "Classes/world/field/battle_record_manager.h"

static const HeroClass<QZVarar> varar{4};

namespace {
constexpr unsigned kMark = 200107, kBurst = 4140;
constexpr unsigned kStorm = 4131, kBlade = 4231;  // bullets that stay on the map for a while
constexpr std::string_view kMarked = "GAME_OBJ_DID_BE_MARKED";
}  // namespace

const HeroSkillSet& QZVarar::skillSet() const {
  using V = QZVarar;
  constexpr HeroSkill::Animations none{.count = 0};
  static const std::vector<HeroSkill> skills{
      {4000, 0, 0, 0, .4f},
      {4010, 0, 0, 0, .3f},
      {4020, 0, 0, 0, .8f},
      {4030, 0, 0, 0, .6f},
      {4040, 0, 0, 1.3f, .7f},
      // MP, cooldown, cooldown in duels, duration
      {4100, 20, 2.1f, 2, 1.7f, as(&V::_skill_4100), {.next = {1}}},
      {4110, 30, .5f, 8, .4f, as(&V::_skill_4110)},
      {4120, 40, .8f, 18, .5f, as(&V::_skill_4120), {.next = {1}}},
      {4130, 50, 1.1f, 1, 1, as(&V::_skill_4130), {.next = {1}}, {}, HeroSkill::OnGround},
      {kBurst, -1, 0, 0, 0, {}, {}, none, {}, {kMark}},
      {4200, 20, .5f, 2, .5f, as(&V::_skill_4200), {}, {}, HeroSkill::OnGround},
      {4210, 35, .7f, 3, .6f, as(&V::_skill_4210), {.next = {1}}},
      {4220, 50, 1.5f, 2, 1.5f, as(&V::_skill_4220), {.next = {1}}},
      {4230, 30, .1f, .1f, .01f, as(&V::_skill_4230), {}, none},
      {4240, 60, .6f, 5, .6f, as(&V::_skill_4240), {.next = {1}}, {}, HeroSkill::OnGround},
      // The same skills with a sabre:
      {4300, 20, 1, 2, .6f, as(&V::_skill_4300), {.next = {1}}},
      {4400, 20, .7f, 2, .7f, as(&V::_skill_4400), {.next = {1}}, {}, HeroSkill::OnGround},
      {4410, 35, .8f, 3, .7f, as(&V::_skill_4410)},
      {4420, 50, .8f, 2, .7f, as(&V::_skill_4420), {.next = {1, 2}}},
      {4440, 60, 1.6f, 2, 1.6f, as(&V::_skill_4440), {.next = {1, 2, 3}}, {}, HeroSkill::OnGround}};
  static const HeroSkillSet withSpade{
      .combo = {4000, 4010, 4020}, .jumpAttack = 4010, .skills = skills, .hyperStrength = 1.5f, .hyperArmor = true};
  static const HeroSkillSet withSabre{
      .combo = {4030, 4030, 4040}, .jumpAttack = 4040, .skills = skills, .hyperStrength = 1.5f, .hyperArmor = true};
  return weaponType_ == kSabre ? withSabre : withSpade;
}

/// Returns a bullet's damage factor. AI heroes aim badly with the knives from above, so each of them does three times
/// the damage.
float QZVarar::getBulletDamageCoefByID(unsigned bullet) const {
  constexpr unsigned kKnifeFromAbove = 4443;
  return getAttackValue() * (bullet == kKnifeFromAbove && isCopy() ? 3 : 1);
}

// --- Spade or sabre

unsigned QZVarar::formOf(unsigned skill) const {
  constexpr unsigned kOthers[] = {4100, 4200, 4210, 4220, 4240}, kWithSabre = 200;
  const bool differs =
      weaponType_ == kSabre && std::find(std::begin(kOthers), std::end(kOthers), skill) != std::end(kOthers);
  return differs ? skill + kWithSabre : skill;
}

void QZVarar::refreshWeaponType() {
  const auto weapon = static_cast<unsigned>(getRoleInfoDesc()->getWeaponID());
  const auto* data = gameData().findData<QZEquipData>(weapon);
  const int type = data ? static_cast<int>(data->extra_info) : 0;
  if (std::exchange(weaponType_, type) != type) beginComboAnew();
}

void QZVarar::heroChanged(News news) {
  if (news == NewLooks) refreshWeaponType();
  QZRoleObj::heroChanged(news);
}

void QZVarar::objectWillEnterMap() {
  QZRoleObj::objectWillEnterMap();
  refreshWeaponType();
  events().observe(this, kMarked, &QZVarar::marked);
}

void QZVarar::objectWillExitMap() {
  events().forget(this, kMarked);
  QZRoleObj::objectWillExitMap();
}

/// Adds a dash to the last attack with the spade, and two bullets to the last one with the sabre.
void QZVarar::blow(unsigned skill) {
  if (skill == 4020) {
    clearImpulse();
    dash({125, 0}, .72f);
  }
  QZRoleObj::blow(skill);
  if (skill != 4040) return;
  strike(4031, {.sound = kSilent, .delay = .1f, .angle = -10});
  strike(4031, {.sound = kSilent, .delay = .2f, .angle = 10});
}

// --- Skills with a spade

/// Spins the spade around itself.
void QZVarar::_skill_4100(int phase) {
  if (phase == 1) return void(strike(4101, {4100}));
  halt();
  endPhaseAfter(.1f);
}

/// Throws enemies into the air.
void QZVarar::_skill_4200(int) {
  halt();
  strike(4201, {4200});
}

/// Jumps up with the enemies and spins, invisible.
void QZVarar::_skill_4210(int phase) {
  if (phase == 0) {
    hover();
    dash({0, 175}, .5f);
    strike(4211, {kSilent});
    return endPhaseAfter(.1f);
  }
  setVisible(false);
  strike(4212, {4210});
  endPhaseAfter(.4f);
}

/// Sweeps away everything in front of it.
void QZVarar::_skill_4220(int phase) {
  if (phase == 1) return endPhaseAfter(1.4f);
  hover();
  dash({50, 0}, .1f);
  strike(4221, {4220});
  endPhaseAfter(.1f);
}

/// Sends out a wave of sand.
void QZVarar::_skill_4240(int phase) {
  if (phase == 0) {
    halt();
    return endPhaseAfter(.1f);
  }
  strike(4241, {.sound = 4240, .stays = true});
  endPhaseAfter(.6f);
}

// --- Skills with a sabre

/// A cut with a longer reach than the blade.
void QZVarar::_skill_4300(int phase) {
  if (phase == 0) {
    halt();
    return endPhaseAfter(.2f);
  }
  strike(4301, {.sound = 4300, .stays = true});
  endPhaseAfter(.3f);
}

/// Jumps back and up, and attacks enemies below.
void QZVarar::_skill_4400(int phase) {
  if (phase == 0) {
    hover();
    dash({-50, 50}, .1f);
    return endPhaseAfter(.1f);
  }
  strike(4401, {.sound = 4400, .stays = true});
  strike(4402, {kSilent});
  endPhaseAfter(.4f);
}

/// Cuts upwards, and sand shoots out of the ground.
void QZVarar::_skill_4410(int) {
  const Point foot = getObjCenter() - Point{0, 32};
  hover();
  dash({0, 115}, .15f);
  strike(4411, {.sound = 4410, .from = foot});
  strike(4412, {.sound = kSilent, .from = foot});
  endPhaseAfter(.6f);
}

/// Two crossed cuts.
void QZVarar::_skill_4420(int phase) {
  constexpr float kLasting[] = {.2f, .3f, .15f};
  if (phase == 0) hover();
  if (phase == 1) strike(4421, {4420});
  if (phase == 2) strike(4422, {kSilent});
  endPhaseAfter(kLasting[phase]);
}

/// Throws knives from above, first to one side, then to the other.
void QZVarar::_skill_4440(int phase) {
  constexpr float kLasting[] = {.1f, .6f, .2f, .6f};
  switch (phase) {
    case 0:
      hover();
      playSkillSfx(4440);
      dash({0, 125}, .1f);
      break;
    case 2:
      dash({75, 0}, .1f);
      break;
    case 3:
      setOrientation(1 - getOrientation());
      [[fallthrough]];
    default:
      throwKnivesDown();
  }
  endPhaseAfter(kLasting[phase]);
}

void QZVarar::throwKnivesDown() {
  constexpr Point kHands[] = {{30, 10}, {20, 0}, {40, 20}};
  constexpr float kNext = .1f;
  strike(4441, {kSilent});
  strike(4442, {kSilent});
  float delay = 0;
  for (const Point hand : kHands) {
    strike(4443, {.sound = kSilent, .ahead = hand, .delay = delay, .stays = true});
    delay += kNext;
  }
}

// --- Skills with either weapon

/// Throws a blade that flies from one enemy to the next.
void QZVarar::_skill_4110(int) {
  constexpr float kFarthest = 400;
  QZGameObj* target = targetAhead({.behind = -6, .below = 200, .above = 200});
  hover();
  playSkillSfx(4110);
  endPhaseAfter(.3f);
  if (target && target->getPosition().distance(getPosition()) <= kFarthest)
    strike(4111, {.sound = kSilent, .target = target, .stays = true});
}

/// Creates a voodoo doll of an enemy. Hits on the doll hurt that enemy.
void QZVarar::_skill_4120(int phase) {
  if (phase == 0) {
    endOld(QZVoodooDoll::kRecord);
    hover();
    strike(4121, {4120});
    return endPhaseAfter(.4f);
  }
  endPhaseAfter(0);
  QZGameObj* target = targetAhead({.below = 100, .above = 100});
  auto* doll = target ? make<QZVoodooDoll>(this) : nullptr;
  if (!doll) return;
  addControllableObj(doll);
  doll->appear(*target);
}

/// Sends out a sandstorm, which stays where it stops.
void QZVarar::_skill_4130(int phase) {
  if (phase == 0) {
    endOld(kStorm);
    hover();
    return endPhaseAfter(.2f);
  }
  playSkillSfx(4130);
  sendOut(kStorm);
  endPhaseAfter(.8f);
}

/// Throws a blade that stays in the air. While it is there, the hero can move to it.
void QZVarar::_skill_4230(int) {
  constexpr float kAboveFeet = 26;
  clearImpulse();
  endPhaseAfter(0);
  const QZMovableObj* blade = controllableObjByID(kBlade);
  if (blade && positionLimiter(blade->getPosition()) == blade->getPosition()) {
    hover();
    return setPosition(blade->getPosition() - Point{0, kAboveFeet});
  }
  endOld(kBlade);
  playSkillSfx(4230);
  sendOut(kBlade);
}

void QZVarar::sendOut(unsigned id) {
  if (QZRoleBullet* bullet = strike(id, {.sound = kSilent, .stays = true})) addControllableObj(bullet);
}

void QZVarar::endOld(unsigned id) {
  if (QZMovableObj* old = controllableObjByID(id)) removeControllableObject(old);
}

void QZVarar::collisionDurationEnd(QZRoleBullet* bullet) {
  const bool wasSentOut = controllableObjByID(bullet->getData()->id) == bullet;
  wasSentOut ? removeControllableObject(bullet) : QZRoleObj::collisionDurationEnd(bullet);
}

bool QZVarar::isSkillStillTakingEffect(unsigned skill, int) const {
  return (skill == 4120 && controllableObjByID(QZVoodooDoll::kRecord)) ||
         (skill == 4130 && controllableObjByID(kStorm));
}

QZMovableObj* QZVarar::createHelper() { return make<QZVoodooDoll>(this); }

// --- Marks

/// With the passive skill for it, the sixth mark explodes.
void QZVarar::marked(Object* object) {
  constexpr size_t kEnough = 6;
  const Ref<QZGameObj> target(static_cast<QZGameObj*>(object));
  const bool isFoe =
      getGameLayer() && target->getGameLayer() == getGameLayer() && target->getGroupIndex() == getGroupIndexOfTarget();
  if (!isFoe || isDead() || target->buffCount(kMark) < kEnough || !getRoleInfoDesc()->isInitiativeSkillLearned(kBurst))
    return;
  target->removeBuff(kMark, true);
  if (isFightable(target)) burst(*target);
}

void QZVarar::burst(QZGameObj& target) {
  constexpr float kStrength = 9, kHeals = .1f;
  strike(4141, {.sound = kBurst, .from = target.getObjCenter(), .stays = true});
  const bool critical = chance() < getSumCritical();
  const float damage = getAttackValue() * kStrength * (critical ? getCriticalBonusFactor() : 1);
  const float taken = target.takeDamageFromAttacker(this, MAGICAL, damage, critical, true);
  battleRecord().recordSufferDamage(taken, &target, kBurst);
  if (taken > 0 && getCanIncreaseHPBySkill()) increaseHP(taken * kHeals, true);
}
