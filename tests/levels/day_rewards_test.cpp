// The daily rewards of levels, tested with those of the quicksand river.
#include "Classes/levels/day_rewards.h"

#include "Classes/account/player.h"
#include "Classes/app/requests/transactions.h"
#include "Classes/levels/level_manager.h"
#include "engine/time/clock.h"
#include "tests/account/role_at_play.h"

namespace {

// Follows a daily reward from TO_EARN over EARNED to TAKEN, with a test server that can lose
// requests or replies. win() reports a victory and claim() asks for the reward; both run some
// frames so that the answers arrive before the checks. What got lost is picked up by
// pendingTransactions().fetch(). The tests compare the state with the prizes in the bag, so that a
// reward given twice is noticed as well as a missing one.
constexpr int kShallows = 700049, kFerry = 700050;

struct DayRewardsTest : RoleAtPlay {
  void win(int level) {
    // The counter serves as entry time in both calls, so that a later victory is a different
    // fight.
    levels().levelWon(level, ++fights);
    levels().leaveLevel({.levelID = level, .mode = LEAVE_WON, .entryTime = fights});
    runFrames(3);
  }
  // The result only tells whether claim() accepted the request. Whether the prize came must be
  // read from prizes() or the state.
  bool claim(int level) {
    const bool sent = dayRewards().claim(level);
    runFrames(5);
    return sent;
  }
  /// Counts the possible rewards of the first level in the bag.
  static unsigned prizes() {
    // Summing over the possible rewards spares the tests from knowing which one was given.
    unsigned all = 0;
    for (const auto& one : dayRewards().getRewards(kShallows))
      if (const QZItem* prize = bag().anyItemByDataID(one->getData()->id)) all += prize->getAmount();
    return all;
  }
  int fights = 0;
};

TEST_F(DayRewardsTest, RewardIsGivenOncePerVictoryAndDay) {
  EXPECT_FALSE(dayRewards().getState(700001));
  EXPECT_EQ(dayRewards().getState(kShallows), DayRewards::TO_EARN);
  EXPECT_FALSE(claim(kShallows));
  win(kShallows);
  EXPECT_EQ(dayRewards().getState(kShallows), DayRewards::EARNED);
  EXPECT_EQ(dayRewards().getState(kFerry), DayRewards::TO_EARN);
  EXPECT_TRUE(claim(kShallows));
  EXPECT_EQ(prizes(), 1u);
  win(kShallows);
  EXPECT_EQ(dayRewards().getState(kShallows), DayRewards::TAKEN) << "a second victory earns nothing";
  EXPECT_FALSE(claim(kShallows));
  leave();
  comeBack();
  EXPECT_EQ(dayRewards().getState(kShallows), DayRewards::TAKEN);
  EXPECT_EQ(prizes(), 1u);
}

TEST_F(DayRewardsTest, LostReplyArrivesInTheNextTown) {
  win(kShallows);
  // The connection is cut once, so the client has no prize yet although the request was made.
  // After fetch() there must be exactly one, not two.
  server.injectFault("receivereward", {.connectionFault = server::Reply::ConnectionFault::cut, .times = 1});
  claim(kShallows);
  EXPECT_EQ(prizes(), 0u);
  pendingTransactions().fetch();
  runFrames(9);
  EXPECT_EQ(prizes(), 1u);
  EXPECT_EQ(dayRewards().getState(kShallows), DayRewards::TAKEN);
}

/// Either the reply was lost, or the request itself.
TEST_F(DayRewardsTest, YesterdaysRewardDoesntReplaceTodays) {
  // Static, because the lambda for the clock captures nothing. It is set anew below, so that a
  // repeated run doesn't start with an old time.
  static double now = 0;
  now = wallClock();
  setWallClock([] { return now; });
  unsigned got = 0;
  for (const auto& lost : {server::Fault{.connectionFault = server::Reply::ConnectionFault::cut, .times = 1},
                           server::Fault{.reply = json("{}"), .status = 500, .times = 1}}) {
    win(kShallows);
    server.injectFault("receivereward", lost);
    claim(kShallows);
    // The old reward arrives on the next day and must leave that day's state at TO_EARN. So `got`
    // grows by two per round: 1 and 2, then 3 and 4.
    now += 24 * 3600;
    pendingTransactions().fetch();
    runFrames(9);
    EXPECT_EQ(prizes(), ++got);
    EXPECT_EQ(dayRewards().getState(kShallows), DayRewards::TO_EARN);
    win(kShallows);
    claim(kShallows);
    EXPECT_EQ(prizes(), ++got);
    now += 24 * 3600;
  }
  // The clock is global and would stand still for the tests that follow.
  setWallClock(nullptr);
}

TEST_F(DayRewardsTest, ClaimWaitsForTheReportOfTheVictory) {
  // The report fails once, so the claim has to stay open until fetch() has delivered the victory.
  server.injectFault("lvvictory", {.reply = json("{}"), .status = 500, .times = 1});
  win(kShallows);
  claim(kShallows);
  EXPECT_EQ(dayRewards().getState(kShallows), DayRewards::EARNED);
  pendingTransactions().fetch();
  runFrames(12);
  EXPECT_EQ(prizes(), 1u);
  EXPECT_EQ(dayRewards().getState(kShallows), DayRewards::TAKEN);
}

TEST_F(DayRewardsTest, StateOfTheServerWins) {
  win(kShallows);
  claim(kShallows);
  // Puts the client back to EARNED, so that it asks again and learns from the server that the
  // reward is taken.
  QZPlayer::player()->setQuicksandDungeonState(kShallows, DayRewards::EARNED);  // on another device
  claim(kShallows);
  EXPECT_EQ(dayRewards().getState(kShallows), DayRewards::TAKEN);
  EXPECT_EQ(prizes(), 1u);
  ASSERT_FALSE(stage.tips().empty());
  EXPECT_EQ(stage.labelOf(stage.tips().back())->getString(), "今天的奖励已经领取")
      << "the player reads why there is no reward";
}

TEST_F(DayRewardsTest, RiverCanBeReset) {
  win(kShallows);
  claim(kShallows);
  win(kFerry);
  // The reset reopens the level whose reward was taken, but a reward that is earned and not yet
  // claimed stays.
  dayRewards().resetQuicksand();
  EXPECT_EQ(dayRewards().getState(kShallows), DayRewards::TO_EARN);
  EXPECT_EQ(dayRewards().getState(kFerry), DayRewards::EARNED);
  // The free volume is read once before the loop, since it shrinks with the items added.
  for (unsigned room = bag().bagFreeVolume(); room > 0; --room) bag().addItemToBag(createItemByID(511001));
  win(kShallows);
  EXPECT_FALSE(claim(kShallows)) << "no room";
}

}  // namespace
