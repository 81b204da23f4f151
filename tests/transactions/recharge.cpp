/*
 * Registers the daily points of a month card and two kinds of lottery draws, which share `draw`.
 */
#include "Classes/features/stores/lottery_manager.h"
#include "Classes/features/stores/welfare_manager.h"
#include "Classes/lib/json.h"
#include "tests/transactions/transaction_case.h"

namespace {

std::string draw(QZLotteryManager::Draws draws) {
  // The offer is built here, so no list has to be loaded. Its id 1 is also the key below
  // `freedraws` that the single draw gives to the server.
  const QZLotteryInfo lottery{.id = 1, .one = {20}, .ten = {180}, .freeTime = LONG_MAX};
  return lotteries().requestDrawLottery(draws, lottery) ? "" : "can't draw";
}

const Transactions transactions = {
    {"a month card's points of today",
     {},
     [](server::GameServer& server) { server.give(*parseJson(R"({"newcards": 1})")); },
     [](Node&) {
       // Its outcome isn't looked at, so this case never counts as refused.
       welfare().requestReceiveMonthCardWelfare();
       return std::string();
     }},
    {"ten draws in a lottery", {}, nullptr, [](Node&) { return draw(QZLotteryManager::TEN); }},
    {"one draw",
     {},
     [](server::GameServer& server) { server.give(*parseJson(R"({"freedraws": {"1": 4000000000}})")); },
     [](Node&) { return draw(QZLotteryManager::ONE); }}};

}  // namespace
