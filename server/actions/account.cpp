#include <algorithm>

#include "Classes/lib/json.h"
#include "server/action.h"
#include "server/prices.h"

namespace server {
namespace {

constexpr const char* kNewRole = R"({"point": 1000, "lvdata": {}, "savedata": {
  "role": {"rolelv": 1, "roleexp": 0, "roleluck": 1, "spiritpourgrade": 0},
  "bag": {"bagsize": 72, "maxglobalitemid": 10000, "spiritcount": 1000, "auracount": 0, "exploitscount": 0,
          "ghostcoincount": 0, "fashionvisible": true, "item": []},
  "pet": [], "level": {}, "firstpass": [], "player": {}}})";

/// What a new hero can do from the start, by hero.
constexpr const char* kFirstSkills = R"({"1": {
  "initiative_skill": [{"skillid": 1100, "skillgrade": 1, "skillindex": 1},
                       {"skillid": 1110, "skillgrade": 1, "skillindex": 2},
                       {"skillid": 1200, "skillgrade": 1, "skillindex": 3},
                       {"skillid": 1210, "skillgrade": 1, "skillindex": 4}],
  "passive_skill": [{"skillid": 200, "skillgrade": 0}, {"skillid": 201, "skillgrade": 0},
                    {"skillid": 202, "skillgrade": 0}, {"skillid": 203, "skillgrade": 0},
                    {"skillid": 204, "skillgrade": 0}, {"skillid": 205, "skillgrade": 1}]}})";

/// What a new role has in its bag, worn or not: something plain to wear, something better, something to drink.
constexpr const char* kFirstItems = R"([{"A2": 511101, "A5": 5001, "A6": 1, "A7": 45, "AA": 3},
  {"A2": 511201, "A5": 5002, "A8": 25}, {"A2": 503101, "A4": 5}, {"A2": 503103, "A4": 1}])";
/// By hero: whoever isn't here fights with his fists.
constexpr const char* kFirstWeapons = R"({"1": [{"A2": 511001, "A5": 5003, "A6": 1, "A9": 7},
  {"A2": 511005, "A5": 5004, "A9": 11}]})";
constexpr int kFirstSpirit = 1000, kFirstCells = 72;

Json::Value briefly(const Json::Value& role) {
  Json::Value brief;
  for (const char* key : {"rid", "roleid", "rolename"}) brief[key] = role[key];
  brief["rolelv"] = getIntValueFromJson(role["savedata"]["role"]["rolelv"], 1);
  brief["expire"] = 0;
  brief["device"] = role["device"];
  return brief;
}

void registerAccount(Visit& visit) {
  const std::string account = World::accountOf(visit.request);
  visit.reply["session"] = visit.world.signIn(account);
  visit.reply["roles"] = Json::arrayValue;
  for (const auto& role : visit.world.rolesOf(account)) visit.reply["roles"].append(briefly(role));
}

void sendRole(Visit& visit, Json::Value& role) {
  role["device"] = visit.request["uuid"];      // where it is played now
  Json::Value& bag = role["savedata"]["bag"];  // it may not know yet what was bought last
  if (bag.isObject() && role.isMember("cells"))
    bag["bagsize"] = std::max(getIntValueFromJson(bag["bagsize"], 0), kFirstCells + role["cells"].asInt());
  for (const char* key : {"rid", "point", "savedata"}) visit.reply[key] = role[key];
  for (const auto& [goods, price] : kPrices) visit.reply["prices"][std::to_string(goods)]["orignprice"] = price;
}

void fillBag(Json::Value& bag, int hero) {
  bag["spiritcount"] = kFirstSpirit;
  const auto weapons = parseJson(kFirstWeapons), others = parseJson(kFirstItems);
  for (const Json::Value& item : (*weapons)[std::to_string(hero)]) bag["item"].append(item);
  for (const Json::Value& item : *others) bag["item"].append(item);
}

void createRole(Visit& visit) {
  const int hero = visit.number("roleid");
  const std::string name = visit.text("rolename");
  if (hero < 1 || hero > 5 || name.empty()) return visit.refuse(refused, "无法创建角色");
  Json::Value& role = visit.world.createRole(World::accountOf(visit.request));
  const auto fresh = parseJson(kNewRole);
  for (const auto& key : fresh->getMemberNames()) role[key] = (*fresh)[key];
  role["roleid"] = hero;
  role["rolename"] = name;
  World::keepUserData(visit.request, role);
  const auto skills = parseJson(kFirstSkills);
  if (const auto own = std::to_string(hero); skills->isMember(own))
    role["savedata"]["role"]["roleskill"] = (*skills)[own];
  fillBag(role["savedata"]["bag"], hero);
  visit.world.giveWhatWaits(role);
  sendRole(visit, role);
}

void downloadRole(Visit& visit) {
  if (visit.role.isMember("rid")) return sendRole(visit, visit.role);
  visit.refuse(refused, "角色不存在");
}

void bindGuest(Visit& visit) {
  Json::Value guest = visit.request;
  guest.removeMember("cuid");
  visit.world.giveRoles(World::accountOf(guest), World::accountOf(visit.request));
}

void renameRole(Visit& visit) { visit.role["rolename"] = visit.request["new_name"]; }

void order(Visit& visit) { visit.role["ordered"] = visit.request["point"]; }

void settleOrder(Visit& visit) {
  visit.role["point"] = getIntValueFromJson(visit.role["point"], 0) + getIntValueFromJson(visit.role["ordered"], 0);
  visit.role.removeMember("ordered");
}

const Actions account = {
    {"serverinfo",
     R"({"servers": [{"service": 1, "name": "试炼之地", "state": 1}], "announcement": "欢迎来到试炼之地"})"},
    {"register",
     R"({"pkservice": {"host": "127.0.0.1", "port": 0}, "announcement": "欢迎来到试炼之地", "rolelist": []})",
     registerAccount},
    {"rolecreate", R"({"saveversion": "4.8.0", "eventlist": [], "opendetecttime": 0, "forbidchat": 0, "hiremark": 0,
        "priceversion": 1})",
     createRole},
    {"roledata", R"({"saveversion": "4.8.0", "eventlist": [], "opendetecttime": 0, "forbidchat": 0, "hiremark": 0,
        "priceversion": 1})",
     downloadRole},
    {"bindguest", R"({"msg": "绑定成功"})", bindGuest},
    {"rolerename", "{}", renameRole},
};

}  // namespace
}  // namespace server
