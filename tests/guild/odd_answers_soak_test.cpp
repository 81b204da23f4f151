// Damaged or empty replies to a guild's requests: the game must not crash, and each wait must end.
#include "Classes/account/player.h"
#include "Classes/features/duels/pk_manager.h"
#include "Classes/features/guild/altar.h"
#include "Classes/features/guild/buildings/altar.h"
#include "Classes/features/guild/buildings/store.h"
#include "Classes/features/guild/deals.h"
#include "Classes/features/guild/defence.h"
#include "Classes/features/guild/joining.h"
#include "Classes/features/guild/office.h"
#include "Classes/features/guild/wars/guild_map.h"
#include "Classes/features/guild/wars/guild_wars.h"
#include "Classes/features/guild/works.h"
#include "Classes/heroes/hero.h"
#include "Classes/lib/item_ids.h"
#include "tests/account/odd_answers.h"
#include "tests/guild/guild.h"

namespace {

// Another guild, made from JSON as a reply would describe it. Its ID is the 3 that the plain
// requests below use and that begin() names as the opponent. Its war ID is the 7 that the player's
// own guild is given before a war request, so that both sides belong to the same war.
Ref<QZGuildInfo> other() { return QZGuildInfo::create(json(R"({"gid": 3, "gname": "别家", "warid": 7})")); }
Ref<QZGuildFairyIslandInfo> island() { return QZGuildFairyIslandInfo::create(json(R"({"islandid": 1})")); }
// A past battle between two guilds. The requests for its recordings take it as an argument, so no
// list of battles has to be loaded first.
Ref<QZGuildSnatchRecordInfo> battle() {
  return QZGuildSnatchRecordInfo::create(json(R"({"battleid": 4, "players": [{"gid": 1}, {"gid": 2}]})"));
}
// Buys one piece of whatever the store offers first. Returns false, and sends nothing, if the
// store isn't loaded or has no goods, which can happen after an odd reply. A guild itself must be
// loaded, as in anySkill().
bool buyFirst() {
  const QZGuildStore* store = guilds().getGuild()->getGuildStore();
  return store && !store->getGoods().empty() && guildDeals().requestToBuyGuildStoreItem(store->getGoods().front(), 1);
}

using Upgrade = GuildWorks::Upgrade;
using Invaders = GuildDefence::Invaders;
// begin() lets this player join the guild, so that there is somebody to admit, promote or remove.
constexpr int kOther = 900001;  // another member

// Returns the ID of the altar's first skill, or 0 if the altar or its skills aren't loaded. It is
// looked up at each request, because an earlier reply may have replaced the building's data.
int anySkill() {
  const QZGuildAltarBuilding* altar = guilds().getGuild()->getGuildAltarBuilding();
  return altar && !altar->getSkills().empty() ? altar->getSkills().front().skillID.raw() : 0;
}
constexpr int kStaff = 511007;
// Finds the staff anew for each request instead of keeping a pointer, since the bag's contents may
// change between them. Returns null if the bag has none: the cast passes a null pointer through.
const QZEquipItem* staff() { return dynamic_cast<QZEquipItem*>(bag().anyItemByDataID(kStaff)); }
// A price in points, for the requests that confirm a purchase. In play an earlier request fills in
// such a price; making one here lets the confirmation be asked on its own, whatever became of the
// earlier reply.
GuildPrice* anyPrice() {
  auto* price = fresh<GuildPrice>();
  price->price = createItemByID(ID_POINT_);
  return price;
}

/// All requests of a guild. The player is its president, and has seen the boards of its buildings.
constexpr Request kRequests[] = {
    {"ginfo", [] { return guilds().requestGuildInfo(); }},
    {"ghomeland", [] { return guilds().requestToEnterMyGuildTown(); }},
    {"ghomeland of another", [] { return guilds().requestToEnterGuildTown(3); }},
    {"gblist", [] { return guilds().requestNewestBuildingInfo(guilds().getGuild(), -1); }, false},
    {"hall", [] { return guilds().requestGuildBuildingInfo(GUILD_HALL); }},
    {"bless", [] { return guilds().requestGuildBuildingInfo(GUILD_BLESS); }},
    {"missions", [] { return guilds().requestGuildBuildingInfo(GUILD_MISSIONS); }},
    {"store", [] { return guilds().requestGuildBuildingInfo(GUILD_STORE); }},
    {"warehouse", [] { return guilds().requestGuildBuildingInfo(GUILD_WAREHOUSE); }},
    {"dungeon", [] { return guilds().requestGuildBuildingInfo(GUILD_DUNGEON); }},
    {"altar", [] { return guilds().requestGuildBuildingInfo(GUILD_ALTAR); }},
    {"glist", [] { return guildJoining().requestGuildList(); }},
    {"more of glist", [] { return guildJoining().requestMoreGuilds(); }},
    {"gsearch", [] { return guildJoining().requestGuildSearched("青"); }},
    {"gapply", [] { return guildJoining().requestToJoinGuild(3); }},
    {"gcreate", [] { return guildJoining().requestToCreateGuild("新盟", GuildJoining::SPIRIT); }},
    {"gbuild", [] { return guildDeals().buildHall(1); }},
    {"gbless", [] { return guildDeals().bless(1); }},
    {"gshopbuy", buyFirst},
    {"gstoragedonate", [] { return guildDeals().requestToDonate(502000, 1); }},
    {"gexchangeitem", [] { return guildDeals().requestExchangeItem(ID_GUILD_DECLARE_MATERIAL_, 20); }},
    {"gconstruction", [] { return guildWorks().requestToConstructBuilding(GUILD_ALTAR); }},
    {"gdomain", [] { return guildMap().enterGuildMap(); }},
    {"gdomaindetail", [] { return guildMap().requireGuildIslandEntranceInfo(other()); }},
    {"gilist", [] { return guildMap().enterGuildSnatchWarMap(); }},
    {"giinfo", [] { return guildMap().requestGuildFairyIslandInfo(island()); }},
    {"gideclarewar", [] { return guildMap().requestToJoinGuildSnatchWar(island()); }},
    {"gilineup", [] { return guildMap().requestGuildSnatchLineupInfo(); }},
    {"gilineupsave", [] { return guildMap().saveGuildSnatchLineupInfo({}, {}); }},
    {"gijoinarmy", [] { return guildMap().requestToJoinSubstitute(); }},
    {"girecordinglist", [] { return guildMap().requestGuildSnatchVideoList(battle()); }},
    {"giplayrecording", [] { return guildMap().requestGuildPlaySnatchRecordingInfo(battle(), 4); }},
    {"gdeclarewar", [] { return guildWars().requestGuildDeclareWar(other(), true); }},
    {"gforcedeclare", [] { return guildWars().requestGuildForceDeclareWar(3); }},
    {"gletter", [] { return guildWars().requestGuildLetterList(); }},
    {"gdecideletter", [] { return guildWars().requestGuildDecideLetter(3, true); }},
    {"gdeployinfo", [] { return guildWars().requestGuildDeployInfo(); }},
    {"gsavedeploy", [] { return guildWars().saveGuildDeployInfo({}); }},
    {"gmakewar", [] { return guilds().getGuild()->setWarID(7), guildWars().requestGuildMakeWar(other()); }},
    {"gbattleteaminfo", [] { return guildWars().requestGuildDeclareWarTeamInfo(other(), 1); }},
    {"genterdeclarewar",
     [] { return guilds().getGuild()->setWarID(7), guildWars().requestEnterDeclareWar(other(), 900003, 1); }},
    {"gexitdeclarewar", [] { return pks().getDuelSetup().report(true); }},
    {"gapplylist", [] { return guildOffice().requestApplyList(); }},
    {"gexamine", [] { return guildOffice().allowApply(kOther); }},
    {"gapplysetting", [] { return guildOffice().requestToModifyApplySetting({}); }},
    {"gpromotion", [] { return guildOffice().promote(kOther); }},
    {"gkickout", [] { return guildOffice().kickout(kOther); }},
    {"gquit", [] { return guildOffice().quitGuild(); }},
    {"gexternal", [] { return guildOffice().requireToModifyExternalAnnouncement("来者不拒"); }},
    {"ginternal", [] { return guildOffice().requireToModifyInternalAnnouncement("今晚修行"); }},
    {"gtimeline", [] { return guildOffice().requireGuildTimeline(); }},
    {"guildrename", [] { return guildOffice().changeGuliddName("白云盟"); }},
    {"gprayequipsup", [] { return guildAltar().requestToPrayEquip(staff(), GuildAltar::PRAY_FOR_AURA); }},
    {"gprayequipssave", [] { return guildAltar().requestToConfirmPrayEquip(staff()); }},
    {"gskillup", [] { return guildAltar().requestToUpgradeSkill(anySkill(), GuildAltar::POINTS); }},
    {"gskillsave", [] { return guildAltar().requestToConfirmUpgradeSkill(anySkill()); }},
    {"gbupinfo", [] { return guildWorks().requestToUpgradeBuilding(*fresh<Upgrade>(GUILD_STORE)); }},
    {"gbup", [] { return guildWorks()._requestBuildingUpgrade(*fresh<Upgrade>(GUILD_STORE)); }},
    {"gbupconditional", [] { return guildWorks()._requestBuildingUpgradeConditional(*fresh<Upgrade>(GUILD_STORE)); }},
    {"gbupdone", [] { return guildWorks()._requestBuildingUpgradeDone(*fresh<Upgrade>(GUILD_STORE)); }},
    {"gbdoneinfo", [] { return guildWorks().requestToDoneBuildingUpgrades(GUILD_STORE, *fresh<GuildPrice>()); }},
    {"gbdone", [] { return guildWorks()._requestBuildingUggradingDone(GUILD_STORE, *anyPrice()); }},
    {"gbuypurviewprice",
     [] { return guildWorks().requestBuyIncreasePriceAccordingBuildingID(GUILD_STORE, *fresh<GuildPrice>()); }},
    {"gbuypurview", [] { return guildWorks().requestToBuyIncreaseAccordingBuildingID(GUILD_STORE, *anyPrice()); }},
    {"gbuyprotected", [] { return guildWorks()._requestToBuyProtectedTime(GUILD_STORE); }},
    {"gdungeonenter", [] { return guildDefence().requestToEnterGuildDungeon(700141); }},
    {"gmidefinfo", [] { return guildDefence().requestToDefendMonsterInvasion(*fresh<Invaders>(GUILD_STORE)); }},
    {"gmidef", [] { return guildDefence()._requestToDefendMonsterInvasion(*fresh<Invaders>(GUILD_STORE)); }},
    {"gserverwarinfo", [] { return guildWars().requestAllGuildWarInfo(); }}};

// Runs the table above against a player who can afford and is entitled to what it asks for. The
// game checks currencies and items before it sends, so a poor player would have many requests
// declined at once, and their replies would never be tried. The table's functions capture nothing
// and look up the guild, skill or staff when called, so they work with whatever begin() and
// earlier replies have left.
struct OddGuildAnswersSoakTest : OddAnswers<GuildAtPlay> {
  // Prepares the player, and can be repeated: the guild is given anew, while items and the fight
  // are added only where they are lacking. The order matters. The server's side comes first, then
  // the guild is loaded, then its buildings, which are kept in the guild object, and last the
  // fight, which needs both a guild and a war.
  void begin() override {
    server.give(json(R"({"point": 50000, "guild": {"gname": "青云盟", "contribution": 3000, "position": 1,
        "stock": {"503066": 900}, "joined": [900001], "war": {"against": 3, "fought": {}},
        "levels": {"601001": 3, "601002": 3, "601003": 3, "601004": 3, "601005": 3, "601006": 3}}})"));
    // The game compares prices with its own copy of these amounts, so they are set here as well as
    // on the server.
    player().setPoints(50000);
    player().getHero()->setLevel(60);
    bag().setSpirit(9'000'000), bag().setAura(100'000);
    // Tops up what donations, declarations of war and renaming use up. Items are added only if
    // fewer than 40 are left, so repeated calls don't pile them up.
    for (const int thing : {502000, int{ID_GUILD_DECLARE_}, int{ID_GUILD_RENAME_ITEM_}})
      if (!bag().has({40, thing})) bag().addItemToBag(thing, 40);
    if (!staff()) bag().addItemToBag(kStaff, 1);
    guilds().requestGuildInfo(), runFrames(3);
    // The altar and the store must be known before a skill or goods can be picked from them. Each
    // reply gets its frames before the next building is asked for.
    for (const int place : {GUILD_HALL, GUILD_BLESS, GUILD_STORE, GUILD_WAREHOUSE, GUILD_DUNGEON, GUILD_ALTAR})
      guilds().requestGuildBuildingInfo(place), runFrames(3);
    // The collected log is added to the message, as it may tell why the guild didn't load. A
    // failed ASSERT leaves this function, so fight() is not reached without a guild.
    ASSERT_TRUE(guilds().getSelfInGuild()) << Folder::said;
    // Reporting a duel's result calls this function object, so one must be set before that request
    // is made. A report that is already there is kept, which saves another fight.
    if (!pks().getDuelSetup().report) fight();
  }
  /// Begins a fight in a war, so that there is a result to report.
  static void fight() {
    // The war ID has to be on the guild before entry is requested, and it is the same as that of
    // other(). The table's own war requests set it again, since a newly loaded guild object may
    // lack it.
    guilds().getGuild()->setWarID(7);
    guildWars().requestEnterDeclareWar(other(), 900003, 1);
    runFrames(3);
    // The report is set by the reply to the entry request, so it can be checked only after the
    // frames above.
    ASSERT_TRUE(pks().getDuelSetup().report) << Folder::said;
    // Only the result is needed, not the fight: the player goes back at once, and the report stays
    // for the request that sends it.
    pks().returnToSceneWhereFrom();
  }
};

TEST_F(OddGuildAnswersSoakTest, EmptyRepliesEndTheWait) { askAll(kRequests); }
// Uses the same table as the test above, so a request added there is covered by both kinds of odd
// reply.
TEST_F(OddGuildAnswersSoakTest, DamagedRepliesEndTheWait) { askAny(kRequests, "odd_guild_answers", 60); }

}  // namespace
