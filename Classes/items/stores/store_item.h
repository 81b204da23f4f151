#pragma once
#include <climits>

#include "Classes/items/item.h"
#include "Classes/lib/item_ids.h"
#include "Classes/ui/values/purse.h"

/// What a shop offers: a thing that the player could own, an item or a pet, and its price. It is no item itself.
class QZStoreItem final : public Object {
 public:
  static constexpr long long kNoPrice = -1;  ///< nobody has named any: then it can't be bought
  static constexpr int kUnlimited = INT_MAX;

  /// One that the server doesn't list. Null when there is no such thing.
  static QZStoreItem* create(int id) { return make<QZStoreItem>(createPreviewItemByID(id)); }
  bool init(QZItem* item) { return item_ = item; }

  QZItem* getItem() const { return item_; }
  /// "一日神行符(7天 ) ": what serves for a while only says for how long.
  std::string getNameWithDays() const;

  QZ_PROPERTY(QZCookedNum<int>, getCurrency, setCurrency, ID_POINT_);  ///< the item that one pays with
  QZ_PROPERTY(QZCookedNum<long long>, getCurrentPrice, setCurrentPrice, kNoPrice);
  QZ_PROPERTY(QZCookedNum<long long>, getOrignPrice, setOrignPrice, kNoPrice);  ///< the usual one
  Cost getCost(int times = 1) const { return {getCurrentPrice() * times, getCurrency()}; }
  bool isPriceChange() const { return getCurrentPrice() != getOrignPrice(); }
  bool isOnSale() const { return getCurrentPrice() < getOrignPrice(); }

  QZ_PROPERTY(QZCookedNum<unsigned>, getAmount, setAmount, 1);        ///< so many for that price
  QZ_PROPERTY(QZCookedNum<int>, getStock, setStock, kUnlimited);      ///< how often it can still be bought
  QZ_PROPERTY(QZCookedNum<int>, getCategory, setCategory);            ///< for how many days: a number of the server's
  QZ_PROPERTY(QZCookedNum<int>, getItemKind, setItemKind);            ///< the shelf it lies on; 0 = none
  QZ_PROPERTY(std::string, getGoodsMark, setGoodsMark);               ///< of the list that it came with
  QZ_PROPERTY(QZCookedNum<int>, getRequiredLevel, setRequiredLevel);  ///< of whoever sells it: a guild's store
  QZ_PROPERTY(QZCookedNum<bool>, getCanBuy, setCanBuy, true);

 private:
  Ref<QZItem> item_;
};

/// A number means points; a price in another currency is that many of its item. Else it is kNoPrice.
Cost readStorePrice(const Json::Value& json);
/// One entry of any shop's list; null when this game doesn't know the thing.
QZStoreItem* createStoreItemFromJson(const Json::Value& json);
/// A whole list, without those.
std::vector<Ref<QZStoreItem>> readStoreItems(const Json::Value& list);
