/*
 * Computes what a pet's attributes add up to, and keeps its HP, MP and life points in step with
 * them. The sums are derived: refreshSums builds them anew from progress, gear and skills, so
 * whoever changes one of these has to call it. refresh also adjusts HP and MP and tells the body.
 * wayBack and copy use refreshSums alone and then set HP and MP themselves.
 */
#include "Classes/pets/pet.h"

#include <algorithm>
#include <cmath>

#include "Classes/data/data_manager.h"
#include "Classes/items/gear/pet_equip_item.h"
#include "Classes/lib/game_events.h"

// The attributes of a pet, and its life points.

void Pet::tell(PetBody::News news) const {
  // A pet may have no body; then nobody needs the news.
  if (getBody()) getBody()->petChanged(news);
}

void Pet::refresh() {
  // Compared with the old sums, so this has to come before refreshSums. If the sum grows from 100
  // to 120, a pet with 100 HP gets 120, while one with 90 keeps 90. If it shrinks to 80, both have
  // 80.
  const bool whole = hp_ >= getSumHPBase(), full = mp_ >= getSumMPBase();  // full HP and MP stay full
  refreshSums();
  hp_ = whole ? getSumHPBase() : std::min<float>(hp_, getSumHPBase());
  mp_ = full ? getSumMPBase() : std::min<float>(mp_, getSumMPBase());
  tell(PetBody::NewAttributes);
}

/// Percentages are applied after the sums that they refer to.
void Pet::refreshSums() {
  const auto atLevel = [&](float base, float each, float factor) {
    // Base 100, 2.5 for each level, level 3 and factor 1.5 make 111.25, which is cut to 111.
    return std::trunc(base + each * static_cast<float>(getLevel()) * factor);
  };
  const PetProgress& own = progress_;
  base_ = {atLevel(own.baseHp, own.hpImprove, data_->hp_factor), atLevel(own.baseMp, own.mpImprove, data_->mp_factor),
           atLevel(own.baseStr, own.strImprove, data_->str_factor),
           atLevel(own.baseDef, own.defImprove, data_->def_factor)};
  // The methods below add to these. Without the reset each refresh would count the same gear and
  // skills again.
  for (PetPropPlus* gained : {&byGear_, &bySkills_, &byPassives_, &bySuit_}) gained->reset();
  addGear();
  addSkills();
  addPassiveSkills();
  if (isEquipsMakeUpASuit()) addSuitBenefits();
}

int Pet::calculateFightPower() const {
  constexpr float kEach = 40;
  const PetProgress& own = progress_;
  float power =
      static_cast<float>(getStage() * 1000 + static_cast<unsigned>(getLevel()) * 20 + own.skills.size() * 100);
  power += (own.comprehension + own.boneLevel + own.spiritPower) * 1000;
  power += (own.hpImprove + own.mpImprove + own.strImprove + own.defImprove) * 10;
  power += own.baseStr + own.baseDef + own.baseHp * .08f + own.baseMp * .12f;
  for (const auto& piece : gear_) {
    const float enhanced = valueOr(piece->getAttribute(ENHANCEMENT)), degree = valueOr(piece->getAttribute(DEGREE));
    // Enhancement counts twice: with enhancement 3 and degree 2 it is (3 + 2) * 3 * 40 = 600. At
    // enhancement 0 the degree adds nothing.
    power += static_cast<float>(piece->getGrade() * 100) + (enhanced + degree) * enhanced * kEach;
  }
  for (const int id : own.passiveSkills)
    if (const auto* skill = gameData().getData<QZPetSkillData>(static_cast<unsigned>(id)))
      power += static_cast<float>(skill->grade * 100);
  return static_cast<int>(std::lround(power));
}

// --- Life points

void Pet::beCatched() {
  if (!isOwned()) progress_.ferity = 1;
}

void Pet::increaseLife(int more) {
  // `more` may be negative. The order of the checks below matters: without life points it is dead,
  // whatever its HP, and a fighting pet with both stays in its fight.
  progress_.lifeTime = std::clamp(progress_.lifeTime + more, 0, MAX_LIFE);
  if (progress_.lifeTime == 0) return setTameState(DEAD);
  if (getHP() <= 0) return setTameState(BADLY_HURT);
  if (getTameState() != FIGHTING) setTameState(RESTING);
}

void Pet::rest(float hp, float mp, const Cooldowns& cooldowns) {
  hp_ = hp;
  mp_ = mp;
  cooldowns_ = cooldowns;
}

void Pet::recover() {
  hp_ = getSumHPBase();
  mp_ = getSumMPBase();
  cooldowns_.clear();
  resetPassiveSkillCount();
  tell(PetBody::Cured);
}

std::function<void()> Pet::wayBack() {
  // The state is captured by value, and `self` keeps the pet alive as long as somebody holds the
  // function.
  return [self = Ref<Pet>(this), before = progress_, gear = gear_, hp = getHP(), mp = getMP()] {
    const bool hasChangedKind = before.id != self->progress_.id;
    self->become(before.id);
    // Puts the old progress back and hands out the present slots in one go, as they are needed for
    // the comparison. A slot that was closed then and isn't now becomes OPEN, without what may
    // have been put in since.
    const auto slots = std::exchange(self->progress_, before).slots;
    // slots that the player has bought since are kept
    for (size_t i = 0; i < std::min(slots.size(), before.slots.size()); ++i)
      if (before.slots[i] == CLOSED && slots[i] != CLOSED) self->progress_.slots[i] = OPEN;
    self->gear_ = gear;
    self->refreshSums();
    // Sets HP and MP to exactly what they were. The cooldowns stay as they are now.
    self->rest(hp, mp, self->cooldowns_);
    self->tell(PetBody::NewAttributes);
    if (hasChangedKind) self->refreshKind();
    post(QZ_EVENT_PET_INFO_CHANGED, self);
  };
}

Pet* Pet::copy() const {
  Pet* other = create(progress_.id);
  if (!other) return nullptr;
  other->progress_ = progress_;
  other->gear_ = gear_;
  // The sums come from the progress and gear just copied. HP and MP are the pet's present ones,
  // not full, but the copy starts without cooldowns.
  other->refreshSums();
  other->rest(getHP(), getMP(), {});
  return other;
}
