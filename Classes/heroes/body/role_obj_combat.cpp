// Blows and skills. A skill's phases start and end each other from within bullets, timers and animations: its number
// and phase are stored before anything of it happens.
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/heroes/body/order.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/world/field/game_scene_protocol.h"

// The fallback is an empty set: with it attack() refuses, because the combo is empty, and
// skillByID() finds nothing.
const HeroArts& QZRoleObj::arts() const {
  static const HeroArts none;
  return none;
}

const HeroSkill* QZRoleObj::skillByID(unsigned id) const {
  for (const HeroSkill& skill : arts().skills)
    if (skill.id == id) return &skill;
  return nullptr;
}

// --- Blows

bool QZRoleObj::attack() {
  const auto& combo = arts().combo;
  // Filled in before the state changes: startAttack() moves comboIndex_ on, and the order has to
  // carry the step of this very blow.
  const Order order{
      .event = JOYSTICK_ATTACK, .at = getPosition(), .facing = getOrientation(), .step = static_cast<int>(comboIndex_)};
  // The last blow's id serves as the cooldown key for the whole combo. setState() comes last, so
  // that a refusal by the other tests leaves the state alone.
  if (!obeys() || combo.empty() || isSkillOnCD(combo.back()) || !setState(ATTACKING)) return false;
  refreshSkillCD(combo.back());
  tell(order);
  return true;
}

void QZRoleObj::startAttack() {
  // In the air there is one blow, and the combo keeps its place.
  if (!getIsOnTerra()) return blow(arts().jumpAttack);
  constexpr float kForgotten = 1.5f;  // then the combo begins anew
  setVelocity(Point{0, velocity_.y});
  scheduleObjSelectorOnce(&QZRoleObj::normalAttackComboTimer, kForgotten);
  const auto& combo = arts().combo;
  const unsigned skill = combo[comboIndex_];
  // Wraps round: with three blows the index goes 0, 1, 2, 0. The combo must not be empty here,
  // which attack() has checked.
  comboIndex_ = (comboIndex_ + 1) % combo.size();
  blow(skill);
}

void QZRoleObj::blow(unsigned skill) {
  skill_ = button_ = skill;
  phase_ = 0;
  switchAnimation(animationOfSkill(skill, 0), true);
  // The bullet's id is the skill's plus one, so skill 1110 strikes with bullet 1111.
  strike(skill + 1, {skill});
}

// --- Skills

/// The phase that the player asks for, where that skill runs already.
int QZRoleObj::phaseAskedFor(unsigned button) const {
  // The button must be the one that started the running skill. The phases are looked up by skill_,
  // which may be another form of that button.
  const HeroSkill* skill = button == button_ && isCastingSkillNaturally() ? skillByID(skill_) : nullptr;
  return skill ? HeroSkill::after(phase_, skill->phases.pressed) : HeroSkill::kNone;
}

bool QZRoleObj::isSkillCastable(unsigned button) const {
  const HeroSkill* skill = skillByID(formOf(button));
  return skill && skill->cast;
}

bool QZRoleObj::isSkillAvailable(unsigned button) const {
  // Going on to a further phase costs no MP, since the price was paid at phase 0.
  if (const int next = phaseAskedFor(button); next != HeroSkill::kNone) return mayBegin(skill_, next);
  const HeroSkill* skill = skillByID(formOf(button));
  return skill && skill->cast && priceOf(skill->id) <= mp_ && mayBegin(skill->id, 0);
}

float QZRoleObj::skillRequiredMPByID_impl(unsigned id) const {
  constexpr unsigned kLevelsForOneMore = 5;
  // The division is of whole numbers: a skill of 20 MP costs 20 + 17 / 5 = 23 at level 17. A skill
  // without a price stays free at each level.
  const HeroSkill* skill = skillByID(id);
  return skill && skill->mp > 0 ? static_cast<float>(skill->mp) + static_cast<float>(getLevel() / kLevelsForOneMore)
                                : 0;
}

bool QZRoleObj::castSkill(unsigned button) {
  if (!obeys() || !isSkillAvailable(button)) return false;
  Order order{.event = JOYSTICK_SKILL, .at = getPosition(), .facing = getOrientation(), .skill = button};
  // A second press moves the running skill on and returns before the tests of cooldown and place,
  // which hold for a new cast.
  if (const int next = phaseAskedFor(button); next != HeroSkill::kNone) {
    startPhase(next);
    tell(order);
    return true;
  }
  const HeroSkill& skill = *skillByID(formOf(button));
  const bool wrongPlace = skill.place != HeroSkill::Anywhere && getIsOnTerra() != (skill.place == HeroSkill::OnGround);
  if (isSkillOnCD(button) || wrongPlace || !newStateIsAcceptable(CASTING)) return false;
  skill_ = skill.id;
  button_ = button;
  phase_ = 0;
  setState(CASTING);
  refreshSkillCD(button);
  increaseMP(-priceOf(skill.id));
  // Cleared before the phase starts and read after it, so that the order carries what the first
  // phase aimed at, or kNoPlace.
  aim_ = kNoPlace;
  startPhase(0);
  order.target = aim_;
  tell(order);
  return true;
}

// Needs skill_ to name a skill with a cast function. That function runs last, because it may
// itself start another phase or end the skill.
void QZRoleObj::startPhase(int phase) {
  const HeroSkill* skill = skillByID(skill_);
  dropPhase();
  phase_ = phase;
  // An animation of 0 means that the phase has none, and the current one goes on.
  if (const int animation = animationOfSkill(skill_, phase)) switchAnimation(animation);
  (this->*skill->cast)(phase);
}

void QZRoleObj::phaseEnds() {
  const HeroSkill* skill = skillByID(skill_);
  const int next = skill ? HeroSkill::after(phase_, skill->phases.next) : HeroSkill::kNone;
  next == HeroSkill::kNone ? endSkill(false) : startPhase(next);
}

void QZRoleObj::endSkill(bool interrupted) {
  const Ref<Object> alive(this);  // a double ends with its skill
  // From here on skill_ is 0, so a nested call from one of the steps below returns at once.
  const unsigned id = std::exchange(skill_, 0);
  if (!id) return;
  const HeroSkill* skill = skillByID(id);
  dropPhase();
  later_.clear();
  purgeInterruptableBulletPool(interrupted);
  setInvincibleEnabled(false, id);
  setSuperArmorEnabled(false, id);
  setUndragable(false, id);
  setVisible(true);
  // A skill without a cast function counts as a blow. It doesn't stop a hero who is on his way,
  // and the delegate hears nothing of it.
  const bool isBlow = !skill || !skill->cast, isOnHisWay = hasDestination() && !movesWithoutDestination();
  // Gravity of 0 is what a hovering skill leaves behind. Without this step he would hang in the
  // air after it.
  if (getGravity() == 0) {
    halt();
    setGravityEffectEnabled(true);
  } else if (isOnHisWay && !isBlow) {
    halt();
  }
  const auto* fight = QZGameSceneProtocol::running();
  if (interrupted && fight && fight->getLevelId()) setSkillCD(button_, 0);  // in duels he has to wait all the same
  if (QZGameObjDelegate* delegate = getDelegate(); delegate && !isBlow)
    delegate->objFinishedCastingSkill(this, button_);
  skillEnded(id, interrupted);
  // Such a skill has no time after which its state would unlock, so the timer's function is called
  // by hand, unless a callback has already changed the state.
  if (getState() == CASTING && skill && skill->lasting == kWithoutEnd) stateLockingTimer(0);
}

void QZRoleObj::interruptAnySkillCastingForcibly() {
  if (isCastingSkillNaturally()) endSkill(true);
}

/// Frozen in the middle of a skill that hides him, he would stay unseen.
void QZRoleObj::pauseForDuration(float seconds) {
  if (isCastingSkillNaturally() && !getVisible()) setState(HURT, true);
  QZGameObj::pauseForDuration(seconds);
}

// --- Waiting for the next one

void QZRoleObj::setSkillCD(unsigned skill, float seconds) {
  // Skill 0 and negative times are ignored, while 0 seconds clears a cooldown.
  if (skill && seconds >= 0) cooldowns_.set(skill, seconds);
}

void QZRoleObj::refreshSkillCD(unsigned id) {
  if (const auto* common = QZDataManager::sharedManager()->getData<QZGameObjCommonSkillData>(id))
    return setSkillCD(id, common->skill_cd);
  // The time comes from the form in use, but it is stored under the id that was passed in.
  const float usual = skillCDByID_impl(formOf(id));
  setSkillCD(id, mind_ ? mind_->waitingTime(id, usual) : usual);
}

float QZRoleObj::skillCDByID_impl(unsigned id) const {
  const HeroSkill* skill = skillByID(id);
  return !skill ? 0 : getIsOnPK() ? skill->cdOnPK : skill->cd;
}

void QZRoleObj::skillCooldownSchedule(float seconds) {
  constexpr float kWorthShowing = .2f;
  // Reported before the time is advanced, hence the subtraction: 3 seconds left of 5 after a step
  // of .1 give .58. The last step reports exactly 0, as `left` is still positive then.
  if (QZGameObjDelegate* delegate = getDelegate())
    for (const auto& [id, left, whole] : cooldowns_.all())
      if (left > 0 && whole > kWorthShowing)
        delegate->objSkillCDPercentageChanged(this, id, std::max(0.f, left - seconds) / whole);
  cooldowns_.advance(seconds);
}
