#pragma once
#include <string>
#include <vector>

#include "Classes/items/item.h"
#include "Classes/lib/fields.h"

/// What a campaign asks of the player, and what he gets for it.
struct QZCampaignTargetInfo {
  static const Fields<QZCampaignTargetInfo>& fields();
  void finish(const Json::Value& json, Problems&);

  enum State : int {
    UNMET = 0,
    CLAIMABLE = 1,
    CLAIMED = 2,
    OPENS_PAGE = 3,
    WANTS_CODE = 4,
    EXCHANGEABLE = 5,  ///< he has what it costs
    UNKNOWN = 256
  };
  /// Looks anew how far he is: some depend on what he has and is. Answers the state.
  int update();

  int type = 0;  ///< its campaign's
  int eid = 0, state = UNKNOWN, target = 0;
  std::string text, url;
  Json::Value rewards{Json::arrayValue}, costs{Json::arrayValue};  ///< as a claim has them
  std::vector<Ref<QZItem>> rewardItems;
};

/// An event for all players: for some days there is more to be had.
struct QZCampaignInfo {
  static const Fields<QZCampaignInfo>& fields();
  void finish(const Json::Value& json, Problems&);

  enum Type : int { LEVEL = 3, EXCHANGE = 10 };
  bool isHighlight() const;  ///< there is something to claim
  bool isOver() const;       ///< he has claimed all

  std::string title, eventTime, rewardTime, desc;
  int type = 0;
  std::vector<QZCampaignTargetInfo> targets;
};
