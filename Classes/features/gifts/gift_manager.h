#pragma once
#include <vector>

#include "Classes/app/requests/feature.h"
#include "Classes/features/kept.h"
#include "Classes/items/item.h"
#include "Classes/lib/property.h"

/// What a player gets for coming each day, and for the first points that he buys.
class QZGiftManager final : public Feature<QZGiftManager> {
 public:
  static const std::vector<RequestType> kRequests;
  using Items = std::vector<Ref<QZItem>>;

  // --- Each day
  /// Who looks at the list has signed in, and gets what there is for that. False when he has done so today: nothing was
  /// asked, unless he insists.
  bool fetchSignInList(bool force = false);
  int getSignInMonth() const { return month_; }
  int getSignInCount() const { return count_; }  ///< days of this month
  /// What there is for each day of the month; nothing where the game doesn't know it.
  const std::vector<Items>& getSignInRewardList() const { return days_; }
  /// He has just got something, and hasn't seen the stamp fall yet.
  QZ_PROPERTY(bool, getIsNeedToShowSignInAni, setIsNeedToShowSignInAni);

  // --- The first recharge
  QZ_PROPERTY(bool, getIsFirstRechargeOffered, setIsFirstRechargeOffered, true);  ///< not on his first day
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
