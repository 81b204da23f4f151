#include <algorithm>

#include "Classes/lib/json.h"
#include "server/entries.h"
#include "server/hired.h"
#include "server/opening_times.h"
#include "server/tables.h"

// The jade pool: two levels with opening hours. Once a day, an egg is hidden in the first one.

namespace server {
namespace {

constexpr int kByDay = 700120, kInTheEvening = 700121;
constexpr int kDays[] = {0, 1, 3, 5}, kFrom = 19;  // open days of the first level; opening hour of the second
constexpr long kLasts = 2 * 3600;
constexpr int kEntries = 3;  // a day, for each level

bool isOpen(const RequestContext& context, int level) {
  if (level != kByDay) return nextEvening(context.now, kFrom, kLasts) <= context.now;
  return std::ranges::count(kDays, context.date().tm_wday) > 0;
}

int entriesLeft(RequestContext& context, int level) {
  return kEntries - getIntValueFromJson(context.today("entries")[std::to_string(level)], 0);
}

Json::Value entriesInto(RequestContext& context, int level) {
  Json::Value levels;
  Json::Value& entry = levels[std::to_string(level)];
  entry["remaintimes"] = entriesLeft(context, level) + hasPaidFor(context, level);
  entry["lvrequired"] = rowOf("sublevel", level)["required_role_level"];
  entry["desc"] = "(每日5点重置)";
  return levels;
}

/// Returns today's egg, or an empty list if the player has broken it.
Json::Value eggOf(const RequestContext& context) {
  constexpr const char* kEgg =
      R"({"eggpos": 200, "rewards": [{"rewardid": 503021, "rewarditem": {"A2": 503021, "A4": 1}}],
      "triggers": [{"triggertype": 0, "organid": 1010005, "xrange": [0.55, 0.8]},
                   {"triggertype": 1, "organid": 1010003, "enemyid": 498, "xrange": [0.3, 0.7]}]})";
  const Json::Value today = context.day();
  for (const Json::Value& broken : context.role["savedata"]["eggdata"][std::to_string(kByDay)])
    if (broken == today) return Json::arrayValue;
  Json::Value eggs;
  eggs[0] = *parseJson(kEgg);
  eggs[0]["eggid"] = today;
  return eggs;
}

/// Lets the player into a level of the pool if it is open. `./play --level` uses kAnew, which works at any hour.
void enterPool(RequestContext& context) {
  constexpr int kAnew = 2;
  const int level = context.number("levelid");
  const bool isIn = hasPaidFor(context, level), isLate = context.number("mode") != kAnew && !isOpen(context, level);
  if (!isIn && (isLate || entriesLeft(context, level) <= 0)) {
    context.reply["errorMsg"] = isLate ? "暂未开放" : "挑战次数已用完";
    context.reply["timelimitlevel"] = openingTimes(context);
    return;
  }
  if (!isIn) {
    context.today("entries")[std::to_string(level)] = kEntries - entriesLeft(context, level) + 1;
    entryInto(context, level)["paid"] = true;
  }
  context.reply["levelremaintimes"][std::to_string(level)] = entriesLeft(context, level);
  if (level == kByDay) context.reply["lveastereggs"][std::to_string(level)] = eggOf(context);
}

constexpr const char* kLetIn = R"({"state": 0, "record": 1})";
const Actions pool = {{"levelenter 700120", kLetIn, withHired<enterPool>},
                      {"levelenter 700121", kLetIn, withHired<enterPool>}};

}  // namespace

Json::Value openingTimes(RequestContext& context) {
  Json::Value times;
  for (const int day : kDays) times[0]["days"].append(day);
  times[0]["timestr"] = "周日、周一、周三、周五";
  times[0]["levels"] = entriesInto(context, kByDay);
  const Json::Int64 evening = nextEvening(context.now, kFrom, kLasts);
  times[1]["start"] = evening, times[1]["end"] = evening + kLasts;
  times[1]["timestr"] = "每晚19:00至21:00";
  times[1]["levels"] = entriesInto(context, kInTheEvening);
  return times;
}

}  // namespace server
