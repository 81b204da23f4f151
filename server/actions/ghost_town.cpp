/*
 * Limits the daily entries into the levels of the ghost town and runs a shop whose goods are
 * computed, not stored. Entries are counted by letIn(), which has external linkage and takes the
 * record to count in. The shop's handlers get their record from shopOf(), which starts a new one
 * when the hour changes, and describeShop() derives goods, marks and prices from it. The number of
 * refreshes is kept by day instead, beside the entries.
 */
#include <algorithm>
#include <iterator>

#include "Classes/lib/item_ids.h"
#include "server/entries.h"
#include "server/hired.h"
#include "server/wheel.h"

// The ghost town: the daily entries into its levels, and its shop.

namespace server {
namespace {

constexpr int kWheel = 700114;
constexpr int kEntries = 3;  // a day, for each level

// --- Levels of the ghost town

/// Returns today's record of the level that the request names. "ghosttown" also has the "renewals" of the shop.
Json::Value& laneOf(RequestContext& context) {
  return context.today("ghosttown")[std::to_string(context.number("levelid"))];
}

void enterLane(RequestContext& context) { letIn(context, laneOf(context)); }

int entriesLeft(RequestContext& context, int level) {
  // The wheel counts in a record of its own. The others must use the same key as laneOf().
  const Json::Value& had = level == kWheel ? context.today("wheel") : context.today("ghosttown")[std::to_string(level)];
  // letIn() doesn't count an entry that is already paid for, so it is added here: with 2 entries
  // counted and one paid for, 3 - 2 + 1 = 2 are left.
  return std::max(kEntries - number(had["entries"]), 0) + hasPaidFor(context, level);
}

// --- Shop of the ghost town. Its goods depend on the hour and on the number of refreshes, which cost ghost coins

constexpr struct {
  // A `bargain` of 0 means that the item has no reduced price.
  int id, amount, price, bargain;
} kGoods[] = {{512101, 1, 30, 0},  {503104, 1, 3, 0},  {512801, 1, 45, 36}, {502128, 1, 8, 0}, {503113, 2, 4, 0},
              {512102, 1, 30, 24}, {504005, 3, 2, 0},  {512802, 1, 45, 0},  {502127, 1, 5, 4}, {503075, 1, 9, 0},
              {512103, 1, 30, 0},  {503078, 1, 10, 8}, {512803, 1, 45, 0},  {503012, 1, 6, 0}, {503020, 1, 5, 0}};
constexpr int kShown = 7, kHour = 3600;

Json::Value& renewalsOf(RequestContext& context) { return context.today("ghosttown")["renewals"]; }

/// Returns the role's record of the shop, new each hour: {"hour", "batch", "sold": [marks]}
Json::Value& shopOf(RequestContext& context) {
  const Json::Value hour = Json::Int64(context.now / kHour);
  Json::Value& shop = context.role["ghostshop"];
  // Clears the batch and the sold marks, but not the renewals, so the price of a refresh keeps
  // rising through the day.
  if (shop["hour"] != hour) shop["hour"] = hour, shop["batch"] = 0, shop["sold"] = Json::arrayValue;
  return shop;
}

Json::Value describeShop(RequestContext& context) {
  const Json::Value& shop = shopOf(context);
  const long hour = shop["hour"].asInt64();
  const int batch = shop["batch"].asInt();
  Json::Value all;
  all["nextrefreshtime"] = Json::Int64((hour + 1) * kHour);
  // The price doubles with each refresh of the day: 2 coins for the first, 4 for the second, and
  // 1024 from the tenth on.
  all["nextrefreshprice"] = thing(ID_GHOST_COIN_, 1 << std::min(number(renewalsOf(context)) + 1, 10));
  for (int i = 0; i < kShown; ++i) {
    // Each batch continues where the previous one ended and wraps around after 15 goods. If hour +
    // batch is 2, the places are 14 to 20, which gives row 14 and then rows 0 to 5.
    const auto& [id, amount, price, bargain] =
        kGoods[static_cast<size_t>((hour + batch) * kShown + i) % std::size(kGoods)];
    Json::Value& goods = all["items"].append({});
    goods["item"] = thing(id, amount);
    // The next hour's first batch has the same goods as this hour's second, so the mark needs both
    // numbers to tell them apart.
    goods["goodsmark"] = std::to_string(hour) + "." + std::to_string(batch) + "." + std::to_string(i);
    goods["isbuyable"] = std::find(shop["sold"].begin(), shop["sold"].end(), goods["goodsmark"]) == shop["sold"].end();
    goods[bargain ? "orignprice" : "price"] = thing(ID_GHOST_COIN_, price);
    if (bargain) goods["currentprice"] = thing(ID_GHOST_COIN_, bargain);
  }
  return all;
}

/// Sells an item. The client subtracts the ghost coins.
void sell(RequestContext& context) {
  constexpr int kGoodsChanged = 2;
  // This also renews the shop if the hour has changed. A mark from an earlier hour or batch then
  // matches nothing, and the client gets the current shop instead, just as for an item already
  // sold.
  const Json::Value shop = describeShop(context);
  for (const Json::Value& goods : shop["items"])
    if (goods["goodsmark"] == context.request["goodsmark"] && goods["isbuyable"].asBool()) {
      context.role["ghostshop"]["sold"].append(goods["goodsmark"]);
      context.give("reward", things({{number(goods["item"]["A2"]), number(goods["item"]["A4"])}}));
      return;
    }
  context.reply["type"] = kGoodsChanged;
  context.reply["ghostshop"] = shop;
}

void renewShop(RequestContext& context) {
  constexpr int kForCoins = 2;
  if (Json::Value& shop = shopOf(context); context.number("type") == kForCoins) {
    // Must come before the refresh is counted below, or the reply would name the price of the one
    // after it.
    context.reply["price"] = describeShop(context)["nextrefreshprice"];
    shop["batch"] = shop["batch"].asInt() + 1;
    renewalsOf(context) = number(renewalsOf(context)) + 1;
    shop["sold"] = Json::arrayValue;
  }
  context.reply["ghostshop"] = describeShop(context);
}

// --- Board of the ghost town

void describeTown(RequestContext& context) {
  rewardEarlierRuns(context);
  // Both are set to objects first, so the reply has them even if no levels are requested. A level
  // without "lvdata" appears only in "sublevel".
  context.reply["spotinfo"] = context.reply["sublevel"] = Json::objectValue;
  for (const Json::Value& id : context.request["levelids"]) {
    const std::string level = id.asString();
    if (context.role["lvdata"].isMember(level)) context.reply["spotinfo"][level] = context.role["lvdata"][level];
    context.reply["sublevel"][level]["remaintimes"] = entriesLeft(context, number(id));
  }
  context.reply["ghostshop"] = describeShop(context);
}

const Actions ghostTown = {{"levelenter 700115", R"({"state": 0, "record": 1})", withHired<enterLane>},
                           {"levelenter 700135", R"({"state": 0, "record": 1})", withHired<enterLane>},
                           {"ghosttown", "{}", describeTown},
                           {"ghostshoprefresh", "{}", renewShop},
                           {"ghostshopbuy", "{}", sell}};

}  // namespace

// Returns whether the player may enter, and counts the entry in `had`. If it returns false, the
// reply is already a refusal.
bool letIn(RequestContext& context, Json::Value& had) {
  const int entries = number(had["entries"]), level = context.number("levelid");
  // Comes before the limit, so an entry that is paid for still works after the third one and isn't
  // counted again.
  if (hasPaidFor(context, level)) return true;
  if (entries >= kEntries) return context.refuse(refused, "今天的挑战次数已用完"), false;
  had["entries"] = entries + 1;
  entryInto(context, level)["paid"] = true;
  return true;
}

}  // namespace server
