#include <algorithm>
#include <ctime>

#include "Classes/lib/item_ids.h"
#include "server/actions/guild/guilds.h"
#include "server/letters.h"
#include "server/people.h"
#include "server/road.h"
#include "server/wins.h"

// Islands, for which guilds fight each Sunday at noon. How: recordings.cpp.

namespace server::guilds {
namespace {

constexpr struct Island {
  const char* name;
  int level, currency;
  int guilds[2];  // the first one has it in the beginning, the other one wants it; 0: nobody does
} kIslands[] = {
    {"蓬莱", 3, ID_REWARD_SPIRIT_, {2, 7}}, {"方丈", 2, ID_REWARD_AURA_, {3, 0}}, {"瀛洲", 1, ID_EXPLOITS_, {4, 6}}};
constexpr int kCount = static_cast<int>(std::size(kIslands));

constexpr const char* kRanks[] = {"president", "vicepresident", "participantor", "others"};

/// Returns what an island gives to a member with such a rank in `kRanks`, at the member's own level.
Json::Value rewardOf(int id, size_t rank, int hero) {
  constexpr double kWins[std::size(kRanks)] = {10, 7.5, 5, 2.5};
  return thing(kIslands[id - 1].currency, convertWins(kWins[rank], kIslands[id - 1].currency, hero));
}

// --- Who has it, and who wants it

const Json::Value& hostOf(const Visit& visit, const Json::Value& island) {
  return all(visit)[island["host"].asString()];
}
bool hasApplied(const Json::Value& island, const Json::Value& gid) {
  return std::ranges::find(island["applied"], gid) != island["applied"].end();
}

/// How much more prosperous it has become. One that no player leads wins as much each week.
int wonThisWeek(const Visit& visit, const Json::Value& guild) {
  constexpr int kWeeks = 20;
  const int prosperity = number(guild["prosperity"]);
  if (!visit.world.findRole(presidentOf(guild))) return prosperity / kWeeks;
  return std::max(0, prosperity - number(guild["prosperityBefore"]));
}

/// Who has won the most this week comes first; two of them may fight for it.
std::vector<const Json::Value*> challengersOf(const Visit& visit, int id, const Json::Value& island) {
  const auto& [first, second] = kIslands[id - 1].guilds;
  const int neighbour = island["host"] == first ? second : first;
  std::vector<const Json::Value*> challengers;
  for (const Json::Value* guild : byRank(visit))
    if ((*guild)["gid"] == neighbour || hasApplied(island, (*guild)["gid"])) challengers.push_back(guild);
  std::ranges::stable_sort(challengers, std::greater(), [&](auto* guild) { return wonThisWeek(visit, *guild); });
  return challengers;
}

// --- Sundays

/// Whoever has it then is rewarded, by what he is in his guild.
void reward(const Visit& visit, int id, const Json::Value& host, bool isNew) {
  const Json::Value squad = squadFor(visit, host, id);
  for (const std::string& rid : host["members"].getMemberNames()) {
    Json::Value* player = visit.world.findRole(Json::Value(std::stoi(rid)));
    if (!player) continue;
    const Json::Value& position = host["members"][rid]["position"];
    const bool hasFought = std::ranges::find(squad, (*player)["rid"]) != squad.end();
    const size_t rank = position == president ? 0 : position == vicePresident ? 1 : hasFought ? 2 : 3;
    Json::Value things;
    things.append(rewardOf(id, rank, number(sayOf(*player, "rolelv"))));
    sendLetter(*player, isNew ? "仙盟夺得了仙岛，这是您的奖励。" : "仙盟守住了仙岛，这是您的奖励。", things);
  }
}

void fightFor(const Visit& visit, int id, Json::Value& week) {
  constexpr size_t kMayFight = 2;
  Json::Value& island = week["islands"][id - 1];
  std::vector<const Json::Value*> challengers = challengersOf(visit, id, island);
  challengers.resize(std::min(challengers.size(), kMayFight));
  const Json::Value before = island["host"];
  island["battles"] = Json::arrayValue;
  for (const Json::Value* challenger : challengers) {
    Json::Value& battle = island["battles"].append(fight(visit, id, hostOf(visit, island), *challenger));
    battle["battleid"] = week["fought"] = number(week["fought"]) + 1;
    if (battle["iswin"] == 0) island["host"] = (*challenger)["gid"];
  }
  reward(visit, id, hostOf(visit, island), island["host"] != before);
}

// --- What is told of them

/// As this week's and last week's are shown; not how they went.
Json::Value listOf(const Json::Value& battles) {
  Json::Value told(Json::arrayValue);
  for (const Json::Value& battle : battles) {
    Json::Value& one = told.append(battle);
    one.removeMember("fights");
  }
  return told;
}

std::string hourOf(long time) {
  const time_t when = time;
  tm date{};
  char words[32];
  std::strftime(words, sizeof words, "今天 %H:%M", localtime_r(&when, &date));
  return words;
}

Json::Value describeIsland(const Visit& visit, int id) {
  const Json::Value* guild = own(visit);
  const Json::Value &week = islands(visit), &island = week["islands"][id - 1], &host = hostOf(visit, island);
  const long begin = timeIn(week["begin"]);
  const bool isClosed = begin - kHalfDay <= visit.now;
  const bool isIn = guild && (guild == &host || hasApplied(island, (*guild)["gid"]));
  Json::Value said;
  said["islandid"] = id, said["name"] = kIslands[id - 1].name, said["level"] = kIslands[id - 1].level;
  said["type"] = kIslands[id - 1].currency;
  said["isdeclared"] = said["myguildstatus"] = isIn ? 1 : 0;
  said["wastagenum"] = 1, said["wastage_base"] = 20;
  said["hostgid"] = host["gid"], said["hostgname"] = host["gname"];
  for (size_t rank = 0; const char* name : kRanks) said["reward"][name] = rewardOf(id, rank++, server::levelOf(visit));
  said["isjoinstopped"] = isClosed ? 1 : 0;
  said["guildrecording"] = listOf(island["former"]), said["battlerecording"] = listOf(island["battles"]);
  said["competitors"] = Json::arrayValue;
  for (const Json::Value* one : challengersOf(visit, id, island)) {
    Json::Value& competitor = said["competitors"].append({});
    competitor["gid"] = (*one)["gid"], competitor["gname"] = (*one)["gname"];
    competitor["prosperity"] = wonThisWeek(visit, *one);
    if (!isClosed || island.isMember("battles")) continue;
    Json::Value& battle = said["battlerecording"].append(competitor);
    battle["starttime"] = hourOf(begin);
  }
  return said;
}

void listIslands(Visit& visit) {
  if (own(visit)) {
    tellOwn(visit);
    visit.reply["position"] = visit.reply["ginfo"]["position"];
  }
  for (int id = 1; id <= kCount; ++id) visit.reply["ilist"].append(describeIsland(visit, id));
}

void showIsland(Visit& visit) {
  const int id = visit.number("islandid");
  if (id < 1 || id > kCount) return visit.refuse(refused, "没有这座仙岛");
  visit.say(describeIsland(visit, id));
}

void joinSnatchWar(Visit& visit, Json::Value& guild) {
  constexpr int kAWeek = 2;
  showIsland(visit);
  if (visit.reply["code"] == refused || visit.reply["isdeclared"] == 1) return;
  if (visit.reply["isjoinstopped"] == 1) return visit.refuse(refused, "报名已截止");
  Json::Value& all = islands(visit)["islands"];
  if (std::ranges::count_if(all, [&](auto& island) { return hasApplied(island, guild["gid"]); }) == kAWeek)
    return visit.refuse(refused, "每周最多争夺2座仙岛");
  all[visit.number("islandid") - 1]["applied"].append(guild["gid"]);
  showIsland(visit);
}

const Actions entered = {
    {"gilist", "{}", listIslands}, {"giinfo", "{}", showIsland}, {"gideclarewar", "{}", forMembers<joinSnatchWar>}};

}  // namespace

Json::Value& islands(const Visit& visit) {
  Json::Value& week = visit.world.shared("guildislands");
  if (week.isNull())
    week["begin"] = Json::Int64(visit.now - kHalfDay);  // others have fought before anybody played here
  for (int id = 1; id <= kCount; ++id)
    if (Json::Value& host = week["islands"][id - 1]["host"]; !all(visit).isMember(host.asString()))
      host = kIslands[id - 1].guilds[0];
  const long begin = timeIn(week["begin"]);
  if (visit.now < begin) return week;
  for (int id = 1; id <= kCount; ++id)
    if (!week["islands"][id - 1].isMember("battles")) fightFor(visit, id, week);
  if (visit.now < begin + kHalfDay) return week;
  for (Json::Value& island : week["islands"]) {
    island.removeMember("applied");
    island.removeMember("battles", &island["former"]);
  }
  for (Json::Value& guild : all(visit)) guild["prosperityBefore"] = guild["prosperity"];
  week["begin"] = Json::Int64(noonOf(sunday, visit.now - kHalfDay));
  return week;
}

}  // namespace server::guilds
