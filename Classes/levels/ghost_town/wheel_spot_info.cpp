/*
 * Keeps the state of a wheel fight, so that it can be left and resumed, and turns it into the
 * result for the ranking. While a level is created, it says which boss stands at a place and with
 * how much HP. During the fight the handle methods write down changes to bosses and hero; their
 * return value tells the caller whether the checkpoint has changed and must be uploaded. getStart
 * then gives the hero's saved values back. The bosses themselves come only from the server,
 * through deserializeFromJsonValue.
 */
#include "Classes/levels/ghost_town/wheel_spot_info.h"

#include <algorithm>
#include <cmath>

#include "Classes/items/item.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/spots/spot_kinds.h"
#include "Classes/lib/json.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/objects/game_obj.h"

using Spot = QZLevelWheelFightingSpotInfo;

// With reported set, QZLevelManager::leaveLevel doesn't reset this checkpoint when the fight ends.
// It just sets whether the level can be entered again, which is the case after an abort.
static const SpotKind kind({.spotInfoType = 2, .create = createSpot<Spot>, .reported = true});

QZLevelSpotInfo::Start Spot::getStart() const {
  // The index is -1 until a section has been started. Without the lower limit, the cast to size_t
  // would turn that into a huge number.
  Start start{.section = static_cast<size_t>(std::max(0, fightingSectionIndex_.raw()))};
  // The zero point means that no position was saved. For HP and MP -1 means this, so 0 MP is a
  // real value and is restored.
  if (rolePosLeaveLevel_ != Point{}) start.place = rolePosLeaveLevel_;
  if (roleHPRemain_ >= 0) start.hp = static_cast<float>(roleHPRemain_);
  if (roleMPRemain_ >= 0) start.mp = static_cast<float>(roleMPRemain_);
  return start;
}

// --- Enemies

bool Spot::getEmittingEnemyInfo(GangPlace place, GangEnemies& enemies) const {
  const Boss* boss = getBossSpotInfo(place);
  if (!boss) return false;
  // Replaces the whole struct, including what the caller had filled in. A defeated boss keeps its
  // place but gets a count of 0, so nobody appears there. Only a copy passes on its description.
  enemies = {.id = boss->getGameObjID(),
             .count = boss->isDead ? 0 : 1,
             .level = boss->getGameObjLevel(),
             .mode = WHEEL_FIGHTING_LEVEL,
             .hpShare = boss->remainHPInPercent,
             .isMain = true,
             .boss = boss->isCopy() ? boss->sent : Json::Value()};
  return true;
}

// --- Progress

float Spot::getFinalBossRemainHPInPercent() const {
  const Boss* boss = bosses_.next().first;
  return boss ? boss->remainHPInPercent.raw() : 1;
}

Json::Value Spot::getReport() const {
  Json::Value report;
  // Rounds count from 1 here, but getFinalRound counts from 0: with two bosses defeated it returns
  // 2, and the report says 3.
  report["round"] = getFinalRound() + 1;
  report["bosshp"] = getFinalBossRemainHPInPercent();
  return report;
}

std::string Spot::getRecord() const {
  // Rounded up, so a boss that is barely alive isn't shown with 0%: a share of 0.004 gives 1%.
  const int left = static_cast<int>(std::ceil(100 * getFinalBossRemainHPInPercent()));
  return "第" + std::to_string(getRound()) + "回合，剩余血量" + std::to_string(left) + "%";
}

// --- During the fight

std::optional<Spot::Items> Spot::getEnemyDrops(const QZGameObj* enemy, bool clear) {
  // The place where the enemy was created leads to its boss. That record is erased when the death
  // is reported, so drops must be asked for before. No value means an unknown boss; an empty list
  // means one without drops.
  const GangPlace* born = levels().getBoardGameObjectInfo(enemy);
  Boss* boss = born ? bosses_.find(*born) : nullptr;
  if (!boss) return std::nullopt;
  Items drops;
  const Json::Value& list = boss->sent["drops"];
  for (const Json::Value& json : list.isArray() ? list : Json::Value())
    if (QZItem* item = createItemByJson(json)) drops.push_back(item);
  // The list above refers to this same value, so it may be cleared only after the loop. The empty
  // list is saved with the boss, so a resumed fight doesn't give the drops again.
  if (clear) boss->sent["drops"] = Json::arrayValue;
  return drops;
}

bool Spot::handleRoleStartingFightInSection(int section) {
  fightingSectionIndex_ = section;
  return true;
}

// Setting the boss to dead is what moves the fight on, since next() and the remaining counts skip
// dead bosses.
bool Spot::handleGameObjBeenKilled(const QZGameObj*, GangPlace born) {
  Boss* boss = bosses_.find(born);
  if (boss) boss->markIsDead();
  return boss;
}

bool Spot::handleBossHPChanged(const QZGameObj* boss, GangPlace born) {
  Boss* found = bosses_.find(born);
  if (!found) return false;
  // HP is saved as a share of this sum, 300 of 1200 as 0.25. If the sum is 0, dividing by 1 avoids
  // an undefined share.
  const float all = boss->getSumHPBase();
  found->remainHPInPercent = std::clamp(boss->getHP() / (all > 0 ? all : 1), 0.f, 1.f);
  return true;
}

/// Saves at least 1 HP, or a hero that has fallen would be dead when the level is resumed.
bool Spot::handleFightingRoleHPChanged(const QZGameObj* hero) {
  roleHPRemain_ = std::max(1, static_cast<int>(hero->getHP()));
  return true;
}

bool Spot::handleFightingRoleMPChanged(const QZGameObj* hero) {
  roleMPRemain_ = static_cast<int>(hero->getMP());
  return true;
}

// If no fight is running or it has no hero, the position saved earlier is kept.
bool Spot::handlePlayerAbortAndLeaveLevel() {
  const auto* fight = QZGameSceneProtocol::running();
  if (fight && fight->getRole()) rolePosLeaveLevel_ = fight->getRole()->getPosition();
  return true;
}

// --- Server format

const Fields<Spot>& Spot::fields() {
  static const Fields<Spot> rows{{"gentime", &Spot::generateTime_},
                                 {"rolehpremain", &Spot::roleHPRemain_, IfPresent},
                                 {"rolempremain", &Spot::roleMPRemain_, IfPresent},
                                 {"roleposleavelevel", &Spot::rolePosLeaveLevel_, IfPresent},
                                 {"secfightingindex", &Spot::fightingSectionIndex_, IfPresent}};
  return rows;
}

Json::Value Spot::serializedJsonValue() const {
  Json::Value json = QZLevelSpotInfo::serializedJsonValue();
  const Json::Value own = fields().write(*this);
  // Own values are laid over those of the base class, so they win if both use the same key.
  for (const std::string& key : own.getMemberNames()) json[key] = own[key];
  json["bosslist"] = bosses_.serializedJsonValue();
  return json;
}

/// Rejects a checkpoint without bosses: the fight would be won at once.
bool Spot::deserializeFromJsonValue(const Json::Value& json) {
  // The base class is read first, then the bosses, then the own fields. A rejection may come after
  // some of this has been taken over, so an object that returned false must not be used as a
  // checkpoint.
  if (!QZLevelSpotInfo::deserializeFromJsonValue(json) || !bosses_.deserializeFromJsonValue(json["bosslist"]))
    return false;
  Problems problems;
  fields().read(json, *this, problems);
  return problems.empty();
}
