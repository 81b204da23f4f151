// Each purchase with points must be paid only once.
#include "Classes/account/player.h"
#include "Classes/paying/store_manager.h"
#include "tests/account/role_at_play.h"

namespace {

struct PurchasesTest : RoleAtPlay {
  void buy(QZStoreManager::PURCHASE_DIRECTLY_TYPE service) {
    store().requestToPurchase(
        service, [this] { ++got; }, SavedGame::SAVE_BAG);
    // The request and its reply need a few frames, so `got` can be checked as soon as this
    // returns.
    runFrames(5);
  }
  void loseAnswer() {
    server.injectFault("buypurview", {.connectionFault = server::Reply::ConnectionFault::cut, .times = 1});
  }
  static long long points() { return player().getPoints(); }

  int got = 0;
};

TEST_F(PurchasesTest, LostReplyCostsNothing) {
  constexpr int kReset = 10, kOpening = 200;
  const long long before = points();
  loseAnswer();
  buy(QZStoreManager::RESET_SKILLS);
  EXPECT_EQ(got, 0);
  buy(QZStoreManager::OPEN_AURA_SLOT_1);  // another purchase in between
  // The reset whose reply was cut has already cost 10 points, so this repeat only delivers it:
  // both purchases together cost 10 + 200, and the callback has run twice.
  buy(QZStoreManager::RESET_SKILLS);
  EXPECT_EQ(got, 2);
  EXPECT_EQ(points(), before - kReset - kOpening);
  buy(QZStoreManager::RESET_SKILLS);
  EXPECT_EQ(points(), before - 2 * kReset - kOpening) << "a second purchase costs points again";

  loseAnswer();
  buy(QZStoreManager::RESET_SKILLS);
  leave();
  comeBack();
  // The new sign-in shows the price of the third reset as paid, though its callback hasn't run and
  // `got` is still 3.
  EXPECT_EQ(points(), before - 3 * kReset - kOpening);
  buy(QZStoreManager::RESET_SKILLS);
  EXPECT_EQ(got, 4);
  EXPECT_EQ(points(), before - 3 * kReset - kOpening) << "already paid before the game was killed";
}

}  // namespace
