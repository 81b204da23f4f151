#pragma once
#include <vector>

#include "Classes/app/requests/feature.h"
#include "Classes/items/bag/bag.h"
#include "Classes/lib/cooked_num.h"

/// One of the lotteries.
struct QZLotteryInfo {
  static const Fields<QZLotteryInfo>& fields();
  void finish(const Json::Value& json, Problems&);

  QZCookedNum<int> id;
  bool isOpen = false;
  Cost one, ten;      ///< price of one draw, and of ten
  long freeTime = 0;  ///< time of the next free draw, by the server's clock
  std::string freeTip, tenTip;
  std::vector<Ref<QZItem>> special, normal;  ///< possible prizes
};

/// Lotteries: the player pays for random items. The items are in the bag before the board shows them.
class QZLotteryManager final : public Feature<QZLotteryManager> {
 public:
  static const std::vector<RequestType> kRequests;
  enum Draws : int { ONE = 1, TEN = 2 };

  /// The won items, for a board to show.
  struct Won : Object {
    Bag::Items things;
  };

  bool requestLotteryInfo();
  /// Returns false if the player can't pay.
  bool requestDrawLottery(Draws draws, const QZLotteryInfo& lottery, Won* won = nullptr);
  const std::vector<QZLotteryInfo>& getLotteryInfos() const { return lotteries_; }
  const QZLotteryInfo* find(int id) const;
  /// Returns whether a draw is free now, or the player hasn't opened the board yet.
  bool hasNews() const;

 private:
  void infoReceived(const Json::Value& reply);
  Outcome drawn(const Json::Value& reply, Won* won);
  void update(const Json::Value& news);

  std::vector<QZLotteryInfo> lotteries_;
};

inline QZLotteryManager& lotteries() { return *QZLotteryManager::sharedManager(); }
