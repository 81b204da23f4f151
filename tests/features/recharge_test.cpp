// Buying points, with replies and payments that are late, lost or repeated.
#include "Classes/account/player.h"
#include "Classes/app/requests/transactions.h"
#include "Classes/features/stores/lottery_manager.h"
#include "Classes/features/stores/recharge_manager.h"
#include "Classes/features/stores/shops.h"
#include "Classes/features/stores/welfare_manager.h"
#include "Classes/ui/shields/waiting_layer.h"
#include "engine/platform/shell.h"
#include "engine/time/clock.h"
#include "tests/account/role_at_play.h"

namespace {

using R = QZRechargeManager;

// kFirst is an index in R::getProducts(), and kPoints is what this product gives when it isn't
// doubled.
constexpr int kFirst = 0, kPoints = 500;

/// The test decides what the payment service does.
struct RechargeTest : RoleAtPlay, Shell {
  // The test must be in place as the shell before the login begins, because the login asks the
  // shell for the user. The balance is noted last, so that gained() doesn't include what a new
  // role starts with.
  RechargeTest() {
    Shell::use(this);
    login().signInWithPlatform();
    events().post("QZ_EVENT_PLATFORM_Orwen_LOGIN_SUCCESSFUL");
    runFrames(5);
    login().createNewRole(1, "青云");
    runFrames(5);
    server.give(json(R"({"recharged": 1})"));  // since a role's first purchase is doubled
    had = player().getPoints();
    observe(observer, QZ_EVENT_MONTH_CARD_RECHARGE_END, [this](Object*) { ++ends; });
  }
  // The shell refers to this object, so it must be released before the object is gone.
  ~RechargeTest() override { Shell::use(nullptr); }
  // An empty optional means that the call has failed, while an empty ShellValue is a success
  // without a result. The order number is noted only if the payment begins, so the size of orders
  // tells how many payments did.
  std::optional<ShellValue> call(const ShellMethod& method, const ShellValues& arguments) override {
    if (method.name == "rechargeBrolt" && isBroken) return {};
    if (method.name == "rechargeBrolt") orders.push_back(as<std::string>(arguments[1]));
    if (method.name == "getSDKUserID" || method.name == "getSDKUserName") return "payer";
    if (method.name == "isOrwenSDKLogined") return true;
    return ShellValue();
  }

  // The frames let the server's reply with the order number arrive and the game hand it to the
  // payment service. After that orders.back() is the number to pay.
  void order(int product = kFirst) {
    EXPECT_EQ(recharge().requestToRecharge(product), R::begun);
    runFrames(4);
  }
  // Only the game hears of this. The server learns of a payment through server.pay(), so a test
  // can have either one first, or leave one out.
  void hearOfPayment() {
    events().post("EVENT_BROLTKEST_SDK_RECHARGE_SUCCESS");
    runFrames(4);
  }
  void pay(int product = kFirst) {
    order(product);
    EXPECT_TRUE(server.pay(orders.back()));
    hearOfPayment();
  }
  // Negative after spending. Tests with several steps set "had" again to count from there.
  long long gained() const { return player().getPoints() - had; }
  static bool isWaiting() { return QZWaitingLayer::isWaitingFor("PAYMENT_ENDED"); }

  std::vector<std::string> orders;
  bool isBroken = false;  // the app fails to begin a payment
  Ref<Object> observer{box(0)};
  long long had = 0;
  int ends = 0;
};

TEST_F(RechargeTest, DoublesTheFirstPurchase) {
  server.give(json(R"({"recharged": 0})"));
  // These are totals: 2 * 500 for the first purchase, then 500 more for the second.
  for (const int all : {2 * kPoints, 3 * kPoints}) {
    pay();
    EXPECT_EQ(gained(), all);
  }
}

TEST_F(RechargeTest, WaitsMinutesForAPayment) {
  shops().refreshStoreList();
  order();
  EXPECT_FALSE(shops().refreshStoreList()) << "the goods are known";
  stage.play(150);
  EXPECT_TRUE(isWaiting());
  // While one payment is open, a second one can't begin.
  EXPECT_EQ(recharge().requestToRecharge(kFirst), R::notNow);
  server.pay(orders.back());
  // The server is told twice and the game hears of it twice, yet the points come only once.
  server.pay(orders.back());
  hearOfPayment();
  EXPECT_FALSE(isWaiting());
  hearOfPayment();
  EXPECT_EQ(gained(), kPoints);
  EXPECT_EQ(orders.size(), 1u);
  EXPECT_GT(ends, 0);
  EXPECT_TRUE(shops().refreshStoreList()) << "a payment may change the goods";
}

TEST_F(RechargeTest, AllowsARetryAfterAFailedOrder) {
  // The order is refused, its reply is lost, or the reply has no order number. None of these may
  // reach the payment service, so the list of orders is still empty after all three.
  const server::Fault refusal{.reply = json(R"({"code": 1001, "errorMsg": ""})"), .times = 1},
      lost{.connectionFault = server::Reply::ConnectionFault::cut, .times = 1},
      noNumber{.reply = json(R"({"code": 1000})"), .times = 1};
  for (const auto& fault : {refusal, lost, noNumber}) {
    server.injectFault("order", fault);
    order();
    EXPECT_FALSE(isWaiting());
  }
  EXPECT_TRUE(orders.empty());
  order();
  // Here the order exists and the payment itself fails. The wait ends at once, without the event
  // that a completed purchase sends.
  events().post("EVENT_BROLTKEST_SDK_RECHARGE_FAILED");
  EXPECT_FALSE(isWaiting());
  stage.play(12);
  EXPECT_EQ(gained(), 0);
  EXPECT_EQ(ends, 0);
  pay();
  EXPECT_EQ(gained(), kPoints);
}

TEST_F(RechargeTest, StopsWaitingForASilentPaymentService) {
  order(R::kMonthCard);
  stage.play(601);
  EXPECT_FALSE(isWaiting());
  // The end of the wait only frees the screen. The order stays open, so a second card can't be
  // bought by mistake, and a late payment still brings its points.
  EXPECT_EQ(recharge().requestToRecharge(R::kMonthCard), R::notNow) << "perhaps it is on its way";
  server.pay(orders.back());
  hearOfPayment();
  EXPECT_EQ(gained(), R::getProducts()[R::kMonthCard].points);
}

TEST_F(RechargeTest, KickedOutDuringPayment) {
  order();
  // The session ends while the order is open. The new session must still know the order, or the
  // payment that follows would bring nothing.
  leave();
  login().start(false);
  events().post("QZ_EVENT_PLATFORM_Orwen_LOGIN_SUCCESSFUL");
  runFrames(9);
  EXPECT_EQ(gained(), 0);
  server.pay(orders.back());
  hearOfPayment();
  EXPECT_EQ(gained(), kPoints);
}

/// The game knows that the player has paid. Until the server does, it mustn't say that there are too few points.
TEST_F(RechargeTest, TrustsAPaymentBeforeTheServerConfirmsIt) {
  // Both balances are 0, so what the player can afford afterwards comes from the payment alone.
  player().setPoints(0);
  server.give(json(R"({"point": 0})"));
  order();
  hearOfPayment();
  // The server hasn't been paid yet, so this holds only because the game has heard of the payment.
  EXPECT_TRUE(bag().has({kPoints}));
  stage.play(5);
  server.pay(orders.back());
  // The first request for the balance fails, so the right number of points shows that the game
  // asks again.
  server.injectFault("point", {.status = 500, .times = 1});
  stage.play(20);
  EXPECT_EQ(player().getPoints(), kPoints);
  EXPECT_FALSE(player().getIsPointOverdue());
  // With the balance confirmed, the game goes by the exact number again, and 501 is too much for
  // 500 points.
  EXPECT_FALSE(bag().has({kPoints + 1}));
}

/// An old balance in a late reply must not replace the new balance.
TEST_F(RechargeTest, LateBalanceDoesNotUndoAPurchase) {
  constexpr int kStone = 502125, kPrice = 20;
  // The reply with the old balance is held back until the purchase is under way. If it were taken
  // as the newest, the price of 20 would seem to be returned.
  server.injectFault("point", {.hold = "2", .times = 1});
  recharge().refreshPoint();
  runFrames(3);
  const Ref<QZStoreItem> goods = QZStoreItem::create(kStone);
  goods->setCurrentPrice(kPrice);
  shops().requestToBuy(*goods, 1);
  stage.play(3);
  EXPECT_EQ(gained(), -kPrice);
}

TEST_F(RechargeTest, PollsUntilTheServerConfirmsAMonthCard) {
  recharge().requestRechargeBoardInfo();
  runFrames(3);
  order(R::kMonthCard);
  hearOfPayment();
  // Two failed polls must not end the polling, since the payment reaches the server only later.
  server.injectFault("orderpolling", {.status = 500, .times = 2});
  stage.play(8);
  EXPECT_EQ(recharge().requestToRecharge(R::kMonthCard), R::notNow) << "it is on its way";
  server.pay(orders.back());
  stage.play(12);
  EXPECT_EQ(gained(), 2000);
  recharge().requestRechargeBoardInfo();
  runFrames(3);
  EXPECT_EQ(welfare().getMonthCardInfo()->getMonthCardLeftTime(), 30);
  EXPECT_EQ(recharge().requestToRecharge(R::kMonthCard), R::notNow) << "it is too new";
  EXPECT_EQ(orders.size(), 1u);
  // The second request on the same day adds nothing: 2000 points for the card and 300 for one day
  // make 2300.
  for (int day = 0; day < 2; ++day) welfare().requestReceiveMonthCardWelfare(), runFrames(3);
  EXPECT_EQ(gained(), 2300) << "once a day";
  EXPECT_TRUE(welfare().getMonthCardInfo()->getIsWelfareRecevied());
}

/// The game ends after the payment, before the server has confirmed it.
TEST_F(RechargeTest, PollsOpenPaymentsAfterARestart) {
  // Leaving and logging in again stands for a restart: what the game still knows of an order must
  // come from what it has saved.
  const auto restart = [this] {
    leave();
    login().start(false);
    events().post("QZ_EVENT_PLATFORM_Orwen_LOGIN_SUCCESSFUL");
    runFrames(9);
  };
  isBroken = true;
  // The server creates this order, but the payment service never starts. It must not block the
  // next card after the restart.
  order(R::kMonthCard);
  isBroken = false;
  restart();
  EXPECT_TRUE(recharge().canRenewalMontCard()) << "that one was never paid";
  for (const int product : {R::kMonthCard, kFirst}) {
    // The pass before has changed the balance, so the count starts anew.
    had = player().getPoints();
    order(product);
    restart();
    if (product == R::kMonthCard) EXPECT_FALSE(recharge().canRenewalMontCard()) << "it is on its way";
    stage.play(3);
    server.pay(orders.back());
    stage.play(12);
    EXPECT_EQ(gained(), R::getProducts()[static_cast<size_t>(product)].points);
    server.give(json(R"({"point": 7})"));
    // The number is taken before the restart, so the new session must not ask for the balance at
    // all, neither at the login nor by polling.
    const size_t looks = server.receivedRequests("point").size();
    restart();
    stage.play(12);
    EXPECT_EQ(server.receivedRequests("point").size(), looks) << "that is settled";
  }
}

TEST_F(RechargeTest, StopsPollingAnUnpaidOrder) {
  double time = 1433120400;
  // The clock stands still unless the test moves it, so playing 20 doesn't make the order older.
  // The function refers to a local variable and has to be removed before the test returns.
  setWallClock([&] { return time; });
  order(R::kMonthCard);
  hearOfPayment();
  stage.play(20);
  EXPECT_FALSE(recharge().canRenewalMontCard());
  // Just over two minutes later the order is given up: a card can be bought again, and the number
  // of polls stays the same.
  time += 121;
  stage.play(12);
  EXPECT_TRUE(recharge().canRenewalMontCard());
  const size_t polls = server.receivedRequests("orderpolling").size();
  stage.play(20);
  EXPECT_EQ(server.receivedRequests("orderpolling").size(), polls);
  setWallClock(nullptr);
}

TEST_F(RechargeTest, TenDrawsGiveTenItemsForTheShownPrice) {
  lotteries().requestLotteryInfo();
  runFrames(3);
  ASSERT_EQ(lotteries().getLotteryInfos().size(), 3u);
  // The manager puts the items of the latest draw in this object, so its size is that of one draw,
  // not a total.
  const Ref<QZLotteryManager::Won> won = fresh<QZLotteryManager::Won>();
  const auto draw = [&](QZLotteryManager::Draws draws) {
    lotteries().requestDrawLottery(draws, lotteries().getLotteryInfos().front(), won);
    runFrames(3);
    return won->things.size();
  };
  EXPECT_TRUE(lotteries().hasNews()) << "one draw is free";
  EXPECT_EQ(draw(QZLotteryManager::TEN), 10u);
  std::set<unsigned> kinds;
  // Inserting the id returns its place in the set, so one expression both collects the different
  // kinds and checks that the bag has the item.
  for (const auto& thing : won->things) EXPECT_TRUE(bag().anyItemByDataID(*kinds.insert(thing->getData()->id).first));
  EXPECT_EQ(kinds.size(), 7u) << "all six that are usual, and a rare one";
  EXPECT_EQ(gained(), -lotteries().getLotteryInfos().front().ten.amount);
  had = player().getPoints();
  EXPECT_EQ(draw(QZLotteryManager::ONE), 1u);
  // The ten draws before this one were paid in full and left the free draw unused.
  EXPECT_EQ(gained(), 0) << "the first one is free";
  draw(QZLotteryManager::ONE);
  EXPECT_EQ(gained(), -lotteries().getLotteryInfos().front().one.amount);
}

TEST_F(RechargeTest, GivesPrizesDespiteDamagedLotteryData) {
  lotteries().requestLotteryInfo();
  runFrames(3);
  // The damaged field is a price, which the prizes don't depend on. They must arrive although part
  // of the reply can't be read.
  server.injectFault("drawlottery", {.spoil = [](Json::Value& reply) { reply["info"]["one_lottery_cost"] = "?"; }});
  const auto has = [] {
    size_t all = 0;
    for (const auto& item : bag().getItems()) all += item->getAmount();
    return all;
  };
  const size_t before = has();
  // The numbers are totals over both rounds: the price is 180 points after the first and 360 after
  // the second.
  for (const int draws : {10, 20}) {
    lotteries().requestDrawLottery(QZLotteryManager::TEN, lotteries().getLotteryInfos().front());
    runFrames(3);
    // Fetching what is pending must neither take the price again nor leave an entry behind.
    pendingTransactions().fetch();
    runFrames(3);
    EXPECT_GE(has(), before + draws);
    EXPECT_LE(has(), before + 2 * draws) << "some come in pairs";
    EXPECT_EQ(gained(), -18 * draws);
  }
  EXPECT_TRUE(pendingTransactions().empty());
}

}  // namespace
