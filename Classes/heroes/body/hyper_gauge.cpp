/*
 * Keeps the energy that a hero gathers from damage and spends in the hyper state. Gains start a
 * repeating timer on the hero, which is meant to drive spend(); that drains the gauge and stops
 * the timer when there is nothing to drain. letGo() enters the hyper state from a full gauge, and
 * an empty gauge leaves it.
 */
#include "Classes/heroes/body/hyper_gauge.h"

#include "Classes/heroes/body/hyper_skill.h"
#include "Classes/heroes/body/order.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/heroes/body/role_spr.h"

namespace {
constexpr float kInterval = .1f;
constexpr int64_t kArmour = 1;  // source of the super armour; skills use their own id
}  // namespace

void HyperGauge::increaseFromDamage(float damage) {
  constexpr float kWorth = 1.2f, kOnPK = 5;
  // The gain depends on the hero's own attack value: damage of 50 at an attack value of 100 gives
  // 50 / 100 * 1.2 = 0.6, or 3 on PK. Nothing is gained in the hyper state.
  if (!isHyper_ && damage > 0) increase(damage / hero_.getAttackValue() * kWorth * (hero_.getIsOnPK() ? kOnPK : 1));
}

void HyperGauge::increase(float amount) {
  if (amount == 0 || hero_.isDead()) return;
  energy_ = std::clamp(energy_ + amount, 0.f, kFull);
  if (QZGameObjDelegate* delegate = hero_.getDelegate()) delegate->objHyperEnergyChanged(&hero_);
  if (amount > 0) hero_.scheduleObjSelector(&QZRoleObj::hyperEnergySchedule, kInterval);
}

void HyperGauge::spend(float seconds) {
  constexpr float kSpentASecond = 10, kLostASecond = 1.5f;
  // A full gauge outside the hyper state doesn't leak, so the player can save it.
  const bool waits = !isHyper_ && energy_ >= kFull;
  if (waits || energy_ <= 0) hero_.unscheduleObjSelector(&QZRoleObj::hyperEnergySchedule);
  if (energy_ <= 0) leaveHyperState();
  if (!waits) increase(-seconds * (isHyper_ ? kSpentASecond : kLostASecond));
}

bool HyperGauge::letGo() {
  if (isHyper_ || hero_.isDead() || hero_.getSleep() || energy_ < kFull) return false;
  isHyper_ = true;
  hero_.interruptAtrifactEffect();
  if (hero_.skillSet().hyperArmor) hero_.setSuperArmorEnabled(true, kArmour);
  HyperSkill::startAllOf(hero_);
  if (QZRoleSpr* sprite = hero_.getRoleSprite()) sprite->setFollowingGhostsEnabled(true);
  // The timer may have been stopped while the full gauge waited, so it has to be started again
  // here.
  hero_.scheduleObjSelector(&QZRoleObj::hyperEnergySchedule, kInterval);
  hero_.tell({.event = JOYSTICK_HYPER, .at = hero_.getPosition()});
  return true;
}

void HyperGauge::leaveHyperState() {
  // Only the first call after letGo() gets past this line, so the event is posted once for each
  // hyper state.
  if (!std::exchange(isHyper_, false)) return;
  // Only the armour from this source is removed; a skill's armour has its own id.
  hero_.setSuperArmorEnabled(false, kArmour);
  if (QZRoleSpr* sprite = hero_.getRoleSprite()) sprite->setFollowingGhostsEnabled(false);
  post(QZ_EVENT_GAME_OBJ_EXIT_HYPER_STATE, &hero_);
}
