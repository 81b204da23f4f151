#include <algorithm>

#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "server/letters.h"
#include "server/people.h"
#include "server/rivals.h"

// Islands among the stars. The world keeps them: {"id", "holder", "since", "last": the holder before, "times": how
// often in a row the same player has taken the island again}. A role keeps "snatching" for a day: {"fights",
// "searches", "open": the island for which it fights}. Its "attacks" are those on its islands.

namespace server {
namespace {

constexpr int kShown = 10, kIslands = 4 * kShown, kFightsADay = 3, kTiring = 20;
constexpr long kHour = 3600, kHours = 12;  // for which one may keep an island
constexpr int kSearchPrice = 5000;

/// What an island of each kind yields in an hour, on its first level.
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

/// Every third one has somebody who lives here: he takes it as soon as nobody has for so long.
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

long hoursOf(const Visit& visit, const Json::Value& island) {
  return std::min<long>(kHours, (visit.now - timeIn(island["since"])) / kHour);
}

Json::Value yieldOf(const Json::Value& island, long hours) {
  const int id = island["id"].asInt();
  const auto& yield = kYields[id % std::size(kYields)];
  return thing(yield.item, yield.amount * (1 + id % 3) * static_cast<int>(hours));
}

/// Of so many hours whoever loses the island to somebody else loses a part.
long hoursLost(long hours) { return hours / 4; }

/// What it has brought him so far comes by mail. False when it hasn't brought anything yet.
bool free(const Visit& visit, Json::Value& island, bool isTaken = false) {
  const long all = hoursOf(visit, island), hours = all - (isTaken ? hoursLost(all) : 0);
  Json::Value* holder = visit.world.findRole(island["holder"]);
  if (holder && hours) {
    Json::Value things;
    things.append(yieldOf(island, hours));
    sendLetter(*holder, isTaken ? "仙岛被人夺走了，这是您守岛所得。" : "仙岛的奖励已送到，请查收。", things);
  }
  if (island["holder"] != 0) island["last"] = island["holder"];
  island["holder"] = 0;
  return hours > 0;
}

Json::Value& islands(Visit& visit) {
  Json::Value& all = visit.world.shared("islands");
  if (!all.isArray()) all = makeIslands();
  for (Json::Value& island : all) {
    if (hoursOf(visit, island) < kHours) continue;
    if (island["holder"] != 0) free(visit, island);
    const int id = island["id"].asInt(), hours = id % 4;
    if (!hasSettler(id)) continue;
    island["holder"] = settlerOf(id)["rid"], island["times"] = hours;
    island["since"] = Json::Int64(visit.now - hours * kHour);
  }
  return all;
}

template <class Fits>
Json::Value* find(Visit& visit, Fits fits) {
  Json::Value& all = islands(visit);
  const auto found = std::ranges::find_if(all, fits);
  return found == all.end() ? nullptr : &*found;
}
Json::Value* byId(Visit& visit, int id) {
  return find(visit, [id](const Json::Value& island) { return island["id"] == id; });
}
Json::Value* heldBy(Visit& visit, int rid) {
  return find(visit, [rid](const Json::Value& island) { return rid && island["holder"] == rid; });
}

Json::Value describe(const Visit& visit, const Json::Value& island) {
  const int id = island["id"].asInt();
  Json::Value said;
  said["island_id"] = id, said["level"] = 1 + id % 3;
  said["name"] = kYields[id % std::size(kYields)].name;
  said["reward"] = yieldOf(island, 1);
  said["reward_total"] = yieldOf(island, kHours);
  said["occupant_id"] = island["holder"], said["occupant_data_id"] = kMonsters[id % std::size(kMonsters)];
  said["reset_time"] = said["wastage_num"] = 0;
  if (island["holder"] == 0) return said;
  const Json::Value& holder = findPerson(visit.world, island["holder"]);
  said["occupant_data_id"] = holder["roleid"], said["occupant_name"] = holder["rolename"];
  said["occupant_power"] = island["holder"] == ridOf(visit) ? sayOf(holder, "power") : powerBeside(visit, holder);
  said["taoismtype"] = 1 + id % 7;
  said["reset_time"] = Json::Int64(timeIn(island["since"]) + kHours * kHour);
  said["wastage_num"] = island["times"], said["wastage_base"] = kTiring;
  const long hours = hoursOf(visit, island);
  if (hours) said["cur_reward"] = yieldOf(island, hours);
  if (const long lost = hoursLost(hours)) said["loss_reward"] = yieldOf(island, lost);
  return said;
}

// --- Lists

/// The first ten, with his own; or others, further away each time.
void tellIslands(Visit& visit, bool others) {
  Json::Value& day = visit.today("snatching");
  if (others) day["searches"] = day["searches"].asInt() + 1;
  constexpr int kFurther = kIslands / kShown - 1;
  const int before = others ? (1 + day["searches"].asInt() % kFurther) * kShown : 0, own = ridOf(visit);
  Json::Value& list = visit.reply["islandlist"] = Json::arrayValue;
  constexpr Json::ArrayIndex kInTheMiddle = 3;  // where his own is seen at once
  const Json::Value* his = others ? nullptr : heldBy(visit, own);
  for (const Json::Value& island : islands(visit)) {
    if (his && list.size() == kInTheMiddle) list.append(describe(visit, *his));
    if (const int id = island["id"].asInt(); id > before && list.size() < kShown && island["holder"] != own)
      list.append(describe(visit, island));
  }
  visit.reply["left_snatch_count"] = kFightsADay - day["fights"].asInt();
  visit.reply["search_cost"] = thing(ID_REWARD_SPIRIT_, kSearchPrice);
}

void listIslands(Visit& visit) { tellIslands(visit, visit.number("is_search") != 0); }

void showIsland(Visit& visit) {
  const int holder = visit.number("occupant_id");
  const Json::Value* island = holder ? heldBy(visit, holder) : byId(visit, visit.number("island_id"));
  if (!island) return visit.refuse(refused, holder ? "他没有占领仙岛" : "没有这座仙岛");
  const Json::Value said = describe(visit, *island);
  visit.say(said);
  visit.reply["map_id"] = (said["island_id"].asInt() - 1) / kShown + 1;
}

// --- Fights

/// A fight counts when its end is heard, or when he goes to another island in its place. So whoever wasn't let in, or
/// whose phone has died, can go there again.
void begin(Visit& visit) {
  Json::Value& day = visit.today("snatching");
  const Json::Value* island = byId(visit, visit.number("island_id"));
  if (!island) return visit.refuse(refused, "没有这座仙岛");
  const bool leavesOther = day.isMember("open") && day["open"] != (*island)["id"];
  const int fights = day["fights"].asInt() + static_cast<int>(leavesOther);
  const bool isSame = (*island)["holder"] == visit.number("occupant_id"), mayFight = fights < kFightsADay;
  visit.reply["result"] = isSame && mayFight ? 1 : 0;
  if (!isSame || !mayFight) {
    visit.reply["errorMsg"] = mayFight ? "仙岛刚刚易主，请重新查看" : "今日抢夺次数已用完";
    visit.reply["island_info"] = describe(visit, *island);
    return;
  }
  day["fights"] = fights, day["open"] = (*island)["id"];
  visit.reply["power"] = sayOf(visit.role, "power");
  if ((*island)["holder"] != 0)
    visit.reply["occupant"] = sayOf(defender(visit, findPerson(visit.world, (*island)["holder"])), "rival");
}

Json::Value attack(const Visit& visit, const Json::Value& island, const Json::Value& attacker, bool won) {
  Json::Value entry = describe(visit, island);
  entry["occupant_id"] = attacker["rid"], entry["occupant_name"] = attacker["rolename"];
  entry["result"] = entry["can_revenge"] = won ? 1 : 0;
  entry["snatch_time"] = Json::Int64(visit.now);
  return entry;
}

/// Whether another player has taken the island during the fight. If its time has ended meanwhile, it still goes to the
/// winner, even if a settler has moved in.
bool hasChangedHands(const Visit& visit, const Json::Value& island) {
  const int holder = number(island["holder"]);
  return holder != visit.number("occupant_id") && holder != ridOf(visit) && visit.world.findRole(holder);
}

/// Refuses a victory over a former holder. It costs neither a fight nor a search.
void tellChange(Visit& visit) {
  tellIslands(visit, visit.request["is_search_list"].asBool());
  visit.reply.removeMember("search_cost");
  visit.reply["errorMsg"] = "仙岛刚刚易主，请重新查看";
}

/// A player holds one island at a time. So a late report of a victory, from before the player took another island, no
/// longer changes what the player holds.
void end(Visit& visit) {
  const bool won = visit.number("iswin") != 0;
  Json::Value* island = byId(visit, visit.number("island_id"));
  const bool isTooLate = island && hasChangedHands(visit, *island);
  Json::Value &day = visit.today("snatching"), open;
  if (day.removeMember("open", &open) && !(won && isTooLate)) day["fights"] = day["fights"].asInt() + 1;
  if (!island) return visit.refuse(refused, "没有这座仙岛");
  if (won && isTooLate) return tellChange(visit);
  if (Json::Value* holder = isTooLate ? nullptr : visit.world.findRole((*island)["holder"]))
    (*holder)["attacks"].append(attack(visit, *island, visit.role, won));
  if (visit.request["revenge"].asBool())
    for (Json::Value& entry : visit.role["attacks"])
      if (entry["occupant_id"] == visit.number("occupant_id")) entry["can_revenge"] = 0;
  Json::Value* last = heldBy(visit, ridOf(visit));
  const bool isLate = last && getLongValueFromJson(visit.request["time"], visit.now) < timeIn((*last)["since"]);
  if (won && !isLate) {
    if (last && free(visit, *last)) visit.reply["mailmark"] = 1;
    if (last != island) free(visit, *island, true);
    const bool isAgain = (*island)["last"] == ridOf(visit);
    (*island)["times"] = isAgain ? number((*island)["times"]) + 1 : 0;
    (*island)["holder"] = ridOf(visit), (*island)["since"] = Json::Int64(visit.now);
  }
  tellIslands(visit, !won && visit.request["is_search_list"].asBool());
}

/// So that there is somebody to pay back: they have attacked a newcomer before he had an island.
void listAttacks(Visit& visit) {
  constexpr Json::ArrayIndex kRemembered = 20;
  Json::Value& attacks = visit.role["attacks"];
  if (!attacks.isArray())
    for (const int id : {6, 3}) attacks.append(attack(visit, *byId(visit, id), settlerOf(id), id == 3));
  while (attacks.size() > kRemembered) attacks.removeIndex(0, nullptr);
  Json::Value& told = visit.reply["log"] = Json::arrayValue;  // the latest first
  for (Json::ArrayIndex i = attacks.size(); i > 0; --i) told.append(attacks[i - 1]);
}

void giveUp(Visit& visit) {
  Json::Value* island = heldBy(visit, ridOf(visit));
  if (!island)
    visit.reply["errorMsg"] = "你已失去这座仙岛";
  else if (free(visit, *island))
    visit.reply["mailmark"] = 1;
  else
    visit.reply["msg"] = "放弃成功！占领不满一小时，没有奖励。";
  if (!island) island = byId(visit, visit.number("island_id"));
  if (island) visit.reply["island_info"] = describe(visit, *island);
}

/// Sends the rewards of islands whose time is over.
const Greeting rewards([](Visit& visit) { islands(visit); }, Greeting::sendsLetters);
const Actions entered = {{"islandlist", "{}", listIslands}, {"islandinfo", "{}", showIsland},
                         {"snatchisland", "{}", begin},     {"snatchend", "{}", end},
                         {"defenselog", "{}", listAttacks}, {"receivereward 42", "{}", giveUp}};

}  // namespace
}  // namespace server
