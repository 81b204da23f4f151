#pragma once
#include "Classes/app/requests/feature.h"
#include "Classes/items/stores/store_item.h"

/// A sale for a limited time, in which each offer has its own currency and limit.
class QZTimeLimitedStoreManager final : public Feature<QZTimeLimitedStoreManager> {
 public:
  static const std::vector<RequestType> kRequests;

  bool fetchTimeLimitedStoreItemListFromServer();
  /// Does nothing if the reply to the purchase has contained the new state.
  bool refreshAfterPurchase();
  const std::vector<Ref<QZStoreItem>>& getGoods() const { return sale_.goods; }
  const std::string& getDesc() const { return sale_.desc; }
  enum State { NOT_STARTED, RUNNING, OVER };
  State getEventState() const;
  /// Returns whether the sale is over. False while its times are unknown.
  bool isKnownToBeOver() const { return sale_.end > 0 && getEventState() == OVER; }

  /// The items are in the bag when the reply has arrived. Returns false if the player can't have that many; a message
  /// says why.
  bool requestToBuy(const QZStoreItem& offer, int count);

 private:
  struct Event {
    long start = 0, end = 0;  // by the server's clock
    std::string desc;
    std::vector<Ref<QZStoreItem>> goods;
  };
  Outcome listReceived(const Json::Value& reply);
  Outcome read(const Json::Value& event);
  Outcome bought(const Json::Value& reply);
  void taken(const Json::Value& reply) override;

  Event sale_;
  bool isKnown_ = false;
};

inline QZTimeLimitedStoreManager& timeLimitedStore() { return *QZTimeLimitedStoreManager::sharedManager(); }
