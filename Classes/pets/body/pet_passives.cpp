/*
 * Runs the skills that a pet uses without being told to, and adjusts the damage it takes. A hit
 * and a ready skill both lead to usePassiveSkills, which tests the conditions of each learned
 * skill and passes its effects to takePassiveEffect. Each effect reports whether it did anything,
 * and a skill is paid for, counted and put on cooldown only if at least one did. The helpers
 * therefore return false when they have no target or no strength.
 */
#include "Classes/data/data_manager.h"
#include "Classes/lib/random.h"
#include "Classes/pets/body/pet_object.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "Classes/world/field/battle_record_manager.h"
#include "Classes/world/field/game_scene_protocol.h"

// Passive skills of pets, mostly learned from books: a hit may be returned, heal the pet, or enrage others nearby.

namespace {

/// When a passive skill is triggered, as in its record.
enum When : int { WHEN_HURT = 2, WHEN_READY = 3 };
// Effects 11 and 13 strike with these flags, and like effect 25 they refuse to answer a hit that
// has REFLECTED. Without this, two such pets could return hits to each other without end.
constexpr int kReflected = QZGameObj::REFLECTED | QZGameObj::MAGICAL;
constexpr unsigned kBolt = 507500, kManaBolt = 507501, kAnswer = 507502, kThorns = 507503, kOutburst = 507504;
constexpr float kFar = 300;
constexpr Point kHigher{0, 20};

}  // namespace

// --- When the pet is hit

float QZPetObject::calculateDamage(float raw, int type) const {
  const float damage = QZSkilledObj::calculateDamage(raw, type);
  // Damage of 1 or less is not halved: 10 becomes 5, but 1 stays 1.
  return damage > 1 && pet_->isSkillHasLearned(Pet::SUFFERS_HALF) ? damage / 2 : damage;
}

/// Takes damage. May strike back at an attacker that isn't the current target.
float QZPetObject::takeDamageFromAttacker(QZGameObj* attacker, int type, float value, bool critical, bool silent) {
  constexpr float kTwice = 2;
  const Ref<QZGameObj> alive(this), other(attacker);
  // Read before the base call, because taking the hit may change the target of hatred. It is false
  // without an attacker, so the code after the check below can use the pointer.
  const bool isNew = attacker && attacker != getTargetOfHatred() && !getIsMainBattleTarget();
  const float damage = QZSkilledObj::takeDamageFromAttacker(attacker, type, value, critical, silent);
  const float counters = pet_->getSkillEffectValueByID(Pet::STRIKES_BACK);
  // The effect value is a chance: with 0.2, draws below 0.2 strike back, and 30 damage taken then
  // returns as 60.
  if (!isNew || damage <= 0 || isDead() || counters <= 0 || qzChance() >= counters) return damage;
  const float back = attacker->takeDamageFromAttacker(this, UNREDUCED, kTwice * damage, false);
  battleRecord().recordSufferDamage(back, attacker, static_cast<unsigned>(Pet::STRIKES_BACK));
  return damage;
}

void QZPetObject::trytakePassiveEffect(QZGameObj* attacker, float& damage, int type) {
  // Skills are tested against the HP that this hit would leave, without the fraction: 50.5 HP and
  // 30 damage count as 20. The damage itself stays unchanged.
  usePassiveSkills(WHEN_HURT, std::trunc(getHP() - damage), {attacker, damage, type});
}

// --- Passive skills

void QZPetObject::tryCastPassiveSkill() { usePassiveSkills(WHEN_READY, getHP(), {this}); }

void QZPetObject::usePassiveSkills(int when, float hp, const Occasion& now) {
  constexpr int kAlways = 100;
  if (getIsClone() || pet_->getLearnedPassiveSkill().empty()) return;
  const Ref<Object> alive(this);
  for (const int id : pet_->getLearnedPassiveSkill()) {
    const auto* skill = gameData().getData<QZPetSkillData>(static_cast<unsigned>(id));
    // The HP limit is a fraction of the base HP, so 0.3 of 1000 lets the skill work at 300 or
    // less, while the probability is in percent. Only WHEN_READY skills wait for their cooldown
    // here. MP are read again for each skill, so paying for one can leave too few for the next.
    if (!skill || skill->effect_flag != when || hp > skill->hp_percent_to_cast * getSumHPBase() ||
        getMP() < skill->mp_cost || !pet_->hasPassiveSkillLeft(*skill) ||
        (when == WHEN_READY && isSkillOnCD(skill->id)) ||
        (skill->probability < kAlways && kAlways * qzChance() > skill->probability))
      continue;
    bool works = false;
    // This doesn't stop at the first success: later effects run even if an earlier one has worked.
    for (const auto& [effect, value] : skill->effect)
      works |= takePassiveEffect(effect, value, skill->is_critical, now);
    if (!works) continue;
    if (skill->mp_cost > 0) increaseMP(-skill->mp_cost);
    pet_->countPassiveSkill(*skill);
    refreshSkillCD(skill->id);
  }
}

/// Returns false if there was no target. The effect numbers are those of the table's "effect".
bool QZPetObject::takePassiveEffect(unsigned effect, float value, bool mayBeCritical, const Occasion& now) {
  const auto buff = static_cast<unsigned>(value);
  // Null if the other side can't be fought, which the cases below take as having no target. For a
  // ready skill, the occasion names the pet itself and has no damage, so effects 11, 16 and 25 do
  // nothing then.
  QZGameObj* const other = isFightable(now.other) ? now.other : nullptr;
  const float answer = value * now.damage;
  switch (effect) {
    case 2:
      return increaseHP(getSumHPBase() * value, true), true;
    case 3:
      return increaseMP(getSumMPBase() * value, true), true;
    case 8:
      return give(buff, *this);
    case 11:
      return !(now.type & REFLECTED) && strikeBack(foeNear(), kReflected, answer, mayBeCritical);
    case 12:
      return QZGameSceneProtocol::running()->setSneer(this), true;
    case 13:
      return !(now.type & REFLECTED) && strikeBack(other, kReflected, value * getSumStr(), mayBeCritical);
    case 15:
      return pet_->increaseLife(static_cast<int>(value)), true;
    case 16:
      return strikeBack(foeNear(), MAGICAL, answer, mayBeCritical);
    case 21:
      return isFightable(getMaster()) && give(buff, *getMaster());
    case 22:
      return other && give(buff, *other);
    case 23:
      // The cost is taken after the effects, so this counts the MP that the pet has before paying.
      return throwBolts(value * getMP());
    case 24:
      return buff == kAnswer ? other && blow(buff, {.from = other->getPosition() + kHigher}) : blow(buff) != nullptr;
    case 25:
      return !(now.type & REFLECTED) && burstAt(kThorns, foeNear(kFar), answer);
    case 26:
      return burstAt(kOutburst, this, value * getSumHPBase());
    default:
      return false;
  }
}

bool QZPetObject::strikeBack(QZGameObj* whom, int type, float value, bool mayBeCritical) {
  if (!whom || value <= 0) return false;
  const bool critical = mayBeCritical && getSumCritical() > qzChance();
  whom->takeDamageFromAttacker(this, type, critical ? value * getCriticalBonusFactor() : value, critical);
  return true;
}

/// Throws two bullets: a visible one, and one that does the damage.
bool QZPetObject::throwBolts(float strength) {
  constexpr Point kAhead{30, 0};
  QZGameObj* foe = foeNear(kFar);
  if (!foe) return false;
  shoot(kBolt, {.target = foe, .harmless = true});
  return shoot(kManaBolt, {.power = {.factor = 0, .plus = strength},
                           .target = foe,
                           .from = getPosition() + kAhead,
                           .hidden = true}) != nullptr;
}

/// Hurts everything around `where`.
bool QZPetObject::burstAt(unsigned bullet, QZGameObj* where, float strength) {
  if (!where || strength <= 0) return false;
  const Point place = where == this ? getObjCenter() : where->getPosition() + kHigher;
  QZEnemyBullet* one =
      arm(bullet, {.power = {.factor = 0, .plus = strength}, .from = place, .survivesInterrupt = true});
  if (!one) return false;
  one->setMaxBatchHurtCountEffective(true);
  one->setVanishBatchHurtCountEffect(false);
  one->launch();
  return true;
}

void QZPetObject::bulletHitTarget(QZEnemyBullet* bullet, QZGameObj* target) {
  QZSkilledObj::bulletHitTarget(bullet, target);
  if (bullet->getData()->id == kManaBolt) bullet->vanish();
}

/// Returns an enemy in a square of this size. The square begins 50 points to the left of the pet's centre, and 50
/// points below it.
QZGameObj* QZPetObject::foeNear(float size) const {
  constexpr Point kBefore{50, 50};
  auto* fight = QZGameSceneProtocol::running();
  // With the default size the square is centred on the pet; with kFar it reaches 250 points to the
  // right and upwards.
  const Rect area{getObjCenter() - kBefore, {size, size}};
  return fight ? fight->scanTargets(area, foesToSeek() << QZGameFieldDetectionDelegate::SCAN_SHIFT, nullptr) : nullptr;
}
