#include "server/missions.h"

#include <algorithm>
#include <map>

#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "server/road.h"
#include "server/tables.h"
#include "server/wins.h"

// Missions: each day some where he has fought lately, a boss every half hour, one for an hour, and the stories out of
// the game's own table. A claim counts for a day, a story's for ever.

namespace server {
namespace {

/// For their guild. Only its members ever hear of these.
constexpr const char* kGuildDaily = R"([{"tid": 841, "title": "仙盟巡山", "target": [301, 6], "aura": [10, 10],
  "description": "山下的妖怪惊扰了仙盟的药田，去把它们赶走。", "rewards": [{"A2": 503063, "A4": 40}]}])";
constexpr const char* kGuildLimited = R"([{"tid": 842, "title": "护盟急令", "levelid": 700001, "target": [498, 1],
  "description": "有只赤甲蛙兵混进了谷口，像是来探路的。别让它回去报信！", "rewards": [{"A2": 503063, "A4": 40}], "aura": 15}])";
constexpr int kFirstStory = 905001, kFirstStar = 20, kPriceAtOnce = 50, kMostStars = 5;
constexpr long kNextBoss = 1800;

enum State : int { toAccept = 1, accepted = 2, claimed = 4, locked = 6 };

/// What he has done with a mission: {"stars", "claimed", "accepted"}. But for stories it begins anew each day.
Json::Value& noteOf(const Visit& visit, int id) {
  Json::Value& note = visit.role["missions"][std::to_string(id)];
  return id < kFirstStory ? visit.today(note) : note;
}
int starsOf(const Visit& visit, int id) { return getIntValueFromJson(noteOf(visit, id)["stars"], 1); }

/// Each star doubles the reward, and the price of the next star.
Json::Value withStars(const Visit& visit, Json::Value mission) {
  const int stars = starsOf(visit, mission["tid"].asInt()), times = 1 << (stars - 1);
  for (Json::Value& thing : mission["rewards"]) thing["A4"] = thing["A4"].asInt() * times;
  if (mission["aura"].isArray())
    for (Json::Value& aura : mission["aura"]) aura = aura.asInt() * times;
  else
    mission["aura"] = mission["aura"].asInt() * times;
  mission["starlv"] = stars;
  mission["upgradeprice"] = kFirstStar * times;
  return mission;
}

bool isClaimed(const Visit& visit, int id) { return noteOf(visit, id)["claimed"].asBool(); }

/// Three of the levels that he has won last, the same for a whole day. Who has won none is sent into the first.
Json::Value placesOfToday(const Visit& visit) {
  constexpr int kFirst = 700001, kPlaces = 3;
  Json::Value& places = visit.today("missionplaces")["levels"];
  if (!places.empty()) return places;
  std::vector<int> road = wonOnRoad(visit);
  if (road.empty()) road.push_back(kFirst);
  const auto lately = std::min<size_t>(road.size(), kPlaces);
  for (size_t i = 0; i < kPlaces; ++i)
    places.append(road[road.size() - 1 - (static_cast<size_t>(visit.day()) + i) % lately]);
  return places;
}

struct Foes {
  int most = 0, boss = 0;  ///< kinds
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

/// Each in another place: many of a kind, some of another, and a boss.
Json::Value missionsOfToday(const Visit& visit) {
  const Json::Value places = placesOfToday(visit);
  const int hero = levelOf(visit), aura = convertWins(.1, ID_REWARD_AURA_, hero);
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
                     things({{503102, 1 + hero / 20}})));
  all.append(mission(2, "首领的脑袋", "的妖怪有个首领。擒贼先擒王！", foesIn(in(2)).boss, 1,
                     things({{chooseStone(hero), 3}})));
  return all;
}

/// One of those whom he has beaten last, or of the first place.
Json::Value bossOfNow(const Visit& visit) {
  constexpr size_t kBosses = 3;
  Json::Value one = *parseJson(R"({"tid": 820, "title": "", "countdown": 1800, "rewards": [{"A2": 503104, "A4": 1}]})");
  const int hero = levelOf(visit);
  std::vector<int> road = wonOnRoad(visit);
  if (road.size() < kBosses) road = {700001, 700004, 700005};
  for (auto level = road.end() - kBosses; level != road.end(); ++level)
    one["set"].append(foesIn(rowOf("sublevel", *level)).boss);
  for (const double wins : {.1, .2}) one["aura"].append(convertWins(wins, ID_REWARD_AURA_, hero));
  return one;
}

/// A stranger, as strong as he is himself.
Json::Value limitedOfNow(const Visit& visit) {
  Json::Value all = *parseJson(R"([{"tid": 830, "title": "不速之客", "target": [498, 1]}])");
  const int level = placesOfToday(visit)[0].asInt(), hero = levelOf(visit);
  all[0]["levelid"] = level;
  all[0]["description"] =
      getStringValueFromJson(rowOf("sublevel", level)["name"]) + "来了一个陌生的妖怪，趁它还没走远，快去拦住它！";
  all[0]["rewards"] = things({{ID_REWARD_SPIRIT_, convertWins(.3, ID_REWARD_SPIRIT_, hero)}});
  all[0]["aura"] = convertWins(.1, ID_REWARD_AURA_, hero);
  return all;
}

Json::Value dailyOnes(const Visit& visit, Json::Value list) {
  for (Json::Value& one : list) {
    one = withStars(visit, one);
    one["state"] = isClaimed(visit, one["tid"].asInt()) ? claimed : toAccept;
  }
  return list;
}

/// Gone for half an hour after the last one.
Json::Value boss(const Visit& visit) {
  Json::Value one = withStars(visit, bossOfNow(visit));
  const long last = getLongValueFromJson(noteOf(visit, one["tid"].asInt())["last"], 0);
  one["state"] = visit.now < last + kNextBoss ? claimed : toAccept;
  one["refreshtime"] = Json::Int64(last);
  return one;
}

Json::Value limitedOnes(const Visit& visit, Json::Value list) {
  constexpr long kBegan = 600, kHour = 3600;
  for (Json::Value& one : list) {
    const int id = one["tid"].asInt();
    one = withStars(visit, one);
    one["state"] = isClaimed(visit, id) ? claimed : noteOf(visit, id)["accepted"].asBool() ? accepted : toAccept;
    const Json::Value& seen = noteOf(visit, id)["seen"];
    const long began = seen.isNull() ? visit.now : timeIn(seen);
    one["starttime"] = Json::Int64(began - kBegan), one["endtime"] = Json::Int64(began + kHour);
  }
  return list;
}

/// An hour, from when he first sees them that day.
Json::Value showLimitedOnes(const Visit& visit, const Json::Value& list) {
  for (const Json::Value& one : list)
    if (Json::Value& seen = noteOf(visit, one["tid"].asInt())["seen"]; seen.isNull()) seen = Json::Int64(visit.now);
  return limitedOnes(visit, list);
}

/// Where a story wants him to win, whenever that was; 0 where it wants something else.
int goalOf(const Json::Value& story) {
  constexpr int kWin = 2;
  const Json::Value& what = story["mission_info"][0];
  return what["content_type"] == kWin && number(what["mission_value"]) == 0 ? number(what["mission_target"]) : 0;
}

/// They lead along the road; what he has been given something for comes last. His phone says how far he is, and which
/// of them he was ready for.
Json::Value stories(const Visit& visit) {
  Json::Value list(Json::arrayValue), done;
  const Json::Value saved = visit.role["savedata"]["mire"]["storytask"];
  const std::vector<int> won = wonOnRoad(visit);
  int hero = 1;  // of the last one's level
  for (int id = kFirstStory; !rowOf("mission", id).isNull(); ++id) {
    const int goal = goalOf(rowOf("mission", id));
    const Json::Value& level = rowOf("sublevel", goal);
    if (goal) hero = number(level["required_role_level"]);
    Json::Value one;
    one["tid"] = id, one["aura"] = convertWins(.1, ID_REWARD_AURA_, hero);
    one["rewards"] = things({{ID_REWARD_SPIRIT_, convertWins(.7, ID_REWARD_SPIRIT_, hero)}});
    one = withStars(visit, one);
    const auto known = std::ranges::find_if(saved, [&](const auto& mission) { return mission["tid"] == id; });
    one["state"] = isClaimed(visit, id) ? claimed : known == saved.end() ? locked : accepted;
    if (known != saved.end()) one["targetprogress"] = (*known)["targetprogress"];
    if (std::ranges::find(won, goal) != won.end()) {
      Json::Value& progress = (one["targetprogress"] = Json::arrayValue).append({});
      progress["mission_content_type"] = 2, progress["mission_target_id"] = goal, progress["mission_progress"] = 1;
    }
    one["requirement"]["level"] = hero;
    if (const int before = number(level["requirelv"])) one["requirement"]["complete_levels"].append(before);
    if (id > kFirstStory) {
      Json::Value& before = one["requirement"]["complete_tids"].append({});
      before["tid"] = id - 1, before["is_complete"] = isClaimed(visit, id - 1) ? 1 : 0;
    }
    (one["state"] == claimed ? done : list).append(one);
  }
  for (const Json::Value& one : done) list.append(one);
  return list;
}

void list(Visit& visit) {
  visit.reply["dailytask"] = dailyOnes(visit, missionsOfToday(visit));
  visit.reply["boss"] = boss(visit);
  visit.reply["timelimit"] = showLimitedOnes(visit, limitedOfNow(visit));
  visit.reply["storytask"] = stories(visit);
}

/// The higher its house, the more they bring.
Json::Value forGuild(const Visit& visit, const char* missions) {
  Json::Value all = *parseJson(missions);
  for (Json::Value& one : all)
    for (Json::Value& thing : one["rewards"]) thing["A4"] = thing["A4"].asInt() * (1 + levelOfMissionsHouse(visit)) / 2;
  return all;
}

Json::Value find(const Visit& visit, int id) {
  for (const Json::Value& all :
       {dailyOnes(visit, missionsOfToday(visit)), dailyOnes(visit, forGuild(visit, kGuildDaily)),
        limitedOnes(visit, limitedOfNow(visit)), limitedOnes(visit, forGuild(visit, kGuildLimited)), stories(visit)})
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

/// Some payments give two stars.
void addStars(Visit& visit) {
  const int id = visit.number("eid"), before = starsOf(visit, id);
  if (find(visit, id).isNull() || before >= kMostStars) return visit.refuse(refused, "无法升级该任务");
  if (!visit.pay(find(visit, id)["upgradeprice"].asInt())) return;
  const bool isLucky = before % 2 == 0;
  noteOf(visit, id)["stars"] = std::min(before + (isLucky ? 2 : 1), kMostStars);
  const Json::Value mission = find(visit, id);
  for (const char* key : {"starlv", "rewards", "upgradeprice", "aura"}) visit.reply[key] = mission[key];
  visit.reply["point"] = visit.role["point"];
}

void give(Visit& visit, int price) {
  const int id = visit.number("eid");
  const Json::Value mission = find(visit, id);
  if (mission.isNull() || (mission["state"] == claimed && !visit.isLate())) return visit.refuse(refused, "奖励已领取");
  if (!visit.pay(price)) return;
  if (!visit.isLate()) noteOf(visit, id)["claimed"] = true;
  visit.give("rewards", mission["rewards"]);
  const Json::Value& aura = mission["aura"];  // a bounty's lies between two figures
  visit.reply["aura"] =
      aura.isArray() ? number(aura[0]) + number(visit.day()) * 7 % (number(aura[1]) - number(aura[0]) + 1) : aura;
  visit.reply["point"] = visit.role["point"];
}

/// "op" 1: the player would rather have another one. A bounty of a day that is over gives its reward and leaves today's
/// alone.
void giveForBoss(Visit& visit, int price) {
  constexpr int kAlready = 1003;
  const int id = visit.number("eid");
  const bool passes = visit.number("op") == 1;
  if (boss(visit)["state"] == claimed && !visit.isLate()) return visit.refuse(Code(kAlready), "悬赏奖励已领取");
  if (!passes) give(visit, price);
  if (visit.reply["code"] != agreed || visit.isLate()) return;
  Json::Value& note = noteOf(visit, id);
  note.removeMember("claimed");
  if (!passes) note.removeMember("stars");  // else he has had nothing for them yet
  note["last"] = Json::Int64(visit.now);
  const Json::Value next = boss(visit);
  visit.reply["refreshtime"] = next["refreshtime"], visit.reply["countdown"] = next["countdown"];
  visit.reply["starlv"] = next["starlv"], visit.reply["aurareset"] = next["aura"];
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
  all["dailytask"] = dailyOnes(visit, forGuild(visit, kGuildDaily));
  all["timetask"] = showLimitedOnes(visit, forGuild(visit, kGuildLimited));
  return all;
}

void claimMission(Visit& visit, int price) { give(visit, price); }

}  // namespace server
