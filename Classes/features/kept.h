#pragma once
#include "Classes/lib/server_time.h"

/// Tells whether cached data of the server is still valid:
///   bool fetchCampaigns() { return !campaignsKept_.isFresh() && sendRequest(TAG_REQUEST_CAMPAIGNS); }
///   void campaignsReceived(const Json::Value& reply) {
///     campaigns_ = readEach<QZCampaignInfo>(reply["event"]);
///     campaignsKept_.renew();
///   }
class Kept {
 public:
  static constexpr long kHour = 3600, kDay = kSecondsPerDay;
  /// Keeps a reply valid for `seconds`, at most until the next game day begins at 5:00.
  explicit Kept(long seconds = kHour) : seconds_(seconds) {}

  bool isFresh() const {
    const long now = qzGetServerNow(), age = now - since_;
    return since_ > 0 && payments_ == allPayments && 0 <= age && age < seconds_ &&
           qzGetDaysRelationship(now, since_, kGameDayBegins) == 0;
  }
  void renew() { since_ = qzGetServerNow(), payments_ = allPayments; }  ///< call this when new data has arrived
  void expire() { since_ = 0; }  ///< call this when something has changed the data

  /// Call this when the player has paid money: shops, campaigns and gifts may all have changed.
  static void expireAll() { ++allPayments; }

 private:
  static inline unsigned allPayments = 0;
  long seconds_, since_ = 0;
  unsigned payments_ = 0;  // number of payments at the last `renew`
};
