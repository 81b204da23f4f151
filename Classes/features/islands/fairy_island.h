#pragma once
#include "Classes/items/item.h"
#include "Classes/lib/fields.h"
#include "Classes/lib/property.h"

/// An island above the clouds that produces something for its holder.
class QZFairyIslandInfo : public Object {
 public:
  enum ISLAND_TYPE : int { SPIRIT, POINT, AURA, EXPLOIT, GHOST_COIN, MATERIAL };
  enum ISLAND_OCCUPANT_TYPE : int { HELD_BY_PLAYER, HELD_BY_MONSTER, HELD_BY_OTHER };
  static const Fields<QZFairyIslandInfo>& fields();
  static ISLAND_TYPE typeOf(int yield);  ///< by the id of the product
  static const char* keyOf(ISLAND_TYPE type);

  static QZFairyIslandInfo* create(const Json::Value& json);  ///< null if data is missing
  /// Updates the holder, the times, and what the island has produced.
  void deserializeAndUpdateFromJsonValue(const Json::Value& json);

  QZ_PROPERTY(QZCookedNum<int>, getIslandNumber, setIslandNumber);
  QZ_PROPERTY(std::string, getIslandName, setIslandName);
  QZ_PROPERTY(QZCookedNum<int>, getIsLandLevel, setIsLandLevel);
  QZ_PROPERTY(ISLAND_TYPE, getIslandType, setIslandType, SPIRIT);
  QZ_PROPERTY(Ref<QZItem>, getIslandOutPut, setIslandOutPut);  ///< per hour

  // --- The holder. A monster has a data record (`getOccupantDataID`) in place of a role id.
  QZ_PROPERTY(ISLAND_OCCUPANT_TYPE, getOccupantType, setOccupantType, HELD_BY_OTHER);
  QZ_PROPERTY(QZCookedNum<int>, getOccupantID, setOccupantID);
  QZ_PROPERTY(QZCookedNum<int>, getOccupantDataID, setOccupantDataID);
  QZ_PROPERTY(std::string, getOccupantName, setOccupantName);
  QZ_PROPERTY(QZCookedNum<int>, getOccupantFightPower, setOccupantFightPower);
  QZ_PROPERTY(QZCookedNum<int>, getTaoismType, setTaoismType);
  /// Number of times in a row that the holder has held the island. Each of them increases the damage that the holder
  /// takes.
  QZ_PROPERTY(QZCookedNum<int>, getContinuousOccupyCount, setContinuousOccupyCount);
  QZ_PROPERTY(QZCookedNum<int>, getOccupyWastage, setOccupyWastage, 20);
  int getWeariness() const;  ///< total increase in percent

  // --- Products for the holder. Null: none.
  /// when the holder loses the island, by the server's clock; 0: never
  QZ_PROPERTY(QZCookedNum<long>, getRestTime, setRestTime);
  QZ_PROPERTY(Ref<QZItem>, getProspectiveReward, setProspectiveReward);  ///< expected total
  QZ_PROPERTY(Ref<QZItem>, getCurrentReward, setCurrentReward);          ///< produced so far
  QZ_PROPERTY(Ref<QZItem>, getCurrentSnatchLoss, setCurrentSnatchLoss);  ///< lost if another player takes the island
};

/// An attack on the player's island.
struct QZFairyIslandDefenseInfo {
  static const Fields<QZFairyIslandDefenseInfo>& fields();
  void finish(const Json::Value& json, Problems&);

  QZCookedNum<int> islandNumber, occupantID;  ///< occupantID: role id of the attacker
  std::string islandName, occupantName;
  Ref<QZItem> lossReward;
  bool hasLost = false;      ///< something was lost, even if this version doesn't know the item
  QZCookedNum<bool> result;  ///< the attacker has won
  QZCookedNum<bool> canRevenge;
  QZCookedNum<long> snatchTime;
};
