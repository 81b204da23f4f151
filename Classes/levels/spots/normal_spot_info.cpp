/*
 * Builds, updates and saves the checkpoint of an ordinary level: the gangs of its sections and
 * waves, and its bosses with drops that are already rolled. A new checkpoint is filled from the
 * level table by initLevelSpotInfo, a resumed one from JSON by deserializeFromJsonValue. Both
 * create enemies_, the state that the rest works on: the fight reads gangs and drops from it and
 * reports kills to it, and serializedJsonValue writes what is left.
 */
#include "Classes/levels/spots/normal_spot_info.h"

#include "Classes/account/player.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/heroes/hero.h"
#include "Classes/items/item.h"
#include "Classes/levels/level_enemies.h"
#include "Classes/levels/spots/spot_kinds.h"
#include "Classes/lib/json.h"
#include "Classes/lib/outfit_ids.h"
#include "Classes/lib/random.h"
#include "Classes/world/objects/game_obj.h"

namespace {

constexpr auto create = createSpot<QZLevelNormalSpotInfo>;

// Constructing the rows registers them; the array itself isn't read. A row without lastLevel
// covers a single level. The last row is for levels whose table row has type 1, and is found after
// no range has matched.
const SpotKind kinds[] = {
    SpotKind({.firstLevel = 700100, .lastLevel = 700104, .create = create, .sentOnEntering = true}),
    SpotKind({.firstLevel = 700105,
              .lastLevel = 700106,
              .create = create,
              .sentOnEntering = true,
              .place = [](int) -> std::string { return "牛魔殿"; }}),
    SpotKind({.firstLevel = 700115, .create = create, .isAlwaysNew = true}),
    SpotKind({.firstLevel = 700135, .create = create, .isAlwaysNew = true}),
    SpotKind({.spotInfoType = 1, .create = create}),
};

}  // namespace

bool QZLevelNormalSpotInfo::initLevelSpotInfo() {
  const auto& data = gameData();
  const auto* level = data.getData<QZSubLevelData>(getSubLevelID());
  if (!level) return false;
  // Must exist before the loops, since addBoss puts its entry there.
  enemies_ = make<QZLevelEnemyEmitSpotInfo>();
  for (const auto& section : level->sections) {
    QZLevelEnemyEmitSpotInfo::Section waves;
    for (const QZEmitterInfo& gangs : section->emitters) {
      auto& wave = waves.emplace_back();
      for (const QZEnemyGangInfo& gang : gangs) {
        wave.push_back({LevelEnemies::whoComesWith(gang), static_cast<int>(gang.num)});
        if (gang.main && gang.id) addBoss(gang.id);
      }
    }
    enemies_->addSection(std::move(waves));
  }
  return true;
}

/// Adds a boss. Its drops are chosen now, so that resuming the level doesn't change them.
void QZLevelNormalSpotInfo::addBoss(unsigned enemy) {
  // The entry is made first, so a boss without a table record still has one, just without drops.
  auto* boss = enemies_->getUniqueEnemySpotInfo(UNIQUE_ENEMY_BOSS, enemy, true);
  const auto* record = gameData().findData<QZEnemyData>(enemy);
  if (!record) return;  // the tables have no drops for a hero's copy
  constexpr unsigned kFirstEquipment = 1300;
  const Hero* hero = player().getHero();
  const float roll = qzChance(), luck = hero ? hero->getSumLuck() / 100 : 0;
  const unsigned id = dropIDInLevel(record->drop_info, getSubLevelID(), roll, kFirstEquipment, UINT_MAX, luck);
  const int own = hero ? static_cast<int>(hero->getData().id) : 1;
  // An id of 0 means that nothing drops.
  const QZItem* item = id ? createItemByID(OutfitIds::forHero(static_cast<int>(id), own)) : nullptr;
  if (item) boss->drops.append(item->serializedJsonValue());
}

// An unknown place gives id 0 and count 0, and still returns true. Other fields of `enemies` stay
// as they are, so an override can set them before it calls this.
bool QZLevelNormalSpotInfo::getEmittingEnemyInfo(GangPlace place, GangEnemies& enemies) const {
  if (!enemies_) return false;
  const auto* gang = enemies_->find(place);
  enemies.id = gang ? gang->gameObjId.raw() : 0;
  enemies.count = gang ? gang->count.raw() : 0;
  enemies.isMain = enemies_->isEnemyWithDataIDBoss(enemies.id);
  return true;
}

// Returns nullopt for an enemy without a unique entry, but an empty list for a unique one whose
// drops are gone. With `clear`, a second call finds nothing more.
std::optional<QZLevelSpotInfo::Items> QZLevelNormalSpotInfo::getEnemyDrops(const QZGameObj* enemy, bool clear) {
  auto* unique = enemies_ ? enemies_->easyGetUniqueEnemySpotInfo(enemy->getData()->id) : nullptr;
  if (!unique) return std::nullopt;
  Items drops;
  for (const auto& json : unique->drops)
    if (QZItem* item = createItemByJson(json)) drops.push_back(item);
  if (clear) unique->drops.clear();
  return drops;
}

bool QZLevelNormalSpotInfo::handleGameObjBeenKilled(const QZGameObj* enemy, GangPlace born) {
  if (!enemies_) return false;
  const auto* gang = enemies_->find(born);  // a hero's copy has the id of its hero
  auto* unique =
      enemies_->easyGetUniqueEnemySpotInfo(gang ? gang->gameObjId.raw() : static_cast<int>(enemy->getData()->id));
  if (unique) unique->leftHP = 0;
  // Common enemies have no unique entry, so this count is all that changes for them.
  enemies_->decreaseEnemyCount(born);
  return true;
}

Json::Value QZLevelNormalSpotInfo::serializedJsonValue() const {
  Json::Value json = QZLevelSpotInfo::serializedJsonValue();
  if (enemies_) json["emitterinfo"] = enemies_->serializedJsonValue();
  return json;
}

bool QZLevelNormalSpotInfo::isValidData(const Json::Value& json) const {
  return QZLevelSpotInfo::isValidData(json) && json.isMember("emitterinfo");
}

bool QZLevelNormalSpotInfo::deserializeFromJsonValue(const Json::Value& json) {
  if (!QZLevelSpotInfo::deserializeFromJsonValue(json)) return false;
  enemies_ = make<QZLevelEnemyEmitSpotInfo>(json["emitterinfo"]);
  if (!enemies_) return false;
  // An old format has the drops in a separate object, by boss.
  const Json::Value& drops = json["dropinfo"];
  // Without the old key the value is null, and the work ends here.
  if (!drops.isObject()) return true;
  // The keys are boss ids as text: {"12": [...]} replaces the drops of boss 12. Bosses that aren't
  // listed keep theirs.
  for (const std::string& id : drops.getMemberNames())
    if (drops[id].isArray())
      enemies_->getUniqueEnemySpotInfo(UNIQUE_ENEMY_BOSS, getIntValueFromJson(id, 0), true)->drops = drops[id];
  return true;
}
