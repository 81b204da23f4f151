/*
 * Turns one client request into a JSON reply and applies its effects to the world. answerTo looks
 * up a template in kAnswers, gathers the request, the world, the role and the reply in a Visit,
 * stores uploaded save data, runs the handler that kDeeds has for the action, and saves the world.
 * Handlers change the role in place and report failure through the code in the reply. The template
 * is filled last, and what the handler has put into the reply then overrides it.
 */
#include "server/actions.h"

#include <algorithm>
#include <functional>

#include "Classes/lib/json.h"
#include "server/answers.h"

namespace server {
namespace {

// answerTo starts each reply with agreed, and a handler that must know whether pay succeeded
// compares the reply's code with it.
enum Code : int { agreed = 1000, refused = 1001, thrownOut = 1010, pointsTooShort = 1104 };

// createRole copies these members first and lays the request's save data over them, so they hold
// for whatever the client leaves out.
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
// kFirstCells has to match the bagsize in kNewRole, since sendRole adds the bought cells to it.
constexpr int kFirstSpirit = 1000, kFirstCells = 72, kCellsPrice = 10;
constexpr int kPoints = 503037;  // the item that stands for them
// Levels that aren't listed cost nothing: enterLevel returns at once for them.
const std::map<int, int> kEntryPrices = {{700003, 10}};

/// What a won level may give: spirit, aura and points.
constexpr const char* kCards = R"([{"A2": 503031, "A4": 200}, {"A2": 503031, "A4": 100}, {"A2": 503031, "A4": 50},
    {"A2": 503035, "A4": 10}, {"A2": 503037, "A4": 5}])";

// Holds references to what answerTo owns or has looked up, so it must not outlive that call.
struct Visit {
  const Json::Value& request;
  const long now;
  World& world;
  Json::Value& role;  // who asks; an empty one that nobody keeps when he has none
  Json::Value& reply;

  // This only fills in the reply. The handler goes on unless it returns, and earlier changes to
  // the role aren't undone, so check before changing anything.
  void refuse(Code code, const char* text) { reply["code"] = code, reply["errorMsg"] = text; }
  std::string text(const char* key) const { return getStringValueFromJson(request[key]); }
};

/// Parts that are absent have not changed, nor has any level that isn't named.
void keepUserData(const Json::Value& request, Json::Value& role) {
  // The merge is one level deep: an uploaded bag in savedata replaces the old bag whole, while the
  // pets stay as they are if the request lacks them.
  for (const char* parts : {"savedata", "lvdata"})
    if (request[parts].isObject())
      for (const auto& part : request[parts].getMemberNames()) role[parts][part] = request[parts][part];
}

// Returns nothing, so callers see a failure only in the reply's code. A missing balance counts as
// 0, and a balance equal to the price is enough: 10 points pay a price of 10 and leave 0.
void pay(Visit& visit, int price) {
  const int point = getIntValueFromJson(visit.role["point"], 0);
  if (point < price) return visit.refuse(pointsTooShort, "点券不足");
  visit.role["point"] = point - price;
}

Json::Value briefly(const Json::Value& role) {
  Json::Value brief;
  for (const char* key : {"rid", "roleid", "rolename"}) brief[key] = role[key];
  brief["rolelv"] = getIntValueFromJson(role["savedata"]["role"]["rolelv"], 1);
  brief["expire"] = 0;
  brief["device"] = role["device"];
  return brief;
}

// --- What changes something. All other actions only answer.

void registerAccount(Visit& visit) {
  const std::string account = World::accountOf(visit.request);
  visit.reply["session"] = visit.world.signIn(account);
  // Set before the loop, so that an account without roles gets an empty list rather than none.
  visit.reply["roles"] = Json::arrayValue;
  for (const auto& role : visit.world.rolesOf(account)) visit.reply["roles"].append(briefly(role));
}

// The role is passed beside the visit because visit.role isn't the new one while a role is being
// created.
void sendRole(Visit& visit, Json::Value& role) {
  role["device"] = visit.request["uuid"];      // where it is played now
  Json::Value& bag = role["savedata"]["bag"];  // it may not know yet what was bought last
  // Raises the size but never lowers it: with 8 bought cells, a saved size of 72 becomes 80, while
  // 90 stays 90.
  if (bag.isObject() && role.isMember("cells"))
    bag["bagsize"] = std::max(getIntValueFromJson(bag["bagsize"], 0), kFirstCells + role["cells"].asInt());
  for (const char* key : {"rid", "point", "savedata"}) visit.reply[key] = role[key];
  for (const auto& [goods, price] : kPrices) visit.reply["prices"][std::to_string(goods)]["orignprice"] = price;
}

// Appends to the items that are already there, so it must run just once for a role. The spirit is
// set outright, whatever the upload said.
void fillBag(Json::Value& bag, int hero) {
  bag["spiritcount"] = kFirstSpirit;
  const auto weapons = parseJson(kFirstWeapons), others = parseJson(kFirstItems);
  for (const Json::Value& item : (*weapons)[std::to_string(hero)]) bag["item"].append(item);
  for (const Json::Value& item : *others) bag["item"].append(item);
}

void createRole(Visit& visit) {
  const int hero = getIntValueFromJson(visit.request["roleid"], 0);
  const std::string name = visit.text("rolename");
  // Checked before the world creates anything, so a refusal leaves no half-made role behind.
  if (hero < 1 || hero > 5 || name.empty()) return visit.refuse(refused, "无法创建角色");
  Json::Value& role = visit.world.createRole(World::accountOf(visit.request));
  const auto fresh = parseJson(kNewRole);
  for (const auto& key : fresh->getMemberNames()) role[key] = (*fresh)[key];
  role["roleid"] = hero;
  role["rolename"] = name;
  // Skills and bag have to follow this step, because the upload may replace both parts of savedata
  // whole and would wipe them out.
  keepUserData(visit.request, role);
  const auto skills = parseJson(kFirstSkills);
  if (const auto own = std::to_string(hero); skills->isMember(own))
    role["savedata"]["role"]["roleskill"] = (*skills)[own];
  fillBag(role["savedata"]["bag"], hero);
  sendRole(visit, role);
}

void downloadRole(Visit& visit) {
  // If the request names no known role, visit.role is the empty one from answerTo, which has no
  // rid.
  if (visit.role.isMember("rid")) return sendRole(visit, visit.role);
  visit.refuse(refused, "角色不存在");
}

void bindGuest(Visit& visit) {
  Json::Value guest = visit.request;
  // The account is worked out twice from the same request, without cuid and with it, and the roles
  // go from the first to the second.
  guest.removeMember("cuid");
  visit.world.giveRoles(World::accountOf(guest), World::accountOf(visit.request));
}

void describeRole(Visit& visit) {
  if (!visit.role.isMember("rid")) return;  // somebody who only exists in the rankings
  const int level = briefly(visit.role)["rolelv"].asInt();
  Json::Value& shown = visit.reply["role"];
  shown["name"] = visit.role["rolename"];
  shown["roleid"] = visit.role["roleid"];
  shown["rolelv"] = level;
  // Derived from the level alone: level 12 shows 1200.
  shown["power"] = 100 * level;
  shown["popularity"] = 0;
  shown["equips"] = Json::arrayValue;
}

// Charges the price in kPrices, not one from the request. Nothing but the balance changes here.
void buyPurview(Visit& visit) {
  const auto price = kPrices.find(getIntValueFromJson(visit.request["goodsid"], 0));
  if (price == kPrices.end()) return visit.refuse(refused, "没有该商品");
  pay(visit, price->second);
}

/// Paid once, however often the answer gets lost.
void openCells(Visit& visit) {
  // The request names the total of opened cells, not how many to add. A repeated request therefore
  // asks for no more than the role has, and ends without a charge.
  const int cells = getIntValueFromJson(visit.request["index"], 0);
  if (cells <= getIntValueFromJson(visit.role["cells"], 0)) return;
  pay(visit, kCellsPrice);
  if (visit.reply["code"] == agreed) visit.role["cells"] = cells;
}

void renameRole(Visit& visit) { visit.role["rolename"] = visit.request["new_name"]; }

// Keeps the amount until settleOrder adds it to the balance. Another order before that replaces
// it.
void order(Visit& visit) { visit.role["ordered"] = visit.request["point"]; }

void settleOrder(Visit& visit) {
  visit.role["point"] = getIntValueFromJson(visit.role["point"], 0) + getIntValueFromJson(visit.role["ordered"], 0);
  // Without this, each further poll would add the amount again. With 1000 points and an order of
  // 300, the first poll makes 1300 and the second adds 0.
  visit.role.removeMember("ordered");
}

/// What a level costs, in points. Whoever has left it in the middle goes on for nothing.
void enterLevel(Visit& visit) {
  enum Mode { asksPrice = 1, goesOn = 4 };
  enum State { hasPrice = 2, hasBeenReset = 8 };
  const int level = getIntValueFromJson(visit.request["levelid"], 0);
  const int mode = getIntValueFromJson(visit.request["mode"], 0);
  const auto price = kEntryPrices.find(level);
  if (price == kEntryPrices.end()) return;
  const Json::Value left = visit.role["lvdata"][std::to_string(level)];
  const bool canGoOn = left.isObject() && getIntValueFromJson(left["canenter"], 0) && left["spotdata"].isObject();
  // Any other mode is the entry itself, which is paid for even if a checkpoint is left.
  if (mode != asksPrice && mode != goesOn) return pay(visit, price->second);
  // Neither remaining mode charges. Both get the checkpoint if there is one; otherwise goesOn
  // learns that it is gone, and asksPrice gets the price.
  if (canGoOn) {
    visit.reply["spotdata"] = left["spotdata"];
  } else if (mode == goesOn) {
    visit.reply["state"] = hasBeenReset;
  } else {
    visit.reply["state"] = hasPrice;
    visit.reply["price"]["A2"] = kPoints;
    visit.reply["price"]["A4"] = price->second;
  }
}

/// A report whose answer was lost comes again: that is no second victory.
void leaveLevel(Visit& visit) {
  // cards refers to the role's member and isn't a copy, so the reply below has the new cards after
  // an assignment and the kept ones after a repeated report.
  const Json::Value &began = visit.request["entrytime"], &cards = visit.role["cards"];
  // The entry time tells one visit to the level from the next. A time of 0 can't do that, so it
  // counts as new each time.
  if (began != visit.role["rewarded"] || began == 0) {
    visit.role["rewarded"] = began;
    // A defeat stores an empty list, which also clears cards left over from an earlier victory.
    visit.role["cards"] = getIntValueFromJson(visit.request["result"], 0) ? *parseJson(kCards) : Json::arrayValue;
  }
  visit.reply["list"] = cards;
}

/// Each card that he throws away first costs twice as much as the one before.
void drawCard(Visit& visit) {
  const Json::Value &cards = visit.role["cards"], &removed = visit.request["removed"];
  std::vector<Json::Value> left(cards.begin(), cards.end());
  // Going backwards keeps the smaller indexes valid: of five cards, [1, 3] takes out 3, then 1,
  // and leaves 0, 2 and 4. A negative index becomes huge in the cast and is skipped like any other
  // that is out of range.
  for (auto card = removed.end(); card != removed.begin();)  // the last first: they are in order
    if (const auto i = static_cast<size_t>(getIntValueFromJson(*--card, 0)); i < left.size())
      left.erase(left.begin() + static_cast<long>(i));
  if (left.empty()) return visit.refuse(refused, "没有奖励牌");
  // The sum of 40, 80, 160 and so on: nothing thrown away costs 0, one card 40, two 120, four 600.
  pay(visit, 40 * ((1 << (cards.size() - left.size())) - 1));
  if (visit.reply["code"] != agreed) return;
  // The time picks the card: at 1002 with three left, 1002 % 3 is 0, the first.
  visit.reply["reward"].append(left[static_cast<size_t>(visit.now) % left.size()]);
  // This comes last because cards refers to the removed member. A second draw then finds no cards
  // and is refused.
  visit.role.removeMember("cards");
}

// Keyed by the bare action name, so answers that differ only by type share a handler.
const std::map<std::string, void (*)(Visit&)> kDeeds = {
    {"register", registerAccount}, {"rolecreate", createRole}, {"roledata", downloadRole},
    {"bindguest", bindGuest},      {"roleinfo", describeRole}, {"buypurview", buyPurview},
    {"buybag", openCells},         {"rolerename", renameRole}, {"order", order},
    {"orderpolling", settleOrder}, {"levelenter", enterLevel}, {"lvvictory", leaveLevel},
    {"lvlottery", drawCard},
};

/// "$now" and "$now+60" stand for a time, "$point" for what the role has, "$.levelid" for the request's.
void fillIn(Json::Value& value, const Visit& visit) {
  if (value.isObject() || value.isArray()) {
    for (auto& member : value) fillIn(member, visit);
  } else if (value.isString() && value.asString().starts_with("$")) {
    const std::string word = value.asString();
    // The order of these tests matters: whatever isn't a time or a request field is taken as the
    // name of a role's member. atoi reads "+60" as 60 and an empty rest as 0.
    if (word.starts_with("$now"))
      value = Json::Int64(visit.now) + std::atoi(word.c_str() + 4);
    else if (word.starts_with("$."))
      value = visit.request[word.substr(2)];
    else
      value = visit.role[word.substr(1)];
  }
}

}  // namespace

Json::Value answerTo(const Json::Value& request, long now, World& world) {
  const std::string name = getStringValueFromJson(request["action"]);
  // A template for this very type wins over the general one. A request without a type is looked up
  // as type 0 first.
  auto answer = kAnswers.find(name + " " + std::to_string(getIntValueFromJson(request["type"], 0)));
  if (answer == kAnswers.end()) answer = kAnswers.find(name);
  Json::Value reply, nobody;
  reply["code"] = agreed;
  reply["servicetime"] = Json::Int64(now);
  Json::Value* own = world.findRole(request["rid"]);
  // Without a known role, handlers write to nobody, which is dropped at the end, so they need no
  // null check.
  Visit visit{request, now, world, own ? *own : nobody, reply};
  // register is let through because it is what signs an account in.
  if (name != "register" && !world.isSignedIn(request)) {
    visit.refuse(thrownOut, "您的账号在别处登录");
  } else {
    // Before the handler, so that it works on the latest save: roledata sends savedata back.
    keepUserData(request, visit.role);
    if (const auto deed = kDeeds.find(name); deed != kDeeds.end()) deed->second(visit);
    // Also reached when the handler has refused, since the uploaded data is in the role by then.
    world.store();
  }
  Json::Value whole = answer == kAnswers.end() ? Json::Value(Json::objectValue) : *parseJson(answer->second);
  fillIn(whole, visit);  // not the rest: that comes from players
  for (const auto& key : reply.getMemberNames()) whole[key] = reply[key];
  return whole;
}

}  // namespace server
