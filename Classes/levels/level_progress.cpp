/*
 * Keeps the record of the levels that the player has passed, and derives from it and the level
 * tables what is locked, open or highlighted. A first victory goes through `passSubLevel`, which
 * extends the record and queues the places that it opens, so that the world map can take them from
 * the queue one by one. Changes made in play mark the levels for saving. Data that is read back is
 * merged into the record, so passed levels and stars are not lost to an older copy. The levels
 * passed today are kept apart, with the game day they belong to.
 */
#include "Classes/levels/level_progress.h"

#include <algorithm>

#include "Classes/account/player.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/heroes/hero.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/server_time.h"
#include "Classes/ui/guide/guild_town_judgers.h"
#include "engine/core/events.h"
#include "engine/core/log.h"

namespace {

/// Places that the world map shows when they open, in their order.
constexpr int kOpenedInTurn[] = {100001, 100002, 100003, 100004, 100005, 100006, 100007,
                                 100008, 100009, 100010, 100011, 100012, 100032};
constexpr int kFirstPlace = 100001;
constexpr int kClosed = 100999;          // required by places that never open
constexpr int kImperialPalace = 100025;  // opened by an item

/// Indexed by the sub-level's "world_map_in".
constexpr struct WorldMap {
  // Level that the hero needs for this map; 0: no condition.
  int requiredLevel;
  // Where the player goes after leaving a level of this map.
  GameStates::GLOBAL_STATE way;
} kWorldMaps[] = {{0, GameStates::STATE_TO_WORLD_MAP},
                  {kOtherWorldMapsLevel, GameStates::STATE_TO_PURGATORY},
                  {kOtherWorldMapsLevel, GameStates::STATE_TO_SNATCH_WORLD},
                  {0, GameStates::STATE_TO_GUILD_TOWN}};

const WorldMap& mapOf(const QZSubLevelData& level) {
  // An index outside the table, also a negative one, which becomes huge in the cast, falls back to
  // the first row, the main world map.
  const auto map = static_cast<size_t>(level.world_map_in);
  return kWorldMaps[map < std::size(kWorldMaps) ? map : 0];
}

const QZSubLevelData* subLevel(int id) { return gameData().getData<QZSubLevelData>(id); }
const QZLevelData* superLevel(int id) { return gameData().getData<QZLevelData>(id); }

void levelsChanged() { savedGame().setSaveFlag(SavedGame::SAVE_LEVELS); }
void passedLevelsChanged() {
  levelsChanged();
  post(QZ_EVENT_PASSED_SUB_LEVEL_LIST_CHANGED);
}

}  // namespace

// The saved "id" is the distance from `kFirstId`, not the full id. Code that adds a `PassedLevel`
// has to subtract it.
const Fields<PassedLevel>& PassedLevel::fields() {
  static const Fields<PassedLevel> rows{{"id", &PassedLevel::number, Required}, {"s", &PassedLevel::stars}};
  return rows;
}

// The short keys are the saved form. `isValidData` and `deserializeFromJsonValue` also use "psl"
// and "mlru" by name, so they must change together.
const Fields<LevelRecord>& LevelRecord::fields() {
  using L = LevelRecord;
  static const Fields<L> rows{
      {"psl", &L::passed}, {"mlru", &L::toUnlock}, {"phfiel", &L::highestFloor, IfPresent}, {"gplp", &L::giftPacks}};
  return rows;
}

// --- Sub-levels

const PassedLevel* LevelProgress::find(int id) const {
  const auto& passed = record_.passed;
  const auto found = std::find_if(passed.begin(), passed.end(), [&](auto& one) { return one.id() == id; });
  return found == passed.end() ? nullptr : &*found;
}

unsigned LevelProgress::getSubLevelStarsCount(int id) const {
  const PassedLevel* passed = find(id);
  // 0 doesn't mean that the level wasn't passed: `passFirstSubLevelBySuperLevelID` records levels
  // with 0 stars.
  return passed ? passed->stars.raw() : 0;
}

bool LevelProgress::isSubLevelLocked(int id) const {
  const QZSubLevelData* level = subLevel(id);
  // An unknown level counts as locked. A level without `requirelv` is open from the start.
  return !level || (level->requirelv && !isSubLevelPassed(level->requirelv));
}

std::string LevelProgress::getSubLevelName(const QZSubLevelData* level) const { return level ? level->name : ""; }
std::string LevelProgress::getSubLevelName(int id) const { return getSubLevelName(subLevel(id)); }

bool LevelProgress::isWorldMapSubLevelInLocked(int id) const {
  const QZSubLevelData* level = subLevel(id);
  const Hero* hero = player().getHero();
  // Without a hero, level 1 is assumed, which is enough for maps that require 0.
  return !level || (hero ? hero->getLevel() : 1) < mapOf(*level).requiredLevel;
}

std::string LevelProgress::tooYoung(int requiredLevel) {
  return "上仙等级达到" + std::to_string(requiredLevel) + "后方能前往";
}

GameStates::GLOBAL_STATE LevelProgress::getDestGameStateAfterLeaveLevel(int id) const {
  // The guild's map can be a destination only when the town is known. Until then the player goes
  // to the ordinary town.
  if (belongsToGuild(id) && !Provider<GuildTown>::getOrNobody().isTownKnown()) return GameStates::STATE_TO_TOWN;
  const QZSubLevelData* level = subLevel(id);
  return level ? mapOf(*level).way : GameStates::STATE_TO_WORLD_MAP;
}

bool LevelProgress::belongsToGuild(int id) {
  const QZSubLevelData* level = subLevel(id);
  return level && mapOf(*level).way == GameStates::STATE_TO_GUILD_TOWN;
}

// --- Super levels

std::vector<const QZSubLevelData*> LevelProgress::getOpenSubLevels(int superId) const {
  // Stays empty for an unknown place, which `isSuperLevelLocked` therefore reports as locked.
  std::vector<const QZSubLevelData*> open;
  if (const QZLevelData* place = superLevel(superId))
    for (const auto& level : place->sublevels)
      if (!isSubLevelLocked(level->id)) open.push_back(level);
  return open;
}

bool LevelProgress::isSuperLevelLocked(int id) const {
  // The item alone isn't enough: one of the sub-levels must be open as well.
  if (id == kImperialPalace && !holdsKey(ID_IMPERIAL_EDICT_)) return true;
  return getOpenSubLevels(id).empty();
}

bool LevelProgress::isSuperLevelClosed(int id) const {
  const QZLevelData* place = superLevel(id);
  // Closed is a matter of the table, whatever the player has passed. Unknown places count as
  // closed too.
  return !place || place->required_level_id == kClosed;
}

bool LevelProgress::isSuperLevelFilckering(int id) const {
  const QZLevelData* place = superLevel(id);
  if (!place || id == kImperialPalace) return false;
  bool anyOpen = false, anyToPass = false;
  for (const auto& level : place->sublevels) {
    const bool open = !isSubLevelLocked(level->id);
    anyOpen |= open;
    anyToPass |= !isSubLevelPassed(level->id);
    // Both are needed, so a place where everything is passed, or everything is locked, doesn't
    // flicker.
    if (anyOpen && anyToPass) return true;
  }
  return false;
}

int LevelProgress::popIDOfAnySuperLevelRequireUnlocking() {
  // 0 means that no place is waiting.
  if (record_.toUnlock.empty()) return 0;
  const int id = record_.toUnlock.front();
  record_.toUnlock.pop_front();
  // The shorter queue must be saved, or the same place would be shown opening again after the next
  // start.
  levelsChanged();
  return id;
}

// --- Changes

const QZSubLevelData* LevelProgress::passSubLevel(int id, unsigned stars) {
  const QZSubLevelData* level = subLevel(id);
  if (!level) return nullptr;
  if (auto* passed = const_cast<PassedLevel*>(find(id))) {
    // Stars only rise: 2 and then 3 gives 3, while 3 and then 1 changes nothing and posts no
    // event. The second call after a victory, with all stars, also ends up here, so places aren't
    // queued twice.
    if (stars > passed->stars) passed->stars = stars, passedLevelsChanged();
    return level;
  }
  record_.passed.push_back({id - PassedLevel::kFirstId, stars});
  markFlickeringLevelsDirty();
  unlockAfter(id);
  const QZSubLevelData* next = subLevel(level->nextlevelid);
  if (isAnySuperLevelRequierUnlocking() && next) setNextSuperLevelID(next->level_id);
  // Comes last, so that listeners find the queue and the next place up to date.
  passedLevelsChanged();
  return level;
}

void LevelProgress::unlockAfter(int id) {
  for (const int candidate : kOpenedInTurn) {
    const QZLevelData* place = superLevel(candidate);
    // A place missing from the tables ends the search, while closed or empty ones are only
    // skipped.
    if (!place) return;
    if (isSuperLevelClosed(candidate) || place->sublevels.empty()) continue;
    // A place opens with its first sub-level, so it is queued when that one requires the level
    // just passed.
    if (place->sublevels[0]->requirelv == static_cast<unsigned>(id)) record_.toUnlock.push_back(candidate);
  }
}

void LevelProgress::passFirstSubLevelBySuperLevelID(int superId) {
  const QZLevelData* place = superLevel(superId);
  if (!place || place->sublevels.empty() || isSubLevelPassed(place->sublevels[0]->id)) return;
  // Doesn't use `passSubLevel`, so there are no stars and no place is queued as opened.
  record_.passed.push_back({static_cast<int>(place->sublevels[0]->id) - PassedLevel::kFirstId, 0});
  passedLevelsChanged();
}

/// Wins all levels before a place. Only the last place that this opens is shown opening.
void LevelProgress::passAllSubLevelaBeforeSuperLevelID(int superId) {
  // The queue is set aside so that the places opened by the loop can be told from those that were
  // already waiting.
  auto before = std::exchange(record_.toUnlock, {});
  // Place ids are tried without gaps, and the first missing one ends the loop. `superId` itself
  // isn't passed.
  for (int id = kFirstPlace; id < superId; ++id) {
    const QZLevelData* place = superLevel(id);
    if (!place) break;
    for (const auto& level : place->sublevels) passSubLevel(level->id, 1);
  }
  if (!record_.toUnlock.empty()) {
    const int last = record_.toUnlock.back();
    // If 100002 was waiting and the loop queued 100002 and 100003, the result is 100002, 100003.
    // If it queued only 100002, nothing is added.
    if (std::find(before.begin(), before.end(), last) == before.end()) before.push_back(last);
  }
  record_.toUnlock = std::move(before);
  resetNextSuperLevelID();
}

void LevelProgress::floorPassed(int floor) {
  // The record only rises; an equal or lower floor isn't saved.
  if (floor <= record_.highestFloor) return;
  record_.highestFloor = floor;
  levelsChanged();
}

// A list from an earlier day isn't cleared here, but the comparison of days makes it count for
// nothing.
bool LevelProgress::isSubLevelPassedToday(int id) const { return day_ == qzGetGameDayStart() && today_.contains(id); }

void LevelProgress::updateTodayPassedSubLevels(int id) {
  // Must come before `day_` is renewed, or yesterday's levels would count as passed today.
  if (day_ != qzGetGameDayStart()) today_.clear();
  day_ = qzGetGameDayStart();
  today_.insert(id);
}

void LevelProgress::recordGiftPackPurchased(int identity) {
  record_.giftPacks.insert(identity);
  levelsChanged();
}

// --- Saved data, part of the role

Json::Value LevelProgress::serializedJsonValue() const {
  Json::Value json = LevelRecord::fields().write(record_);
  // Lists without entries are left out of the saved data. The names are a copy, so members can be
  // removed during the loop.
  for (const auto& key : json.getMemberNames())
    if (json[key].isArray() && json[key].empty()) json.removeMember(key);
  return json;
}

bool LevelProgress::isValidData(const Json::Value& json) const {
  const auto isList = [&](const char* key) { return !json.isMember(key) || json[key].isArray(); };
  // A missing list is fine, but one of another type is refused. An array is accepted only if it is
  // empty: [] passes, [1] doesn't.
  return json.isObject() ? isList("psl") && isList("mlru") : json.isArray() && json.empty();
}

bool LevelProgress::deserializeFromJsonValue(const Json::Value& json) {
  if (!isValidData(json)) return false;
  if (json.isArray()) return true;  // some servers write an empty object as an array
  // Read into a separate record first, so that data with problems leaves the player's record as it
  // was.
  LevelRecord told;
  Problems problems;
  LevelRecord::fields().read(json, told, problems);
  for (const std::string& problem : problems) logError("levels" + problem);
  if (!problems.empty()) return false;
  // Merges instead of replacing: with 3 stars known and 2 told, 3 remain, and levels that weren't
  // known are added.
  for (const PassedLevel& level : told.passed)
    if (auto* known = const_cast<PassedLevel*>(find(level.id())))
      known->stars = std::max(known->stars.raw(), level.stars.raw());
    else
      record_.passed.push_back(level);
  record_.highestFloor = std::max(record_.highestFloor.raw(), told.highestFloor.raw());
  record_.giftPacks.merge(told.giftPacks);
  // The queue is replaced, not merged. If the data has none, the present one stays.
  if (json.isMember("mlru")) record_.toUnlock = std::move(told.toUnlock);
  markFlickeringLevelsDirty();
  return true;
}

bool LevelProgress::deserializeTodayPassLevelFromJsonValue(const Json::Value& ids) {
  if (!ids.isArray()) return false;
  Problems problems;
  // The list carries no date, so it is taken to belong to the current game day.
  day_ = qzGetGameDayStart();
  readValue(ids, today_, problems);
  return problems.empty();
}
