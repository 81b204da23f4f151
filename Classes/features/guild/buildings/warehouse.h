#pragma once
#include <climits>
#include <vector>

#include "Classes/features/guild/buildings/building.h"
#include "Classes/items/item.h"

/// A material that the guild needs, and the reward for donating it.
struct QZGuildWarehouseDonateInfo {
  static const Fields<QZGuildWarehouseDonateInfo>& fields();
  void finish(const Json::Value& json, Problems& problems);

  QZCookedNum<int> maxInventory, curInventory, limitLevel;
  QZCookedNum<int> maxDonateAmount;  ///< for one donation; the next one is possible after `nextDonatableTimeLine`
  QZCookedNum<long> nextDonatableTimeLine = INT_MAX;
  Ref<QZItem> materialItem;
  std::vector<Ref<QZItem>> rewards;  ///< for each unit

  int getMaterialID() const { return materialItem->getDataID(); }
};

/// The materials of the guild, donated by its members, for upgrading buildings.
class QZGuildWarehouse final : public QZGuildBuildingInfo {
 public:
  const std::vector<QZGuildWarehouseDonateInfo>& getDonateInfos() const { return infos_; }
  /// Returns null if the guild doesn't need this material.
  const QZGuildWarehouseDonateInfo* getDonateInfo(int material) const;
  /// Updates a material after a donation.
  void refreshDonateInfo(int material, const Json::Value& json);

 private:
  void readOwn(const Json::Value& json) override;
  std::vector<QZGuildWarehouseDonateInfo> infos_;
};
