#pragma once
#include "Classes/items/item.h"
#include "Classes/lib/fields.h"
#include "Classes/lib/property.h"

/// An island above the clouds that yields something to whoever holds it.
class QZFairyIslandInfo : public Object {
 public:
  enum ISLAND_TYPE : int { SPIRIT, POINT, AURA, EXPLOIT, GHOST_COIN, MATERIAL };
  enum ISLAND_OCCUPANT_TYPE : int { HELD_BY_PLAYER, HELD_BY_MONSTER, HELD_BY_OTHER };
  static const Fields<QZFairyIslandInfo>& fields();
  static ISLAND_TYPE typeOf(int yield);  ///< by the id of what it yields
  static const char* keyOf(ISLAND_TYPE type);

  static QZFairyIslandInfo* create(const Json::Value& json);  ///< null when it lacks something
  /// What changes there: who holds it, for how long, and what that has brought him.
  void deserializeAndUpdateFromJsonValue(const Json::Value& json);

  QZ_PROPERTY(QZCookedNum<int>, getIslandNumber, setIslandNumber);
  QZ_PROPERTY(std::string, getIslandName, setIslandName);
  QZ_PROPERTY(QZCookedNum<int>, getIsLandLevel, setIsLandLevel);
  QZ_PROPERTY(ISLAND_TYPE, getIslandType, setIslandType, SPIRIT);
  QZ_PROPERTY(Ref<QZItem>, getIslandOutPut, setIslandOutPut);  ///< in an hour

  // --- Who holds it. A monster has no number, but a record.
  QZ_PROPERTY(ISLAND_OCCUPANT_TYPE, getOccupantType, setOccupantType, HELD_BY_OTHER);
  QZ_PROPERTY(QZCookedNum<int>, getOccupantID, setOccupantID);
  QZ_PROPERTY(QZCookedNum<int>, getOccupantDataID, setOccupantDataID);
  QZ_PROPERTY(std::string, getOccupantName, setOccupantName);
  QZ_PROPERTY(QZCookedNum<int>, getOccupantFightPower, setOccupantFightPower);
  QZ_PROPERTY(QZCookedNum<int>, getTaoismType, setTaoismType);
  /// How often its holder has kept it; each time blows hurt him so many percent more.
  QZ_PROPERTY(QZCookedNum<int>, getContinuousOccupyCount, setContinuousOccupyCount);
  QZ_PROPERTY(QZCookedNum<int>, getOccupyWastage, setOccupyWastage, 20);
  int getWeariness() const;  ///< all that together

  // --- What he gets for it. Null: nothing.
  QZ_PROPERTY(QZCookedNum<long>, getRestTime, setRestTime);  ///< when it is taken back, by the server's clock; 0: never
  QZ_PROPERTY(Ref<QZItem>, getProspectiveReward, setProspectiveReward);  ///< until then
  QZ_PROPERTY(Ref<QZItem>, getCurrentReward, setCurrentReward);          ///< so far
  QZ_PROPERTY(Ref<QZItem>, getCurrentSnatchLoss, setCurrentSnatchLoss);  ///< of that, if somebody takes the island
};

/// Somebody has attacked the player's island.
struct QZFairyIslandDefenseInfo {
  static const Fields<QZFairyIslandDefenseInfo>& fields();
  void finish(const Json::Value& json, Problems&);

  QZCookedNum<int> islandNumber, occupantID;  ///< the attacker
  std::string islandName, occupantName;
  Ref<QZItem> lossReward;
  bool hasLost = false;      ///< something, though this game may not know what it is
  QZCookedNum<bool> result;  ///< he has taken it
  QZCookedNum<bool> canRevenge;
  QZCookedNum<long> snatchTime;
};
