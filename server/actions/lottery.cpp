/*
 * Sells single and tenfold draws from fixed lists of goods. Prizes aren't random: a counter in the
 * role, "draws", goes up with each prize, and draw() turns it into a position in the list. The
 * role's "freedraws" has the time of the next free draw for each lottery. offersTo() merges these
 * times into the table, both for the overview and for the price of a draw.
 */
#include <algorithm>

#include "Classes/lib/json.h"
#include "server/road.h"

// Three lotteries. The third one is still closed.

namespace server {
namespace {

// Special goods must come first in each "goodslist", since draw() tells them from the usual ones
// by position.
constexpr const char* kLotteries = R"([
  {"lottery_id": 1, "state": 1, "one_lottery_cost": {"A2": 503037, "A4": 20},
   "ten_lottery_cost": {"A2": 503037, "A4": 180}, "free_tip": "免费", "ten_tip": "十连抽九折",
   "goodslist": [{"special": 1, "item": {"A2": 503102, "A4": 1}}, {"special": 1, "item": {"A2": 503003, "A4": 1}},
     {"special": 0, "item": {"A2": 503101, "A4": 1}}, {"special": 0, "item": {"A2": 503103, "A4": 1}},
     {"special": 0, "item": {"A2": 503104, "A4": 1}}, {"special": 0, "item": {"A2": 503105, "A4": 2}},
     {"special": 0, "item": {"A2": 503106, "A4": 2}}, {"special": 0, "item": {"A2": 503107, "A4": 2}}]},
  {"lottery_id": 2, "state": 1, "one_lottery_cost": {"A2": 503037, "A4": 50},
   "ten_lottery_cost": {"A2": 503037, "A4": 450}, "free_tip": "免费", "ten_tip": "十连抽九折",
   "goodslist": [{"special": 1, "item": {"A2": 503076, "A4": 1}}, {"special": 1, "item": {"A2": 503079, "A4": 1}},
     {"special": 1, "item": {"A2": 503004, "A4": 1}}, {"special": 0, "item": {"A2": 502000, "A4": 3}},
     {"special": 0, "item": {"A2": 502126, "A4": 1}}, {"special": 0, "item": {"A2": 503000, "A4": 1}},
     {"special": 0, "item": {"A2": 503001, "A4": 1}}, {"special": 0, "item": {"A2": 503074, "A4": 1}},
     {"special": 0, "item": {"A2": 503075, "A4": 1}}, {"special": 0, "item": {"A2": 503077, "A4": 1}}]},
  {"lottery_id": 3, "state": 0, "one_lottery_cost": {"A2": 503037, "A4": 100},
   "ten_lottery_cost": {"A2": 503037, "A4": 900}, "free_tip": "免费", "ten_tip": "十连抽九折", "goodslist": []}])";

Json::Value offersTo(const RequestContext& context) {
  Json::Value all = *parseJson(kLotteries);
  // A lottery without a stored time gets the present one, so its first single draw is free.
  for (Json::Value& lottery : all)
    lottery["next_free_lottery_time"] =
        context.role["freedraws"].get(lottery["lottery_id"].asString(), Json::Int64(context.now));
  return all;
}

void list(RequestContext& context) { context.reply["info"] = offersTo(context); }

/// Returns the prize for a turn. Every seventh prize is a special one.
const Json::Value& draw(const Json::Value& goods, int turn) {
  constexpr int kRare = 7;
  const auto isSpecial = [](const Json::Value& prize) { return prize["special"] == 1; };
  const int special = static_cast<int>(std::ranges::count_if(goods, isSpecial));
  const int usual = static_cast<int>(goods.size()) - special;
  // Usual prizes are counted without the special ones, so that the cycle has no gaps. With 2
  // special and 6 usual goods, turn 6 gives index 2 + 6 % 6 = 2, turn 7 gives the special index 1
  // % 2 = 1, and turn 8 goes on with 2 + (8 - 1) % 6 = 3.
  const int which = turn % kRare ? special + (turn - turn / kRare) % usual : turn / kRare % special;
  return goods[static_cast<Json::ArrayIndex>(which)]["item"];
}

void drawLottery(RequestContext& context) {
  constexpr int kTen = 2, kFreeAgain = 8 * 3600;
  const Json::Value all = offersTo(context);
  const auto lottery =
      std::ranges::find_if(all, [&](const auto& one) { return one["lottery_id"] == context.request["lottery_id"]; });
  // This also keeps draw() from an empty list, for which it would divide by zero.
  if (lottery == all.end() || (*lottery)["state"] != 1) return context.refuse(refused, "该活动暂未开启!");
  const bool ten = context.number("type") == kTen;
  // Ten draws at once are never free, and don't touch the time of the free one.
  const bool isFree = !ten && (*lottery)["next_free_lottery_time"].asInt64() <= context.now;
  const int price = (*lottery)[ten ? "ten_lottery_cost" : "one_lottery_cost"]["A4"].asInt();
  if (!context.pay(isFree ? 0 : price)) return;
  if (isFree) context.role["freedraws"][(*lottery)["lottery_id"].asString()] = Json::Int64(context.now + kFreeAgain);
  Json::Value prizes(Json::arrayValue);
  for (int left = ten ? 10 : 1; left > 0; --left) {
    // The counter is shared by the lotteries and isn't reset here, so ten draws in a row contain
    // one or two special prizes: turns 1 to 10 have only the 7th, turns 5 to 14 have the 7th and
    // the 14th.
    const int turn = getIntValueFromJson(context.role["draws"], 0) + 1;
    context.role["draws"] = turn;
    prizes.append(draw((*lottery)["goodslist"], turn));
  }
  context.give("rewards", prizes);
  context.reply["point"] = context.role["point"];
  // Built anew, because a free draw has just changed the time. The index still fits, as both
  // arrays come from the same table.
  const Json::Value now = offersTo(context);
  context.reply["info"] = now[lottery.index()];
}

const Actions lottery = {{"lotteryinfo", "{}", list}, {"drawlottery", "{}", drawLottery}};
const Greeting isOpen([](RequestContext& context) {
  context.reply["events"]["lottery"] = levelOf(context) >= 5 ? 1 : 0;
});

}  // namespace
}  // namespace server
