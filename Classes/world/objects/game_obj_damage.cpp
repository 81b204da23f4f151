/*
 * Works out what a hit takes from a fighter and carries it out. A hit with an attacker and one
 * without each go through calculateDamage, are announced, and end in applyDamage, which decides
 * whether HP may change; reduceHP then lowers it and starts dying or flight. Healing takes its own
 * way through increaseHP and changes no state. Events and delegates run other code in the middle
 * of a hit, so references keep the fighter alive until the method returns.
 */
#include <cmath>

#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/world/field/battle_manager.h"
#include "Classes/world/field/battle_record_manager.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/objects/damage_info.h"
#include "Classes/world/objects/game_obj.h"

// --- Level and attributes

void QZGameObj::grow(unsigned level, LEVEL_MODE mode) {
  level_ = level;
  levelMode_ = mode;
  base_.grow(*getObjData(), level, mode);
  // A change of level also refills HP to the cap that increaseHP uses.
  hp_ = getSumHPBase();
}

unsigned QZGameObj::getLevel() const {
  const unsigned level = level_;
  // The cap applies on reading, while level_ keeps the full number for tower fights.
  if (level <= MAX_ROLE_LEVEL) return level;
  const auto* fight = QZGameSceneProtocol::running();
  return fight && fight->isTower() ? level : MAX_ROLE_LEVEL;
}

// --- Damage

float QZGameObj::calculateDamage(float raw, int type) const {
  const int kind = type & 0xf;
  // Physical defence takes off a fixed amount, the magic rate a share: 30 defence turns 200 into
  // 170, a rate of 0.3 turns it into 140.
  const float reduction = kind == UNREDUCED ? 0 : kind == PHYSICAL ? getSumDef() : getSumMagDefRate() * raw;
  return std::max(1.f, (raw - reduction) * getDamageMultiplicator());
}

float QZGameObj::takeDamageFromAttacker(QZGameObj* attacker, int type, float value, bool critical, bool silent) {
  if (isDead()) return 0;
  const Ref<QZGameObj> alive(this), attackerAlive(attacker);  // event handlers may remove either fighter
  const float own = value * getSumSelfDamageRate();
  // A scaled value of 0 or less stands for the attacker's own attack value, which the self damage
  // rate doesn't touch.
  float blow = own > 0 || !attacker ? own : attacker->getAttackValue();
  if (attacker && (type & 0xf) != UNREDUCED) blow = getExtraDamageFromKarma(*attacker, *this, blow);
  float damage = calculateDamage(blow, type);
  post(QZ_EVENT_GAME_OBJ_WILL_TAKE_DAMAGE, fresh<QZDamageInfo>(type, damage, this, attacker));
  // The loop runs over a copy, since a listener may unregister itself. Each one gets the damage as
  // the previous one left it, and the minimum of 1 isn't applied again.
  for (const auto& delegate : std::vector(eventDelegates_))
    if (delegate) delegate->objWillBeTokenDamage(this, attacker, damage);
  return applyDamage(attacker, damage, type, critical, silent);
}

float QZGameObj::takeDamageThroughGuards(QZGameObj* attacker, int type, float value, bool critical) {
  const Ref<QZGameObj> alive(this);
  const Sources guards = std::exchange(invincible_, {});
  const float damage = takeDamageFromAttacker(attacker, type, value, critical, true);
  // The guards come back only if the hit neither killed the fighter nor put it to sleep.
  if (!isDead() && !getSleep()) invincible_ = guards;
  return damage;
}

float QZGameObj::takeDamage(int type, float value, bool critical, bool silent) {
  if (isDead()) return 0;
  const float damage = calculateDamage(value, type);
  post(QZ_EVENT_GAME_OBJ_WILL_TAKE_DAMAGE, fresh<QZDamageInfo>(type, damage, this, nullptr));
  return applyDamage(nullptr, damage, type, critical, silent);
}

float QZGameObj::applyDamage(QZGameObj* attacker, float damage, int type, bool critical, bool silent) {
  const Ref<QZGameObj> alive(this);
  battleRecord().recordFighters(attacker, this);
  trytakePassiveEffect(attacker, damage, type);
  QZGameObjDelegate* delegate = getDelegate();
  float dealt = damage;
  if (getInvincibleEnabled()) {
    dealt = 0;
  } else if (!delegate || delegate->canObjHPChange(this, damage, critical)) {
    addDamageEffect(damage, critical, silent);
    reduceHP(attacker, damage);
    post(QZ_EVENT_GAME_OBJ_HAS_TAKEN_DAMAGE, fresh<QZDamageInfo>(type, damage, this, attacker));
  }
  // Posted even if an invincible fighter or the delegate kept HP unchanged, unlike
  // HAS_TAKEN_DAMAGE.
  post(QZ_EVENT_GAME_OBJ_HAS_HANDLE_DAMAGE, fresh<QZDamageInfo>(type, damage, this, attacker));
  return dealt;
}

void QZGameObj::reduceHP(QZGameObj* attacker, float damage) {
  const Weak<QZGameObjDelegate> delegate = getDelegate();  // `setState(DYING)` may clear the delegate
  hp_ -= damage;
  // Less than 1 HP counts as none, so a remainder of 0.4 is fatal.
  if (hp_ < 1) {
    hp_ = 0;
    if (setState(DYING) && delegate) delegate->objKilledByAttacker(this, attacker);
  } else if (getRunAwayHpPercent() >= hp_ / getSumHPBase()) {
    // Flight starts now, so the timer from prepareRunAway is dropped. With a threshold of 0.2 and
    // a base of 500, this happens at 100 HP or less.
    unscheduleObjSelector(&QZGameObj::tryRunAwaySchedule);
    battles().triggerEnemyRunAway(this);
  }
  if (delegate) delegate->objHPChanged(this);
}

void QZGameObj::addDamageEffect(float amount, bool critical, bool silent) {
  if (!silent) {
    addEffectToken_impl(TOKEN_SPARK);
    playEffectSfx_impl(SFX_HURT, 0);
  }
  addNumberToken_impl(amount, critical ? TOKEN_CRITICAL : TOKEN_DAMAGE);
}

void QZGameObj::increaseHP(float amount, bool showNumber, int source) {
  if (amount == 0) return;
  if (const auto* fight = QZGameSceneProtocol::running(); fight && amount > 0) amount *= fight->getHPIncreaseCoeff();
  const float before = hp_;
  hp_ = std::max(0.f, std::min(hp_ + amount, getSumHPBase()));
  // Shows the amount before the cap: a heal of 30 at 90 of 100 HP shows 30, though HP rises by 10.
  if (showNumber) addNumberToken_impl(amount, amount > 0 ? TOKEN_HEAL : TOKEN_DAMAGE);
  if (QZGameObjDelegate* delegate = getDelegate(); delegate && hp_ != before) delegate->objHPChanged(this);
  if (amount > 0) post(QZ_EVENT_GAME_OBJ_HAS_RECOVERED_HP, fresh<QZHPRecoverInfo>(source, amount, this));
}
