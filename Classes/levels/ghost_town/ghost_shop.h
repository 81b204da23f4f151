#pragma once
#include "Classes/app/requests/feature.h"
#include "Classes/items/stores/store_item.h"
#include "Classes/lib/event.h"

/// It has other goods, or one of them has been sold.
inline constexpr Event<> QZ_EVENT_LEVEL_GHOST_TOWN_STORE_LIST_CHANGED{"EVENT_LEVEL_GHOST_TOWN_STORE_LIST_CHANGED"};

/// The shop in the ghost town. The server deals out its goods, and puts others in their place when their time is over.
class GhostShop final : public Feature<GhostShop> {
 public:
  static const std::vector<RequestType> kRequests;
  using Goods = std::vector<Ref<QZStoreItem>>;

  /// False: that is none. What there was stays.
  bool read(const Json::Value& shop);

  const Goods& getGoods() const { return goods_; }
  /// In seconds; INT_MAX while the server hasn't told.
  time_t getRefreshRemainTime() const;
  /// For new goods at once; QZStoreItem::kNoPrice while the server hasn't told.
  const Cost& getRefreshPrice() const { return refreshPrice_; }

  // True when a request has gone out. Otherwise the player has read why not.
  bool requestToBuy(QZStoreItem* goods);
  bool requestToRefresh();
  /// Once the time is over; in vain, it tries again a minute later. Nobody reads why not.
  bool refreshIfDue();

 private:
  Outcome bought(const Json::Value& reply, const Json::Value& asked, QZStoreItem* wanted);
  bool refreshed(const Json::Value& reply) { return read(reply["ghostshop"]); }

  Goods goods_;
  Cost refreshPrice_{QZStoreItem::kNoPrice};
  time_t nextRefresh_ = 0, nextTry_ = 0;  // by the server's clock
};

inline GhostShop& ghostShop() { return *GhostShop::sharedManager(); }
