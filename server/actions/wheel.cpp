#include "server/wheel.h"

#include <algorithm>

#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "server/action.h"
#include "server/hired.h"
#include "server/letters.h"
#include "server/people.h"

// The wheel, a level of the ghost town: fights against three built-in characters, then a demon. The order of the
// characters changes each day.

namespace server {
namespace {

constexpr const char* kLevel = "700114";

Json::Value alone(Json::Value boss) {
  Json::Value wave = Json::arrayValue;
  wave.append(std::move(boss));
  return wave;
}

Json::Value rivals(RequestContext& context, long day) {
  constexpr int kRivals = 3, kDemon = 321;
  const Json::Value& all = people();
  const int level = getIntValueFromJson(context.role["savedata"]["role"]["rolelv"], 1);
  // The rivals have ten times their HP, and the hero isn't healed in between. So they have at most half the hero's
  // level, or are the weakest ones. The list is sorted by level.
  Json::ArrayIndex first = 0;
  while (first + kRivals < all.size() && 2 * profileValue(all[first], "rolelv").asInt() > level) ++first;
  Json::Value waves = Json::arrayValue;
  for (int i = 0; i < kRivals; ++i) {
    const Json::Value& person = all[(first + static_cast<Json::ArrayIndex>((day + i) % kRivals)) % all.size()];
    Json::Value rival = profileValue(person, "rival");
    rival["enemyid"] = person["roleid"];
    waves.append(alone(rival));
  }
  Json::Value demon;
  demon["enemyid"] = kDemon, demon["enemylv"] = level;
  waves.append(alone(demon));
  return alone(waves);
}

void enterWheel(RequestContext& context) {
  const Json::Value left = context.spotLeftIn(kLevel);
  Json::Value& wheel = context.today("wheel");
  if (left && getIntValueFromJson(left["gentime"], 0) == wheel["day"].asInt()) {
    context.reply["spotdata"] = left;
    return;
  }
  if (!letIn(context, wheel)) return;
  Json::Value& spot = context.reply["spotdata"];
  spot["sublevelid"] = context.number("levelid");
  spot["gentime"] = wheel["day"];
  spot["bosslist"] = rivals(context, wheel["day"].asInt64());
}

// --- Ranking of the wheel

float progressOf(const Json::Value& run) {
  return getIntValueFromJson(run["round"], 0) - getFloatValueFromJson(run["bosshp"], 1);
}

/// Stores the player's run for the ranking, if it is their best one of that day. The day on which the run began counts.
/// Once that day's reward has been sent, the next day counts.
void leaveWheel(RequestContext& context) {
  context.runGeneralHandler();
  const Json::Int64 day = std::max<Json::Int64>(context.dayIn("entrytime"), timeIn(context.role["ghostranked"]) + 1);
  Json::Value& best = context.world.shared("wheel")[std::to_string(day)][context.role["rid"].asString()];
  if (best && progressOf(best) >= progressOf(context.request)) return;
  for (const char* key : {"round", "bosshp"}) best[key] = context.request[key];
  best["rolename"] = context.role["rolename"];
}

/// Returns a day's runs through the wheel, the best first. Built-in characters always take part, and never get far.
std::vector<Json::Value> runsOf(RequestContext& context, long day) {
  std::vector<Json::Value> runs;
  const Json::Value& played = context.world.shared("wheel")[std::to_string(day)];
  for (const std::string& rid : played.getMemberNames()) {
    runs.push_back(played[rid]);
    runs.back()["rid"] = std::atoi(rid.c_str());
  }
  for (const Json::Value& person : people()) {
    Json::Value& run = runs.emplace_back();
    const long luck = (person["rid"].asInt64() * 37 + day * 11) % 100;
    run["rid"] = person["rid"], run["rolename"] = person["rolename"];
    run["round"] = 1 + static_cast<int>(luck % 3), run["bosshp"] = static_cast<double>(luck) / 100;
  }
  std::ranges::stable_sort(runs, std::greater(), progressOf);
  for (size_t i = 0; i < runs.size(); ++i) {
    runs[i]["rank"] = static_cast<int>(i) + 1;
    runs[i]["bosshp"] = 100 * getFloatValueFromJson(runs[i]["bosshp"], 1);
  }
  return runs;
}

/// Returns the player's own run with its reward, or null if there was none.
Json::Value ownRun(RequestContext& context, const std::vector<Json::Value>& runs) {
  const auto own = std::ranges::find_if(runs, [&](const auto& run) { return run["rid"] == context.role["rid"]; });
  if (own == runs.end()) return {};
  const int rank = (*own)["rank"].asInt();
  Json::Value run = *own;
  run["reward"].append(thing(ID_GHOST_COIN_, rank == 1 ? 20 : rank <= 3 ? 12 : rank <= 10 ? 6 : 3));
  return run;
}

void rankPlayers(RequestContext& context) {
  constexpr size_t kListed = 10;
  const std::vector<Json::Value> runs = runsOf(context, context.day() - 1);
  context.reply["ranklist"] = Json::arrayValue;
  for (size_t i = 0; i < std::min(kListed, runs.size()); ++i) context.reply["ranklist"].append(runs[i]);
  if (const Json::Value own = ownRun(context, runs); own.isObject()) context.reply["myrank"] = own;
}

const Greeting prize(rewardEarlierRuns, Greeting::sendsLetters);
const Actions wheel = {{"levelenter 700114", R"({"state": 0, "record": 1})", withHired<enterWheel>},
                       {"lvvictory 700114", R"({"discardcost": 40})", leaveWheel},
                       {"ghosttownrank", "{}", rankPlayers}};

}  // namespace

void rewardEarlierRuns(RequestContext& context) {
  const long yesterday = context.day() - 1, last = timeIn(context.role["ghostranked"]);
  context.role["ghostranked"] = Json::Int64(yesterday);
  for (const std::string& played : context.world.shared("wheel").getMemberNames()) {
    const long day = std::atol(played.c_str());
    if (day <= last || day > yesterday) continue;
    const Json::Value own = ownRun(context, runsOf(context, day));
    if (!own.isObject()) continue;
    const std::string when = day == yesterday ? "昨日" : std::to_string(yesterday - day + 1) + "天前";
    sendLetter(context.role, (when + "你在生死轮中排名第" + own["rank"].asString() + "，这是你的奖励。").c_str(),
               own["reward"]);
  }
}

}  // namespace server
