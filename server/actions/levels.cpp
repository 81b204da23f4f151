#include <algorithm>

#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "Classes/lib/outfit_ids.h"
#include "server/gift_packs.h"
#include "server/hired.h"
#include "server/opening_times.h"
#include "server/tables.h"
#include "server/wins.h"

namespace server {
namespace {

/// Returns the manual for the first armour that the hero can't wear yet, or for the last one. Each level has the armour
/// of another hero.
int manualFor(int level, int hero) {
  int manual = 0;
  for (int outfit = 1; outfit < OutfitIds::kOutfits; ++outfit) {
    manual = OutfitIds::manual(outfit, OutfitIds::armour(1 + level % OutfitIds::kHeroes));
    const Json::Value& piece = rowOf("equip", getIntValueFromJson(rowOf("forge", manual)["output_id"], 0));
    if (getIntValueFromJson(piece["equip_require_level"], 0) > hero) break;
  }
  return manual;
}

/// Returns the reward cards of a level: shares of the spirit that its enemies leave, aura or exploits, points, and a
/// manual for forging.
Json::Value cardsFor(int level) {
  const int hero = std::max(1, getIntValueFromJson(rowOf("sublevel", level)["required_role_level"], 1));
  Json::Value cards;
  const auto add = [&](int id, int amount) { cards.append(thing(id, amount)); };
  const auto addWins = [&](double wins, int currency) { add(currency, convertWins(wins, currency, hero)); };
  addWins(.2, ID_REWARD_SPIRIT_);
  addWins(.1, ID_REWARD_SPIRIT_);
  add(manualFor(level, hero), 1);
  addWins(.15, hero < 10 ? ID_REWARD_AURA_ : ID_EXPLOITS_);
  add(ID_POINT_, 5);
  return cards;
}

/// Lets the player into a level. Levels are free, unless a script has set a price in the role's "entryprices".
/// Continuing from a checkpoint is always free.
void letIn(RequestContext& context) {
  enum Mode { asksPrice = 1, goesOn = 4 };
  enum State { hasPrice = 2, hasBeenReset = 8 };
  const int level = context.number("levelid");
  const int mode = context.number("mode");
  const int price = getIntValueFromJson(context.role["entryprices"][std::to_string(level)], 0);
  const Json::Value left = context.spotLeftIn(std::to_string(level));
  if (mode != asksPrice && mode != goesOn) {
    if (price && context.pay(price)) context.reply["point"] = context.role["point"];
  } else if (left) {
    context.reply["spotdata"] = left;
  } else if (price == 0) {
    return;
  } else if (mode == goesOn) {
    context.reply["state"] = hasBeenReset;
  } else {
    context.reply["state"] = hasPrice;
    context.reply["price"] = thing(ID_POINT_, price);
  }
}

/// Returns the key of a fight: level and entry time. The level is needed, since a resumed fight may share its entry
/// time with another one.
std::string fightOf(const RequestContext& context) {
  return std::to_string(context.number("levelid")) + " at " +
         std::to_string(getLongValueFromJson(context.request["entrytime"], 0));
}

/// Handles the end of a fight. The cards of each victory are stored until the player has picked one.
void leaveLevel(RequestContext& context) {
  enum Result { lost = 2, goesOn = 4 };
  const int level = context.number("levelid");
  if (Json::Value entry;
      context.number("battleresult") != goesOn && context.role["inside"].removeMember(std::to_string(level), &entry))
    dismissHired(context, number(entry["hired"]));
  context.reply["list"] = Json::arrayValue;
  context.reply["point"] = context.role["point"];
  if (context.number("battleresult") == lost) offerGiftPack(context);
  if (!context.number("result")) return;
  context.reply["list"] = context.role["cards"][fightOf(context)] = cardsFor(level);
  Json::Value& today = context.wonToday();
  if (std::find(today.begin(), today.end(), level) == today.end()) today.append(level);
}

/// Picks one of the cards that the player hasn't removed, and takes the price. The first removed card costs 40 points,
/// each further one twice as much as the one before.
Json::Value drawFrom(RequestContext& context) {
  const Json::Value cards = context.role["cards"].get(fightOf(context), Json::arrayValue),
                    removed = context.request["removed"];
  std::vector<Json::Value> left(cards.begin(), cards.end());
  for (auto card = removed.end(); card != removed.begin();)  // backwards, so that the other indices stay valid
    if (const auto i = static_cast<size_t>(getIntValueFromJson(*--card, 0)); i < left.size())
      left.erase(left.begin() + static_cast<long>(i));
  if (left.empty()) return context.refuse(refused, "没有奖励牌"), Json::Value();
  if (!context.pay(40 * ((1 << (cards.size() - left.size())) - 1))) return {};
  return left[static_cast<size_t>(context.now) % left.size()];
}

void drawCard(RequestContext& context) {
  const Json::Value drawn = drawFrom(context);
  if (!drawn) return;
  context.role["cards"].removeMember(fightOf(context));
  context.give("reward", things({{drawn["A2"].asInt(), drawn["A4"].asInt()}}));
  context.reply["point"] = context.role["point"];
  context.reply["firstpass"] = context.wonToday();
}

const Actions levels = {
    {"levelenter", R"({"state": 0, "record": 1})", withHired<letIn>},
    {"leveldata", R"({"lvdata": "$lvdata"})",
     [](RequestContext& context) { context.reply["timelimitlevel"] = openingTimes(context); }},
    {"lvvictory", R"({"discardcost": 40})", leaveLevel},
    {"lvlottery", "{}", drawCard},
};

}  // namespace
}  // namespace server
