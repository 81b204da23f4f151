/*
 * Plays an ultimate as one long skill, put together from steps of others. Numbers below ownSteps()
 * are steps of its own row, and those from there on are places in `turns_`. chooseTurns fills that
 * list at step 0, so skillHasNextPhase and skillStep can rely on it for the rest of the run. Other
 * skills go the usual way through QZPetObject, after `besides` had its chance.
 */
#include "Classes/pets/kinds/virtuoso.h"

#include "Classes/world/field/game_scene_protocol.h"

bool Virtuoso::skillHasNextPhase(unsigned id, unsigned short phase) const {
  // With 2 own steps and 11 turns the last phase is 12: 12 + 1 is no longer below 13.
  return isUltimate(id) ? phase + 1u < ownSteps() + turns_.size() : QZPetObject::skillHasNextPhase(id, phase);
}

void Virtuoso::skillStep(unsigned id, unsigned short step) {
  if (isUltimate(id) && step == 0) chooseTurns(), runUltimateAnimation();
  if (!isUltimate(id)) besides(id, step);
  if (!isUltimate(id) || step < ownSteps()) return QZPetObject::skillStep(id, step);
  const Turn turn = turns_[step - ownSteps()];
  if (turn.leaps && !leapToNext()) return endSkill();
  replay(turn.skill, turn.step);
}

void Virtuoso::chooseTurns() {
  // 0 counts as known, so a part without `needs` passes the check below.
  const auto knows = [&](unsigned skill) { return !skill || getPet().isSkillHasLearned(static_cast<int>(skill)); };
  turns_.clear();
  for (const Encore& encore : encores()) {
    const bool learnt = Pet::isCommonSkill(static_cast<int>(encore.skill)) || knows(encore.skill);
    const FighterSkill* skill = kind().findSkill(learnt ? encore.skill : encore.instead);
    if (!skill || !knows(encore.needs)) continue;
    // Steps that the skill lacks at this stage are left out. Only the first of a part may leap, so
    // its other steps hit the same foe.
    for (const unsigned short step : encore.steps)
      if (step < skill->steps.size()) turns_.push_back({skill->id, step, encore.leaps && step == encore.steps.front()});
  }
}

/// Not so far away that it would lose its master.
bool Virtuoso::leapToNext() {
  constexpr float kReach = 180;
  constexpr Spot kBehind{Spot::TARGETS_BACK, Spot::FEET, {30, 0}};
  auto* fight = QZGameSceneProtocol::running();
  const QZGameObj& middle = getMaster() ? *getMaster() : *this;
  // The present target is excluded to make it change foes. If no other is in reach, it keeps the
  // present one, as long as that can still be fought.
  const Targets others{Ref<QZGameObj>(this), Ref<QZGameObj>(getTargetOfHatred())};
  QZGameObj* next = fight ? fight->seekNearestTarget(middle.getObjCenter(), kReach, foesToSeek(), &others) : nullptr;
  if (next) setTargetOfHatred(next);
  if (!isFightable(getTargetOfHatred())) return false;
  setPosition(placeOf(kBehind));
  turnToTarget();
  if (getGravity() != 0 && !isOnTerraReally()) setIsOnTerra(false), startFalling();
  return true;
}

/// What protects it meanwhile is the ultimate's, not that skill's.
void Virtuoso::replay(unsigned skill, unsigned short number) {
  constexpr float kBeat = .1f;
  const Step& step = kind().findSkill(skill)->steps[number];
  if (step.dashes > 0) movingWithOffset({forward(step.dash.x), step.dash.y}, step.dashes, true);
  const bool posed = showPose(skill, step.pose < 0 ? number : static_cast<unsigned>(step.pose));
  besides(skill, number);
  for (const unsigned buff : step.buffs) give(buff, *this);
  for (const Fire& one : step.fires) fire(skill, one);
  // Firing may already have ended the ultimate. Then a timer set here would end a step of
  // something else.
  if (getCurrSkillID() != ultimate()) return;  // what it fired has come back to it
  if (step.lasts == kAtOnce) return endStep();
  // Without a duration a pose that was shown gets no timer here; if there was none to show, .1
  // seconds keep the ultimate going.
  if (step.lasts > 0 || !posed) endStepAfter(step.lasts > 0 ? step.lasts : kBeat);
}
