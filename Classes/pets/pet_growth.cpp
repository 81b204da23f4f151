/*
 * Picks the values of a new pet at random and changes them when it gains levels, evolves or is
 * reborn. Tables of member pointers link the numbers in PetProgress to columns of the pet's record
 * and of the pills, so that drawing, limits and growth can loop over them. Experience flows from
 * increaseEXP through setEXP to setLevel, which lets the pet evolve and learn, and on to
 * changeLevel, which fills HP and MP and tells the body. `become` swaps just the id and the
 * record, so its callers have to bring the sums up to date afterwards.
 */
#include <algorithm>
#include <cmath>

#include "Classes/account/player.h"
#include "Classes/data/data_manager.h"
#include "Classes/heroes/hero.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/game_events.h"
#include "Classes/lib/random.h"
#include "Classes/pets/body/pet_factory.h"
#include "Classes/pets/pet.h"

// Birth, levels, stages and rebirth of a pet.

namespace {

using Number = PetProgress::Number;
using Column = QZCookedNum<float> QZPetData::*;

/// Values that are picked at random once, and don't grow with the level.
struct Base {
  Number number;
  Column least, most;
};
constexpr Base kBases[] = {{&PetProgress::baseHp, &QZPetData::hp_min, &QZPetData::hp_max},
                           {&PetProgress::baseMp, &QZPetData::mp_min, &QZPetData::mp_max},
                           {&PetProgress::baseStr, &QZPetData::str_min, &QZPetData::str_max},
                           {&PetProgress::baseDef, &QZPetData::def_min, &QZPetData::def_max}};

/// Values that can be trained. Elite pets have a higher limit: by a factor, or by a fixed amount.
struct Talent {
  Number number;
  Column least, most;
  QZCookedNum<float> QZPetPillData::*pill = nullptr;
  QZCookedNum<int> QZPetPillData::*pillPoints = nullptr;

  // `pill` is set for the qualifications and null for the special values, so it also selects the
  // rule: a qualification of 100 becomes 130, a special value of 5 becomes 6.
  float ofElite(float value) const { return pill ? value * 13 / 10 : value + 1; }
};
constexpr Talent kQualifications[] = {{&PetProgress::hpImprove, &QZPetData::hp_improve_min, &QZPetData::hp_improve_max,
                                       &QZPetPillData::hp_improve_base_improve},
                                      {&PetProgress::mpImprove, &QZPetData::mp_improve_min, &QZPetData::mp_improve_max,
                                       &QZPetPillData::mp_improve_base_improve},
                                      {&PetProgress::strImprove, &QZPetData::str_improve_min,
                                       &QZPetData::str_improve_max, &QZPetPillData::str_improve_base_improve},
                                      {&PetProgress::defImprove, &QZPetData::def_improve_min,
                                       &QZPetData::def_improve_max, &QZPetPillData::def_improve_base_improve}};
constexpr Talent kSpecial[] = {{&PetProgress::comprehension, &QZPetData::comprehension_min,
                                &QZPetData::comprehension_max, nullptr, &QZPetPillData::comprehension_improve},
                               {&PetProgress::spiritPower, &QZPetData::spirit_power_min, &QZPetData::spirit_power_max,
                                nullptr, &QZPetPillData::spirit_power_improve},
                               {&PetProgress::boneLevel, &QZPetData::bone_level_min, &QZPetData::bone_level_max,
                                nullptr, &QZPetPillData::bone_level_improve}};

// The number must be in one of the two talent tables. A base value such as baseHp is in neither,
// and the last line would then dereference the end of the table.
const Talent& talentOf(Number number) {
  for (const Talent& one : kQualifications)
    if (one.number == number) return one;
  return *std::find_if(std::begin(kSpecial), std::end(kSpecial), [&](auto& one) { return one.number == number; });
}

/// Returns a random whole number in this range.
float drawn(float least, float most) { return std::trunc(static_cast<float>((most + 1 - least) * qzChance() + least)); }

constexpr float kUsually = .1f;
// Shared by all pets. A raised probability lasts until firstInit is called for a pet in stage 1
// without a request for an elite one; that call puts it back to the usual value.
float nextEliteProbability = kUsually;

}  // namespace

void Pet::promiseElite() { nextEliteProbability = 1; }

// --- Birth

bool Pet::init(unsigned id) {
  if (!become(id)) return false;
  progress_.slots.assign(SLOTS, CLOSED);
  progress_.slots[0] = progress_.slots[1] = OPEN;
  progress_.ferity = 0;
  progress_.lifeTime = MAX_LIFE;
  refreshSums();
  recover();
  return true;
}

// Checks the record and the body factory before it changes anything, so a failed call leaves the
// pet as it was.
bool Pet::become(unsigned id) {
  const auto* data = gameData().getData<QZPetData>(id);
  if (!data || !QZPetFactory::sharedFactory()->getKind(id)) return false;
  data_ = data;
  progress_.id = id;
  return true;
}

void Pet::firstInit(bool elite) {
  constexpr int kHighest = 30;
  constexpr double kAround = 3;
  int level = 1;
  if (!elite && getStage() == 1) elite = qzChance() <= std::exchange(nextEliteProbability, kUsually);
  // A pet that isn't elite gets a level near the hero's. With a hero of level 20 and a chance of
  // .25, this is 20 + (.5 - 1) * 3 = 18.5, cut to 18. Elite pets, and pets born while there is no
  // hero, start at level 1.
  if (const Hero* hero = player().getHero(); hero && !elite)
    level = std::clamp(static_cast<int>(hero->getLevel() + (2 * qzChance() - 1) * kAround), 1, kHighest);
  // drawAttributes reads the elite flag, so it must be set before.
  progress_.isElite = elite;
  progress_.level = level;
  progress_.exp = 0;
  drawAttributes();
  progress_.skills.clear();
  if (!data_->born_skill.empty()) learnSkill(static_cast<int>(data_->born_skill.front()));
  learnOnTheWay(2, level);
  progress_.ferity = 0;
  progress_.lifeTime = MAX_LIFE;
  refreshSums();
  recover();
}

void Pet::drawAttributes() {
  const QZPetData& data = *data_;
  const auto draw = [&](const Talent& one) {
    // For a range from 5 to 8 and a chance of .5, drawn returns (8 + 1 - 5) * .5 + 5 = 7. The
    // added 1 gives the upper end the same share as the other numbers.
    const float own = drawn(data.*one.least, data.*one.most);
    progress_.*one.number = std::trunc(getIsElite() ? one.ofElite(own) : own);
  };
  for (const Base& one : kBases) progress_.*one.number = drawn(data.*one.least, data.*one.most);
  for (const Talent& one : kQualifications) draw(one);
  for (const Talent& one : kSpecial) draw(one);
}

Pet* Pet::createPerfectPet(unsigned id, int level) {
  Pet* pet = create(id);
  if (!pet) return nullptr;
  pet->progress_.isElite = true;
  // Needed for the base values; the talents drawn here are replaced by the two loops below.
  pet->drawAttributes();
  for (const Talent& one : kSpecial) pet->progress_.*one.number = (*pet->data_).*one.most;
  for (const Talent& one : kQualifications) pet->progress_.*one.number = std::trunc((*pet->data_).*one.most * 13 / 10);
  pet->learnAllSkills();
  pet->changeLevel(level);  // doesn't let the pet evolve
  return pet;
}

// --- Highest possible values

float Pet::getHighest(Number number) const {
  const Talent& one = talentOf(number);
  // For an elite pet with a maximum of 100 in its record and pills worth 10, the limit is 130 + 10
  // = 140. The pills are added after the elite factor, so it doesn't multiply them.
  const float own = std::trunc((*data_).*one.most),
              pills = one.pill ? getPillBonus(one.pill) : getPillBonus(one.pillPoints);
  return (getIsElite() ? one.ofElite(own) : own) + pills;
}

float Pet::getLowest(Number number) const {
  const Talent& one = talentOf(number);
  const float own = std::trunc((*data_).*one.least);
  return getIsElite() ? one.ofElite(own) : own;
}

bool Pet::isAllQualificationsReachMax() const {
  return std::all_of(std::begin(kQualifications), std::end(kQualifications),
                     [&](const Talent& one) { return progress_.*one.number >= getHighest(one.number); });
}

void Pet::resetSpecialAttribute() {
  // The lower end ignores pills, the upper one includes them. An elite pet with 2 to 5 in its
  // record and one pill point draws from 3 to 7.
  for (const Talent& one : kSpecial) progress_.*one.number = drawn(getLowest(one.number), getHighest(one.number));
  refresh();
  post(QZ_EVENT_PET_INFO_CHANGED, this);
}

void Pet::cutToHighest() {
  const auto cut = [&](const Talent& one) {
    progress_.*one.number = std::trunc(std::min<float>(progress_.*one.number, getHighest(one.number)));
  };
  for (const Talent& one : kQualifications) cut(one);
  for (const Talent& one : kSpecial) cut(one);
}

// --- Levels

long long Pet::getEXPBase() const {
  constexpr long long kSteeperFrom = 10;
  const long long level = getLevel();
  // Linear at first, since the second formula is negative up to level 8. Level 10 needs 500, level
  // 11 needs 121 * 5 = 605.
  return level <= kSteeperFrom ? 50 * level : level * level * (2 * level - 17);
}

void Pet::setEXP(long long exp) {
  exp = std::clamp<long long>(exp, 0, INT_MAX);
  const int before = getLevel();
  // Each step pays for the level it leaves. At level 1, 180 points pay 50 and then 100, which
  // leaves level 3 with 30 points. At the highest level the rest is dropped.
  while (getLevel() < MAX_LEVEL && exp >= getEXPBase()) {
    exp -= getEXPBase();
    progress_.level = getLevel() + 1;
  }
  progress_.exp = getLevel() < MAX_LEVEL ? static_cast<int>(exp) : 0;
  if (const int level = getLevel(); level != before) {
    // The loop counted in the level field itself, because getEXPBase reads it. The old level is
    // put back so that setLevel sees the whole climb and teaches the skills in between.
    progress_.level = before;
    setLevel(level);
  }
}

void Pet::increaseEXP(long long more) {
  const int before = getLevel();
  setEXP(getEXP() + more);
  // A new level has already been reported by changeLevel, so the body gets one kind of news, not
  // both.
  if (getLevel() == before) tell(PetBody::NewExp);
  if (isOwned()) savedGame().setSaveFlag(SavedGame::SAVE_PETS);
}

void Pet::changeLevel(int level) {
  progress_.level = std::clamp(level, 1, MAX_LEVEL);
  refreshSums();
  // The sums must be fresh here, as the pet gets full HP and MP for its new level.
  hp_ = getSumHPBase();
  mp_ = getSumMPBase();
  tell(PetBody::NewLevel);
}

void Pet::setLevel(int level) {
  const int before = getLevel();
  progress_.level = std::clamp(level, 1, MAX_LEVEL);
  // evolve reads the level, so the new one is stored first. The change of kind is announced at the
  // end, when sums, HP and MP fit the new level, because listeners replace the body then.
  const bool evolved = evolve();
  learnOnTheWay(before, getLevel());
  changeLevel(getLevel());
  if (evolved) refreshKind();
}

// --- Stages. Each one is another kind, while the pet keeps its number

unsigned Pet::getStageID(unsigned stage) const {
  const auto* first = gameData().getData<QZPetData>(data_->base_id);
  // The ids of a family are consecutive: if it begins with id 100 in stage 1, stage 3 has id 102.
  return first && stage >= first->stage ? data_->base_id + stage - first->stage : 0;
}

void Pet::refreshKind() {
  if (isOwned()) post(QZ_EVENT_PET_LIST_CHANGED, this);
}

/// Returns false if the pet doesn't evolve.
bool Pet::evolve() {
  struct Change {
    int level;
    unsigned stage;
  };
  constexpr Change kChanges[] = {{31, 3}, {16, 2}};
  constexpr unsigned kHighestOfWild = 2;
  // The highest stage comes first, and the first entry that applies decides. An owned pet of stage
  // 1 that jumps to level 31 goes straight to stage 3; a wild one skips that entry and goes to
  // stage 2.
  for (const auto& [level, stage] : kChanges) {
    if (getLevel() < level || (!isOwned() && stage > kHighestOfWild)) continue;
    return getStage() < stage && become(getStageID(stage));
  }
  return false;
}

Pet::Evolution Pet::superEvolution(const std::vector<int>& pills) {
  if (getLevel() < LEVEL_OF_LAST_STAGE) return LEVEL_TOO_LOW;
  if (data_->evolution_id == 0) return NEVER;
  if (getStage() + 1 < LAST_STAGE) return STAGE_TOO_LOW;
  const auto isPill = [](int id) { return gameData().getData<QZPetPillData>(static_cast<unsigned>(id)) != nullptr; };
  if (std::none_of(pills.begin(), pills.end(), isPill)) return NO_PILLS;
  if (getStage() >= LAST_STAGE || !become(getStageID(LAST_STAGE))) return NEVER;
  // Pill i goes into slot i, even if that was closed; ids that aren't pills leave their slot
  // unchanged. This comes before growOnRebirth, whose limits include the pills.
  for (size_t i = 0; i < pills.size() && i < progress_.slots.size(); ++i)
    if (isPill(pills[i])) progress_.slots[i] = pills[i];
  growOnRebirth();
  for (const Talent& one : kSpecial) progress_.*one.number = progress_.*one.number + 1;
  if (const int ultimate = static_cast<int>(data_->born_skill.empty() ? 0 : data_->born_skill.back()); ultimate)
    learnSkill(ultimate);
  refresh();
  recover();
  refreshKind();
  return EVOLVED;
}

void Pet::rebirth() {
  const bool last = getStage() >= LAST_STAGE;
  if (!become(last ? data_->super_evolution_id : data_->base_id)) return;
  // The elite flag and the new record both raise or change the limits that growOnRebirth applies,
  // so they are set before it.
  progress_.isElite = true;
  progress_.level = last ? LEVEL_OF_LAST_STAGE : 1;
  forgetSkillsOfOthers();
  growOnRebirth();
  refresh();
  recover();
  refreshKind();
}

/// Each qualification grows a little, and two random ones a lot; both may be the same one.
void Pet::growOnRebirth() {
  constexpr float kEach = 10, kLeap = 25, kLastLeap = 40;
  const float leap = getStage() >= LAST_STAGE ? kLastLeap : kLeap;
  const size_t leaps[] = {qzRandomIndex(std::size(kQualifications)), qzRandomIndex(std::size(kQualifications))};
  for (const Talent& one : kQualifications) progress_.*one.number += kEach;
  // In the last stage, a qualification gains 10, or 50 with one leap, or 90 if both leaps hit it;
  // the limit is applied after that.
  for (const size_t at : leaps) progress_.*kQualifications[at].number += leap;
  for (const Talent& one : kQualifications)
    progress_.*one.number = std::trunc(std::min<float>(progress_.*one.number, getHighest(one.number)));
  progress_.exp = 0;
}
