#pragma once
#include <json/value.h>

#include <map>
#include <string>

#include "Classes/lib/shared_manager.h"

class QZBulletObj;
class QZGameObj;
class QZObject;

/// A fight's extremes, from which the server sees whether all was fair. It writes only while it is told to.
class QZBattleRecordManager : public Object, public SharedManager<QZBattleRecordManager> {
 public:
  bool init() { return true; }
  void startRecord() { extremes_.clear(), recording_ = true; }
  /// Once the server has it, or when it wants none.
  void stopRecord() { extremes_.clear(), recording_ = false; }
  /// One flat object: what was measured, and of whom.
  Json::Value getBattleRecordJson() const;

  /// Who meet in a blow, as strong as they are then. The attacker may be none.
  void recordFighters(const QZGameObj* attacker, const QZGameObj* target) {
    if (recording_) addFighter(attacker), addFighter(target);
  }
  /// The most that each bullet of the player's hero has done.
  void recordAttackDamage(float damage, const QZBulletObj* bullet);
  /// The most that whom the fight is about has felt from each thing or skill.
  void recordSufferDamage(float damage, const QZGameObj* sufferer, const QZObject* source);
  void recordSufferDamage(float damage, const QZGameObj* sufferer, unsigned source);

  // The least of whom the fight is about. Those that are asked for on the way answer the value.
  void recordBossMinLiveDuration(const QZGameObj* boss, float seconds) { ofBoss("boss_min_live", boss, seconds); }
  float recordBossMinHPBase(const QZGameObj* boss, float value) { return ofBoss("boss_min_hp", boss, value); }
  float recordBossMinDef(const QZGameObj* boss, float value) { return ofBoss("boss_min_def", boss, value); }
  float recordBossMinMagDef(const QZGameObj* boss, float value) { return ofBoss("boss_min_magdef", boss, value); }

  // The most of the player's hero and pet
  float recordMaxPlayerStr(const QZGameObj* hero, float value) { return ofPlayer("player_max_str", hero, value); }
  float recordMaxPlayerDef(const QZGameObj* hero, float value) { return ofPlayer("player_max_def", hero, value); }
  float recordMaxPlayerMagDef(const QZGameObj* hero, float value) { return ofPlayer("player_max_magdef", hero, value); }
  float recordPetMaxCritical(const QZGameObj* pet, float value) { return ofPlayer("pet_max_critical", pet, value); }
  float recordPetMaxAttackValue(const QZGameObj* pet, float value) { return ofPlayer("pet_max_attack", pet, value); }
  float recordPetMaxCriticalBonusFactor(const QZGameObj* pet, float value) {
    return ofPlayer("pet_max_bonus", pet, value);
  }

 private:
  void addFighter(const QZGameObj* fighter);
  float ofBoss(const char* what, const QZGameObj* boss, float value) {
    if (recording_) addOfBoss(what, boss, value);
    return value;
  }
  float ofPlayer(const char* what, const QZGameObj* fighter, float value) {
    if (recording_) addOfPlayer(what, fighter, value);
    return value;
  }
  void addOfBoss(const char* what, const QZGameObj* boss, float value);
  void addOfPlayer(const char* what, const QZGameObj* fighter, float value);
  void addLargest(const std::string& what, unsigned id, float value);

  bool recording_ = false;
  std::map<std::string, float> extremes_;
};

inline QZBattleRecordManager& battleRecord() { return *QZBattleRecordManager::sharedManager(); }
