/*
 * Keeps the shop's goods, refresh price and refresh time, and sends the requests to buy or renew
 * goods. read() takes over the server's list and posts the event about the change. New goods come
 * without payment when the time is due, or at once for the refresh price. A purchase reply is
 * matched to its item by the request's fields.
 */
#include "Classes/levels/ghost_town/ghost_shop.h"

#include <algorithm>

#include "Classes/items/bag/take_rewards.h"
#include "Classes/lib/json.h"
#include "Classes/lib/server_time.h"
#include "Classes/ui/layout/ask.h"

namespace {

constexpr std::string_view TAG_REQUEST_GHOST_SHOP_BUY = "REQUEST_GHOST_SHOP_BUY",
                           TAG_REQUEST_GHOST_SHOP_REFRESH = "REQUEST_GHOST_SHOP_REFRESH",
                           TAG_REQUEST_GHOST_SHOP_RENEWAL = "REQUEST_GHOST_SHOP_RENEWAL";
// Sent as "type" to tell the two refreshes apart, since both use the same server command.
enum RefreshType { whenDue = 1, forCoins = 2 };

/// Returns whether the player can pay; otherwise tells what is missing.
bool canPay(bool affords, const Cost& price) {
  const Ref<QZItem> currency = createItemByID(price.item);
  if (!affords) ui::showTip((currency ? currency->getName() : "") + "数量不足！");
  return affords;
}

/// Returns the request's fields that identify an item.
RequestSender::Body fieldsOf(const QZStoreItem& goods) {
  return {{"goodsid", goods.getItem()->getDataID()},
          {"num", static_cast<int>(goods.getAmount())},
          {"category", goods.getCategory()},
          {"giftpackid", goods.getItem()->getGiftPackID()},
          {"goodsmark", goods.getGoodsMark()}};
}

}  // namespace

const std::vector<RequestType> GhostShop::kRequests = {
    {52, "ghostshopbuy", TAG_REQUEST_GHOST_SHOP_BUY, Spends | Grants, &GhostShop::bought},
    {51, "ghostshoprefresh", TAG_REQUEST_GHOST_SHOP_REFRESH, Spends, &GhostShop::refreshed},
    {51, "ghostshoprefresh", TAG_REQUEST_GHOST_SHOP_RENEWAL, 0, &GhostShop::refreshed}};

// Data that isn't an object leaves the old goods in place.
bool GhostShop::read(const Json::Value& shop) {
  if (!shop.isObject()) return false;
  goods_ = readStoreItems(shop["items"]);
  refreshPrice_ = readStorePrice(shop["nextrefreshprice"]);
  nextRefresh_ = getLongValueFromJson(shop["nextrefreshtime"], 0);
  post(QZ_EVENT_LEVEL_GHOST_TOWN_STORE_LIST_CHANGED);
  return true;
}

// --- New goods

time_t GhostShop::getRefreshRemainTime() const { return nextRefresh_ ? nextRefresh_ - qzGetServerNow() : INT_MAX; }

bool GhostShop::refreshIfDue() {
  constexpr time_t kPause = 60;
  const time_t now = qzGetServerNow();
  // An unknown refresh time counts as INT_MAX seconds left, so nothing is sent.
  if (getRefreshRemainTime() > 0 || now < nextTry_) return false;
  // Set before sending, so frequent calls ask at most once a minute: after a try at 1000, the next
  // is possible at 1060.
  nextTry_ = now + kPause;
  return sendRequest(TAG_REQUEST_GHOST_SHOP_RENEWAL, {{"type", whenDue}});
}

bool GhostShop::requestToRefresh() {
  // A negative amount means that no usable price is known.
  if (refreshPrice_.amount < 0) return ui::refuse("获取商品信息出错");
  const Body fields{{"type", forCoins}};
  return canPay(affords(TAG_REQUEST_GHOST_SHOP_REFRESH, refreshPrice_, fields), refreshPrice_) &&
         buy(TAG_REQUEST_GHOST_SHOP_REFRESH, refreshPrice_, fields);
}

// --- Buying

bool GhostShop::requestToBuy(QZStoreItem* goods) {
  if (!goods || !goods->getCanBuy()) return ui::refuse("获取商品信息出错");
  const Body fields = fieldsOf(*goods);
  // Evaluated in order: without room in the bag or enough currency, buy() isn't reached.
  return hasRoomFor(*goods, 1) &&
         canPay(affords(TAG_REQUEST_GHOST_SHOP_BUY, goods->getCost(), fields), goods->getCost()) &&
         buy(TAG_REQUEST_GHOST_SHOP_BUY, goods->getCost(), fields, goods);
}

/// `wanted` is null if the request was sent again after a lost reply.
Outcome GhostShop::bought(const Json::Value& reply, const Json::Value& asked, QZStoreItem* wanted) {
  constexpr int kGoodsChanged = 2;
  if (getIntValueFromJson(reply["type"], 0) == kGoodsChanged) {
    // Counts as handled, but carries a reason because nothing was bought. A repeated request
    // neither reads the new list nor shows the tip.
    Outcome unpaid = true;
    unpaid.why = "商品列表已刷新，请重新尝试";
    if (wanted) read(reply["ghostshop"]), ui::showTip(unpaid.why);
    return unpaid;
  }
  const Outcome given = takeRewards(reply["reward"]);
  // If the rewards can't be taken, the item stays on sale.
  if (!given) return given;
  // Compares fields instead of pointers, which also works without `wanted` or after the list was
  // read anew. Of two equal items, the first unsold one is marked.
  const auto sold = std::ranges::find_if(
      goods_, [&](const auto& goods) { return goods->getCanBuy() && fieldsOf(*goods).all == asked; });
  if (sold != goods_.end()) (*sold)->setCanBuy(false);
  post(QZ_EVENT_LEVEL_GHOST_TOWN_STORE_LIST_CHANGED);
  return given;
}
