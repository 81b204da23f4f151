/*
 * Covers buying from the ghosts' shop and replacing its goods. Both cases prepare the same player,
 * and both acts load the shop again if it is empty.
 */
#include "Classes/levels/ghost_town/ghost_town.h"

#include "Classes/account/player.h"
#include "Classes/heroes/hero.h"
#include "Classes/levels/ghost_town/ghost_shop.h"
#include "Classes/levels/level_manager.h"
#include "tests/net/play.h"
#include "tests/transactions/transaction_case.h"

namespace {

/// Loads the shop if the game doesn't know its goods, as after a restart.
void load() {
  if (!ghostShop().getGoods().empty()) return;
  ghostTown().requestLevelGhostTownData();
  OwnServer::runFrames(3);
}

// Sets level, progress and coins in the game before the shop is requested, so that the request
// comes from a player who already has them.
void unlockGhostTown(server::GameServer&) {
  constexpr int kBeforeThem = 700047;
  player().getHero()->setLevel(80);
  levels().passSubLevel(kBeforeThem, 3);
  bag().setGhostCoin(500);
  load();
}

const Transactions transactions = {
    {"something from the ghosts' shop",
     {},
     unlockGhostTown,
     [](Node&) {
       load();
       const auto& goods = ghostShop().getGoods();
       // Takes the first item, whichever it is. The test for an empty list comes first, so
       // `goods[0]` is read only if it exists.
       return std::string(!goods.empty() && ghostShop().requestToBuy(goods[0]) ? "" : "not for sale");
     }},
    {"other goods in the ghosts' shop", {}, unlockGhostTown, [](Node&) {
       load();
       return std::string(ghostShop().requestToRefresh() ? "" : "no price");
     }}};

}  // namespace
