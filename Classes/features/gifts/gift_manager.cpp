/*
 * Handles the daily sign-in and the reward for the first recharge. Fetching the sign-in list is
 * itself the sign-in: `signInListReceived` stores the month's rewards, takes today's and then
 * decides how long the list stays valid. The first recharge has separate requests for its list and
 * its claim, and both replies end in `setFirstRecharge`, which also retires the button in towns.
 */
#include "Classes/features/gifts/gift_manager.h"

#include "Classes/account/role_data.h"
#include "Classes/account/save_load_manager.h"
#include "Classes/app/notices.h"
#include "Classes/app/requests/day_of.h"
#include "Classes/features/gifts/item_list.h"
#include "Classes/items/bag/take_rewards.h"
#include "Classes/lib/json.h"
#include "Classes/ui/boards/board.h"

namespace {

constexpr std::string_view TAG_REQUEST_FIRST_RECHARGE_GIFT_ITEM_LIST = "REQUEST_FIRST_RECHARGE_GIFT_ITEM_LIST",
                           TAG_REQUEST_RECEIVE_FIRST_RECHARGE_REWARD = "REQUEST_RECEIVE_FIRST_RECHARGE_REWARD",
                           TAG_REQUEST_SIGN_IN_REWARD_LIST = "REQUEST_SIGN_IN_REWARD_LIST";
constexpr int kFirstRecharge = 26;  // the "type" of this claim

const RoleMember member({.key = "events", .order = 60, .beside = true, .read = [](const Json::Value& open) {
                           // A missing flag counts as 1, so the offer is on unless the data says
                           // 0.
                           gifts().setIsFirstRechargeOffered(getIntValueFromJson(open["firstrecharge"], 1) != 0);
                           return true;
                         }});

}  // namespace

const std::vector<RequestType> QZGiftManager::kRequests = {
    {14, "rolesigninfo", TAG_REQUEST_SIGN_IN_REWARD_LIST, Grants, &QZGiftManager::signInListReceived,
     "获取签到奖励列表出错! "},
    {12, "firstpayinfo", TAG_REQUEST_FIRST_RECHARGE_GIFT_ITEM_LIST, 0, &QZGiftManager::firstRechargeListReceived,
     "获取礼包列表出错!"},
    {QZ_ACTION_RECEIVE_REWARD, TAG_REQUEST_RECEIVE_FIRST_RECHARGE_REWARD, Grants,
     &QZGiftManager::firstRechargeReceived}};

// --- Daily sign-in

bool QZGiftManager::fetchSignInList(bool force) {
  // The day goes along with the request, so that the reply can be checked against it.
  if (!force && signInsKept_.isFresh()) return false;
  return sendRequest(TAG_REQUEST_SIGN_IN_REWARD_LIST, {{"day", dayOfRequest()}});
}

Outcome QZGiftManager::signInListReceived(const Json::Value& reply, const Json::Value& asked) {
  // This comes before any change, so an incomplete reply leaves the month, the count and the days
  // untouched.
  if (!reply["rewardlist"].isArray() || !reply.isMember("signcount") || !reply.isMember("month")) return false;
  month_ = getIntValueFromJson(reply["month"], 0);
  count_ = getIntValueFromJson(reply["signcount"], 0);
  days_.clear();
  // A day without known items still gets an empty entry. Otherwise the rewards of later days would
  // move to the wrong position.
  for (const Json::Value& day : reply["rewardlist"]) days_.push_back(previewsOf(day));

  const Json::Value& rewards = reply["rewards"];
  const bool brings = rewards.isArray() && !rewards.empty();
  if (brings) {
    constexpr float kToRead = 2.5f;
    Items gotten;
    // A failure returns before the cache is renewed, so this reply doesn't count as today's
    // sign-in.
    if (const Outcome outcome = takeRewards(rewards, {}, &gotten); !outcome) return outcome;
    notices().showGameTip({gotten.begin(), gotten.end()}, kToRead);
  }
  setIsNeedToShowSignInAni(brings);
  // If the day ended before the reply was handled, the list belongs to yesterday. Expiring it lets
  // the next fetch sign in for the new day.
  isDayOver(asked) ? signInsKept_.expire() : signInsKept_.renew();
  return true;
}

// --- First recharge

bool QZGiftManager::fetchFirstRechargeList() { return sendRequest(TAG_REQUEST_FIRST_RECHARGE_GIFT_ITEM_LIST); }
bool QZGiftManager::acquireFirstRecharge() {
  return sendRequest(TAG_REQUEST_RECEIVE_FIRST_RECHARGE_REWARD, {{"type", kFirstRecharge}});
}

bool QZGiftManager::firstRechargeListReceived(const Json::Value& reply) {
  if (!reply.isMember("state") || !reply.isMember("goods")) return false;
  firstRechargeGifts_ = previewsOf(itemsOf(reply["goods"]));
  setFirstRecharge(getIntValueFromJson(reply["state"], 0));
  return true;
}

Outcome QZGiftManager::firstRechargeReceived(const Json::Value& reply) {
  Items gotten;
  // On failure the state and the list stay as they are, so the reward still counts as not claimed.
  if (const Outcome outcome = takeRewards(itemsOf(reply["reward"]), {}, &gotten); !outcome) return outcome;
  notices().showGameTip(gotten.empty() ? "成功领取点券翻倍！(仅第一次有效)" : "领取成功！ ");
  // The items are moved only now, since the tip above depends on whether there were any.
  firstRechargeGifts_ = std::move(gotten);
  setFirstRecharge(CLAIMED);
  return true;
}

/// After the reward the button in towns is no longer needed.
void QZGiftManager::setFirstRecharge(int state) {
  firstRecharge_ = state;
  // The switch is turned off below, so later calls with CLAIMED return here and the event is
  // posted once.
  if (state != CLAIMED || !saves().isFirstRechargeGiftSwitchOn()) return;
  saves().saveFirstRechargeGiftSwitchSetting(false);
  post(QZ_EVENT_OPEN_BOARDS_CHANGED);
}
