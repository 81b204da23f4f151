/*
 * Deeds in a guild, each a preparation on the server and an action that returns an empty string
 * once the request has been made. The preparation gives the player a guild and visits its hall.
 * The actions visit the building concerned again before they ask, because they read its wares from
 * what the last visit has told the game.
 */
#include "Classes/account/player.h"
#include "Classes/data/data_manager.h"
#include "Classes/features/guild/buildings/bless.h"
#include "Classes/features/guild/buildings/store.h"
#include "Classes/features/guild/deals.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/features/guild/item_ids.h"
#include "Classes/features/guild/joining.h"
#include "Classes/features/guild/works.h"
#include "Classes/heroes/hero.h"
#include "tests/deeds/deed.h"
#include "tests/net/play.h"

namespace {

constexpr int kOre = 502000;

/// What he sees when he comes to a building.
void look(int building) {
  // The guild comes first and the building second, with three frames after each request, in which
  // the answer can arrive. Callers use the guild directly afterwards.
  guilds().requestGuildInfo();
  OwnServer::runFrames(3);
  guilds().requestGuildBuildingInfo(building);
  OwnServer::runFrames(3);
}

/// All of it built, and something to spend.
void haveGuild(server::GameServer& server) {
  Json::Value gift = json(R"({"guild": {"gname": "青云盟", "contribution": 3000, "stock": {"503066": 20},
      "levels": {"601001": 3, "601003": 3, "601004": 3}}})");
  server.give(gift);
  look(GUILD_HALL);
}
// Without levels and contribution, unlike above, so that the warehouse is still to be constructed.
void haveYoungGuild(server::GameServer& server) {
  server.give(json(R"({"guild": {"gname": "青云盟"}})"));
  look(GUILD_HALL);
}

std::string said(bool asked) { return asked ? "" : "not asked for"; }

const Deeds deeds = {
    {"a guild of his own",
     {},
     [](server::GameServer&) { player().getHero()->setLevel(GuildJoining::kLevel), bag().setSpirit(9'000'000); },
     [](Node&) { return said(guildJoining().requestToCreateGuild("青云盟", GuildJoining::SPIRIT)); }},
    {"work for his guild's hall",
     {},
     haveGuild,
     [](Node&) { return look(GUILD_HALL), said(guildDeals().buildHall(1)); }},
    {"a blessing",
     {},
     haveGuild,
     [](Node&) {
       look(GUILD_BLESS);
       // The first blessing that the building offers; `at` throws if the visit above has brought
       // none.
       return said(guildDeals().bless(guilds().getGuild()->getGuildBlessBuilding()->getBlessTypes().at(0).blessType));
     }},
    {"something from the guild's store",
     {},
     haveGuild,
     [](Node&) {
       look(GUILD_STORE);
       return said(guildDeals().requestToBuyGuildStoreItem(guilds().getGuild()->getGuildStore()->getGoods().at(0), 1));
     }},
    {"ore for the guild's warehouse",
     {{kOre, 5}},
     haveGuild,
     [](Node&) { return look(GUILD_WAREHOUSE), said(guildDeals().requestToDonate(kOre, 2)); }},
    {"material for a war",
     {},
     haveGuild,
     [](Node&) {
       return look(GUILD_WAREHOUSE), said(guildDeals().requestExchangeItem(ID_GUILD_DECLARE_MATERIAL_, 1));
     }},
    {"a building for his guild", {}, haveYoungGuild, [](Node&) {
       return look(GUILD_HALL), said(guildWorks().requestToConstructBuilding(GUILD_WAREHOUSE));
     }}};

}  // namespace
