/*
 * Runs a hero's combo attacks and skills. attack() and cast() check the press, change the hero's
 * state and report an order through tell(). A skill then goes from startPhase() through timers,
 * chanting or landing to phaseEnds(), which starts the next phase from the skill table or calls
 * end(). The hero's timers call back into this class, and a step can end the skill while another
 * is still running, so fields are updated before anything else is triggered.
 */
#include "Classes/heroes/body/casting.h"

#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/heroes/body/order.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/heroes/body/role_spr.h"
#include "Classes/world/field/game_scene_protocol.h"

using Role = QZRoleObj;

// --- Combo attacks

unsigned Casting::getNextBlow() const { return hero_.skillSet().combo[comboStep_]; }

bool Casting::attack() {
  const unsigned last = hero_.getLastBlow();
  // Recorded before the state changes, since startAttack() advances the combo step.
  const Order order{.event = JOYSTICK_ATTACK,
                    .at = hero_.getPosition(),
                    .facing = hero_.getOrientation(),
                    .step = static_cast<int>(comboStep_)};
  // setState() comes last because it changes the hero; a failed check before it leaves the hero as
  // it was.
  if (!hero_.obeys() || !last || getCooldown(last) > 0 || !hero_.setState(Role::ATTACKING)) return false;
  refreshCooldown(last);
  hero_.tell(order);
  return true;
}

void Casting::startAttack() {
  if (!hero_.getIsOnTerra()) return hero_.blow(hero_.skillSet().jumpAttack);
  constexpr float kForgotten = 1.5f;  // seconds until the combo starts over
  hero_.setVelocity(Point{0, hero_.getVelocity().y});
  hero_.scheduleObjSelectorOnce(&Role::normalAttackComboTimer, kForgotten);
  const unsigned blow = getNextBlow();
  // Wraps around: with three attacks the steps are 0, 1, 2, 0. The combo must not be empty.
  comboStep_ = (comboStep_ + 1) % hero_.skillSet().combo.size();
  hero_.blow(blow);
}

// --- Skills

int Casting::phaseAskedFor(unsigned button) const {
  const HeroSkill* skill =
      button == button_ && hero_.isCastingSkillNaturally() ? hero_.skillSet().find(skill_) : nullptr;
  return skill ? HeroSkill::after(phase_, skill->phases.pressed) : HeroSkill::kNone;
}

bool Casting::isAvailable(unsigned button) const {
  // A second press that continues the running skill needs neither MP nor a finished cooldown.
  if (const int next = phaseAskedFor(button); next != HeroSkill::kNone) return hero_.mayBegin(skill_, next);
  const HeroSkill* skill = hero_.skillSet().find(hero_.formOf(button));
  if (!skill || !skill->cast || hero_.priceOf(skill->id) > hero_.getMP()) return false;
  const bool isThere =
      skill->place == HeroSkill::Anywhere || hero_.getIsOnTerra() == (skill->place == HeroSkill::OnGround);
  return isThere && hero_.mayBegin(skill->id, 0);
}

bool Casting::cast(unsigned button) {
  if (!hero_.obeys() || !isAvailable(button)) return false;
  Order order{.event = JOYSTICK_SKILL, .at = hero_.getPosition(), .facing = hero_.getOrientation(), .skill = button};
  if (const int next = phaseAskedFor(button); next != HeroSkill::kNone) {
    startPhase(next);
    hero_.tell(order);
    return true;
  }
  const HeroSkill& skill = *hero_.skillSet().find(hero_.formOf(button));
  if (getCooldown(button) > 0 || !hero_.newStateIsAcceptable(Role::CASTING)) return false;
  begin(skill.id, button);
  hero_.setState(Role::CASTING);
  refreshCooldown(button);
  hero_.increaseMP(-hero_.priceOf(skill.id));
  // Cleared before the first phase, which can set it through setAim(). The order is told after
  // that phase, or it would lack the target.
  aim_ = kNoPlace;
  startPhase(0);
  order.target = aim_;
  hero_.tell(order);
  return true;
}

void Casting::startPhase(int phase) {
  const HeroSkill* skill = hero_.skillSet().find(skill_);
  dropPhase();
  phase_ = phase;
  if (const int animation = hero_.animationOfSkill(skill_, phase)) hero_.switchAnimation(animation);
  (hero_.*skill->cast)(phase);
}

void Casting::phaseEnds() {
  const HeroSkill* skill = hero_.skillSet().find(skill_);
  const int next = skill ? HeroSkill::after(phase_, skill->phases.next) : HeroSkill::kNone;
  next == HeroSkill::kNone ? end(false) : startPhase(next);
}

/// Cancels all timers of the running phase, so that none of them ends the next one.
void Casting::dropPhase() {
  hero_.unscheduleObjSelector(&Role::manualSkillPhaseEndTimer);
  hero_.unscheduleObjSelector(&Role::chantSchedule);
  endsOnLanding_ = false;
  if (QZRoleSpr* sprite = hero_.getRoleSprite()) sprite->hideChantBar();
}

// In the air this leaves a mark, and land() ends the phase later.
void Casting::endPhaseOnLanding() { hero_.getIsOnTerra() ? hero_.endPhaseAfter(0) : void(endsOnLanding_ = true); }

void Casting::land() {
  if (!endsOnLanding_) return;
  // Halts before the phase ends, so that the next phase can set its own motion.
  hero_.halt();
  phaseEnds();
}

void Casting::end(bool interrupted) {
  const Ref<Role> alive(&hero_);  // a double is removed with its skill
  // Cleared at once, so that a nested end() returns without repeating the steps below. The time
  // chanted so far stays in chanted_.
  const unsigned id = std::exchange(skill_, 0);
  if (!id) return;
  const HeroSkill* skill = hero_.skillSet().find(id);
  dropPhase();
  later_.clear();
  hero_.purgeInterruptableBulletPool(interrupted);
  hero_.setInvincibleEnabled(false, id);
  hero_.setSuperArmorEnabled(false, id);
  hero_.setUndragable(false, id);
  hero_.setVisible(true);
  // A plain attack has no cast function. Under gravity it keeps moving to its destination, and its
  // end isn't reported to the delegate.
  const bool isBlow = !skill || !skill->cast;
  const bool isUnderway = hero_.hasDestination() && !hero_.movesWithoutDestination();
  if (hero_.getGravity() == 0) {
    hero_.halt();
    hero_.setGravityEffectEnabled(true);
  } else if (isUnderway && !isBlow) {
    hero_.halt();
  }
  const auto* fight = QZGameSceneProtocol::running();
  // in duels and team fights an interrupted skill keeps its cooldown
  if (interrupted && fight && fight->getLevelId()) setCooldown(button_, 0);
  if (QZGameObjDelegate* delegate = hero_.getDelegate(); delegate && !isBlow)
    delegate->objFinishedCastingSkill(&hero_, button_);
  hero_.skillEnded(id, interrupted);
  if (hero_.getState() == Role::CASTING && skill && skill->lasting == kForever) hero_.stateLockingTimer(0);
}

// --- Timed steps

void Casting::chant(float seconds) {
  // The time chanted survives an interruption: with a factor of 1, a chant of 2 seconds that was
  // interrupted after 1.2 needs another 0.8 at the next cast.
  chantLasts_ = seconds * hero_.chantFactor();
  hero_.scheduleObjSelector(&Role::chantSchedule, kMoveInterval);
  if (QZRoleSpr* sprite = hero_.getRoleSprite()) sprite->showChantBar(chantLasts_, chanted());
}

float Casting::chanted() const {
  const float* seconds = findAt(chanted_, skill_);
  return seconds ? *seconds : 0;
}

void Casting::goOnChanting(float seconds) {
  if ((chanted_[skill_] += seconds) < chantLasts_) return;
  // Erased before phaseEnds(), which can clear skill_ or start another chant of the same skill
  // that must begin at zero.
  chanted_.erase(skill_);
  phaseEnds();
}

void Casting::later(float seconds, std::function<void()> step) {
  later_.push_back({seconds, std::move(step)});
  hero_.scheduleObjSelector(&Role::laterSchedule, kMoveInterval);
}

void Casting::doWhatIsDue(float seconds) {
  // Due steps are moved out first, since a step can call later() or end() and thereby change
  // later_.
  std::vector<Later> due;
  std::erase_if(later_, [&](Later& one) {
    if ((one.left -= seconds) > 0) return false;
    due.push_back(std::move(one));
    return true;
  });
  // Precedes the steps, so that a timer which a step schedules through later() isn't cancelled.
  if (later_.empty()) hero_.unscheduleObjSelector(&Role::laterSchedule);
  for (const Later& one : due) one.step();
}

// --- Cooldowns

void Casting::setCooldown(unsigned button, float seconds) {
  // Zero passes, because end() uses it to free the button of an interrupted skill.
  if (button && seconds >= 0) cooldowns_.set(button, seconds);
}

void Casting::refreshCooldown(unsigned button) {
  if (const auto* common = gameData().getData<QZGameObjCommonSkillData>(button))
    return setCooldown(button, common->skill_cd);
  const float usual = hero_.skillCDByID_impl(hero_.formOf(button));
  setCooldown(button, hero_.getMind() ? hero_.getMind()->waitingTime(button, usual) : usual);
}

void Casting::advanceCooldowns(float seconds) {
  constexpr float kWorthShowing = .2f;
  // Reports the share that is left after this step, so the display reaches 0: with 1 of 4 seconds
  // left and a step of 0.5, it is 0.125.
  if (QZGameObjDelegate* delegate = hero_.getDelegate())
    for (const auto& [id, left, whole] : cooldowns_.all())
      if (left > 0 && whole > kWorthShowing)
        delegate->objSkillCDPercentageChanged(&hero_, id, std::max(0.f, left - seconds) / whole);
  cooldowns_.advance(seconds);
}
