#include <algorithm>

#include "Classes/lib/attributes.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "Classes/lib/outfit_ids.h"
#include "server/action.h"
#include "server/hired.h"
#include "server/letters.h"
#include "server/people.h"
#include "server/prices.h"
#include "server/tables.h"

// The endless tower. To start at the bottom is free until the hero has fallen. Then it costs points until the next day.
// To start further up always costs something.

namespace server {
namespace {

constexpr const char *kTower = "700097", *kHall = "700098";

constexpr int kRanked = 10;

/// Returns how many floors a built-in character climbs. It depends on its level.
int floorsOf(const Json::Value& person) {
  constexpr int kLevelsForFloor = 3;
  return profileValue(person, "rolelv").asInt() / kLevelsForFloor;
}

/// Returns a weapon and an armour of the first degree: the best ones that the hero can wear. Plain gear has no degrees.
/// So a hero of a low level gets pieces that it can only wear later.
Json::Value prizeFor(const Json::Value& role) {
  const int hero = getIntValueFromJson(role["roleid"], 1);
  const int level = getIntValueFromJson(role["savedata"]["role"]["rolelv"], 1);
  Json::Value prize(Json::arrayValue);
  for (const int which : {OutfitIds::weapon(hero), OutfitIds::armour(hero)}) {
    Json::Value& piece = prize.append({});
    piece[DEGREE] = 1;
    for (int outfit = 0; outfit < OutfitIds::kOutfits; ++outfit) {
      const int id = OutfitIds::piece(outfit, which);
      const Json::Value& row = rowOf("equip", id);
      const bool fits = getIntValueFromJson(row["equip_require_level"], 1) <= level;
      if (row["degree_raisable"].asBool() && (fits || !piece.isMember(DATA_ID))) piece[DATA_ID] = id;
    }
  }
  return prize;
}

/// Sends the prize for last week's rank by mail, if the player was among the first ten.
void rewardWeek(RequestContext& context, int floors) {
  const auto isAhead = [floors](const Json::Value& person) { return floorsOf(person) >= floors; };
  const auto place = 1 + std::count_if(people().begin(), people().end(), isAhead);
  if (floors <= 0 || place > kRanked) return;
  const std::string words =
      "上周你手动挑战昆仑山" + std::to_string(floors) + "层，排名第" + std::to_string(place) + "，这是你的奖励。";
  sendLetter(context.role, words.c_str(), prizeFor(context.role));
}

/// Returns what the server stores about a role's runs:
///   "day": the day on which the hero has fallen
///   "from": the floor from which the last run counts. A new week only counts the floors that are beaten in it.
///   "week", "floors": this week's best run
Json::Value& runsOf(RequestContext& context) {
  Json::Value& runs = context.role["tower"];
  const Json::Value week = context.week();
  if (runs["week"] == week) return runs;
  rewardWeek(context, getIntValueFromJson(runs["floors"], 0));
  runs["floors"] = 0, runs["week"] = week;
  if (const Json::Value left = context.spotLeftIn(kTower))
    runs["from"] = number(left["flooridx"]) - number(left["floorsskipped"]);
  return runs;
}

Json::Value priceOf(int floor, bool again) {
  constexpr int kForSpirit = 40, kAgain = 30035, kForPoints = 30036, kWithSpirit = 30037;
  const bool high = floor > kForSpirit;
  const int jump = high || !again ? floor * kPrices.at(high ? kForPoints : kWithSpirit) : 0;
  return thing(high || again ? ID_POINT_ : ID_REWARD_SPIRIT_, jump + (again ? kPrices.at(kAgain) : 0));
}

void enterTower(RequestContext& context) {
  enum Mode { asksPrice = 1, goesOn = 4 };
  enum State { again = 1, hasPrice = 2, hasBeenReset = 8 };
  Json::Value& runs = runsOf(context);
  const int floor = std::max(1, context.number("levelnum")), mode = context.number("mode");
  const bool hasFallen = runs["day"] == context.day();
  const Json::Value left = context.spotLeftIn(kTower);
  if (left && (mode == goesOn || (mode == asksPrice && floor == 1))) {
    context.reply["spotdata"] = left;
    return;
  }
  if (mode == goesOn) {
    context.reply["state"] = hasBeenReset;
    return;
  }
  if (hasFallen || floor > 1) {
    const Json::Value price = priceOf(floor, hasFallen);
    if (mode == asksPrice) {
      context.reply["state"] = hasPrice | (hasFallen ? again : 0);
      context.reply["price"] = price;
      return;
    }
    if (jsonText(context.request["price"]) != jsonText(price))
      return context.refuse(pricesChanged, "价格已经变化，请重新进入");
    if (price["A2"] == ID_POINT_ && !context.pay(price["A4"].asInt())) return;
    context.reply["point"] = context.role["point"];
  }
  runs["from"] = floor;
}

void leaveTower(RequestContext& context) {
  enum Result { lost = 2 };
  context.runGeneralHandler();
  Json::Value& runs = runsOf(context);
  const int beaten = context.number("levelnum") - getIntValueFromJson(runs["from"], 1) - context.number("skipped");
  runs["floors"] = std::max(getIntValueFromJson(runs["floors"], 0), beaten);
  if (context.number("battleresult") != lost) return;
  runs["day"] = std::max(runs["day"], Json::Value(context.dayIn("entrytime")));  // the report may be a day late
}

/// Replies with the player's checkpoints, and with this week's first ten among the built-in characters and the player.
void tellOfTower(RequestContext& context) {
  Json::Value& known = context.reply["lvdata"] = Json::objectValue;
  for (const char* level : {kTower, kHall})
    if (const Json::Value& left = context.role["lvdata"][level]) known[level] = left;
  std::vector<std::pair<int, Json::Value>> climbers;
  for (const Json::Value& person : people()) climbers.emplace_back(floorsOf(person), person["rolename"]);
  const int own = getIntValueFromJson(runsOf(context)["floors"], 0);
  context.reply["my_endless_info"]["lv_num"] = own;
  if (own > 0) climbers.emplace_back(own, context.role["rolename"]);
  std::ranges::stable_sort(climbers, std::greater(), [](const auto& one) { return one.first; });
  climbers.resize(std::min<size_t>(climbers.size(), kRanked));
  for (const auto& [floors, name] : climbers) {
    Json::Value& rank = context.reply["level_endless_rank"].append({});
    rank["username"] = name, rank["lv_num"] = floors;
  }
}

const Greeting prize([](RequestContext& context) { runsOf(context); }, Greeting::sendsLetters);
const Actions tower = {{"levelenter 700097", R"({"state": 0, "record": 1})", withHired<enterTower>},
                       {"lvvictory 700097", R"({"discardcost": 40})", leaveTower},
                       {"leveldata 700097", "{}", tellOfTower}};

}  // namespace
}  // namespace server
