#include <algorithm>

#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "server/letters.h"
#include "server/people.h"
#include "server/rivals.h"

// Islands among the stars, held by players. `World::shared` has them: {"id", "holder", "since", "last": the holder
// before, "times": how often in a row the same player has taken the island again}. A role stores "snatching" for a day:
// {"fights", "searches", "open": the island for which it fights}. Its "attacks" are those on its islands.

namespace server {
namespace {

constexpr int kShown = 10, kIslands = 4 * kShown, kFightsADay = 3, kTiring = 20;
constexpr long kHour = 3600, kHours = 12;  // longest time for which a player can hold an island
constexpr int kSearchPrice = 5000;

/// The hourly yield of each kind of island at level 1.
constexpr struct {
  int item, amount;
  const char* name;
} kYields[] = {{ID_REWARD_SPIRIT_, 10'000, "聚魂岛"},
               {ID_REWARD_AURA_, 180, "栖霞岛"},
               {ID_EXPLOITS_, 100, "演武岛"},
               {ID_GHOST_COIN_, 2, "渡魂岛"},
               {502126, 1, "藏石岛"},
               {ID_POINT_, 2, "流金岛"}};
constexpr int kMonsters[] = {424, 411, 364, 422};

/// Returns whether a built-in character takes the island as soon as its holder's time is over. True for every third
/// one.
bool hasSettler(int id) { return id % 3 == 0; }
const Json::Value& settlerOf(int id) { return people()[static_cast<Json::ArrayIndex>(id / 3) % people().size()]; }

Json::Value makeIslands() {
  Json::Value all;
  for (int id = 1; id <= kIslands; ++id) {
    Json::Value& island = all.append({});
    island["id"] = id, island["holder"] = island["since"] = island["times"] = 0;
  }
  return all;
}

long hoursOf(const RequestContext& context, const Json::Value& island) {
  return std::min<long>(kHours, (context.now - timeIn(island["since"])) / kHour);
}

Json::Value yieldOf(const Json::Value& island, long hours) {
  const int id = island["id"].asInt();
  const auto& yield = kYields[id % std::size(kYields)];
  return thing(yield.item, yield.amount * (1 + id % 3) * static_cast<int>(hours));
}

/// Returns for how many hours a holder gets no yield if another player takes the island.
long hoursLost(long hours) { return hours / 4; }

/// Sends the yield to the holder by mail, and clears the island. Returns false if there was no yield yet.
bool release(const RequestContext& context, Json::Value& island, bool isTaken = false) {
  const long all = hoursOf(context, island), hours = all - (isTaken ? hoursLost(all) : 0);
  Json::Value* holder = context.world.findRole(island["holder"]);
  if (holder && hours) {
    Json::Value things;
    things.append(yieldOf(island, hours));
    sendLetter(*holder, isTaken ? "仙岛被人夺走了，这是您守岛所得。" : "仙岛的奖励已送到，请查收。", things);
  }
  if (island["holder"] != 0) island["last"] = island["holder"];
  island["holder"] = 0;
  return hours > 0;
}

Json::Value& islands(RequestContext& context) {
  Json::Value& all = context.world.shared("islands");
  if (!all.isArray()) all = makeIslands();
  for (Json::Value& island : all) {
    if (hoursOf(context, island) < kHours) continue;
    if (island["holder"] != 0) release(context, island);
    const int id = island["id"].asInt(), hours = id % 4;
    if (!hasSettler(id)) continue;
    island["holder"] = settlerOf(id)["rid"], island["times"] = hours;
    island["since"] = Json::Int64(context.now - hours * kHour);
  }
  return all;
}

template <class Fits>
Json::Value* find(RequestContext& context, Fits fits) {
  Json::Value& all = islands(context);
  const auto found = std::ranges::find_if(all, fits);
  return found == all.end() ? nullptr : &*found;
}
Json::Value* byId(RequestContext& context, int id) {
  return find(context, [id](const Json::Value& island) { return island["id"] == id; });
}
Json::Value* heldBy(RequestContext& context, int rid) {
  return find(context, [rid](const Json::Value& island) { return rid && island["holder"] == rid; });
}

Json::Value describe(const RequestContext& context, const Json::Value& island) {
  const int id = island["id"].asInt();
  Json::Value said;
  said["island_id"] = id, said["level"] = 1 + id % 3;
  said["name"] = kYields[id % std::size(kYields)].name;
  said["reward"] = yieldOf(island, 1);
  said["reward_total"] = yieldOf(island, kHours);
  said["occupant_id"] = island["holder"], said["occupant_data_id"] = kMonsters[id % std::size(kMonsters)];
  said["reset_time"] = said["wastage_num"] = 0;
  if (island["holder"] == 0) return said;
  const Json::Value& holder = findPerson(context.world, island["holder"]);
  said["occupant_data_id"] = holder["roleid"], said["occupant_name"] = holder["rolename"];
  said["occupant_power"] =
      island["holder"] == ridOf(context) ? profileValue(holder, "power") : displayedPower(context, holder);
  said["taoismtype"] = 1 + id % 7;
  said["reset_time"] = Json::Int64(timeIn(island["since"]) + kHours * kHour);
  said["wastage_num"] = island["times"], said["wastage_base"] = kTiring;
  const long hours = hoursOf(context, island);
  if (hours) said["cur_reward"] = yieldOf(island, hours);
  if (const long lost = hoursLost(hours)) said["loss_reward"] = yieldOf(island, lost);
  return said;
}

// --- Lists of islands

/// Replies with ten islands: the first ones, and the player's own. With `others`, each search shows other ones.
void tellIslands(RequestContext& context, bool others) {
  Json::Value& day = context.today("snatching");
  if (others) day["searches"] = day["searches"].asInt() + 1;
  constexpr int kFurther = kIslands / kShown - 1;
  const int before = others ? (1 + day["searches"].asInt() % kFurther) * kShown : 0, own = ridOf(context);
  Json::Value& list = context.reply["islandlist"] = Json::arrayValue;
  constexpr Json::ArrayIndex kInTheMiddle = 3;  // index of the player's own island in the list
  const Json::Value* ownIsland = others ? nullptr : heldBy(context, own);
  for (const Json::Value& island : islands(context)) {
    if (ownIsland && list.size() == kInTheMiddle) list.append(describe(context, *ownIsland));
    if (const int id = island["id"].asInt(); id > before && list.size() < kShown && island["holder"] != own)
      list.append(describe(context, island));
  }
  context.reply["left_snatch_count"] = kFightsADay - day["fights"].asInt();
  context.reply["search_cost"] = thing(ID_REWARD_SPIRIT_, kSearchPrice);
}

void listIslands(RequestContext& context) { tellIslands(context, context.number("is_search") != 0); }

void showIsland(RequestContext& context) {
  const int holder = context.number("occupant_id");
  const Json::Value* island = holder ? heldBy(context, holder) : byId(context, context.number("island_id"));
  if (!island) return context.refuse(refused, holder ? "他没有占领仙岛" : "没有这座仙岛");
  const Json::Value said = describe(context, *island);
  context.say(said);
  context.reply["map_id"] = (said["island_id"].asInt() - 1) / kShown + 1;
}

// --- Fights

/// Starts a fight for an island. It only counts when its end is reported, or when the player attacks another island
/// instead. So if the reply got lost or the game has ended, the player can attack the same island again.
void begin(RequestContext& context) {
  Json::Value& day = context.today("snatching");
  const Json::Value* island = byId(context, context.number("island_id"));
  if (!island) return context.refuse(refused, "没有这座仙岛");
  const bool leavesOther = day.isMember("open") && day["open"] != (*island)["id"];
  const int fights = day["fights"].asInt() + static_cast<int>(leavesOther);
  const bool isSame = (*island)["holder"] == context.number("occupant_id"), mayFight = fights < kFightsADay;
  context.reply["result"] = isSame && mayFight ? 1 : 0;
  if (!isSame || !mayFight) {
    context.reply["errorMsg"] = mayFight ? "仙岛刚刚易主，请重新查看" : "今日抢夺次数已用完";
    context.reply["island_info"] = describe(context, *island);
    return;
  }
  day["fights"] = fights, day["open"] = (*island)["id"];
  context.reply["power"] = profileValue(context.role, "power");
  if ((*island)["holder"] != 0)
    context.reply["occupant"] =
        profileValue(defender(context, findPerson(context.world, (*island)["holder"])), "rival");
}

Json::Value attack(const RequestContext& context, const Json::Value& island, const Json::Value& attacker, bool won) {
  Json::Value entry = describe(context, island);
  entry["occupant_id"] = attacker["rid"], entry["occupant_name"] = attacker["rolename"];
  entry["result"] = entry["can_revenge"] = won ? 1 : 0;
  entry["snatch_time"] = Json::Int64(context.now);
  return entry;
}

/// Returns whether another player has taken the island during the fight. A built-in character that has moved in since
/// doesn't count: the island still goes to the winner.
bool hasChangedHands(const RequestContext& context, const Json::Value& island) {
  const int holder = number(island["holder"]);
  return holder != context.number("occupant_id") && holder != ridOf(context) && context.world.findRole(holder);
}

/// Refuses a victory because the island has a new holder. The fight isn't counted, and the new list is free.
void tellChange(RequestContext& context) {
  tellIslands(context, context.request["is_search_list"].asBool());
  context.reply.removeMember("search_cost");
  context.reply["errorMsg"] = "仙岛刚刚易主，请重新查看";
}

/// Ends a fight for an island. A player holds one island at a time. So the late report of a victory has no effect if
/// the player has taken another island since.
void end(RequestContext& context) {
  const bool won = context.number("iswin") != 0;
  Json::Value* island = byId(context, context.number("island_id"));
  const bool isTooLate = island && hasChangedHands(context, *island);
  Json::Value &day = context.today("snatching"), open;
  if (day.removeMember("open", &open) && !(won && isTooLate)) day["fights"] = day["fights"].asInt() + 1;
  if (!island) return context.refuse(refused, "没有这座仙岛");
  if (won && isTooLate) return tellChange(context);
  if (Json::Value* holder = isTooLate ? nullptr : context.world.findRole((*island)["holder"]))
    (*holder)["attacks"].append(attack(context, *island, context.role, won));
  if (context.request["revenge"].asBool())
    for (Json::Value& entry : context.role["attacks"])
      if (entry["occupant_id"] == context.number("occupant_id")) entry["can_revenge"] = 0;
  Json::Value* last = heldBy(context, ridOf(context));
  const bool isLate = last && getLongValueFromJson(context.request["time"], context.now) < timeIn((*last)["since"]);
  if (won && !isLate) {
    if (last && release(context, *last)) context.reply["mailmark"] = 1;
    if (last != island) release(context, *island, true);
    const bool isAgain = (*island)["last"] == ridOf(context);
    (*island)["times"] = isAgain ? number((*island)["times"]) + 1 : 0;
    (*island)["holder"] = ridOf(context), (*island)["since"] = Json::Int64(context.now);
  }
  tellIslands(context, !won && context.request["is_search_list"].asBool());
}

/// Replies with the attacks on the player's islands. For a new role it invents two, so that revenge is possible.
void listAttacks(RequestContext& context) {
  constexpr Json::ArrayIndex kRemembered = 20;
  Json::Value& attacks = context.role["attacks"];
  if (!attacks.isArray())
    for (const int id : {6, 3}) attacks.append(attack(context, *byId(context, id), settlerOf(id), id == 3));
  while (attacks.size() > kRemembered) attacks.removeIndex(0, nullptr);
  Json::Value& told = context.reply["log"] = Json::arrayValue;  // latest first
  for (Json::ArrayIndex i = attacks.size(); i > 0; --i) told.append(attacks[i - 1]);
}

void giveUp(RequestContext& context) {
  Json::Value* island = heldBy(context, ridOf(context));
  if (!island)
    context.reply["errorMsg"] = "你已失去这座仙岛";
  else if (release(context, *island))
    context.reply["mailmark"] = 1;
  else
    context.reply["msg"] = "放弃成功！占领不满一小时，没有奖励。";
  if (!island) island = byId(context, context.number("island_id"));
  if (island) context.reply["island_info"] = describe(context, *island);
}

/// Sends the rewards for islands whose time is over.
const Greeting rewards([](RequestContext& context) { islands(context); }, Greeting::sendsLetters);
const Actions registration = {{"islandlist", "{}", listIslands}, {"islandinfo", "{}", showIsland},
                              {"snatchisland", "{}", begin},     {"snatchend", "{}", end},
                              {"defenselog", "{}", listAttacks}, {"receivereward 42", "{}", giveUp}};

}  // namespace
}  // namespace server
