#pragma once
#include "Classes/app/requests/feature.h"
#include "Classes/items/stores/store_item.h"
#include "Classes/lib/event.h"

/// The goods have changed, or one was sold.
inline constexpr Event<> QZ_EVENT_LEVEL_GHOST_TOWN_STORE_LIST_CHANGED{"EVENT_LEVEL_GHOST_TOWN_STORE_LIST_CHANGED"};

/// The shop of the ghost town. The server chooses its goods, and replaces them after a while.
class GhostShop final : public Feature<GhostShop> {
 public:
  static const std::vector<RequestType> kRequests;
  using Goods = std::vector<Ref<QZStoreItem>>;

  /// Returns false and keeps the old goods if the data is invalid.
  bool read(const Json::Value& shop);

  const Goods& getGoods() const { return goods_; }
  /// Returns the seconds until the goods are replaced; INT_MAX before the server's reply.
  time_t getRefreshRemainTime() const;
  /// The price for new goods at once; QZStoreItem::kNoPrice before the server's reply.
  const Cost& getRefreshPrice() const { return refreshPrice_; }

  // These return true if a request was sent. Otherwise the player is told the reason.
  bool requestToBuy(QZStoreItem* goods);
  bool requestToRefresh();
  /// Requests new goods when the time is over; tries again a minute later. The player isn't told about errors.
  bool refreshIfDue();

 private:
  Outcome bought(const Json::Value& reply, const Json::Value& asked, QZStoreItem* wanted);
  bool refreshed(const Json::Value& reply) { return read(reply["ghostshop"]); }

  Goods goods_;
  Cost refreshPrice_{QZStoreItem::kNoPrice};
  time_t nextRefresh_ = 0, nextTry_ = 0;  // by the server's clock
};

inline GhostShop& ghostShop() { return *GhostShop::sharedManager(); }
