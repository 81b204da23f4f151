// The data behind the ghost town's board: levels, ranking and shop.
#include "Classes/levels/ghost_town/ghost_town.h"

#include <algorithm>

#include "Classes/account/player.h"
#include "Classes/app/requests/transactions.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/data/levels/level_ids.h"
#include "Classes/features/gifts/mail_manager.h"
#include "Classes/heroes/hero.h"
#include "Classes/items/handbook/illustrated_manager.h"
#include "Classes/levels/ghost_town/ghost_shop.h"
#include "Classes/levels/level_manager.h"
#include "engine/time/clock.h"
#include "tests/account/role_at_play.h"

namespace {

// Checks the ghost town's levels, shop, ranking and letters against the test server, under a clock
// that only moves when a test changes `now`. The fixture makes a hero who meets the conditions,
// gives him coins and loads the board with look(). The tests then act through the managers, run
// frames for the replies, and compare the client's data with what the server was asked. After a
// change on the server or of the time, look() must be called again to see it.
constexpr int kBeforeIt = 700047, kDarkLane = 700115, kCoins = 500;
// Outside the fixture, because the clock's lambda captures nothing. The constructor resets it, so
// the time a test has added doesn't reach the next one.
double now = 0;

struct GhostTownTest : RoleAtPlay {
  GhostTownTest() {
    now = 1433120400;
    setWallClock([] { return now; });
    // The level and the victory below open the ghost town; with a hero of level 20 its shop is
    // locked, as the handbook test shows.
    player().getHero()->setLevel(80);
    levels().passSubLevel(kBeforeIt, 3);
    bag().setGhostCoin(kCoins);
    look();
  }
  ~GhostTownTest() override { setWallClock(nullptr); }

  // Loads the levels and the shop's goods anew. Goods taken from the shop earlier may then belong
  // to an old list.
  static void look() {
    EXPECT_TRUE(ghostTown().requestLevelGhostTownData());
    runFrames(3);
  }
  static GhostShop& shop() { return ghostShop(); }
  // The first goods still for sale, or null. The iterators come from separate calls, which relies
  // on getGoods() returning a reference to the same list.
  static Ref<QZStoreItem> firstGoods() {
    const auto one = std::ranges::find_if(shop().getGoods(), &QZStoreItem::getCanBuy);
    return one == shop().getGoods().end() ? nullptr : *one;
  }
  size_t asked(const char* action) const { return server.receivedRequests(action).size(); }
};

TEST_F(GhostTownTest, ItemCanBeBoughtOnce) {
  const auto goods = firstGoods();
  const auto left = kCoins - goods->getCurrentPrice();
  // A bag as large as its contents is full; one place more is enough for the purchase.
  bag().setBagSize(bag().itemsCount());
  EXPECT_FALSE(shop().requestToBuy(goods)) << "into a full bag";
  bag().setBagSize(bag().itemsCount() + 1);
  EXPECT_TRUE(shop().requestToBuy(goods));
  runFrames(3);
  EXPECT_EQ(bag().getGhostCoin(), left);
  EXPECT_TRUE(bag().anyItemByDataID(goods->getItem()->getData()->id));
  EXPECT_FALSE(goods->getCanBuy());
  EXPECT_FALSE(shop().requestToBuy(goods));

  look();  // the server has saved the purchase
  EXPECT_FALSE(shop().getGoods().front()->getCanBuy());
  // The client asks a second time, and the server must not charge again: the coins stay as they
  // were, and no transaction is left open.
  goods->setCanBuy(true);  // as on another phone with an old list
  EXPECT_TRUE(shop().requestToBuy(goods));
  runFrames(3);
  EXPECT_EQ(bag().getGhostCoin(), left);
  EXPECT_EQ(asked("ghostshopbuy"), 2u);
  EXPECT_TRUE(pendingTransactions().empty());
}

TEST_F(GhostTownTest, BuyingNeedsEnoughCoins) {
  bag().setGhostCoin(1);
  EXPECT_FALSE(shop().requestToBuy(firstGoods()));
  EXPECT_FALSE(shop().requestToRefresh());
  // Both refusals happen on the client, before anything is sent.
  EXPECT_EQ(asked("ghostshopbuy") + asked("ghostshoprefresh"), 0u);
}

TEST_F(GhostTownTest, ReplacingTheGoodsCostsMoreEachTime) {
  const long long price = shop().getRefreshPrice().amount;
  // Read before the refresh, which replaces the goods.
  const std::string mark = firstGoods()->getGoodsMark();
  EXPECT_TRUE(shop().requestToRefresh());
  runFrames(3);
  EXPECT_EQ(bag().getGhostCoin(), kCoins - price);
  EXPECT_NE(firstGoods()->getGoodsMark(), mark);
  EXPECT_GT(shop().getRefreshPrice().amount, price);
}

TEST_F(GhostTownTest, ExpiredGoodsAreRequestedOnceAMinute) {
  EXPECT_FALSE(shop().refreshIfDue());
  // Moves the clock to the moment at which the goods expire.
  now += static_cast<double>(shop().getRefreshRemainTime());
  // Without `times` the fault lasts until clearFaults().
  server.injectFault("ghostshoprefresh", {.reply = json("{}"), .status = 500});
  // 59 calls, one per second, may cause a single request. With the 2 seconds added below, 61 have
  // passed since that request, and the next one is allowed.
  for (int second = 0; second < 59; ++second, ++now) shop().refreshIfDue(), runFrames(3);
  EXPECT_EQ(asked("ghostshoprefresh"), 1u);
  EXPECT_LT(shop().getRefreshRemainTime(), 1);
  server.clearFaults();
  now += 2;
  EXPECT_TRUE(shop().refreshIfDue());
  runFrames(3);
  EXPECT_GT(shop().getRefreshRemainTime(), 3000);
}

TEST_F(GhostTownTest, EachLevelHasDailyEntries) {
  // Asks the server again before counting. A level that isn't listed gives -1, which can't be
  // mistaken for having no entries left.
  const auto left = [](unsigned level) {
    look();
    const auto& all = ghostTown().getLevels();
    const auto lane = std::ranges::find_if(all, [=](const auto& one) { return one.data->id == level; });
    return lane == all.end() ? -1 : lane->remainTimes;
  };
  levels().passSubLevel(kGhostTownLevel, 1);
  const auto enter = [](int level) {
    levels().enterLevel(level, 1, levels().getPreferredLevelEnterMode(level));
    runFrames(3);
  };
  for (const int level : {kDarkLane, int{kGhostTownLevel}}) {
    EXPECT_EQ(left(static_cast<unsigned>(level)), 3);
    // Exactly two faults for the two attempts that follow, so that the three real entries get
    // their answers.
    server.injectFault("levelenter", {.connectionFault = server::Reply::ConnectionFault::cut, .times = 2});
    enter(level), enter(level);
    EXPECT_EQ(left(static_cast<unsigned>(level)), 3) << "an answer that gets lost costs none";
    for (int entry = 0; entry < 3; ++entry) {
      enter(level);
      // A different entry time for each of the three fights, which take the count from 3 to 0.
      levels().leaveLevel({.levelID = level, .mode = LEAVE_LOST, .entryTime = entry + 1});
      runFrames(3);
    }
    EXPECT_EQ(left(static_cast<unsigned>(level)), 0);
  }
}

/// Without a boss, the wheel fight would be won at once.
TEST_F(GhostTownTest, WheelFightNeedsKnownOpponents) {
  // The first two name an enemy and a role that the game doesn't know. The others differ from them
  // just in the ids.
  const std::pair<const char*, bool> rivals[] = {{R"({"enemyid": 299999, "enemylv": 60})", false},
                                                 {R"({"enemyid": 77, "roleid": 77, "rolelv": 60})", false},
                                                 {R"({"enemyid": 321, "enemylv": 60})", true},
                                                 {R"({"enemyid": 2, "roleid": 2, "rolelv": 60})", true}};
  for (const auto& [rival, isKnown] : rivals) {
    // A successful case ends in the battle state, so the next one has to start from the map again.
    stage.go(QZGlobalManager::STATE_TO_WORLD_MAP);
    Json::Value reply = json(R"({"code": 1000, "state": 0, "spotdata": {"sublevelid": 700114, "gentime": 1}})");
    // Indexing the missing list creates the three nested arrays with the rival as their sole
    // entry.
    reply["spotdata"]["bosslist"][0][0][0] = json(rival);
    server.injectFault("levelenter", {.reply = reply});
    levels().enterLevel(kGhostTownLevel, 1, ENTER_ANEW);
    runFrames(3);
    EXPECT_EQ(game().getState() == QZGlobalManager::STATE_TO_BATTLE, isKnown) << rival;
  }
}

TEST_F(GhostTownTest, HandbookLeadsToTheShop) {
  game().setStateForcely(QZGlobalManager::STATE_TOWN);
  EXPECT_TRUE(QZItemIllustratedManager::gotoOrigin(ItemOrigin::GHOST_STORE, 0));
  EXPECT_EQ(game().getState(), QZGlobalManager::STATE_TO_PURGATORY);
  EXPECT_EQ(game().getUIAutoDestination(), QZGlobalManager::DEST_GHOST_TOWN);
  player().getHero()->setLevel(20);
  EXPECT_TRUE(QZItemIllustratedManager::isOriginLocked(ItemOrigin::GHOST_STORE, 0));
}

TEST_F(GhostTownTest, RankingContainsThePlayersOwnRank) {
  // The 7 is no object and has to be skipped, while the entry without `round` and `bosshp` still
  // counts: two ranks out of three entries.
  server.injectFault("ghosttownrank",
                     {.reply = json(R"({"code": 1000, "ranklist": [{"rank": 1, "rolename": "孤峰", "round": 3,
      "bosshp": 12.5}, 7, {"rank": 2, "rolename": "晚钟"}], "myrank": {"rank": 40, "round": 1, "bosshp": 80, "reward":
      [{"A2": 503073, "A4": 5}]}})")});
  EXPECT_FALSE(ghostTown().getLevelGhostTownRankList(kGhostTownLevel));
  EXPECT_TRUE(ghostTown().requestLevelGhostTownRankList(kGhostTownLevel));
  runFrames(3);
  const GhostTownRankList* ranks = ghostTown().getLevelGhostTownRankList(kGhostTownLevel);
  ASSERT_TRUE(ranks && ranks->mine);
  EXPECT_EQ(ranks->all.size(), 2u);
  // 12.5 has an exact float value, so it can be compared directly.
  EXPECT_EQ(ranks->all[0].bossHP, 12.5f);
  EXPECT_EQ(ranks->mine->rank, 40);
  EXPECT_EQ(ranks->mine->reward.size(), 1u);
}

TEST_F(GhostTownTest, RewardForTheWheelFightArrivesTheNextDay) {
  // Even a lost fight brings a letter.
  levels().leaveLevel({.levelID = kGhostTownLevel, .mode = LEAVE_LOST, .entryTime = 7});
  runFrames(3);
  const auto letters = [] {
    mails().requestMailList();
    runFrames(3);
    return mails().getMails().size();
  };
  const size_t before = letters();
  look();
  EXPECT_EQ(letters(), before);
  now += 24 * 3600;
  // The second look on the same day must not bring another letter.
  look(), look();
  EXPECT_EQ(letters(), before + 1);
}

}  // namespace
