/*
 * Rolls the contents of the corridor once, and saves them so completely that reading them back
 * needs no new rolls. initLevelSpotInfo first picks the enemies, then the landscape, whose guards
 * get their drops stored in enemies_ as bosses. The inherited methods save and restore enemies_,
 * and the overrides add the passed flag, pieces, guards and plates.
 */
#include "Classes/levels/tower/corridor_spot_info.h"

#include <array>

#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/data/levels/level_ids.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/items/item.h"
#include "Classes/levels/spots/spot_kinds.h"
#include "Classes/levels/tower/floor_drops.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "Classes/lib/random.h"

namespace {

const SpotKind kind({.firstLevel = kRunningLevel, .create = createSpot<QZCorridorSpotInfo>});

// --- Plates: each is in one of three sections, and has one of several effects

struct PlateKind {
  int id;
  std::array<int, 3> sections;
  std::vector<std::pair<float, int>> effects;  // probability and number of the effect
  // The effect if the roll is beyond all the probabilities.
  int otherwise;
};

// The probabilities of a row add up to less than 1, and the rest falls to the last number: the
// first row has .9, which leaves .1 for effect 14.
const PlateKind kPlates[] = {
    {1010007, {3, 4, 5}, {{.15f, 1}, {.15f, 2}, {.25f, 7}, {.2f, 8}, {.15f, 10}}, 14},
    {1010008, {9, 10, 11}, {{.1f, 5}, {.1f, 7}, {.1f, 8}, {.1f, 13}, {.15f, 14}, {.2f, 15}, {.15f, 16}}, 18},
    {1010009, {19, 20, 21}, {{.1f, 28}, {.1f, 27}, {.1f, 26}, {.2f, 25}, {.15f, 24}, {.15f, 23}, {.05f, 17}}, 15},
};

// Sections count from 1. Section 3 begins at 2 * 608 = 1216, so x lies between 1266 and 1774, 50
// away from both borders, and y between 50 and 200.
Point anywhereIn(int section) {
  constexpr float kSection = 608, kEdge = 50, kHighest = 150;
  const float x = qzChance(), y = qzChance();
  return {kSection * static_cast<float>(section - 1) + kEdge + x * (kSection - 2 * kEdge), kEdge + y * kHighest};
}

QZLevelSpotInfo::Landscape::Plate pickPlate(const PlateKind& kind) {
  const Point place = anywhereIn(anyOf(kind.sections));
  float roll = qzChance();
  // Takes each width off the roll until it falls below zero. For the first plate, a roll of .4
  // goes to .25, .1 and then -.15, which picks effect 7.
  for (const auto& [width, effect] : kind.effects)
    if ((roll -= width) < 0) return {kind.id, place, effect};
  return {kind.id, place, kind.otherwise};
}

}  // namespace

bool QZCorridorSpotInfo::initLevelSpotInfo() {
  const auto* level = gameData().getData<QZSubLevelData>(getSubLevelID());
  if (!level) return false;
  // Both parts are reset before picking, so a second call doesn't add to the first. pickLandscape
  // needs enemies_ for the guards' drops.
  enemies_ = make<QZLevelEnemyEmitSpotInfo>();
  landscape_ = {};
  pickEnemies(*level);
  pickLandscape(*level);
  return true;
}

/// Picks four enemies at random for each section except the last, which is empty.
void QZCorridorSpotInfo::pickEnemies(const QZSubLevelData& level) {
  constexpr int kInSection = 4;
  for (const auto& section : level.sections) {
    int rest = section == level.sections.back() ? 0 : kInSection;
    QZLevelEnemyEmitSpotInfo::Section waves;
    for (const QZEmitterInfo& gangs : section->emitters) {
      auto& wave = waves.emplace_back();
      for (const QZEnemyGangInfo& gang : gangs) {
        const auto& kinds = gang.random_enemy_id_list;
        // Compares addresses, so that a gang with the same contents elsewhere isn't taken for the
        // last one.
        const bool isLast = &gangs == &section->emitters.back() && &gang == &gangs.back();
        // The last gang takes what is left, so that the section gets its full number. With 4 left,
        // a roll of .6 gives 2, then .3 of the remaining 2 gives 0, and the last gang gets 2. A
        // single remaining enemy is assigned at once, since a share of 1 would round down to 0.
        const int count = isLast || rest == 1 ? rest : static_cast<int>(qzChance() * static_cast<float>(rest));
        // A gang without enemies still gets an entry, which keeps the places of the table.
        wave.push_back({kinds.empty() ? 0 : static_cast<int>(anyOf(kinds)), count});
        rest -= count;
      }
    }
    enemies_->addSection(std::move(waves));
  }
}

void QZCorridorSpotInfo::pickLandscape(const QZSubLevelData& level) {
  for (const auto& [number, group] : level.extra_elements_related) {
    if (group.related_ids.empty()) continue;
    const int guard = anyOf(group.related_ids);
    landscape_.guards[number] = guard;
    recordEnemyDropsForCorridor(guard, group.can_drop);
  }
  const auto& pieces = level.element_conf_list;
  // Without pieces the plates are left out as well.
  if (pieces.empty()) return;
  // Pieces are drawn independently, so the same one can come several times.
  for (int left = level.conf_count; left > 0; --left) landscape_.pieces.push_back(anyOf(pieces));
  for (const PlateKind& kind : kPlates)
    for (const int plate : level.trap_organ_list)
      if (plate == kind.id && qzChance() < level.trap_organ_appear_rate) landscape_.plates.push_back(pickPlate(kind));
}

void QZCorridorSpotInfo::recordEnemyDropsForCorridor(int guard, bool withLoot) {
  constexpr int kSpirit = 1500;
  // Filed as a boss under its own id, which is where the inherited getEnemyDrops looks.
  auto* entry = enemies_->getUniqueEnemySpotInfo(UNIQUE_ENEMY_BOSS, guard, true);
  // If two groups pick the same guard, the later one replaces the drops of the earlier.
  entry->drops = Json::arrayValue;
  if (!withLoot) return;
  const auto leave = [&](int id, int amount, int degrees = 0) {
    const Ref<QZItem> item = createItemByID(id);
    if (!item) return;
    item->setAmount(static_cast<unsigned>(amount));
    if (degrees) raiseDegreeWithoutAnyConditionAndConsume(item, degrees);
    entry->drops.append(item->serializedJsonValue());
  };
  leave(ID_REWARD_SPIRIT_, kSpirit);
  leave(ID_REWARD_AURA_, 1);
  leave(ID_EXPLOITS_, 1);
  // The degree is 1, 2 or 3: a chance of .5 gives 2.5, cut to 2.
  leave(anyTowerEquipment(), 1, static_cast<int>(qzChance() * 3 + 1));
}

// --- Server format

Json::Value QZCorridorSpotInfo::serializedJsonValue() const {
  Json::Value json = QZLevelNormalSpotInfo::serializedJsonValue();
  json["is_passed"] = getIsPassed() ? 1 : 0;
  // The lists are created even if they stay empty, so that the keys exist.
  json["configs"] = json["organ"] = Json::arrayValue;
  json["related"] = Json::objectValue;
  for (const int piece : landscape_.pieces) json["configs"].append(piece);
  for (const auto& [group, guard] : landscape_.guards) json["related"][std::to_string(group)] = guard;
  for (const auto& [id, place, effect] : landscape_.plates) {
    Json::Value& plate = json["organ"].append(Json::objectValue);
    plate["organ_id"] = id, plate["effect"] = effect;
    // Fractions are dropped, so a plate can move by less than one unit when it is read back.
    plate["pos_x"] = static_cast<int>(place.x), plate["pos_y"] = static_cast<int>(place.y);
  }
  return json;
}

bool QZCorridorSpotInfo::deserializeFromJsonValue(const Json::Value& json) {
  if (!QZLevelNormalSpotInfo::deserializeFromJsonValue(json)) return false;
  const auto number = [](const Json::Value& from) { return getIntValueFromJson(from, 0); };
  setIsPassed(number(json["is_passed"]) != 0);
  // Old contents must go first, or the pieces and plates would be appended to them. Lists that are
  // missing in the JSON stay empty.
  landscape_ = {};
  if (json["configs"].isArray())
    for (const Json::Value& piece : json["configs"]) landscape_.pieces.push_back(number(piece));
  if (json["related"].isObject())
    for (const std::string& group : json["related"].getMemberNames())
      landscape_.guards[number(group)] = number(json["related"][group]);
  if (json["organ"].isArray())
    for (const Json::Value& plate : json["organ"])
      if (plate.isObject())
        landscape_.plates.push_back(
            {number(plate["organ_id"]),
             {static_cast<float>(number(plate["pos_x"])), static_cast<float>(number(plate["pos_y"]))},
             number(plate["effect"])});
  return true;
}
