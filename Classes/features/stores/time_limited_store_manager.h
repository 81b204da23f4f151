#pragma once
#include "Classes/app/requests/feature.h"
#include "Classes/items/stores/store_item.h"

/// A sale for a limited time: when it is, and what it has, each in its own currency and only so often.
class QZTimeLimitedStoreManager final : public Feature<QZTimeLimitedStoreManager> {
 public:
  static const std::vector<RequestType> kRequests;

  bool fetchTimeLimitedStoreItemListFromServer();
  /// Unless the purchase has told what is left.
  bool refreshAfterPurchase();
  const std::vector<Ref<QZStoreItem>>& getGoods() const { return sale_.goods; }
  const std::string& getDesc() const { return sale_.desc; }
  enum State { NOT_STARTED, RUNNING, OVER };
  State getEventState() const;
  /// There is nothing more to look at. Unknown as long as nobody has looked.
  bool isKnownToBeOver() const { return sale_.end > 0 && getEventState() == OVER; }

  /// It is in his bag when the answer has come. False, and he reads why, if he can't have so many.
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
