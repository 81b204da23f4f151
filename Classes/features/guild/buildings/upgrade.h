#pragma once
#include <climits>
#include <map>

#include "Classes/items/item.h"
#include "Classes/lib/fields.h"

/// The requirements for upgrading a building. A request fills them in.
struct QZGuildBuildingUpgradeInfo : Object {
  struct Material {
    static const Fields<Material>& fields();
    QZCookedNum<int> num, requirenum;  ///< amount in the warehouse, and amount needed
  };
  static const Fields<QZGuildBuildingUpgradeInfo>& fields();
  void finish(const Json::Value& json, Problems&);

  explicit QZGuildBuildingUpgradeInfo(int building) : buildingID(building) {}
  /// Returns the warehouse's amounts that the player has seen, so that the server can compare them: {"502000": 12}
  Json::Value getCurrentWarehouseMaterialInfoJson() const;

  const QZCookedNum<int> buildingID;
  bool isTold = false;                ///< the reply has arrived
  QZCookedNum<int> buildingLevel;     ///< after the upgrade
  std::map<int, Material> materials;  ///< by item id
  Ref<QZItem> doneNowPrice;           ///< price for finishing at once; null: not possible
  QZCookedNum<long> completeTime = INT_MAX;
  QZCookedNum<bool> upgradeable;
  std::string limitDescription;  ///< why it can't be upgraded
  std::string question;          ///< asks the player to confirm if the conditions have changed
};
