#pragma once
#include <climits>
#include <map>

#include "Classes/items/item.h"
#include "Classes/lib/fields.h"

/// What it takes to raise a building of the guild: a request fills it in.
struct QZGuildBuildingUpgradeInfo : Object {
  struct Material {
    static const Fields<Material>& fields();
    QZCookedNum<int> num, requirenum;  ///< what the warehouse has, and what is used up
  };
  static const Fields<QZGuildBuildingUpgradeInfo>& fields();
  void finish(const Json::Value& json, Problems&);

  explicit QZGuildBuildingUpgradeInfo(int building) : buildingID(building) {}
  /// What he has read of the warehouse, for the server to compare: {"502000": 12}
  Json::Value getCurrentWarehouseMaterialInfoJson() const;

  const QZCookedNum<int> buildingID;
  bool isTold = false;                ///< the server has answered
  QZCookedNum<int> buildingLevel;     ///< the next one
  std::map<int, Material> materials;  ///< by their items' ids
  Ref<QZItem> doneNowPrice;           ///< to have it at once; null: nobody asks for any
  QZCookedNum<long> completeTime = INT_MAX;
  QZCookedNum<bool> upgradeable;
  std::string limitDescription;  ///< why it can't be raised
  std::string question;          ///< what has changed since he was told; he has to agree once more
};
