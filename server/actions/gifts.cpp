#include <algorithm>
#include <ctime>

#include "Classes/lib/json.h"
#include "server/action.h"

// What one gets for signing in each day, and for the first points that one buys.

namespace server {
namespace {

/// For four days; then it begins anew, with more of each. The seventh of them is a feast.
constexpr const char* kDays[] = {R"([{"A2": 503031, "A4": 100}])", R"([{"A2": 503101, "A4": 1}])",
                                 R"([{"A2": 502000, "A4": 1}])", R"([{"A2": 503035, "A4": 5}])"};
constexpr const char* kFeast = R"([{"A2": 503104, "A4": 1}, {"A2": 503031, "A4": 500}, {"A2": 503102, "A4": 1},
                                   {"A2": 502122, "A4": 1}])";

Json::Value rewardsOf(int day) {
  constexpr int kWeek = 7, kCircle = std::size(kDays);
  if (day % kWeek == 0) return *parseJson(kFeast);
  Json::Value rewards = *parseJson(kDays[(day - 1) % kCircle]);
  for (Json::Value& reward : rewards) reward["A4"] = reward["A4"].asInt() * (1 + day / kWeek);
  return rewards;
}

int daysOfMonth(tm date) {
  date.tm_mon += 1, date.tm_mday = 0, date.tm_hour = 12;
  mktime(&date);  // the last day before the next month
  return date.tm_mday;
}

/// Who asks for the list has signed in.
void signIn(Visit& visit) {
  const tm date = visit.date();
  const int month = date.tm_mon + 1;
  Json::Value& his = visit.role["signins"];
  if (getIntValueFromJson(his["month"], 0) != month) his = Json::objectValue;
  his["month"] = month;
  if (his["day"] != visit.day()) {
    his["day"] = visit.day();
    his["count"] = getIntValueFromJson(his["count"], 0) + 1;
    visit.reply["rewards"] = rewardsOf(his["count"].asInt());
  }
  visit.reply["month"] = month;
  visit.reply["signcount"] = his["count"];
  for (int day = 1; day <= daysOfMonth(date); ++day) visit.reply["rewardlist"].append(rewardsOf(day));
}

// --- The first recharge

constexpr const char* kFirstRecharge = "[502122, 5, 503104, 3, 503103, 3, 503004, 1, 502000, 10]";
constexpr const char* kClaim = "first recharge";

bool hasRecharged(const Visit& visit) { return getLongValueFromJson(visit.role["recharged"], 0) > 0; }

void tellFirstRecharge(Visit& visit) {
  enum State : int { toCome = 0, claimable = 1, claimed = 2 };
  visit.reply["state"] = visit.role["claimed"][kClaim] ? claimed : hasRecharged(visit) ? claimable : toCome;
  visit.reply["goods"] = *parseJson(kFirstRecharge);
}

void giveFirstRecharge(Visit& visit) {
  if (!hasRecharged(visit)) return visit.refuse(refused, "您还没有充值");
  if (visit.claim(kClaim)) visit.reply["reward"] = *parseJson(kFirstRecharge);
}

const Actions gifts = {
    {"rolesigninfo", "{}", signIn},
    {"firstpayinfo", "{}", tellFirstRecharge},
    {"receivereward 26", "{}", giveFirstRecharge},
    {"receivereward",
     R"({"point": "$point", "reward": [{"A2": 503031, "A4": 100}], "rewards": [{"A2": 503031, "A4": 100}]})"},
};

}  // namespace
}  // namespace server
