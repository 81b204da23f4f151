#pragma once
#include <map>

#include "Classes/app/requests/feature.h"
#include "Classes/features/kept.h"
#include "Classes/items/stores/store_item.h"

/// Sells goods to the player, most of them for points. Services at once are QZStoreManager's.
class Shops final : public Feature<Shops> {
 public:
  static const std::vector<RequestType> kRequests;
  using Goods = std::vector<Ref<QZStoreItem>>;
  /// Of goods, by number: {0, "全部"} is always there.
  using Kinds = std::map<int, std::string>;

  // --- What there is, on shelves: "hotsale", "stone", "item", "petitem", "fashion"
  /// True when it must ask.
  bool refreshStoreList();
  bool isListKnown() const { return !shelves_.empty(); }
  const Goods& getGoods(std::string_view shelf) const;
  Kinds getKinds(std::string_view shelf) const;
  /// Names the price of something that no list has told, or that has changed meanwhile.
  bool requestPrice(QZStoreItem* goods);

  // --- Buying. They are in his bag when the answer has come. False, and he reads why, if he can't have so many.
  bool requestToBuy(const QZStoreItem& goods, int count);
  /// What a lost fight offers, once.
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
