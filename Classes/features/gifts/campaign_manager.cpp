/*
 * Keeps the list of campaigns and claims their rewards. `fetchCampaignList` asks the server if the
 * cache is empty or stale, and otherwise only updates the states. A claim sends the rewards and
 * costs along, and `claimed` reads them back from the request, books them, marks the target and
 * removes campaigns that are finished. Callers ask `whyNotClaim` first, since `claimTargetRewards`
 * checks nothing itself.
 */
#include "Classes/features/gifts/campaign_manager.h"

#include <algorithm>

#include "Classes/app/requests/day_of.h"
#include "Classes/features/gifts/item_list.h"
#include "Classes/items/bag/take_rewards.h"
#include "Classes/lib/attributes.h"
#include "Classes/lib/json.h"
#include "Classes/lib/read_each.h"
#include "Classes/ui/layout/ask.h"

namespace {

constexpr std::string_view TAG_REQUEST_CAMPAIGN_LIST = "REQUEST_CAMPAIGN_LIST",
                           TAG_REQUEST_CLAIM_CAMPAIGN_REWARDS = "REQUEST_CLAIM_CAMPAIGN_REWARDS";

/// Returns the request's "type" for a campaign.
int kindOfClaim(int campaignType) {
  // LEVEL, for example, has no case of its own and gives 16, while EXCHANGE gives 32.
  switch (campaignType) {
    case 7:
      return 20;
    case QZCampaignInfo::EXCHANGE:
      return 32;
    case 11:
      return 45;
    default:
      return 16;
  }
}

/// Returns the last list that isn't empty, since replies may correct the rewards and costs.
Json::Value lastOf(std::initializer_list<Json::Value> lists) {
  // The order of the arguments decides: a later list replaces an earlier one entirely. If the
  // request has one item and `rewardp` is [101, 5], the result is item 101 with amount 5. Missing
  // lists are null, which counts as empty.
  Json::Value last(Json::arrayValue);
  for (const Json::Value& list : lists)
    if (!list.empty()) last = itemsOf(list);
  return last;
}

Exchange exchangeFor(const Json::Value& costs) {
  Exchange exchange;
  for (const Json::Value& cost : costs) {
    // A missing amount means 1. Negative ones become 0, because the cast below would turn -1 into
    // a huge number.
    const int id = getIntValueFromJson(cost[DATA_ID], 0),
              amount = std::max(getIntValueFromJson(cost[ITEM_AMOUNT], 1), 0);
    Bag::isCurrency(id) ? exchange.pays(id, amount) : exchange.gives(id, static_cast<unsigned>(amount));
  }
  return exchange;
}

}  // namespace

const std::vector<RequestType> QZCampaignManager::kRequests = {
    {QZ_ACTION_EVENT, TAG_REQUEST_CAMPAIGN_LIST, 0, &QZCampaignManager::listReceived},
    {QZ_ACTION_RECEIVE_REWARD, TAG_REQUEST_CLAIM_CAMPAIGN_REWARDS, Spends | Grants, &QZCampaignManager::claimed}};

bool QZCampaignManager::fetchCampaignList() {
  if (campaigns_.empty() || !kept_.isFresh()) return sendRequest(TAG_REQUEST_CAMPAIGN_LIST);
  updateAllCampaignState();
  return false;
}

Outcome QZCampaignManager::listReceived(const Json::Value& reply) {
  campaigns_ = readEach<QZCampaignInfo>(reply["event"]);
  // The cache isn't renewed in this case, so the next fetch asks again.
  if (reply["event"].empty()) return "当前没有任何活动";
  updateAllCampaignState();
  kept_.renew();
  return true;
}

void QZCampaignManager::updateAllCampaignState() {
  for (QZCampaignInfo& campaign : campaigns_)
    for (QZCampaignTargetInfo& target : campaign.targets) target.update();
  // This moves or destroys campaigns, so references to them or their targets from before the call
  // must not be used afterwards.
  std::erase_if(campaigns_, [](const QZCampaignInfo& campaign) { return campaign.isOver(); });
}

// --- Claiming rewards

std::string QZCampaignManager::whyNotClaim(const QZCampaignTargetInfo& target, const std::string& code) const {
  using T = QZCampaignTargetInfo;
  if (!hasRoomFor(target.rewardItems)) return "背包没有足够的空间 ";
  if (target.state == T::WANTS_CODE) return code.empty() ? "请输入兑换码! " : "";
  // `update` runs on a copy, so the state in the list stays as it was.
  const int now = T(target).update();  // the player may have sold a required item
  return now == T::CLAIMABLE || now == T::EXCHANGEABLE ? "" : "兑换所需的物品不足";
}

/// The request contains rewards and costs, since they are needed if the reply arrives after a restart.
bool QZCampaignManager::claimTargetRewards(const QZCampaignTargetInfo& target, const std::string& code) {
  Body body{{"type", kindOfClaim(target.type)},
            {"eid", target.eid},
            {"reward", target.rewards},
            {"costs", target.costs},
            {"day", dayOfRequest()}};
  if (target.state == QZCampaignTargetInfo::WANTS_CODE) body.all["exchangecode"] = code;
  return sendRequest(TAG_REQUEST_CLAIM_CAMPAIGN_REWARDS, body);
}

Outcome QZCampaignManager::claimed(const Json::Value& reply, const Json::Value& asked) {
  const Json::Value rewards = lastOf({asked["reward"], reply["reward"], reply["rewardp"]}),
                    costs = lastOf({asked["costs"], reply["costs"], reply["costsp"]});
  if (rewards.empty()) return false;
  // If the rewards can't be taken, the target isn't marked and can be claimed again.
  if (const Outcome outcome = takeRewards(rewards, exchangeFor(costs)); !outcome) return outcome;
  const int eid = getIntValueFromJson(asked["eid"], 0);
  const bool isOver = isDayOver(asked);  // the reward has changed at the end of the day
  if (isOver) kept_.expire();
  // Targets with a code keep their state, so that another code can be entered. After the end of
  // the day nothing is marked, since the next fetch brings the new states.
  for (QZCampaignInfo& campaign : campaigns_)
    for (QZCampaignTargetInfo& target : campaign.targets)
      if (!isOver && target.eid == eid && target.state != QZCampaignTargetInfo::WANTS_CODE)
        target.state = QZCampaignTargetInfo::CLAIMED;
  updateAllCampaignState();
  ui::showSuccess("奖励领取成功！ ");
  return true;
}
