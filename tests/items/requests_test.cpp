// The requests of the bag.
#include "Classes/account/login_manager.h"
#include "Classes/account/save_load_manager.h"
#include "Classes/app/requests/transactions.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/lib/item_ids.h"
#include "engine/files/files.h"
#include "tests/app/stage.h"
#include "tests/folder.h"
#include "tests/items/things.h"
#include "tests/net/play.h"

namespace {

// Joins the fake server with the common items. A request is sent at once, but its reply takes
// effect while frames run, so the tests call runFrames before they look at the result.
struct BagRequestsTest : ServerTest, Things {
  void answer(const std::string& action, const std::string& reply) {
    // The hook for faults also takes a complete reply, which then stands in for the server's own
    // answer to that action.
    server.injectFault(action, {.reply = parse(reply)});
  }
};

TEST_F(BagRequestsTest, OnlyOpenedPacksAreRemoved) {
  // gift_num is the number of packs that stay. Without it one pack is used up, so 5 become 4. With
  // -9 no more than the 5 requested are removed, leaving 1 of 6. Unknown goods or a refusal cost
  // no pack and bring no spirit, not even for the valid part of the goods.
  const struct {
    const char *what, *reply;
    unsigned left;
    long long spirit;
  } cases[] = {
      {"two stay", R"({"code": 1000, "goods": [{"A2": 503031, "A4": 100}], "gift_num": 2})", 2, 100},
      {"no number: one is gone", R"({"code": 1000, "goods": [{"A2": 503031, "A4": 100}]})", 4, 100},
      {"never more than were to be opened", R"({"code": 1000, "goods": [{"A2": 503031, "A4": 1}], "gift_num": -9})", 1,
       1},
      {"what nobody knows", R"({"code": 1000, "goods": [{"A2": 503031, "A4": 100}, {"A2": 1}]})", 5, 0},
      {"refused", R"({"code": 1001})", 5, 0},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.what);
    const unsigned all = one.left == 1 ? 6 : 5;  // 6: one more than the player opens
    // A2 picks the table row, while BB gives the pack the id 77, under which it is counted below.
    QZItem* packs =
        createItemByJson(parse(R"({"A2": 502400, "BB": 77, "BC": "新手礼包", "A4": )" + std::to_string(all) + "}"));
    bag().addItemToBag(packs);
    bag().setSpirit(0);
    answer("receivereward", one.reply);
    EXPECT_TRUE(bag().useItemInBag(packs, nullptr, 5));
    // Packs are removed when the reply arrives, not when the request is made.
    EXPECT_EQ(amountOf(77), all) << "the server opens them";
    runFrames(1);
    EXPECT_EQ(amountOf(77), one.left);
    EXPECT_EQ(bag().getSpirit(), one.spirit);
    EXPECT_EQ(server.receivedRequests("receivereward").back()["gift_num"], 5);
    // Clears what is left, so that the next case counts just its own packs.
    bag().removeItemFromBag(packs, packs->getAmount());
  }
}

TEST_F(BagRequestsTest, NewCellsArePaidOnce) {
  answer("buybag", R"({"code": 1000, "price": {"A2": 503037, "A4": 10}})");
  answer("buybagprice", R"({"code": 1000, "price": {"A2": 503037, "A4": 10}})");
  player().setPoints(15);
  QZBagManager::sharedManager()->queryOpenBagPrice(24);
  runFrames(1);
  ASSERT_TRUE(QZBagManager::sharedManager()->getLastQueryPrice());
  EXPECT_EQ(QZBagManager::sharedManager()->getLastQueryPrice()->getAmount(), 10u);

  // The argument is the total of extra cells, not a step: 24 means 72 + 24 = 96 both times. The
  // second request therefore changes nothing and isn't paid.
  for (int i = 0; i < 2; ++i) {
    QZBagManager::sharedManager()->requestToOpenBag(24);
    runFrames(1);
    EXPECT_EQ(bag().getBagSize(), 96u);
    EXPECT_EQ(player().getPoints(), 5);
  }
  // This would be 84 cells, fewer than are already open.
  QZBagManager::sharedManager()->requestToOpenBag(12);
  runFrames(1);
  EXPECT_EQ(bag().getBagSize(), 96u) << "it never shrinks";
  QZBagManager::sharedManager()->requestToOpenBag(48);
  runFrames(1);
  EXPECT_EQ(bag().getBagSize(), 120u);
  // The price of 10 exceeds the 5 points left. The cells still open, and the points stop at 0
  // instead of going negative.
  EXPECT_EQ(player().getPoints(), 0) << "the server knows better what there was";
}

TEST_F(BagRequestsTest, ALostReplyCostsNothing) {
  const Folder folder;
  // Keeps saved games in the temporary folder of this test.
  files().setWritablePath(folder.folder);
  FakeStage stage;
  // Goes through the login again, so the role is loaded anew from what the server knows.
  const auto play = [&] {
    game().setState(QZGlobalManager::STATE_LOGIN);
    login().signInAsGuest();
    runFrames(5);
  };
  play();
  login().createNewRole(1, "青云");
  runFrames(5);
  const long long before = player().getPoints();
  // Two replies are cut off and the third arrives. The cells open just once a reply is there, and
  // 10 points are paid for the three attempts together.
  for (const int lost : {1, 1, 0}) {
    if (lost) server.injectFault("buybag", {.connectionFault = server::Reply::ConnectionFault::cut, .times = 1});
    QZBagManager::sharedManager()->requestToOpenBag(24);
    runFrames(2);
    EXPECT_EQ(bag().getBagSize(), lost ? 72u : 96u);
  }
  EXPECT_EQ(player().getPoints(), before - 10);

  server.injectFault("buybag", {.connectionFault = server::Reply::ConnectionFault::cut, .times = 1});
  QZBagManager::sharedManager()->requestToOpenBag(48);
  runFrames(2);
  // The reply was lost, but the server had carried out the purchase. Logging in again brings both
  // the cells and the payment.
  play();
  EXPECT_EQ(bag().getBagSize(), 120u) << "the player has paid for them";
  EXPECT_EQ(player().getPoints(), before - 20) << "once";

  const auto cards = [] { return amountOf(ID_ROLE_RENAME_ITEM_); };
  add("item", R"({"id": 503115, "type": 11, "name": "改名卡", "stackable": true})");
  get(ID_ROLE_RENAME_ITEM_, 3);
  server.injectFault("rolerename", {.connectionFault = server::Reply::ConnectionFault::cut, .times = 1});
  QZBagManager::sharedManager()->changeRoleName("白露");
  runFrames(2);
  // The name change with the lost reply hasn't taken a card yet. The next one takes its own,
  // leaving 2, and fetching the pending transactions settles the first, leaving 1.
  EXPECT_EQ(cards(), 3u);
  QZBagManager::sharedManager()->changeRoleName("霜降");
  runFrames(2);
  EXPECT_EQ(cards(), 2u);
  pendingTransactions().fetch();
  runFrames(5);
  EXPECT_EQ(cards(), 1u) << "the server has changed the name twice";
  // Settling the older change late mustn't bring back the older name.
  EXPECT_EQ(player().getCurrentRoleName(), "霜降");
}

}  // namespace
