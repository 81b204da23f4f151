#pragma once
#include <map>
#include <string>
#include <vector>

#include "Classes/items/item.h"
#include "Classes/lib/fields.h"

/// What a relay gives by mail once it is done, by kind: "boss_rewards" to whoever has beaten one of its bosses,
/// "contribution_rewards" to all who have taken part.
using RelayRewards = std::map<std::string, std::vector<Ref<QZItem>>>;

/// A relay: a level whose bosses several players wear down in turns. This is the level itself, and what it costs.
struct QZGameCopyInfo {
  static const Fields<QZGameCopyInfo>& fields();

  std::string levelName, levelDesc;
  QZCookedNum<int> levelID;
  QZCookedNum<int> remainTimes, freeTimes;  ///< how often he may still go in today, and how often for nothing
  QZCookedNum<int> progressUpperLimit;      ///< so many may be open at once
  RelayRewards rewardsMap;
  std::vector<Ref<QZItem>> consumeItems;  ///< each time that isn't free
};

/// An open one: somebody has created it, and until its time is over everybody may go on with it.
struct QZSubCopyProgressInfo {
  static const Fields<QZSubCopyProgressInfo>& fields();

  std::string creatorName;
  QZCookedNum<int> progressID;
  QZCookedNum<long> progressExpireTime;  ///< by the server's clock
  QZCookedNum<double> progressPercentage;
  RelayRewards rewardsMap;
};
