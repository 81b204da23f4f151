/*
 * Keeps the state of a guild's buildings as JSON and handles the requests to build, upgrade and
 * protect them. Works are a pair of times in a building's entry: `begin` writes `since` and
 * `until`, and the mere presence of `until` means that works are running. The level rises only in
 * `finish`, which is reached from `goOn` once the time is over, or from a handler after a payment.
 * Materials leave the stock when an upgrade starts, not when it ends. Handlers check everything
 * that could refuse a request before they charge for it, and change the guild last.
 */
#include <algorithm>

#include "Classes/lib/item_ids.h"
#include "server/actions/guild/guilds.h"
#include "server/prices.h"
#include "server/tables.h"

// Buildings: their state, how they are built, and how they are upgraded.

namespace server::guilds {
namespace {

// The same for a new building and for an upgrade from any level.
constexpr long kWorks = 20;  // seconds
constexpr int kHighest = 10;
constexpr int kMoreTimes = 5, kPriceOfMore = 50;  // more uses today for all members, and their price in points

// Adds an empty entry if the building has none, as the non-const operator[] of JsonCpp does. Check
// ids from a request with `exists` first, or they end up as entries in the guild.
Json::Value& buildingIn(Json::Value& guild, int id) { return guild["buildings"][std::to_string(id)]; }

// --- Conditions for an upgrade

struct Material {
  int id, forEachLevel, from;
};
// The amount needed is `forEachLevel` times the current level, and a material is needed only from
// level `from` on. Level 3 needs 30, 15 and none of the third; level 4 needs 40, 20 and 12.
constexpr Material kMaterials[] = {{502000, 10, 1}, {502001, 5, 1}, {502002, 3, 4}};

/// Returns the materials for the next level: {"502000": {"num": in stock, "requirenum"}}
Json::Value materialsFor(const Json::Value& guild, int building) {
  // An object from the start, so that a building of level 0, which needs nothing, yields {}
  // instead of null.
  Json::Value all(Json::objectValue);
  const int level = levelOf(guild, building);
  for (const auto& [id, forEachLevel, from] : kMaterials) {
    // Compares the current level, not the one to be reached.
    if (level < from) continue;
    Json::Value& one = all[std::to_string(id)];
    one["num"] = number(guild["stock"][std::to_string(id)]), one["requirenum"] = forEachLevel * level;
  }
  return all;
}

/// Returns the reason why a building can't be upgraded, or null if it can.
const char* whyNot(const Json::Value& guild, int building) {
  // The guild is const here, so looking up a missing building yields null and adds no entry.
  const Json::Value& own = guild["buildings"][std::to_string(building)];
  if (levelOf(guild, building) < 1) return "建筑尚未建成";
  if (own.isMember("until")) return "建筑正在施工";
  if (levelOf(guild, building) >= kHighest) return "已达到最高等级";
  // The hall caps the others: they can reach its level but not pass it. The hall itself is held
  // back by `exp` instead, so at level 3 it needs 150.
  if (building != hall && levelOf(guild, building) >= levelOf(guild, hall)) return "建筑等级不能超过议事楼";
  if (building == hall && number(guild["exp"]) < expFor(levelOf(guild, hall))) return "仙盟建设度不足";
  const Json::Value materials = materialsFor(guild, building);
  const auto isShort = [](const Json::Value& one) { return one["num"].asInt() < one["requirenum"].asInt(); };
  return std::any_of(materials.begin(), materials.end(), isShort) ? "仓库材料不足" : nullptr;
}

// Starts works without any check or payment, and would overwrite the times of running ones.
// Callers make sure first that `until` is absent.
void begin(const RequestContext& context, Json::Value& guild, int building) {
  Json::Value& own = buildingIn(guild, building);
  own["since"] = Json::Int64(context.now), own["until"] = Json::Int64(context.now + kWorks);
}

// Takes what the next level costs. Requires that `whyNot` has returned null, since the stock isn't
// checked again and could become negative. Must run before `finish`: the amounts depend on the
// current level, so from level 2 it takes 20 and 10, but after the rise it would take 30 and 15.
void useMaterials(Json::Value& guild, int building) {
  const Json::Value materials = materialsFor(guild, building);
  for (const std::string& id : materials.getMemberNames())
    guild["stock"][id] = materials[id]["num"].asInt() - materials[id]["requirenum"].asInt();
  // What exceeds the need is kept: a hall of level 3 with 180 goes on with 30.
  if (building == hall) guild["exp"] = number(guild["exp"]) - expFor(levelOf(guild, hall));
}

// Raises the level by one, which turns a building site into level 1, and clears all traces of the
// works. Without removing `until`, the building would still count as in works and rise again at
// the next `goOn`. Shields stay.
void finish(Json::Value& guild, int building) {
  Json::Value& own = buildingIn(guild, building);
  own["level"] = number(own["level"]) + 1;
  for (const char* key : {"since", "until", "frozen"}) own.removeMember(key);
}

}  // namespace

/// Returns the ids of all buildings with a function. The town's other houses are building sites.
std::vector<int> buildings() {
  std::vector<int> all;
  for (const Json::Value& house : rowsOf("guildtown_building"))
    if (house.isMember("help_list")) all.push_back(number(house["id"]));
  return all;
}

// Callers take a level below 1 as not built yet, which includes a building whose first works are
// still running.
int levelOf(const Json::Value& guild, int building) {
  return number(guild["buildings"][std::to_string(building)]["level"]);
}
// The `exp` that the hall needs, and uses up, to leave `level`: 50 at level 1, 450 at level 9.
int expFor(int level) {
  constexpr int kForEach = 50;
  return kForEach * level;
}

// Also refuses the request if the building isn't built, so a caller only has to return.
bool isBuilt(RequestContext& context, const Json::Value& guild, int building) {
  if (levelOf(guild, building) < 1) context.refuse(refused, "建筑尚未建成");
  return levelOf(guild, building) > 0;
}

// --- Daily uses of a building

namespace {

// Returns how many uses all members together have today, or 0 for no limit. Extra uses count only
// where there is a limit: with 10 a day, one purchase of 5 makes 15.
int mostOf(const RequestContext& context, Json::Value& guild, int building) {
  const auto offers = Offers::all().find(building);
  const int usual = offers == Offers::all().end() ? 0 : offers->second.timesADay;
  return usual ? usual + number(today(context, guild)["more"][std::to_string(building)]) : 0;
}
// A reference into today's record, so that `useOnce` can write through it.
Json::Value& usedOf(const RequestContext& context, Json::Value& guild, int building) {
  return today(context, guild)["used"][std::to_string(building)];
}

}  // namespace

// Only checks, and refuses if nothing is left. The use itself must be counted with `useOnce`.
bool isLeft(RequestContext& context, Json::Value& guild, int building) {
  const int most = mostOf(context, guild, building);
  const bool left = !most || number(usedOf(context, guild, building)) < most;
  if (!left) context.refuse(refused, "今日全员的次数已用完");
  return left;
}

// Counts without looking at the limit, so ask `isLeft` first.
void useOnce(const RequestContext& context, Json::Value& guild, int building) {
  Json::Value& used = usedOf(context, guild, building);
  used = number(used) + 1;
}

// --- Changes over time

void goOn(const RequestContext& context, Json::Value& guild) {
  // The time from which interrupted works go on again; used below to move their end.
  const long peace = invade(context, guild);
  // The names are a copy, so entries may change during the loop.
  for (const std::string& id : guild["buildings"].getMemberNames()) {
    const int building = std::stoi(id);
    Json::Value& own = guild["buildings"][id];
    if (attackOn(context, guild, building) == attacked) {
      // A shield is spent before anything freezes, so works on a shielded building aren't
      // interrupted by this step.
      if (number(own["shields"]) > 0) {
        own["shields"] = number(own["shields"]) - 1;
        guild["invasion"]["shielded"] = true;
      } else if (own.isMember("until") && !own.isMember("frozen")) {
        // Set once per interruption, because a later value would lose time already worked. Works
        // begun during the invasion freeze at their own start, hence the maximum.
        own["frozen"] = Json::Int64(std::max(timeIn(own["since"]), timeIn(guild["invasion"]["begin"])));
      }
    }
    // Asks about the attack again, because spending a shield has changed the invasion since the
    // first check.
    if (!own.isMember("until") || attackOn(context, guild, building) == attacked) continue;
    Json::Value frozen;  // when the works were interrupted by an invasion
    // Moves the end by the length of the break. Works from 100 to 120, frozen at 110 with peace at
    // 500, end at 510: the 10 seconds that were left.
    if (own.removeMember("frozen", &frozen)) own["until"] = Json::Int64(timeIn(own["until"]) + peace - timeIn(frozen));
    if (timeIn(own["until"]) <= context.now) finish(guild, building);
  }
}

// --- Descriptions for replies

Json::Value describeBuilding(const RequestContext& context, Json::Value& guild, int building) {
  // The client gets these as numbers, so their order matters.
  enum State { foundation, constructing, normal, upgradable, upgrading };
  const Json::Value& own = buildingIn(guild, building);
  const int level = levelOf(guild, building);
  const bool isInWorks = own.isMember("until");
  const char* why = whyNot(guild, building);
  Json::Value said;
  said["id"] = building, said["level"] = level;
  // Works are tested before `why`, since `whyNot` also gives a reason while works run, and an
  // upgrade would otherwise show as `normal`.
  said["state"] = level ? isInWorks ? upgrading : why ? normal : upgradable : isInWorks ? constructing : foundation;
  // For frozen works this is still the old end; `goOn` moves it only after the attack.
  said["duration"] = Json::Int64(isInWorks ? kWorks : 0), said["completetime"] = Json::Int64(timeIn(own["until"]));
  said["frozenend"] = Json::Int64(timeIn(own["frozen"]));
  said["extrastate"] = attackOn(context, guild, building);
  const Json::Value& invasion = guild["invasion"];
  said["shieldend"] = attackOn(context, guild, building) == shielded ? invasion["end"] : 0;
  said["shield_num"] = number(own["shields"]);
  said["is_next_invasion"] = invasion["building"] == building && context.now < timeIn(invasion["begin"]) ? 1 : 0;
  said["upgradedesc"] = why ? why : "材料齐备，可以升级";
  const int most = mostOf(context, guild, building);
  said["totalremaintimes"] = most - number(usedOf(context, guild, building)), said["maxtotalremaintimes"] = most;
  // Remembers the level this member has been told, which `showBoard` compares later. Describing a
  // building therefore changes the guild, but only the player's own.
  if (isOwn(context, guild)) self(context, guild)["seen"][std::to_string(building)] = level;
  return said;
}

// The description common to all buildings, extended by the building's own offers if it has some.
Json::Value describeBoard(RequestContext& context, Json::Value& guild, int building) {
  Json::Value board = describeBuilding(context, guild, building);
  const auto offers = Offers::all().find(building);
  if (offers != Offers::all().end()) offers->second.show(context, guild, board);
  return board;
}

Json::Value describeBuildings(const RequestContext& context, Json::Value& guild) {
  Json::Value list(Json::objectValue);
  for (const int building : buildings()) list[std::to_string(building)] = describeBuilding(context, guild, building);
  return list;
}

namespace {

/// Copies the description of a building into the reply.
void tellBuilding(RequestContext& context, Json::Value& guild, int building) {
  context.say(describeBoard(context, guild, building));
  context.reply["type"] = done;
}

// Guards the handlers against ids without a function, before `buildingIn` could add an entry for
// them.
bool exists(int building) { return std::ranges::count(buildings(), building); }

void showBoard(RequestContext& context, Json::Value& guild) {
  const int building = context.number("buildingid");
  if (!exists(building)) return context.refuse(refused, "没有这座建筑");
  const Json::Value seen = self(context, guild)["seen"][std::to_string(building)];
  // If works have ended since the member was last told, say at level 2 and now 3, the client's
  // picture of the guild is outdated, so it gets the whole guild instead of one board. Null means
  // that the member hasn't been told a level yet.
  if (!seen.isNull() && seen != levelOf(guild, building)) return tellAll(context, guild, changed);
  if (building == hall) {  // with the whole guild, which this board shows
    tellAll(context, guild, done);
    context.reply["hall"] = describeBoard(context, guild, hall);
  } else {
    tellBuilding(context, guild, building);
  }
  context.reply["contribution"] = self(context, guild)["contribution"];
}

/// Replies with the buildings of any guild, or with one of them.
void listBuildings(RequestContext& context) {
  Json::Value* guild = find(context, context.number("gid"));
  if (!guild) return context.refuse(refused, "该仙盟已经不在了");
  const Json::Value town = describeTown(context, *guild);
  for (const char* key : {"gid", "monsterinvasion"}) context.reply[key] = town[key];
  const std::string only = std::to_string(context.number("bid"));
  // An id that isn't in the list gets all buildings.
  if (town["buildinglist"].isMember(only))
    context.reply["buildinglist"][only] = town["buildinglist"][only];
  else
    context.reply["buildinglist"] = town["buildinglist"];
}

// --- New buildings

void construct(RequestContext& context, Json::Value& guild) {
  const int building = context.number("buildingid");
  if (!exists(building)) return context.refuse(refused, "没有这座建筑");
  // Another member may have started or finished the building already. This comes before `take`, so
  // nobody pays for it twice.
  if (levelOf(guild, building) || buildingIn(guild, building).isMember("until"))
    return tellAll(context, guild, changed);
  const Json::Value& price = rowOf("guildtown_building", building)["build_price"];
  if (!take(context, guild, thing(number(price["price_id"]), number(price["amount"])))) return;
  begin(context, guild, building);
  note(context, guild, ridOf(context), "动工兴建了新的建筑");
  tellBuilding(context, guild, building);
}

// --- Upgrades

Json::Value priceAtOnce(const Json::Value& guild, int building) {
  // In points. A first construction has level 0 and is charged as level 1: 10 points, while a
  // building of level 4 costs 40.
  constexpr int kForEachLevel = 10;
  return thing(ID_POINT_, kForEachLevel * std::max(levelOf(guild, building), 1));
}

// Leaves `type` to the caller, as the same details serve both a plain answer and a question back.
void tellUpgrade(RequestContext& context, Json::Value& guild, int building) {
  const char* why = whyNot(guild, building);
  context.reply["level"] = levelOf(guild, building) + 1;
  context.reply["upgradematerial"] = materialsFor(guild, building);
  context.reply["updoneprice"] = priceAtOnce(guild, building);
  context.reply["upcompletetime"] = Json::Int64(context.now + kWorks);
  context.reply["upgradeable"] = why ? 0 : 1;
  context.reply["upgradelimitdesc"] = why ? why : "";
}

/// Makes a handler for works on the building that the request names. If the works have begun or ended since the client
/// has asked, replies with the guild as it is now.
template <bool areRunning, void (*act)(RequestContext&, Json::Value& guild, int building)>
void at(RequestContext& context, Json::Value& guild) {
  const int building = context.number("bid");
  if (!exists(building)) return context.refuse(refused, "没有这座建筑");
  // Also protects the handlers behind it: `begin` can't overwrite running works, and `endWorks`
  // can't raise a level without any.
  if (buildingIn(guild, building).isMember("until") != areRunning) return tellAll(context, guild, changed);
  act(context, guild, building);
}

void showUpgrade(RequestContext& context, Json::Value& guild, int building) {
  tellUpgrade(context, guild, building);
  context.reply["type"] = done;
}

bool mayUpgrade(RequestContext& context, const Json::Value& guild, int building) {
  const char* why = whyNot(guild, building);
  if (why) context.refuse(refused, why);
  return !why;
}

/// Upgrades a building. If the stock of materials isn't what the client has shown, asks the player again.
void upgrade(RequestContext& context, Json::Value& guild, int building) {
  if (!mayUpgrade(context, guild, building)) return;
  // The client sends back the stock it has shown, as plain numbers by material id.
  const Json::Value materials = materialsFor(guild, building), known = context.request["upgradematerial"];
  for (const std::string& id : materials.getMemberNames())
    if (number(known[id]) != materials[id]["num"].asInt()) {
      tellUpgrade(context, guild, building);
      context.reply["type"] = asksBack, context.reply["desc"] = "仓库的材料有了变化，仍要升级吗？";
      return;
    }
  useMaterials(guild, building);
  begin(context, guild, building);
  tellBuilding(context, guild, building);
}

// The way without the comparison of the stock, so it doesn't ask back. The conditions are still
// checked, since the materials may have become too few.
void upgradeAnyway(RequestContext& context, Json::Value& guild, int building) {
  if (!mayUpgrade(context, guild, building)) return;
  useMaterials(guild, building);
  begin(context, guild, building);
  context.reply["reward"] = Json::arrayValue;
  tellAll(context, guild, done);
}

void upgradeAtOnce(RequestContext& context, Json::Value& guild, int building) {
  // The order matters: points are taken only if the upgrade is possible. The materials are needed
  // as well, since the points replace only the waiting.
  if (!mayUpgrade(context, guild, building) || !take(context, guild, priceAtOnce(guild, building))) return;
  useMaterials(guild, building);
  finish(guild, building);
  context.reply["reward"] = Json::arrayValue;
  tellAll(context, guild, done);
}

void showPriceOfEnd(RequestContext& context, Json::Value& guild, int building) {
  context.reply["type"] = done, context.reply["price"] = priceAtOnce(guild, building);
}

// Costs the full price however little time is left, but no materials, which an upgrade has used at
// its start. Frozen works can be ended too, as `finish` removes `frozen`.
void endWorks(RequestContext& context, Json::Value& guild, int building) {
  if (!take(context, guild, priceAtOnce(guild, building))) return;
  finish(guild, building);
  context.reply["reward"] = Json::arrayValue;
  tellBuilding(context, guild, building);
}

// --- More uses today, for all members

/// Returns the building for which the requested service sells more uses, or 0.
int buildingOf(const RequestContext& context) {
  // A service of 0 marks offers without such a sale. They are skipped, or a request of type 0
  // would match them.
  for (const auto& [building, offers] : Offers::all())
    if (offers.service && offers.service == context.number("type")) return building;
  return 0;
}

// The price doesn't depend on the building, so the request isn't looked at.
void namePriceOfMore(RequestContext& context, Json::Value&) {
  context.reply["price"] = thing(ID_POINT_, kPriceOfMore), context.reply["increasetime"] = kMoreTimes;
}

void buyMore(RequestContext& context, Json::Value& guild) {
  const int building = buildingOf(context);
  if (!building) return context.refuse(refused, "没有该商品");
  if (!isBuilt(context, guild, building) || !take(context, guild, thing(ID_POINT_, kPriceOfMore))) return;
  Json::Value& more = today(context, guild)["more"][std::to_string(building)];
  // Purchases add up: two on the same day give 10 more uses.
  more = number(more) + kMoreTimes;
  tellBuilding(context, guild, building);
}

void buyShields(RequestContext& context, Json::Value& guild) {
  constexpr int kService = 20084, kShields = 2;
  const int building = context.number("bid");
  if (!isBuilt(context, guild, building) || !take(context, guild, thing(ID_POINT_, kPrices.at(kService)))) return;
  Json::Value& shields = buildingIn(guild, building)["shields"];
  shields = number(shields) + kShields;
  // Applies a new shield at once: if the building is under attack and had none, one of the two is
  // spent here, and its frozen works can go on before the reply is made.
  goOn(context, guild);
  tellAll(context, guild, done);
}

// The flag of `at` tells which state a request expects: false for starting works, true for ending
// them early. `listBuildings` stands without `forMembers`, because it takes the guild from the
// request and serves other guilds too.
const Actions registration = {{"gbuildinginfo", "{}", forMembers<showBoard>},
                              {"gblist", "{}", listBuildings},
                              {"gconstruction", "{}", forMembers<construct>},
                              {"gbupinfo", "{}", forMembers<at<false, showUpgrade>>},
                              {"gbup", "{}", forMembers<at<false, upgrade>>},
                              {"gbupconditional", "{}", forMembers<at<false, upgradeAnyway>>},
                              {"gbupdone", "{}", forMembers<at<false, upgradeAtOnce>>},
                              {"gbdoneinfo", "{}", forMembers<at<true, showPriceOfEnd>>},
                              {"gbdone", "{}", forMembers<at<true, endWorks>>},
                              {"gbuypurviewprice", "{}", forMembers<namePriceOfMore>},
                              {"gbuypurview", "{}", forMembers<buyMore>},
                              {"gbuyprotected", "{}", forMembers<buyShields>}};

}  // namespace
}  // namespace server::guilds
