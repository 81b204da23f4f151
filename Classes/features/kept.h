#pragma once
#include "Classes/lib/server_time.h"

/// Whether something that the server has told a manager still holds, a cache's time to live:
///   bool fetchCampaigns() { return !campaignsKept_.isFresh() && sendRequest(TAG_REQUEST_CAMPAIGNS); }
///   void campaignsReceived(const Json::Value& reply) {
///     campaigns_ = readEach<QZCampaignInfo>(reply["event"]);
///     campaignsKept_.renew();
///   }
class Kept {
 public:
  static constexpr long kHour = 3600, kDay = kSecondsPerDay;
  /// For so many seconds, but never beyond the end of a day of play, at five in the morning.
  explicit Kept(long seconds = kHour) : seconds_(seconds) {}

  bool isFresh() const {
    constexpr long kCrossed = 10;  // of two answers that overtake each other, the later one may set the clock back
    const long now = qzGetServerNow(), age = now - since_;
    return since_ > 0 && payments_ == allPayments && -kCrossed < age && age < seconds_ &&
           qzGetDaysRelationship(now, since_, kGameDayBegins) == 0;
  }
  void renew() { since_ = qzGetServerNow(), payments_ = allPayments; }  ///< it has just come
  void expire() { since_ = 0; }                                         ///< something has changed it

  /// The player has paid money: shops, campaigns and gifts may all look different now.
  static void expireAll() { ++allPayments; }

 private:
  static inline unsigned allPayments = 0;
  long seconds_, since_ = 0;
  unsigned payments_ = 0;  // before it came
};
