/*
 * Builds the descriptions of guilds and people that the other guild actions send. Three functions
 * build on each other: describe gives what anyone may see in a list, describeTown adds the
 * buildings and the invasion, and describeForMembers adds internal news, members and settings.
 * tellOwn and tellTown choose between them by whether the player belongs to the guild. The lists
 * of members, applicants and guilds are made anew from the stored data on each call.
 */
#include <algorithm>

#include "Classes/lib/json.h"
#include "server/actions/guild/guilds.h"
#include "server/guild_names.h"
#include "server/people.h"

namespace server::guilds {
namespace {

/// The permissions of each position, as bits: for the guild's affairs (5), applicants (6), the war (9), the islands
/// (10), and members in other positions (1 to 8).
constexpr const char* kPermission = R"({
    "1": {"5": 423872, "6": 6, "9": 2048, "10": 98304, "7": 40, "2": 56, "8": 56, "3": 24},
    "7": {"5": 161728, "6": 6, "9": 2048, "10": 98304, "2": 40, "8": 56, "3": 24},
    "2": {"5": 448, "6": 6, "8": 8, "3": 24},
    "8": {"5": 30208},
    "3": {"5": 0}})";

// The client's activenesslevel is simply the level of the role.
Json::Value describePerson(const RequestContext& context, const std::string& rid) {
  return context.show(findPerson(context.world, Json::Value(rid)), *parseJson(R"({"rid": "$rid", "roleid": "$roleid",
      "rolelv": "$rolelv", "power": "$power", "username": "$username", "activenesslevel": "$rolelv"})"));
}

/// Returns the characters in the guild's town: its other members, and guests if these are few.
Json::Value townsfolkOf(const RequestContext& context, const Json::Value& guild) {
  // This is an array, so the client knows the values by their position alone, and their order
  // matters.
  constexpr const char* kOne = R"(["$roleid", "$suitid", "$weaponid", "$petid", "$username", 0, {"equips": "$equips"},
      "$rideid"])";
  Json::Value folk(Json::arrayValue);
  const auto add = [&](const Json::Value& person) { folk.append(context.show(person, *parseJson(kOne))); };
  // The player is left out, since the reply is about the others in the town.
  for (const std::string& rid : guild["members"].getMemberNames())
    if (rid != context.role["rid"].asString()) add(findPerson(context.world, Json::Value(rid)));
  constexpr Json::ArrayIndex kMin = 6;
  // Guests fill the town up to six characters. The start depends on the gid, so a guild meets the
  // same guests again while others meet different ones: with gid 7 and 5 people, the indices are
  // 2, 3, 4, 0, 1. The loop ends after one round, even if the town is still not full.
  for (Json::ArrayIndex i = 0; folk.size() < kMin && i < people().size(); ++i) {
    const Json::Value& guest = people()[(guild["gid"].asUInt() + i) % people().size()];
    if (!guild["members"].isMember(guest["rid"].asString())) add(guest);
  }
  return folk;
}

}  // namespace

Json::Value describe(const RequestContext& context, Json::Value& guild) {
  constexpr int kMaxMembers = 20, kMoreALevel = 5;
  Json::Value said;
  for (const char* key : {"gid", "gname", "external", "dateline", "prosperity"}) said[key] = guild[key];
  const std::vector<Json::Value*> ranked = byRank(context);
  // The guild is found by its address, so the caller must pass the stored guild and not a copy,
  // which would rank behind all others.
  said["gtop"] = static_cast<int>(std::ranges::find(ranked, &guild) - ranked.begin()) + 1;
  said["glevel"] = levelOf(guild, hall);
  said["pname"] = findPerson(context.world, presidentOf(guild)).get("rolename", "");
  said["gmember"] = static_cast<int>(guild["members"].size());
  // For example, a hall at level 3 allows 20 + 5 * 3 = 35 members.
  said["gmembermax"] = kMaxMembers + kMoreALevel * levelOf(guild, hall);
  // This is about the player who asks, so the same guild is described differently to different
  // players.
  said["isapply"] = guild["applicants"].isMember(context.role["rid"].asString()) ? 1 : 0;
  said["skinid"] = said["declared"] = 0;
  said["warid"] = warOf(context, guild);
  return said;
}

Json::Value describeTown(const RequestContext& context, Json::Value& guild) {
  Json::Value said = describe(context, guild);
  said["buildinglist"] = describeBuildings(context, guild);
  said["monsterinvasion"]["invasionbegin"] = guild["invasion"]["begin"];
  said["monsterinvasion"]["invasionend"] = guild["invasion"]["end"];
  return said;
}

// The player must be a member, because position and contribution are taken from their own entry in
// the guild.
Json::Value describeForMembers(const RequestContext& context, Json::Value& guild) {
  Json::Value said = describeTown(context, guild);
  said["internal"] = guild["internal"];
  said["members"] = membersOf(context, guild);
  for (const char* key : {"minpower", "verify"}) said["applysetting"][key] = guild[key];
  for (const char* key : {"position", "contribution"}) said[key] = self(context, guild)[key];
  said["letters"] = lettersWaiting(guild);
  return said;
}

// The client can tell the two cases apart by the reply: ginfo and permission for members, a list
// of guilds for everyone else. The effects of skills are sent in both.
void tellOwn(RequestContext& context) {
  if (Json::Value* guild = own(context)) {
    context.reply["ginfo"] = describeForMembers(context, *guild);
    context.reply["permission"] = *parseJson(kPermission);
  } else {
    context.reply["list"] = listOf(context);
  }
  context.reply["skill_effect_plus"] = skillsPlus(context);
}

void tellTown(RequestContext& context, Json::Value& guild) {
  // Visitors don't get the internal announcement, the members or the settings.
  context.reply["ginfo"] = isOwn(context, guild) ? describeForMembers(context, guild) : describeTown(context, guild);
  context.reply["permission"] = *parseJson(kPermission);
  context.reply["rolelist"] = townsfolkOf(context, guild);
}

// Unlike in tellOwn, the description isn't put under ginfo but goes directly into the reply, next
// to the type.
void tellAll(RequestContext& context, Json::Value& guild, int type) {
  context.say(describeForMembers(context, guild));
  context.reply["type"] = type;
}

/// Returns 0 if the guild has no president.
int presidentOf(const Json::Value& guild) {
  for (const std::string& rid : guild["members"].getMemberNames())
    if (guild["members"][rid]["position"] == president) return std::stoi(rid);
  return 0;
}

Json::Value membersOf(const RequestContext& context, const Json::Value& guild) {
  Json::Value list(Json::arrayValue);
  // One pass for each position sorts the list from the president down to the ordinary members.
  // Within a position, the order is that of the ids as text.
  for (const Position position : {president, vicePresident, elder, builder, ordinary})
    for (const std::string& rid : guild["members"].getMemberNames()) {
      const Json::Value& member = guild["members"][rid];
      if (member["position"] != position) continue;
      // append returns a reference to the new element in the list, so the values below are added
      // in place.
      Json::Value& one = list.append(describePerson(context, rid));
      for (const char* key : {"position", "contribution", "contributiontotal", "lastbuilddate", "dateline"})
        one[key] = member[key];
    }
  return list;
}

// The order is that of the ids as text, not that of the times at which people applied.
Json::Value applicantsOf(const RequestContext& context, const Json::Value& guild) {
  Json::Value list(Json::arrayValue);
  for (const std::string& rid : guild["applicants"].getMemberNames()) list.append(describePerson(context, rid));
  return list;
}

Json::Value listOf(const RequestContext& context, int from, int count) {
  Json::Value list(Json::arrayValue);
  // Ranks start at 1, and from is the number of guilds to skip: from 20 with a count of 10 gives
  // the ranks 21 to 30. Past the last guild, the list is just shorter or empty.
  for (int rank = 0; Json::Value * guild : byRank(context))
    if (rank++; from < rank && rank <= from + count) list.append(describe(context, *guild));
  return list;
}

}  // namespace server::guilds

// Adds the gid and name of a person's guild to a description. Without a guild, the description
// stays as it is, and isInGuild relies on that.
void server::nameGuildOf(const RequestContext& context, const Json::Value& rid, Json::Value& said) {
  // The id may come in different JSON types, so it is turned into a number and then into text, the
  // form of the keys in members.
  const std::string key = std::to_string(getIntValueFromJson(rid, 0));
  for (const Json::Value& guild : guilds::all(context))
    if (guild["members"].isMember(key)) said["gid"] = guild["gid"], said["gname"] = guild["gname"];
}
