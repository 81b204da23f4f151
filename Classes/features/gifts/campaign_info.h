#pragma once
#include <string>
#include <vector>

#include "Classes/items/item.h"
#include "Classes/lib/fields.h"

/// A target of a campaign and its rewards.
struct QZCampaignTargetInfo {
  static const Fields<QZCampaignTargetInfo>& fields();
  void finish(const Json::Value& json, Problems&);

  enum State : int {
    UNMET = 0,
    CLAIMABLE = 1,
    CLAIMED = 2,
    OPENS_PAGE = 3,
    WANTS_CODE = 4,
    EXCHANGEABLE = 5,  ///< the player has the required items
    UNKNOWN = 256
  };
  /// Updates the progress from the player's data, and returns the new state.
  int update();

  int type = 0;  ///< type of its campaign
  int eid = 0, state = UNKNOWN, target = 0;
  std::string text, url;
  Json::Value rewards{Json::arrayValue}, costs{Json::arrayValue};  ///< items in the format of the claim request
  std::vector<Ref<QZItem>> rewardItems;
};

/// A campaign for all players, often for some days only.
struct QZCampaignInfo {
  static const Fields<QZCampaignInfo>& fields();
  void finish(const Json::Value& json, Problems&);

  enum Type : int { LEVEL = 3, EXCHANGE = 10 };
  bool isHighlight() const;  ///< a reward can be claimed; exchanges don't count
  bool isOver() const;       ///< all rewards were claimed

  std::string title, eventTime, rewardTime, desc;
  int type = 0;
  std::vector<QZCampaignTargetInfo> targets;
};
