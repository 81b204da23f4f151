#pragma once
#include <vector>

#include "Classes/app/requests/feature.h"
#include "Classes/features/kept.h"
#include "Classes/items/item.h"
#include "Classes/lib/property.h"

/// Rewards for signing in each day, and for buying points for the first time.
class QZGiftManager final : public Feature<QZGiftManager> {
 public:
  static const std::vector<RequestType> kRequests;
  using Items = std::vector<Ref<QZItem>>;

  // --- Daily sign-in
  /// Fetches the list, which also signs the player in and gives today's reward. Returns false if that has happened
  /// today; `force` asks again.
  bool fetchSignInList(bool force = false);
  int getSignInMonth() const { return month_; }
  int getSignInCount() const { return count_; }  ///< days signed in this month
  /// Returns the rewards for each day of the month. Items that this version doesn't know are left out.
  const std::vector<Items>& getSignInRewardList() const { return days_; }
  /// True after today's reward, until its stamp animation has been shown.
  QZ_PROPERTY(bool, getIsNeedToShowSignInAni, setIsNeedToShowSignInAni);

  // --- First recharge
  /// false on the day when the role was created
  QZ_PROPERTY(bool, getIsFirstRechargeOffered, setIsFirstRechargeOffered, true);
  enum FirstRecharge : int { TO_COME = 0, CLAIMABLE = 1, CLAIMED = 2 };
  bool fetchFirstRechargeList();
  bool acquireFirstRecharge();
  int getFirstRechargeState() const { return firstRecharge_; }
  const Items& getFirstRechargeList() const { return firstRechargeGifts_; }

 private:
  Outcome signInListReceived(const Json::Value& reply, const Json::Value& asked);
  bool firstRechargeListReceived(const Json::Value& reply);
  Outcome firstRechargeReceived(const Json::Value& reply);
  void setFirstRecharge(int state);

  int month_ = 0, count_ = 0;
  std::vector<Items> days_;
  Kept signInsKept_{Kept::kDay};
  int firstRecharge_ = TO_COME;
  Items firstRechargeGifts_;
};

inline QZGiftManager& gifts() { return *QZGiftManager::sharedManager(); }
