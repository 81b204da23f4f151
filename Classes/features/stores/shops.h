#pragma once
#include <map>

#include "Classes/app/requests/feature.h"
#include "Classes/features/kept.h"
#include "Classes/items/stores/store_item.h"

/// Sells goods, most of them for points. QZStoreManager sells services.
class Shops final : public Feature<Shops> {
 public:
  static const std::vector<RequestType> kRequests;
  using Goods = std::vector<Ref<QZStoreItem>>;
  /// Categories of goods by number; {0, "全部"} always exists.
  using Kinds = std::map<int, std::string>;

  // --- Offers by shelf: "hotsale", "stone", "item", "petitem", "fashion"
  /// Returns true if it sends a request.
  bool refreshStoreList();
  bool isListKnown() const { return !shelves_.empty(); }
  const Goods& getGoods(std::string_view shelf) const;
  Kinds getKinds(std::string_view shelf) const;
  /// Requests the price of an item that is in no list, or whose price has changed.
  bool requestPrice(QZStoreItem* goods);

  // --- Buying. The items are in the bag when the reply has arrived. These return false if the player can't have that
  // many; a message says why.
  bool requestToBuy(const QZStoreItem& goods, int count);
  /// For a gift pack that is offered once after a lost fight.
  bool requestToBuyGameResultGiftPackItem(const QZStoreItem& pack);

  bool prophaseHandleAllError(const QZError* error) override;

 private:
  bool requestToBuy(const ACTION& way, const QZStoreItem& goods, int count);
  void addTo(Json::Value& body) override;
  bool listReceived(const Json::Value& reply);
  Outcome priceReceived(const Json::Value& reply, QZStoreItem* goods);
  Outcome bought(const Json::Value& reply, const Json::Value& asked);
  Outcome packBought(const Json::Value& reply, const Json::Value& asked);

  std::map<std::string, Goods, std::less<>> shelves_;
  Kinds kinds_;
  Kept kept_;
};

inline Shops& shops() { return *Shops::sharedManager(); }
