#include <algorithm>

#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "server/actions/guild/guilds.h"
#include "server/prices.h"
#include "server/road.h"
#include "server/wins.h"

// What members give to their guild, and what they get for their contribution: hall, blessings, store and warehouse.

namespace server::guilds {
namespace {

Json::Value forContribution(int amount) { return thing(ID_GUILD_CONTRIBUTION_, amount); }

/// How often he himself has had it today.
Json::Value& countOf(const Visit& visit, Json::Value& guild, const std::string& what) {
  return today(visit, self(visit, guild))[what];
}

// --- The hall: three ways to build

/// The price is in won levels (wins.h).
constexpr struct {
  int currency;
  double price;
  int contribution, exp;
} kWays[] = {{ID_REWARD_SPIRIT_, .25, 20, 10}, {ID_REWARD_AURA_, .3, 60, 30}, {ID_POINT_, 1, 200, 100}};
constexpr int kBuildsADay = 3, kBuildsOfAll = 60;

Json::Value asPrice(const Visit& visit, int currency, double wins) {
  return thing(currency, convertWins(wins, currency, server::levelOf(visit)));
}

void showHall(Visit& visit, Json::Value& guild, Json::Value& board) {
  board["exp"] = guild["exp"], board["nextexp"] = expFor(levelOf(guild, hall));
  board["remaintimes"] = kBuildsADay - number(countOf(visit, guild, "builds"));
  for (int type = 1; const auto& [currency, price, contribution, exp] : kWays) {
    Json::Value& way = board["info"][std::to_string(type++)];
    way["price"] = asPrice(visit, currency, price), way["reward"] = forContribution(contribution), way["exp"] = exp;
  }
}

void build(Visit& visit, Json::Value& guild) {
  const int type = visit.number("blevel");
  if (type < 1 || type > static_cast<int>(std::size(kWays))) return visit.refuse(refused, "没有这种建设方式");
  const auto& [currency, price, contribution, exp] = kWays[type - 1];
  Json::Value& builds = countOf(visit, guild, "builds");
  if (number(builds) >= kBuildsADay) return visit.refuse(refused, "今日的建设次数已用完");
  if (!isLeft(visit, guild, hall) || !take(visit, guild, asPrice(visit, currency, price))) return;
  useOnce(visit, guild, hall);
  builds = number(builds) + 1;
  guild["exp"] = number(guild["exp"]) + exp;
  self(visit, guild)["lastbuilddate"] = Json::Int64(visit.now);
  give(visit, guild, forContribution(contribution), exp);
  visit.say(describeBoard(visit, guild, hall));
  visit.reply["members"] = membersOf(visit, guild);
}

// --- Blessings

constexpr struct {
  const char *name, *desc;
  int timesADay, level;
  bool countsForAll;
  int currency;  ///< that it gives, besides potions
} kBlessings[] = {{"福泽", "祈求灵魂充盈，修行顺遂。", 3, 1, true, ID_REWARD_SPIRIT_},
                  {"仙缘", "祈求仙气护体，万法不侵。", 1, 2, false, ID_REWARD_AURA_}};
constexpr int kPriceOfBlessing = 50, kBlessingsOfAll = 30;

/// Returns what a blessing gives. A house of a higher level gives more.
Json::Value blessingOf(const Visit& visit, const Json::Value& guild, int currency) {
  constexpr int kSmallPotion = 503101;
  constexpr double kWins = .12;
  const int level = std::max(levelOf(guild, bless), 1);
  return things({{currency, convertWins(kWins * (level + 1), currency, server::levelOf(visit))},
                 {kSmallPotion, (level + 1) / 2}});
}

void showBlessings(Visit& visit, Json::Value& guild, Json::Value& board) {
  for (int type = 1; const auto& [name, desc, timesADay, level, countsForAll, currency] : kBlessings) {
    Json::Value& one = board["list"].append({});
    one["type"] = type, one["name"] = name, one["desc"] = desc, one["limitlevel"] = level;
    one["remaintimes"] = timesADay - number(countOf(visit, guild, "blessing" + std::to_string(type++)));
    one["price"] = forContribution(kPriceOfBlessing), one["reward"] = blessingOf(visit, guild, currency);
  }
}

void blessHim(Visit& visit, Json::Value& guild) {
  const int type = visit.number("type");
  if (type < 1 || type > static_cast<int>(std::size(kBlessings))) return visit.refuse(refused, "没有这种祈福");
  const auto& [name, desc, timesADay, level, countsForAll, currency] = kBlessings[type - 1];
  if (levelOf(guild, bless) < level) return visit.refuse(refused, "祈福台等级不足");
  Json::Value& times = countOf(visit, guild, "blessing" + std::to_string(type));
  if (number(times) >= timesADay) return visit.refuse(refused, "今日的祈福次数已用完");
  if (countsForAll && !isLeft(visit, guild, bless)) return;
  if (!take(visit, guild, forContribution(kPriceOfBlessing))) return;
  if (countsForAll) useOnce(visit, guild, bless);
  times = number(times) + 1;
  give(visit, guild, blessingOf(visit, guild, currency));
}

// --- The store

struct Goods {
  int id, amount, price, stock, level;
};
constexpr int kStone = 0;                                                      // what suits the hero's level
constexpr int kWood = ID_GUILD_DECLARE_MATERIAL_, kToken = ID_GUILD_DECLARE_;  // some of one make one of the other
const Goods kGoods[] = {{502000, 10, 30, 20, 1}, {503102, 1, 40, 10, 1}, {kWood, 5, 40, 8, 1},
                        {kToken, 1, 200, 2, 3},  {503062, 1, 100, 5, 2}, {504001, 1, 120, 5, 2},
                        {kStone, 2, 80, 10, 1},  {503075, 1, 300, 3, 4}, {503076, 1, 600, 1, 6}};
constexpr int kPurchasesOfAll = 40;

/// Returns what the store sells: the goods above, and all others that the handbook mentions.
std::vector<Goods> goodsFor(const Visit& visit) {
  constexpr int kGuildsStore = 4, kStock = 3, kLevel = 2, kContributionForAPoint = 4;
  static const std::vector<Goods> all = [] {
    std::vector<Goods> list(std::begin(kGoods), std::end(kGoods));
    for (const int id : soldIn(kGuildsStore))
      if (std::ranges::find(kGoods, id, &Goods::id) == std::end(kGoods))
        list.push_back({id, 1, kContributionForAPoint * priceInStore(id), kStock, kLevel});
    return list;
  }();
  std::vector<Goods> list = all;
  std::ranges::find(list, kStone, &Goods::id)->id = chooseStone(server::levelOf(visit));
  return list;
}

int stockOf(const Visit& visit, Json::Value& guild, const Goods& goods) {
  return goods.stock - number(today(visit, guild)["sold"][std::to_string(goods.id)]);
}

void showGoods(Visit& visit, Json::Value& guild, Json::Value& board) {
  for (const Goods& offer : goodsFor(visit)) {
    Json::Value& one = board["goods"].append({});
    one["attr"] = thing(offer.id, offer.amount), one["price"] = forContribution(offer.price);
    one["amount"] = stockOf(visit, guild, offer), one["levelrequired"] = offer.level;
    one["category"] = 0, one["goodsmark"] = "";
  }
}

void buyGoods(Visit& visit, Json::Value& guild) {
  const int count = visit.number("num");
  const std::vector<Goods> goods = goodsFor(visit);
  const auto offer = std::ranges::find(goods, visit.number("goodsid"), &Goods::id);
  if (offer == goods.end() || count < 1) return visit.refuse(refused, "没有该商品");
  if (levelOf(guild, store) < offer->level) return visit.refuse(refused, "商店等级不足");
  if (stockOf(visit, guild, *offer) < count) return visit.refuse(refused, "该商品今日已经售罄");
  if (!isLeft(visit, guild, store) || !take(visit, guild, forContribution(offer->price * count))) return;
  useOnce(visit, guild, store);
  Json::Value& sold = today(visit, guild)["sold"][std::to_string(offer->id)];
  sold = number(sold) + count;
  give(visit, guild, things({{offer->id, offer->amount * count}}));
}

// --- The warehouse

constexpr struct { int id, level; } kMaterials[] = {{502000, 1}, {502001, 1}, {kWood, 1}, {502002, 3}};
constexpr int kRoomALevel = 100, kAtOnce = 20, kContribution = 2;
constexpr long kRest = 60;  // seconds until he can give more of that

Json::Value describeMaterial(const Visit& visit, Json::Value& guild, int id, int level) {
  Json::Value said;
  said["attr"] = thing(id, 1), said["reward"] = things({{ID_GUILD_CONTRIBUTION_, kContribution}});
  said["maxamount"] = kRoomALevel * std::max(levelOf(guild, warehouse), 1);
  said["currentamount"] = number(guild["stock"][std::to_string(id)]);
  said["limitlevel"] = level, said["maxdonatecount"] = kAtOnce;
  said["cooldown"] = self(visit, guild)["rests"].get(std::to_string(id), 0);
  return said;
}

void showMaterials(Visit& visit, Json::Value& guild, Json::Value& board) {
  for (const auto& [id, level] : kMaterials) board["list"].append(describeMaterial(visit, guild, id, level));
}

/// So much of it as there is room for.
void donate(Visit& visit, Json::Value& guild) {
  const int id = visit.number("itemid");
  const auto material = std::ranges::find_if(kMaterials, [=](const auto& one) { return one.id == id; });
  if (material == std::end(kMaterials)) return visit.refuse(refused, "仓库不需要这种材料");
  if (levelOf(guild, warehouse) < material->level) return visit.refuse(refused, "仓库等级不足");
  const Json::Value before = describeMaterial(visit, guild, id, material->level);
  if (getLongValueFromJson(before["cooldown"], 0) > visit.now) return visit.refuse(refused, "请稍后再来捐献");
  const int room = before["maxamount"].asInt() - before["currentamount"].asInt();
  const int count = std::min({visit.number("num"), room, kAtOnce});
  if (count < 1) return visit.refuse(refused, "仓库已经装满了");
  visit.reply["price"] = thing(id, count);
  guild["stock"][std::to_string(id)] = before["currentamount"].asInt() + count;
  self(visit, guild)["rests"][std::to_string(id)] = Json::Int64(visit.now + kRest);
  give(visit, guild, things({{ID_GUILD_CONTRIBUTION_, kContribution * count}}), count);
  visit.reply["goodsinfo"] = describeMaterial(visit, guild, id, material->level);
}

/// He has been asked about all that there was then.
void exchange(Visit& visit, Json::Value& guild) {
  constexpr int kService = 20106;
  Json::Value& stock = guild["stock"][std::to_string(kWood)];
  const int price = kPrices.at(kService);
  if (visit.number("itemid") != kWood) return visit.refuse(refused, "该物品不能兑换");
  if (number(stock) < price) return visit.refuse(refused, "神木不足");
  if (number(stock) == visit.number("amount")) {
    stock = number(stock) - price;
    visit.reply["generate"] = thing(kToken, 1);
  }
  visit.reply["warehouse"] = describeBoard(visit, guild, warehouse);
  visit.reply["warehouse"]["type"] = done;
}

const Offers offers[] = {Offers({hall, kBuildsOfAll, showHall}), Offers({bless, kBlessingsOfAll, showBlessings, 20067}),
                         Offers({store, kPurchasesOfAll, showGoods, 20068}), Offers({warehouse, 0, showMaterials})};
const Actions entered = {{"gbuild", "{}", forMembers<build>},
                         {"gbless", "{}", forMembers<blessHim>},
                         {"gshopbuy", "{}", forMembers<buyGoods>},
                         {"gstoragedonate", "{}", forMembers<donate>},
                         {"gexchangeitem", "{}", forMembers<exchange>}};

}  // namespace
}  // namespace server::guilds
