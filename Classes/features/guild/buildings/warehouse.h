#pragma once
#include <climits>
#include <vector>

#include "Classes/features/guild/buildings/building.h"
#include "Classes/items/item.h"

/// A material that the guild needs, and what it gives for it.
struct QZGuildWarehouseDonateInfo {
  static const Fields<QZGuildWarehouseDonateInfo>& fields();
  void finish(const Json::Value& json, Problems& problems);

  QZCookedNum<int> maxInventory, curInventory, limitLevel;
  QZCookedNum<int> maxDonateAmount;  ///< the player's own, until `nextDonatableTimeLine`
  QZCookedNum<long> nextDonatableTimeLine = INT_MAX;
  Ref<QZItem> materialItem;
  std::vector<Ref<QZItem>> rewards;  ///< for each

  int getMaterialID() const { return static_cast<int>(materialItem->getData()->id); }
};

/// What the guild has, given by its members, to raise its buildings.
class QZGuildWarehouse final : public QZGuildBuildingInfo {
 public:
  const std::vector<QZGuildWarehouseDonateInfo>& getDonateInfos() const { return infos_; }
  /// Null when the guild doesn't need it.
  const QZGuildWarehouseDonateInfo* getDonateInfo(int material) const;
  /// After a donation: what is said of that material now.
  void refreshDonateInfo(int material, const Json::Value& json);

 private:
  void readOwn(const Json::Value& json) override;
  std::vector<QZGuildWarehouseDonateInfo> infos_;
};
