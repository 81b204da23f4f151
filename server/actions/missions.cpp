#include "server/missions.h"

#include <algorithm>
#include <map>
#include <utility>

#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "server/road.h"
#include "server/tables.h"
#include "server/wins.h"

// Missions: three a day in levels that the player has won lately, a bounty every half hour, a timed mission for an
// hour, and the stories from the game's own table. The rewards of daily and timed missions can be claimed once a day,
// that of a story only once.

namespace server {
namespace {

/// Missions for a guild. The game only shows them to its members.
constexpr const char* kGuildDaily = R"([{"tid": 841, "title": "仙盟巡山", "target": [301, 6],
  "description": "山下的妖怪惊扰了仙盟的药田，去把它们赶走。", "rewards": [{"A2": 503063, "A4": 40}]}])";
constexpr const char* kGuildLimited = R"([{"tid": 842, "title": "护盟急令", "levelid": 700001, "target": [498, 1],
  "description": "有只赤甲蛙兵混进了谷口，像是来探路的。别让它回去报信！", "rewards": [{"A2": 503063, "A4": 40}]}])";
constexpr int kFirstStory = 905001, kFirstStar = 20, kPriceAtOnce = 50, kMaxStars = 5;
constexpr long kNextBoss = 1800;

enum State : int { toAccept = 1, accepted = 2, claimed = 4, locked = 6 };

/// Returns whether the player claims a reward that was earned on an earlier day.
bool isLateClaim(const RequestContext& context) {
  return context.isLate() && context.text("action") == "receivereward";
}

/// Returns what the player has done with a mission: {"stars", "claimed", "accepted"}. Except for stories, it is cleared
/// each day. "before" then has the last day's record, by the day's number, for late claims.
Json::Value& noteOf(const RequestContext& context, int id) {
  Json::Value& note = context.role["missions"][std::to_string(id)];
  if (id >= kFirstStory) return note;
  if (const Json::Value day = note["day"]; !day.isNull() && day != context.day()) {
    Json::Value last = std::exchange(note, Json::objectValue);
    last.removeMember("before");
    note["before"][day.asString()] = last;
  }
  context.today(note);
  return isLateClaim(context) ? note["before"][std::to_string(context.claimedDay())] : note;
}
int starsOf(const RequestContext& context, int id) { return getIntValueFromJson(noteOf(context, id)["stars"], 1); }

/// Returns a mission with its stars. Each star doubles the reward, and the price of the next star.
Json::Value withStars(const RequestContext& context, Json::Value mission) {
  const int stars = starsOf(context, mission["tid"].asInt()), times = 1 << (stars - 1);
  for (Json::Value& thing : mission["rewards"]) thing["A4"] = thing["A4"].asInt() * times;
  if (mission["aura"].isArray())
    for (Json::Value& aura : mission["aura"]) aura = aura.asInt() * times;
  else
    mission["aura"] = mission["aura"].asInt() * times;
  mission["starlv"] = stars;
  mission["upgradeprice"] = kFirstStar * times;
  return mission;
}

bool isClaimed(const RequestContext& context, int id) { return noteOf(context, id)["claimed"].asBool(); }

/// Returns the levels for today's missions: three of those that the player has won last, or the first level.
Json::Value placesOfToday(const RequestContext& context) {
  constexpr int kFirst = 700001, kPlaces = 3;
  Json::Value& places = context.today("missionplaces")["levels"];
  if (!places.empty()) return places;
  std::vector<int> road = wonOnRoad(context);
  if (road.empty()) road.push_back(kFirst);
  const auto lately = std::min<size_t>(road.size(), kPlaces);
  for (size_t i = 0; i < kPlaces; ++i)
    places.append(road[road.size() - 1 - (static_cast<size_t>(context.day()) + i) % lately]);
  return places;
}

struct Foes {
  int most = 0, boss = 0;  ///< ids of enemies: the most frequent one, and the boss
};
Foes foesIn(const Json::Value& level) {
  Foes foes;
  std::map<int, int> counts;
  for (const Json::Value& section : level["sec"])
    for (const Json::Value& wave : section["wave"])
      for (const Json::Value& gang : wave) {
        const int kind = number(gang["id"]);
        if (gang["main"].asBool()) foes.boss = kind;
        if (kind && (counts[kind] += number(gang["num"])) > counts[foes.most]) foes.most = kind;
      }
  return foes;
}

/// Returns the three daily missions: two to beat a number of enemies, one to beat a boss.
Json::Value missionsOfToday(const RequestContext& context) {
  constexpr int kExploits = 60;  // from this level on, potions of experience are worth too little
  const Json::Value places = placesOfToday(context);
  const int hero = levelOf(context), aura = convertWins(.1, ID_REWARD_AURA_, hero);
  const auto in = [&](int i) -> const Json::Value& { return rowOf("sublevel", places[i].asInt()); };
  const auto nameOf = [&](int i) { return getStringValueFromJson(in(i)["name"]); };
  const auto mission = [&](int i, const std::string& title, const char* why, int kind, int count, Json::Value rewards) {
    Json::Value one;
    one["tid"] = 801 + i, one["title"] = title, one["description"] = nameOf(i) + why;
    one["target"].append(kind), one["target"].append(count);
    one["rewards"] = std::move(rewards);
    one["aura"].append(aura), one["aura"].append(aura);
    return one;
  };
  Json::Value all;
  all.append(mission(0, "清理" + nameOf(0), "的妖怪又多了，请上仙出手。", foesIn(in(0)).most, 5,
                     things({{ID_REWARD_SPIRIT_, convertWins(.7, ID_REWARD_SPIRIT_, hero)}})));
  all.append(mission(1, "护送采药人", "的路上不太平，采药人不敢独行。", foesIn(in(1)).most, 8,
                     hero < kExploits ? things({{503102, 1 + hero / 20}})
                                      : things({{ID_EXPLOITS_, convertWins(.6, ID_EXPLOITS_, hero)}})));
  all.append(mission(2, "首领的脑袋", "的妖怪有个首领。擒贼先擒王！", foesIn(in(2)).boss, 1,
                     things({{chooseStone(hero), 3}})));
  return all;
}

/// Returns the current bounty with the bosses of the player's last three levels, or of the first ones.
Json::Value bossOfNow(const RequestContext& context) {
  constexpr size_t kBosses = 3;
  Json::Value one = *parseJson(R"({"tid": 820, "title": "", "countdown": 1800, "rewards": [{"A2": 503104, "A4": 1}]})");
  const int hero = levelOf(context);
  std::vector<int> road = wonOnRoad(context);
  if (road.size() < kBosses) road = {700001, 700004, 700005};
  for (auto level = road.end() - kBosses; level != road.end(); ++level)
    one["set"].append(foesIn(rowOf("sublevel", *level)).boss);
  for (const double wins : {.1, .2}) one["aura"].append(convertWins(wins, ID_REWARD_AURA_, hero));
  return one;
}

/// Returns the timed mission: to beat a monster that doesn't belong to the level.
Json::Value limitedOfNow(const RequestContext& context) {
  constexpr int kStranger = 498, kOther = 301;  // the second one is for the level in which the first one lives
  Json::Value all = *parseJson(R"([{"tid": 830, "title": "不速之客"}])");
  const int level = placesOfToday(context)[0].asInt(), hero = levelOf(context);
  all[0]["levelid"] = level;
  all[0]["target"].append(foesIn(rowOf("sublevel", level)).most == kStranger ? kOther : kStranger);
  all[0]["target"].append(1);
  all[0]["description"] =
      getStringValueFromJson(rowOf("sublevel", level)["name"]) + "来了一个陌生的妖怪，趁它还没走远，快去拦住它！";
  all[0]["rewards"] = things({{ID_REWARD_SPIRIT_, convertWins(.3, ID_REWARD_SPIRIT_, hero)}});
  all[0]["aura"] = convertWins(.1, ID_REWARD_AURA_, hero);
  return all;
}

Json::Value dailyOnes(const RequestContext& context, Json::Value list) {
  for (Json::Value& one : list) {
    one = withStars(context, one);
    one["state"] = isClaimed(context, one["tid"].asInt()) ? claimed : toAccept;
  }
  return list;
}

/// Returns the bounty with its state. The next one comes half an hour after the player has claimed or skipped it.
Json::Value boss(const RequestContext& context) {
  Json::Value one = withStars(context, bossOfNow(context));
  const long last = getLongValueFromJson(noteOf(context, one["tid"].asInt())["last"], 0);
  one["state"] = context.now < last + kNextBoss ? claimed : toAccept;
  one["refreshtime"] = Json::Int64(last);
  return one;
}

Json::Value limitedOnes(const RequestContext& context, Json::Value list) {
  constexpr long kBegan = 600, kHour = 3600;
  for (Json::Value& one : list) {
    const int id = one["tid"].asInt();
    one = withStars(context, one);
    one["state"] = isClaimed(context, id) ? claimed : noteOf(context, id)["accepted"].asBool() ? accepted : toAccept;
    const Json::Value& seen = noteOf(context, id)["seen"];
    const long began = seen.isNull() ? context.now : timeIn(seen);
    one["starttime"] = Json::Int64(began - kBegan), one["endtime"] = Json::Int64(began + kHour);
  }
  return list;
}

/// Starts the hour of timed missions that the player sees for the first time today, and returns them.
Json::Value showLimitedOnes(const RequestContext& context, const Json::Value& list) {
  for (const Json::Value& one : list)
    if (Json::Value& seen = noteOf(context, one["tid"].asInt())["seen"]; seen.isNull()) seen = Json::Int64(context.now);
  return limitedOnes(context, list);
}

/// Returns the level that a story wants the player to win. An earlier victory counts, too. Returns 0 for other goals.
int goalOf(const Json::Value& story) {
  constexpr int kWin = 2;
  const Json::Value& what = story["mission_info"][0];
  return what["content_type"] == kWin && number(what["mission_value"]) == 0 ? number(what["mission_target"]) : 0;
}

/// Returns the stories, which follow the main path. Those with a claimed reward come last. The client's save has the
/// progress, and which stories are unlocked.
Json::Value stories(const RequestContext& context) {
  Json::Value list(Json::arrayValue), done;
  const Json::Value saved = context.role["savedata"]["mire"]["storytask"];
  const std::vector<int> won = wonOnRoad(context);
  int hero = 1;  // required level of the last story with such a goal
  for (int id = kFirstStory; !rowOf("mission", id).isNull(); ++id) {
    const int goal = goalOf(rowOf("mission", id));
    const Json::Value& level = rowOf("sublevel", goal);
    if (goal) hero = number(level["required_role_level"]);
    Json::Value one;
    one["tid"] = id, one["aura"] = convertWins(.1, ID_REWARD_AURA_, hero);
    one["rewards"] = things({{ID_REWARD_SPIRIT_, convertWins(.7, ID_REWARD_SPIRIT_, hero)}});
    one = withStars(context, one);
    const auto known = std::ranges::find_if(saved, [&](const auto& mission) { return mission["tid"] == id; });
    one["state"] = isClaimed(context, id) ? claimed : known == saved.end() ? locked : accepted;
    if (known != saved.end()) one["targetprogress"] = (*known)["targetprogress"];
    if (std::ranges::find(won, goal) != won.end()) {
      Json::Value& progress = (one["targetprogress"] = Json::arrayValue).append({});
      progress["mission_content_type"] = 2, progress["mission_target_id"] = goal, progress["mission_progress"] = 1;
    }
    one["requirement"]["level"] = hero;
    if (const int before = number(level["requirelv"])) one["requirement"]["complete_levels"].append(before);
    if (id > kFirstStory) {
      Json::Value& before = one["requirement"]["complete_tids"].append({});
      before["tid"] = id - 1, before["is_complete"] = isClaimed(context, id - 1) ? 1 : 0;
    }
    (one["state"] == claimed ? done : list).append(one);
  }
  for (const Json::Value& one : done) list.append(one);
  return list;
}

void list(RequestContext& context) {
  context.reply["dailytask"] = dailyOnes(context, missionsOfToday(context));
  context.reply["boss"] = boss(context);
  context.reply["timelimit"] = showLimitedOnes(context, limitedOfNow(context));
  context.reply["storytask"] = stories(context);
}

/// Returns missions for the player's guild. They give more if the guild's mission building has a higher level.
Json::Value forGuild(const RequestContext& context, const char* missions) {
  Json::Value all = *parseJson(missions);
  const int aura = convertWins(.1, ID_REWARD_AURA_, levelOf(context));
  for (Json::Value& one : all) {
    for (Json::Value& thing : one["rewards"])
      thing["A4"] = thing["A4"].asInt() * (1 + levelOfMissionsHouse(context)) / 2;
    if (one.isMember("levelid"))  // a limited mission
      one["aura"] = aura;
    else
      one["aura"].append(aura), one["aura"].append(aura);
  }
  return all;
}

Json::Value find(const RequestContext& context, int id) {
  for (const Json::Value& all :
       {dailyOnes(context, missionsOfToday(context)), dailyOnes(context, forGuild(context, kGuildDaily)),
        limitedOnes(context, limitedOfNow(context)), limitedOnes(context, forGuild(context, kGuildLimited)),
        stories(context)})
    for (const Json::Value& one : all)
      if (one["tid"] == id) return one;
  const Json::Value wanted = boss(context);
  return wanted["tid"] == id ? wanted : Json::Value();
}

void accept(RequestContext& context) {
  const int id = context.number("eid");
  if (find(context, id).isNull()) return context.refuse(refused, "没有该任务");
  noteOf(context, id)["accepted"] = true;
  context.reply["task"] = find(context, id);
}

/// Adds a star to a mission, or two if it has an even number of them. Five is the maximum.
void addStars(RequestContext& context) {
  const int id = context.number("eid"), before = starsOf(context, id);
  Json::Value mission = find(context, id);
  if (mission.isNull() || before >= kMaxStars) return context.refuse(refused, "无法升级该任务");
  if (!context.pay(mission["upgradeprice"].asInt())) return;
  const bool isLucky = before % 2 == 0;
  noteOf(context, id)["stars"] = std::min(before + (isLucky ? 2 : 1), kMaxStars);
  mission = find(context, id);
  for (const char* key : {"starlv", "rewards", "upgradeprice", "aura"}) context.reply[key] = mission[key];
  context.reply["point"] = context.role["point"];
}

void give(RequestContext& context, int price) {
  const int id = context.number("eid");
  const Json::Value mission = find(context, id);
  if (mission.isNull() || (isLateClaim(context) ? isClaimed(context, id) : mission["state"] == claimed))
    return context.refuse(refused, "奖励已领取");
  if (!context.pay(price)) return;
  noteOf(context, id)["claimed"] = true;
  context.give("rewards", mission["rewards"]);
  const Json::Value& aura = mission["aura"];  // may be a range: [least, most]
  context.reply["aura"] =
      aura.isArray() ? number(aura[0]) + number(context.day()) * 7 % (number(aura[1]) - number(aura[0]) + 1) : aura;
  context.reply["point"] = context.role["point"];
}

/// Gives the reward of the bounty, or skips it if the request's "op" is 1. A late claim for an earlier day gives its
/// reward, and doesn't end today's bounty.
void giveForBoss(RequestContext& context, int price) {
  constexpr int kAlready = 1003;
  const int id = context.number("eid");
  const bool passes = context.number("op") == 1;
  if (boss(context)["state"] == claimed && !context.isLate()) return context.refuse(Code(kAlready), "悬赏奖励已领取");
  if (!passes) give(context, price);
  if (context.reply["code"] != agreed || context.isLate()) return;
  Json::Value& note = noteOf(context, id);
  note.removeMember("claimed");
  if (!passes) note.removeMember("stars");  // the stars of a skipped bounty stay for the next one
  note["last"] = Json::Int64(context.now);
  const Json::Value next = boss(context);
  context.reply["refreshtime"] = next["refreshtime"], context.reply["countdown"] = next["countdown"];
  context.reply["starlv"] = next["starlv"], context.reply["aurareset"] = next["aura"];
}

template <auto give, int price>
void sell(RequestContext& context) {
  give(context, price);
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
const Greeting greeting([](RequestContext& context) { context.reply["mire"]["storytask"] = stories(context); });

}  // namespace

Json::Value guildMissions(RequestContext& context) {
  Json::Value all;
  all["dailytask"] = dailyOnes(context, forGuild(context, kGuildDaily));
  all["timetask"] = showLimitedOnes(context, forGuild(context, kGuildLimited));
  return all;
}

void claimMission(RequestContext& context, int price) { give(context, price); }

}  // namespace server
