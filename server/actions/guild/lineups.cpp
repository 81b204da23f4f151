/*
 * Stores a guild's line-ups as lists of ids in its deployment and lineup entries, and turns the
 * ids into descriptions when a client asks. Both entries carry a version: the client sends back
 * the one it was shown, and a save with a different version is refused and answered with the
 * current state. Stored ids may belong to people who have left the guild, so they are checked
 * against the members whenever a team is read. For battles, squadFor picks the ids that fight for
 * one island.
 */
#include <algorithm>
#include <set>

#include "Classes/lib/json.h"
#include "server/actions/guild/guilds.h"
#include "server/people.h"

// The line-ups of guilds: five teams for a war, two squads for islands. The client sends descriptions of members, but
// the server only stores their ids.

namespace server::guilds {
namespace {

Json::Value describeTeam(const RequestContext& context, const Json::Value& guild, const Json::Value& rids) {
  Json::Value team(Json::arrayValue);
  for (const Json::Value& rid : rids)
    if (guild["members"].isMember(rid.asString()))
      team.append(describeFighter(context, findPerson(context.world, rid)));
  return team;
}

/// Returns the ids of a team's members, without duplicates.
Json::Value ridsOf(const Json::Value& team) {
  std::set<int> known;
  Json::Value rids(Json::arrayValue);
  // The set only detects repeats; the array keeps the order of first appearance, so 7, 9, 7
  // becomes 7, 9.
  for (const Json::Value& one : team)
    if (const int rid = number(one["rid"]); known.insert(rid).second) rids.append(rid);
  return rids;
}

Json::Value allRids(const Json::Value& guild) {
  Json::Value rids(Json::arrayValue);
  // The keys of members are strings and sorted as such, so 10 comes before 9.
  for (const std::string& rid : guild["members"].getMemberNames()) rids.append(std::stoi(rid));
  return rids;
}

/// Returns the members who are ready to fight for islands. At first, these are all whose level is high enough to see
/// islands.
Json::Value volunteersOf(const RequestContext& context, const Json::Value& guild) {
  constexpr int kLevel = 30;
  // Once this list is saved, it counts even if it is empty, and the level no longer matters.
  if (guild["lineup"].isMember("1")) return guild["lineup"]["1"];
  Json::Value rids(Json::arrayValue);
  for (const Json::Value& rid : allRids(guild))
    if (profileValue(findPerson(context.world, rid), "rolelv").asInt() >= kLevel) rids.append(rid);
  return rids;
}

void saveDeployment(RequestContext& context, Json::Value& guild) {
  Json::Value& saved = guild["deployment"];
  const int version = getIntValueFromJson(saved["version"], 1);
  // Two members may edit at the same time. If both were shown version 4, the first save makes it
  // 5, and the second, which still says 4, is refused. Its sender then gets the teams as they are
  // now.
  if (context.number("team_ver") != version) {
    context.reply["errorMsg"] = "部署已被他人更改，请重新调整";
  } else {
    // The old teams are dropped first, since the loop only appends.
    saved["version"] = version + 1, saved["teams"] = Json::arrayValue;
    for (const Json::Value& team : context.request["teams"]) saved["teams"].append(ridsOf(team));
  }
  showDeployment(context, guild);
}

/// Replies with the two squads for islands, and with the other members who are ready.
void showLineup(RequestContext& context, Json::Value& guild) {
  const Json::Value& saved = guild["lineup"];
  context.reply["updatekey"] = getIntValueFromJson(saved["version"], 1);
  // Until targets are saved, the client is shown squad 2 at island 1 and squad 3 at island 2.
  context.reply["target"] = saved.get("target", *parseJson(R"({"2": 1, "3": 2})"));
  context.reply["lineup"]["1"] = describeTeam(context, guild, volunteersOf(context, guild));
  for (const char* squad : {"2", "3"}) context.reply["lineup"][squad] = describeTeam(context, guild, saved[squad]);
}

void saveLineup(RequestContext& context, Json::Value& guild) {
  Json::Value& saved = guild["lineup"];
  const int version = getIntValueFromJson(saved["version"], 1);
  if (context.number("updatekey") != version) {
    context.reply["errorMsg"] = "阵容已被他人更改，请重新调整";
    return showLineup(context, guild);
  }
  saved["version"] = version + 1;
  // This stores list 1 too, which ends the default in volunteersOf: from now on, members get on it
  // by volunteering or through another save.
  for (const char* squad : {"1", "2", "3"}) saved[squad] = ridsOf(context.request["lineup"][squad]);
  // squadFor compares the targets with an int, and a JSON string never equals a number, so they
  // are stored as numbers.
  for (const char* squad : {"2", "3"}) saved["target"][squad] = number(context.request["target"][squad]);
}

void volunteer(RequestContext& context, Json::Value& guild) {
  Json::Value& saved = guild["lineup"];
  if (!saved.isMember("1")) return;  // still the default, which includes this member
  // Someone already placed in squad 2 or 3 has volunteered as well, so all three lists are
  // searched.
  for (const char* squad : {"1", "2", "3"})
    if (std::ranges::find(saved[squad], Json::Value(ridOf(context))) != saved[squad].end())
      return context.refuse(refused, "您已经报过名了");
  saved["1"].append(ridOf(context));
}

const Actions registration = {{"gdeployinfo", "{}", forMembers<showDeployment>},
                              {"gsavedeploy", "{}", forMembers<saveDeployment>},
                              {"gilineup", "{}", forMembers<showLineup>},
                              {"gilineupsave", "{}", forMembers<saveLineup>},
                              {"gijoinarmy", "{}", forMembers<volunteer>}};

}  // namespace

void showDeployment(RequestContext& context, Json::Value& guild) {
  constexpr Json::ArrayIndex kTeams = 5;
  const Json::Value& saved = guild["deployment"];
  context.reply["member_ver"] = static_cast<int>(guild["members"].size());
  context.reply["team_ver"] = getIntValueFromJson(saved["version"], 1);
  context.reply["member"] = describeTeam(context, guild, allRids(guild));
  // The reply has five teams even if fewer are saved: a missing one reads as null and becomes an
  // empty array.
  for (Json::ArrayIndex team = 0; team < kTeams; ++team)
    context.reply["teams"].append(describeTeam(context, guild, saved["teams"][team]));
}

// Returns the ids of the members who fight for an island. If squads 2 and 3 have the same target,
// they fight together. With the targets 1 and 2, island 3 has no squad, so the volunteers go there
// instead; they also step in when everyone in a squad has left the guild.
Json::Value squadFor(const RequestContext& context, const Json::Value& guild, int island) {
  const Json::Value& saved = guild["lineup"];
  Json::Value squad(Json::arrayValue);
  const auto add = [&](const Json::Value& rids) {
    for (const Json::Value& rid : rids)
      if (guild["members"].isMember(rid.asString())) squad.append(rid);
  };
  for (const char* one : {"2", "3"})
    if (saved["target"][one] == island) add(saved[one]);
  if (squad.empty()) add(volunteersOf(context, guild));
  return squad;
}

// The role can be a person or the copy kept in a recorded fight. Entries with a $ are filled from
// it, and the others are the same for everyone.
Json::Value describeFighter(const RequestContext& context, const Json::Value& role) {
  return context.show(role, *parseJson(R"({"rid": "$rid", "username": "$username",
      "roleid": "$roleid", "power": "$power", "rolelv": "$rolelv", "suitid": "$suitid", "weaponid": "$weaponid",
      "wingid": 0, "taoismtype": 1, "battle_state": 0, "equips": "$equips"})"));
}

}  // namespace server::guilds
