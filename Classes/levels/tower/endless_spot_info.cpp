/*
 * Keeps the checkpoint of a run through the endless tower, whose floors are grouped in blocks.
 * pickForRun rolls what lasts for the whole run, pickDoors and pickBlock what belongs to one
 * block, and updateSpotInfoWithFloorIdx decides which of them a change of floor needs. Unique
 * enemies live in enemies_ with their remaining HP and drops, filed by FLOOR_ENEMY kind. The
 * guards' hall and the corridor are checkpoints of their own, saved inside this one. Reading ends
 * with a version check, and becomeNewer converts what is older.
 */
#include "Classes/levels/tower/endless_spot_info.h"

#include <algorithm>
#include <cmath>

#include "Classes/account/player.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/data/levels/level_ids.h"
#include "Classes/heroes/hero.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/items/item.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/spots/spot_kinds.h"
#include "Classes/levels/tower/floor_enemies.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/app_config.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "Classes/lib/random.h"
#include "Classes/world/objects/game_obj.h"

using Spot = QZLevelEndlessSpotInfo;

namespace {

const SpotKind kind({.firstLevel = kEndlessTower,
                     .create = createSpot<Spot>,
                     .sentOnEntering = true,
                     .place = [](int floor) { return "第" + std::to_string(floor) + "层"; }});

// All floors share this one table row. Callers must handle null.
const QZSubLevelData* levelData() { return gameData().getData<QZSubLevelData>(kEndlessTower); }

// The special ids are checked first. Of the others, a main target is the boss even if its elite
// bit is set. An enemy whose data isn't a QZGameObjData counts as common.
FLOOR_ENEMY whoIs(const QZGameObj& enemy) {
  constexpr int kElite = 1;  // value of the record's "game_obj_type"
  const auto* record = dynamic_cast<const QZGameObjData*>(enemy.getData());
  if (!record) return FLOOR_COMMON;
  switch (static_cast<int>(record->id)) {
    case kPhoenixId:
      return FLOOR_PHOENIX;
    case kHunDunId:
      return FLOOR_CHAOS;
    case kChestId:
      return FLOOR_CHEST;
    case kRichId:
      return FLOOR_RICH;
    default:
      return enemy.getIsMainBattleTarget() ? FLOOR_BOSS : record->game_obj_type & kElite ? FLOOR_ELITE : FLOOR_COMMON;
  }
}

// Only the floor's boss is filed as a boss. The other kinds share one type and are told apart by
// their FLOOR_ENEMY value.
UNIQUE_ENEMY_TYPE typeOf(FLOOR_ENEMY who) { return who == FLOOR_BOSS ? UNIQUE_ENEMY_BOSS : UNIQUE_ENEMY_FLOOR_SPECIAL; }

/// Returns a random floor of the block that begins with `floor`, but neither its first nor its last.
int floorAfter(int floor) { return floor + 1 + static_cast<int>(qzRandomIndex(Spot::kFloorsInBlock - 2)); }

/// Returns a random bonus game: falling coins (1), a chest (2) or a rich man (3). The hero's luck changes the
/// probabilities.
int randomBonusGameType(bool question) {
  const Hero* hero = player().getHero();
  const int luck = hero ? static_cast<int>(hero->getSumLuck()) : 0;
  // The share of coins and chest together; the rich man gets the rest. Odd luck gives fixed
  // shares. Even luck of 20 gives .5 behind the question mark, so coins and chest have .25 each
  // and the rich man .5. From an even 70 on, that door no longer leads to the rich man.
  const float share = luck % 2   ? question ? .5f : .3f
                      : question ? static_cast<float>(luck + 30) / 100
                                 : static_cast<float>(luck + 50) / 100;
  if (qzChance() >= share) return 3;
  return qzChance() < .5f ? 1 : 2;
}

}  // namespace

QZLevelEndlessSpotInfo* towerRun() { return dynamic_cast<Spot*>(levels().getLevelSpotInfo(kEndlessTower)); }

// Needs a run in progress. The first two steps still work with the floor that is being left, so
// they come before the floor changes.
void enterHigherFloor() {
  Spot& run = *towerRun();
  levels().floorPassed(run.getCurFloorIndex());
  run.leaveHunDunBehind();
  run.updateSpotInfoWithFloorIdx(run.getCurFloorIndex() + 1, false);
  levels().setNeedToUploadSpotInfo(kEndlessTower, true);
  constexpr int kAll = -1;
  // All bits of -1 are set, so every save flag is raised.
  if (QZBagManager::sharedManager()->isAnyImportantItemAdded()) savedGame().setSaveFlag(SavedGame::SAVE_FLAG(kAll));
  // at the start of a block, the report about the last one saves the progress
  if (run.getCurFloorIndex() == Spot::baseFloorIndexFromSub(run.getCurFloorIndex())) return;
  savedGame().needShowSaveTip(false);
  savedGame().sendUserDataToServer("");
}

// --- Floors

/// For developers: the setting "floor" replaces the first floor.
void Spot::beginAt(int floor) {
  const std::string wanted = appConfig().get("floor");
  // Text that isn't a number reads as 0 and becomes floor 1.
  setCurFloorIndex(wanted.empty() ? floor : std::clamp(std::atoi(wanted.c_str()), 1, kHighest));
}

// Moves the run to a floor, and picks new contents if it is `fresh` or reaches another block.
// Going up within a block changes nothing but the number.
bool Spot::updateSpotInfoWithFloorIdx(int floor, bool fresh) {
  const int base = baseFloorIndexFromSub(floor);
  // Must be worked out before the floor is set, since it compares the new floor with the old one.
  const bool newBlock = fresh || floor == base || base != baseFloorIndexFromSub(getCurFloorIndex());
  setCurFloorIndex(floor);
  // Comes before the doors and the block: pickDoors reads the floors of the hall and the chaos
  // enemy, and pickBlock needs enemies_.
  if (fresh) pickForRun(floor);
  if (!newBlock) return true;
  pickDoors();
  return pickBlock();
}

/// Sets up what belongs to a whole run, which begins on `floor`. The door to the guards' hall only appears above floor
/// 90, the chaos enemy only above floor 30.
void Spot::pickForRun(int floor) {
  constexpr int kFirstWithDoor = 91, kFirstWithHunDun = 31;
  enemies_ = make<QZLevelEnemyEmitSpotInfo>();
  setRestReviveTimes(kRevivals);
  setFloorsSkipped(0);
  const int doors = baseFloorIndexFromSub(std::max(floor, kFirstWithDoor));
  // The range is one short of a block, so the door isn't on the block's last floor, but can be on
  // its first.
  setLevel98PortalFloor(doors + static_cast<int>(qzRandomIndex(kFloorsInBlock - 1)));
  setHasEnteredLevel98(false);
  // If the hall can't be set up, the run goes on without it.
  const Ref<QZLevelSpotInfo> hall = QZLevelSpotInfo::create(kGuardsHall);
  setLevel98SpotInfo(hall && hall->initLevelSpotInfo() ? hall : nullptr);
  // A run that begins at floor 91 or higher meets the chaos enemy in a later block, not in its
  // first.
  setHunDunAppearFloor(floorAfter(floor < kFirstWithDoor ? std::max(floor, kFirstWithHunDun) : floor + kFloorsInBlock));
  // These two belong to the run, so pickBlock leaves them alone and a defeated one stays away in
  // later blocks.
  add(FLOOR_CHAOS, kHunDunId);
  add(FLOOR_PHOENIX, kPhoenixId);
}

/// Chooses the enemies of a block. Bosses and elites that were defeated don't return with the same block.
bool Spot::pickBlock(bool withBoss, bool withElite) {
  const QZSubLevelData* level = levelData();
  if (!level) return false;
  FloorEnemies picked(*level, getCurFloorIndex(), withBoss, withElite);
  enemies_->setSections(std::move(picked.sections));
  // A defeated boss or elite still gets its entry, with no HP and no drops, so that lives() and
  // find() can tell it from one that was never recorded.
  add(FLOOR_BOSS, picked.boss, withBoss);
  add(FLOOR_ELITE, picked.elite, withElite);
  QZLevelSpotInfo::init(getSubLevelID());  // sets the versions
  return true;
}

void Spot::pickDoors() {
  constexpr float kCorridors = .2f;
  // Counts within a block: it is drawn from the first block, whichever block the run is in.
  setBonusPortalFloor(floorAfter(1));
  setBonusTypeFroExclamationPortal(randomBonusGameType(false));
  setBonusTypeForQuestionPortal(randomBonusGameType(true));
  setHasEnteredBonusLevel(false);

  const int base = baseFloorIndexFromSub(getCurFloorIndex());
  if (getHunDunAppearFloor() < base) setHunDunAppearFloor(floorAfter(base));  // the player has skipped its floor
  setHasEnteredCorridor(false);
  setCorridorSpotInfo(nullptr);
  // Marks from the last block must not survive, or declineCorridor would move floors that this
  // corridor never touched.
  level98EffectByCorridor_ = hunDunEffectByCorridor_ = false;
  if (qzChance() >= kCorridors) return;
  const Ref<QZLevelSpotInfo> corridor = QZLevelSpotInfo::create(kRunningLevel);
  if (!corridor || !corridor->initLevelSpotInfo()) return;
  setCorridorSpotInfo(corridor);
  // The guards' hall and the chaos enemy must not be on floors that the corridor skips.
  const auto isSkipped = [&](int floor) { return baseFloorIndexFromSub(floor) == base + kFloorsInBlock; };
  level98EffectByCorridor_ = isSkipped(getLevel98PortalFloor());
  hunDunEffectByCorridor_ = isSkipped(getHunDunAppearFloor());
  // With ten floors in a block, a corridor from block 81 skips 91 to 100, so a hall door on floor
  // 94 moves to 104. The mark remains, so that declineCorridor can undo this.
  if (level98EffectByCorridor_) setLevel98PortalFloor(getLevel98PortalFloor() + kFloorsInBlock);
  if (hunDunEffectByCorridor_) setHunDunAppearFloor(getHunDunAppearFloor() + kFloorsInBlock);
}

// A checkpoint saved from now on has the next floor, and getLevelInside leads a returning player
// into the corridor.
void Spot::enterCorridor() {
  setCurFloorIndex(getCurFloorIndex() + 1);
  setHasEnteredCorridor(true);
}

void Spot::declineCorridor() {
  setCorridorSpotInfo(nullptr);
  if (level98EffectByCorridor_) setLevel98PortalFloor(getLevel98PortalFloor() - kFloorsInBlock);
  if (hunDunEffectByCorridor_) setHunDunAppearFloor(getHunDunAppearFloor() - kFloorsInBlock);
  // Cleared so that a second call doesn't move the floors down again.
  level98EffectByCorridor_ = hunDunEffectByCorridor_ = false;
}

// Finds where a returning player stands: at the first section of the floor that still has enemies,
// or at the last one if all are defeated.
QZLevelSpotInfo::Start Spot::getStart() const {
  constexpr float kBefore = 60, kBeforeDoors = 350;  // up to three doors stand beside the way up
  const QZSubLevelData* level = levelData();
  const int first = floorIndexToFirstSection(getCurFloorIndex());
  // Without table data for the floor, the default start is used.
  if (!level || first >= static_cast<int>(level->sections.size())) return {};
  const int last = std::min(first + kSectionsInFloor, static_cast<int>(level->sections.size())) - 1;
  int section = first;
  while (section < last && enemies_->countIn(section) == 0) ++section;
  // There are three cases. On a cleared floor the player stands before the doors. If earlier
  // sections are cleared, he stands 60 before the trigger of the section found. On an untouched
  // floor no place is set.
  Start start{.section = static_cast<size_t>(section)};
  if (enemies_->countIn(section) == 0)
    start.place = Point{level->tx - kBeforeDoors, level->init_role_pos.y};
  else if (section > first)
    start.place = Point{level->sections[section]->trigger_position - kBefore, level->init_role_pos.y};
  return start;
}

// Returns the number left after this one. So 0 means that the last revival was just used, while
// nullopt means that there was none.
std::optional<int> Spot::takeFreeRevival() {
  const int left = getRestReviveTimes();
  if (left <= 0) return std::nullopt;
  setRestReviveTimes(left - 1);
  return left - 1;
}

QZLevelSpotInfo* Spot::inside(int level) const {
  return level == kGuardsHall ? getLevel98SpotInfo() : level == kRunningLevel ? getCorridorSpotInfo() : nullptr;
}

// The corridor itself is checked too, since an unreadable one is dropped when the checkpoint is
// read.
int Spot::getLevelInside() const { return getHasEnteredCorridor() && getCorridorSpotInfo() ? kRunningLevel : 0; }

// --- Unique enemies

Spot::Unique* Spot::find(FLOOR_ENEMY who) const {
  // The kind is the key, not the id in the tables, so a new block's boss takes over the entry of
  // the last one. Returns null if the kind has no entry.
  return enemies_ ? enemies_->getUniqueEnemySpotInfo(typeOf(who), who) : nullptr;
}

bool Spot::lives(FLOOR_ENEMY who) const {
  const Unique* enemy = find(who);
  return enemy && !enemy->isDead();
}

/// Adds a unique enemy. Its drops are chosen now, so that resuming the level doesn't change them.
void Spot::add(FLOOR_ENEMY who, int dataId, bool lives) {
  Unique& enemy = *enemies_->getUniqueEnemySpotInfo(typeOf(who), who, true);
  enemy.dataId = dataId;
  // HP are stored as a share, with 1 for full and 0 for dead.
  enemy.leftHP = lives ? 1 : 0;
  enemy.drops = Json::arrayValue;
  if (lives)
    for (const auto& item : generateEnemyFloorDrops(who, getCurFloorIndex()))
      enemy.drops.append(item->serializedJsonValue());
}

bool Spot::getEmittingEnemyInfo(GangPlace place, GangEnemies& enemies) const {
  // The level is the floor of the gang's section. It is set before the inherited call, which
  // doesn't touch it or the mode.
  enemies.level = sectionIndexToFloor(getCurFloorIndex(), place.section);
  enemies.mode = ENDLESS_LEVEL;
  return QZLevelNormalSpotInfo::getEmittingEnemyInfo(place, enemies);
}

GangEnemies Spot::getWaitingEnemy(int floor) const {
  // The chaos enemy goes before the phoenix on its floor. Once it is dead, the phoenix can wait
  // there as well.
  const FLOOR_ENEMY who = floor == getHunDunAppearFloor() && lives(FLOOR_CHAOS) ? FLOOR_CHAOS : FLOOR_PHOENIX;
  if (!lives(who)) return {};
  return {.id = who == FLOOR_CHAOS ? kHunDunId : kPhoenixId,
          .count = 1,
          .level = floor,
          .mode = ENDLESS_LEVEL,
          .hpShare = find(who)->leftHP,
          .isMain = true};
}

float Spot::getFloorHunDunHpLeft() const { return lives(FLOOR_CHAOS) ? find(FLOOR_CHAOS)->leftHP.raw() : 0; }

// If the player goes up without defeating the chaos enemy, it moves to the next block: with ten
// floors in a block, from floor 35 to one of 42 to 49. Its remaining HP stay as they are.
void Spot::leaveHunDunBehind() {
  if (lives(FLOOR_CHAOS) && getHunDunAppearFloor() == getCurFloorIndex())
    setHunDunAppearFloor(floorAfter(baseFloorIndexFromSub(getCurFloorIndex()) + kFloorsInBlock));
}

// --- During the fight

Json::Value Spot::getReport() const {
  Json::Value report;
  report["levelnum"] = getCurFloorIndex();
  report["skipped"] = getFloorsSkipped();
  return report;
}

// Unlike the inherited version, this finds the entry by kind, and rolls drops on the spot for
// enemies without one, such as common ones. So it doesn't return nullopt.
std::optional<Spot::Items> Spot::getEnemyDrops(const QZGameObj* enemy, bool clear) {
  const FLOOR_ENEMY who = whoIs(*enemy);
  Unique* unique = find(who);
  if (!unique) return generateEnemyFloorDrops(who, getCurFloorIndex());
  Items drops;
  for (const auto& json : unique->drops)
    if (QZItem* item = createItemByJson(json)) drops.push_back(item);
  if (clear) unique->drops = Json::arrayValue;
  return drops;
}

Spot::Items Spot::getAllDrops() const {
  // One of each comes on top of the drops that the unique enemies still have. Those already taken
  // with `clear` are gone.
  Items all{createItemByID(ID_REWARD_AURA_), createItemByID(ID_EXPLOITS_)};
  for (const FLOOR_ENEMY who : {FLOOR_BOSS, FLOOR_ELITE, FLOOR_PHOENIX, FLOOR_CHAOS})
    if (const Unique* enemy = find(who))
      for (const auto& json : enemy->drops) all.emplace_back(createItemByJson(json));
  // Items that couldn't be created are null and must not reach the caller.
  std::erase(all, nullptr);
  return all;
}

// Only a chest drops something while it is hit. Others give an empty list, not nullopt.
std::optional<Spot::Items> Spot::getHurtDrops(const QZGameObj* enemy) {
  const FLOOR_ENEMY who = whoIs(*enemy);
  return who == FLOOR_CHEST ? generateEnemyFloorDrops(who, getCurFloorIndex(), true) : Items{};
}

std::optional<unsigned> Spot::getSpirit(const QZGameObj* enemy) const {
  return calculateEnemyFloorSpiritDropCount(whoIs(*enemy), getCurFloorIndex());
}

bool Spot::handleGameObjBeenKilled(const QZGameObj* enemy, GangPlace born) {
  // Found by kind, so common enemies have no entry, and only their count goes down.
  if (Unique* unique = find(whoIs(*enemy))) unique->leftHP = 0;
  enemies_->decreaseEnemyCount(born);
  return true;
}

/// Waiting enemies keep their HP on the next floors. When the level is resumed, all but the chaos enemy have full HP.
bool Spot::handleBossHPChanged(const QZGameObj* boss, GangPlace) {
  const FLOOR_ENEMY who = whoIs(*boss);
  // For all other enemies nothing is recorded and the result is false.
  Unique* enemy = who == FLOOR_CHAOS || who == FLOOR_PHOENIX ? find(who) : nullptr;
  // 300 of 1200 HP gives .25. The lower bound of 1 prevents a division by zero.
  if (enemy) enemy->leftHP = boss->getHP() / std::max(1.f, boss->getSumHPBase());
  return enemy;
}

// --- Server format

const Fields<Spot>& Spot::fields() {
  // Used for both writing and reading, so the keys can't drift apart. The chaos enemy's HP, the
  // hall and the corridor need conversion and are handled outside the table.
  static const Fields<Spot> rows{{"flooridx", &Spot::getCurFloorIndex_},
                                 {"restrevivetimes", &Spot::getRestReviveTimes_, IfPresent},
                                 {"hasentered", &Spot::getHasEnteredBonusLevel_},
                                 {"typeforquestion", &Spot::getBonusTypeForQuestionPortal_},
                                 {"typeforexclamation", &Spot::getBonusTypeFroExclamationPortal_},
                                 {"bonusportalfloor", &Spot::getBonusPortalFloor_},
                                 {"hundunappearfloor", &Spot::getHunDunAppearFloor_},
                                 {"level98doorfloor", &Spot::getLevel98PortalFloor_},
                                 {"hasenteredlevel98", &Spot::getHasEnteredLevel98_},
                                 {"hasenteredcorridor", &Spot::getHasEnteredCorridor_},
                                 {"floorsskipped", &Spot::getFloorsSkipped_, IfPresent},
                                 {"level98effectbycorridor", &Spot::level98EffectByCorridor_},
                                 {"hunduneffectbycorridor", &Spot::hunDunEffectByCorridor_}};
  return rows;
}

// Returns null if the JSON is missing or unreadable, which drops that level but not the tower's
// checkpoint.
static Ref<QZLevelSpotInfo> readSpot(int level, const Json::Value& json) {
  const Ref<QZLevelSpotInfo> spot = json.isObject() ? QZLevelSpotInfo::create(level) : nullptr;
  return spot && spot->deserializeFromJsonValue(json) ? spot : nullptr;
}

Json::Value Spot::serializedJsonValue() const {
  constexpr float kPercent = 100;
  Json::Value json = QZLevelNormalSpotInfo::serializedJsonValue();
  const Json::Value own = fields().write(*this);
  for (const std::string& key : own.getMemberNames()) json[key] = own[key];
  // in whole percent, since other readers drop fractions
  json["hundunhpleft"] = static_cast<int>(std::ceil(kPercent * getFloorHunDunHpLeft()));
  if (const auto* spot = getLevel98SpotInfo()) json["level98spotinfo"] = spot->serializedJsonValue();
  if (const auto* spot = getCorridorSpotInfo()) json["corridorspotinfo"] = spot->serializedJsonValue();
  return json;
}

// Skips the check of QZLevelNormalSpotInfo on purpose: "emitterinfo" may be missing here, because
// deserializeFromJsonValue fills in an empty one.
bool Spot::isValidData(const Json::Value& json) const {
  for (const char* key : {"spotappversion", "spotdatapkgversion", "spotrespkgversion", "flooridx", "bonusportalfloor",
                          "typeforexclamation", "typeforquestion"})
    if (!json.isObject() || !json.isMember(key)) return false;
  return QZLevelSpotInfo::isValidData(json);
}

bool Spot::deserializeFromJsonValue(const Json::Value& json) {
  if (!isValidData(json)) return false;
  Json::Value whole = json;
  if (!whole.isMember("emitterinfo")) whole["emitterinfo"] = QZLevelEnemyEmitSpotInfo().serializedJsonValue();
  if (!QZLevelNormalSpotInfo::deserializeFromJsonValue(whole)) return false;
  Problems problems;
  fields().read(json, *this, problems);
  // Keeps later calculations within the floors that exist, whatever number was saved.
  setCurFloorIndex(std::clamp<int>(getCurFloorIndex(), 1, kHighest));
  setLevel98SpotInfo(readSpot(kGuardsHall, json["level98spotinfo"]));
  setCorridorSpotInfo(readSpot(kRunningLevel, json["corridorspotinfo"]));
  if (!problems.empty()) return false;
  constexpr float kPercent = 100;
  Unique* hunDun = find(FLOOR_CHAOS);
  // Replaces the HP read from "emitterinfo" with the saved percentage: 25 becomes .25.
  if (hunDun && json.isMember("hundunhpleft"))
    hunDun->leftHP = static_cast<float>(getIntValueFromJson(json["hundunhpleft"], 0)) / kPercent;
  // A checkpoint of another version is converted, and is refused only if the tower has no table
  // row.
  return isSpotVersionAcceptable() || becomeNewer(json);
}

bool Spot::isSpotVersionAcceptable() const {
  // A newly made spot carries the current versions. All three must match.
  const Ref<Spot> today = make<Spot>(getSubLevelID());
  return getSpotAppVersion() == today->getSpotAppVersion() &&
         getSpotDataPkgVersion() == today->getSpotDataPkgVersion() &&
         getSpotResourcePkgVersion() == today->getSpotResourcePkgVersion();
}

/// Converts a checkpoint of an older version: the player keeps the floor, revivals and doors, but the enemies may
/// change. The oldest format listed defeated enemies separately, and had neither the hall nor the chaos enemy.
bool Spot::becomeNewer(const Json::Value& older) {
  // The old key decides if it is there. Otherwise an enemy has fallen if it has an entry without
  // HP, and one without an entry counts as alive.
  const auto hasFallen = [&](const char* key, FLOOR_ENEMY who) {
    return older.isMember(key) ? getIntValueFromJson(older[key], 0) != 0 : find(who) && !lives(who);
  };
  // Must be read before pickForRun, which replaces enemies_ and with it the record of who was
  // defeated.
  const bool boss = hasFallen("haskilledboss", FLOOR_BOSS), elite = hasFallen("haskilledspenemy", FLOOR_ELITE),
             phoenix = hasFallen("haskilledphoenix", FLOOR_PHOENIX);
  if (getSpotAppVersion() < DATA_VERSION("2.0.0")) {
    // pickForRun grants the full number of revivals, so the player's own number is put back
    // afterwards.
    const int revivals = getRestReviveTimes();
    pickForRun(baseFloorIndexFromSub(getCurFloorIndex()));
    setRestReviveTimes(revivals);
  }
  add(FLOOR_PHOENIX, kPhoenixId, !phoenix);
  // Also takes over the current versions, so that the converted checkpoint is accepted next time.
  return pickBlock(!boss, !elite);
}
