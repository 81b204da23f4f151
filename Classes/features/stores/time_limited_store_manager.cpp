/*
 * Loads a sale, tells whether it is running, and buys its offers. Both the list reply and the
 * purchase reply can carry the whole sale, and read replaces sale_ from either. After a purchase,
 * isKnown_ says whether its reply brought a valid new state; refreshAfterPurchase requests the
 * list only if it didn't.
 */
#include "Classes/features/stores/time_limited_store_manager.h"

#include <algorithm>

#include "Classes/account/player.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/items/bag/take_rewards.h"
#include "Classes/lib/json.h"
#include "Classes/lib/server_time.h"
#include "Classes/ui/layout/ask.h"

namespace {

constexpr std::string_view TAG_REQUEST_TIME_LIMITED_ITEM_LIST = "REQUEST_TIME_LIMITED_ITEM_LIST",
                           TAG_REQUEST_PURCHASE_TIME_LIMITED_ITEM = "REQUEST_PURCHASE_TIME_LIMITED_ITEM";
constexpr int kPurchase = 27;  // the "type" of this claim

// A single entry without these two objects makes read refuse the whole list.
bool isOffer(const Json::Value& goods) {
  return goods.isObject() && goods["attr"].isObject() && goods["price"].isObject();
}

}  // namespace

const std::vector<RequestType> QZTimeLimitedStoreManager::kRequests = {
    {60, "timelimitshop", TAG_REQUEST_TIME_LIMITED_ITEM_LIST, 0, &QZTimeLimitedStoreManager::listReceived},
    {QZ_ACTION_RECEIVE_REWARD, TAG_REQUEST_PURCHASE_TIME_LIMITED_ITEM, Spends | Grants | ErrorTip,
     &QZTimeLimitedStoreManager::bought}};

// --- The sale

bool QZTimeLimitedStoreManager::fetchTimeLimitedStoreItemListFromServer() {
  return sendRequest(TAG_REQUEST_TIME_LIMITED_ITEM_LIST);
}
bool QZTimeLimitedStoreManager::refreshAfterPurchase() {
  return !isKnown_ && fetchTimeLimitedStoreItemListFromServer();
}

// Both limits belong to the sale: with start 100 and end 200, it is RUNNING at 100 and at 200, and
// OVER at 201. An empty sale has 0 for both and would count as OVER, which is why isKnownToBeOver
// checks the end first.
QZTimeLimitedStoreManager::State QZTimeLimitedStoreManager::getEventState() const {
  const long now = qzGetServerNow();
  return now < sale_.start ? NOT_STARTED : now > sale_.end ? OVER : RUNNING;
}

Outcome QZTimeLimitedStoreManager::listReceived(const Json::Value& reply) {
  const Json::Value& event = reply["eventinfo"];
  const Outcome outcome = read(event);
  // The points are optional here, and are taken over only if the sale itself was valid.
  if (!outcome || !event.isMember("point")) return outcome;
  player().setPoints(getLongValueFromJson(event["point"], player().getPoints()));
  player().setIsPointOverdue(false);
  return outcome;
}

/// Replaces the sale. Invalid data leaves it empty, since its prices might be wrong.
Outcome QZTimeLimitedStoreManager::read(const Json::Value& event) {
  sale_ = {};
  if (!event.isObject()) return "获取物品列表出错!";
  const Json::Value& goods = event["goods"];
  for (const char* part : {"start", "end", "desc"})
    if (!event.isMember(part)) return "物品列表内容错误!";
  // An empty array passes, so a sale may have no goods.
  if (!goods.isArray() || !std::ranges::all_of(goods, isOffer)) return "物品列表内容错误! ";
  sale_ = {getLongValueFromJson(event["start"], 0), getLongValueFromJson(event["end"], 0),
           getStringValueFromJson(event["desc"]), readStoreItems(goods)};
  return true;
}

// --- Buying

bool QZTimeLimitedStoreManager::requestToBuy(const QZStoreItem& offer, int count) {
  const QZItem& item = *offer.getItem();
  // The action is shared with other claims, such as that of the monthly card, so the type has to
  // say which one this is.
  const Body fields{{"type", kPurchase},
                    {"goodsid", item.getData()->id.raw()},
                    {"num", count},
                    {"category", offer.getCategory()},
                    {"giftpackid", item.getGiftPackID()}};
  if (count < 1) return ui::refuse("购买数量不能为空");
  return hasRoomFor(offer, count) && buy(TAG_REQUEST_PURCHASE_TIME_LIMITED_ITEM, offer.getCost(count), fields);
}

Outcome QZTimeLimitedStoreManager::bought(const Json::Value& reply) {
  const Json::Value& sold = reply["item"];
  if (!sold.isObject()) return "获取购买物品信息出错!";
  if (!sold["attr"].isArray()) return "获取购买物品信息项错误!";
  // A copy, since the amounts are changed below and the reply is constant.
  Json::Value things = sold["attr"];
  // A positive amount applies to each item of the offer: with 3, every A4 becomes 3. Without one,
  // the items keep their own A4.
  if (const int amount = getIntValueFromJson(sold["amount"], 0); amount > 0)
    for (Json::Value& thing : things)
      if (thing.isObject()) thing["A4"] = amount;
  const Outcome outcome = takeRewards(things);
  // Keeps the reason from takeRewards if there is one, and otherwise gives a general message.
  if (!outcome) return *outcome.why ? outcome : "购买物品内容错误!";
  // Without "eventinfo", read isn't called, so the old sale stays until refreshAfterPurchase
  // replaces it. If read refuses the data, the sale is empty and the list is requested as well.
  isKnown_ = reply.isMember("eventinfo") && read(reply["eventinfo"]);
  return true;
}

/// The price may be guild contribution, whose new value is in the reply.
void QZTimeLimitedStoreManager::taken(const Json::Value& reply) { guilds().heard(reply); }
