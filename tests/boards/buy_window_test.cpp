/*
 * Drives the purchase window of a shop item on a test stage: the slider picks an amount, a tap
 * confirms it, and the tests check the shown text, the requested amount, the points and the bag.
 * open() installs a buy callback that just records the count, while two tests use saleOf() or
 * quickBuy(), where injected server replies decide the outcome. choose() and confirm() act on the
 * member window, so it must be set before they are called.
 */
#include "Classes/boards/stores/buy_window.h"

#include "Classes/paying/pay.h"
#include "engine/controls/slider.h"
#include "tests/boards/stage.h"

namespace {

struct BuyWindowTest : BoardsTest {
  static constexpr int kStone = 502125, kPrice = 10;

  // Puts back the provider that the initialiser of seller took out, so that later tests find it
  // again.
  ~BuyWindowTest() override { Provider<PointSeller>::exchange(seller); }

  BuyWindow* open(int currency = ID_POINT_, int stock = QZStoreItem::kUnlimited) {
    goods = QZStoreItem::create(kStone);
    goods->setCurrency(currency);
    goods->setCurrentPrice(kPrice);
    goods->setStock(stock);
    window = BuyWindow::create({.goods = goods,
                                .buy =
                                    [this](int count) {
                                      wanted = count;
                                      return ui::Sent(false);
                                    },
                                .bought = [this] { ++bought; }});
    scene->addChild(window);
    play(1);
    return window;
  }
  /// Sets the slider to this amount, or as near as possible.
  void choose(float count) const {
    // Only direct children of the background are searched, and nothing happens if there is no
    // slider among them.
    for (const auto& part : window->getChildByTag(QZAlertLayer::TAG_BACKGROUND)->getChildren())
      if (auto* slider = dynamic_cast<Slider*>(part.get())) slider->setValue(count);
  }
  void confirm() {
    tap(buttonIn(window, BuyWindow::CONFIRM));
    play(.1f);
  }

  // without a seller, the game only tells that points are missing
  Provider<PointSeller>::Give seller = Provider<PointSeller>::exchange(nullptr);
  Ref<QZStoreItem> goods;
  Ref<BuyWindow> window;
  int wanted = 0, bought = 0;
};

TEST_F(BuyWindowTest, ShowsThePriceAndWhetherThePlayerCanPay) {
  player().setPoints(25);
  open();
  // The fraction is dropped: 2.7 becomes 2, which costs 20 of the 25 points. Three would cost 30
  // and are too many.
  choose(2.7f);
  EXPECT_TRUE(read(*window).find("购买数量:2") != std::string::npos);
  EXPECT_EQ(read(*window).find("点券不足"), std::string::npos);
  choose(3);
  EXPECT_NE(read(*window).find("30"), std::string::npos);
  EXPECT_NE(read(*window).find("点券不足"), std::string::npos);
  confirm();
  // The buy callback isn't reached while the points are too few.
  EXPECT_EQ(wanted, 0);
  EXPECT_EQ(told(), "点券不足 ");
  play(3);  // until the message has disappeared
  choose(99);
  // Even with unlimited stock the slider ends at 10, and it never goes below 1.
  EXPECT_EQ(window->getPurchaseCount(), 10);
  choose(0);
  EXPECT_EQ(window->getPurchaseCount(), 1);
  confirm();
  EXPECT_EQ(wanted, 1);
}

TEST_F(BuyWindowTest, LimitsTheAmountAndAcceptsAnyCurrency) {
  bag().setSpirit(100);
  open(ID_REWARD_SPIRIT_, 3);
  choose(9);
  // Here the stock is the limit: 9 becomes 3, and 3 × 10 = 30 is covered by the 100 spirit.
  EXPECT_EQ(window->getPurchaseCount(), 3);
  confirm();
  EXPECT_EQ(wanted, 3);
  open(ID_GUILD_CONTRIBUTION_);
  confirm();
  EXPECT_EQ(told(), "仙盟贡献不足! ");
}

/// The price rises after the window was opened. The player sees the new price, and only pays after confirming it.
TEST_F(BuyWindowTest, RaisedPriceIsConfirmedAndPaidOnce) {
  player().setPoints(100);
  open();
  // open() was needed to create goods, but its window has a callback that merely records. It makes
  // way for one that really sends the purchase.
  window->close(false);
  scene->addChild(window = BuyWindow::create(saleOf(goods, [this] { ++bought; })));
  play(1);
  choose(2);
  server.injectFault("buygoods", {.reply = json(R"({"code": 1102, "errorMsg": "价格已变动"})"), .times = 1});
  confirm();
  play(1);
  EXPECT_EQ(player().getPoints(), 100);
  // Two pieces now cost 40, so the price went from 10 to 20 each. The refused purchase took no
  // points.
  EXPECT_NE(read(*window).find("40"), std::string::npos);
  EXPECT_EQ(bought, 0);
  server.injectFault("buygoods", {.reply = json(R"({"code": 1000, "goods": {"A2": 502125, "A4": 2}})")});
  play(2);  // until the message has disappeared
  confirm();
  play(1);
  EXPECT_EQ(player().getPoints(), 60);
  EXPECT_EQ(bag().anyItemByDataID(kStone)->getAmount(), 2u);
  EXPECT_EQ(bought, 1);
}

TEST_F(BuyWindowTest, NeededItemIsInTheBagAfterBuying) {
  player().setPoints(100);
  // The price of 30 comes from this reply. Two pieces cost 60, which agrees with the 40 points
  // left in the next reply.
  server.injectFault("buygoodsprice", {.reply = json(R"({"code": 1000, "price": {"A2": 503037, "A4": 30}})")});
  server.injectFault("buygoods", {.reply = json(R"({"code": 1000, "point": 40, "goods": {"A2": 502125, "A4": 2}})")});
  const Ref<Node> board = Node::create();
  scene->addChild(board);
  quickBuy(*board, kStone, [this] { ++bought; });
  play(1);
  // quickBuy() doesn't return its window, so it is looked up among the scene's children, not the
  // board's. Without one, choose() would dereference null.
  for (const auto& child : scene->getChildren())
    if (auto* opened = dynamic_cast<BuyWindow*>(child.get())) window = opened;
  ASSERT_TRUE(window);
  choose(2);
  confirm();
  play(1);
  EXPECT_EQ(server.receivedRequests("buygoods").back()["num"], 2);
  EXPECT_EQ(bag().anyItemByDataID(kStone)->getAmount(), 2u);
  EXPECT_EQ(player().getPoints(), 40);
  EXPECT_EQ(bought, 1);
}

}  // namespace
