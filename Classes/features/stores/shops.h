#pragma once
#include "Classes/app/requests/feature.h"
#include "Classes/items/stores/store_item.h"

/// Sells goods to the player, for points. Services at once are QZStoreManager's.
class Shops final : public Feature<Shops> {
 public:
  static const std::vector<Ask> kAsks;

  /// Names the price of something that no list has told.
  bool requestPrice(QZStoreItem* goods);
  /// They are in his bag when the answer has come. False, and he reads why, if he can't have so many.
  bool requestToBuy(const QZStoreItem& goods, int count);

 private:
  bool priceGotten(const Json::Value& reply, QZStoreItem* goods);
  Outcome bought(const Json::Value& reply, const Json::Value& asked);
};

inline Shops& shops() { return *Shops::sharedManager(); }
