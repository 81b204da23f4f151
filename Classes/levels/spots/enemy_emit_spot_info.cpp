/*
 * Keeps the enemies left in a level as nested lists of sections, waves and gangs, next to a map of
 * individually tracked enemies by type and id, and converts both to and from JSON. Gangs are found
 * by position and unique enemies by id. A defeat lowers a gang's count or sets a unique enemy's HP
 * to 0, while the entry itself stays. Reading replaces the whole state.
 */
#include "Classes/levels/spots/enemy_emit_spot_info.h"

#include <algorithm>
#include <charconv>

#include "Classes/lib/json.h"

namespace {

using Spot = QZLevelEnemyEmitSpotInfo;

Json::Value write(const Spot::UniqueEnemySpotInfo& enemy) {
  // A living enemy is written as at least 1: a share of 0.4 becomes 1, and 1234.7 HP become 1234.
  // The upper limit keeps the cast within the range of int.
  constexpr float kMin = 1, kMax = 2e9f;  // 0 would mean that the enemy is dead
  Json::Value json;
  json["unqeid"] = enemy.uniqueId.raw();
  json["A2"] = enemy.dataId.raw();
  json["unqelefthp"] = enemy.isDead() ? 0 : static_cast<int>(std::clamp<float>(enemy.leftHP, kMin, kMax));
  json["dropinfo"] = enemy.drops;
  return json;
}

Spot::UniqueEnemySpotInfo read(const Json::Value& json) {
  Spot::UniqueEnemySpotInfo enemy;
  if (!json.isObject()) return enemy;
  enemy.uniqueId = getIntValueFromJson(json["unqeid"], 0);
  enemy.dataId = getIntValueFromJson(json["A2"], 0);
  enemy.leftHP = static_cast<float>(getIntValueFromJson(json["unqelefthp"], 1));
  if (json["dropinfo"].isArray()) enemy.drops = json["dropinfo"];
  return enemy;
}

/// Reads a boss from an old format: only its id, or the id and whether it was defeated.
Spot::UniqueEnemySpotInfo readBoss(const Json::Value& json) {
  Spot::UniqueEnemySpotInfo boss;
  boss.uniqueId = boss.dataId = getIntValueFromJson(json.isObject() ? json["gameobjid"] : json, 0);
  if (json.isObject() && getIntValueFromJson(json["bekilled"], 0)) boss.leftHP = 0;
  return boss;
}

constexpr std::string_view kType = "ut";  // the key's first part; the type's number follows

}  // namespace

const Fields<Spot::GangSpotInfo>& Spot::GangSpotInfo::fields() {
  static const Fields<GangSpotInfo> rows{{"objid", &GangSpotInfo::gameObjId}, {"objcount", &GangSpotInfo::count}};
  return rows;
}

// --- Gangs

const Spot::GangSpotInfo* Spot::find(GangPlace place) const {
  // Gives null for an index outside the list, including the -1 defaults of GangPlace.
  const auto at = [](const auto& list, int i) {
    return i >= 0 && i < static_cast<int>(list.size()) ? &list[i] : nullptr;
  };
  const Section* section = at(sections_, place.section);
  const Wave* wave = section ? at(*section, place.emitter) : nullptr;
  return wave ? at(*wave, place.gang) : nullptr;
}

int Spot::countIn(int section) const {
  int count = 0;
  if (section >= 0 && section < static_cast<int>(sections_.size()))
    for (const Wave& wave : sections_[section])
      for (const GangSpotInfo& gang : wave) count += gang.count;
  return count;
}

void Spot::decreaseEnemyCount(GangPlace place) {
  auto* gang = const_cast<GangSpotInfo*>(find(place));
  // A gang with a count of 0 stays in its wave, so that the positions of later gangs still match
  // their GangPlace.
  if (gang && gang->count > 0) --gang->count;
}

// --- Unique enemies

Spot::UniqueEnemySpotInfo* Spot::getUniqueEnemySpotInfo(UNIQUE_ENEMY_TYPE type, int id, bool create) {
  if (const auto found = unique_[type].find(id); found != unique_[type].end()) return &found->second;
  if (!create) return nullptr;
  // The new enemy is alive, with the default HP of 1. Map entries don't move, so the returned
  // pointer holds until the state is read again.
  addUnique(type, {.uniqueId = id, .dataId = id});
  return &unique_[type][id];
}

Spot::UniqueEnemySpotInfo* Spot::easyGetUniqueEnemySpotInfo(int id) {
  // Types are searched in ascending order: if an ordinary enemy (1) and a boss (2) share an id,
  // the ordinary one is returned.
  for (auto& [type, enemies] : unique_)
    if (const auto found = enemies.find(id); found != enemies.end()) return &found->second;
  return nullptr;
}

bool Spot::isEnemyWithDataIDBoss(int dataId) const {
  const auto bosses = unique_.find(UNIQUE_ENEMY_BOSS);
  return bosses != unique_.end() && std::any_of(bosses->second.begin(), bosses->second.end(),
                                                [&](auto& boss) { return boss.second.dataId == dataId; });
}

void Spot::markAllBossesDead() {
  for (auto& [id, boss] : unique_[UNIQUE_ENEMY_BOSS]) boss.leftHP = 0;
}

bool Spot::areAllUniqueEnemiesWithTypeDead(UNIQUE_ENEMY_TYPE type) const {
  const auto all = unique_.find(type);
  // Without enemies of this type the result is true, also for the empty map that a failed lookup
  // leaves behind.
  return all == unique_.end() ||
         std::all_of(all->second.begin(), all->second.end(), [](auto& enemy) { return enemy.second.isDead(); });
}

// --- Server format

Json::Value Spot::serializedJsonValue() const {
  Json::Value json;
  Json::Value& sections = json["sections"] = Json::arrayValue;
  const Json::Value nobody = writeValue(Wave(1));
  for (const Section& section : sections_) {
    Json::Value& waves = sections.append(Json::arrayValue);
    // An empty list would be skipped when reading, which would shift the numbers of the following ones.
    for (const Wave& wave : section) waves.append(wave.empty() ? nobody : writeValue(wave));
    if (section.empty()) waves.append(nobody);
  }
  Json::Value& unique = json["unqeidset"] = Json::objectValue;
  // Bosses have type 2 and go under "ut2". The first append turns the missing member into an
  // array.
  for (const auto& [type, enemies] : unique_)
    for (const auto& [id, enemy] : enemies) unique[std::string(kType) + std::to_string(type)].append(write(enemy));
  return json;
}

bool Spot::isValidData(const Json::Value& json) const {
  return json.isObject() && json["sections"].isArray() && (json.isMember("bossidset") || json.isMember("unqeidset"));
}

bool Spot::deserializeFromJsonValue(const Json::Value& json) {
  if (!isValidData(json)) return false;
  // The old state is lost from here on, so a later false means that the data was read with
  // problems, not that nothing changed.
  sections_.clear(), unique_.clear();
  Problems problems;
  readValue(json["sections"], sections_, problems);
  // Waves go first, since a section can become empty by losing them.
  for (Section& section : sections_) std::erase_if(section, [](auto& wave) { return wave.empty(); });
  std::erase_if(sections_, [](auto& section) { return section.empty(); });

  // Read before "unqeidset", so that an entry there with the same id replaces the one from the old
  // format.
  if (json["bossidset"].isArray())
    for (const auto& boss : json["bossidset"]) addUnique(UNIQUE_ENEMY_BOSS, readBoss(boss));
  const Json::Value& byType = json["unqeidset"];
  if (!byType.isObject()) return problems.empty();
  for (const std::string& name : byType.getMemberNames()) {
    int type = 0;
    // "ut2" gives 2. If no number follows the prefix, the type stays 0 and the entry is skipped.
    if (name.starts_with(kType)) std::from_chars(name.data() + kType.size(), name.data() + name.size(), type);
    if (type && byType[name].isArray())
      for (const auto& enemy : byType[name]) addUnique(type, read(enemy));
  }
  return problems.empty();
}
