/*
 * Covers what a member does in a guild: founding it, working for the hall, being blessed, buying,
 * donating, exchanging material and constructing a building. Preparation puts a guild on the
 * server and loads a building's board into the game. Acts that depend on a building open its board
 * again, which costs nothing if it is still the last one loaded, but is needed after a restart.
 */
#include "Classes/account/player.h"
#include "Classes/data/data_manager.h"
#include "Classes/features/guild/buildings/bless.h"
#include "Classes/features/guild/buildings/store.h"
#include "Classes/features/guild/deals.h"
#include "Classes/features/guild/joining.h"
#include "Classes/features/guild/works.h"
#include "Classes/heroes/hero.h"
#include "Classes/lib/item_ids.h"
#include "tests/transactions/guild_board.h"
#include "tests/transactions/transaction_case.h"

namespace {

constexpr int kOre = 502000;

/// Gives the player a guild with buildings, materials and contribution.
template <int building>
void haveGuild(server::GameServer& server) {
  server.give(json(R"({"guild": {"gname": "青云盟", "contribution": 3000, "stock": {"503066": 20},
      "levels": {"601000": 4, "601001": 3, "601003": 3, "601004": 3}}})"));
  // Comes after the server has the guild, since the board is requested from there.
  openBoard(building);
}
// Names no levels, stock or contribution, unlike `haveGuild`, because its case constructs a
// building that the guild must not have yet.
void haveYoungGuild(server::GameServer& server) {
  server.give(json(R"({"guild": {"gname": "青云盟"}})"));
  openBoard(GUILD_HALL);
}

const Transactions transactions = {
    {"a new guild",
     {},
     [](server::GameServer&) { player().getHero()->setLevel(GuildJoining::kLevel), bag().setSpirit(9'000'000); },
     [](Node&) { return whyNot(guildJoining().requestToCreateGuild(ownName(), GuildJoining::SPIRIT)); }},
    {"work for the guild's hall",
     {},
     haveGuild<GUILD_HALL>,
     [](Node&) { return whyNot(openBoard(GUILD_HALL) && guildDeals().buildHall(1)); }},
    {"a blessing",
     {},
     haveGuild<GUILD_BLESS>,
     [](Node&) { return whyNot(openBoard(GUILD_BLESS) && guildDeals().bless(1)); }},
    {"something from the guild's store",
     {},
     haveGuild<GUILD_STORE>,
     [](Node&) {
       // The `&&` matters: the guild and its goods are read only once the store's board has been
       // loaded. The purchase is one piece of the first item on offer.
       return whyNot(openBoard(GUILD_STORE) && guildDeals().requestToBuyGuildStoreItem(
                                                   guilds().getGuild()->getGuildStore()->getGoods().at(0), 1));
     }},
    {"ore for the guild's warehouse",
     {{kOre, 5}},
     haveGuild<GUILD_WAREHOUSE>,
     [](Node&) { return whyNot(openBoard(GUILD_WAREHOUSE) && guildDeals().requestToDonate(kOre, 2)); }},
    {"material for a war",
     {},
     haveGuild<GUILD_WAREHOUSE>,
     [](Node&) {
       return whyNot(openBoard(GUILD_WAREHOUSE) && guildDeals().requestExchangeItem(ID_GUILD_DECLARE_MATERIAL_, 20));
     }},
    {"a building for the guild", {}, haveYoungGuild, [](Node&) {
       // Opens the hall's board, not the altar's, as the altar is what this request is meant to
       // construct.
       return whyNot(openBoard(GUILD_HALL) && guildWorks().requestToConstructBuilding(GUILD_ALTAR));
     }}};

}  // namespace
