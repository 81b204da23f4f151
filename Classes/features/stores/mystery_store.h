#pragma once
#include "Classes/app/requests/feature.h"
#include "Classes/items/stores/store_item.h"

namespace engine {
class Node;
}

/// The fairy's store in the town. It takes all currencies but points, and has other goods every now and then: at once
/// for points.
class MysteryStore final : public Feature<MysteryStore> {
 public:
  static const std::vector<RequestType> kRequests;
  using Goods = std::vector<Ref<QZStoreItem>>;

  /// First what it sells now, then what it may have another time.
  Goods getGoods() const;
  /// When it has others, by the server's clock.
  long getNextRefreshMystTime() const { return nextRefresh_; }
  /// True when it asks: it has none, or their time is over. In vain, it asks again a minute later.
  bool fetchMystStoreList();

  int getRefreshPrice() const;
  /// False, and he can buy points, when he has too few.
  bool purchaseToRefreshMystStoreList();

  /// The player pays and has it at once. Gear has values that the server must know: if it can't be told, he has his
  /// money back. `bought` follows, once it holds.
  void requestToBuyMystGoods(engine::Node& board, const QZStoreItem& goods, Callback<> bought);

 private:
  void addTo(Json::Value& body) override;
  bool listReceived(const Json::Value& reply);
  void told(const Json::Value&) {}

  Goods onSale_, all_;
  int version_ = 0;  // of the list of all
  long nextRefresh_ = 0, nextTry_ = 0;
};

inline MysteryStore& mysteryStore() { return *MysteryStore::sharedManager(); }
