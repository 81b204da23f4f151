/*
 * Runs a skill as a chain of steps. tryCastSkill() chooses one, castSkill() enters a step, and
 * endStep() follows when the pose or a timer has ended; it enters the next step or calls
 * endSkill(). interruptSkill() stops the chain from outside. Both ways out clear the skill first,
 * then start its cooldown and undo its effects.
 */
#include <utility>

#include "Classes/lib/random.h"
#include "Classes/world/fighters/skilled_obj.h"

// Chooses the next skill, and leads it from step to step.

// --- Cooldowns and choice

void QZSkilledObj::setSkillCDWithRandomCD(unsigned id, float seconds, bool addRandom) {
  constexpr float kAtMost = .5f;
  // Zero or less sets nothing, so a cooldown that is already running stays.
  if (seconds > 0) cooldowns_.set(id, seconds + (addRandom ? qzBetween(0, kAtMost) : 0));
}

// With `cd` 8 and `cdMore` 2, passes 8 to 10 seconds on. A skill missing from the table, or marked
// kAsDescribed, takes describedCD() as its base.
void QZSkilledObj::refreshSkillCD(unsigned id) {
  const FighterSkill* skill = kind().findSkill(id);
  const float more = skill && skill->cdMore > 0 ? qzBetween(0, skill->cdMore) : 0;
  setSkillCD(id, more + (skill && skill->cd != kAsDescribed ? skill->cd : describedCD(id)));
}

void QZSkilledObj::prepareInitialSkillCD() {
  // A `firstCd` of 0 counts as given; only a negative one leads to the other two cases.
  for (const FighterSkill& skill : kind().skills)
    skill.firstCd >= 0         ? setSkillCD(skill.id, skill.firstCd)
    : kind().startsAsDescribed ? setSkillCD(skill.id, describedCD(skill.id))
                               : refreshSkillCD(skill.id);
}

bool QZSkilledObj::tryCastSkill() {
  if (!newStateIsAcceptable(family_.casting)) return false;
  // The order of the table is the priority: the first skill that can be cast wins.
  for (const FighterSkill& skill : kind().skills) {
    // With `hpBelow` .5 and a base of 1000, the skill is skipped above 500 HP and allowed at
    // exactly 500.
    if ((skill.hpBelow < 1 && getHP() > skill.hpBelow * getSumHPBase()) || !mayCast(skill.id)) continue;
    const bool anywhere = skill.to == FLT_MAX;
    // For kAsDescribed, canCastSkill() decides alone, and cooldown, ground and sight aren't tested
    // here.
    const bool can = skill.cd == kAsDescribed ? canCastSkill(skill.id)
                                              : !isSkillOnCD(skill.id) && (!skill.onTerra || isOnTerraReally()) &&
                                                    (anywhere || isTargetOfHatredInSight(skill.to, skill.from, true));
    if (can) return castSkill(skill.id, 0), true;
  }
  return false;
}

// --- Steps and end of a skill

void QZSkilledObj::castSkill(unsigned id, unsigned short phase) {
  // The first step must get the casting state. Later ones are accepted only for the skill that is
  // running.
  if (phase == 0 ? !setState(family_.casting) : id != currSkillID_) return;
  leaveStep();
  currSkillID_ = id;
  currSkillPhase_ = phase;
  // Must be set before skillStep(), which may choose a timer through endStepAfter().
  endsWithPose_ = true;
  const Ref<QZSkilledObj> alive(this);
  skillStep(id, phase);
  constexpr float kSwing = .5f;
  const bool drawn = getSkeletonAnimation() || getAnimationByKey(getCurrentAnimationKey());
  // Without a picture, no animation would ever end this step, so a timer does. skillStep() may
  // already have moved on, hence the comparison of skill and step.
  if (endsWithPose_ && !drawn && id == currSkillID_ && phase == currSkillPhase_) endStepAfter(kSwing);
}

bool QZSkilledObj::skillHasNextPhase(unsigned id, unsigned short phase) const {
  const FighterSkill* skill = kind().findSkill(id);
  return skill && phase + 1u < skill->steps.size();
}

void QZSkilledObj::endStepAfter(float seconds) {
  endsWithPose_ = false;
  scheduleObjSelectorOnce(&QZSkilledObj::manualCurrentStateEndTimer, seconds);
}

void QZSkilledObj::endStep() {
  // A late timer or pose may arrive after the skill has ended. It is ignored.
  if (!isCastingSkillNaturally()) return;
  const Ref<QZSkilledObj> alive(this);
  if (skillHasNextPhase(currSkillID_, currSkillPhase_)) return castSkill(currSkillID_, currSkillPhase_ + 1);
  endSkill();
}

void QZSkilledObj::endSkill() {
  if (!isCastingSkillNaturally()) return;
  const Ref<QZSkilledObj> alive(this);
  const unsigned skill = clearSkill();
  const bool gone = skill == kRunAway;
  // Running away gets no cooldown and no undo, as the fighter leaves the fight below.
  if (skill && !gone) refreshSkillCD(skill), undo(skill);
  if (!isCastingSkillNaturally()) return;  // the end of the skill has killed the fighter
  purgeInterruptableBulletPool(false);
  unlockState();
  setState(IDLE);
  if (gone) leaveFight(false);
}

/// Interrupts the running skill. That may kill the fighter, so callers must check its state afterwards.
void QZSkilledObj::interruptSkill() {
  // Tells bulletVinished() to fire no sequels for bullets removed by undo() and the purge.
  isInterrupting_ = true;
  if (const unsigned skill = clearSkill()) refreshSkillCD(skill), undo(skill);
  purgeInterruptableBulletPool(true);
  isInterrupting_ = false;
}

/// Clears the running skill and returns its id.
unsigned QZSkilledObj::clearSkill() {
  leaveStep();
  currSkillPhase_ = 0;
  return std::exchange(currSkillID_, 0);
}

// Takes back what a skill may have switched on. The protection is lifted under the skill's own id,
// so those from other sources remain.
void QZSkilledObj::undo(unsigned skill) {
  protect(skill, NONE, false);
  setFloating(false);
  dropCompanions();
  resetLocalBB();
  skillEnd(skill);
}
