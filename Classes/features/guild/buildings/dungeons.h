#pragma once
#include <climits>
#include <vector>

#include "Classes/features/guild/buildings/building.h"

/// A level that only members of a guild can enter.
struct QZGuildDungeonInfo {
  static const Fields<QZGuildDungeonInfo>& fields();

  QZCookedNum<int> levelId, remainChallengeTimes;
  QZCookedNum<int> requiredGuildLevel = INT_MAX, contributionCost = INT_MAX;
  std::string dungeonDesc;
};

/// The building that leads to the guild's levels.
class QZGuildDungeonBuilding final : public QZGuildBuildingInfo {
 public:
  const std::vector<QZGuildDungeonInfo>& getDungeons() const { return dungeons_; }
  /// Returns null if there is no such level.
  QZGuildDungeonInfo* getDungeon(int level);
  QZ_PROPERTY(QZCookedNum<int>, getDungeonTimesRemain, setDungeonTimesRemain);  ///< entries left for the player today

 private:
  void readOwn(const Json::Value& json) override;
  std::vector<QZGuildDungeonInfo> dungeons_;
};
