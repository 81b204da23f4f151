/*
 * Plays the war over the islands against the server: attacking, holding, collecting the yield and
 * taking revenge. An attack is a pair of requests, a start that enters the fight and an end that
 * reports its result, and a report that gets lost is kept as a pending transaction and repeated
 * later. Much of the code below checks that such a late report neither disturbs a newer fight nor
 * brings back an older island. The clock stands still unless a test moves it, and the fixture
 * loads the list before each test.
 */
#include "Classes/account/player.h"
#include "Classes/app/requests/transactions.h"
#include "Classes/features/duels/pk_manager.h"
#include "Classes/features/gifts/mail_manager.h"
#include "Classes/features/islands/snatch_war_manager.h"
#include "Classes/heroes/hero.h"
#include "Classes/lib/item_ids.h"
#include "Classes/worldmap/stars/planet_node.h"
#include "Classes/worldmap/stars/stone_belt.h"
#include "engine/draw/canvas.h"
#include "engine/time/clock.h"
#include "tests/account/role_at_play.h"
#include "tests/battle/allocations.h"

namespace {

using I = QZFairyIslandInfo;

struct IslandsTest : RoleAtPlay {
  IslandsTest() {
    now = wallClock();
    setWallClock([] { return now; });
    list();
  }
  ~IslandsTest() override { setWallClock(nullptr); }

  static void list() { snatchWars().requestFairyIslandList(false), runFrames(3); }
  // Returns a plain pointer into the shown list, or null if no island has such a holder. Tests
  // that need an island across further requests keep it in a Ref.
  static I* first(I::ISLAND_OCCUPANT_TYPE holder) {
    for (const auto& island : snatchWars().getShownList())
      if (island->getOccupantType() == holder) return island;
    return nullptr;
  }
  static void fight(I* island) { snatchWars().requestStartSnatchFairyIsland(island), runFrames(3); }
  static void end(bool won) { snatchWars().requestEndSnatchFairyIsland(won), runFrames(3); }
  // Reports a victory without playing the battle.
  static void take(I* island) { fight(island), end(true); }

  static inline double now = 0;
};

TEST_F(IslandsTest, YieldGrowsHourlyAndArrivesByMail) {
  take(first(I::HELD_BY_MONSTER));
  const Ref<I> own = snatchWars().getSelfOccupiedIsland();
  ASSERT_TRUE(own);
  EXPECT_FALSE(own->getCurrentReward());
  now += 2 * 3600;
  // The island's data is updated in place: `own`, fetched before, shows the new yield. Two hours
  // have passed, so it is twice the hourly output.
  snatchWars().requestFairyIslandInfoByIslandNumber(own->getIslandNumber()), runFrames(3);
  ASSERT_TRUE(own->getCurrentReward());
  EXPECT_EQ(own->getCurrentReward()->getAmount(), 2 * own->getIslandOutPut()->getAmount());

  snatchWars().requestReceiveRewardAndQuitIsland(), runFrames(3);
  EXPECT_FALSE(snatchWars().getSelfOccupiedIsland());
  mails().requestMailList(), runFrames(3);
  EXPECT_EQ(mails().getMails().size(), 4u);
  now += 30 * 3600;
  list();
  EXPECT_TRUE(first(I::HELD_BY_OTHER)) << "built-in characters take free islands";
}

TEST_F(IslandsTest, HoldsOnlyTheLatestIsland) {
  take(first(I::HELD_BY_MONSTER));
  const int before = snatchWars().getSelfOccupiedIsland()->getIslandNumber();
  take(first(I::HELD_BY_OTHER));
  ASSERT_TRUE(snatchWars().getSelfOccupiedIsland());
  EXPECT_NE(snatchWars().getSelfOccupiedIsland()->getIslandNumber(), before);
  // Counts in the full list, as the first island has to lose its mark when the second one is won.
  EXPECT_EQ(std::ranges::count(snatchWars().getMainFairyIslandList(), I::HELD_BY_PLAYER,
                               [](const auto& island) { return island->getOccupantType(); }),
            1);
}

/// The server accepts the attack on the island, but doesn't let the player into its level.
TEST_F(IslandsTest, RefusedEntryUsesNoAttempt) {
  player().getHero()->setLevel(80);
  I* island = first(I::HELD_BY_MONSTER);
  const int left = snatchWars().getLeftSnatchCount();
  server.injectFault("levelenter", {.reply = json(R"({"code": 1001, "errorMsg": "服务器繁忙"})"), .times = left});
  // Refuses the entry as often as there are attempts. If a refusal used one up, none would be left
  // for the fight after the loop, which has to reach the battle.
  for (int times = 0; times < left; ++times) fight(island);
  EXPECT_NE(game().getState(), QZGlobalManager::STATE_TO_BATTLE);
  fight(island), runFrames(3);
  EXPECT_EQ(game().getState(), QZGlobalManager::STATE_TO_BATTLE);
  // Losing a fight that did start is what costs the attempt.
  end(false);
  EXPECT_EQ(snatchWars().getLeftSnatchCount(), left - 1);
}

/// The reply to the report of the first fight got lost. The game repeats the report during the next fight.
TEST_F(IslandsTest, LateReportDoesNotEndTheNextFight) {
  server.injectFault("snatchend", {.status = 500, .times = 1});
  take(first(I::HELD_BY_MONSTER));
  now += 60;
  fight(first(I::HELD_BY_OTHER));
  pendingTransactions().fetch(), runFrames(3);
  // The late report hands over the first island, while the fight for the second must remain open.
  EXPECT_TRUE(snatchWars().getSelfOccupiedIsland());
  EXPECT_TRUE(snatchWars().getSnatchingIsland());
}

/// Two victories. The report of the first one is repeated after the second.
struct LateVictoryTest : IslandsTest {
  // Runs the same story for both kinds of loss. When the first report arrives late, the island won
  // last has to stay the player's, and the transaction must not be left waiting.
  void expectTheSecond(const server::Fault& onTheFirst) {
    server.injectFault("snatchend", onTheFirst);
    take(first(I::HELD_BY_MONSTER));
    now += 60;
    take(first(I::HELD_BY_OTHER));
    ASSERT_TRUE(snatchWars().getSelfOccupiedIsland());
    const int taken = snatchWars().getSelfOccupiedIsland()->getIslandNumber();
    pendingTransactions().fetch(), runFrames(3);
    EXPECT_TRUE(pendingTransactions().empty());
    for (int times = 0; times < 2; ++times, list()) {  // first the game's data, then the server's
      ASSERT_TRUE(snatchWars().getSelfOccupiedIsland());
      EXPECT_EQ(snatchWars().getSelfOccupiedIsland()->getIslandNumber(), taken);
    }
  }
};
TEST_F(LateVictoryTest, KeepsTheSecondIslandAfterALostReply) { expectTheSecond({.status = 500, .times = 1}); }
// Here the fault brings a reply of its own, so the server doesn't handle the first report and
// learns of that victory only from the repetition, after the second one. In the test above it had
// counted the victory and just the answer was lost.
TEST_F(LateVictoryTest, KeepsTheSecondIslandAfterALostRequest) {
  expectTheSecond({.reply = Json::Value(), .status = 500, .times = 1});
}

TEST_F(IslandsTest, RepeatsALostReportOnTheReturnToTheMap) {
  server.injectFault("snatchend", {.reply = Json::Value(), .status = 500, .times = 1});
  take(first(I::HELD_BY_MONSTER));
  // Neither side knows of the victory yet. Going home sends the pending report, and the island
  // arrives with its answer.
  EXPECT_FALSE(snatchWars().getSelfOccupiedIsland());
  snatchWars().getDuelSetup().goHome(), runFrames(3);
  EXPECT_TRUE(snatchWars().getSelfOccupiedIsland());
}

/// The holder's hero defends the island. It gets weaker each time that the holder takes the island again.
TEST_F(IslandsTest, HeroOfTheHolderDefendsTheIsland) {
  I* island = first(I::HELD_BY_OTHER);
  fight(island);
  const DuelSetup& bout = pks().getDuelSetup();
  ASSERT_TRUE(bout.right.desc);
  EXPECT_EQ(bout.right.rid, island->getOccupantID());
  // Each successive occupation adds a fifth: a holder who took the island three times in a row
  // defends it with a weariness of .6.
  EXPECT_FLOAT_EQ(bout.right.weariness, .2f * static_cast<float>(island->getContinuousOccupyCount()));
  // An island held by a character leads to a duel, not to the battle level used against monsters.
  EXPECT_EQ(game().getState(), QZGlobalManager::STATE_TO_SNATCH_WAR);
}

TEST_F(IslandsTest, RevengeOnAnAttackerIsPossibleOnce) {
  snatchWars().requestDefenseLogList(), runFrames(3);
  const auto attack = snatchWars().getFairyIslandDefenseLog().at(0);
  ASSERT_TRUE(attack.canRevenge);
  snatchWars().requestFairyIslandInfoByOccupantID(attack.occupantID), runFrames(3);
  // Held in a Ref, because the requests below may replace what the manager has found.
  const Ref<I> island = snatchWars().getRidSearchedIsland();
  ASSERT_TRUE(island);
  EXPECT_EQ(island->getOccupantID(), attack.occupantID);
  // Refreshing the island's data must not lose the mark that this attack is a revenge; the last
  // request of the fight still has to carry it.
  snatchWars().requestFairyIslandInfoByIslandNumber(island->getIslandNumber()), runFrames(3);  // as after an hour
  take(island);
  EXPECT_EQ(server.receivedRequests().back()["revenge"], true);
  snatchWars().requestDefenseLogList(), runFrames(3);
  EXPECT_FALSE(snatchWars().getFairyIslandDefenseLog().at(0).canRevenge);
}

TEST_F(IslandsTest, SkipsDamagedIslands) {
  const size_t before = snatchWars().getShownList().size();
  const auto spirit = bag().getSpirit();
  // A round sum to compare with: the request with `true` must take no spirit when its reply has no
  // usable list.
  bag().setSpirit(50'000);
  for (const char* odd : {R"({"code": 1000})", R"({"code": 1000, "islandlist": 5})"}) {
    server.injectFault("islandlist", {.reply = json(odd)});
    list();
    snatchWars().requestFairyIslandList(true), runFrames(3);
    EXPECT_EQ(snatchWars().getShownList().size(), before) << odd;
    EXPECT_EQ(bag().getSpirit(), 50'000) << odd;
  }
  bag().setSpirit(static_cast<unsigned>(spirit));
  // Only the last of the four entries becomes an island: the first two hold no data and the third
  // has an unusable reward. The survivor's holder isn't a number, so it counts as a monster, and
  // its huge "wastage_num" must not overflow into a negative weariness.
  server.injectFault("islandlist", {.reply = json(R"({"code": 1000, "islandlist": [7, {}, {"island_id": 1, "name": "?",
      "level": 99, "reward": {"A2": 1}}, {"island_id": 2, "name": "岛", "level": 99, "occupant_id": "x",
      "reward": {"A2": 503031, "A4": 5}, "cur_reward": 3, "occupant_data_id": -1, "wastage_num": 200000000}]})")});
  list();
  ASSERT_EQ(snatchWars().getShownList().size(), 1u);
  EXPECT_EQ(snatchWars().getShownList()[0]->getOccupantName(), "神秘怪物");
  EXPECT_GT(snatchWars().getShownList()[0]->getWeariness(), 0);
}

/// Draws 600 stones and the planet in their middle.
TEST_F(IslandsTest, DrawsTheBeltOfStonesWithoutAllocations) {
  ASSERT_TRUE(spriteFrames().addSheet("interface/scenes/scene_snatch_world_map/scene_snatch_world_map.plist"));
  auto* belt = StoneBelt::create({224, 80});
  auto* planet = QZPlanetNode::create();
  belt->addChild(planet);
  Canvas canvas;
  const auto draw = [&](float turns) {
    canvas.begin({480, 320});
    belt->setTurns(turns), planet->setTurns(turns);
    belt->visit(canvas);
    canvas.end();
  };
  // The first drawing may allocate what is kept for later ones, so counting starts after it. The
  // loop then covers two full turns in steps of a tenth.
  draw(0);
  const size_t before = countAllocations();
  for (float turns = 0; turns < 2; turns += .1f) draw(turns);
  EXPECT_EQ(countAllocations(), before);
}

}  // namespace
