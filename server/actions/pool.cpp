#include <algorithm>

#include "Classes/lib/json.h"
#include "server/entries.h"
#include "server/hired.h"
#include "server/opening_times.h"
#include "server/tables.h"

// The jade pool: thieves come there at certain times, and once a day something lies hidden in its first level.

namespace server {
namespace {

constexpr int kByDay = 700120, kInTheEvening = 700121;
constexpr int kDays[] = {0, 1, 3, 5}, kFrom = 19;  // o'clock
constexpr long kLasts = 2 * 3600;
constexpr int kEntries = 3;  // into each, a day

bool isOpen(const Visit& visit, int level) {
  if (level != kByDay) return nextEvening(visit.now, kFrom, kLasts) <= visit.now;
  return std::ranges::count(kDays, visit.date().tm_wday) > 0;
}

int entriesLeft(Visit& visit, int level) {
  return kEntries - getIntValueFromJson(visit.today("entries")[std::to_string(level)], 0);
}

Json::Value entriesInto(Visit& visit, int level) {
  Json::Value levels;
  Json::Value& entry = levels[std::to_string(level)];
  entry["remaintimes"] = entriesLeft(visit, level) + hasPaidFor(visit, level);
  entry["lvrequired"] = rowOf("sublevel", level)["required_role_level"];
  entry["desc"] = "(每日5点重置)";
  return levels;
}

/// Another one each day, until he has broken it.
Json::Value eggOf(const Visit& visit) {
  constexpr const char* kEgg =
      R"({"eggpos": 200, "rewards": [{"rewardid": 503021, "rewarditem": {"A2": 503021, "A4": 1}}],
      "triggers": [{"triggertype": 0, "organid": 1010005, "xrange": [0.55, 0.8]},
                   {"triggertype": 1, "organid": 1010003, "enemyid": 498, "xrange": [0.3, 0.7]}]})";
  const Json::Value today = visit.day();
  for (const Json::Value& broken : visit.role["savedata"]["eggdata"][std::to_string(kByDay)])
    if (broken == today) return Json::arrayValue;
  Json::Value eggs;
  eggs[0] = *parseJson(kEgg);
  eggs[0]["eggid"] = today;
  return eggs;
}

/// `./play --level` asks to begin anew, and is let in at any time.
void enterPool(Visit& visit) {
  constexpr int kAnew = 2;
  const int level = visit.number("levelid");
  const bool isIn = hasPaidFor(visit, level), isLate = visit.number("mode") != kAnew && !isOpen(visit, level);
  if (!isIn && (isLate || entriesLeft(visit, level) <= 0)) {
    visit.reply["errorMsg"] = isLate ? "暂未开放" : "挑战次数已用完";
    visit.reply["timelimitlevel"] = openingTimes(visit);
    return;
  }
  if (!isIn) {
    visit.today("entries")[std::to_string(level)] = kEntries - entriesLeft(visit, level) + 1;
    entryInto(visit, level)["paid"] = true;
  }
  visit.reply["levelremaintimes"][std::to_string(level)] = entriesLeft(visit, level);
  if (level == kByDay) visit.reply["lveastereggs"][std::to_string(level)] = eggOf(visit);
}

constexpr const char* kLetIn = R"({"state": 0, "record": 1})";
const Actions pool = {{"levelenter 700120", kLetIn, withHired<enterPool>},
                      {"levelenter 700121", kLetIn, withHired<enterPool>}};

}  // namespace

Json::Value openingTimes(Visit& visit) {
  Json::Value times;
  for (const int day : kDays) times[0]["days"].append(day);
  times[0]["timestr"] = "周日、周一、周三、周五";
  times[0]["levels"] = entriesInto(visit, kByDay);
  const Json::Int64 evening = nextEvening(visit.now, kFrom, kLasts);
  times[1]["start"] = evening, times[1]["end"] = evening + kLasts;
  times[1]["timestr"] = "每晚19:00至21:00";
  times[1]["levels"] = entriesInto(visit, kInTheEvening);
  return times;
}

}  // namespace server
