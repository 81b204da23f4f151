/*
 * Decides which enemies a level creates, and carries what happens to them into the level's
 * checkpoint. Creation goes from section to emitter to gang, and each start method notes the
 * position that later calls rely on. processGangInfo then merges table data, checkpoint and errand
 * into the final enemies. Each created enemy is recorded with its place, so that a later hit or
 * death can be assigned to the right entry of the checkpoint. Changes that the checkpoint accepts
 * are marked for upload. Levels without a checkpoint run on table data alone.
 */
#include "Classes/levels/level_enemies.h"

#include <algorithm>

#include "Classes/app/global_manager.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/lib/random.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/objects/game_obj.h"

namespace {

constexpr int kUsualEnemy = 300;
constexpr int kMaxInGang = 50;  // a limit for damaged records

const QZSubLevelData* levelData(int id) { return gameData().getData<QZSubLevelData>(id); }
int currentLevel() { return static_cast<int>(game().getCurrentLevelId()); }

// Takes a pointer, so a section or emitter that hasn't been started counts as empty.
int count(const auto* list) { return list ? static_cast<int>(list->size()) : 0; }

}  // namespace

// A fixed id wins. Otherwise a gang of type 1 draws one from its list, and any other gang gets the
// usual enemy. Since a draw can differ from call to call, the result must be kept and not asked
// for twice.
int LevelEnemies::whoComesWith(const QZEnemyGangInfo& gang) {
  if (gang.id) return static_cast<int>(gang.id);
  const auto& list = gang.random_enemy_id_list;
  if (gang.gang_type != 1 || list.empty()) return kUsualEnemy;
  return static_cast<int>(anyOf(list));
}

// Null if the current level has no checkpoint. It is looked up anew on each call and never stored
// here.
QZLevelSpotInfo* LevelEnemies::currentSpot() const { return getLevelSpotInfo(currentLevel()); }

// --- Creating enemies

void LevelEnemies::startToCreateSection(int index, const QZLevelSectionData* section) {
  // Replaces the whole state, so the emitter, the gang and the unique enemies of the previous
  // section are forgotten. It must therefore come before the calls for emitters and gangs.
  creating_ = {.place = {.section = index}, .section = section};
}

void LevelEnemies::startToCreateEmitter(int index, const QZEmitterInfo* emitter) {
  creating_.place.emitter = index;
  creating_.emitter = emitter;
}

void LevelEnemies::startToCreateGang(int index, const QZEnemyGangInfo* gang) {
  creating_.place.gang = index;
  creating_.gang = gang;
}

// A negative id means that the gang has no unique enemy.
void LevelEnemies::finishCreatingGang(int uniqueEnemyId) {
  if (uniqueEnemyId >= 0) creating_.unique.insert(uniqueEnemyId);
}

int LevelEnemies::getCurCreatingSectionEmitterCount() const {
  const QZLevelSpotInfo* spot = currentSpot();
  // -1 stands for unknown, both without a checkpoint and if the checkpoint can't tell. Then the
  // table's number is used. 0 is a valid answer and isn't replaced.
  const int left = spot ? spot->getEmitterRemainCount(creating_.place.section) : -1;
  return left >= 0 ? left : count(creating_.section ? &creating_.section->emitters : nullptr);
}

// Belongs together with the count above: of 5 emitters with 3 done, this returns 3 and the count
// is 2, so creation covers the indices 3 and 4.
int LevelEnemies::getCurCreatingSectionLastEmittingEmitterIndex() const {
  const QZLevelSpotInfo* spot = currentSpot();
  return spot ? std::max(0, spot->getLastEmittingEmitterIndex(creating_.place.section)) : 0;
}

int LevelEnemies::getCurCreatingEmitterGangCount() const {
  const auto [section, emitter, gang] = creating_.place;
  const QZLevelSpotInfo* spot = currentSpot();
  const int left = spot ? spot->getGangRemainCount(section, emitter) : -1;
  // The emitter is itself the list of its gangs, so its size is the number to create in a fresh
  // level.
  return left >= 0 ? left : count(creating_.emitter);
}

int LevelEnemies::getCurCreatingLastEmittingGangIndex() const {
  const auto [section, emitter, gang] = creating_.place;
  const QZLevelSpotInfo* spot = currentSpot();
  return spot ? std::max(0, spot->getLastEmittingGangIndex(section, emitter)) : 0;
}

// The order of the steps sets the priority: table data first, then the checkpoint, then the level
// from the errand. The position comes from creating_, so this must be called after
// startToCreateGang for the same gang.
GangEnemies LevelEnemies::processGangInfo(int levelId, const QZEnemyGangInfo& gang) const {
  GangEnemies enemies{.id = static_cast<int>(gang.id),
                      .count = static_cast<int>(gang.num),
                      .level = static_cast<int>(gang.lv),
                      .isMain = gang.main,
                      .boss = getBossRole()};
  // The result can be ignored: a checkpoint that doesn't know the place leaves the table's values
  // as they are.
  if (const QZLevelSpotInfo* spot = getLevelSpotInfo(levelId)) spot->getEmittingEnemyInfo(creating_.place, enemies);
  // Comes after the checkpoint, so a random enemy is drawn only if neither the table nor the
  // checkpoint names one.
  if (!enemies.id) enemies.id = whoComesWith(gang);
  // An errand's level overrides even that of the checkpoint; 0 means that the errand sets none.
  if (const int level = getErrand(levelId).enemyLevel) enemies.level = level;
  // A count of 80 becomes 50, and -1 becomes 0.
  enemies.count = std::clamp(enemies.count, 0, kMaxInGang);
  return enemies;
}

// --- Origin of each enemy

void LevelEnemies::recordBornedGameObjectInfo(Object* enemy, GangPlace place) {
  // The first place is kept while the enemy exists. If the recorded enemy is gone, its entry
  // counts as missing and is overwritten, so a new object at the same address doesn't inherit the
  // old place.
  if (enemy && !getBoardGameObjectInfo(enemy)) births_[enemy] = {enemy, place};
}

const GangPlace* LevelEnemies::getBoardGameObjectInfo(const Object* enemy) const {
  const auto found = births_.find(enemy);
  return found == births_.end() || !found->second.enemy ? nullptr : &found->second.place;
}

// --- During the fight

void LevelEnemies::spotChanged(bool changed) {
  // Callers must have found a checkpoint before they pass true, since currentSpot() is used below
  // without a check.
  if (!changed) return;
  if (const auto* fight = QZGameSceneProtocol::running()) currentSpot()->setSecondsFought(fight->getGameTimeInSecs());
  setNeedToUploadSpotInfo(currentLevel(), true);
}

/// Reports a change to the checkpoint, if the level has created this enemy.
void LevelEnemies::tellSpot(const QZGameObj* enemy, Change change, bool itsLast) {
  // Summoned creatures and others that weren't recorded end here, and so does a second report of
  // the same death, because the first one erased the entry.
  const auto birth = births_.find(enemy);
  if (birth == births_.end() || !birth->second.enemy) return;
  if (QZLevelSpotInfo* spot = currentSpot()) spotChanged((spot->*change)(enemy, birth->second.place));
  // Erased last, because the handler above still needs the place.
  if (itsLast) births_.erase(birth);
}

void LevelEnemies::gameObjIsKilled(const QZGameObj* enemy) {
  tellSpot(enemy, &QZLevelSpotInfo::handleGameObjBeenKilled, true);
}
void LevelEnemies::gameObjIsDead(const QZGameObj* enemy) {
  tellSpot(enemy, &QZLevelSpotInfo::handleGameObjIsDead, true);
}
void LevelEnemies::bossHPChanged(const QZGameObj* boss) {
  tellSpot(boss, &QZLevelSpotInfo::handleBossHPChanged, false);
}

void LevelEnemies::startingFightInSection(int index) {
  if (QZLevelSpotInfo* spot = currentSpot()) spotChanged(spot->handleRoleStartingFightInSection(index));
}

void LevelEnemies::fightingRoleHPChanged(const QZGameObj* hero) {
  if (QZLevelSpotInfo* spot = currentSpot()) spotChanged(spot->handleFightingRoleHPChanged(hero));
}

void LevelEnemies::fightingRoleMPChanged(const QZGameObj* hero) {
  if (QZLevelSpotInfo* spot = currentSpot()) spotChanged(spot->handleFightingRoleMPChanged(hero));
}

std::optional<int> LevelEnemies::takeFreeRevival() {
  QZLevelSpotInfo* run = getLevelSpotInfo(ownerOf(currentLevel()));
  const auto left = run ? run->takeFreeRevival() : std::nullopt;
  if (left) setNeedToUploadSpotInfo(currentLevel(), true);
  return left;
}

void LevelEnemies::updateSpotInfoWhenGameWin() {
  if (QZLevelSpotInfo* spot = currentSpot()) spot->updateWhenGameWin();
}

void LevelEnemies::updateSpotInfoWithTriggerPos(Point position) {
  if (QZLevelSpotInfo* spot = currentSpot()) spot->updateTriggerPos(position);
}

void LevelEnemies::thingIsGone(int thing) {
  QZLevelSpotInfo* spot = currentSpot();
  // Both calls stand under the same condition, since spotChanged needs the checkpoint too. Marking
  // a thing returns no result, so it is always treated as a change.
  if (spot) spot->markThingGone(thing), spotChanged(true);
}

// Without a checkpoint nothing is remembered, so each thing counts as still there.
bool LevelEnemies::isThingGone(int thing) const {
  const QZLevelSpotInfo* spot = currentSpot();
  return spot && spot->isThingGone(thing);
}

// --- Table data

bool LevelEnemies::isFinalSection(const QZLevelSectionData* section) { return !section || section->next == 0; }

float LevelEnemies::getLevelHPIncreaseCoeff(int id) {
  const QZSubLevelData* level = levelData(id);
  return level ? level->level_hp_increase_coeff.raw() : 1;
}

// Has to run between two levels. Otherwise a late report about an enemy of the old level would
// still find its place, and would change the checkpoint of the level that is current by then.
void LevelEnemies::clearCurrentLevelInfo() {
  creating_ = {};
  births_.clear();
}
