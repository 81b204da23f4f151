/*
 * Holds the bosses of a wheel fight as sections of waves of gangs, with one boss per gang, and
 * finds out where the fight stands. Reading drops what can't appear and closes the gaps, so a
 * GangPlace counts positions in the filtered lists, not in the server's data. Progress isn't
 * stored separately: each query walks the lists and looks for the first boss that isn't dead.
 * Writing produces the same nested form that reading accepts.
 */
#include "Classes/levels/ghost_town/wheel_bosses.h"

#include <algorithm>

#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/lib/json.h"

using Boss = QZLevelWheelFightingBossInfo;
using Bosses = QZLevelWheelFightingEmitInfo;

int Boss::getGameObjID() const { return getIntValueFromJson(sent["enemyid"], 0); }

// The two kinds of boss keep their level under different keys. A missing level, zero or a negative
// number becomes 1.
int Boss::getGameObjLevel() const { return std::max(1, getIntValueFromJson(sent[isCopy() ? "rolelv" : "enemylv"], 1)); }

// --- Server format

static Boss readBoss(const Json::Value& json) {
  Boss boss{.sent = json};
  // A boss without this key is fresh and has full HP. Values outside the range are cut, so 1.5
  // becomes 1.
  boss.remainHPInPercent = std::clamp(getFloatValueFromJson(json["hpremain"], 1), 0.f, 1.f);
  boss.isDead = getIntValueFromJson(json["isdead"], 0);
  return boss;
}

// Begins with the server's own description, so keys that this code doesn't know survive saving.
// Just the two values that change in a fight are replaced.
static Json::Value write(const Boss& boss) {
  Json::Value json = boss.sent;
  json["hpremain"] = boss.remainHPInPercent.raw();
  json["isdead"] = boss.isDead;
  return json;
}

/// Unknown enemies can't appear, and would count as defeated.
static bool canCome(const Json::Value& boss) {
  if (!boss.isObject()) return false;
  const auto id = [&](const char* key) { return static_cast<unsigned>(getIntValueFromJson(boss[key], 0)); };
  // A copy needs a known role and also an enemy id, because getGameObjID returns the enemy id for
  // copies too.
  return boss.isMember("roleid") ? id("enemyid") && gameData().getData<QZRoleData>(id("roleid"))
                                 : gameData().getData<QZEnemyData>(id("enemyid")) != nullptr;
}

/// Leaves out sections and waves without a boss, so that the others are numbered without gaps.
bool Bosses::deserializeFromJsonValue(const Json::Value& sections) {
  // Old bosses are dropped first, so after a failed read the object is empty and not a mixture.
  sections_.clear();
  if (!sections.isArray()) return false;
  for (const Json::Value& waves : sections) {
    Section section;
    // Anything but an array is replaced by a null value, over which the loop makes no pass. An
    // object would otherwise be walked member by member.
    for (const Json::Value& gangs : waves.isArray() ? waves : Json::Value()) {
      Wave wave;
      for (const Json::Value& boss : gangs.isArray() ? gangs : Json::Value())
        if (canCome(boss)) wave.push_back(readBoss(boss));
      if (!wave.empty()) section.push_back(std::move(wave));
    }
    // Example: with A, B and C known and X unknown, [[[A],[X]], [[X]], [[B,C]]] becomes [[[A]],
    // [[B,C]]]. B is then found at section 1, emitter 0, gang 0.
    if (!section.empty()) sections_.push_back(std::move(section));
  }
  return !sections_.empty();
}

Json::Value Bosses::serializedJsonValue() const {
  Json::Value sections = Json::arrayValue;
  for (const Section& section : sections_) {
    // append returns a reference to the element inside its parent, so the inner loops fill the
    // result in place.
    Json::Value& waves = sections.append(Json::arrayValue);
    for (const Wave& wave : section) {
      Json::Value& gangs = waves.append(Json::arrayValue);
      for (const Boss& boss : wave) gangs.append(write(boss));
    }
  }
  return sections;
}

// --- Remaining bosses

static bool lives(const Boss& boss) { return !boss.isDead; }
static bool hasLiving(const std::vector<Boss>& wave) { return std::any_of(wave.begin(), wave.end(), lives); }

/// Returns the index of the first element that matches, or the last index.
template <class List, class Holds>
static int firstOrLast(const List& list, Holds holds) {
  // For dead, alive, alive the result is 1. If all three are dead it is 2, and for an empty list
  // -1; waves and sections that were read are never empty.
  const auto first = std::find_if(list.begin(), list.end(), holds);
  return static_cast<int>(first == list.end() ? std::ssize(list) - 1 : first - list.begin());
}

const Bosses::Section* Bosses::at(int section) const {
  return section >= 0 && section < std::ssize(sections_) ? &sections_[section] : nullptr;
}

const Bosses::Wave* Bosses::at(int section, int emitter) const {
  const Section* waves = at(section);
  return waves && emitter >= 0 && emitter < std::ssize(*waves) ? &(*waves)[emitter] : nullptr;
}

const Boss* Bosses::find(GangPlace place) const {
  const Wave* wave = at(place.section, place.emitter);
  return wave && place.gang >= 0 && place.gang < std::ssize(*wave) ? &(*wave)[place.gang] : nullptr;
}

// Stops at the first living boss, so before counts those ahead of it. If two of three are
// defeated, the result is the third boss and 2; it is the same if all three are. Without bosses it
// is null and 0.
std::pair<const Boss*, int> Bosses::next() const {
  const Boss* last = nullptr;
  int before = -1;
  for (const Section& section : sections_)
    for (const Wave& wave : section)
      for (const Boss& boss : wave) {
        last = &boss, ++before;
        if (lives(boss)) return {last, before};
      }
  return {last, std::max(before, 0)};
}

int Bosses::getLastEmittingEmitterIndex(int section) const {
  const Section* waves = at(section);
  return waves ? firstOrLast(*waves, hasLiving) : 0;
}

// Counts from the first wave with a living boss to the end: of 5 waves with the first 3 defeated,
// 2 are left. If all are defeated the last wave still counts, so the result is 1 and not 0.
int Bosses::getEmitterRemainCount(int section) const {
  const Section* waves = at(section);
  return waves ? static_cast<int>(waves->size()) - getLastEmittingEmitterIndex(section) : -1;
}

int Bosses::getLastEmittingGangIndex(int section, int emitter) const {
  const Wave* wave = at(section, emitter);
  return wave ? firstOrLast(*wave, lives) : 0;
}

// Dead bosses behind the first living one are counted as well: alive, dead, alive gives 3. Places
// thus stay unchanged, and a dead boss is later created with a count of 0.
int Bosses::getGangRemainCount(int section, int emitter) const {
  const Wave* wave = at(section, emitter);
  return wave ? static_cast<int>(wave->size()) - getLastEmittingGangIndex(section, emitter) : -1;
}
