/*
 * Reads campaigns with their targets from JSON and works out how far the player has come. A
 * campaign reads its targets first and then hands its type down to them, because `update` chooses
 * its rule by that type. `isHighlight` and `isOver` only look at the stored states, so they are as
 * recent as the last `update`.
 */
#include "Classes/features/gifts/campaign_info.h"

#include <algorithm>

#include "Classes/account/hero_stats.h"
#include "Classes/features/gifts/item_list.h"
#include "Classes/lib/attributes.h"
#include "Classes/lib/json.h"
#include "Classes/lib/read_each.h"
#include "Classes/ui/values/purse.h"

namespace {

/// Returns the items of both lists that this version knows.
Json::Value knownOf(const Json::Value& first, const Json::Value& more) {
  Json::Value known(Json::arrayValue);
  for (const Json::Value& list : {itemsOf(first), itemsOf(more)})
    for (const Json::Value& item : list)
      if (createPreviewItemByJson(item)) known.append(item);
  return known;
}

}  // namespace

const Fields<QZCampaignTargetInfo>& QZCampaignTargetInfo::fields() {
  using R = QZCampaignTargetInfo;
  static const Fields<R> rows{
      {"eid", &R::eid, Required}, {"state", &R::state, IfPresent}, {"target", &R::target, IfPresent}};
  return rows;
}

void QZCampaignTargetInfo::finish(const Json::Value& json, Problems&) {
  text = getStringValueFromJson(json["text"]);
  url = getStringValueFromJson(json["url"]);
  rewards = knownOf(json["reward"], json["rewardp"]);
  costs = knownOf(json["costs"], json["costsp"]);
  rewardItems = previewsOf(rewards);
}

int QZCampaignTargetInfo::update() {
  // These two states are final here. An exchange that was marked as claimed stays so, even if the
  // player has the items again.
  if (state == CLAIMABLE || state == CLAIMED) return state;
  const auto has = [](const Json::Value& cost) {
    return purse().has({getLongValueFromJson(cost[ITEM_AMOUNT], 1), getIntValueFromJson(cost[DATA_ID], 0)});
  };
  // The state only rises: with a target of 30, level 30 makes it claimable, while level 29 keeps
  // the state from the server.
  if (type == QZCampaignInfo::LEVEL && playerHero().getLevel() >= target) state = CLAIMABLE;
  // Exchanges are decided anew each time, so selling a required item turns EXCHANGEABLE back into
  // UNMET. Without costs the exchange is possible.
  if (type == QZCampaignInfo::EXCHANGE) state = std::ranges::all_of(costs, has) ? EXCHANGEABLE : UNMET;
  return state;
}

const Fields<QZCampaignInfo>& QZCampaignInfo::fields() {
  using R = QZCampaignInfo;
  static const Fields<R> rows{{"type", &R::type, IfPresent}};
  return rows;
}

void QZCampaignInfo::finish(const Json::Value& json, Problems&) {
  title = getStringValueFromJson(json["title"]);
  eventTime = getStringValueFromJson(json["eventtime"]);
  rewardTime = getStringValueFromJson(json["rewardtime"]);
  desc = getStringValueFromJson(json["desc"]);
  targets = readEach<QZCampaignTargetInfo>(json["targets"]);
  for (QZCampaignTargetInfo& target : targets) target.type = type;
}

bool QZCampaignInfo::isHighlight() const {
  return std::ranges::count(targets, int(QZCampaignTargetInfo::CLAIMABLE), &QZCampaignTargetInfo::state) > 0;
}

bool QZCampaignInfo::isOver() const {
  const auto isClaimed = [](const auto& target) { return target.state == QZCampaignTargetInfo::CLAIMED; };
  // `all_of` is true for an empty list, so without the first check a campaign without targets
  // would count as over and be removed.
  return !targets.empty() && std::ranges::all_of(targets, isClaimed);
}
