#pragma once
#include <map>
#include <string>
#include <vector>

#include "Classes/items/item.h"
#include "Classes/lib/fields.h"

/// The rewards of a relay, sent by mail when it is finished, by kind: "boss_rewards" for players who have defeated a
/// boss, "contribution_rewards" for all participants.
using RelayRewards = std::map<std::string, std::vector<Ref<QZItem>>>;

/// A relay is a level with bosses that several players fight in turns. This is the level and its price.
struct QZGameCopyInfo {
  static const Fields<QZGameCopyInfo>& fields();

  std::string levelName, levelDesc;
  QZCookedNum<int> levelID;
  QZCookedNum<int> remainTimes, freeTimes;  ///< entries left today, and how many of them are free
  QZCookedNum<int> progressUpperLimit;      ///< maximum number of open relays
  RelayRewards rewardsMap;
  std::vector<Ref<QZItem>> consumeItems;  ///< price of an entry that isn't free
};

/// An open relay: a player has created it, and all players can continue it until its time is over.
struct QZSubCopyProgressInfo {
  static const Fields<QZSubCopyProgressInfo>& fields();

  std::string creatorName;
  QZCookedNum<int> progressID;
  QZCookedNum<long> progressExpireTime;  ///< by the server's clock
  QZCookedNum<double> progressPercentage;
  RelayRewards rewardsMap;
};
