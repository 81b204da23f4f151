/*
 * Answers the client's requests to list, price and buy goods, and gives other server code the
 * handbook's goods, prices and the gift pack. The shelves are a fixed table, merged once with the
 * handbook; listing, naming a price and buying all read this result, so they agree. The mystery
 * store and the daily sale work out their goods from the time, the hero's level and counters
 * stored in the player's role. The handlers for purchases check the request, then charge, and then
 * record the purchase, so a refusal costs nothing.
 */
#include <algorithm>
#include <vector>

#include "Classes/lib/day_prizes.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "Classes/lib/server_time.h"
#include "server/action.h"
#include "server/actions/guild/guilds.h"
#include "server/gift_packs.h"
#include "server/prices.h"
#include "server/road.h"
#include "server/tables.h"
#include "server/wins.h"

// The shops: their goods and prices. The server keeps the balance of points and contribution, the client that of all
// other currencies.

namespace server {
namespace {

// The values are item numbers. So `thing(points, 30)` makes a price, and `pay` can compare a
// price's "A2" with these names. The enum is unscoped because both need the conversion to int.
enum Currency {
  spirit = ID_REWARD_SPIRIT_,
  aura = ID_REWARD_AURA_,
  points = ID_POINT_,
  exploits = ID_EXPLOITS_,
  contribution = ID_GUILD_CONTRIBUTION_,
  coins = ID_GHOST_COIN_
};

/// Sells a service. Most services only change data of the client. But once a day, the river's reset also gives the
/// player another claim for each prize. These claims never expire: a lost reply may arrive on a later day.
void buyPurview(RequestContext& context) {
  constexpr int kRiverAgain = 20006, kRiver = 700049;
  const int goods = context.number("goodsid");
  const auto price = kPrices.find(goods);
  if (price == kPrices.end()) return context.refuse(refused, "没有该商品");
  if (goods == kRiverAgain && context.role["riveragain"] == context.day())
    return context.refuse(refused, "今天已经重置过了");
  // The daily check comes before the payment, and the day is stored after it. So neither a second
  // reset nor a failed payment uses anything up.
  if (!context.pay(price->second)) return;
  context.reply["point"] = context.role["point"];
  if (goods != kRiverAgain) return;
  context.role["riveragain"] = context.day();
  // The claims have consecutive numbers: "700049" for the first prize, "700050" for the second.
  // Setting one that is still unused changes nothing, so claims don't add up.
  for (size_t i = 0; i < std::size(kRiverPrizes); ++i) context.role["paidclaims"][std::to_string(kRiver + i)] = true;
}

// --- The store

struct Goods {
  // The tables fill these fields by position, and `showShelves` unpacks them in the same order.
  // {502000, 10, 2, 0, 0, 5} costs 10 for five pieces, is of kind 2, and has neither a discount
  // nor a time limit.
  int id, price, kind = 0;
  int usual = 0;     // price without the discount; 0 if there is none
  int category = 0;  // index in kDays; kForEver: the goods don't expire
  int amount = 1;
};
constexpr const char* kKinds = R"({"1": "强化", "2": "打造", "3": "丹药", "4": "宝袋", "5": "食物", "6": "技能书",
    "7": "时装", "8": "翅膀", "9": "礼物"})";

// An id may occur several times with different categories: 501020 costs 88 for 7 days, 188 for 30
// days and 388 for ever. If id and category are both the same on two shelves, keep the prices
// equal, since `find` takes the first match in the order of the shelves' names.
const std::map<std::string, std::vector<Goods>> kShelves = {
    {"hotsale",
     {{502124, 15}, {503003, 30, 0, 50}, {503103, 10}, {503062, 40, 0, 60}, {504005, 8}, {501020, 88, 0, 188, 2}}},
    {"stone",
     {{502122, 3, 1},
      {502123, 9, 1},
      {502124, 15, 1},
      {502125, 20, 1},
      {502126, 25, 1},
      {502130, 30, 1},
      {502131, 60, 1},
      {502000, 10, 2, 0, 0, 5},
      {502001, 15, 2, 0, 0, 5},
      {502120, 50, 2},
      {503074, 30, 2},
      {503075, 60, 2},
      {503076, 120, 2, 150}}},
    {"item",
     {{503000, 30, 1},
      {503001, 25, 1},
      {503002, 20, 3},
      {503003, 30, 3, 50},
      {503004, 90, 3},
      {503091, 60, 3},
      {503102, 20, 3},
      {503103, 10, 4},
      {503104, 15, 4},
      {503020, 88, 4},
      {503021, 168, 4, 176},
      {503140, 2, 9},
      {503141, 8, 9},
      {503142, 30, 9},
      {503115, 100}}},
    {"petitem",
     {{504000, 30, 3},
      {504001, 20, 3},
      {504002, 60, 3},
      {504003, 60, 3},
      {504004, 120, 3},
      {504008, 200, 3, 240},
      {504005, 8, 5},
      {504006, 20, 5},
      {504007, 50, 5},
      {505524, 60, 6},
      {505527, 60, 6},
      {505530, 60, 6}}},
    {"fashion",
     {{501000, 388, 7, 0, 6},
      {501020, 388, 7, 0, 6},
      {501040, 388, 7, 0, 6},
      {501060, 388, 7, 0, 6},
      {501130, 388, 7, 0, 6},
      {501000, 188, 7, 0, 3},
      {501020, 188, 7, 0, 3},
      {501040, 188, 7, 0, 3},
      {501060, 188, 7, 0, 3},
      {501130, 188, 7, 0, 3},
      {511501, 488, 8, 588, 6}}}};

/// Returns the price of an item. It grows with the squares of its grade and of its required level.
int priceOf(int id) {
  // The first table with a positive grade decides. Grade 3 costs 20 * 9 = 180 at level 0 and 360
  // at level 40. The division comes last, so that the integers don't lose the part that the level
  // adds.
  constexpr int kPlain = 20, kDouble = 40;  // required level that doubles the price
  for (const char* table : {"item", "equip", "magic", "stone", "karma", "pet_equip", "pet_pill"}) {
    const Json::Value& row = rowOf(table, id);
    const int grade = getIntValueFromJson(row["grade"], 0), level = getIntValueFromJson(row["equip_require_level"], 0);
    if (grade > 0) return kPlain * grade * grade * (kDouble * kDouble + level * level) / (kDouble * kDouble);
  }
  // No table knows a grade for this item.
  return kPlain;
}

constexpr int kGear = 10;  // a kind that isn't in kKinds
using Shelves = std::map<std::string, std::vector<Goods>>;

/// Returns the shelves, plus all items whose handbook entry names this store.
Shelves withHandbook() {
  // kForEver must be at least the size of kDays: `isForATime` takes every index inside kDays for a
  // duration. The ranges below include both ends, and an id outside all of them gets no shelf.
  constexpr int kTownsStore = 1, kForEver = 6;
  constexpr struct {
    int first, last;
    const char* shelf;
    int kind, category;
  } kPlaces[] = {{501000, 501999, "fashion", 7, kForEver},
                 {502000, 502999, "stone", 2, 0},
                 {504000, 504199, "petitem", 3, 0},
                 {504200, 504999, "petitem", kGear, 0},
                 {505000, 507999, "petitem", 6, 0},
                 {511500, 511599, "fashion", 8, kForEver},
                 {500000, 500999, "item", kGear, 0},
                 {511000, 511499, "item", kGear, 0},
                 {503000, 503999, "item", 4, 0}};
  constexpr int kOfLesson = 503033;
  Shelves all = kShelves;
  // Ignores the category. A garment that the fixed table sells for 30 days is therefore not added
  // again as a permanent one, and goods from the table keep their price there.
  const auto isSold = [&](int id) {
    return std::ranges::any_of(
        all, [&](const auto& shelf) { return std::ranges::find(shelf.second, id, &Goods::id) != shelf.second.end(); });
  };
  for (const int id : soldIn(kTownsStore)) {
    const auto place = std::ranges::find_if(kPlaces, [&](auto& one) { return one.first <= id && id <= one.last; });
    if (place != std::end(kPlaces) && id != kOfLesson && !isSold(id))
      all[place->shelf].push_back({id, priceOf(id), place->kind, 0, place->category});
  }
  return all;
}
const Shelves& shelves() {
  // The handbook's entry for item 502120; `soldIn` adds the same 400000 to an item's id.
  constexpr int kAnyEntry = 902120;
  if (rowOf("item_illustrated", kAnyEntry).isNull()) return kShelves;  // a test runs without tables
  // Built at the first call with tables, then shared. `withHandbook` must not call anything that
  // uses `shelves`, such as `priceInStore`: entering this initialization again is undefined
  // behaviour. That is why it calls `priceOf`.
  static const Shelves all = withHandbook();
  return all;
}

void showShelves(RequestContext& context) {
  for (const auto& [shelf, all] : shelves()) {
    Json::Value& list = context.reply[shelf] = Json::arrayValue;
    for (const auto& [id, price, kind, usual, category, amount] : all) {
      Json::Value& goods = list.append({});
      goods["id"] = id, goods["num"] = amount, goods["kind"] = kind, goods["category"] = category;
      // Without a discount both prices are the same.
      goods["orignprice"] = usual ? usual : price, goods["currentprice"] = price;
    }
  }
  context.reply["kinds"] = *parseJson(kKinds);
  context.reply["kinds"][std::to_string(kGear)] = "装备";
}

/// Returns the goods that the request names. Goods that are on no shelf can be bought, too: some boards sell them.
Goods find(const RequestContext& context) {
  // The category must match too, because it separates the durations of the same garment, which
  // differ in price.
  for (const auto& [shelf, all] : shelves())
    for (const Goods& goods : all)
      if (goods.id == context.number("goodsid") && goods.category == context.number("category")) return goods;
  // The other fields keep their defaults: one piece, without a time limit.
  return {context.number("goodsid"), priceOf(context.number("goodsid"))};
}

// The categories aren't in order of length: 5 means 3 days. Another element here would turn
// category 6, the permanent goods, into goods that expire.
constexpr long kDays[] = {0, 1, 7, 30, 90, 3};  // duration by category
bool isForATime(const Goods& goods) {
  return goods.category > 0 && goods.category < static_cast<int>(std::size(kDays));
}

/// Returns goods that expire. They have an item number from the server. Bought again before they expire, they keep the
/// number and last longer.
Json::Value timed(RequestContext& context, const Goods& goods, int count) {
  constexpr int kCeiling = 1'000'000'000;
  // Stored by id alone, so the 7-day and the 30-day offer of the same garment extend the same
  // piece.
  Json::Value& lent = context.role["lent"][std::to_string(goods.id)];
  // Once the time is over, the goods count as new: they get the next number, from 1,000,000,001
  // upwards, and their time starts now.
  if (timeIn(lent["AU"]) <= context.now) {
    context.role["timed"] = std::max(number(context.role["timed"]), kCeiling) + 1;
    lent["A5"] = context.role["timed"], lent["AU"] = Json::Int64(context.now);
  }
  // Adds to the time that is left. With 10 days left, buying a 30-day garment twice gives 70 days.
  lent["AU"] = Json::Int64(timeIn(lent["AU"]) + count * kDays[goods.category] * kSecondsPerDay);
  Json::Value one = thing(goods.id, goods.amount);
  for (const char* key : {"A5", "AU"}) one[key] = lent[key];
  return one;
}

void buyGoods(RequestContext& context) {
  const int count = context.number("num");
  const Goods goods = find(context);
  // Has to come before the payment, since a count below 1 would make the price zero or negative.
  if (count < 1 || count > 10) return context.refuse(refused, "购买数量不能为空");
  if (!context.pay(goods.price * count)) return;
  context.reply["point"] = context.role["point"];
  Json::Value& bought = context.reply["goods"] = Json::arrayValue;
  // For goods that expire, the count buys time and not pieces. For others it multiplies the pack:
  // three times 502000 costs 30 and gives 15 pieces.
  bought.append(isForATime(goods) ? timed(context, goods, count) : thing(goods.id, goods.amount * count));
}

void namePrice(RequestContext& context) { context.reply["price"] = thing(points, find(context).price); }

// --- Gift pack after a lost fight

constexpr int kPack = 9001, kPackPrice = 30;

Json::Value giftPack() {
  Json::Value pack = thing(502400, 1);
  pack["BB"] = kPack, pack["BC"] = "再战礼包", pack["BD"] = "打开后获得灵魂，助你再战。", pack["BE"] = 3;
  return pack;
}

void buyGiftPack(RequestContext& context) {
  if (context.role["claimed"]["pack"]) return context.refuse(refused, "礼包已购买");
  if (context.number("giftpackid") != kPack) return context.refuse(refused, "没有该商品");
  if (!context.pay(kPackPrice)) return;
  // Follows the payment, so a player who couldn't pay can still buy the pack later.
  context.claim("pack");
  context.reply["point"] = context.role["point"];
  context.reply["goods"] = giftPack();
}

// --- Mystery store. Its goods depend on the hour and on the number of refreshes, which cost points

/// Goods of the mystery store. Prices are in won levels (wins.h).
struct Rarity {
  int id, amount;
  double price;
  Currency currency;
  double usual = 0;
};
// No price here is in points or contribution, the balances that the server keeps. The entry
// "mysteryshopbuy" names no handler, so nothing would charge them.
constexpr Rarity kRarities[] = {{503062, 1, .6, aura},     {511201, 1, .3, spirit, .4},   {503012, 1, .7, exploits},
                                {504006, 2, .6, spirit},   {503074, 1, .4, exploits, .6}, {503104, 1, .45, coins},
                                {502000, 10, .3, spirit},  {503102, 2, .6, aura, .8},     {503001, 1, .4, spirit},
                                {504001, 1, .3, exploits}, {500601, 1, 6, exploits},      {511004, 1, 6, spirit},
                                {511008, 1, 4, spirit},    {511104, 1, 4, spirit},        {511204, 1, 4, spirit},
                                {511105, 1, 6, spirit},    {511205, 1, 6, spirit},        {511501, 1, 5, exploits},
                                {511006, 1, 9, exploits},  {511106, 1, 9, exploits},      {511206, 1, 9, exploits}};
constexpr int kShown = 6;
constexpr long kHour = 3600;

void showMystery(RequestContext& context) {
  constexpr int kForPoints = 2, kOfFairy = 20010, kVersion = 1;
  Json::Value& store = context.role["mystery"];
  const Json::Value hour = Json::Int64(context.now / kHour);
  // A new hour drops the refreshes of the last one.
  if (store["hour"] != hour) store["hour"] = hour, store["batch"] = 0;
  if (context.number("type") == kForPoints) {
    if (!context.pay(kPrices.at(kOfFairy))) return;
    store["batch"] = store["batch"].asInt() + 1;
  }
  // A refresh shows what the next hour would have shown. If hour and batch add up to 1003, `first`
  // is 6018, which is 12 modulo the 21 rarities, so those at 12 to 17 appear. After seven steps
  // the goods repeat.
  const auto first = static_cast<size_t>(context.now / kHour + store["batch"].asInt()) * kShown;
  const int hero = levelOf(context);
  for (size_t i = 0; i < kShown; ++i) {
    const auto& [id, amount, price, currency, usual] = kRarities[(first + i) % std::size(kRarities)];
    Json::Value& goods = context.reply["goods"].append({});
    goods["id"] = id, goods["num"] = amount;
    goods["orignprice"] = thingWorth(usual ? usual : price, currency, hero);
    goods["currentprice"] = thingWorth(price, currency, hero);
  }
  // A client that already names this version doesn't get the list of ids again. Raise kVersion
  // when the ids in kRarities change.
  if (context.number("goods_ver") != kVersion)
    for (const Rarity& one : kRarities) context.reply["goods_list"].append({})["id"] = one.id;
  context.reply["goods_ver"] = kVersion;
  // The start of the next full hour, when the goods change by themselves.
  context.reply["nextrefreshtime"] = Json::Int64((context.now / kHour + 1) * kHour);
  context.reply["point"] = context.role["point"];
}

// --- Daily sale: a limited stock for each player

/// Goods of the daily sale. Prices are in won levels (wins.h).
struct Offer {
  int id, amount;
  double price;
  Currency currency;
  int stock;
};
// `describeSale` replaces it with a real id, so it never reaches the client.
constexpr int kStone = 0;  // stands for the enhancing stone that suits the hero's level
// Each id may occur only once, since the sold pieces are counted by id and `buyOffer` takes the
// first match.
constexpr Offer kOffers[] = {
    {kStone, 5, .8, points, 5},  {503021, 1, 2, points, 1},    {503001, 1, .3, spirit, 5},
    {503062, 1, .6, aura, 3},    {503012, 1, .7, exploits, 4}, {502000, 10, .13, contribution, 9},
    {501020, 1, 5.8, points, 1}, {504007, 1, .8, spirit, 2},   {503076, 1, 1.6, points, 2}};

// Both the display and `buyOffer` use this, so a purchase is checked against the same ids, prices
// and remaining stock that the player sees.
Json::Value describeSale(RequestContext& context) {
  Json::Value& sale = context.today("sale");
  Json::Value event;
  // The end moves along with the time of the request: it is always a day ahead.
  event["start"] = Json::Int64(context.now - context.now % kHour),
  event["end"] = Json::Int64(context.now + kSecondsPerDay);
  event["desc"] = "每日五点，宝物重新上架";
  event["point"] = context.role["point"];
  const int hero = levelOf(context);
  for (const auto& [item, amount, price, currency, stock] : kOffers) {
    const int id = item == kStone ? chooseStone(hero) : item;
    Json::Value& offer = event["goods"].append({});
    offer["attr"] = thing(id, amount), offer["price"] = thingWorth(price, currency, hero);
    offer["amount"] = stock - getIntValueFromJson(sale["sold"][std::to_string(id)], 0);
  }
  return event;
}

void showSale(RequestContext& context) { context.reply["eventinfo"] = describeSale(context); }

// Charges the balances that the server keeps. Any other currency passes, since the client deducts
// it. Contribution needs a guild to take it from.
bool pay(RequestContext& context, const Json::Value& price) {
  if (price["A2"] == points) return context.pay(number(price["A4"]));
  if (price["A2"] != contribution) return true;
  Json::Value* guild = guilds::own(context);
  return guild ? guilds::take(context, *guild, price) : (context.refuse(refused, "您不在仙盟中"), false);
}

void buyOffer(RequestContext& context) {
  const int count = context.number("num");
  const Json::Value sale = describeSale(context);
  for (const Json::Value& offer : sale["goods"]) {
    // Json::Value compares the type as well, so the request must send the id as a number, not as a
    // string.
    if (offer["attr"]["A2"] != context.request["goodsid"]) continue;
    const Json::Value price = thing(number(offer["price"]["A2"]), number(offer["price"]["A4"]) * count);
    // What is left already excludes earlier purchases of the day. With a stock of 5 and 3 sold, a
    // count of 3 is refused.
    if (count < 1 || count > offer["amount"].asInt()) return context.refuse(refused, "宝物已经被哄抢一空了！");
    if (!pay(context, price)) return;
    Json::Value& sold = context.role["sale"]["sold"][offer["attr"]["A2"].asString()];
    sold = getIntValueFromJson(sold, 0) + count;
    Json::Value& item = context.reply["item"];
    item["attr"].append(offer["attr"]);
    item["amount"] = offer["attr"]["A4"].asInt() * count;
    item["price"] = price;
    // Describes the sale anew, because `sale` still holds the stock from before the purchase.
    return showSale(context);
  }
  context.refuse(refused, "没有该商品");
}

const Actions stores = {
    {"shop", R"({"point": "$point"})", showShelves},
    {"buygoodsprice", "{}", namePrice},
    {"buygoods", "{}", buyGoods},
    {"loserbuy", "{}", buyGiftPack},
    {"mysteryshop2", "{}", showMystery},
    {"mysteryshopbuy"},
    {"timelimitshop", "{}", showSale},
    {"receivereward 27", "{}", buyOffer},
    {"buypurview", "{}", buyPurview},
};
const Greeting sale([](RequestContext& context) {
  context.reply["events"]["timelimit"] = levelOf(context) >= 10 ? 1 : 0;
});

}  // namespace

std::vector<int> soldIn(int shop) {
  // kLast itself is excluded. An item's handbook entry has the item's id plus 400000.
  constexpr int kFirst = 500000, kLast = 513000, kToHandbook = 400000;
  std::vector<int> sold;
  for (int id = kFirst; id < kLast; ++id) {
    const Json::Value& origins = rowOf("item_illustrated", id + kToHandbook)["origins"];
    // "origins" holds pairs, and the first value of each is compared with the shop. The loop stops
    // at the first match, so each id is listed once, in ascending order.
    for (Json::ArrayIndex i = 0; i < origins.size() && (sold.empty() || sold.back() != id); i += 2)
      if (origins[i] == shop) sold.push_back(id);
  }
  return sold;
}

// Ignores the category and takes the first entry in the order of the shelves' names: 501020 gives
// 388 from "fashion", not 88 from "hotsale". The price is for the whole entry, which may hold
// several pieces.
int priceInStore(int id) {
  for (const auto& [shelf, all] : shelves())
    if (const auto goods = std::ranges::find(all, id, &Goods::id); goods != all.end()) return goods->price;
  return priceOf(id);
}

Json::Value contentsOfPack(const RequestContext& context) {
  // Measured in won levels, so the spirit in the pack depends on the hero's level at the time of
  // the call.
  constexpr double kWins = 2;
  return thingWorth(kWins, ID_REWARD_SPIRIT_, levelOf(context));
}

void offerGiftPack(RequestContext& context) {
  if (context.role["claimed"]["pack"]) return;
  context.reply["giftpack"] = giftPack();
  context.reply["price"] = kPackPrice;
  context.reply["desc"] = "胜败乃兵家常事，带上它再来！";
}

}  // namespace server
