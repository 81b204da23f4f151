#include "Classes/features/stores/shops.h"

#include "Classes/account/pay.h"
#include "Classes/items/bag/take_rewards.h"
#include "Classes/ui/layout/ask.h"

namespace {

constexpr std::string_view TAG_REQUEST_GOODS_PRICE = "REQUEST_GOODS_PRICE", TAG_REQUEST_PURCHASE = "REQUEST_PURCHASE";

Asker::Body fieldsOf(const QZStoreItem& goods) {
  return {{"goodsid", goods.getItem()->getData()->id.raw()},
          {"category", goods.getCategory()},
          {"giftpackid", goods.getItem()->getGiftPackID()}};
}

}  // namespace

const std::vector<Ask> Shops::kAsks = {
    {QZ_ACTION_BUY_GOODS_PRICE, TAG_REQUEST_GOODS_PRICE, ErrorTip, &Shops::priceGotten, "获取物品价格出错! "},
    {QZ_ACTION_BUY_GOODS, TAG_REQUEST_PURCHASE, Pays | Owed | ErrorTip, &Shops::bought}};

bool Shops::requestPrice(QZStoreItem* goods) { return ask(TAG_REQUEST_GOODS_PRICE, fieldsOf(*goods), goods); }

bool Shops::priceGotten(const Json::Value& reply, QZStoreItem* goods) {
  Json::Value priced;
  priced["id"] = goods->getItem()->getData()->id.raw();
  priced["price"] = reply["price"];
  const Ref<QZStoreItem> told = createStoreItemFromJson(priced);
  if (!told || told->getCurrentPrice() < 0) return false;
  goods->setCurrency(told->getCurrency());
  goods->setCurrentPrice(told->getCurrentPrice());
  goods->setOrignPrice(told->getCurrentPrice());
  return true;
}

bool Shops::requestToBuy(const QZStoreItem& goods, int count) {
  const QZItem& item = *goods.getItem();
  const auto refuse = [](const char* why) { return ui::tell(why), false; };
  if (count < 1) return refuse("购买数量不能为空");
  if (!goods.getCanBuy()) return refuse("暂时无法购买");
  const size_t cells = item.isStackable() ? 1 : static_cast<size_t>(count);
  if (!bag().areItemsAddable(std::vector<int>(cells, item.getIdentify()))) return refuse("背包已满，无法购买物品。 ");
  Body fields = fieldsOf(goods);
  fields.all["num"] = count;
  const Cost cost = goods.getCost(count);
  if (!affords(TAG_REQUEST_PURCHASE, cost, fields)) return offerPoints(), false;
  return buy(TAG_REQUEST_PURCHASE, cost, fields);
}

/// The server may only say that it's done.
Outcome Shops::bought(const Json::Value& reply, const Json::Value& asked) {
  if (reply.isMember("goods")) return takeRewards(reply["goods"]);
  Json::Value things;
  things["A2"] = reply.get("goodsId", asked["goodsid"]);
  things["A4"] = reply.get("itemamount", asked["num"]);
  return takeRewards(things);
}
