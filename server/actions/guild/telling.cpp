#include <algorithm>

#include "Classes/lib/json.h"
#include "server/actions/guild/guilds.h"
#include "server/guild_names.h"
#include "server/people.h"

namespace server::guilds {
namespace {

/// What each rank may do: to the guild's affairs (5), applicants (6), the war (9), the islands (10), and other ranks.
constexpr const char* kPermission = R"({
    "1": {"5": 423872, "6": 6, "9": 2048, "10": 98304, "7": 40, "2": 56, "8": 56, "3": 24},
    "7": {"5": 161728, "6": 6, "9": 2048, "10": 98304, "2": 40, "8": 56, "3": 24},
    "2": {"5": 448, "6": 6, "8": 8, "3": 24},
    "8": {"5": 30208},
    "3": {"5": 0}})";

Json::Value describePerson(const Visit& visit, const std::string& rid) {
  return visit.show(findPerson(visit.world, Json::Value(rid)), *parseJson(R"({"rid": "$rid", "roleid": "$roleid",
      "rolelv": "$rolelv", "power": "$power", "username": "$username", "activenesslevel": "$rolelv"})"));
}

/// Whoever walks about there: its other members, and guests, so that nobody is alone.
Json::Value townsfolkOf(const Visit& visit, const Json::Value& guild) {
  constexpr const char* kOne = R"(["$roleid", "$suitid", "$weaponid", "$petid", "$username", 0, {"equips": "$equips"},
      "$rideid"])";
  Json::Value folk(Json::arrayValue);
  const auto add = [&](const Json::Value& person) { folk.append(visit.show(person, *parseJson(kOne))); };
  for (const std::string& rid : guild["members"].getMemberNames())
    if (rid != visit.role["rid"].asString()) add(findPerson(visit.world, Json::Value(rid)));
  constexpr Json::ArrayIndex kLeast = 6;
  for (Json::ArrayIndex i = 0; folk.size() < kLeast && i < people().size(); ++i) {
    const Json::Value& guest = people()[(guild["gid"].asUInt() + i) % people().size()];
    if (!guild["members"].isMember(guest["rid"].asString())) add(guest);
  }
  return folk;
}

}  // namespace

Json::Value describe(const Visit& visit, Json::Value& guild) {
  constexpr int kMostMembers = 20, kMoreALevel = 5;
  Json::Value said;
  for (const char* key : {"gid", "gname", "external", "dateline", "prosperity"}) said[key] = guild[key];
  const std::vector<Json::Value*> ranked = byRank(visit);
  said["gtop"] = static_cast<int>(std::ranges::find(ranked, &guild) - ranked.begin()) + 1;
  said["glevel"] = levelOf(guild, hall);
  said["pname"] = findPerson(visit.world, presidentOf(guild)).get("rolename", "");
  said["gmember"] = static_cast<int>(guild["members"].size());
  said["gmembermax"] = kMostMembers + kMoreALevel * levelOf(guild, hall);
  said["isapply"] = guild["applicants"].isMember(visit.role["rid"].asString()) ? 1 : 0;
  said["skinid"] = said["declared"] = 0;
  said["warid"] = warOf(visit, guild);
  return said;
}

Json::Value describeTown(const Visit& visit, Json::Value& guild) {
  Json::Value said = describe(visit, guild);
  said["buildinglist"] = describeBuildings(visit, guild);
  said["monsterinvasion"]["invasionbegin"] = guild["invasion"]["begin"];
  said["monsterinvasion"]["invasionend"] = guild["invasion"]["end"];
  return said;
}

Json::Value describeForMembers(const Visit& visit, Json::Value& guild) {
  Json::Value said = describeTown(visit, guild);
  said["internal"] = guild["internal"];
  said["members"] = membersOf(visit, guild);
  for (const char* key : {"minpower", "verify"}) said["applysetting"][key] = guild[key];
  for (const char* key : {"position", "contribution"}) said[key] = self(visit, guild)[key];
  said["letters"] = lettersWaiting(guild);
  return said;
}

void tellOwn(Visit& visit) {
  if (Json::Value* guild = own(visit)) {
    visit.reply["ginfo"] = describeForMembers(visit, *guild);
    visit.reply["permission"] = *parseJson(kPermission);
  } else {
    visit.reply["list"] = listOf(visit);
  }
  visit.reply["skill_effect_plus"] = skillsPlus(visit);
}

void tellTown(Visit& visit, Json::Value& guild) {
  visit.reply["ginfo"] = isOwn(visit, guild) ? describeForMembers(visit, guild) : describeTown(visit, guild);
  visit.reply["permission"] = *parseJson(kPermission);
  visit.reply["rolelist"] = townsfolkOf(visit, guild);
}

void tellAll(Visit& visit, Json::Value& guild, int type) {
  visit.say(describeForMembers(visit, guild));
  visit.reply["type"] = type;
}

/// 0: it has none for now.
int presidentOf(const Json::Value& guild) {
  for (const std::string& rid : guild["members"].getMemberNames())
    if (guild["members"][rid]["position"] == president) return std::stoi(rid);
  return 0;
}

Json::Value membersOf(const Visit& visit, const Json::Value& guild) {
  Json::Value list(Json::arrayValue);
  for (const Position position : {president, vicePresident, elder, builder, ordinary})
    for (const std::string& rid : guild["members"].getMemberNames()) {
      const Json::Value& member = guild["members"][rid];
      if (member["position"] != position) continue;
      Json::Value& one = list.append(describePerson(visit, rid));
      for (const char* key : {"position", "contribution", "contributiontotal", "lastbuilddate", "dateline"})
        one[key] = member[key];
    }
  return list;
}

Json::Value applicantsOf(const Visit& visit, const Json::Value& guild) {
  Json::Value list(Json::arrayValue);
  for (const std::string& rid : guild["applicants"].getMemberNames()) list.append(describePerson(visit, rid));
  return list;
}

Json::Value listOf(const Visit& visit, int from, int count) {
  Json::Value list(Json::arrayValue);
  for (int rank = 0; Json::Value * guild : byRank(visit))
    if (rank++; from < rank && rank <= from + count) list.append(describe(visit, *guild));
  return list;
}

}  // namespace server::guilds

void server::nameGuildOf(const Visit& visit, const Json::Value& rid, Json::Value& said) {
  const std::string key = std::to_string(getIntValueFromJson(rid, 0));
  for (const Json::Value& guild : guilds::all(visit))
    if (guild["members"].isMember(key)) said["gid"] = guild["gid"], said["gname"] = guild["gname"];
}
