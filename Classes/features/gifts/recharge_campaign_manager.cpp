/*
 * Keeps the recharge campaigns in one sorted list that two replies fill: one brings the CURRENT
 * campaign, the other brings the rest by type. Each reply drops the entries it answers for and
 * adds the new ones through put, which keeps one campaign per type. Claiming is a third request.
 * Its reply hands out the rewards, corrects the states of the stored packs and expires both
 * caches, so that the next fetchAllRechargeCampaigns asks the server again.
 */
#include "Classes/features/gifts/recharge_campaign_manager.h"

#include <algorithm>

#include "Classes/account/player.h"
#include "Classes/app/requests/day_of.h"
#include "Classes/features/gifts/item_list.h"
#include "Classes/items/bag/take_rewards.h"
#include "Classes/lib/find.h"
#include "Classes/lib/json.h"
#include "Classes/lib/read_each.h"
#include "Classes/ui/layout/ask.h"

using Info = QZRechargeCampaignInfo;
using Item = QZRechargeCampaignItem;

namespace {

constexpr std::string_view TAG_REQUEST_RECHARGE_CAMPAIGN_LIST = "REQUEST_RECHARGE_CAMPAIGN_LIST",
                           TAG_REQUEST_ALL_RECHARGE_CAMPAIGN_LIST = "REQUEST_ALL_RECHARGE_CAMPAIGN_LIST",
                           TAG_REQUEST_RECHARGE_CAMPAIGN_REWARD = "REQUEST_RECHARGE_CAMPAIGN_REWARD";

/// Returns the request's "type" for a campaign.
int kindOfClaim(int type) { return Info::FIRST <= type && type <= Info::SINGLE ? 27 + type : 0; }

// Formats a time in the device's local time zone, without leading zeros. tm_year counts from 1900
// and tm_mon from 0, so 5 March 2024 becomes "2024.3.5".
std::string dateOf(const Json::Value& time) {
  const time_t when = getLongValueFromJson(time, 0);
  tm date{};
  localtime_r(&when, &date);
  return std::to_string(date.tm_year + 1900) + "." + std::to_string(date.tm_mon + 1) + "." +
         std::to_string(date.tm_mday);
}

}  // namespace

const std::vector<RequestType> QZRechargeCampaignManager::kRequests = {
    {42, "pointevent", TAG_REQUEST_RECHARGE_CAMPAIGN_LIST, ErrorTip, &QZRechargeCampaignManager::currentReceived},
    {43, "allpointevents", TAG_REQUEST_ALL_RECHARGE_CAMPAIGN_LIST, 0, &QZRechargeCampaignManager::allReceived},
    {QZ_ACTION_RECEIVE_REWARD, TAG_REQUEST_RECHARGE_CAMPAIGN_REWARD, Grants | ErrorTip,
     &QZRechargeCampaignManager::rewardReceived}};

const Fields<Item>& Item::fields() {
  // A pack without a state keeps OUT_OF_REACH, so it doesn't count as claimable.
  static const Fields<Item> rows{{"eid", &Item::eventId, Required}, {"state", &Item::state, IfPresent}};
  return rows;
}

void Item::finish(const Json::Value& json, Problems&) {
  // A title that is missing or not a string leaves the default name in place.
  if (json["title"].isString()) title = json["title"].asString();
  rewards = previewsOf(itemsOf(json["reward"]));
}

const Fields<Info>& Info::fields() {
  static const Fields<Info> rows{{"type", &Info::type, IfPresent}};
  return rows;
}

// Runs after the fields were read: the loop below needs the final type.
void Info::finish(const Json::Value& json, Problems&) {
  if (json["desc"].isString()) description = json["desc"].asString();
  if (json["url"].isString()) url = json["url"].asString();
  packs = readEach<Item>(json["packs"]);
  // A claim is given only the pack, so each pack must carry the type of its campaign for the
  // request.
  for (Item& pack : packs) pack.campaignType = type;
}

// --- Reading the campaigns

bool QZRechargeCampaignManager::fetchAllRechargeCampaigns() {
  // An overdue points event makes both caches old, however fresh they are.
  const auto isOld = [](const Kept& kept) { return !kept.isFresh() || player().getIsPointOverdue(); };
  // Both results are stored before they are combined. With the calls inside the ||, a first
  // request that was sent would keep the second from being tried.
  const bool asksForAll = isOld(allKept_) && sendRequest(TAG_REQUEST_ALL_RECHARGE_CAMPAIGN_LIST);
  const bool asksForCurrent =
      isOld(currentKept_) && sendRequest(TAG_REQUEST_RECHARGE_CAMPAIGN_LIST, {{"eid", player().getPointEventId()}});
  return asksForAll || asksForCurrent;
}

/// Reads the campaigns by type: {"1": {…}, "2": {…}}. If there are several of a type, the last one is used.
void QZRechargeCampaignManager::allReceived(const Json::Value& reply) {
  // Removes the old entries first, so that campaigns which the server no longer lists disappear.
  // CURRENT stays because it comes with the other reply.
  std::erase_if(campaigns_, [](const Info& one) { return one.type != Info::CURRENT; });
  const Json::Value& all = reply["campaigns"];
  if (all.isObject())
    for (const std::string& type : all.getMemberNames()) {
      // A type may hold an array or a single object. Both become an array: {"1": {…}} is read as a
      // list of one, and other values as an empty list.
      Json::Value list = all[type].isArray() ? all[type] : Json::Value(Json::arrayValue);
      if (all[type].isObject()) list.append(all[type]);
      // An entry without its own type takes it from the key, so one under "2" gets type 2.
      for (Json::Value& one : list)
        if (one.isObject() && !one.isMember("type")) one["type"] = std::atoi(type.c_str());
      for (const Info& campaign : readEach<Info>(list)) put(campaign);
    }
  allKept_.renew();
}

// This reply has a different layout, so it is first rewritten as a campaign record with type,
// packs and desc. It can then be read like the others.
void QZRechargeCampaignManager::currentReceived(const Json::Value& reply) {
  Json::Value list(Json::arrayValue);
  Json::Value& campaign = list.append({});
  campaign["type"] = Info::CURRENT;
  campaign["packs"] = reply["reward"];
  campaign["desc"] = "活动日期 " + dateOf(reply["starttime"]) + "～" + dateOf(reply["endtime"]) + "\n活动期间已充值 " +
                     std::to_string(getLongValueFromJson(reply["point"], 0)) + " 点券";
  // The old entry goes even if no new one follows: a reply without packs means that no CURRENT
  // campaign is shown.
  std::erase_if(campaigns_, [](const Info& one) { return one.type == Info::CURRENT; });
  for (const Info& one : readEach<Info>(list))
    if (!one.packs.empty()) put(one);
  currentKept_.renew();
}

void QZRechargeCampaignManager::put(Info campaign) {
  std::erase_if(campaigns_, [&](const Info& one) { return one.type == campaign.type; });
  campaigns_.push_back(std::move(campaign));
  // false sorts before true, so CURRENT comes last although its number is the lowest: types 0, 3,
  // 1 end up as 1, 3, 0.
  const auto place = [](const Info& one) { return std::pair(one.type == Info::CURRENT, one.type); };
  std::ranges::sort(campaigns_, {}, place);
}

// The result points into campaigns_, so don't keep it: the next reply may move or remove the
// entry.
const Info* QZRechargeCampaignManager::getRechargeCampaignInfoByType(int type) const {
  return findBy(campaigns_, type, &Info::type);
}

bool QZRechargeCampaignManager::hasAnyRechargeCampaignRewardClaimable(int type) const {
  const Info* campaign = getRechargeCampaignInfoByType(type);
  return campaign && std::ranges::count(campaign->packs, int(Item::CLAIMABLE), &Item::state) > 0;
}

// --- Claiming rewards

bool QZRechargeCampaignManager::acquireRechargeCampaignReward(const Item& pack) {
  // kindOfClaim turns the types 1 to 3 into 28 to 30, and CURRENT into 0.
  return sendRequest(TAG_REQUEST_RECHARGE_CAMPAIGN_REWARD,
                     {{"type", kindOfClaim(pack.campaignType)}, {"eid", pack.eventId}, {"day", dayOfRequest()}});
}

Outcome QZRechargeCampaignManager::rewardReceived(const Json::Value& reply, const Json::Value& asked) {
  const Json::Value& rewards = reply.isMember("rewardarr") ? reply["rewardarr"] : reply["reward"];
  // If the rewards can't be taken, this returns before any state changes, and the pack stays
  // claimable.
  if (const Outcome outcome = takeRewards(rewards); !outcome) return outcome;
  const Json::Value& states = reply["newstate"];
  // Without new states in the reply, the pack named in our own request counts as claimed.
  if (!states.isArray() || states.empty()) setState(getIntValueFromJson(asked["eid"], 0), Item::CLAIMED);
  if (states.isArray())
    for (const Json::Value& one : states)
      if (one.isObject() && one["state"].isNumeric())
        setState(getIntValueFromJson(one["eid"], 0), getIntValueFromJson(one["state"], 0));
  // The states set above only bridge the time until the next fetch replaces them.
  allKept_.expire(), currentKept_.expire();
  ui::showSuccess("领取奖励成功!");
  return true;
}

// Searches all campaigns, since the reply names packs only by event id. An unknown id changes
// nothing.
void QZRechargeCampaignManager::setState(int eventId, int state) {
  for (Info& campaign : campaigns_)
    for (Item& pack : campaign.packs)
      if (pack.eventId == eventId) pack.state = state;
}
