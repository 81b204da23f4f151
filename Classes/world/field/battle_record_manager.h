#pragma once
#include <json/value.h>

#include <map>
#include <string>

#include "Classes/lib/shared_manager.h"

class QZBulletObj;
class QZGameObj;
class QZObject;

/// Records extreme values of a fight between `startRecord` and `stopRecord`. The server uses them to detect cheating.
class QZBattleRecordManager : public Object, public SharedManager<QZBattleRecordManager> {
 public:
  bool init() { return true; }
  void startRecord() { extremes_.clear(), recording_ = true; }
  /// Deletes the record. Call this when the server has received it, or wants none.
  void stopRecord() { extremes_.clear(), recording_ = false; }
  /// Returns a number for each key. A key consists of the kind of value and an id, such as "boss_min_hp_3001".
  Json::Value getBattleRecordJson() const;

  /// Records the attributes of both fighters at each hit. `attacker` may be null.
  void recordFighters(const QZGameObj* attacker, const QZGameObj* target) {
    if (recording_) addFighter(attacker), addFighter(target);
  }
  /// Records the highest damage of each bullet that the player's hero fires.
  void recordAttackDamage(float damage, const QZBulletObj* bullet);
  /// Records the highest damage that the boss takes from each object or skill.
  void recordSufferDamage(float damage, const QZGameObj* sufferer, const QZObject* source);
  void recordSufferDamage(float damage, const QZGameObj* sufferer, unsigned source);

  // Lowest values of the boss. Functions that return a float return `value`, so that a caller can use them in an
  // expression.
  void recordBossMinLiveDuration(const QZGameObj* boss, float seconds) { ofBoss("boss_min_live", boss, seconds); }
  float recordBossMinHPBase(const QZGameObj* boss, float value) { return ofBoss("boss_min_hp", boss, value); }
  float recordBossMinDef(const QZGameObj* boss, float value) { return ofBoss("boss_min_def", boss, value); }
  float recordBossMinMagDef(const QZGameObj* boss, float value) { return ofBoss("boss_min_magdef", boss, value); }

  // Highest values of the player's hero and pet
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
