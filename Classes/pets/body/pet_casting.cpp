/*
 * Decides when a pet may cast a skill, casts it and takes the MP. In a fight tryCastSkill takes
 * the first suitable skill in the order of the kind's list, while castSkillNaturally lets a
 * behaviour tree name one or pass the choice on. Both rely on canCastSkill, which adds HP,
 * distance and height to the cooldown, MP and learning checks of hasAbilityToCastSkill. Blessings
 * have their own loop, which applies buffs directly. The costs go through payFor.
 */
#include "Classes/data/data_manager.h"
#include "Classes/pets/body/pet_object.h"
#include "Classes/world/buffs/buff_factory.h"
#include "Classes/world/buffs/buff_obj.h"

// When a pet casts its skills, and how it strengthens its master.

static const QZPetSkillData* recordOf(unsigned skill) { return gameData().getData<QZPetSkillData>(skill); }

/// Returns whether this is the family's basic attack, which is free and always known.
static bool isBasic(unsigned skill) { return Pet::isCommonSkill(static_cast<int>(skill)); }

// Wild pets and basic attacks pay nothing. For other skills an id up to 299 costs a flat 100,
// whatever its record says, so blessing 290 costs 100; higher ids cost their mp_cost, or 0 without
// a record.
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

/// The skill's row has the maximum distance; the tables may add conditions.
bool QZPetObject::canCastSkill(unsigned id) const {
  if (!hasAbilityToCastSkill(id)) return false;
  const auto* skill = recordOf(id);
  // The percentage is used as a factor of full HP: with 0.3 and 1000 HP, the skill becomes
  // available at 300 HP or less.
  if (skill && ((getIsClone() && !skill->clone_castable) || getHP() > skill->hp_percent_to_cast * getSumHPBase()))
    return false;
  // A maximum of 0 means that the record sets no limit on the distance.
  if (skill && skill->max_dist > 0 &&
      !isTargetOfHatredInSight(static_cast<float>(skill->max_dist), static_cast<float>(skill->min_dist), true))
    return false;
  if (skill && skill->max_vertical_dist > 0 && getTargetOfHatred()) {
    const float way = getTargetOfHatred()->getObjCenter().y - getObjCenter().y;
    // Both limits are compared with the square of the height difference, which makes above and
    // below equal. With a maximum of 2500 the target must be less than 50 higher or lower.
    if (way * way < static_cast<float>(skill->min_vertical_dist) ||
        way * way >= static_cast<float>(skill->max_vertical_dist))
      return false;
  }
  const FighterSkill* row = kind().findSkill(id);
  // FLT_MAX marks a row without a range of its own.
  return !row || row->to == FLT_MAX || isTargetOfHatredInSight(row->to, row->from, true);
}

/// Returns whether this is the ultimate of a family, such as 210040 of the foxes.
static bool isUltimate(unsigned skill) { return skill % 1000 == 40; }

bool QZPetObject::tryCastSkill() {
  if (getBlockStr() || !newStateIsAcceptable(CASTING)) return false;
  for (const FighterSkill& skill : kind().skills) {
    // The condition after the colon includes the ||. With the task CAST_ULTIMATE just the id
    // counts, so cooldown, MP, range and mayCast are not asked.
    if (task_ == CAST_ULTIMATE ? !isUltimate(skill.id) : !mayCast(skill.id) || !canCastSkill(skill.id)) continue;
    // Gives up instead of going on to the next skill, so that a later one in the list doesn't take
    // the place of this one while the pet is in the air.
    if (skill.onTerra && !isOnTerraReally()) return false;  // the pet must land first
    castSkill(skill.id, 0);
    payFor(skill.id);
    if (!isBasic(skill.id)) playEffectSfx_impl(SFX_BY_ID, getCall());
    // The ultimate is cast once; updateGameState then makes the pet leave as soon as it is idle.
    if (task_ == CAST_ULTIMATE) task_ = LEAVE;
    return true;
  }
  return false;
}

void QZPetObject::payFor(unsigned skill) {
  if (const float mp = skillRequiredMPByID_impl(skill); mp > 0) increaseMP(-mp);
}

/// Strengthens the pet's master or the pet itself while there is no enemy.
void QZPetObject::tryCastBuffSkill() {
  constexpr float kEach = 180;  // seconds
  constexpr struct {
    unsigned skill, buff;
    bool isForMaster = true;
  } kBlessings[] = {{290, 200500}, {291, 200501},        {292, 200502},
                    {293, 200503}, {294, 200504, false}, {295, 200505, false}};
  if (getIsClone() || !isFightable(getMaster())) return;
  for (const auto& [skill, buff, isForMaster] : kBlessings) {
    // Checked again before each blessing, because every one cast lowers mp_. An owned pet with 400
    // of 500 MP casts two at 100 each, then stops at 200, below the half of 250.
    if (mp_ < getSumMPBase() / 2) return;  // keeps the rest for other skills
    const Ref<QZBuffObj> one(hasAbilityToCastSkill(skill) ? QZBuffFactory::sharedFactory()->createBuff(buff, *this)
                                                          : nullptr);
    if (!one) continue;
    QZGameObj& target = isForMaster ? *getMaster() : *this;
    // The old buff of this id goes first, so that the new one replaces it.
    target.removeBuff(buff, true);
    one->setEffectValue(pet_->getSkillEffectValueByID(static_cast<int>(skill)));
    one->setDuration(pet_->getBuffSkillDurationByID(static_cast<int>(skill)));
    one->applyToTarget(&target, nullptr);
    // Blessings don't pass through castSkill, so their cooldown is set here.
    cooldowns().set(skill, kEach);
    payFor(skill);
  }
}

// --- For behaviour trees

bool QZPetObject::castSkillNaturally(int skill) {
  if (skill == ANY_OF_ITS_KIND) return tryCastSkill();
  // Blessings and passive skills report success even if nothing was cast, so a tree can't tell the
  // difference from the result.
  if (skill == ANY_BLESSING) return tryCastBuffSkill(), true;
  if (skill == ANY_PASSIVE) return tryCastPassiveSkill(), true;
  const auto id = static_cast<unsigned>(skill);
  if (skill <= 0 || !kind().findSkill(id) || !newStateIsAcceptable(CASTING) || !canCastSkill(id)) return false;
  castSkill(id, 0);
  payFor(id);
  return true;
}

bool QZPetObject::jumpNaturally(int orientation) {
  constexpr float kUp = 10;
  // A vertical speed other than 0 means that the pet is already rising or falling, which rules out
  // a second jump in the air.
  if (getBlockApproach() || isDead() || isCastingSkillNaturally() || getState() == HURT || getVelocity().y != 0)
    return false;
  // Orientations 0 and 1 turn the pet and make it jump forward; another value makes it jump
  // straight up and keep its orientation.
  const bool aside = orientation == 0 || orientation == 1;
  if (aside) setOrientation(orientation);
  setVelocity({aside ? forward(getPaceLength()) : 0, kUp});
  setIsOnTerra(false);
  startFalling();
  return true;
}

float QZPetObject::describedCD(unsigned id) const {
  const auto* skill = recordOf(id);
  return skill ? skill->skill_cd.raw() : QZSkilledObj::describedCD(id);
}

/// A pet that was on this map before keeps its cooldowns.
void QZPetObject::prepareInitialSkillCD() {
  if (!pet_->getCooldowns().all().empty()) return void(cooldowns() = pet_->getCooldowns());
  for (const unsigned id : getPetData().born_skill)
    if (const auto* skill = recordOf(id); skill && skill->skill_init_cd > 0) cooldowns().set(id, skill->skill_init_cd);
}
