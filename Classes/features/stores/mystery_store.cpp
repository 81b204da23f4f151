#include "Classes/features/stores/mystery_store.h"

#include <algorithm>

#include "Classes/account/player.h"
#include "Classes/items/bag/exchange.h"
#include "Classes/items/bag/take_rewards.h"
#include "Classes/lib/json.h"
#include "Classes/lib/server_time.h"
#include "Classes/paying/prices.h"
#include "Classes/paying/store_manager.h"
#include "Classes/ui/layout/ask.h"

namespace {

constexpr std::string_view TAG_REQUEST_MYST_ITEM_LIST = "REQUEST_MYST_ITEM_LIST",
                           TAG_REQUEST_MYST_REFRESH = "REQUEST_MYST_REFRESH",
                           TAG_REQUEST_PURCHASE_MTST = "REQUEST_PURCHASE_MTST";
enum RefreshType { whenDue = 1, forPoints = 2 };

int idOf(const QZStoreItem& goods) { return goods.getItem()->getDataID(); }

/// Returns the price and the items of an offer; its own item is only for display.
Exchange exchangeFor(const QZStoreItem& goods) {
  Exchange exchange;
  exchange.pays(goods.getCurrency(), goods.getCurrentPrice());
  const int pieces = goods.getItem()->isStackable() ? 1 : static_cast<int>(goods.getAmount());
  for (int i = 0; i < pieces; ++i) {
    QZItem* piece = createItemByID(idOf(goods));
    piece->setAmount(goods.getAmount());
    exchange.brings(piece);
  }
  return exchange;
}

std::string receiptFor(const QZStoreItem& goods) {
  const Ref<QZItem> currency = createItemByID(goods.getCurrency());
  return "成功花费" + std::to_string(goods.getCurrentPrice()) + currency->getName() + "购买" +
         std::to_string(goods.getAmount()) + "个" + goods.getItem()->getName() + ".";
}

}  // namespace

const std::vector<RequestType> MysteryStore::kRequests = {
    {10, "mysteryshop2", TAG_REQUEST_MYST_ITEM_LIST, 0, &MysteryStore::listReceived, "获取物品列表出错! "},
    {10, "mysteryshop2", TAG_REQUEST_MYST_REFRESH, Spends | Grants, &MysteryStore::listReceived, "获取物品列表出错! "},
    {152, "mysteryshopbuy", TAG_REQUEST_PURCHASE_MTST, Background, &MysteryStore::told}};

// --- Offers

MysteryStore::Goods MysteryStore::getGoods() const {
  Goods shown = onSale_;
  for (const auto& goods : all_)
    if (std::ranges::none_of(onSale_, [&](const auto& one) { return idOf(*one) == idOf(*goods); }))
      shown.push_back(goods);
  return shown;
}

bool MysteryStore::fetchMystStoreList() {
  constexpr long kPause = 60;
  const long now = qzGetServerNow();
  if ((now < nextRefresh_ && !(onSale_.empty() && all_.empty())) || now < nextTry_) return false;
  nextTry_ = now + kPause;
  return sendRequest(TAG_REQUEST_MYST_ITEM_LIST, {{"type", whenDue}});
}

int MysteryStore::getRefreshPrice() const {
  return store().getPurchaseDirectlyPriceByType(QZStoreManager::REFRESH_MYSTERY_STORE);
}

bool MysteryStore::purchaseToRefreshMystStoreList() {
  return buy(TAG_REQUEST_MYST_REFRESH, {getRefreshPrice()}, {{"type", forPoints}});
}

void MysteryStore::addTo(Json::Value& body) {
  body["goods_ver"] = version_;
  body["priceversion"] = getPriceVersion();
}

bool MysteryStore::listReceived(const Json::Value& reply) {
  if (!reply.isMember("goods")) return false;
  version_ = getIntValueFromJson(reply["goods_ver"], version_);
  if (reply["goods_list"].isArray()) {
    all_.clear();
    for (const auto& goods : readStoreItems(reply["goods_list"])) {
      goods->setCanBuy(false);
      if (std::ranges::none_of(all_, [&](const auto& one) { return idOf(*one) == idOf(*goods); }))
        all_.push_back(goods);
    }
  }
  onSale_ = readStoreItems(reply["goods"]);
  std::ranges::reverse(onSale_);  // the reply has the last one first
  nextRefresh_ = getLongValueFromJson(reply["nextrefreshtime"], nextRefresh_);
  player().setPoints(getLongValueFromJson(reply["point"], player().getPoints()));
  if (reply.isMember("point")) player().setIsPointOverdue(false);
  return true;
}

// --- Buying

void MysteryStore::requestToBuyMystGoods(engine::Node& board, const QZStoreItem& goods, Callback<> bought) {
  const Cost cost = goods.getCost();
  if (!goods.getCanBuy() || cost.amount < 0 || cost.item == ID_POINT_) return ui::showTip("商品信息错误！");
  if (!hasRoomFor(goods, 1, "背包已满，无法购买。 ")) return;
  if (!bag().has(cost)) return ui::showTip(createItemByID(cost.item)->getName() + "数量不足！");
  Exchange exchange = exchangeFor(goods);
  if (!exchange.take()) return ui::showTip(exchange.lack());
  sendRequest(TAG_REQUEST_PURCHASE_MTST,
              {{"goodsid", idOf(goods)}, {"amount", goods.getAmount()}, {"category", goods.getCategory()}});
  const auto done = [receipt = receiptFor(goods), bought = std::move(bought)](bool holds) {
    if (holds) ui::showTip(receipt), bought();
  };
  goods.getItem()->getData()->type == EQUIP_DATA ? exchange.commit(board, done) : done(true);
}
