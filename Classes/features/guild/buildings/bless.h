#pragma once
#include <vector>

#include "Classes/features/guild/buildings/building.h"
#include "Classes/items/item.h"

/// A blessing that members can buy.
struct QZGuildBlessTypeInfo {
  static const Fields<QZGuildBlessTypeInfo>& fields();
  void finish(const Json::Value& json, Problems&);

  QZCookedNum<int> blessType, remainTimes, requiredGuildLevel = 1;
  std::string blessName, blessDescription;
  Ref<QZItem> blessPrice;
  std::vector<Ref<QZItem>> rewardList;
};

/// The building where members can buy a limited number of blessings a day.
class QZGuildBlessBuilding final : public QZGuildBuildingInfo {
 public:
  const std::vector<QZGuildBlessTypeInfo>& getBlessTypes() const { return types_; }
  /// Returns null if there is no blessing of this type.
  const QZGuildBlessTypeInfo* getGuildBlessInfoByType(int type) const;
  /// Call this after a blessing was bought. The second type doesn't count for the guild's total.
  void decreaseGuildBlessTimesByType(int type);

 private:
  void readOwn(const Json::Value& json) override;
  std::vector<QZGuildBlessTypeInfo> types_;
};
