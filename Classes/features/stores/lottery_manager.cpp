#include "Classes/features/stores/lottery_manager.h"

#include <algorithm>

#include "Classes/items/bag/take_rewards.h"
#include "Classes/lib/find.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/read_each.h"
#include "Classes/lib/server_time.h"

namespace {

constexpr std::string_view TAG_REQUEST_LOTTERY_INFO = "REQUEST_LOTTERY_INFO",
                           TAG_REQUEST_DRAW_LOTTERY = "REQUEST_DRAW_LOTTERY";

void readCost(const Json::Value& item, Cost& cost, Problems&) {
  cost = {getLongValueFromJson(item[ITEM_AMOUNT], 1), getIntValueFromJson(item[DATA_ID], ID_POINT_)};
}

}  // namespace

const std::vector<RequestType> QZLotteryManager::kRequests = {
    {155, "lotteryinfo", TAG_REQUEST_LOTTERY_INFO, ErrorTip, &QZLotteryManager::infoReceived},
    {156, "drawlottery", TAG_REQUEST_DRAW_LOTTERY, Spends | Grants | ErrorTip, &QZLotteryManager::drawn}};

const Fields<QZLotteryInfo>& QZLotteryInfo::fields() {
  using R = QZLotteryInfo;
  static const Fields<R> rows{{"lottery_id", &R::id, Required},
                              {"state", &R::isOpen, IfPresent},
                              {"one_lottery_cost", &R::one, readCost, IfPresent},
                              {"ten_lottery_cost", &R::ten, readCost, IfPresent},
                              {"next_free_lottery_time", &R::freeTime, IfPresent},
                              {"free_tip", &R::freeTip, IfPresent},
                              {"ten_tip", &R::tenTip, IfPresent},
                              {"goodslist"}};
  return rows;
}

void QZLotteryInfo::finish(const Json::Value& json, Problems&) {
  if (!json["goodslist"].isArray()) return;
  special.clear(), normal.clear();
  for (const Json::Value& prize : json["goodslist"])
    if (QZItem* item = prize.isObject() ? createPreviewItemByJson(prize["item"]) : nullptr)
      (getIntValueFromJson(prize["special"], 0) ? special : normal).emplace_back(item);
}

const QZLotteryInfo* QZLotteryManager::find(int id) const {
  return findIf(lotteries_, [&](const auto& one) { return one.id == id; });
}

bool QZLotteryManager::hasNews() const {
  const auto isFree = [](const QZLotteryInfo& one) { return one.isOpen && one.freeTime <= qzGetServerNow(); };
  return lotteries_.empty() || std::ranges::any_of(lotteries_, isFree);
}

bool QZLotteryManager::requestLotteryInfo() { return sendRequest(TAG_REQUEST_LOTTERY_INFO); }

void QZLotteryManager::infoReceived(const Json::Value& reply) {
  if (reply["info"].isArray()) lotteries_ = readEach<QZLotteryInfo>(reply["info"]);
}

bool QZLotteryManager::requestDrawLottery(Draws draws, const QZLotteryInfo& lottery, Won* won) {
  const bool isFree = draws == ONE && lottery.freeTime <= qzGetServerNow();
  const Cost cost = isFree ? Cost{} : draws == ONE ? lottery.one : lottery.ten;
  return buy(TAG_REQUEST_DRAW_LOTTERY, cost, {{"type", draws}, {"lottery_id", lottery.id.raw()}}, won);
}

/// If no board shows the result, a message does.
Outcome QZLotteryManager::drawn(const Json::Value& reply, Won* won) {
  const Outcome outcome = takeRewards(reply["rewards"], {}, won ? &won->things : nullptr);
  if (outcome) update(reply["info"]);
  return outcome;
}

/// Errors here must not affect the won items.
void QZLotteryManager::update(const Json::Value& news) {
  if (!news.isObject()) return;
  for (QZLotteryInfo& lottery : lotteries_) {
    if (lottery.id != getIntValueFromJson(news["lottery_id"], 0)) continue;
    QZLotteryInfo changed = lottery;
    Problems problems;
    if (readsWell([&] { return QZLotteryInfo::fields().read(news, changed, problems, IfPresent), problems.empty(); }))
      lottery = changed;
  }
}
