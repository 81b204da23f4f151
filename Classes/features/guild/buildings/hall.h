#pragma once
#include <map>

#include "Classes/features/guild/buildings/building.h"
#include "Classes/items/item.h"

/// One of the ways to contribute to the guild.
struct QZGuildHallBuildTypeInfo {
  static const Fields<QZGuildHallBuildTypeInfo>& fields();
  void finish(const Json::Value& json, Problems&);

  Ref<QZItem> price, reward;
  int contributeExp = 0;  ///< experience for the guild's next level
};

/// The building where members contribute to the guild. Its level is that of the guild.
class QZGuildHall final : public QZGuildBuildingInfo {
 public:
  static const Fields<QZGuildHall>& fields();

  QZ_PROPERTY(QZCookedNum<int>, getExp, setExp);
  QZ_PROPERTY(QZCookedNum<int>, getNextExp, setNextExp);
  QZ_PROPERTY(QZCookedNum<int>, getRemainTimes, setRemainTimes);  ///< contributions left for the player today
  /// `type`: 1, 2 or 3. Returns null for other values.
  const QZGuildHallBuildTypeInfo* getBuildTypeInfo(int type) const;

 private:
  void readOwn(const Json::Value& json) override;
  std::map<int, QZGuildHallBuildTypeInfo> buildTypes_;
};
