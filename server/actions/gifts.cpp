#include <ctime>

#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "server/road.h"
#include "server/wins.h"

// Rewards for signing in each day, and for the first recharge.

namespace server {
namespace {

/// Returns the reward of a day. Rewards repeat every four days, and grow each week. Every seventh day gives several.
Json::Value rewardsOf(int day, int hero) {
  constexpr int kWeek = 7, kFeast = 50, kPoints = 20;
  const int times = 1 + day / kWeek, stone = chooseStone(hero);
  const int spirit = convertWins(.7, ID_REWARD_SPIRIT_, hero), aura = convertWins(.5, ID_REWARD_AURA_, hero);
  if (day % kWeek == 0) return things({{ID_POINT_, kFeast}, {ID_REWARD_SPIRIT_, 2 * spirit}, {503102, 1}, {stone, 3}});
  switch (day % 4) {
    case 1:
      return things({{ID_REWARD_SPIRIT_, spirit * times}});
    case 2:
      return things({{stone, 3 * times}});
    case 3:
      return things({{ID_POINT_, kPoints * times}});
    default:
      return things({{ID_REWARD_AURA_, aura * times}});
  }
}

int daysOfMonth(tm date) {
  date.tm_mon += 1, date.tm_mday = 0, date.tm_hour = 12;
  mktime(&date);  // day 0 is the last day of the month before
  return date.tm_mday;
}

/// Counts a sign-in on the day that the request names, unless that day has been counted.
void signIn(RequestContext& context) {
  const tm date = RequestContext::dateOf(context.claimedTime());
  Json::Value& signIns = context.role["signins"];  // {"month", "count", "day": the last one, "days": all of them}
  Json::Value& isCounted = signIns["days"][std::to_string(context.claimedDay())];
  if (!isCounted) {
    isCounted = true;
    if (number(signIns["day"]) < context.claimedDay()) {
      const int month = date.tm_mon + 1;
      if (number(signIns["month"]) != month) signIns["count"] = 0;
      signIns["month"] = month, signIns["day"] = context.claimedDay();
    }
    signIns["count"] = number(signIns["count"]) + 1;
    context.give("rewards", rewardsOf(signIns["count"].asInt(), levelOf(context)));
  }
  context.reply["month"] = signIns["month"];
  context.reply["signcount"] = signIns["count"];
  for (int day = 1; day <= daysOfMonth(date); ++day)
    context.reply["rewardlist"].append(rewardsOf(day, levelOf(context)));
}

// --- The first recharge

/// The reward is worth 20,000 points in the store, but makes no hero stronger: gifts for friends, and rename cards.
constexpr const char* kFirstRecharge = "[503142, 500, 503141, 250, 503140, 500, 503115, 20]";
constexpr const char* kClaim = "first recharge";

bool hasRecharged(const RequestContext& context) { return getLongValueFromJson(context.role["recharged"], 0) > 0; }

void tellFirstRecharge(RequestContext& context) {
  enum State : int { toCome = 0, claimable = 1, claimed = 2 };
  context.reply["state"] = context.role["claimed"][kClaim] ? claimed : hasRecharged(context) ? claimable : toCome;
  context.reply["goods"] = *parseJson(kFirstRecharge);
}

void giveFirstRecharge(RequestContext& context) {
  if (!hasRecharged(context)) return context.refuse(refused, "您还没有充值");
  if (context.claim(kClaim)) context.give("reward", *parseJson(kFirstRecharge));
}

/// Hides the first-recharge offer on the day when the role was created.
const Greeting firstDay([](RequestContext& context) {
  context.reply["events"]["firstrecharge"] = context.role["born"] == context.day() ? 0 : 1;
});
const Actions gifts = {
    {"rolesigninfo", "{}", signIn},
    {"firstpayinfo", "{}", tellFirstRecharge},
    {"receivereward 26", "{}", giveFirstRecharge},
};

}  // namespace
}  // namespace server
