#pragma once
#include <map>

#include "Classes/levels/spots/level_spot_info.h"
#include "Classes/lib/fields.h"

/// Enemies that a level tracks individually.
enum UNIQUE_ENEMY_TYPE : int { UNIQUE_ENEMY_ORDINARY = 1, UNIQUE_ENEMY_BOSS = 2, UNIQUE_ENEMY_FLOOR_SPECIAL = 4 };

/// The enemies in the checkpoint of a level: those that will still appear, and which bosses are alive.
class QZLevelEnemyEmitSpotInfo : public Object, public QZSerializableJson {
 public:
  /// The remaining enemies of a gang.
  struct GangSpotInfo {
    static const Fields<GangSpotInfo>& fields();
    QZCookedNum<int> gameObjId, count;
  };
  struct UniqueEnemySpotInfo {
    bool isDead() const { return leftHP <= 0; }

    QZCookedNum<int> uniqueId, dataId;
    QZCookedNum<float> leftHP = 1;         ///< as a share, but in relays the HP themselves; 0: dead
    Json::Value drops = Json::arrayValue;  ///< items that the enemy will drop, chosen when the level began
  };
  using Wave = std::vector<GangSpotInfo>;
  using Section = std::vector<Wave>;

  bool init() { return true; }
  using QZSerializableJson::init;

  void addSection(Section section) { sections_.push_back(std::move(section)); }
  void setSections(std::vector<Section> sections) { sections_ = std::move(sections); }
  int countIn(int section) const;  ///< number of enemies left in a section
  /// Returns the remaining enemies of a gang; null: there is no such gang.
  const GangSpotInfo* find(GangPlace place) const;
  void decreaseEnemyCount(GangPlace place);

  /// Returns a unique enemy by type and id. With `create`, a missing one is added.
  UniqueEnemySpotInfo* getUniqueEnemySpotInfo(UNIQUE_ENEMY_TYPE type, int id, bool create = false);
  /// Returns the unique enemy with this id, of any type.
  UniqueEnemySpotInfo* easyGetUniqueEnemySpotInfo(int id);
  bool isEnemyWithDataIDBoss(int dataId) const;
  bool areAllUniqueEnemiesWithTypeDead(UNIQUE_ENEMY_TYPE type) const;
  void markAllBossesDead();
  bool areAllBossesDead() const { return areAllUniqueEnemiesWithTypeDead(UNIQUE_ENEMY_BOSS); }

  Json::Value serializedJsonValue() const override;
  bool deserializeFromJsonValue(const Json::Value& json) override;
  bool isValidData(const Json::Value& json) const override;

 private:
  void addUnique(int type, UniqueEnemySpotInfo enemy) { unique_[type][enemy.uniqueId] = std::move(enemy); }

  std::vector<Section> sections_;
  std::map<int, std::map<int, UniqueEnemySpotInfo>> unique_;  // by type and id
};
