// A board that sells a service. PICTURES=/tmp ./test paytest  saves pictures.
#include "Classes/paying/pay.h"

#include "Classes/boards/items/gift_cell.h"
#include "Classes/net/common_fields.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/windows/alert_frame_layer.h"
#include "Classes/ui/windows/alert_layer.h"
#include "tests/boards/stage.h"

namespace {

using namespace ui;

/// A manager whose service is sold: resetting skills.
struct Skills : Object {
  void reset() { ++resets; }
  int resets = 0;
};

struct SkillWindow : QZAlertFrameLayer {
  static SkillWindow* create(Skills* skills) {
    // The comma stores the skills first and makes the result of initWithFrameSize() the result of
    // the lambda.
    return makeWith<SkillWindow>([&](auto& window) {
      return window.skills = skills, window.initWithFrameSize({260, 180});
    });
  }
  bool initWithFrameSize(Size size) override {
    if (!QZAlertFrameLayer::initWithFrameSize(size)) return false;
    lay(getWindowNode(),
        {{QZGiftCell::createByID(503002), at(kCentre, 0, 20)},
         {button(1, "btn_common_green_m.png", "btn_text_confirm.png", {this, &SkillWindow::buy}), at(kBottom, 0, 40)}});
    return true;
  }
  void buy(Object*) {
    // The price text replaces %s, for instance "10点券". The effect is given as an object and a
    // method of it, so it doesn't need the window once the payment is under way.
    pay(*this, {"确定花费%s重置技能吗？", QZStoreManager::RESET_SKILLS, SavedGame::SAVE_ROLE},
        {skills.get(), &Skills::reset});
  }
  Ref<Skills> skills;
};

struct PayTest : BoardsTest, PointSeller {
  PayTest() {
    // The provider's function captures nothing, so it reaches this fixture through the static
    // pointer, which has to be set before it is asked.
    seller = this;
    before = Provider<PointSeller>::exchange([] { return seller; });
    window = SkillWindow::create(skills);
    scene->addChild(window);
    play(1);
  }
  ~PayTest() override {
    // The window goes while the fixture can still answer as the seller. After that the earlier
    // provider is put back.
    window = nullptr;
    scene->removeAllChildren();
    Provider<PointSeller>::exchange(before);
  }
  void offerPoints() override { ++offers; }

  /// Returns the window that asks whether to pay, or null.
  QZAlertLayer* question() const {
    for (const auto& child : scene->getChildren())
      if (auto* alert = dynamic_cast<QZAlertLayer*>(child.get())) return alert;
    return nullptr;
  }
  std::string asked() const {
    // Without a question, or without a text in it, the result is "", so comparing with "" checks
    // that nothing is asked.
    const Node* alert = question();
    const auto* words =
        alert ? dynamic_cast<const Label*>(
                    alert->getChildByTag(QZAlertLayer::TAG_BACKGROUND)->getChildByTag(QZAlertLayer::TAG_TEXT))
              : nullptr;
    return words ? words->getString() : "";
  }
  void tapBuy() {
    tap(buttonIn(window, 1));
    play(1);
  }
  void answer(int tag) {
    ASSERT_TRUE(question());
    tap(buttonIn(question(), tag));
    // Two seconds leave time for the request, its reply and the window that may follow.
    play(2);
  }

  static inline PointSeller* seller = nullptr;
  Provider<PointSeller>::Give before;
  Ref<Skills> skills{fresh<Skills>()};
  Ref<SkillWindow> window;
  int offers = 0;
};

TEST_F(PayTest, ChargesTheDisplayedPriceOnce) {
  // Five points are less than the price of 10, so OK leads to the offer of points and no request
  // is sent.
  player().setPoints(5);
  tapBuy();
  EXPECT_EQ(asked(), "确定花费10点券重置技能吗？");
  answer(QZAlertLayer::TAG_OK);
  EXPECT_EQ(offers, 1);
  EXPECT_TRUE(server.receivedRequests("buypurview").empty());

  player().setPoints(100);
  // The server refuses and sends new prices in the same reply. The player must be asked again with
  // 20 in place of 10, and nothing is reset until that is confirmed.
  server.injectFault("buypurview", {.reply = json(R"({"code": 1102, "errorMsg": "价格已变动", "priceversion": 7,
                                                "prices": {"20004": {"orignprice": 30, "currentprice": 20}}})")});
  tapBuy();
  answer(QZAlertLayer::TAG_OK);
  EXPECT_EQ(told(), "价格已变动 ");
  EXPECT_EQ(asked(), "确定花费20点券(原价:30点券)重置技能吗？") << "a price that the player hasn't agreed to";
  EXPECT_EQ(skills->resets, 0);

  // The balance is taken from the reply: it becomes 70, although 100 - 20 would be 80.
  server.injectFault("buypurview", {.reply = json(R"({"code": 1000, "point": 70})")});
  answer(QZAlertLayer::TAG_OK);
  EXPECT_EQ(skills->resets, 1);
  EXPECT_EQ(player().getPoints(), 70);
  // The second request carries the version that came with the refusal, so the server can tell
  // which prices the player has seen.
  EXPECT_EQ(server.receivedRequests("buypurview").back()["priceversion"], 7);
  EXPECT_EQ(asked(), "");

  tapBuy();
  answer(QZAlertLayer::TAG_CANCEL);
  // Cancelling sends nothing: the two requests are the refused one and the paid one.
  EXPECT_EQ(server.receivedRequests("buypurview").size(), 2u);

  // The 70 points known here cover the price of 20, so the request is sent, and the refusal comes
  // from the server.
  server.injectFault("buypurview", {.reply = json(R"({"code": 1104, "errorMsg": "点券不足"})")});
  tapBuy();
  answer(QZAlertLayer::TAG_OK);
  EXPECT_EQ(offers, 2) << "the server's points count";
  EXPECT_EQ(skills->resets, 1);

  const size_t sent = server.receivedRequests("buypurview").size();
  tapBuy();
  // New prices arrive while the question is open. OK then leads to a new question with 40 and not
  // to a request. No original price is shown, because both prices are equal.
  ReplyField::readAllOf(json(R"({"priceversion": 8, "prices": {"20004": {"orignprice": 40, "currentprice": 40}}})"));
  answer(QZAlertLayer::TAG_OK);
  EXPECT_EQ(asked(), "确定花费40点券重置技能吗？") << "the price has changed while the player was asked";
  EXPECT_EQ(server.receivedRequests("buypurview").size(), sent);
}

TEST_F(PayTest, PaidEffectHappensAfterTheBoardHasClosed) {
  player().setPoints(100);
  server.injectFault("buypurview", {.reply = json(R"({"code": 1000})"), .hold = "1"});
  tapBuy();
  ASSERT_TRUE(question());
  tap(buttonIn(question(), QZAlertLayer::TAG_OK));
  play(.3f);
  // The window goes shortly after OK, while the reply is held back. The reset must still happen,
  // once, on the skills that the fixture keeps.
  window->removeFromParent();
  play(2);
  EXPECT_EQ(skills->resets, 1);
}

}  // namespace
