// Relays: levels whose bosses several players fight in turns.
#include "Classes/levels/relay/relays.h"

#include "Classes/account/player.h"
#include "Classes/app/requests/transactions.h"
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/features/gifts/mail_manager.h"
#include "Classes/heroes/hero.h"
#include "Classes/items/bag/stacks.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/relay/relay_spot_info.h"
#include "Classes/lib/read_each.h"
#include "Classes/ui/windows/alert_layer.h"
#include "Classes/world/objects/level_mode.h"
#include "tests/account/role_at_play.h"

namespace {

// Plays relays against the test server, with several roles signing in one after another. A test
// enters with a progress ID, wounds the bosses through the spot info and leaves, which reports the
// share of the damage. open then shows what the server has stored, and the next role continues
// from there. Other tests lose replies or end the session in the middle, to check that neither
// shares nor entries get lost or count twice.
constexpr int kLevel = 700136, kOpensIt = 700025, kGeneral = 391, kPriest = 389;
constexpr unsigned kKey = 503131;

struct RelaysTest : RoleAtPlay {
  RelaysTest() { bePlayer("青云"); }

  /// Signs in as another player with enough progress.
  void bePlayer(const char* name) {
    // The frames let the sign-in finish, since the level and the passed sub-level have to go to
    // the new role.
    login().createNewRole(1, name);
    runFrames(5);
    player().getHero()->setLevel(60);
    levels().passSubLevel(kOpensIt, 1);
    stage.go(QZGlobalManager::STATE_TO_WORLD_MAP);
  }
  const QZGameCopyInfo& look() {
    // The list is requested anew each time, so freeTimes is the server's current number and not
    // one from before the fight.
    relays().requestReceiveGameCopylist();
    runFrames(3);
    return relays().getRelays().at(0);
  }
  std::vector<QZSubCopyProgressInfo> open() {
    // Returns a copy, which stays valid when a later request replaces the list.
    relays().requestReceiveSubCopylist(kLevel);
    runFrames(3);
    return relays().getProgresses();
  }
  /// Returns null if the entry is refused.
  QZLevelRelaySpotInfo* enter(int progress) {
    // Without the reset, the spot of an earlier fight could still be found below and make a
    // refused entry look successful.
    levels().resetLevelState(kLevel);
    // Progress 0 starts a new relay; the ID of an open one continues it.
    relays().enter(look(), progress);
    runFrames(3);
    auto* spot = dynamic_cast<QZLevelRelaySpotInfo*>(levels().getLevelSpotInfo(kLevel));
    if (spot) game().setState(QZGlobalManager::STATE_BATTLE);
    return spot;
  }
  void leaveRelay(LEAVE_LEVEL_MODE mode) {
    levels().leaveLevel({.levelID = kLevel, .mode = mode, .destState = QZGlobalManager::STATE_TO_WORLD_MAP});
    runFrames(5);
  }

  /// Returns the first or second boss of the level's only wave.
  static GangEnemies boss(const QZLevelRelaySpotInfo& relay, int which) {
    // The call fills in hpShare and count. A count of 0 means that the boss doesn't appear.
    GangEnemies enemies{.level = 1};
    relay.getEmittingEnemyInfo({0, 0, which}, enemies);
    return enemies;
  }
  /// Reduces the HP of a boss to this share; 0: defeats it.
  void wound(QZLevelRelaySpotInfo& relay, int which, float left) {
    // This enemy never fights. It only carries the HP that the relay reads when it is told about
    // the change.
    const Ref<QZEnemyObj> enemy = QZEnemyFactory::sharedFactory()->createEnemy(which == 0 ? kGeneral : kPriest);
    // The level and mode come before the HP, which is a share of the total that getSumHPBase
    // returns.
    setLevelInMode(*enemy, 1, WHEEL_FIGHTING_LEVEL);
    enemy->setIsMainBattleTarget(true);
    enemy->setHP(left * enemy->getSumHPBase());
    // A defeat is reported in two steps, first the HP and then the death, so the last damage is
    // counted as well.
    relay.handleBossHPChanged(enemy, {0, 0, which});
    if (left <= 0) relay.handleGameObjBeenKilled(enemy, {0, 0, which});
  }
};

TEST_F(RelaysTest, NextPlayerContinuesWhereTheLastOneStopped) {
  QZLevelRelaySpotInfo* relay = enter(0);
  ASSERT_TRUE(relay);
  EXPECT_FLOAT_EQ(boss(*relay, 0).hpShare, 1);
  wound(*relay, 0, .25f);
  const double first = relay->getShare();
  // The general counts for 900 of 1600 points and the priest for 700. Three quarters of the
  // general are 675 points, or 42.19 percent.
  EXPECT_NEAR(first, 100 * .75 * 900 / 1600, .1);
  leaveRelay(LEAVE_LOST);
  ASSERT_EQ(open().size(), 1u);
  EXPECT_EQ(open()[0].creatorName, "青云");
  EXPECT_NEAR(open()[0].progressPercentage, first, .01);

  bePlayer("白石");
  relay = enter(open()[0].progressID);
  ASSERT_TRUE(relay);
  EXPECT_NEAR(boss(*relay, 0).hpShare, .25, .001);
  EXPECT_FLOAT_EQ(boss(*relay, 1).hpShare, 1);
  // getShare is only what this player has done, while getProgress starts with what the relay had
  // before.
  EXPECT_EQ(relay->getShare(), 0);
  EXPECT_NEAR(relay->getProgress(), first, .01);
  wound(*relay, 0, 0);
  EXPECT_EQ(boss(*relay, 0).count, 0) << "a defeated boss doesn't appear again";
  wound(*relay, 1, .5f);
  leaveRelay(LEAVE_ABORTED);
  // The general's 900 points and half of the priest's 700 make 1250 of 1600, or 78.13 percent.
  // Leaving by aborting keeps the share just as losing does.
  EXPECT_NEAR(open()[0].progressPercentage, 100 * (900 + 350) / 1600., .01) << "both shares";

  bePlayer("三友");
  relay = enter(open()[0].progressID);
  ASSERT_TRUE(relay);
  EXPECT_EQ(boss(*relay, 0).count, 0);
  // The priest's last 350 points complete the relay, which is why it vanishes from the open ones.
  wound(*relay, 1, 0);
  leaveRelay(LEAVE_WON);
  EXPECT_TRUE(open().empty()) << "it is done";
  mails().requestMailList();
  runFrames(3);
  const auto& letters = mails().getMails();
  ASSERT_FALSE(letters.empty());
  EXPECT_EQ(letters.back().attachments.size(), 5u) << "one for the boss, and one for taking part";
}

TEST_F(RelaysTest, ForfeitingDiscardsTheShare) {
  QZLevelRelaySpotInfo* relay = enter(0);
  ASSERT_TRUE(relay);
  wound(*relay, 0, 0);
  relay->forfeit();
  // After forfeit, neither the earlier damage nor a later hit may count, even if it kills a boss.
  wound(*relay, 1, 0);  // hit by a bullet that is still flying
  EXPECT_EQ(relay->getShare(), 0);
  leaveRelay(LEAVE_ABORTED);
  // The relay itself stays open at 0 percent, so the next player meets a general with full HP.
  ASSERT_EQ(open().size(), 1u);
  EXPECT_EQ(open()[0].progressPercentage, 0);
  bePlayer("白石");
  relay = enter(open()[0].progressID);
  ASSERT_TRUE(relay);
  EXPECT_FLOAT_EQ(boss(*relay, 0).hpShare, 1);
}

TEST_F(RelaysTest, LostReportCountsInTheNextTown) {
  for (const auto mode : {LEAVE_LOST, LEAVE_ABORTED, LEAVE_WON}) {
    SCOPED_TRACE(mode);
    // Each round needs a new role, because the previous one has used up its free entry.
    bePlayer("青云");
    QZLevelRelaySpotInfo* relay = enter(0);
    ASSERT_TRUE(relay);
    wound(*relay, 0, .5f);
    const double share = relay->getShare();
    // Only one report fails. The repeated one gets through, so the test sees both states.
    server.injectFault("lvvictory", {.reply = json("{}"), .status = 500, .times = 1});
    leaveRelay(mode);
    EXPECT_EQ(look().freeTimes, 1) << "the app may have been killed";
    EXPECT_EQ(open()[0].progressPercentage, 0);
    // The new session fetches the pending transactions, and this delivers the report that failed
    // before.
    leave(), comeBack();
    pendingTransactions().fetch();
    runFrames(9);
    EXPECT_NEAR(open()[0].progressPercentage, share, .01);
    EXPECT_EQ(look().freeTimes, 0) << "the fight has taken place";
  }
}

/// The player is still in the window with the result.
TEST_F(RelaysTest, LostReportCanBeRepeated) {
  QZLevelRelaySpotInfo* relay = enter(0);
  ASSERT_TRUE(relay);
  wound(*relay, 0, .5f);
  const double share = relay->getShare();
  stage.go(QZGlobalManager::STATE_TO_BATTLE);
  server.injectFault("lvvictory", {.reply = json("{}"), .status = 500, .times = 1});
  // Unlike leaveRelay, this names no destination. The alert offers the repetition, and its OK
  // button sends the report again.
  levels().leaveLevel({.levelID = kLevel, .mode = LEAVE_LOST});
  runFrames(5);
  EXPECT_EQ(open()[0].progressPercentage, 0);
  EXPECT_TRUE(stage.tapButton(QZAlertLayer::TAG_OK));
  runFrames(5);
  EXPECT_NEAR(open()[0].progressPercentage, share, .01);
}

TEST_F(RelaysTest, KeyIsUsedUpOncePerFight) {
  const auto keys = [] { return getAmountInBag(kKey); };
  // Ends the session without leaving the level, so no result of the fight is reported.
  const auto killed = [this] { leave(), comeBack(), stage.go(QZGlobalManager::STATE_TO_WORLD_MAP); };
  bag().addItemToBag(kKey, 3, false, true);
  EXPECT_EQ(look().freeTimes, 1);
  EXPECT_TRUE(enter(0));
  leaveRelay(LEAVE_LOST);
  EXPECT_EQ(keys(), 3u) << "the first time is free";

  // The cut connection leaves the free entry used and the keys untouched. The next entry therefore
  // costs a key, which takes them from 3 to 2.
  server.injectFault("levelenter", {.connectionFault = server::Reply::ConnectionFault::cut, .times = 1});
  EXPECT_FALSE(enter(0));
  EXPECT_EQ(keys(), 3u);
  EXPECT_EQ(look().freeTimes, 0) << "nothing was paid, so nothing is returned";
  EXPECT_TRUE(enter(0));
  EXPECT_EQ(keys(), 2u);

  game().pause();  // which saves
  killed();
  EXPECT_EQ(keys(), 2u);
  // The interrupted fight is made good with a free entry rather than with the key, so the bag
  // stays at 2 and the next entry costs nothing.
  EXPECT_EQ(look().freeTimes, 1) << "the interruption isn't the player's fault";
  EXPECT_TRUE(enter(0));
  leaveRelay(LEAVE_LOST);
  EXPECT_EQ(keys(), 2u);
  EXPECT_EQ(look().freeTimes, 0);
}

TEST_F(RelaysTest, OnePlayerAtATimeInARelay) {
  ASSERT_TRUE(enter(0));
  // The ID is read while the first player is still inside, as that is what blocks the second one.
  const int progress = open()[0].progressID;
  bePlayer("白石");
  EXPECT_FALSE(enter(progress));
  EXPECT_TRUE(enter(0)) << "another relay";
}

TEST_F(RelaysTest, ReadsAllFormatsOfTheServer) {
  const auto read = [](const char* text) { return readEach<QZGameCopyInfo>(json(text)); };
  // A single item may stand alone or in an array: "391" has one and "389" has two, which gives
  // three boss rewards. An empty array still gets its entry in the map, so at finds it.
  const auto all = read(R"([
      {"level_name": "甲", "levelid": 700136, "level_desc": "", "remain_times": 3, "free_times": 0,
       "consume": {"A2": 503131, "A4": 2},
       "rewards": {"boss_rewards": {"391": {"A2": 502123}, "389": [{"A2": 503020}, {"A2": 503131}]},
                   "contribution_rewards": []}},
      {"level_name": "乙", "levelid": 700137}])");
  ASSERT_EQ(all.size(), 1u) << "one lacks much";
  ASSERT_EQ(all[0].consumeItems.size(), 1u);
  EXPECT_EQ(all[0].consumeItems[0]->getAmount(), 2u);
  EXPECT_EQ(all[0].rewardsMap.at("boss_rewards").size(), 3u);
  EXPECT_TRUE(all[0].rewardsMap.at("contribution_rewards").empty());
}

}  // namespace
