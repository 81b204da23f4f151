#include "Classes/data/data_manager.h"
#include "Classes/pets/body/pet_object.h"

// When a pet may cast what it has learnt.

static const QZPetSkillData* recordOf(unsigned skill) {
  return QZDataManager::sharedManager()->getData<QZPetSkillData>(skill);
}

/// What all of a chain begin with costs nothing, and each of them knows it.
static bool isBasic(unsigned skill) { return Pet::isCommonSkill(static_cast<int>(skill)); }

float QZPetObject::skillRequiredMPByID_impl(unsigned id) const {
  constexpr unsigned kLastBuff = 299;
  constexpr float kBuff = 100;
  if (!pet_->isOwned() || isBasic(id)) return 0;
  const auto* skill = recordOf(id);
  return id <= kLastBuff ? kBuff : skill ? skill->mp_cost.raw() : 0;
}

bool QZPetObject::hasAbilityToCastSkill(unsigned id) const {
  return !isSkillOnCD(id) && getMP() >= skillRequiredMPByID_impl(id) &&
         (isBasic(id) || pet_->isSkillHasLearned(static_cast<int>(id)));
}

/// Its row says how near its target must be; the tables may say more.
bool QZPetObject::canCastSkill(unsigned id) const {
  if (!hasAbilityToCastSkill(id)) return false;
  const auto* skill = recordOf(id);
  if (skill && ((getIsClone() && !skill->clone_castable) || getHP() > skill->hp_percent_to_cast * getSumHPBase()))
    return false;
  if (skill && skill->max_dist > 0 &&
      !isTargetOfHatredInSight(static_cast<float>(skill->max_dist), static_cast<float>(skill->min_dist), true))
    return false;
  const FighterSkill* row = kind().findSkill(id);
  return !row || row->to == FLT_MAX || isTargetOfHatredInSight(row->to, row->from, true);
}

bool QZPetObject::tryCastSkill() {
  if (getBlockStr() || !newStateIsAcceptable(CASTING)) return false;
  for (const FighterSkill& skill : kind().skills) {
    if (!mayCast(skill.id) || !canCastSkill(skill.id)) continue;
    if (skill.onTerra && !isOnTerraReally()) return false;  // it lands first
    castSkill(skill.id, 0);
    if (const float mp = skillRequiredMPByID_impl(skill.id); mp > 0) increaseMP(-mp);
    if (!isBasic(skill.id)) playEffectSfx_impl(SFX_BY_ID, getCall());
    return true;
  }
  return false;
}

float QZPetObject::describedCD(unsigned id) const {
  const auto* skill = recordOf(id);
  return skill ? skill->skill_cd.raw() : QZSkilledObj::describedCD(id);
}

/// Who was on this map before goes on as he left it.
void QZPetObject::prepareInitialSkillCD() {
  if (!pet_->getCooldowns().all().empty()) return void(cooldowns() = pet_->getCooldowns());
  for (const unsigned id : getPetData().born_skill)
    if (const auto* skill = recordOf(id); skill && skill->skill_init_cd > 0) cooldowns().set(id, skill->skill_init_cd);
}
