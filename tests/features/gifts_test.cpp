/*
 * Tests the daily sign-in and the gift for the first recharge, on a clock that stands still until
 * a test moves it. Fetching the sign-in list also signs the player in, so the same call brings the
 * reward and the count of days. Lost and damaged replies show when the game may rely on a list it
 * has and when it must ask again.
 */
#include "Classes/account/save_load_manager.h"
#include "Classes/app/requests/transactions.h"
#include "Classes/features/gifts/gift_manager.h"
#include "Classes/lib/item_ids.h"
#include "engine/time/clock.h"
#include "server/wins.h"
#include "tests/account/role_at_play.h"

namespace {

constexpr double kNoon = 1433160000;  // noon on June 1
constexpr double kDay = 24 * 3600;
// Computed with the server's own conversion, so the expectation follows its rates.
const int kFirstGift = server::convertWins(.7, ID_REWARD_SPIRIT_, 1);

struct OwnTime {
  OwnTime() { goOnAt(kNoon); }
  ~OwnTime() { setWallClock(nullptr); }
  // The lambda captures nothing and reads the static `now`, so a further call moves the time for
  // everyone who asks the clock.
  static void goOnAt(double time) {
    now = time;
    setWallClock([] { return now; });
  }
  static inline double now;
};

// The order of the bases matters: the clock is set before the role enters the game and is given
// back only after the role is gone.
struct GiftsTest : OwnTime, RoleAtPlay {
  bool signIn() {
    const bool asked = gifts().fetchSignInList();
    runFrames(5);
    return asked;
  }
};

TEST_F(GiftsTest, CountsOneSignInADay) {
  const auto spirit = bag().getSpirit();
  EXPECT_TRUE(signIn());
  EXPECT_EQ(gifts().getSignInCount(), 1);
  EXPECT_EQ(bag().getSpirit(), spirit + kFirstGift);
  EXPECT_TRUE(gifts().getIsNeedToShowSignInAni());
  EXPECT_FALSE(signIn()) << "today's list is known";
  // After a new login the game may have to ask again, but the server must not pay the same day
  // twice.
  leave(), comeBack();
  signIn();
  EXPECT_EQ(bag().getSpirit(), spirit + kFirstGift);
  goOnAt(kNoon + kDay);
  EXPECT_TRUE(signIn());
  EXPECT_EQ(gifts().getSignInCount(), 2);
}

TEST_F(GiftsTest, RetriesAFailedSignIn) {
  server.injectFault("rolesigninfo", {.reply = json("{}"), .status = 500, .times = 1});
  signIn();
  // A failed reply leaves no list behind, so the next call asks again on the same day.
  EXPECT_TRUE(gifts().getSignInRewardList().empty());
  EXPECT_TRUE(signIn());
  EXPECT_EQ(gifts().getSignInCount(), 1);
}

/// Yesterday's reply got lost. The player gets yesterday's reward later, and today's, too.
TEST_F(GiftsTest, LateReplyOfYesterdayDoesNotReplaceToday) {
  const auto spirit = bag().getSpirit();
  // The connection breaks after the server has counted the sign-in, so the next day is already the
  // second, though the game never saw the first reply.
  server.injectFault("rolesigninfo", {.connectionFault = server::Reply::ConnectionFault::cut, .times = 1});
  signIn();
  goOnAt(kNoon + kDay);
  EXPECT_TRUE(signIn());
  EXPECT_EQ(gifts().getSignInCount(), 2);
  pendingTransactions().fetch();
  runFrames(9);
  EXPECT_EQ(bag().getSpirit(), spirit + kFirstGift);
  // The repeated request brought back the first day's reply. Its reward counts, but its list must
  // not pass for today's, so the game has to ask once more.
  EXPECT_TRUE(signIn()) << "that was yesterday's list";
  EXPECT_EQ(gifts().getSignInCount(), 2);
}

TEST_F(GiftsTest, DamagedRewardLeavesItsDayEmpty) {
  server.injectFault("rolesigninfo", {.reply = json(R"({"code": 1000, "month": 6, "signcount": 1,
      "rewardlist": [[{"A2": 503031}], [{"A2": 1}], "?", [{"A2": 503101}]]})")});
  signIn();
  ASSERT_EQ(gifts().getSignInRewardList().size(), 4u);
  // Days 1 and 2 are damaged but stay in the list as empty ones. Dropping them would move the last
  // reward from day 3 to day 1.
  for (const auto& [day, count] : {std::pair(0, 1u), {1, 0u}, {2, 0u}, {3, 1u}})
    EXPECT_EQ(gifts().getSignInRewardList()[size_t(day)].size(), count) << day;
}

TEST_F(GiftsTest, RewardsTheFirstRecharge) {
  // Fetches anew before reading the state, since the server learns of a recharge without telling
  // the game.
  const auto look = [&] { return gifts().fetchFirstRechargeList(), runFrames(5), gifts().getFirstRechargeState(); };
  EXPECT_EQ(look(), QZGiftManager::TO_COME);
  EXPECT_EQ(gifts().getFirstRechargeList().size(), 4u);
  server.give(json(R"({"recharged": 60})"));
  EXPECT_EQ(look(), QZGiftManager::CLAIMABLE);
  EXPECT_TRUE(saves().isFirstRechargeGiftSwitchOn());
  gifts().acquireFirstRecharge(), runFrames(5);
  EXPECT_EQ(gifts().getFirstRechargeState(), QZGiftManager::CLAIMED);
  EXPECT_FALSE(saves().isFirstRechargeGiftSwitchOn()) << "the towns' bar needs no button any more";
  EXPECT_EQ(bag().anyItemByDataID(503142)->getAmount(), 500u);
}

}  // namespace
