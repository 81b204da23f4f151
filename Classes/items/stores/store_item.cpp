/*
 * Turns a shop's JSON into goods that pair a preview item with a price, an amount and limits.
 * readStoreItems walks the list and createStoreItemFromJson builds each entry, with readPrices
 * setting the currency and both prices. Entries without a known item are logged and left out, so
 * the rest of the list still appears.
 */
#include "Classes/items/stores/store_item.h"

#include "Classes/data/data_manager.h"
#include "Classes/data/items/item_data.h"
#include "Classes/items/bag/wallet.h"
#include "Classes/lib/json.h"
#include "engine/core/log.h"

// The category is an index into the table, so 2 adds "(7天 ) ", while 0, negative codes and those
// above 6 add nothing.
std::string QZStoreItem::getNameWithDays() const {
  constexpr const char* kDays[] = {"", "1天 ", "7天 ", "30天 ", "90天 ", "3天 ", "永久 "};
  const int category = getCategory();
  const bool isKnown = 0 < category && category < static_cast<int>(std::size(kDays));
  return item_->getName() + (isKnown ? std::string("(") + kDays[category] + ") " : "");
}

Cost readStorePrice(const Json::Value& json) {
  const Cost none{QZStoreItem::kNoPrice, ID_POINT_};
  const bool inPoints = !json.isObject();
  const int currency = inPoints ? ID_POINT_ : numberFromJson(json, DATA_ID).value_or(0);
  if (!inPoints && !gameData().findData<QZItemData>(currency)) return none;
  // A plain 50 means 50 points, and an object without an amount means one of its item. A missing
  // price falls back to -1, which in_range rejects like any value outside the unsigned range, so
  // the result is kNoPrice.
  const long long amount = getLongValueFromJson(inPoints ? json : json[ITEM_AMOUNT], inPoints ? none.amount : 1);
  return std::in_range<unsigned>(amount) ? Cost{amount, currency} : none;
}

static void readPrices(const Json::Value& json, QZStoreItem& goods) {
  const bool isFixed = json.isMember("price");
  const Cost usual = readStorePrice(json[isFixed ? "price" : "orignprice"]);
  const Cost bargain = readStorePrice(json[isFixed ? "price" : "currentprice"]);
  // A current price that is missing or 0 gives way to the usual one.
  const Cost& now = bargain.amount > 0 ? bargain : usual;
  goods.setCurrency(now.item);
  goods.setCurrentPrice(now.amount);
  // Amounts in different currencies can't be compared. The original price then equals the current
  // one, and isOnSale is false.
  goods.setOrignPrice(usual.item == now.item ? usual.amount : now.amount);
}

QZStoreItem* createStoreItemFromJson(const Json::Value& json) {
  if (!json.isObject()) return nullptr;
  const Json::Value& thing = json[json.isMember("attr") ? "attr" : "item"];
  QZItem* item =
      thing.isObject() ? createPreviewItemByJson(thing) : createPreviewItemByID(getIntValueFromJson(json["id"], 0));
  QZStoreItem* goods = make<QZStoreItem>(item);
  // init fails for a null item, so this check also covers the uses of item below.
  if (!goods) return nullptr;
  readPrices(json, *goods);
  constexpr unsigned kMaxPieces = 100;  // the maximum amount of items that don't stack
  unsigned amount = numberFromJson<unsigned>(json, "num").value_or(item->getAmount());
  if (!item->isStackable() && !Wallet::isCurrency(item->getIdentify())) amount = std::min(amount, kMaxPieces);
  goods->setAmount(amount);
  item->setAmount(amount);
  if (json["desc"].isString()) item->setIntroduction(json["desc"].asString());
  goods->setStock(getIntValueFromJson(json["amount"], QZStoreItem::kUnlimited));
  goods->setCategory(getIntValueFromJson(json["category"], 0));
  goods->setItemKind(getIntValueFromJson(json["kind"], 0));
  goods->setRequiredLevel(getIntValueFromJson(json["levelrequired"], 0));
  goods->setGoodsMark(getStringValueFromJson(json["goodsmark"]));
  // Goods with a price of 0 can be bought, but kNoPrice rules it out whatever "isbuyable" says.
  goods->setCanBuy(goods->getCurrentPrice() >= 0 && getIntValueFromJson(json["isbuyable"], 1));
  return goods;
}

std::vector<Ref<QZStoreItem>> readStoreItems(const Json::Value& list) {
  std::vector<Ref<QZStoreItem>> all;
  if (!list.isArray()) return all;
  for (const Json::Value& entry : list)
    if (QZStoreItem* goods = createStoreItemFromJson(entry))
      all.emplace_back(goods);
    else
      engine::logError("a shop has something that this game doesn't know: " + jsonText(entry));
  return all;
}
