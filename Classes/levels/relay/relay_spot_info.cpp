/*
 * Keeps the checkpoint of a relay, in which the HP of bosses carry over from player to player. On
 * entering, the HP found are remembered; during the fight, boss damage and other kills are
 * recorded, and the player's share is the difference in relation to the HP of the whole level.
 * Boss HP are stored on the scale of the level table, since the bosses on the field may have a
 * higher level and thus other totals. Forfeiting puts back what was found.
 */
#include "Classes/levels/relay/relay_spot_info.h"

#include <algorithm>

#include "Classes/account/player.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/data/levels/section_data.h"
#include "Classes/heroes/hero.h"
#include "Classes/levels/spots/spot_kinds.h"
#include "Classes/lib/json.h"
#include "Classes/world/objects/attributes.h"
#include "Classes/world/objects/game_obj.h"

static const SpotKind registration({.firstLevel = 700136,
                                    .create = createSpot<QZLevelRelaySpotInfo>,
                                    .sentOnEntering = true,
                                    .reported = true,
                                    .goesInAtOnce = true,
                                    .isAlwaysNew = true});

/// Relay bosses use the columns for wheel fights in the enemy table.
constexpr LEVEL_MODE kMode = WHEEL_FIGHTING_LEVEL;

// HP of one enemy at the given level, from the enemy table. Stored boss HP and the level's total
// both use this scale.
static float fullHP(unsigned enemy, unsigned level) {
  const auto* record = gameData().findData<QZEnemyData>(enemy);
  Attributes all;
  if (record) all.grow(*record, level, kMode);
  return all.hp;
}

template <class See>
void QZLevelRelaySpotInfo::forEachGang(See see) const {
  const auto* level = gameData().getData<QZSubLevelData>(getSubLevelID());
  if (!level) return;
  for (const auto& section : level->sections)
    for (const QZEmitterInfo& gangs : section->emitters)
      for (const QZEnemyGangInfo& gang : gangs) see(gang);
}

template <class See>
void QZLevelRelaySpotInfo::forEachBoss(See see) const {
  forEachGang([&](const QZEnemyGangInfo& gang) {
    // Gangs that aren't marked as main, or whose enemy has no entry among the unique bosses, are
    // skipped.
    auto* boss = gang.main ? enemies_->getUniqueEnemySpotInfo(UNIQUE_ENEMY_BOSS, static_cast<int>(gang.id)) : nullptr;
    if (boss) see(*boss, gang);
  });
}

bool QZLevelRelaySpotInfo::initLevelSpotInfo() {
  if (!QZLevelNormalSpotInfo::initLevelSpotInfo()) return false;
  long all = 0;
  forEachGang([&](const QZEnemyGangInfo& gang) {
    // The fraction is dropped for each enemy before multiplying: three enemies with 100.5 HP add
    // 300.
    all += static_cast<long>(fullHP(gang.id, gang.lv)) * static_cast<long>(gang.num.raw());
  });
  sumHPBase_ = all;
  forEachBoss([](auto& boss, const QZEnemyGangInfo& gang) { boss.leftHP = fullHP(gang.id, gang.lv); });
  return true;
}

void QZLevelRelaySpotInfo::levelEntered(int, int progressId) {
  progressId_ = progressId;
  isActive_ = true;
  // The starting point for the share and for forfeiting, so it must be taken before any boss is
  // hit.
  forEachBoss([&](auto& boss, const QZEnemyGangInfo&) { found_[boss.uniqueId] = boss.leftHP; });
}

// --- During the fight

bool QZLevelRelaySpotInfo::getEmittingEnemyInfo(GangPlace place, GangEnemies& enemies) const {
  if (!QZLevelNormalSpotInfo::getEmittingEnemyInfo(place, enemies)) return false;
  enemies.mode = kMode;
  const auto* boss = enemies_->getUniqueEnemySpotInfo(UNIQUE_ENEMY_BOSS, enemies.id);
  if (!boss) return true;
  // A boss that an earlier player has defeated doesn't appear again.
  if (boss->isDead()) enemies.count = 0;
  // Must be calculated before the level is raised below, because the stored HP belong to the
  // table's level. With 250 of 1000 HP left, the share is 0.25, whatever the boss's total becomes
  // at the higher level.
  const float full = fullHP(static_cast<unsigned>(enemies.id), static_cast<unsigned>(enemies.level));
  enemies.hpShare = full > 0 ? boss->leftHP / full : 1;
  // HP are shared by all players and don't depend on the level. Strength depends on the current player.
  enemies.level = std::max(enemies.level, player().getHero()->getLevel());
  return true;
}

bool QZLevelRelaySpotInfo::handleBossHPChanged(const QZGameObj* enemy, GangPlace) {
  if (!isActive_) return false;
  const int id = static_cast<int>(enemy->getData()->id);
  forEachBoss([&](auto& boss, const QZEnemyGangInfo& gang) {
    // Converts from the fighting boss's scale to the table's: at 600 of 2400 HP, a boss with 1000
    // in the table has 250 left.
    if (boss.dataId == id) boss.leftHP = fullHP(gang.id, gang.lv) * enemy->getHP() / enemy->getSumHPBase();
  });
  return true;
}

bool QZLevelRelaySpotInfo::handleGameObjBeenKilled(const QZGameObj* enemy, GangPlace born) {
  if (!isActive_) return false;
  // Bosses are only listed by id, because their lost HP are counted in getShare; adding their
  // total here would count them twice. Other enemies count with their full HP, and only once they
  // are dead.
  if (enemy->getIsMainBattleTarget())
    killedBosses_.push_back(static_cast<int>(enemy->getData()->id));
  else
    attackedHP_ += static_cast<long>(enemy->getSumHPBase());
  return QZLevelNormalSpotInfo::handleGameObjBeenKilled(enemy, born);
}

void QZLevelRelaySpotInfo::forfeit() {
  // From here on, the handlers above ignore the fight, so late hits can't change the restored HP.
  // Needs the values that levelEntered has stored.
  isActive_ = false;
  attackedHP_ = 0;
  killedBosses_.clear();
  forEachBoss([&](auto& boss, const QZEnemyGangInfo&) { boss.leftHP = found_[boss.uniqueId]; });
}

// --- The player's share

double QZLevelRelaySpotInfo::getShare() const {
  constexpr double kAll = 100;
  // Avoids a division by zero; a level without HP counts as done completely.
  if (sumHPBase_ <= 0) return kAll;
  auto taken = static_cast<double>(attackedHP_);
  forEachBoss([&](auto& boss, const QZEnemyGangInfo&) {
    const auto found = found_.find(boss.uniqueId);
    // Only HP lost since entering count, and a boss with more HP than before doesn't lower the
    // share. If 1500 HP of other enemies were killed and a boss fell from 4000 to 3500, 2000 of
    // 10000 HP give 20 percent.
    if (found != found_.end()) taken += std::max(0.f, found->second - boss.leftHP);
  });
  return std::min(kAll * taken / static_cast<double>(sumHPBase_), kAll);
}

// Adds this player's share to an earlier percentage, up to 100: 90 and a share of 20 give 100.
double QZLevelRelaySpotInfo::withShare(double before) const { return std::min(before + getShare(), 100.); }

// --- Server format

Json::Value QZLevelRelaySpotInfo::getReport() const {
  Json::Value report;
  report["progress_id"] = progressId_.raw();
  report["spotdata"] = serializedJsonValue();
  return report;
}

Json::Value QZLevelRelaySpotInfo::serializedJsonValue() const {
  Json::Value json = QZLevelNormalSpotInfo::serializedJsonValue();
  json["progress_per"] = getProgress();
  json["contribution_per"] = getContribution();
  json["killedboss"] = writeValue(killedBosses_);
  // The cast selects the 64-bit constructor of the JSON value, as a plain long can be ambiguous on
  // some platforms.
  json["sumhpbase"] = Json::Int64(sumHPBase_);
  json["progress_id"] = progressId_.raw();
  return json;
}

bool QZLevelRelaySpotInfo::deserializeFromJsonValue(const Json::Value& json) {
  if (!QZLevelNormalSpotInfo::deserializeFromJsonValue(json)) return false;
  progress_ = getFloatValueFromJson(json["progress_per"], 0);
  contribution_ = getFloatValueFromJson(json["contribution_per"], 0);
  // Replaces the total calculated from the tables, so the share refers to the total saved with the
  // relay.
  sumHPBase_ = getLongValueFromJson(json["sumhpbase"], 0);
  progressId_ = getIntValueFromJson(json["progress_id"], 0);
  return true;
}
