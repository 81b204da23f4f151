#include "Classes/lib/json.h"
#include "server/action.h"
#include "server/people.h"

// The wheel in the ghost town: three of those who live here, then a demon. All day they are the same.

namespace server {
namespace {

constexpr const char* kLevel = "700114";
constexpr int kEntries = 3;  // a day

Json::Value alone(Json::Value boss) {
  Json::Value wave = Json::arrayValue;
  wave.append(std::move(boss));
  return wave;
}

Json::Value rivals(Visit& visit, long day) {
  constexpr int kRivals = 3, kDemon = 321, kHarder = 5;
  const Json::Value& all = people();
  const int level = getIntValueFromJson(visit.role["savedata"]["role"]["rolelv"], 1);
  Json::ArrayIndex first = 0;  // the strongest that he can beat; they are in order
  while (first + kRivals < all.size() && sayOf(all[first], "rolelv").asInt() > level + kHarder) ++first;
  Json::Value waves = Json::arrayValue;
  for (int i = 0; i < kRivals; ++i) {
    const Json::Value& person = all[(first + static_cast<Json::ArrayIndex>((day + i) % kRivals)) % all.size()];
    Json::Value rival = sayOf(person, "rival");
    rival["enemyid"] = person["roleid"];
    waves.append(alone(rival));
  }
  Json::Value demon;
  demon["enemyid"] = kDemon, demon["enemylv"] = level;
  waves.append(alone(demon));
  return alone(waves);
}

void enterWheel(Visit& visit) {
  const Json::Value left = visit.spotLeftIn(kLevel);
  Json::Value& wheel = visit.today("wheel");
  if (left && getIntValueFromJson(left["gentime"], 0) == wheel["day"].asInt()) {
    visit.reply["spotdata"] = left;
    return;
  }
  const int entries = getIntValueFromJson(wheel["entries"], 0);
  if (entries >= kEntries) return visit.refuse(refused, "今天的挑战次数已用完");
  wheel["entries"] = entries + 1;
  Json::Value& spot = visit.reply["spotdata"];
  spot["sublevelid"] = visit.number("levelid");
  spot["gentime"] = wheel["day"];
  spot["bosslist"] = rivals(visit, wheel["day"].asInt64());
}

/// How far he has come counts for tomorrow's ranks: the best of the day.
void leaveWheel(Visit& visit) {
  visit.actAsUsual();
  const auto progress = [](const Json::Value& run) {
    return getIntValueFromJson(run["round"], 0) - getFloatValueFromJson(run["bosshp"], 1);
  };
  visit.wonToday();  // his day may have just begun
  Json::Value& best = visit.world.shared("wheel")[visit.role["day"].asString()][visit.role["rid"].asString()];
  if (best && progress(best) >= progress(visit.request)) return;
  for (const char* key : {"round", "bosshp"}) best[key] = visit.request[key];
  best["rolename"] = visit.role["rolename"];
}

const Actions wheel = {{"levelenter 700114", R"({"state": 0, "record": 1})", enterWheel},
                       {"lvvictory 700114", R"({"discardcost": 40})", leaveWheel}};

}  // namespace
}  // namespace server
