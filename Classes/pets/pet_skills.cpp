/*
 * Gives a pet its skills and turns them into values. The list skills grows with the level or is
 * drawn anew by resetSkill; passiveSkills comes from books and is kept sorted by id. addSkills and
 * addPassiveSkills translate the two lists into the bonuses bySkills_ and byPassives_. resetSkill
 * and learnPassiveSkill call refresh after their changes, whereas learnSkill, learnOnTheWay,
 * learnAllSkills and forgetSkillsOfOthers change the list alone.
 */
#include <algorithm>

#include "Classes/data/data_manager.h"
#include "Classes/lib/game_events.h"
#include "Classes/lib/random.h"
#include "Classes/pets/pet.h"

// The skills of a pet: those that it learns while growing, and those from books.

namespace {

// These four ids must stay consecutive, because getSkillEffectValueByID tests them as a range.
constexpr int kStronger = 200500, kTougher = 200501, kMoreHP = 200502, kMoreMP = 200503;
constexpr int kAttributeSkills[] = {kStronger, kTougher, kMoreHP, kMoreMP, Pet::STRIKES_BACK, Pet::SUFFERS_HALF};
constexpr int kBuffSkills[] = {290, 291, 292, 293, 294, 295};
constexpr int kOwnSkills = 210000;  // larger ids belong to one family

const QZPetSkillData* recordOf(int id) { return gameData().getData<QZPetSkillData>(static_cast<unsigned>(id)); }

bool has(const std::vector<QZCookedNum<int>>& list, int id) {
  return std::find(list.begin(), list.end(), id) != list.end();
}

/// Returns a random skill that isn't known yet; 0 if all are known.
template <class List>
int anyNew(const List& list, const std::vector<QZCookedNum<int>>& known) {
  std::vector<int> left;
  for (const auto id : list)
    if (!has(known, static_cast<int>(id))) left.push_back(static_cast<int>(id));
  return left.empty() ? 0 : anyOf(left);
}

/// The bonuses of passive skills that always work. Others work once, or are triggered in a fight.
struct Gain {
  unsigned effect;
  PetPropPlus::Bonus bonus;
  bool alone = false;  ///< if there are several, only the last one counts
};
// Maps the effect numbers in the skill records to bonuses. addPassiveSkills ignores an effect that
// isn't listed, except kShareOfHP, which it must first multiply by the HP.
constexpr Gain kGains[] = {
    {4, &PetPropPlus::dodge},     {5, &PetPropPlus::criticalDamageRate}, {6, &PetPropPlus::selfDamageRate},
    {14, &PetPropPlus::critical}, {17, &PetPropPlus::paceRate, true},    {18, &PetPropPlus::masterPaceRate, true},
    {19, &PetPropPlus::hp},       {27, &PetPropPlus::mpRecover}};
constexpr unsigned kShareOfHP = 20;
constexpr int kAlways = 1;  // value of effect_flag

}  // namespace

bool Pet::isSkillHasLearned(int id) const { return has(progress_.skills, id); }

void Pet::learnSkill(int id) {
  if (!isSkillHasLearned(id)) progress_.skills.emplace_back(id);
}

// --- Learning by growing

/// Lets the pet learn skills at random: at each level one of its kind, and at each third level one that all kinds can
/// learn.
void Pet::learnOnTheWay(int from, int to) {
  constexpr int kSecond = 2, kEach = 3;
  // Growing from 1 to 2 teaches nothing yet. A later call that starts at 2 makes up for it by
  // including level 2 itself, so from 2 to 5 covers the levels 2, 3, 4 and 5.
  if (to < from || (from < kSecond && to <= kSecond)) return;
  for (int level = from == kSecond ? from : from + 1; level <= to && hasRoomForSkill(); ++level) {
    learnOwnSkill();
    // Room is tested again, since the pet's own skill may have taken the last place. The common
    // skills come at levels 2, 5, 8 and so on.
    if (hasRoomForSkill() && level >= kSecond && (level - kSecond) % kEach == 0) learnCommonSkill();
  }
  std::sort(progress_.skills.begin(), progress_.skills.end(), std::greater<int>());
}

void Pet::learnOwnSkill() {
  constexpr double kLearns = .3;
  const int id = anyNew(data_->born_skill, progress_.skills);
  if (id && qzChance() <= kLearns) learnSkill(id);
}

void Pet::learnCommonSkill() {
  constexpr double kLearns = .4;
  // The list is chosen before looking at what is left in it. If the pet knows all of that list, it
  // learns nothing this time, even if the other list has new skills.
  const int id = qzRandomIndex(2) ? anyNew(kBuffSkills, progress_.skills) : anyNew(kAttributeSkills, progress_.skills);
  if (id && qzChance() <= kLearns) learnSkill(id);
}

void Pet::learnAllSkills() {
  // Starts from an empty list and doesn't ask hasRoomForSkill, so the pet may get more skills than
  // growing would allow.
  progress_.skills.clear();
  for (const int id : kBuffSkills) learnSkill(id);
  for (const int id : kAttributeSkills) learnSkill(id);
  for (const unsigned id : data_->born_skill) learnSkill(static_cast<int>(id));
}

void Pet::forgetSkillsOfOthers() {
  std::erase_if(progress_.skills, [&](int id) {
    const auto& born = data_->born_skill;
    // Ids below kOwnSkills are shared by all families and stay. The others are compared with
    // data_, which must already be that of the pet's present kind.
    return id >= kOwnSkills && std::find(born.begin(), born.end(), static_cast<unsigned>(id)) == born.end();
  });
}

/// Replaces the pet's skills with random ones. Each further skill is less likely.
void Pet::resetSkill() {
  constexpr double kFirst = .95, kLess = .1, kMin = .3;
  constexpr int kTries = 3, kLastTries = 5;
  // Skills whose record forbids a reset survive and don't count against the rounds below. A skill
  // without a record is dropped.
  std::erase_if(progress_.skills, [](int id) {
    const auto* skill = recordOf(id);
    return !skill || skill->can_reset;
  });
  std::vector<int> pool(data_->born_skill.begin(), data_->born_skill.end());
  pool.insert(pool.end(), std::begin(kAttributeSkills), std::end(kAttributeSkills));
  pool.insert(pool.end(), std::begin(kBuffSkills), std::end(kBuffSkills));
  double likely = kFirst;
  // There is one round for each point of comprehension, less one at the last stage. With 5 points
  // below that stage, the chances are .95, .85, .75, .65 and .55; they never fall below .3.
  for (int left = static_cast<int>(progress_.comprehension) - (getStage() >= LAST_STAGE); left > 0; --left) {
    const size_t before = progress_.skills.size();
    // A draw may hit a known skill, which learnSkill ignores. The unchanged size shows this, and
    // the draw is repeated up to 3 times, or 5 once the chance is at its minimum.
    if (likely > qzChance())
      for (int tries = likely > kMin ? kTries : kLastTries; tries > 0 && progress_.skills.size() == before; --tries)
        learnSkill(anyOf(pool));
    likely = std::max(kMin, likely - kLess);
  }
  refresh();
  post(QZ_EVENT_PET_INFO_CHANGED, this);
}

// --- Values

float Pet::getSkillEffectValueByID(int id) const {
  constexpr float kHalf = .5f, kAtLeast = .05f;
  if (!isSkillHasLearned(id)) return 0;
  const auto stage = static_cast<float>(getStage());
  // Needs no record: at stage 3 with bone level 2, this is (.03 + .05) * 2 * .5 = .08.
  if (id == STRIKES_BACK) return (stage / 100 + kAtLeast) * getBoneLevel() * kHalf;
  if (id == SUFFERS_HALF) return kHalf;
  const auto* skill = recordOf(id);
  if (!skill) return 0;
  if (has({std::begin(kBuffSkills), std::end(kBuffSkills)}, id)) return skill->factor_a * stage * getSpiritPower();
  // Other learned skills, such as those of one family, have no value here.
  if (id < kStronger || id > kMoreMP) return 0;
  // With factor_a 2, factor_b 1, stage 3, spirit power 10 and bone level 4, this is 60 + 12 = 72.
  return skill->factor_a * stage * getSpiritPower() + skill->factor_b * stage * getBoneLevel();
}

float Pet::getBuffSkillDurationByID(int id) const {
  // Returns -1 for a skill that isn't a buff. Whether the pet has learned it isn't tested.
  if (!has({std::begin(kBuffSkills), std::end(kBuffSkills)}, id)) return -1;
  return static_cast<float>(getStage() * 5 + 30) * getBoneLevel() * .5f;
}

bool Pet::hasPassiveSkillLeft(const QZPetSkillData& skill) const {
  constexpr int kForever = -1;
  const auto used = passivesUsed_.find(skill.id);
  // A skill with times 2 is left after one use and gone after two. A skill without an entry counts
  // as unused.
  return skill.times == kForever || (used == passivesUsed_.end() ? 0 : used->second) < skill.times;
}

void Pet::addSkills() {
  // These are assignments, so repeated calls don't add up, and a skill that was lost sets its
  // bonus back to 0.
  bySkills_.str = getSkillEffectValueByID(kStronger);
  bySkills_.def = getSkillEffectValueByID(kTougher);
  bySkills_.hp = getSkillEffectValueByID(kMoreHP);
  bySkills_.mp = getSkillEffectValueByID(kMoreMP);
}

void Pet::addPassiveSkills() {
  // Bonuses are added to what byPassives_ already holds, so it must be reset before each call.
  for (const int id : progress_.passiveSkills) {
    const auto* skill = recordOf(id);
    if (!skill || skill->effect_flag != kAlways) continue;
    for (const auto& [effect, value] : skill->effect) {
      const auto gain = std::find_if(std::begin(kGains), std::end(kGains),
                                     [&, effect = effect](auto& one) { return one.effect == effect; });
      // The ids are in ascending order, so for a bonus that counts alone the skill with the
      // largest id wins.
      if (gain != std::end(kGains)) gain->alone ? byPassives_.*gain->bonus = value : byPassives_.*gain->bonus += value;
      // A share of .1 with an HP base of 500 adds 50.
      if (effect == kShareOfHP) byPassives_.hp += getSumHPBase() * value;
    }
  }
}

// --- Learning from books

bool Pet::canLearnPassiveSkill(int id, std::string* why) const {
  const auto* skill = recordOf(id);
  const auto better = [&](int known) {
    const auto* other = recordOf(known);
    // Within one type a larger id means a better skill. The same or a better one blocks the book,
    // a lesser one doesn't.
    return skill && other && other->skill_type == skill->skill_type && known >= id;
  };
  const char* reason = !skill ? "学所技能信息错误"
                       : std::any_of(progress_.passiveSkills.begin(), progress_.passiveSkills.end(), better)
                           ? "同类技能只能学习更高品质的！"
                           : nullptr;
  if (reason && why) *why = reason;
  return !reason;
}

bool Pet::learnPassiveSkill(int id, std::string* text) {
  constexpr size_t kMax = 4;
  // Lets the rest of the method write its message even if the caller passed null.
  std::string ignored, &said = text ? *text : ignored;
  if (!canLearnPassiveSkill(id, &said)) return false;
  auto& known = progress_.passiveSkills;
  // canLearnPassiveSkill has ruled out the same or a better skill of this type, so a match is a
  // lesser one. It has also made sure that the record of id exists.
  const auto worse = std::find_if(known.begin(), known.end(), [&](int other) {
    const auto* record = recordOf(other);
    return record && record->skill_type == recordOf(id)->skill_type;
  });
  // The more skills the pet knows, the more likely it forgets one.
  const double keepsAll = known.empty()         ? 1
                          : known.size() < kMax ? .2 - .05 * static_cast<double>(known.size() - 1)
                                                : -1;
  // An upgrade takes the place of the lesser skill without a roll. Otherwise the chance to keep
  // all is 1 with no skill, .2 with one, .15 with two and .1 with three; from four on it is -1, so
  // one is always replaced.
  if (worse != known.end()) {
    *worse = id;
    said = "学习更高等级的技能成功！";
  } else if (qzChance() <= keepsAll) {
    known.emplace_back(id);
    said = "学习成功！";
  } else {
    auto& forgotten = known[qzRandomIndex(known.size())];
    const auto* record = recordOf(forgotten);
    // The old name must be read before the new id overwrites the entry.
    said = "学习成功！技能<" + (record ? record->name : std::string()) + ">被替换！";
    forgotten = id;
  }
  // Restores the order on which addPassiveSkills relies. The references into the list may point to
  // other skills afterwards.
  std::sort(known.begin(), known.end());
  // Must come before takeOnce, which measures and limits HP and MP by the pet's sums.
  refresh();
  const auto& learnt = *recordOf(id);
  if (learnt.effect_flag == kAlways)
    for (const auto& [effect, value] : learnt.effect) takeOnce(effect, value);
  post(QZ_EVENT_PET_INFO_CHANGED, this);
  return true;
}

/// Applies the immediate effect of a book.
void Pet::takeOnce(unsigned effect, float value) {
  // Effects other than these five leave both amounts at 0 and so change nothing.
  constexpr unsigned kHP = 1, kPartOfHP = 2, kPartOfMP = 3, kLifeLost = 7, kLifeGained = 15;
  if (effect == kLifeLost || effect == kLifeGained)
    return increaseLife(static_cast<int>(effect == kLifeLost ? -value : value));
  // With an HP base of 200, a part of .25 restores 50.
  const float hp = effect == kHP         ? value
                   : effect == kPartOfHP ? value * getSumHPBase()
                                         : 0,
              mp = effect == kPartOfMP ? value * getSumMPBase() : 0;
  // While the pet has a body, the recovery goes to the body instead of the values stored here.
  // Without one, the sums are the limit: 90 of 100 HP plus 30 gives 100.
  if (getBody()) return getBody()->recover(hp, mp);
  hp_ = std::min(hp_ + hp, getSumHPBase());
  mp_ = std::min(mp_ + mp, getSumMPBase());
}
