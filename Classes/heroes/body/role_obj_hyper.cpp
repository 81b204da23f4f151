// The gauge fills while he gives and takes damage, and slowly runs out again. A full one waits until the player lets go
// of it: then he is faster and stronger for ten seconds, and what he wears may add something.
#include "Classes/heroes/body/hyper_skill.h"
#include "Classes/heroes/body/order.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/heroes/body/role_spr.h"

void QZRoleObj::increaseHyperEnergyFromDamage(float damage) {
  constexpr float kWorth = 1.2f, kOnPK = 5;
  if (!hyper_ && damage > 0) increaseHyperEnergy(damage / getAttackValue() * kWorth * (getIsOnPK() ? kOnPK : 1));
}

void QZRoleObj::increaseHyperEnergy(float amount) {
  if (amount == 0 || isDead()) return;
  hyperEnergy_ = std::clamp(hyperEnergy_ + amount, 0.f, getHyperEnergyBase());
  if (QZGameObjDelegate* delegate = getDelegate()) delegate->objHyperEnergyChanged(this);
  constexpr float kInterval = .1f;
  if (amount > 0) scheduleObjSelector(&QZRoleObj::hyperEnergySchedule, kInterval);
}

void QZRoleObj::hyperEnergySchedule(float seconds) {
  constexpr float kSpentASecond = 10, kLostASecond = 1.5f;
  const bool waits = !hyper_ && hyperEnergy_ >= getHyperEnergyBase();
  if (waits || hyperEnergy_ <= 0) unscheduleObjSelector(&QZRoleObj::hyperEnergySchedule);
  if (hyperEnergy_ <= 0 && hyper_) leaveHyperState();
  if (!waits) increaseHyperEnergy(-seconds * (hyper_ ? kSpentASecond : kLostASecond));
}

bool QZRoleObj::enterHyperState() {
  if (hyper_ || isDead() || getSleep() || hyperEnergy_ < getHyperEnergyBase()) return false;
  hyper_ = true;
  interruptAtrifactEffect();
  if (arts().hyperArmor) setSuperArmorEnabled(true, HYPER);
  HyperSkill::startAllOf(*this);
  if (QZRoleSpr* sprite = getRoleSprite()) sprite->setFollowingGhostsEnabled(true);
  scheduleObjSelector(&QZRoleObj::hyperEnergySchedule, .1f);
  tell({.event = JOYSTICK_HYPER, .at = getPosition()});
  return true;
}

void QZRoleObj::leaveHyperState() {
  hyper_ = false;
  setSuperArmorEnabled(false, HYPER);
  if (QZRoleSpr* sprite = getRoleSprite()) sprite->setFollowingGhostsEnabled(false);
  events().post(QZ_EVENT_GAME_OBJ_EXIT_HYPER_STATE, this);
}

void QZRoleObj::exitHyperStateForcily() {
  if (hyper_) hyperEnergy_ = 0;
}
