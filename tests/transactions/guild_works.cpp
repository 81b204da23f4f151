/*
 * Covers works on a guild's buildings: upgrades that are started, finished at once or ended early,
 * as well as more purchases, protection and entry to the dungeon. No window is open here, so the
 * helpers build by hand the data that a window would pass to the requests. Most acts need only
 * that data, not a loaded board.
 */
#include "Classes/features/guild/defence.h"
#include "Classes/features/guild/works.h"
#include "Classes/lib/item_ids.h"
#include "tests/transactions/guild_board.h"
#include "tests/transactions/transaction_case.h"

namespace {

// These have to agree with the stock in `haveStore`, which holds 90 each of 502000 and 502001;
// `upgrade` reports the same amounts to the game.
constexpr int kOre = 502000, kAgate = 502001, kInStock = 90;

/// Gives the player a guild whose store is at level 1, and all that an upgrade needs.
void haveStore(server::GameServer& server) {
  server.give(json(R"({"guild": {"gname": "青云盟", "contribution": 300, "stock": {"502000": 90, "502001": 90},
      "levels": {"601000": 4, "601003": 1, "601005": 1}}})"));
  openBoard(GUILD_DUNGEON);
}

// Builds a price of the given number of points, such as 10 for ending works or 50 for more
// purchases.
Ref<GuildPrice> points(unsigned amount) {
  const Ref<GuildPrice> told(fresh<GuildPrice>());
  told->price = createItemByID(ID_POINT_);
  told->price->setAmount(amount);
  return told;
}

/// Returns the data that the window for an upgrade has.
Ref<GuildWorks::Upgrade> upgrade() {
  const Ref<GuildWorks::Upgrade> info(fresh<GuildWorks::Upgrade>(GUILD_STORE));
  for (const int material : {kOre, kAgate}) info->materials[material].num = kInStock;
  info->doneNowPrice = points(10)->price;
  return info;
}

// Starts an upgrade, so that there are works to end. The frames let the reply arrive during
// preparation; otherwise the start of the works could be mistaken for an effect of the
// transaction.
void raiseStore(server::GameServer& server) {
  haveStore(server);
  guildWorks()._requestBuildingUpgrade(*upgrade());
  OwnServer::runFrames(3);
}

const Transactions transactions = {
    {"a store that is being raised",
     {},
     haveStore,
     [](Node&) { return whyNot(guildWorks()._requestBuildingUpgrade(*upgrade())); }},
    {"a store that is being raised, whatever the stock",
     {},
     haveStore,
     [](Node&) { return whyNot(guildWorks()._requestBuildingUpgradeConditional(*upgrade())); }},
    {"a store that is raised at once",
     {},
     haveStore,
     [](Node&) { return whyNot(guildWorks()._requestBuildingUpgradeDone(*upgrade())); }},
    {"the end of works",
     {},
     raiseStore,
     [](Node&) { return whyNot(guildWorks()._requestBuildingUggradingDone(GUILD_STORE, *points(10))); }},
    {"more purchases for all",
     {},
     haveStore,
     [](Node&) { return whyNot(guildWorks().requestToBuyIncreaseAccordingBuildingID(GUILD_STORE, *points(50))); }},
    {"shields", {}, haveStore, [](Node&) { return whyNot(guildWorks()._requestToBuyProtectedTime(GUILD_STORE)); }},
    {"a way into the guild's dungeon", {}, haveStore, [](Node&) {
       // The only act here that opens a board, the same one that `haveStore` has loaded.
       return whyNot(openBoard(GUILD_DUNGEON) && guildDefence().requestToEnterGuildDungeon(700141));
     }}};

}  // namespace
