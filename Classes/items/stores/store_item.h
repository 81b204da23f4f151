#pragma once
#include <climits>

#include "Classes/items/item.h"
#include "Classes/lib/item_ids.h"
#include "Classes/ui/values/purse.h"

/// Goods in a shop: an item or a pet that the player could buy, and its price.
class QZStoreItem final : public Object {
 public:
  static constexpr long long kNoPrice = -1;  ///< the server has sent no price: it can't be bought
  static constexpr int kUnlimited = INT_MAX;

  /// Creates goods that the server's list doesn't contain. Returns null if there is no such item.
  static QZStoreItem* create(int id) { return make<QZStoreItem>(createPreviewItemByID(id)); }
  bool init(QZItem* item) { return item_ = item; }

  QZItem* getItem() const { return item_; }
  /// Returns the name, with the number of days for items with a time limit: "一日神行符(7天 ) ".
  std::string getNameWithDays() const;

  QZ_PROPERTY(QZCookedNum<int>, getCurrency, setCurrency, ID_POINT_);  ///< the id of the currency's item
  QZ_PROPERTY(QZCookedNum<long long>, getCurrentPrice, setCurrentPrice, kNoPrice);
  QZ_PROPERTY(QZCookedNum<long long>, getOrignPrice, setOrignPrice, kNoPrice);  ///< the price before a discount
  Cost getCost(int times = 1) const { return {getCurrentPrice() * times, getCurrency()}; }
  bool isPriceChange() const { return getCurrentPrice() != getOrignPrice(); }
  bool isOnSale() const { return getCurrentPrice() < getOrignPrice(); }

  QZ_PROPERTY(QZCookedNum<unsigned>, getAmount, setAmount, 1);        ///< the amount for that price
  QZ_PROPERTY(QZCookedNum<int>, getStock, setStock, kUnlimited);      ///< how often it can still be bought
  QZ_PROPERTY(QZCookedNum<int>, getCategory, setCategory);            ///< the server's code for how long the item lasts
  QZ_PROPERTY(QZCookedNum<int>, getItemKind, setItemKind);            ///< kind of goods, such as gear; 0 = none
  QZ_PROPERTY(std::string, getGoodsMark, setGoodsMark);               ///< identifies this offer when it is bought
  QZ_PROPERTY(QZCookedNum<int>, getRequiredLevel, setRequiredLevel);  ///< minimum level of the guild's store
  QZ_PROPERTY(QZCookedNum<bool>, getCanBuy, setCanBuy, true);

 private:
  Ref<QZItem> item_;
};

/// Reads a price: a number of points, or an item that represents another currency. kNoPrice if it is neither.
Cost readStorePrice(const Json::Value& json);
/// Reads goods from the list of any shop. Returns null if the item is unknown.
QZStoreItem* createStoreItemFromJson(const Json::Value& json);
/// Reads a whole list, without unknown items.
std::vector<Ref<QZStoreItem>> readStoreItems(const Json::Value& list);
