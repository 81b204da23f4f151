#include "Classes/lib/json.h"
#include "server/action.h"

namespace server {
namespace {

constexpr int kPoints = 503037;  // the item that stands for them
const std::map<int, int> kEntryPrices = {{700003, 10}};

/// What a won level may give: spirit, aura and points, and how to forge something.
constexpr const char* kCards = R"([{"A2": 503031, "A4": 200}, {"A2": 503031, "A4": 100}, {"A2": 503031, "A4": 50},
    {"A2": 503035, "A4": 10}, {"A2": 503037, "A4": 5}])";
const std::map<int, int> kManuals = {{700001, 513002}, {700002, 513001}, {700003, 513003}};

Json::Value cardsFor(int level) {
  Json::Value cards = *parseJson(kCards);
  if (const auto manual = kManuals.find(level); manual != kManuals.end()) {
    cards[2]["A2"] = manual->second;
    cards[2]["A4"] = 1;
  }
  return cards;
}

/// What a level costs, in points. Whoever has left it in the middle goes on for nothing.
void enterLevel(Visit& visit) {
  enum Mode { asksPrice = 1, goesOn = 4 };
  enum State { hasPrice = 2, hasBeenReset = 8 };
  const int level = visit.number("levelid");
  const int mode = visit.number("mode");
  const auto price = kEntryPrices.find(level);
  if (price == kEntryPrices.end()) return;
  const Json::Value left = visit.role["lvdata"][std::to_string(level)];
  const bool canGoOn = left.isObject() && getIntValueFromJson(left["canenter"], 0) && left["spotdata"].isObject();
  if (mode != asksPrice && mode != goesOn) return void(visit.pay(price->second));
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
  const Json::Value &began = visit.request["entrytime"], &cards = visit.role["cards"];
  if (began != visit.role["rewarded"] || began == 0) {
    visit.role["rewarded"] = began;
    visit.role["cards"] = visit.number("result") ? cardsFor(visit.number("levelid")) : Json::arrayValue;
  }
  visit.reply["list"] = cards;
}

/// Each card that he throws away first costs twice as much as the one before.
void drawCard(Visit& visit) {
  const Json::Value &cards = visit.role["cards"], &removed = visit.request["removed"];
  std::vector<Json::Value> left(cards.begin(), cards.end());
  for (auto card = removed.end(); card != removed.begin();)  // the last first: they are in order
    if (const auto i = static_cast<size_t>(getIntValueFromJson(*--card, 0)); i < left.size())
      left.erase(left.begin() + static_cast<long>(i));
  if (left.empty()) return visit.refuse(refused, "没有奖励牌");
  if (!visit.pay(40 * ((1 << (cards.size() - left.size())) - 1))) return;
  visit.reply["reward"].append(left[static_cast<size_t>(visit.now) % left.size()]);
  visit.role.removeMember("cards");
}

const Actions levels = {
    {"levelenter", R"({"state": 0, "record": 1})", enterLevel},
    {"leveldata", R"({"lvdata": "$lvdata", "timelimitlevel": []})"},
    {"ghosttown", R"({"spotinfo": {}, "sublevel": {}, "ghostshop": {"nextrefreshprice": {"A2": 503073, "A4": 10},
        "nextrefreshtime": "$now+3600", "items": []}})"},
    {"ghosttownrank", R"({"ranklist": []})"},
    {"ghostshoprefresh", R"({"ghostshop": {"nextrefreshprice": {"A2": 503073, "A4": 10}, "nextrefreshtime": "$now+3600",
        "items": []}})"},
    {"ghostshopbuy", R"({"reward": [{"A2": 502000, "A4": 1}]})"},
    {"lvvictory", R"({"discardcost": 40})", leaveLevel},
    {"relaylevellist", R"({"level_list": []})"},
    {"relayprogresslist", R"({"progress_list": []})"},
    {"lvlottery", "{}", drawCard},
};

}  // namespace
}  // namespace server
