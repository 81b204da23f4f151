/*
 * Covers rewards for levels: the card after a victory, two daily rewards, and a talisman that
 * leads into purgatory. Preparation marks the levels concerned as passed or won, since the acts
 * claim what follows from that.
 */
#include "Classes/account/player.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/items/item_data.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/heroes/hero.h"
#include "Classes/levels/day_rewards.h"
#include "Classes/levels/level_manager.h"
#include "Classes/ui/windows/alert_layer.h"
#include "tests/app/stage.h"
#include "tests/net/play.h"
#include "tests/transactions/transaction_case.h"

namespace {

constexpr int kLevel = 700001, kRiver = 700049, kGate = 700074;
constexpr unsigned kTalisman = 503126;

/// Marks a level as won today, on the server and in the game.
template <int level>
void winToday(server::GameServer& server) {
  // For the river, the server gets today's date and {"firstpass": [700049]} as saved data. Both
  // sides must know of the victory, as the game decides whether to claim and the server what to
  // give.
  Json::Value won;
  won["day"] = today();
  won["savedata"]["firstpass"].append(level);
  server.give(won);
  dayRewards().levelWon(level);
}

const Transactions transactions = {
    {"a victory's prize",
     {},
     [](server::GameServer&) { levels().passSubLevel(kLevel, 2); },
     [](Node&) {
       // The card is drawn for a level that has been left as won, so leaving comes first and gets
       // a few frames to finish.
       levels().leaveLevel({.levelID = kLevel, .mode = LEAVE_WON, .entryTime = 7});
       OwnServer::runFrames(3);
       return std::string(levels().requestToLotteryLevelPassedCard(kLevel) ? "" : "no card");
     }},
    {"what the river gives today",
     {},
     winToday<kRiver>,
     [](Node&) { return std::string(dayRewards().claim(kRiver) ? "" : "nothing earned"); }},
    {"what the gate gives today",
     {},
     winToday<kGate>,
     [](Node&) { return std::string(dayRewards().claim(kGate) ? "" : "nothing earned"); }},
    {"a talisman into purgatory",
     {{kTalisman, 1}},
     [](server::GameServer&) {
       player().getHero()->setLevel(90);
       // Passes, for each level that the talisman can enter, the level that it requires.
       for (const int level : thing(kTalisman)->getItemData()->enter_level_id) {
         const auto* data = gameData().getData<QZSubLevelData>(level);
         levels().passSubLevel(static_cast<int>(data->requirelv), 1);
       }
       FakeStage::go(QZGlobalManager::STATE_TO_TOWN);  // the town can ask the player
     },
     [](Node&) {
       std::string why;
       bag().useItemInBag(thing(kTalisman), &why);
       // Using the talisman only raises a question; the tap on OK confirms it. If there is no
       // button to tap, `why` may hold the reason.
       return FakeStage::tapButton(QZAlertLayer::TAG_OK) ? "" : "no question: " + why;
     }},
};

}  // namespace
