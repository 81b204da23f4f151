#pragma once
#include "Classes/app/requests/feature.h"
#include "Classes/items/stores/store_item.h"

namespace engine {
class Node;
}

/// The fairy's store in the town. It accepts all currencies except points, and has new offers from time to time, or at
/// once for points.
class MysteryStore final : public Feature<MysteryStore> {
 public:
  static const std::vector<RequestType> kRequests;
  using Goods = std::vector<Ref<QZStoreItem>>;

  /// Returns the current offers, followed by possible later ones.
  Goods getGoods() const;
  /// Returns when the store has new offers, by the server's clock.
  long getNextRefreshMystTime() const { return nextRefresh_; }
  /// Returns true if it sends a request: there are no offers, or they have expired. Sends at most one a minute.
  bool fetchMystStoreList();

  int getRefreshPrice() const;
  /// Returns false if the player has too few points, and offers to buy some.
  bool purchaseToRefreshMystStoreList();

  /// Pays, and adds the item at once. The server must save the attributes of gear: if that fails, the payment is
  /// undone. `bought` is called after success.
  void requestToBuyMystGoods(engine::Node& board, const QZStoreItem& goods, Callback<> bought);

 private:
  void addTo(Json::Value& body) override;
  bool listReceived(const Json::Value& reply);
  void told(const Json::Value&) {}

  Goods onSale_, all_;
  int version_ = 0;  // version of the list of possible offers
  long nextRefresh_ = 0, nextTry_ = 0;
};

inline MysteryStore& mysteryStore() { return *MysteryStore::sharedManager(); }
