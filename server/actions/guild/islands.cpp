/*
 * Runs the weekly contest for the islands and answers the requests about it. The state is in the
 * world's shared "guildislands", and there is no timer: each call of `islands` compares the time
 * with "begin" and does what is due. Up to that time guilds can apply, until half a day before it;
 * then `fightFor` decides the battles and rewards the holders, and half a day later the week is
 * closed and the next one is set. Descriptions and applications start from `islands`, so they see
 * the state after due battles.
 */
#include <algorithm>
#include <ctime>

#include "Classes/lib/item_ids.h"
#include "server/actions/guild/guilds.h"
#include "server/letters.h"
#include "server/people.h"
#include "server/road.h"
#include "server/wins.h"

// Islands, for which guilds fight each Sunday at noon. recordings.cpp decides the battles.

namespace server::guilds {
namespace {

constexpr struct Island {
  const char* name;
  // `currency` is the id of the item that members get as a reward.
  int level, currency;
  int guilds[2];  // the first holder, which always wants the island back, and its rival; 0: none
} kIslands[] = {
    {"蓬莱", 3, ID_REWARD_SPIRIT_, {2, 7}}, {"方丈", 2, ID_REWARD_AURA_, {3, 0}}, {"瀛洲", 1, ID_EXPLOITS_, {4, 6}}};
constexpr int kCount = static_cast<int>(std::size(kIslands));

// The order is shared with `kWins` and with the ranks computed in `reward`; the names are also
// keys in the reply.
constexpr const char* kRanks[] = {"president", "vicepresident", "participantor", "others"};

/// Returns an island's reward for a member. `rank` is an index in `kRanks`, `hero` the member's level.
Json::Value rewardOf(int id, size_t rank, int hero) {
  // Island ids start at 1, so island 1 is entry 0. For its vice president the reward is worth 7.5
  // in that island's currency, scaled by `thingWorth` with the hero's level.
  constexpr double kWins[std::size(kRanks)] = {10, 7.5, 5, 2.5};
  return thingWorth(kWins[rank], kIslands[id - 1].currency, hero);
}

// --- Holders and challengers

const Json::Value& hostOf(const RequestContext& context, const Json::Value& island) {
  // `islands` has replaced hosts that no longer exist. Without that, this lookup would add an
  // empty guild.
  return all(context)[island["host"].asString()];
}
bool hasApplied(const Json::Value& island, const Json::Value& gid) {
  return std::ranges::find(island["applied"], gid) != island["applied"].end();
}

/// Returns how much prosperity the guild has won this week. Built-in guilds always win a twentieth of theirs.
int wonThisWeek(const RequestContext& context, const Json::Value& guild) {
  constexpr int kWeeks = 20;
  const int prosperity = number(guild["prosperity"]);
  // A guild led by a built-in character with 18000 prosperity counts as having won 900.
  if (!context.world.findRole(presidentOf(guild))) return prosperity / kWeeks;
  // With 5000 at the start of the week and 5300 now, the result is 300; a loss counts as 0.
  return std::max(0, prosperity - number(guild["prosperityBefore"]));
}

/// Returns the guilds that want an island. Those that have won the most prosperity this week come first.
std::vector<const Json::Value*> challengersOf(const RequestContext& context, int id, const Json::Value& island) {
  const auto& [first, second] = kIslands[id - 1].guilds;
  // Island 1 has guilds 2 and 7: if 2 holds it, 7 challenges; if 7 or an outsider holds it, 2
  // does. A rival of 0 matches no guild.
  const int neighbour = island["host"] == first ? second : first;
  std::vector<const Json::Value*> challengers;
  for (const Json::Value* guild : byRank(context))
    if ((*guild)["gid"] == neighbour || hasApplied(island, (*guild)["gid"])) challengers.push_back(guild);
  // The list comes in order of total prosperity, and the stable sort keeps that order between
  // guilds with equal gains this week.
  std::ranges::stable_sort(challengers, std::greater(), [&](auto* guild) { return wonThisWeek(context, *guild); });
  return challengers;
}

// --- Battles on Sunday

/// Sends the reward for an island to the members of the guild that holds it. It depends on their position, and on
/// whether they have fought.
void reward(const RequestContext& context, int id, const Json::Value& host, bool isNew) {
  const Json::Value squad = squadFor(context, host, id);
  for (const std::string& rid : host["members"].getMemberNames()) {
    Json::Value* player = context.world.findRole(Json::Value(std::stoi(rid)));
    // Built-in characters have no role that could receive a letter.
    if (!player) continue;
    const Json::Value& position = host["members"][rid]["position"];
    const bool hasFought = std::ranges::find(squad, (*player)["rid"]) != squad.end();
    // The position counts before the fight: a president gets rank 0 even without having fought.
    const size_t rank = position == president ? 0 : position == vicePresident ? 1 : hasFought ? 2 : 3;
    Json::Value things;
    things.append(rewardOf(id, rank, number(profileValue(*player, "rolelv"))));
    sendLetter(*player, isNew ? "仙盟夺得了仙岛，这是您的奖励。" : "仙盟守住了仙岛，这是您的奖励。", things);
  }
}

void fightFor(const RequestContext& context, int id, Json::Value& week) {
  constexpr size_t kMayFight = 2;
  Json::Value& island = week["islands"][id - 1];
  std::vector<const Json::Value*> challengers = challengersOf(context, id, island);
  // Keeps at most the two best challengers; the minimum avoids adding null pointers to a shorter
  // list.
  challengers.resize(std::min(challengers.size(), kMayFight));
  // A copy, because the host can change during the battles.
  const Json::Value before = island["host"];
  // Set even if nobody challenges, as `islands` takes "battles" as the sign that this island is
  // done.
  island["battles"] = Json::arrayValue;
  for (const Json::Value* challenger : challengers) {
    // Looks up the host anew for each battle. If 2 holds the island and 7 beats it, the next
    // challenger fights 7.
    Json::Value& battle = island["battles"].append(fight(context, id, hostOf(context, island), *challenger));
    // The count runs on over all islands and weeks, so battle ids do not repeat: after 14 battles
    // the next one is 15.
    battle["battleid"] = week["fought"] = number(week["fought"]) + 1;
    if (battle["iswin"] == 0) island["host"] = (*challenger)["gid"];
  }
  // Comes after the last battle, so a guild that held the island only between two battles gets
  // nothing.
  reward(context, id, hostOf(context, island), island["host"] != before);
}

// --- Descriptions for replies

/// Returns battles without their fights.
Json::Value listOf(const Json::Value& battles) {
  Json::Value told(Json::arrayValue);
  for (const Json::Value& battle : battles) {
    // Works on a copy, so the stored battle keeps its fights.
    Json::Value& one = told.append(battle);
    one.removeMember("fights");
  }
  return told;
}

std::string hourOf(long time) {
  const time_t when = time;
  tm date{};
  char words[32];
  // The fixed word for "today" fits because the hour is shown only in the half day before the
  // battles, which begin at noon.
  std::strftime(words, sizeof words, "今天 %H:%M", localtime_r(&when, &date));
  return words;
}

Json::Value describeIsland(const RequestContext& context, int id) {
  // Comes before the references below, since `own` can found or change a guild and decide battles.
  const Json::Value* guild = own(context);
  const Json::Value &week = islands(context), &island = week["islands"][id - 1], &host = hostOf(context, island);
  const long begin = timeIn(week["begin"]);
  // Stays true after the battles too, until `islands` sets the next date.
  const bool isClosed = begin - kHalfDay <= context.now;
  // Both pointers lead into the shared guilds, so comparing addresses is enough to recognise the
  // host.
  const bool isIn = guild && (guild == &host || hasApplied(island, (*guild)["gid"]));
  Json::Value said;
  said["islandid"] = id, said["name"] = kIslands[id - 1].name, said["level"] = kIslands[id - 1].level;
  said["type"] = kIslands[id - 1].currency;
  said["isdeclared"] = said["myguildstatus"] = isIn ? 1 : 0;
  said["wastagenum"] = 1, said["wastage_base"] = 20;
  said["hostgid"] = host["gid"], said["hostgname"] = host["gname"];
  // Shows what each rank would get at the level of the player who asks.
  for (size_t rank = 0; const char* name : kRanks)
    said["reward"][name] = rewardOf(id, rank++, server::levelOf(context));
  said["isjoinstopped"] = isClosed ? 1 : 0;
  said["guildrecording"] = listOf(island["former"]), said["battlerecording"] = listOf(island["battles"]);
  said["competitors"] = Json::arrayValue;
  for (const Json::Value* one : challengersOf(context, id, island)) {
    Json::Value& competitor = said["competitors"].append({});
    competitor["gid"] = (*one)["gid"], competitor["gname"] = (*one)["gname"];
    competitor["prosperity"] = wonThisWeek(context, *one);
    // Between the deadline and the battles, the challengers are also listed as coming battles,
    // with a time but no result.
    if (!isClosed || island.isMember("battles")) continue;
    Json::Value& battle = said["battlerecording"].append(competitor);
    battle["starttime"] = hourOf(begin);
  }
  return said;
}

void listIslands(RequestContext& context) {
  if (own(context)) {
    // Only for members, because `tellOwn` replies with a list of guilds to a player who has none.
    tellOwn(context);
    context.reply["position"] = context.reply["ginfo"]["position"];
  }
  for (int id = 1; id <= kCount; ++id) context.reply["ilist"].append(describeIsland(context, id));
}

void showIsland(RequestContext& context) {
  const int id = context.number("islandid");
  // Protects the index `id - 1` used in `describeIsland`.
  if (id < 1 || id > kCount) return context.refuse(refused, "没有这座仙岛");
  context.say(describeIsland(context, id));
}

void joinSnatchWar(RequestContext& context, Json::Value& guild) {
  constexpr int kAWeek = 2;
  // Checks the island and fills the reply, whose fields decide below. A guild that holds the
  // island or has already applied just gets the description.
  showIsland(context);
  if (context.reply["code"] == refused || context.reply["isdeclared"] == 1) return;
  if (context.reply["isjoinstopped"] == 1) return context.refuse(refused, "报名已截止");
  Json::Value& all = islands(context)["islands"];
  // Only applications count towards the limit, not islands that the guild already holds.
  if (std::ranges::count_if(all, [&](auto& island) { return hasApplied(island, guild["gid"]); }) == kAWeek)
    return context.refuse(refused, "每周最多争夺2座仙岛");
  all[context.number("islandid") - 1]["applied"].append(guild["gid"]);
  // Describes the island again, now with the new application.
  showIsland(context);
}

const Actions registration = {
    {"gilist", "{}", listIslands}, {"giinfo", "{}", showIsland}, {"gideclarewar", "{}", forMembers<joinSnatchWar>}};

}  // namespace

Json::Value& islands(const RequestContext& context) {
  Json::Value& week = context.world.shared("guildislands");
  if (week.isNull()) week["begin"] = Json::Int64(context.now - kHalfDay);  // the first battles are over at once
  // Gives an island to its first holder if it has no host yet or if the host's guild was deleted.
  for (int id = 1; id <= kCount; ++id)
    if (Json::Value& host = week["islands"][id - 1]["host"]; !all(context).isMember(host.asString()))
      host = kIslands[id - 1].guilds[0];
  const long begin = timeIn(week["begin"]);
  if (context.now < begin) return week;
  // The check for "battles" makes each island fight once a week, however many requests arrive in
  // this half day.
  for (int id = 1; id <= kCount; ++id)
    if (!week["islands"][id - 1].isMember("battles")) fightFor(context, id, week);
  if (context.now < begin + kHalfDay) return week;
  for (Json::Value& island : week["islands"]) {
    island.removeMember("applied");
    // Moves this week's battles to "former", which also clears the way for the next ones.
    island.removeMember("battles", &island["former"]);
  }
  // The new starting point for `wonThisWeek`.
  for (Json::Value& guild : all(context)) guild["prosperityBefore"] = guild["prosperity"];
  // Searching from half a day ago still finds today's noon: on a Sunday at 15:00 after weeks
  // without requests, the search starts at 03:00, and the next call decides this Sunday's battles.
  week["begin"] = Json::Int64(noonOf(sunday, context.now - kHalfDay));
  return week;
}

}  // namespace server::guilds
