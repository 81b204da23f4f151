#include "server/missions.h"

#include <algorithm>

#include "Classes/lib/json.h"
#include "server/action.h"
#include "server/tables.h"

// Missions: each day the same ones, a boss every half hour, one for an hour in the first level, and the stories out of
// the game's own table. A claim counts for a day, a story's for ever.

namespace server {
namespace {

constexpr const char* kDaily = R"([
  {"tid": 801, "title": "清理谷口", "description": "谷口的妖怪又多了，请上仙出手。", "target": [301, 5],
   "rewards": [{"A2": 503031, "A4": 200}], "aura": [10, 10]},
  {"tid": 802, "title": "护送花农", "description": "花农要下山赶集，路上不太平。", "target": [302, 4, 303, 1],
   "rewards": [{"A2": 503101, "A4": 1}, {"A2": 502000, "A4": 2}], "aura": [10, 10]},
  {"tid": 803, "title": "首领的脑袋", "description": "擒贼先擒王。", "target": [310, 1],
   "rewards": [{"A2": 502122, "A4": 1}], "aura": [20, 20]}])";
constexpr const char* kBoss = R"({"tid": 820, "title": "", "set": [310, 313, 318], "countdown": 1800,
  "rewards": [{"A2": 503104, "A4": 1}], "aura": [30, 60]})";
constexpr const char* kLimited = R"([{"tid": 830, "title": "不速之客", "levelid": 700001, "target": [498, 1],
  "description": "谷口来了一个陌生的妖怪，趁它还没走远！", "rewards": [{"A2": 503103, "A4": 1}], "aura": 15}])";
/// For their guild. Only its members ever hear of these.
constexpr const char* kGuildDaily = R"([{"tid": 841, "title": "仙盟巡山", "target": [301, 6], "aura": [10, 10],
  "description": "山下的妖怪惊扰了仙盟的药田，去把它们赶走。", "rewards": [{"A2": 503063, "A4": 40}]}])";
constexpr const char* kGuildLimited = R"([{"tid": 842, "title": "护盟急令", "levelid": 700001, "target": [498, 1],
  "description": "有人看见盟中叛徒在谷口徘徊，莫让他走脱！", "rewards": [{"A2": 503063, "A4": 40}], "aura": 15}])";
constexpr int kFirstStory = 905001, kLastStory = 905008, kPriceOfAStar = 20, kPriceAtOnce = 50, kMostStars = 5;
constexpr long kNextBoss = 1800;

enum State : int { toAccept = 1, accepted = 2, claimed = 4, locked = 6 };

/// What he has done with a mission: {"stars", "claimed", "accepted"}. But for stories it begins anew each day.
Json::Value& noteOf(const Visit& visit, int id) {
  Json::Value& note = visit.role["missions"][std::to_string(id)];
  return id < kFirstStory ? visit.today(note) : note;
}
int starsOf(const Visit& visit, int id) { return getIntValueFromJson(noteOf(visit, id)["stars"], 1); }

/// With each star he gets twice as much.
Json::Value withStars(const Visit& visit, Json::Value mission) {
  const int stars = starsOf(visit, mission["tid"].asInt()), times = 1 << (stars - 1);
  for (Json::Value& thing : mission["rewards"]) thing["A4"] = thing["A4"].asInt() * times;
  if (mission["aura"].isArray())
    for (Json::Value& aura : mission["aura"]) aura = aura.asInt() * times;
  else
    mission["aura"] = mission["aura"].asInt() * times;
  mission["starlv"] = stars;
  mission["upgradeprice"] = kPriceOfAStar * stars;
  return mission;
}

bool isClaimed(const Visit& visit, int id) { return noteOf(visit, id)["claimed"].asBool(); }

Json::Value dailyOnes(const Visit& visit, const char* missions = kDaily) {
  Json::Value list = *parseJson(missions);
  for (Json::Value& one : list) {
    one = withStars(visit, one);
    one["state"] = isClaimed(visit, one["tid"].asInt()) ? claimed : toAccept;
  }
  return list;
}

/// Gone for half an hour after the last one.
Json::Value boss(const Visit& visit) {
  Json::Value one = withStars(visit, *parseJson(kBoss));
  const long last = getLongValueFromJson(noteOf(visit, one["tid"].asInt())["last"], 0);
  one["state"] = visit.now < last + kNextBoss ? claimed : toAccept;
  one["refreshtime"] = Json::Int64(last);
  return one;
}

Json::Value limitedOnes(const Visit& visit, const char* missions = kLimited) {
  constexpr long kBegan = 600, kHour = 3600;
  Json::Value list = *parseJson(missions);
  for (Json::Value& one : list) {
    const int id = one["tid"].asInt();
    one = withStars(visit, one);
    one["state"] = isClaimed(visit, id) ? claimed : noteOf(visit, id)["accepted"].asBool() ? accepted : toAccept;
    one["starttime"] = Json::Int64(visit.now - kBegan), one["endtime"] = Json::Int64(visit.now + kHour);
  }
  return list;
}

/// His phone says how far he is, and which of them he was ready for.
Json::Value stories(const Visit& visit) {
  Json::Value list(Json::arrayValue);
  const Json::Value saved = visit.role["savedata"]["mire"]["storytask"];
  for (int id = kFirstStory; id <= kLastStory; ++id) {
    if (rowOf("mission", id).isNull()) continue;
    const int number = id - kFirstStory;
    Json::Value one;
    one["tid"] = id, one["aura"] = 20 * (number + 1);
    one["rewards"][0]["A2"] = 503031, one["rewards"][0]["A4"] = 300 * (number + 1);
    one = withStars(visit, one);
    const auto known = std::ranges::find_if(saved, [&](const auto& mission) { return mission["tid"] == id; });
    one["state"] = isClaimed(visit, id) ? claimed : known == saved.end() ? locked : accepted;
    if (known != saved.end()) one["targetprogress"] = (*known)["targetprogress"];
    one["requirement"]["level"] = 1 + 3 * number;
    if (number > 1) one["requirement"]["complete_levels"].append(700001);
    if (number > 0) {
      Json::Value& before = one["requirement"]["complete_tids"].append({});
      before["tid"] = id - 1, before["is_complete"] = isClaimed(visit, id - 1) ? 1 : 0;
    }
    list.append(one);
  }
  return list;
}

void list(Visit& visit) {
  visit.reply["dailytask"] = dailyOnes(visit);
  visit.reply["boss"] = boss(visit);
  visit.reply["timelimit"] = limitedOnes(visit);
  visit.reply["storytask"] = stories(visit);
}

Json::Value find(const Visit& visit, int id) {
  for (const Json::Value& all : {dailyOnes(visit), dailyOnes(visit, kGuildDaily), limitedOnes(visit),
                                 limitedOnes(visit, kGuildLimited), stories(visit)})
    for (const Json::Value& one : all)
      if (one["tid"] == id) return one;
  const Json::Value wanted = boss(visit);
  return wanted["tid"] == id ? wanted : Json::Value();
}

void accept(Visit& visit) {
  const int id = visit.number("eid");
  if (find(visit, id).isNull()) return visit.refuse(refused, "没有该任务");
  noteOf(visit, id)["accepted"] = true;
  visit.reply["task"] = find(visit, id);
}

/// Now and then three for the price of one.
void addStars(Visit& visit) {
  const int id = visit.number("eid"), before = starsOf(visit, id);
  if (find(visit, id).isNull() || before >= kMostStars) return visit.refuse(refused, "无法升级该任务");
  if (!visit.pay(kPriceOfAStar * before)) return;
  const bool isLucky = before % 2 == 0;
  noteOf(visit, id)["stars"] = std::min(before + (isLucky ? 3 : 1), kMostStars);
  const Json::Value mission = find(visit, id);
  for (const char* key : {"starlv", "rewards", "upgradeprice", "aura"}) visit.reply[key] = mission[key];
  visit.reply["point"] = visit.role["point"];
}

void give(Visit& visit, int price) {
  const int id = visit.number("eid");
  const Json::Value mission = find(visit, id);
  if (mission.isNull() || mission["state"] == claimed) return visit.refuse(refused, "奖励已领取");
  if (!visit.pay(price)) return;
  noteOf(visit, id)["claimed"] = true;
  visit.reply["rewards"] = mission["rewards"];
  visit.reply["aura"] = mission["aura"].isArray() ? mission["aura"][0] : mission["aura"];
  visit.reply["point"] = visit.role["point"];
}

/// "op" 1: he would rather have another one.
void giveForBoss(Visit& visit, int price) {
  constexpr int kAlready = 1003;
  const int id = visit.number("eid");
  if (boss(visit)["state"] == claimed) return visit.refuse(Code(kAlready), "悬赏奖励已领取");
  const bool passes = visit.number("op") == 1;
  if (!passes) give(visit, price);
  if (visit.reply["code"] != agreed) return;
  Json::Value& note = noteOf(visit, id);
  note.removeMember("claimed");
  if (!passes) note.removeMember("stars");  // else he has had nothing for them yet
  note["last"] = Json::Int64(visit.now);
  const Json::Value next = boss(visit);
  visit.reply["refreshtime"] = next["refreshtime"], visit.reply["countdown"] = next["countdown"];
  visit.reply["starlv"] = next["starlv"], visit.reply["aurareset"] = next["aura"][0];
}

template <auto give, int price>
void sell(Visit& visit) {
  give(visit, price);
}

const Actions missions = {{"tasklist", "{}", list},
                          {"taskaccept", "{}", accept},
                          {"taskupgrade2", "{}", addStars},
                          {"receivereward 18", "{}", sell<give, 0>},
                          {"receivereward 21", "{}", sell<give, kPriceAtOnce>},
                          {"receivereward 19", "{}", sell<giveForBoss, 0>},
                          {"receivereward 22", "{}", sell<giveForBoss, kPriceAtOnce>},
                          {"receivereward 33", "{}", sell<give, 0>},
                          {"receivereward 34", "{}", sell<give, kPriceAtOnce>},
                          {"receivereward 44", "{}", sell<give, 0>},
                          {"gtaskaccept", "{}", accept}};
const Greeting greeting([](Visit& visit) { visit.reply["mire"]["storytask"] = stories(visit); });

}  // namespace

Json::Value guildMissions(Visit& visit) {
  Json::Value all;
  all["dailytask"] = dailyOnes(visit, kGuildDaily), all["timetask"] = limitedOnes(visit, kGuildLimited);
  return all;
}

void claimMission(Visit& visit, int price) { give(visit, price); }

}  // namespace server
