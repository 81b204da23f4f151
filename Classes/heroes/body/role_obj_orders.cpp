// Sends the actions of a hero to other devices, and repeats them there with its copy.
#include "Classes/heroes/body/order.h"
#include "Classes/heroes/body/role_obj.h"

void QZRoleObj::tell(const Order& order) const {
  if (onOrder) onOrder(order);
}

bool QZRoleObj::follow(const Order& order) {
  if (getSleep() || isDead()) return false;
  const Ref<Object> alive(this);
  const bool right = order.event == JOYSTICK_RUN_RIGHT;
  if (order.event == JOYSTICK_LET_GO) return stopPacing();
  if (order.event == JOYSTICK_SKILL) return followSkill(order);
  if (order.event == JOYSTICK_NONE) return adoptPosition(order.at), true;
  if (order.event == JOYSTICK_HYPER) {
    gauge_.set(HyperGauge::kFull);
    return enterHyperState();
  }
  dropCurrentAction();
  adoptPosition(order.at);
  switch (order.event) {
    case JOYSTICK_JUMP:
      if (!order.flags) return fallFromTerrace();
      jumpsLeft_ = std::clamp(kJumps - order.step, 0, kJumps);
      return jump(order.flags);
    case JOYSTICK_ATTACK:
      if (skillSet().combo.empty()) return false;
      casting_.setComboStep(static_cast<size_t>(order.step) % skillSet().combo.size());
      setOrientation(order.facing);
      refreshSkillCD(skillSet().combo.back());
      return setState(ATTACKING, true);
    case JOYSTICK_RUN_LEFT:
    case JOYSTICK_RUN_RIGHT:
      return runWithoutDestination(right ? WALK_RIGHT : WALK_LEFT);
    default:
      return false;
  }
}

float QZRoleObj::getBlowSeconds(const Order& order) const {
  const std::vector<unsigned>& combo = skillSet().combo;
  if (combo.empty()) return 0;
  const HeroSkill* blow = skillSet().find(combo[static_cast<size_t>(order.step) % combo.size()]);
  return std::max(!getIsOnTerra() ? kBlowInAir : blow ? blow->lasting : 0, skillCDByID_impl(combo.back()));
}

/// Starts a skill that another device has reported. It may arrive up to a second before its cooldown is over here. In a
/// duel the rest is added to the next cooldown, except for a small tolerance, since the clocks of two devices differ.
/// In a team the server has checked it.
bool QZRoleObj::followSkill(const Order& order) {
  constexpr float kTooSoon = 1, kDrift = .1f, kDriftOfShort = .2f;  // kDriftOfShort: share of the cooldown
  const HeroSkill* skill = skillSet().find(formOf(order.skill));
  if (!skill || !skill->cast || !getRoleInfoDesc()->isInitiativeSkillLearned(static_cast<int>(order.skill)))
    return false;
  const bool goesOn = casting_.phaseAskedFor(order.skill) != HeroSkill::kNone;
  const float rest = casting_.getCooldown(order.skill);
  if (!goesOn && rest > kTooSoon) return false;
  if (!goesOn) dropCurrentAction();
  adoptPosition(order.at);
  if (!goesOn) setOrientation(order.facing);
  if (skill->place != HeroSkill::Anywhere) setIsOnTerra(skill->place == HeroSkill::OnGround);
  setSkillCD(order.skill, 0);
  casting_.setToldAim(order.target);
  const bool casts = castSkill(order.skill);
  if (!getIsOnPK()) return casts;
  const float wait = casting_.getCooldown(order.skill), drift = std::min(kDrift, kDriftOfShort * wait);
  setSkillCD(order.skill, wait + (casts && !goesOn ? std::max(0.f, rest - drift) : rest));
  return casts;
}

void QZRoleObj::dropCurrentAction() {
  endPause();
  setIsOutOfControl(false);
  if (!isStateLocked() && getState() != CASTING && getState() != ATTACKING) return;
  casting_.end(false);
  if (!isDead()) changeStateValueForcibly(getIsOnTerra() ? IDLE : IN_AIR);
}

void QZRoleObj::adoptPosition(Point place) {
  if (place == kNoPlace) return;
  setPosition(place);
  setIsOnTerra(getGravity() != 0 && velocity_.y <= 0 && isOnTerraReally());
  if (!getIsOnTerra()) startFalling();
}
