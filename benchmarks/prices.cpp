// Whether rewards and prices are on one scale. Asks the stand-in server for the offers in kSources, as heroes of four
// levels. Compares what each offer is worth with what it costs. The unit is a won level (server/wins.h). Services
// aren't compared.
//   ./bench Prices
//   TELL=1 ./bench Prices   prints every offer
#include <benchmark/benchmark.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <set>
#include <sstream>

#include "Classes/features/gifts/item_list.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "benchmarks/bars.h"
#include "server/action.h"
#include "server/tables.h"
#include "server/wins.h"

namespace {

const Bar kTrades{"trades that bring more currency than they cost", "Prices/all", "", 0};
const Bar kAmounts{"rewards and prices that are far off the scale", "Prices/all", "", 0};

/// A request, and where its reply lists offers: `*` stands for each member. `things` and `price` are members of an
/// offer. If `things` is empty, the offer itself is the item. `price` may also be a member of the object around the
/// list of offers. `$level` in a request is replaced by the id of a level for that hero.
struct Source {
  const char *name, *action, *request, *offers, *things = "", *price = "";
  int from = 1;         ///< minimum level of the hero
  bool isOnce = false;  ///< can't be repeated, except for offers with "daily"
};
constexpr Source kSources[] = {
    {"store, stones", "shop", "{}", "stone *", "", "currentprice"},
    {"store, items", "shop", "{}", "item *", "", "currentprice"},
    {"store, pets", "shop", "{}", "petitem *", "", "currentprice"},
    {"store, bestsellers", "shop", "{}", "hotsale *", "", "currentprice"},
    {"sale", "timelimitshop", "{}", "eventinfo goods *", "attr", "price", 10},
    {"fairy", "mysteryshop2", "{}", "goods *", "", "currentprice"},
    {"ghost shop", "ghosttown", "{}", "ghostshop items *", "item", "price", 75},
    {"ghost shop, bargains", "ghosttown", "{}", "ghostshop items *", "item", "currentprice", 75},
    {"lottery", "lotteryinfo", "{}", "info * goodslist *", "item", "one_lottery_cost"},
    {"pack after a defeat", "lvvictory", R"({"battleresult": 2})", "", "giftpack", "price", 1, true},
    {"reward cards", "lvvictory", R"({"levelid": $level, "result": 1})", "list *"},
    {"campaign", "event", "{}", "event * targets *", "reward", "", 1, true},
    {"campaign, trades", "event", "{}", "event * targets *", "reward", "costs", 1, true},
    {"recharge campaign", "allpointevents", "{}", "campaigns * packs *", "reward", "", 1, true},
    {"signing in", "rolesigninfo", "{}", "rewardlist *"},
    {"duel", "pkwin", R"({"enemyrid": 900001, "iswin": 1})", "aura"},
    {"daily mission", "tasklist", "{}", "dailytask *", "rewards"},
    {"daily mission, aura", "tasklist", "{}", "dailytask * aura *"},
    {"limited mission", "tasklist", "{}", "timelimit *", "rewards"},
    {"limited mission, aura", "tasklist", "{}", "timelimit * aura"},
    {"bounty", "tasklist", "{}", "boss", "rewards"},
    {"bounty, aura", "tasklist", "{}", "boss aura *"},
    {"island among the stars", "islandlist", "{}", "islandlist *", "reward_total", "", 30},
    {"relay, boss", "relaylevellist", "{}", "level_list * rewards boss_rewards", "", "", 60},
    {"relay, share", "relaylevellist", "{}", "level_list * rewards contribution_rewards", "", "", 60},
    {"guild's hall", "gbuildinginfo", R"({"buildingid": 601000})", "hall info *", "reward", "price", 10},
    {"guild's blessings", "gbuildinginfo", R"({"buildingid": 601001})", "list *", "reward", "price", 10},
    {"guild's mission", "gbuildinginfo", R"({"buildingid": 601002})", "tasklist dailytask *", "rewards", "", 10},
    {"guild's mission, aura", "gbuildinginfo", R"({"buildingid": 601002})", "tasklist dailytask * aura *", "", "", 10},
    {"guild's store", "gbuildinginfo", R"({"buildingid": 601003})", "goods *", "attr", "price", 10},
    {"guild's island", "giinfo", R"({"islandid": 1})", "reward *", "", "", 10},
    {"guild's island", "giinfo", R"({"islandid": 2})", "reward *", "", "", 10},
    {"guild's island", "giinfo", R"({"islandid": 3})", "reward *", "", "", 10},
};

constexpr int kHeroes[] = {10, 30, 60, 90};
constexpr long kNow = 1'700'000'000, kHour = 3600;
constexpr int kHours = 4;  // some shops show other goods each hour

struct Offer {
  std::string name;
  double worth, price;  ///< in wins; NAN if unknown, or if there is no price
  double returns;       ///< value of selling or opening the goods, in wins
  bool isForPoints, isOnce;
};

/// A player with a hero of this level. Sends requests to the server, and knows what items are worth at that level.
class Customer {
 public:
  explicit Customer(int hero) : hero_(hero) {
    Json::Value role = *parseJson(R"({"point": 1000000, "guild": {"gname": "商盟"}})");
    role["savedata"]["role"]["rolelv"] = hero;
    for (int building = 601000; building <= 601004; ++building) role["guild"]["levels"][std::to_string(building)] = 1;
    world_.give(role);
    rid_ = ask("rolecreate", R"({"uuid": "phone", "roleid": 1, "rolename": "客商"})", kNow)["rid"];
    const Json::Value shop = ask("shop", "{}", kNow);
    for (const char* shelf : {"stone", "item", "petitem", "fashion", "hotsale"})
      for (const Json::Value& goods : shop[shelf])
        inStore_.emplace(goods["id"].asInt(), goods["currentprice"].asDouble() / goods["num"].asDouble());
    for (const auto& [id, amount] : amountsIn(ask("receivereward", R"({"type": 31})", kNow)["goods"], ID_POINT_))
      inPack_ += amount * inWins(id);
  }

  std::vector<Offer> askFor(const Source& source, long now) {
    std::vector<Offer> offers;
    if (hero_ < source.from) return offers;
    const Json::Value reply = ask(source.action, source.request, now);
    for (const auto& [offer, around] : find(reply, source.offers)) {
      const Json::Value things = member(*offer, source.things);
      Json::Value price;
      if (*source.price) price = member(member(*offer, source.price).isNull() ? *around : *offer, source.price);
      if (things.isNull() || (*source.price && price.isNull())) continue;
      if (!*source.price && !member(*offer, "costs").isNull()) continue;  // a trade, which has a source of its own
      const bool isOnce = source.isOnce && member(*offer, "daily").isNull();
      Offer one{source.name, 0, *source.price ? 0. : NAN, 0, price.isNumeric(), isOnce};
      for (const auto& [id, amount] : amountsIn(things, ID_REWARD_AURA_))
        one.worth += amount * worthOf(id), one.returns += amount * returnOf(id), one.name += nameOf(id, amount);
      one.name += " for";
      for (const auto& [id, amount] : amountsIn(price, ID_POINT_)) {
        one.price += amount * worthOf(id), one.name += nameOf(id, amount);
        one.isForPoints |= id == ID_POINT_;
      }
      offers.push_back(one);
    }
    return offers;
  }

 private:
  Json::Value ask(const char* action, std::string fields, long now) {
    constexpr std::string_view kLevel = "$level";
    if (const size_t at = fields.find(kLevel); at != fields.npos)
      fields.replace(at, kLevel.size(), std::to_string(levelForHero()));
    Json::Value request = *parseJson(fields);
    request["action"] = action, request["rid"] = rid_;
    return server::answerTo(request, now, world_);
  }
  /// Returns the strongest level that such a hero may enter.
  int levelForHero() const {
    const Json::Value& levels = server::rowsOf("sublevel");
    int found = 0, strongest = 0;
    for (const std::string& id : levels.getMemberNames()) {
      const Json::Value& level = levels[id];
      const int required = level.isObject() ? getIntValueFromJson(level["required_role_level"], 0) : 0;
      if (strongest < required && required <= hero_) strongest = required, found = getIntValueFromJson(level["id"], 0);
    }
    return found;
  }

  static Json::Value member(const Json::Value& offer, const char* name) {
    return *name ? offer.isObject() ? offer[name] : Json::Value() : offer;
  }
  struct Found {
    const Json::Value *offer, *around;  // `around`: the object with the list of offers
  };
  static std::vector<Found> find(const Json::Value& reply, const char* path) {
    std::vector<Found> found{{&reply, &reply}};
    std::istringstream words(path);
    for (std::string word; words >> word;) {
      std::vector<Found> next;
      for (const auto& [one, around] : found)
        if (word != "*") {
          if (one->isObject() && one->isMember(word)) next.push_back({&(*one)[word], one});
        } else if (one->isArray() || one->isObject()) {
          for (const Json::Value& each : *one) next.push_back({&each, around});
        }
      found = std::move(next);
    }
    return found;
  }
  /// Returns ids and amounts. A plain number is an amount of `currency`.
  static std::vector<std::pair<int, double>> amountsIn(const Json::Value& things, int currency) {
    if (things.isNumeric()) return {{currency, things.asDouble()}};
    std::vector<std::pair<int, double>> amounts;
    for (const Json::Value& thing : itemsOf(things)) {
      const bool isOfStore = thing.isMember("id");
      amounts.emplace_back(thing[isOfStore ? "id" : "A2"].asInt(), thing.get(isOfStore ? "num" : "A4", 1).asDouble());
    }
    return amounts;
  }

  static const Json::Value& rowOf(int id) {
    for (const char* table : {"item", "stone", "equip", "forge", "magic", "karma", "pet_equip", "pet_pill"})
      if (const Json::Value& row = server::rowOf(table, id); !row.isNull()) return row;
    return Json::Value::nullSingleton();
  }
  static std::string nameOf(int id, double amount) {
    std::ostringstream name;
    name << " " << amount << " " << getStringValueFromJson(rowOf(id)["name"]);
    return name.str();
  }

  /// Returns the value of one unit of a currency, or NAN if the item isn't a currency.
  double inWins(int currency) const {
    constexpr double kMany = 1000;  // large enough for rounding not to matter
    const int amount = server::convertWins(kMany, currency, hero_);
    return amount ? kMany / amount : NAN;
  }
  /// Returns the value of the currency that a player gets by opening or selling an item.
  double returnOf(int id) const {
    enum { holdsSpirit = 1, holdsAura = 2 };
    if (const double own = inWins(id); !std::isnan(own)) return own;
    if (isGiftPackItem(id)) return inPack_;
    const Json::Value& row = rowOf(id);
    const int use = getIntValueFromJson(row["use_type"], 0);
    const double amount = getIntValueFromJson(row["gainable_amount"], 0);
    const double opened = use == holdsSpirit ? amount * inWins(ID_REWARD_SPIRIT_)
                          : use == holdsAura ? amount * inWins(ID_REWARD_AURA_)
                                             : 0;
    return std::max(opened, getIntValueFromJson(row["spirit_sale"], 0) * inWins(ID_REWARD_SPIRIT_));
  }
  double worthOf(int id) const {
    constexpr double kStonesForAWin = 5;
    if (const double own = inWins(id); !std::isnan(own)) return own;
    if (isGiftPackItem(id)) return inPack_;
    if (id == server::chooseStone(hero_)) return 1 / kStonesForAWin;
    const auto goods = inStore_.find(id);
    return isEnhanceStone(id) || goods == inStore_.end() ? NAN : goods->second * inWins(ID_POINT_);
  }

  int hero_;
  server::World world_{""};
  Json::Value rid_;
  std::map<int, double> inStore_;  // the price of one piece in points
  double inPack_ = 0;              // the value of a gift pack's contents, in wins
};

std::set<std::string> seen, circles, farOff;

bool isCircle(const Offer& offer) { return !offer.isForPoints && !offer.isOnce && offer.returns > offer.price * 1.01; }
bool isFarOff(const Offer& offer) {
  constexpr double kTimes = 10, kMinReward = .05, kMaxReward = 15;
  if (offer.price > 0) return offer.price > offer.worth * kTimes || offer.worth > offer.price * kTimes;
  return !offer.isOnce && (offer.worth < kMinReward || offer.worth > kMaxReward);
}

void compareAll() {
  for (const int hero : kHeroes) {
    Customer customer(hero);
    for (const Source& source : kSources)
      for (int hour = 0; hour < kHours; ++hour)
        for (const Offer& offer : customer.askFor(source, kNow + hour * kHour)) {
          if (!seen.insert(offer.name + std::to_string(hero)).second) continue;
          if (isCircle(offer)) circles.insert(offer.name);
          if (isFarOff(offer)) farOff.insert(offer.name);
          if (std::getenv("TELL") || isCircle(offer) || isFarOff(offer))
            std::printf("level %d, %s: worth %.2f, costs %.2f, returns %.2f%s%s\n", hero, offer.name.c_str(),
                        offer.worth, offer.price, offer.returns, isCircle(offer) ? "  CIRCLE" : "",
                        isFarOff(offer) ? "  FAR OFF" : "");
        }
  }
}

void comparePrices(benchmark::State& state) {
  for (auto _ : state)
    if (seen.empty()) compareAll();  // the result is the same each time
  state.counters[kTrades.name] = static_cast<double>(circles.size());
  state.counters[kAmounts.name] = static_cast<double>(farOff.size());
}
BENCHMARK(comparePrices)->Name("Prices/all")->Iterations(1)->Repetitions(1);

}  // namespace
