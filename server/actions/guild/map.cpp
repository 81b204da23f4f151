#include "Classes/lib/item_ids.h"
#include "server/actions/guild/guilds.h"
#include "server/prices.h"

// The map of all guilds, and the islands for which they fight. Their wars: wars.cpp.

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
  visit.say(describe(visit, *guild));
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
  visit.say(describeIsland(visit, id));
}

void joinSnatchWar(Visit& visit, Json::Value& guild) {
  showIsland(visit);
  if (visit.reply["code"] == refused) return;
  if (visit.reply["isjoinstopped"] == 1) return visit.refuse(refused, "报名已截止");
  guild["islands"][std::to_string(visit.number("islandid"))] = true;
  showIsland(visit);
}

const Actions entered = {{"gdomain", "{}", showMap},
                         {"gdomaindetail", "{}", showGuild},
                         {"gdeclarewar", "{}", forMembers<declareWar>},
                         {"gilist", "{}", listIslands},
                         {"giinfo", "{}", showIsland},
                         {"gideclarewar", "{}", forMembers<joinSnatchWar>}};

}  // namespace
}  // namespace server::guilds
