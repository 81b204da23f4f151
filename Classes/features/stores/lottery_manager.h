#pragma once
#include <vector>

#include "Classes/app/requests/feature.h"
#include "Classes/items/bag/bag.h"
#include "Classes/lib/cooked_num.h"

/// One of the lotteries on offer.
struct QZLotteryInfo {
  static const Fields<QZLotteryInfo>& fields();
  void finish(const Json::Value& json, Problems&);

  QZCookedNum<int> id;
  bool isOpen = false;
  Cost one, ten;      ///< for so many draws
  long freeTime = 0;  ///< when the next one costs nothing, by the server's clock
  std::string freeTip, tenTip;
  std::vector<Ref<QZItem>> special, normal;  ///< what can be won
};

/// The player pays for things that chance chooses. They are in his bag before he sees them.
class QZLotteryManager final : public Feature<QZLotteryManager> {
 public:
  static const std::vector<RequestType> kRequests;
  enum Draws : int { ONE = 1, TEN = 2 };

  /// What has been won, for a board to show.
  struct Won : Object {
    Bag::Items things;
  };

  bool requestLotteryInfo();
  /// False: he hasn't got that much.
  bool requestDrawLottery(Draws draws, const QZLotteryInfo& lottery, Won* won = nullptr);
  const std::vector<QZLotteryInfo>& getLotteryInfos() const { return lotteries_; }
  const QZLotteryInfo* find(int id) const;
  /// A draw costs nothing now, or he hasn't looked yet.
  bool hasNews() const;

 private:
  void infoReceived(const Json::Value& reply);
  Outcome drawn(const Json::Value& reply, Won* won);
  void update(const Json::Value& news);

  std::vector<QZLotteryInfo> lotteries_;
};

inline QZLotteryManager& lotteries() { return *QZLotteryManager::sharedManager(); }
