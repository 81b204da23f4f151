/*
 * Serves four guild buildings: a show function fills the board of each, and request handlers
 * change the guild's and the member's data. The handlers for building, blessing and buying share
 * one order: check the request and the limits, take the payment, raise the counters, then give the
 * reward, so a request that fails a check costs nothing. A member's daily counters come from
 * countOf, while the store's sales of the day are kept on the guild and shared by its members.
 * Boards and handlers read the same tables and price helpers, so both follow a change to a table.
 */
#include <algorithm>

#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "server/actions/guild/guilds.h"
#include "server/prices.h"
#include "server/road.h"
#include "server/wins.h"

// Hall, blessings, store and warehouse: what members give to their guild, and what they get for their contribution.

namespace server::guilds {
namespace {

Json::Value forContribution(int amount) { return thing(ID_GUILD_CONTRIBUTION_, amount); }

/// Returns the counter of something that the player can only do a limited number of times a day.
Json::Value& countOf(const RequestContext& context, Json::Value& guild, const std::string& what) {
  // The day's record is that of the member, not of the guild, so one member's tries don't use up
  // another's. The result is a reference into the guild's data, and callers raise the counter by
  // assigning to it.
  return today(context, self(context, guild))[what];
}

// --- Hall: three ways to build

/// The ways to build. Prices are in won levels (wins.h).
constexpr struct {
  int currency;
  double price;
  // The contribution goes to the member who builds, the exp to the guild.
  int contribution, exp;
} kWays[] = {{ID_REWARD_SPIRIT_, .25, 20, 10}, {ID_REWARD_AURA_, .3, 60, 30}, {ID_POINT_, 1, 200, 100}};
constexpr int kBuildsADay = 3, kBuildsOfAll = 60;

Json::Value asPrice(const RequestContext& context, int currency, double wins) {
  // The qualified name asks for the hero's level, whereas levelOf(guild, building) gives the level
  // of a building.
  return thingWorth(wins, currency, server::levelOf(context));
}

void showHall(RequestContext& context, Json::Value& guild, Json::Value& board) {
  board["exp"] = guild["exp"], board["nextexp"] = expFor(levelOf(guild, hall));
  board["remaintimes"] = kBuildsADay - number(countOf(context, guild, "builds"));
  // Types count from 1 in table order, and build() subtracts 1 again: a "blevel" of 2 picks
  // kWays[1], which gives 60 contribution and 30 exp. Reordering kWays changes what a type means
  // to the client.
  for (int type = 1; const auto& [currency, price, contribution, exp] : kWays) {
    Json::Value& way = board["info"][std::to_string(type++)];
    way["price"] = asPrice(context, currency, price), way["reward"] = forContribution(contribution), way["exp"] = exp;
  }
}

void build(RequestContext& context, Json::Value& guild) {
  const int type = context.number("blevel");
  if (type < 1 || type > static_cast<int>(std::size(kWays))) return context.refuse(refused, "没有这种建设方式");
  const auto& [currency, price, contribution, exp] = kWays[type - 1];
  Json::Value& builds = countOf(context, guild, "builds");
  if (number(builds) >= kBuildsADay) return context.refuse(refused, "今日的建设次数已用完");
  // Both conditions come before any change below. The shared limit is checked first, so that
  // nobody pays for a build that the guild has no room for.
  if (!isLeft(context, guild, hall) || !take(context, guild, asPrice(context, currency, price))) return;
  useOnce(context, guild, hall);
  builds = number(builds) + 1;
  guild["exp"] = number(guild["exp"]) + exp;
  self(context, guild)["lastbuilddate"] = Json::Int64(context.now);
  give(context, guild, forContribution(contribution), exp);
  // The board is described after the counter and the exp have changed, so the reply already shows
  // the new values.
  context.say(describeBoard(context, guild, hall));
  context.reply["members"] = membersOf(context, guild);
}

// --- Blessings

constexpr struct {
  const char *name, *desc;
  int timesADay, level;
  // If true, a purchase must also fit into the guild's shared limit and uses it up by one. The
  // second blessing depends on the member's own count alone.
  bool countsForAll;
  int currency;  ///< main part of the reward, besides potions
} kBlessings[] = {{"福泽", "祈求灵魂充盈，修行顺遂。", 3, 1, true, ID_REWARD_SPIRIT_},
                  {"仙缘", "祈求仙气护体，万法不侵。", 1, 2, false, ID_REWARD_AURA_}};
constexpr int kPriceOfBlessing = 50, kBlessingsOfAll = 30;

/// Returns what a blessing gives. Higher levels of the altar for blessings give more.
Json::Value blessingOf(const RequestContext& context, const Json::Value& guild, int currency) {
  constexpr int kSmallPotion = 503101;
  constexpr double kWins = .12;
  // An altar that isn't built yet has level 0 and is treated as level 1, so that the board can
  // still show a reward. Level 1 gives .12 * 2 = .24 wins and 1 potion, level 2 gives .36 and
  // still 1, level 3 gives .48 and 2.
  const int level = std::max(levelOf(guild, bless), 1);
  return things({{currency, convertWins(kWins * (level + 1), currency, server::levelOf(context))},
                 {kSmallPotion, (level + 1) / 2}});
}

void showBlessings(RequestContext& context, Json::Value& guild, Json::Value& board) {
  for (int type = 1; const auto& [name, desc, timesADay, level, countsForAll, currency] : kBlessings) {
    Json::Value& one = board["list"].append({});
    one["type"] = type, one["name"] = name, one["desc"] = desc, one["limitlevel"] = level;
    // The key must match the one in buyBlessing(), such as "blessing1". The type is raised here,
    // after its last use in this round.
    one["remaintimes"] = timesADay - number(countOf(context, guild, "blessing" + std::to_string(type++)));
    one["price"] = forContribution(kPriceOfBlessing), one["reward"] = blessingOf(context, guild, currency);
  }
}

void buyBlessing(RequestContext& context, Json::Value& guild) {
  const int type = context.number("type");
  if (type < 1 || type > static_cast<int>(std::size(kBlessings))) return context.refuse(refused, "没有这种祈福");
  const auto& [name, desc, timesADay, level, countsForAll, currency] = kBlessings[type - 1];
  if (levelOf(guild, bless) < level) return context.refuse(refused, "祈福台等级不足");
  Json::Value& times = countOf(context, guild, "blessing" + std::to_string(type));
  if (number(times) >= timesADay) return context.refuse(refused, "今日的祈福次数已用完");
  if (countsForAll && !isLeft(context, guild, bless)) return;
  if (!take(context, guild, forContribution(kPriceOfBlessing))) return;
  if (countsForAll) useOnce(context, guild, bless);
  times = number(times) + 1;
  give(context, guild, blessingOf(context, guild, currency));
}

// --- The store

struct Goods {
  // The price buys the whole amount, and the stock counts such lots: the first entry of kGoods
  // sells 10 pieces for 30 contribution, up to 20 times a day for the guild.
  int id, amount, price, stock, level;
};
constexpr int kStone = 0;                                                      // enhancing stone for the hero's level
constexpr int kWood = ID_GUILD_DECLARE_MATERIAL_, kToken = ID_GUILD_DECLARE_;  // the warehouse turns wood into a token
const Goods kGoods[] = {{502000, 10, 30, 20, 1}, {503102, 1, 40, 10, 1}, {kWood, 5, 40, 8, 1},
                        {kToken, 1, 200, 2, 3},  {503062, 1, 100, 5, 2}, {504001, 1, 120, 5, 2},
                        {kStone, 2, 80, 10, 1},  {503075, 1, 300, 3, 4}, {503076, 1, 600, 1, 6}};
constexpr int kPurchasesOfAll = 40;

/// Returns what the store sells: kGoods, and all others whose handbook entry names the guild's store.
std::vector<Goods> goodsFor(const RequestContext& context) {
  constexpr int kGuildsStore = 4, kStock = 3, kLevel = 2, kContributionForAPoint = 4;
  // Built once, on the first call, and then shared by all players, so nothing that depends on a
  // player may go in here.
  static const std::vector<Goods> all = [] {
    std::vector<Goods> list(std::begin(kGoods), std::end(kGoods));
    // An item that kGoods lists keeps its own terms and isn't added twice. Others cost four times
    // their store price: 25 becomes 100 contribution.
    for (const int id : soldIn(kGuildsStore))
      if (std::ranges::find(kGoods, id, &Goods::id) == std::end(kGoods))
        list.push_back({id, 1, kContributionForAPoint * priceInStore(id), kStock, kLevel});
    return list;
  }();
  std::vector<Goods> list = all;
  // Works on this player's copy. The search must succeed, since its result is used unchecked, so
  // kGoods has to keep its kStone entry.
  std::ranges::find(list, kStone, &Goods::id)->id = chooseStone(server::levelOf(context));
  return list;
}

int stockOf(const RequestContext& context, Json::Value& guild, const Goods& goods) {
  // Sales are counted by the final item id, so members whose heroes need different stones draw on
  // separate stocks.
  return goods.stock - number(today(context, guild)["sold"][std::to_string(goods.id)]);
}

void showGoods(RequestContext& context, Json::Value& guild, Json::Value& board) {
  for (const Goods& offer : goodsFor(context)) {
    Json::Value& one = board["goods"].append({});
    one["attr"] = thing(offer.id, offer.amount), one["price"] = forContribution(offer.price);
    one["amount"] = stockOf(context, guild, offer), one["levelrequired"] = offer.level;
    one["category"] = 0, one["goodsmark"] = "";
  }
}

void buyGoods(RequestContext& context, Json::Value& guild) {
  const int count = context.number("num");
  // The offer found below points into this list, which therefore has to live until the end of the
  // function.
  const std::vector<Goods> goods = goodsFor(context);
  const auto offer = std::ranges::find(goods, context.number("goodsid"), &Goods::id);
  if (offer == goods.end() || count < 1) return context.refuse(refused, "没有该商品");
  if (levelOf(guild, store) < offer->level) return context.refuse(refused, "商店等级不足");
  // This also bounds count for the multiplications below. Three lots of wood, for example, cost
  // 120 and give 15 pieces.
  if (stockOf(context, guild, *offer) < count) return context.refuse(refused, "该商品今日已经售罄");
  if (!isLeft(context, guild, store) || !take(context, guild, forContribution(offer->price * count))) return;
  // A purchase uses the shared limit once, whatever its count, while the stock falls by the full
  // count.
  useOnce(context, guild, store);
  Json::Value& sold = today(context, guild)["sold"][std::to_string(offer->id)];
  sold = number(sold) + count;
  give(context, guild, things({{offer->id, offer->amount * count}}));
}

// --- The warehouse

constexpr struct { int id, level; } kMaterials[] = {{502000, 1}, {502001, 1}, {kWood, 1}, {502002, 3}};
constexpr int kRoomALevel = 100, kAtOnce = 20, kContribution = 2;
constexpr long kRest = 60;  // seconds until the same member can donate the same material again

Json::Value describeMaterial(const RequestContext& context, Json::Value& guild, int id, int level) {
  Json::Value said;
  said["attr"] = thing(id, 1), said["reward"] = things({{ID_GUILD_CONTRIBUTION_, kContribution}});
  said["maxamount"] = kRoomALevel * std::max(levelOf(guild, warehouse), 1);
  said["currentamount"] = number(guild["stock"][std::to_string(id)]);
  said["limitlevel"] = level, said["maxdonatecount"] = kAtOnce;
  // This is the time when the rest ends, not a duration. A material that the member hasn't donated
  // yet has 0, which donate() never finds to be in the future.
  said["cooldown"] = self(context, guild)["rests"].get(std::to_string(id), 0);
  return said;
}

void showMaterials(RequestContext& context, Json::Value& guild, Json::Value& board) {
  for (const auto& [id, level] : kMaterials) board["list"].append(describeMaterial(context, guild, id, level));
}

/// Donates a material: at most kAtOnce of it, and only as much as there is room for.
void donate(RequestContext& context, Json::Value& guild) {
  const int id = context.number("itemid");
  const auto material = std::ranges::find_if(kMaterials, [=](const auto& one) { return one.id == id; });
  if (material == std::end(kMaterials)) return context.refuse(refused, "仓库不需要这种材料");
  if (levelOf(guild, warehouse) < material->level) return context.refuse(refused, "仓库等级不足");
  const Json::Value before = describeMaterial(context, guild, id, material->level);
  if (getLongValueFromJson(before["cooldown"], 0) > context.now) return context.refuse(refused, "请稍后再来捐献");
  const int room = before["maxamount"].asInt() - before["currentamount"].asInt();
  // With 95 stored at warehouse level 1, the room is 100 - 95 = 5, so a request for 12 donates 5.
  // A request for zero or less ends in the refusal below, as does a full store.
  const int count = std::min({context.number("num"), room, kAtOnce});
  if (count < 1) return context.refuse(refused, "仓库已经装满了");
  context.reply["price"] = thing(id, count);
  guild["stock"][std::to_string(id)] = before["currentamount"].asInt() + count;
  self(context, guild)["rests"][std::to_string(id)] = Json::Int64(context.now + kRest);
  give(context, guild, things({{ID_GUILD_CONTRIBUTION_, kContribution * count}}), count);
  // Described again, because the earlier description holds the amount and the rest from before the
  // donation.
  context.reply["goodsinfo"] = describeMaterial(context, guild, id, material->level);
}

/// Turns wood into a declaration token. If the stock has changed since the player was asked, only replies with the
/// stock.
void exchange(RequestContext& context, Json::Value& guild) {
  constexpr int kService = 20106;
  Json::Value& stock = guild["stock"][std::to_string(kWood)];
  const int price = kPrices.at(kService);
  if (context.number("itemid") != kWood) return context.refuse(refused, "该物品不能兑换");
  if (number(stock) < price) return context.refuse(refused, "神木不足");
  // The client sends the stock that its player saw. On a mismatch nothing is spent and "generate"
  // is left out of the reply.
  if (number(stock) == context.number("amount")) {
    stock = number(stock) - price;
    context.reply["generate"] = thing(kToken, 1);
  }
  context.reply["warehouse"] = describeBoard(context, guild, warehouse);
  // Must follow the line above, which replaces the whole object.
  context.reply["warehouse"]["type"] = done;
}

// The warehouse has 0 as its shared limit, and its handlers call neither isLeft() nor useOnce().
const Offers offers[] = {Offers({hall, kBuildsOfAll, showHall}), Offers({bless, kBlessingsOfAll, showBlessings, 20067}),
                         Offers({store, kPurchasesOfAll, showGoods, 20068}), Offers({warehouse, 0, showMaterials})};
const Actions registration = {{"gbuild", "{}", forMembers<build>},
                              {"gbless", "{}", forMembers<buyBlessing>},
                              {"gshopbuy", "{}", forMembers<buyGoods>},
                              {"gstoragedonate", "{}", forMembers<donate>},
                              {"gexchangeitem", "{}", forMembers<exchange>}};

}  // namespace
}  // namespace server::guilds
