/*
 * Buys from the ordinary shops, the sale and the mystery store, and compares points, spirit, bag
 * and stock before and after the reply. A purchase is first checked in the game, which may refuse
 * it without a request. Payment and goods follow only when the server has answered, so the tests
 * run frames between the request and the checks. Lists are requested at most at set intervals,
 * which some tests check by moving the clock.
 */
#include "Classes/account/player.h"
#include "Classes/features/stores/mystery_store.h"
#include "Classes/features/stores/shops.h"
#include "Classes/features/stores/time_limited_store_manager.h"
#include "Classes/items/bag/take_rewards.h"
#include "Classes/lib/server_time.h"
#include "engine/time/clock.h"
#include "server/wins.h"
#include "tests/account/role_at_play.h"

namespace {

struct StoresTest : RoleAtPlay {
  // The game checks the price against its own balance and the server against another, so both must
  // start at 100.
  StoresTest() {
    server.give(json(R"({"point": 100})"));
    player().setPoints(100);
  }
  ~StoresTest() override { setWallClock(nullptr); }

  // Null if the goods aren't on offer. Several tests use the result at once, so they need a list
  // that has been loaded.
  static Ref<QZStoreItem> find(const std::vector<Ref<QZStoreItem>>& all, int id) {
    for (const auto& goods : all)
      if (static_cast<int>(goods->getItem()->getData()->id) == id) return goods;
    return nullptr;
  }
  // Adds up the amounts of all stacks, so the result doesn't depend on how the bag divides them.
  // Gear counts one for each object.
  static size_t count(unsigned id) {
    size_t pieces = 0;
    for (const auto& item : bag().getItems())
      if (item->getData()->id == id) pieces += item->getAmount();
    return pieces;
  }
};

constexpr int kStone = 502125, kBelt = 511201;

TEST_F(StoresTest, PriceIsMultipliedAndUnstackableGoodsAreSplit) {
  ASSERT_TRUE(shops().refreshStoreList());
  runFrames(3);
  EXPECT_FALSE(shops().refreshStoreList()) << "asked again within the hour";
  EXPECT_EQ(shops().getKinds("fashion"), (Shops::Kinds{{0, "全部"}, {7, "时装"}, {8, "翅膀"}}));
  const size_t before = count(kStone);
  EXPECT_TRUE(shops().requestToBuy(*find(shops().getGoods("stone"), kStone), 3));
  EXPECT_EQ(player().getPoints(), 100) << "paid before the server has agreed";
  runFrames(3);
  // Three stones at 20 points take 60 of the 100.
  EXPECT_EQ(player().getPoints(), 40);
  EXPECT_EQ(count(kStone), before + 3);

  const size_t belts = count(kBelt);
  const Ref<QZStoreItem> belt = QZStoreItem::create(kBelt);
  belt->setCurrentPrice(20);
  // Only 40 points are left, so the game refuses three belts at 20. Two cost exactly 40 and are
  // allowed.
  EXPECT_FALSE(shops().requestToBuy(*belt, 3)) << "for 60 points";
  EXPECT_TRUE(shops().requestToBuy(*belt, 2));
  runFrames(3);
  EXPECT_EQ(player().getPoints(), 0);
  EXPECT_EQ(count(kBelt), belts + 2);
}

TEST_F(StoresTest, BuyingAgainExtendsTimedGoods) {
  constexpr int kRobe = 501020;
  constexpr long kWeek = 7 * 24 * 3600;
  server.give(json(R"({"point": 1000})"));
  ASSERT_TRUE(shops().refreshStoreList());
  runFrames(3);
  // The second robe doesn't become a second object. It adds a week to the first one, which then
  // expires after 14 days, give or take a minute.
  for (int times = 1; times <= 2; ++times) {
    EXPECT_TRUE(shops().requestToBuy(*find(shops().getGoods("hotsale"), kRobe), 1));
    runFrames(3);
    ASSERT_EQ(count(kRobe), 1u);
    EXPECT_NEAR(bag().anyItemByDataID(kRobe)->getExpireTime() - qzGetServerNow(), times * kWeek, 60);
  }
}

/// Gear doesn't stack: a billion objects would use up the memory.
TEST_F(StoresTest, RejectsHugeAmountsOfUnstackableItems) {
  // Both forms of entry must be refused by looking at the amount, before the objects are made.
  for (const char* entry :
       {R"({"id": 511201, "num": 2000000000, "price": 1})", R"({"item": {"A2": 511201, "A4": 2000000000}})"})
    EXPECT_FALSE(hasRoomFor(*createStoreItemFromJson(json(entry)), 99)) << entry;
}

/// The reply to a purchase has the remaining stock. The game must not subtract the purchase again.
TEST_F(StoresTest, SaleUsesPriceAndStockFromTheReply) {
  timeLimitedStore().fetchTimeLimitedStoreItemListFromServer();
  runFrames(3);
  // The stone on sale is chosen by the server, so the test asks the same function instead of
  // naming an item.
  const int stone = server::chooseStone(1);
  const Ref<QZStoreItem> offer = find(timeLimitedStore().getGoods(), stone);
  ASSERT_TRUE(offer);
  EXPECT_EQ(offer->getStock(), 5);
  const size_t before = count(stone);
  EXPECT_TRUE(timeLimitedStore().requestToBuy(*offer, 1));
  runFrames(3);
  EXPECT_EQ(player().getPoints(), 100 - offer->getCurrentPrice());
  // One purchase gives a pack of five stones, while the stock counts packs and goes from 5 to 4.
  EXPECT_EQ(count(stone), before + 5);
  EXPECT_EQ(find(timeLimitedStore().getGoods(), stone)->getStock(), 4);
  EXPECT_FALSE(timeLimitedStore().refreshAfterPurchase());

  // The player needs enough spirit for the price on show, although the reply then asks for less.
  bag().addSpirit(1000);
  const auto spirit = bag().getSpirit();
  server.injectFault("receivereward", {.reply = json(R"({"code": 1000, "item": {"attr": [{"A2": 503103, "A4": 2}],
      "amount": 0, "price": {"A2": 503031, "A4": 300}}})")});
  EXPECT_TRUE(timeLimitedStore().requestToBuy(*find(timeLimitedStore().getGoods(), 503001), 1));
  runFrames(3);
  EXPECT_EQ(bag().getSpirit(), spirit - 300) << "it has become cheaper meanwhile";
  EXPECT_TRUE(timeLimitedStore().refreshAfterPurchase());
}

TEST_F(StoresTest, IgnoresADamagedSale) {
  const auto show = [&](const char* event) {
    server.injectFault("timelimitshop", {.reply = json(event)});
    timeLimitedStore().fetchTimeLimitedStoreItemListFromServer();
    runFrames(3);
    return timeLimitedStore().getGoods().size();
  };
  EXPECT_FALSE(timeLimitedStore().isKnownToBeOver()) << "unknown before the first request";
  // The first goods are kept. The second have an unknown item and a price without an amount, so
  // they are left out.
  EXPECT_EQ(show(R"({"code": 1000, "eventinfo": {"start": 1, "end": 2, "desc": "", "goods": [
      {"attr": {"A2": 502122}, "price": {"A2": 503037, "A4": 1}}, {"attr": {"A2": 1}, "price": {"A2": 503037}}]}})"),
            1u);
  // The end lies far in the past, so the sale is over even though it still has goods.
  EXPECT_EQ(timeLimitedStore().getEventState(), QZTimeLimitedStoreManager::OVER);
  EXPECT_TRUE(timeLimitedStore().isKnownToBeOver());
  // The first goods are the same as before, but a missing price in the second leaves the whole
  // list empty.
  EXPECT_EQ(show(R"({"code": 1000, "eventinfo": {"start": 1, "end": 2, "desc": "", "goods": [
      {"attr": {"A2": 502122}, "price": {"A2": 503037, "A4": 1}}, {"attr": {"A2": 502122}}]}})"),
            0u);
  EXPECT_EQ(show(R"({"code": 1000})"), 0u);
}

/// The store is empty, or its next refresh is in the past. The game must not ask the server all the time.
TEST_F(StoresTest, EmptyStoreAsksOnceAMinute) {
  // Static, so that the clock function can read it without a capture and it still exists when the
  // destructor removes the clock.
  static double now;
  now = static_cast<double>(time(nullptr));
  setWallClock([] { return now; });
  for (const char* reply : {R"({"code": 1000, "goods": [], "nextrefreshtime": 9999999999})",
                            R"({"code": 1000, "goods": [{"id": 502122, "price": 5}], "nextrefreshtime": 5})"}) {
    server.injectFault("mysteryshop2", {.reply = json(reply)});
    // Moves past the minute since the last request of the round before, so that the new reply is
    // fetched at once.
    now += 60;
    const size_t before = server.receivedRequests("mysteryshop2").size();
    // Asking once a second for 119 seconds makes two requests, at 0 and 60. The third would come
    // at 120.
    for (int second = 0; second < 119; ++second, ++now) mysteryStore().fetchMystStoreList(), runFrames(2);
    EXPECT_EQ(server.receivedRequests("mysteryshop2").size() - before, 2u) << reply;
  }
}

TEST_F(StoresTest, RefreshesTheMysteryStoreForPointsOnce) {
  server.give(json(R"({"point": 300})"));
  player().setPoints(300);
  mysteryStore().fetchMystStoreList();
  runFrames(3);
  const auto first = [] { return static_cast<int>(mysteryStore().getGoods()[0]->getItem()->getData()->id); };
  const int before = first();
  EXPECT_EQ(mysteryStore().getGoods().size(), 21u);
  EXPECT_FALSE(mysteryStore().getGoods().back()->getCanBuy());
  // A refresh whose connection is lost costs nothing. The one that succeeds costs 198, which
  // leaves 102 of the 300 points, too few to pay that again.
  server.injectFault("mysteryshop2", {.connectionFault = server::Reply::ConnectionFault::cut, .times = 1});
  mysteryStore().purchaseToRefreshMystStoreList();
  runFrames(3);
  EXPECT_EQ(player().getPoints(), 300);
  mysteryStore().purchaseToRefreshMystStoreList();
  runFrames(3);
  EXPECT_EQ(player().getPoints(), 102);
  EXPECT_NE(first(), before);
  EXPECT_FALSE(mysteryStore().purchaseToRefreshMystStoreList());
}

/// Gear needs an upload after the purchase, so that the server knows it. If this fails, the player gets the price back.
/// Other goods don't need it.
TEST_F(StoresTest, RefundsMysteryGearIfTheUploadFails) {
  const Ref<Node> board = Node::create();
  director().getRunningScene()->addChild(board);
  // Returns how often the purchase was reported as complete. The callback refers to a local
  // variable, so it has to come within the five frames or not at all.
  const auto buy = [&](int thing) {
    const Ref<QZStoreItem> goods = QZStoreItem::create(thing);
    goods->setCurrency(ID_REWARD_SPIRIT_);
    goods->setCurrentPrice(100);
    int bought = 0;
    mysteryStore().requestToBuyMystGoods(*board, *goods, [&] { ++bought; });
    runFrames(5);
    return bought;
  };
  const auto spirit = bag().getSpirit();
  const size_t belts = count(kBelt);
  // Only the first upload fails. That belt is taken back and its price returned, and the same
  // purchase then succeeds.
  server.injectFault("savedata", {.reply = json(R"({"code": 1004, "errorMsg": "服务器繁忙"})"), .times = 1});
  EXPECT_EQ(buy(kBelt), 0);
  EXPECT_EQ(bag().getSpirit(), spirit);
  EXPECT_EQ(count(kBelt), belts);
  EXPECT_EQ(buy(kBelt), 1);
  EXPECT_EQ(buy(kStone), 1);
  // The belt and the stone that were bought cost 100 each. The failed purchase leaves no trace in
  // the balance.
  EXPECT_EQ(bag().getSpirit(), spirit - 200);
  EXPECT_EQ(count(kBelt), belts + 1);
}

}  // namespace
