/*
 * Plays an ultimate as one long skill. Its step numbers run first through its own row and then
 * through turns_, a list made anew at step 0 from what the pet has learned. skillHasNextPhase()
 * tells how far to count, and skillStep() passes the later steps to replay(), while the ultimate
 * remains the current skill.
 */
#include "Classes/pets/kinds/combo_pet.h"

#include "Classes/world/field/game_scene_protocol.h"

bool ComboPet::skillHasNextPhase(unsigned id, unsigned short phase) const {
  // With 2 own steps and 3 turns, phase 3 has a next one (4 < 5), but phase 4 has none.
  return isUltimate(id) ? phase + 1u < ownSteps() + turns_.size() : QZPetObject::skillHasNextPhase(id, phase);
}

void ComboPet::skillStep(unsigned id, unsigned short step) {
  if (isUltimate(id) && step == 0) chooseTurns(), runUltimateAnimation();
  if (!isUltimate(id)) besides(id, step);
  if (!isUltimate(id) || step < ownSteps()) return QZPetObject::skillStep(id, step);
  const ComboStep turn = turns_[step - ownSteps()];
  if (turn.leaps && !leapToNext()) return endSkill();
  replay(turn.skill, turn.step);
}

void ComboPet::chooseTurns() {
  const auto knows = [&](unsigned skill) { return !skill || getPet().isSkillHasLearned(static_cast<int>(skill)); };
  turns_.clear();
  for (const ComboPart& encore : encores()) {
    // An unlearned skill gives way to `instead`; 0 finds no record, and the part is dropped.
    const bool learnt = Pet::isCommonSkill(static_cast<int>(encore.skill)) || knows(encore.skill);
    const FighterSkill* skill = kind().findSkill(learnt ? encore.skill : encore.instead);
    if (!skill || !knows(encore.needs)) continue;
    for (const unsigned short step : encore.steps)
      if (step < skill->steps.size()) turns_.push_back({skill->id, step, encore.leaps && step == encore.steps.front()});
  }
}

/// Leaps behind another enemy near the master, or else behind the same one. Returns false if there is none.
bool ComboPet::leapToNext() {
  constexpr float kReach = 180;
  constexpr Spot kBehind{Spot::TARGETS_BACK, Spot::FEET, {30, 0}};
  auto* fight = QZGameSceneProtocol::running();
  const QZGameObj& middle = getMaster() ? *getMaster() : *this;
  const Targets others{Ref<QZGameObj>(this), Ref<QZGameObj>(getTargetOfHatred())};
  QZGameObj* next = fight ? fight->seekNearestTarget(middle.getObjCenter(), kReach, foesToSeek(), &others) : nullptr;
  if (next) setTargetOfHatred(next);
  if (!isFightable(getTargetOfHatred())) return false;
  setPosition(placeOf(kBehind));
  turnToTarget();
  // The new place may be in the air, where the pet has to start falling.
  if (getGravity() != 0 && !isOnTerraReally()) setIsOnTerra(false), startFalling();
  return true;
}

/// Runs a step of a repeated skill. The ultimate's protection applies, not that of the skill.
void ComboPet::replay(unsigned skill, unsigned short number) {
  constexpr float kBeat = .1f;
  const Step& step = kind().findSkill(skill)->steps[number];
  if (step.dashes > 0) movingWithOffset({forward(step.dash.x), step.dash.y}, step.dashes, true);
  const bool posed = showPose(skill, step.pose < 0 ? number : static_cast<unsigned>(step.pose));
  besides(skill, number);
  for (const unsigned buff : step.buffs) give(buff, *this);
  for (const Fire& one : step.fires) fire(skill, one);
  if (getCurrSkillID() != ultimate()) return;  // a returned bullet has interrupted it
  if (step.lasts == kAtOnce) return endStep();
  // A step without a duration is left to its pose. If there is no pose either, kBeat ends it, or
  // the ultimate would get stuck.
  if (step.lasts > 0 || !posed) endStepAfter(step.lasts > 0 ? step.lasts : kBeat);
}
