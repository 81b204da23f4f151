#pragma once
#include <map>

#include "Classes/features/guild/buildings/building.h"
#include "Classes/items/item.h"

/// A way to build for one's guild.
struct QZGuildHallBuildTypeInfo {
  static const Fields<QZGuildHallBuildTypeInfo>& fields();
  void finish(const Json::Value& json, Problems&);

  Ref<QZItem> price, reward;
  int contributeExp = 0;  ///< brings the guild closer to its next level
};

/// Where members build for their guild. Its level is the guild's.
class QZGuildHall final : public QZGuildBuildingInfo {
 public:
  static const Fields<QZGuildHall>& fields();

  QZ_PROPERTY(QZCookedNum<int>, getExp, setExp);
  QZ_PROPERTY(QZCookedNum<int>, getNextExp, setNextExp);
  QZ_PROPERTY(QZCookedNum<int>, getRemainTimes, setRemainTimes);  ///< the player's own, today
  /// 1, 2 or 3; null for others.
  const QZGuildHallBuildTypeInfo* getBuildTypeInfo(int type) const;

 private:
  void readOwn(const Json::Value& json) override;
  std::map<int, QZGuildHallBuildTypeInfo> buildTypes_;
};
