/*
 * Collects the extreme values of a fight in one map and converts it to JSON. The recording
 * functions first check that recording is on, then whether the fighter has the right role. After
 * that, the largest or smallest value is kept under a key made of the kind of value and an id.
 */
#include "Classes/world/field/battle_record_manager.h"

#include "Classes/world/bullets/bullet_obj.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/objects/game_obj.h"

namespace {
std::string keyOf(const std::string& what, unsigned id) { return what + "_" + std::to_string(id); }
}  // namespace

Json::Value QZBattleRecordManager::getBattleRecordJson() const {
  Json::Value record(Json::objectValue);
  for (const auto& [key, value] : extremes_) record[key] = value;
  return record;
}

void QZBattleRecordManager::addLargest(const std::string& what, unsigned id, float value) {
  // `emplace` keeps an existing entry and returns it, so the first value needs no special case:
  // 40, 25 and 60 leave 40, 40 and 60.
  float& largest = extremes_.emplace(keyOf(what, id), value).first->second;
  largest = std::max(largest, value);
}

void QZBattleRecordManager::recordAttackDamage(float damage, const QZBulletObj* bullet) {
  const auto* fight = recording_ ? QZGameSceneProtocol::running() : nullptr;
  // The launcher is tested for null first, so that a bullet without one can't match a missing
  // hero.
  if (fight && bullet->getLauncher() && bullet->getLauncher() == fight->getRole())
    addLargest("attack", bullet->getData()->id, damage);
}

void QZBattleRecordManager::recordSufferDamage(float damage, const QZGameObj* sufferer, const QZObject* source) {
  if (recording_ && source) recordSufferDamage(damage, sufferer, source->getData()->id);
}

void QZBattleRecordManager::recordSufferDamage(float damage, const QZGameObj* sufferer, unsigned source) {
  if (recording_ && sufferer && sufferer->getIsMainBattleTarget()) addLargest("suffer", source, damage);
}

void QZBattleRecordManager::addFighter(const QZGameObj* fighter) {
  if (!fighter) return;
  // All six calls are made for any fighter. Each checks the role itself, so the boss and the
  // player's side end up under different keys.
  recordBossMinHPBase(fighter, fighter->getSumHPBase());
  recordBossMinDef(fighter, fighter->getSumDef());
  recordBossMinMagDef(fighter, fighter->getSumMagDefRate());
  recordMaxPlayerStr(fighter, fighter->getSumStr());
  recordMaxPlayerDef(fighter, fighter->getSumDef());
  recordMaxPlayerMagDef(fighter, fighter->getSumMagDefRate());
}

void QZBattleRecordManager::addOfBoss(const char* what, const QZGameObj* boss, float value) {
  if (!boss || !boss->getIsMainBattleTarget()) return;
  // Starts with the first value. A start at 0 would hide every positive minimum.
  float& least = extremes_.emplace(keyOf(what, boss->getData()->id), value).first->second;
  least = std::min(least, value);
}

void QZBattleRecordManager::addOfPlayer(const char* what, const QZGameObj* fighter, float value) {
  const auto* fight = QZGameSceneProtocol::running();
  if (fight && fighter && (fighter == fight->getRole() || fighter == fight->getCurPet()))
    addLargest(what, fighter->getData()->id, value);
}
