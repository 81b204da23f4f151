// The guild's own levels: their enemies, the reports to the server, and the return to the town.
#include "Classes/features/guild/defence.h"

#include "Classes/data/levels/section_data.h"
#include "Classes/items/handbook/illustrated_manager.h"
#include "Classes/levels/level_manager.h"
#include "tests/guild/guild.h"

namespace {

constexpr int kDungeon = 700141, kInvasion = 700144;

// Starts each test inside the guild's town with 100 contribution and an invasion under way. The
// server is asked for entry first, and the stage changes only after its reply.
struct GuildDefenceTest : GuildAtPlay {
  GuildDefenceTest() : GuildAtPlay(R"({"levels": {"601005": 1}, "contribution": 100, "invasion": 0})") {
    guilds().requestToEnterMyGuildTown();
    runFrames(3);
    FakeStage::go(GameStates::STATE_TO_GUILD_TOWN);
  }
  // Returns the first building under attack, or 0 if there is none, so the result also serves as a
  // condition. Buildings without loaded data are passed over.
  static int attacked() {
    for (const GuildBuildingKind& kind : guildBuildingKinds())
      if (const auto* building = guilds().getGuildBuildingInfo(kind.id); building && building->isUnderAttack())
        return kind.id;
    return 0;
  }
  // Enters the level and plays a while. The check in between makes sure that the level was really
  // entered, since a refused entry would leave nothing to fight.
  static void fight(int level) {
    levels().enterLevel(level, 1, ENTER_GO_ON);
    runFrames(3);
    EXPECT_EQ(::game().getCurrentLevelId(), static_cast<unsigned>(level));
    FakeStage::next()->tell(100);
    FakeStage::play(1.5f);
  }
  // Leaves by the way the game itself would choose: the level manager names the state to go to, so
  // the tests can check where the player ends up.
  static void comeOut(int level, LEAVE_LEVEL_MODE mode) {
    levels().leaveLevel({.levelID = level, .mode = mode, .destState = levels().getDestGameStateAfterLeaveLevel(level)});
    runFrames(5);
  }
  Json::Value report() const { return server.receivedRequests("lvvictory").back(); }
};

TEST_F(GuildDefenceTest, InvasionHasTheServersLevelAndReportsTheBuilding) {
  const int building = attacked();
  ASSERT_TRUE(building);
  const Ref<GuildDefence::Invaders> info(fresh<GuildDefence::Invaders>(building));
  // The first request only fills `info` with the enemy and the rewards. The one with the
  // underscore, below, starts the defence and sets the level to enter.
  ASSERT_TRUE(guildDefence().requestToDefendMonsterInvasion(*info));
  runFrames(3);
  EXPECT_TRUE(info->enemyID && info->enemyLevel);
  EXPECT_EQ(info->rewards.size(), 3);
  // The reply is changed on its way, so a level of 33 in the fight can have come only from the
  // server.
  server.injectFault("gmidef", {.spoil = [](Json::Value& reply) { reply["enemylv"] = 33; }});
  ASSERT_TRUE(guildDefence()._requestToDefendMonsterInvasion(*info));
  runFrames(3);
  ASSERT_EQ(info->levelID, kInvasion);
  fight(kInvasion);
  // The gang brings a level of its own, 7. In the invasion the server's 33 replaces it, while the
  // dungeon keeps the 7 even though an invasion is being fought.
  const QZEnemyGangInfo gang{.id = 302, .lv = 7};
  EXPECT_EQ(levels().processGangInfo(kInvasion, gang).level, 33);
  EXPECT_EQ(levels().processGangInfo(kDungeon, gang).level, 7) << "only there";

  comeOut(kInvasion, LEAVE_WON);
  EXPECT_EQ(report()["bid"], building);
  EXPECT_EQ(report()["gid"], guilds().getGuild()->getGID());
  EXPECT_NE(report()["levelmark"], 0);
  EXPECT_EQ(::game().getState(), GameStates::STATE_TO_GUILD_TOWN);
  EXPECT_FALSE(attacked()) << "the invaders are beaten";
}

TEST_F(GuildDefenceTest, RefusedDungeonEntryStaysPaid) {
  guilds().requestGuildBuildingInfo(GUILD_DUNGEON);
  runFrames(3);
  ASSERT_TRUE(guildDefence().requestToEnterGuildDungeon(kDungeon));
  runFrames(3);
  // Entry costs 40 of the 100. The payment is separate from entering the level, which is refused
  // next.
  EXPECT_EQ(contribution(), 60);
  // Limited to one time, so that the later entry into the same level succeeds.
  server.injectFault("levelenter", {.reply = json(R"({"code": 1000, "state": 4, "message": "人满了"})"), .times = 1});
  levels().enterLevel(kDungeon, 1, ENTER_GO_ON);
  runFrames(3);
  EXPECT_EQ(::game().getState(), GameStates::STATE_GUILD_TOWN) << "refused at its door";

  leave(), comeBack();
  guilds().requestGuildBuildingInfo(GUILD_DUNGEON);
  runFrames(3);
  ASSERT_TRUE(guildDefence().requestToEnterGuildDungeon(kDungeon));
  runFrames(3);
  // The unused entry has outlived the new sign-in: asking again is granted and takes nothing.
  EXPECT_EQ(contribution(), 60);
  fight(kDungeon);
  // Even a lost fight uses up the entry, so the next request costs another 40 and leaves 20.
  comeOut(kDungeon, LEAVE_LOST);
  guilds().requestGuildBuildingInfo(GUILD_DUNGEON);
  runFrames(3);
  ASSERT_TRUE(guildDefence().requestToEnterGuildDungeon(kDungeon));
  runFrames(3);
  EXPECT_EQ(contribution(), 20) << "another time";
}

TEST_F(GuildDefenceTest, MemberRemovedDuringAFightReturnsToHomeTown) {
  fight(kDungeon);
  // Both replies must be in place before the player comes out, because leaving sends the report
  // and the guild is then asked for. An empty list means that the player has no guild.
  server.injectFault("lvvictory", {.reply = json(R"({"code": 1000})")});
  server.injectFault("ginfo", {.reply = json(R"({"code": 1000, "list": []})")});
  comeOut(kDungeon, LEAVE_ABORTED);
  runFrames(90);  // the player reads the reason
  EXPECT_EQ(::game().getState(), GameStates::STATE_TO_TOWN);
  EXPECT_FALSE(guilds().getGuild());
  EXPECT_FALSE(guilds().isAllowed(guild_rights::UPGRADE));
}

TEST_F(GuildDefenceTest, HandbookOpensTheGuildsDungeonBoard) {
  FakeStage::go(GameStates::STATE_TO_TOWN);
  EXPECT_FALSE(QZItemIllustratedManager::isOriginLocked(ItemOrigin::LEVEL, kDungeon));
  EXPECT_TRUE(QZItemIllustratedManager::gotoOrigin(ItemOrigin::LEVEL, kDungeon));
  runFrames(3);
  EXPECT_EQ(::game().getState(), GameStates::STATE_TO_GUILD_TOWN);
  // The handbook only starts the journey. The destination stays noted so that the board can open
  // once the town is reached.
  EXPECT_EQ(::game().getUIAutoDestination(), GameStates::DEST_GUILD_DUNGEON);
  // Without a guild the same origin counts as locked.
  guilds().setGuild(nullptr);
  EXPECT_TRUE(QZItemIllustratedManager::isOriginLocked(ItemOrigin::LEVEL, kDungeon));
}

}  // namespace
