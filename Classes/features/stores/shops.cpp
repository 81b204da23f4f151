/*
 * Loads the shelves of goods, asks for single prices and sends purchases. kRequests ties each
 * request to the method that gets its reply: listReceived fills the shelves and category names
 * that getGoods and getKinds read, and priceReceived writes into the item that was asked about. A
 * purchase has to pass the checks in requestToBuy before it is sent, and its reply puts the items
 * in the bag through takeRewards. When the server reports changed prices, kept_ expires, so the
 * next refreshStoreList loads the list again.
 */
#include "Classes/features/stores/shops.h"

#include "Classes/account/player.h"
#include "Classes/items/bag/take_rewards.h"
#include "Classes/levels/level_manager.h"
#include "Classes/lib/json.h"
#include "Classes/lib/reply_codes.h"
#include "Classes/paying/prices.h"
#include "Classes/ui/layout/ask.h"

namespace {

constexpr std::string_view TAG_REQUEST_ITEM_LIST = "REQUEST_ITEM_LIST", TAG_REQUEST_GOODS_PRICE = "REQUEST_GOODS_PRICE",
                           TAG_REQUEST_PURCHASE = "REQUEST_PURCHASE";
constexpr ACTION kLoserBuy{63, "loserbuy"};

// Shared by price requests and purchases. The purchase handlers read "goodsid" and "giftpackid"
// back from the request, so a renamed field has to change there, too.
RequestSender::Body fieldsOf(const QZStoreItem& goods) {
  return {{"goodsid", goods.getItem()->getData()->id.raw()},
          {"category", goods.getCategory()},
          {"giftpackid", goods.getItem()->getGiftPackID()}};
}

}  // namespace

// Both ways of buying use the same tag, so requestToBuy passes the action along with the tag to
// tell them apart.
const std::vector<RequestType> Shops::kRequests = {
    {QZ_ACTION_SHOP, TAG_REQUEST_ITEM_LIST, 0, &Shops::listReceived, "获取物品列表出错! "},
    {62, "buygoodsprice", TAG_REQUEST_GOODS_PRICE, ErrorTip, &Shops::priceReceived, "获取物品价格出错! "},
    {QZ_ACTION_BUY_GOODS, TAG_REQUEST_PURCHASE, Spends | Grants | ErrorTip, &Shops::bought},
    {kLoserBuy, TAG_REQUEST_PURCHASE, Spends | Grants | ErrorTip, &Shops::packBought}};

// --- Offers

bool Shops::refreshStoreList() { return !kept_.isFresh() && sendRequest(TAG_REQUEST_ITEM_LIST); }

bool Shops::listReceived(const Json::Value& reply) {
  // Checked before anything is cleared, so a refused reply leaves the old shelves in place.
  if (!reply.isMember("point")) return false;
  shelves_.clear();
  // Creates an entry for each shelf even if the reply has no goods for it, so isListKnown is true
  // from here on.
  for (const char* shelf : {"hotsale", "stone", "item", "petitem", "fashion"})
    shelves_[shelf] = readStoreItems(reply[shelf]);
  kinds_ = {{0, "全部"}};
  // The numbers arrive as member names: {"3": "x"} becomes kinds_[3] = "x". A name for 0 replaces
  // the default above.
  if (const Json::Value& names = reply["kinds"]; names.isObject())
    for (const std::string& kind : names.getMemberNames())
      kinds_[getIntValueFromJson(kind, 0)] = getStringValueFromJson(names[kind]);
  player().setPoints(getLongValueFromJson(reply["point"], player().getPoints()));
  player().setIsPointOverdue(false);
  kept_.renew();
  return true;
}

// An unknown shelf, or a list that isn't loaded yet, gives a shared empty list. Otherwise the
// reference points into shelves_ and ends when the next list arrives.
const Shops::Goods& Shops::getGoods(std::string_view shelf) const {
  static const Goods none;
  const auto found = shelves_.find(shelf);
  return found == shelves_.end() ? none : found->second;
}

/// Leaves out categories without a name; their goods are only in the list of all.
Shops::Kinds Shops::getKinds(std::string_view shelf) const {
  // Set here as well, since kinds_ is empty until the first list arrives.
  Kinds own{{0, "全部"}};
  if (const auto all = kinds_.find(0); all != kinds_.end()) own[0] = all->second;
  // Several goods of one category add it once, because insert keeps an existing entry.
  for (const auto& goods : getGoods(shelf))
    if (const auto kind = kinds_.find(goods->getItemKind()); kind != kinds_.end()) own.insert(*kind);
  return own;
}

bool Shops::requestPrice(QZStoreItem* goods) { return sendRequest(TAG_REQUEST_GOODS_PRICE, fieldsOf(*goods), goods); }

Outcome Shops::priceReceived(const Json::Value& reply, QZStoreItem* goods) {
  // Builds a minimal item from the id and the price, so that the parser for store items also reads
  // this currency and amount.
  Json::Value priced;
  priced["id"] = goods->getItem()->getData()->id.raw();
  priced["price"] = reply["price"];
  const Ref<QZStoreItem> told = createStoreItemFromJson(priced);
  if (!told || told->getCurrentPrice() < 0) return reply["price"].isObject() ? "物品价格解析出错! " : "";
  goods->setCurrency(told->getCurrency());
  goods->setCurrentPrice(told->getCurrentPrice());
  // Both prices get the same value, so no older original price stays beside the new one.
  goods->setOrignPrice(told->getCurrentPrice());
  return true;
}

// --- Buying

bool Shops::requestToBuy(const QZStoreItem& goods, int count) {
  return requestToBuy(QZ_ACTION_BUY_GOODS, goods, count);
}
bool Shops::requestToBuyGameResultGiftPackItem(const QZStoreItem& pack) { return requestToBuy(kLoserBuy, pack, 1); }

bool Shops::requestToBuy(const ACTION& way, const QZStoreItem& goods, int count) {
  // The cheap checks come first, and the cost is calculated only for a count that is allowed and
  // fits in the bag.
  if (count < 1) return ui::refuse("购买数量不能为空");
  if (!goods.getCanBuy()) return ui::refuse("暂时无法购买");
  if (!hasRoomFor(goods, count)) return false;
  Body fields = fieldsOf(goods);
  fields.all["num"] = count;
  return buy({TAG_REQUEST_PURCHASE, way}, goods.getCost(count), fields);
}

void Shops::addTo(Json::Value& body) { body["priceversion"] = getPriceVersion(); }

/// Drops the cached prices after "price changed", since others may have changed, too.
bool Shops::prophaseHandleAllError(const QZError* error) {
  if (error->getActionErrorCode() == codes::pricesChanged) kept_.expire();
  return Feature::prophaseHandleAllError(error);
}

/// Adds the bought items. The reply may only confirm the purchase, but for a gift pack it must contain the items.
Outcome Shops::bought(const Json::Value& reply, const Json::Value& asked) {
  if (reply.isMember("goods")) return takeRewards(reply["goods"]);
  if (getIntValueFromJson(asked["giftpackid"], 0)) return false;
  Json::Value things;
  // The reply takes precedence over the request. If 5 pieces of item 1203 were asked for and the
  // reply names neither, A2 is 1203 and A4 is 5.
  things["A2"] = reply.get("goodsId", asked["goodsid"]);
  things["A4"] = reply.get("itemamount", asked["num"]);
  return takeRewards(things);
}

// Works like bought, but also records the pack, and only after its items were taken. A failed
// purchase isn't recorded.
Outcome Shops::packBought(const Json::Value& reply, const Json::Value& asked) {
  const Outcome outcome = bought(reply, asked);
  if (outcome) levels().recordGiftPackPurchased(getIntValueFromJson(asked["giftpackid"], 0));
  return outcome;
}
