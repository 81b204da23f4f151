/*
 * Takes a player from the sign-in to a playable role: it lists servers and roles, creates, loads
 * and renames a role, and moves roles between accounts. The table at the end ties each action to
 * its reply template and, where more has to happen, to a handler. Creating and loading both end in
 * sendRole, which copies the role into the reply and lets the registered greetings add to it. A
 * new role therefore has to be complete, with uploaded data, skills, bag, pet and gifts, before it
 * is sent.
 */
#include <algorithm>

#include "Classes/lib/json.h"
#include "server/action.h"
#include "server/opening_times.h"
#include "server/prices.h"

namespace server {
namespace {

constexpr const char* kNewRole = R"({"point": 1000, "lvdata": {}, "savedata": {
  "role": {"rolelv": 1, "roleexp": 0, "roleluck": 1, "spiritpourgrade": 0},
  "bag": {"bagsize": 72, "maxglobalitemid": 10000, "spiritcount": 1000, "auracount": 0, "exploitscount": 0,
          "ghostcoincount": 0, "fashionvisible": true, "item": []},
  "pet": [], "level": {}, "firstpass": [], "player": {}}})";

/// A new hero's skills, in the order of its buttons, and its weapons: a plain one in its hands, better ones in the bag.
constexpr struct {
  int skills[4];
  // Heroes with two weapons have 0 in the last place, which is where fillBag stops.
  int weapons[3];
} kBeginnings[] = {{{1100, 1110, 1200, 1210}, {511001, 511005}},
                   {{2100, 2110, 2200, 2210}, {511021, 511022}},
                   {{3100, 3110, 3200, 3210}, {511031, 511032}},
                   {{4100, 4110, 4200, 4210}, {511041, 511042, 511043}},
                   {{5100, 5110, 5210, 5220}, {511051, 511052}}};
// Shared by all heroes, unlike the skills in kBeginnings.
constexpr const char* kPassiveSkills = R"([{"skillid": 200, "skillgrade": 0}, {"skillid": 201, "skillgrade": 0},
  {"skillid": 202, "skillgrade": 0}, {"skillid": 203, "skillgrade": 0}, {"skillid": 204, "skillgrade": 0},
  {"skillid": 205, "skillgrade": 1}])";

/// The other items of a new role: gear, a potion and a purse of spirit.
constexpr const char* kFirstItems = R"([{"A2": 511101, "A5": 5001, "A6": 1, "A7": 45, "AA": 3},
  {"A2": 511201, "A5": 5002, "A8": 25}, {"A2": 503101, "A4": 1}, {"A2": 503103, "A4": 1}])";
/// The first pet of a new role: a fox cub that fights beside the hero.
constexpr const char* kFirstPet = R"({"dataid": 210, "level": 1, "petexp": 0, "basehp": 220, "basemp": 420,
  "basestr": 14, "basedef": 2, "hpimprove": 60, "mpimprove": 60, "strimprove": 60, "defimprove": 60, "comprehension": 2,
  "spiritpower": 2, "bonelevel": 2, "lifetime": 100, "tamestate": 1, "iselite": 0, "skill": [210000]})";
// Both have to match kNewRole: sendRole adds bought cells to kFirstCells, and fillBag sets the
// spirit again after the upload.
constexpr int kFirstSpirit = 1000, kFirstCells = 72;

// Reads through a const role, so absent members come out as null and aren't added to it. Without a
// saved level, the role counts as level 1.
Json::Value briefly(const Json::Value& role) {
  Json::Value brief;
  for (const char* key : {"rid", "roleid", "rolename"}) brief[key] = role[key];
  brief["rolelv"] = getIntValueFromJson(role["savedata"]["role"]["rolelv"], 1);
  brief["expire"] = 0;
  brief["device"] = role["device"];
  return brief;
}

/// The announcement after the sign-in: what players can do each day.
constexpr const char* kAnnouncement = R"(欢迎来到试炼之地

【每天五点】签到、日常任务和抢购都会更新。神秘店铺每小时换一次货。

【抽奖】五级起，竹签和玉签每八小时各能免费抽一次。

【瑶池】偷宴贼在周日、周一、周三和周五现身，月下双贼每晚七点到九点出没。

【组队】三十级起，可以和别的上仙一起挑战首领。)";

void registerAccount(RequestContext& context) {
  const std::string account = World::accountOf(context.request);
  context.reply["session"] = context.world.signIn(account);
  context.reply["announcement"] = kAnnouncement;
  // The port comes from the running world, so the template of this action only has 0 in its place.
  context.reply["pkservice"]["port"] = context.world.getFightPort();
  // An account without roles gets an empty list this way, rather than none.
  context.reply["roles"] = Json::arrayValue;
  for (const auto& role : context.world.rolesOf(account)) context.reply["roles"].append(briefly(role));
}

void sendRole(RequestContext& context, Json::Value& role) {
  role["device"] = context.request["uuid"];  // the device that plays it now
  // The client's last save may lack the cells that were bought last.
  Json::Value& bag = role["savedata"]["bag"];
  // The larger size wins: with 16 bought cells, a saved 72 becomes 88, while a saved 90 stays.
  if (bag.isObject() && role.isMember("cells"))
    bag["bagsize"] = std::max(getIntValueFromJson(bag["bagsize"], 0), kFirstCells + role["cells"].asInt());
  for (const char* key : {"rid", "point", "savedata"}) context.reply[key] = role[key];
  // During creation, context.role isn't the new role, so the greetings get a context of their own
  // with the role that is being sent. It shares the reply, so what they add arrives there.
  RequestContext ownContext{context.request, context.now, context.world, role, context.reply};
  for (const auto greet : Greeting::all()) greet(ownContext);
  for (const char* key : {"activityentry", "eventlist", "events"})  // set by scripts
    if (role.isMember(key)) context.reply[key] = role[key];
  context.reply["timelimitlevel"] = openingTimes(context);
  for (const auto& [goods, price] : kPrices) context.reply["prices"][std::to_string(goods)]["orignprice"] = price;
}

// The hero must be 1 to 5, as it picks the row in kBeginnings; createRole checks that.
Json::Value firstSkills(int hero) {
  Json::Value skills;
  skills["passive_skill"] = *parseJson(kPassiveSkills);
  int button = 0;
  for (const int id : kBeginnings[hero - 1].skills) {
    Json::Value& skill = skills["initiative_skill"].append({});
    skill["skillid"] = id;
    skill["skillgrade"] = 1;
    // Counts from 1, so the four skills get 1 to 4 in the order of the table.
    skill["skillindex"] = ++button;
  }
  return skills;
}

// Appends to the items that are there, so it must run just once for a role. It needs a hero from 1
// to 5, like firstSkills.
void fillBag(Json::Value& bag, int hero) {
  constexpr int kPlain = 6, kBetter = 8, kFirstItem = 5003;
  bag["spiritcount"] = kFirstSpirit;
  for (int number = 0; const int id : kBeginnings[hero - 1].weapons) {
    if (!id) break;
    Json::Value& weapon = bag["item"].append({});
    weapon["A2"] = id;
    // Counts on from 5003 because kFirstItems uses 5001 and 5002. A hero with three weapons gets
    // 5003, 5004 and 5005.
    weapon["A5"] = kFirstItem + number;
    weapon["A9"] = number == 0 ? kPlain : kBetter;
    // number goes up here, so the lines that use it have to stay above. Only the first weapon is
    // worn.
    if (number++ == 0) weapon["A6"] = 1;  // worn
  }
  const auto others = parseJson(kFirstItems);
  for (const Json::Value& item : *others) bag["item"].append(item);
}

void createRole(RequestContext& context) {
  const int hero = context.number("roleid");
  const std::string name = context.text("rolename");
  // Besides refusing bad input before a role exists, this keeps hero - 1 within the five rows of
  // kBeginnings.
  if (hero < 1 || hero > 5 || name.empty()) return context.refuse(refused, "无法创建角色");
  Json::Value& role = context.world.createRole(World::accountOf(context.request));
  const auto fresh = parseJson(kNewRole);
  for (const auto& key : fresh->getMemberNames()) role[key] = (*fresh)[key];
  role["roleid"] = hero;
  role["born"] = context.day();
  role["rolename"] = name;
  // Skills and bag are set after the upload is stored, so that they end up in the savedata that
  // the role keeps.
  World::storeUserData(context.request, role);
  role["savedata"]["role"]["roleskill"] = firstSkills(hero);
  fillBag(role["savedata"]["bag"], hero);
  Json::Value& pets = role["savedata"]["pet"];
  // An upload that brings pets of its own keeps them, and the first pet isn't added.
  if (pets.empty()) pets.append(*parseJson(kFirstPet));
  // Before sendRole, which copies the role's values: a gift applied later would be missing from
  // that copy.
  context.world.applyWaitingGifts(role);
  sendRole(context, role);
}

void downloadRole(RequestContext& context) {
  // The comma runs wonToday for its effect and drops its result, so the day's list is up to date
  // before the greetings see the role.
  if (context.role.isMember("rid")) return context.wonToday(), sendRole(context, context.role);
  context.refuse(refused, "角色不存在");
}

void bindGuest(RequestContext& context) {
  Json::Value guest = context.request;
  // Without cuid, the copy yields the account to take the roles from; the untouched request yields
  // the one that gets them.
  guest.removeMember("cuid");
  context.world.giveRoles(World::accountOf(guest), World::accountOf(context.request));
}

void renameRole(RequestContext& context) { context.role["rolename"] = context.request["new_name"]; }

// Constructing this object registers the actions. rolecreate and roledata have the same template
// because both replies are completed by sendRole, and serverinfo needs no handler as its reply is
// fixed.
const Actions account = {
    {"serverinfo",
     R"({"servers": [{"service": 1, "name": "试炼之地", "state": 1}], "announcement": "欢迎来到试炼之地"})"},
    {"register",
     R"({"pkservice": {"host": "127.0.0.1", "port": 0}, "rolelist": {"$people":
        ["$roleid", "$suitid", "$weaponid", "$petid", "$username", 0, {"equips": "$equips"}, "$rideid"]}})",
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
