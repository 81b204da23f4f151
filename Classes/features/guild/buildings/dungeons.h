#pragma once
#include <algorithm>
#include <climits>
#include <vector>

#include "Classes/features/guild/buildings/building.h"
#include "Classes/lib/read_each.h"

/// A level that only members of a guild can enter.
struct QZGuildDungeonInfo {
  static const Fields<QZGuildDungeonInfo>& fields() {
    using D = QZGuildDungeonInfo;
    static const Fields<D> rows{{"levelid", &D::levelId, Required},
                                {"remaintimes", &D::remainChallengeTimes},
                                {"requiredglevel", &D::requiredGuildLevel, IfPresent},
                                {"contrcost", &D::contributionCost, IfPresent},
                                {"desc", &D::dungeonDesc, IfPresent}};
    return rows;
  }

  QZCookedNum<int> levelId, remainChallengeTimes;
  QZCookedNum<int> requiredGuildLevel = INT_MAX, contributionCost = INT_MAX;
  std::string dungeonDesc;
};

/// The way into the guild's levels.
class QZGuildDungeonBuilding final : public QZGuildBuildingInfo {
 public:
  const std::vector<QZGuildDungeonInfo>& getDungeons() const { return dungeons_; }
  /// Null when there is no such level.
  QZGuildDungeonInfo* getDungeon(int level) {
    const auto at = std::ranges::find(dungeons_, level, [](const auto& one) { return one.levelId.raw(); });
    return at == dungeons_.end() ? nullptr : &*at;
  }
  QZ_PROPERTY(QZCookedNum<int>, getDungeonTimesRemain, setDungeonTimesRemain);  ///< the player's own, today

 private:
  void readOwn(const Json::Value& json) override {
    if (json["levellist"].isArray()) dungeons_ = readEach<QZGuildDungeonInfo>(json["levellist"]);
    setDungeonTimesRemain(getIntValueFromJson(json["dungeontimesremain"], getDungeonTimesRemain()));
  }
  std::vector<QZGuildDungeonInfo> dungeons_;
};
