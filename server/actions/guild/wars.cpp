#include <algorithm>

#include "Classes/features/guild/item_ids.h"
#include "Classes/items/item_ids.h"
#include "Classes/lib/json.h"
#include "server/actions/guild/guilds.h"
#include "server/people.h"
#include "server/prices.h"

// The guild map, its islands, and how guilds line up. Their wars: fights.cpp.

namespace server::guilds {
namespace {

// --- The map

void showMap(Visit& visit) {
  constexpr int kAll = 1000;
  tellOwn(visit);
  visit.reply["list"] = listOf(visit, 0, kAll);
}

/// The reply itself is that guild.
void showGuild(Visit& visit) {
  Json::Value* guild = find(visit, visit.number("gid"));
  if (!guild) return visit.refuse(refused, "该仙盟已经不在了");
  const Json::Value said = describe(visit, *guild);
  for (const std::string& key : said.getMemberNames()) visit.reply[key] = said[key];
  visit.reply["my_warid"] = own(visit) ? warOf(visit, *own(visit)) : 0;
}

/// A guild that stands above, or isn't on the map, pays. The other one agrees at once.
void declareWar(Visit& visit, Json::Value& guild) {
  constexpr int kService = 20104;
  if (!beginWar(visit, guild, visit.number("target_gid"))) return;
  if (visit.request["need_cost"].asBool()) visit.reply["price"] = thing(ID_GUILD_DECLARE_, kPrices.at(kService));
}

// --- Islands, for which guilds fight

constexpr struct {
  const char* name;
  int level, currency, amount;
} kIslands[] = {
    {"蓬莱", 3, ID_REWARD_SPIRIT_, 50'000}, {"方丈", 2, ID_REWARD_AURA_, 500}, {"瀛洲", 1, ID_EXPLOITS_, 200}};

Json::Value describeIsland(const Visit& visit, int id) {
  const auto& [name, level, currency, amount] = kIslands[id - 1];
  const std::vector<Json::Value*> ranked = byRank(visit);
  const Json::Value& host = *ranked[static_cast<size_t>(id) % ranked.size()];
  const Json::Value* guild = own(visit);
  Json::Value said;
  said["islandid"] = id, said["name"] = name, said["level"] = level, said["type"] = currency;
  said["isdeclared"] = guild && (*guild)["islands"].isMember(std::to_string(id)) ? 1 : 0;
  said["myguildstatus"] = said["isdeclared"];
  said["wastagenum"] = 1, said["wastage_base"] = 20;
  said["hostgid"] = host["gid"], said["hostgname"] = host["gname"];
  for (int share = 4; const char* rank : {"president", "vicepresident", "participantor", "others"})
    said["reward"][rank] = thing(currency, amount * share-- / 4);
  said["competitors"] = Json::arrayValue;
  tellBattles(visit, id, said);
  for (const Json::Value* one : ranked) {
    if (!(*one)["islands"].isMember(std::to_string(id))) continue;
    Json::Value& competitor = said["competitors"].append({});
    for (const char* key : {"gid", "gname", "prosperity"}) competitor[key] = (*one)[key];
  }
  return said;
}

void listIslands(Visit& visit) {
  if (own(visit)) {
    tellOwn(visit);
    visit.reply["position"] = visit.reply["ginfo"]["position"];
  }
  for (int id = 1; id <= static_cast<int>(std::size(kIslands)); ++id)
    visit.reply["ilist"].append(describeIsland(visit, id));
}

void showIsland(Visit& visit) {
  const int id = visit.number("islandid");
  if (id < 1 || id > static_cast<int>(std::size(kIslands))) return visit.refuse(refused, "没有这座仙岛");
  const Json::Value said = describeIsland(visit, id);
  for (const std::string& key : said.getMemberNames()) visit.reply[key] = said[key];
}

void joinSnatchWar(Visit& visit, Json::Value& guild) {
  const int id = visit.number("islandid");
  if (describeIsland(visit, id)["isjoinstopped"] == 1) return visit.refuse(refused, "报名已截止");
  guild["islands"][std::to_string(id)] = true;
  showIsland(visit);
}

// --- Who fights in which team. The phone names whole members; who they are is known here.

Json::Value describeTeam(const Visit& visit, const Json::Value& guild, const Json::Value& rids) {
  Json::Value team(Json::arrayValue);
  for (const Json::Value& rid : rids)
    if (guild["members"].isMember(rid.asString())) team.append(describeFighter(visit, rid));
  return team;
}

Json::Value ridsOf(const Json::Value& team) {
  Json::Value rids(Json::arrayValue);
  for (const Json::Value& one : team) rids.append(getIntValueFromJson(one["rid"], 0));
  return rids;
}

Json::Value allRids(const Json::Value& guild) {
  Json::Value rids(Json::arrayValue);
  for (const std::string& rid : guild["members"].getMemberNames()) rids.append(std::stoi(rid));
  return rids;
}

void saveDeployment(Visit& visit, Json::Value& guild) {
  Json::Value& saved = guild["deployment"];
  const int version = getIntValueFromJson(saved["version"], 1);
  if (visit.number("team_ver") != version) {
    visit.reply["errorMsg"] = "部署已被他人更改，请重新调整";
  } else {
    saved["version"] = version + 1, saved["teams"] = Json::arrayValue;
    for (const Json::Value& team : visit.request["teams"]) saved["teams"].append(ridsOf(team));
  }
  showDeployment(visit, guild);
}

/// Two squads for the islands; all others wait beside them.
void showLineup(Visit& visit, Json::Value& guild) {
  const Json::Value& saved = guild["lineup"];
  visit.reply["updatekey"] = getIntValueFromJson(saved["version"], 1);
  visit.reply["target"] = saved.get("target", *parseJson(R"({"2": 1, "3": 2})"));
  visit.reply["lineup"]["1"] = describeTeam(visit, guild, saved.isMember("1") ? saved["1"] : allRids(guild));
  for (const char* squad : {"2", "3"}) visit.reply["lineup"][squad] = describeTeam(visit, guild, saved[squad]);
}

void saveLineup(Visit& visit, Json::Value& guild) {
  Json::Value& saved = guild["lineup"];
  const int version = getIntValueFromJson(saved["version"], 1);
  if (visit.number("updatekey") != version) {
    visit.reply["errorMsg"] = "阵容已被他人更改，请重新调整";
    return showLineup(visit, guild);
  }
  saved["version"] = version + 1, saved["target"] = visit.request["target"];
  for (const char* squad : {"1", "2", "3"}) saved[squad] = ridsOf(visit.request["lineup"][squad]);
}

void volunteer(Visit& visit, Json::Value& guild) {
  Json::Value& saved = guild["lineup"];
  if (!saved.isMember("1")) return;  // all are in it
  for (const char* squad : {"1", "2", "3"})
    if (std::ranges::find(saved[squad], Json::Value(ridOf(visit))) != saved[squad].end())
      return visit.refuse(refused, "您已经报过名了");
  saved["1"].append(ridOf(visit));
}

const Actions entered = {{"gdomain", "{}", showMap},
                         {"gdomaindetail", "{}", showGuild},
                         {"gdeclarewar", "{}", forMembers<declareWar>},
                         {"gilist", "{}", listIslands},
                         {"giinfo", "{}", showIsland},
                         {"gideclarewar", "{}", forMembers<joinSnatchWar>},
                         {"gdeployinfo", "{}", forMembers<showDeployment>},
                         {"gsavedeploy", "{}", forMembers<saveDeployment>},
                         {"gilineup", "{}", forMembers<showLineup>},
                         {"gilineupsave", "{}", forMembers<saveLineup>},
                         {"gijoinarmy", "{}", forMembers<volunteer>}};

}  // namespace

void showDeployment(Visit& visit, Json::Value& guild) {
  constexpr Json::ArrayIndex kTeams = 5;
  const Json::Value& saved = guild["deployment"];
  visit.reply["member_ver"] = static_cast<int>(guild["members"].size());
  visit.reply["team_ver"] = getIntValueFromJson(saved["version"], 1);
  visit.reply["member"] = describeTeam(visit, guild, allRids(guild));
  for (Json::ArrayIndex team = 0; team < kTeams; ++team)
    visit.reply["teams"].append(describeTeam(visit, guild, saved["teams"][team]));
}

Json::Value describeFighter(const Visit& visit, const Json::Value& rid) {
  return visit.show(findPerson(visit.world, rid), *parseJson(R"({"rid": "$rid", "username": "$username",
      "roleid": "$roleid", "power": "$power", "rolelv": "$rolelv", "suitid": "$suitid", "weaponid": "$weaponid",
      "wingid": 0, "taoismtype": 1, "battle_state": 0, "equips": "$equips"})"));
}

}  // namespace server::guilds
