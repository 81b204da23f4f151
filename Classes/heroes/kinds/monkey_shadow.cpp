/*
 * Strikes with the hero's bullets 1111, 1112 and 1221 from a double that is given a lifetime of 4.
 * The hero starts its skills through castSkill, and the state then decides whether the picture
 * plays or freezes.
 */
#include "Classes/heroes/kinds/monkey_shadow.h"

bool QZMonkeyShadow::init(QZRoleObj* caster) {
  constexpr float kLifetime = 4;
  return HeroDouble::init(caster, kRecord, kLifetime);
}

const HeroSkillSet& QZMonkeyShadow::skillSet() const {
  using S = QZMonkeyShadow;
  static const HeroSkillSet skillSet{.skills = {{51110, 0, 0, 0, kForever, as(&S::_skill_51110), {.next = {1, 2}}},
                                                {51220, 0, 0, 0, kForever, as(&S::_skill_51220)}}};
  return skillSet;
}

void QZMonkeyShadow::_skill_51110(int phase) {
  // The skill has no time limit of its own, so this last phase ends it after half a second.
  if (phase == 2) return endPhaseAfter(.5f);
  phase == 0 ? strike(1111, {kSilent}) : strike(1112);
}

void QZMonkeyShadow::_skill_51220(int) { strike(1221); }

QZSkeletonAnimation::KeyMap QZMonkeyShadow::composeSkeletonAniMap() {
  auto keys = HeroDouble::composeSkeletonAniMap();
  keys[REST] = {"random"};  // another pose every tenth of a second
  return keys;
}

/// Stands still in a random pose until it takes part in a skill.
void QZMonkeyShadow::setState_impl() {
  constexpr float kPoses = 8;
  HeroDouble::setState_impl();
  QZSkeletonAnimation* skeleton = getSkeletonAnimation();
  if (!skeleton) return;
  if (getState() == CASTING) skeleton->resume();
  // A chance of .55 gives 4.4, which is cut to frame 4.
  if (getState() == IDLE) skeleton->displayStaticFrame(static_cast<unsigned>(kPoses * chance()));
}
