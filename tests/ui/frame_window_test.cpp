/*
 * Tests how framed windows close, come back and rest. Shop counts its payments, and since either
 * button pays and then closes the window, a touch that gets through too late shows up as a count
 * that is too high. The fixture shows the shop for a second and then stores the middle of both
 * buttons, which the tests tap by position.
 */
#include "Classes/ui/windows/alert_frame_layer.h"
#include "Classes/ui/windows/msg_box.h"
#include "tests/ui/stage.h"

using namespace ui;

namespace {

/// The window of a shop. A tap on either button pays and closes the window.
struct Shop : QZAlertFrameLayer {
  static Shop* create() { return make<Shop>(); }
  bool init() override {
    if (!initWithFrameSize({300, 200})) return false;
    lay(getWindowNode(),
        {{button(1, "btn_common_green_m.png", "btn_text_confirm.png", {this, &Shop::pay}), at(kLeft, 70)},
         {button(2, "btn_common_orange_m.png", "btn_text_cancel.png", {this, &Shop::pay}), at(kRight, -70)}});
    return true;
  }
  void pay(Object*) {
    ++paid;
    closeWindow();
  }
  int paid = 0;
};

struct FrameWindowTest : UiTest {
  FrameWindowTest() {
    scene->addChild(shop);
    play(1);
    yes = middleOf(buttonIn(shop, 1)->getCore());
    no = middleOf(buttonIn(shop, 2)->getCore());
  }
  Ref<Shop> shop = Shop::create();
  Point yes, no;
};

TEST_F(FrameWindowTest, AClosingWindowIgnoresTouches) {
  struct Owner : Object, QZWndLayerDelegate {
    using QZWndLayerDelegate::onComponentTouchedByTag;
    void onComponentTouchedByTag(Layer*, int tag) override { heard += std::to_string(tag); }
    std::string heard;
  };
  const Ref<Owner> owner = fresh<Owner>();
  shop->setWndDelegate(owner);
  director().touches().began(2, no);  // a touch that began before the window closed
  // Only the first tap pays. The other two, and the end of the touch that is already down on the
  // other button, fall into the time in which the window closes.
  for (int i = 0; i < 3; ++i) tap(yes), play(.05f);
  director().touches().ended(2, no);
  EXPECT_EQ(shop->paid, 1);
  play(.2f);
  EXPECT_FALSE(shop->getParent());
  // The string grows with each call, so a single digit also shows that the owner was told just
  // once.
  EXPECT_EQ(owner->heard, "0");

  scene->addChild(shop);  // the owner of the shop keeps the closed window, and shows it again
  play(1);
  tap(yes);
  EXPECT_EQ(shop->paid, 2);
}

TEST_F(FrameWindowTest, AWindowThatClosedWithItsBoardStaysClosed) {
  const Ref<Node> board = Node::create();  // a board that is kept
  const auto comeBack = [&] {
    board->removeFromParent();
    scene->addChild(board);
    play(1);
    return board->getChildren().size();
  };
  scene->addChild(board);
  shop->removeFromParent();
  board->addChild(shop);
  board->addChild(QZAlertLayer::createWithTextAndOKCancelBtn("?", nullptr, false));
  EXPECT_EQ(comeBack(), 2u) << "nobody has closed them";
  shop->closeWindow();
  // The alert was added after the shop, so it is the last child.
  static_cast<QZAlertLayer*>(board->getChildren().back().get())->close(true);
  play(.1f);
  EXPECT_EQ(comeBack(), 0u);

  board->addChild(shop);
  struct Board : Object, QZWndLayerDelegate {
    // The delegate takes the board away while the window is still closing. The window must be gone
    // when the board returns, and no time is played before that is checked.
    void onComponentTouched(Layer* window, Node*) override { window->getParent()->removeFromParent(); }
  };
  const Ref<Board> closesToo = fresh<Board>();
  shop->setWndDelegate(closesToo);
  shop->closeWindow();
  scene->addChild(board);
  EXPECT_TRUE(board->getChildren().empty()) << "not even for a moment";
}

TEST_F(FrameWindowTest, AtRestOnlyWindowsOverItGetTouches) {
  // This button is disabled on its own before the whole shop is, so enabling the shop again must
  // not wake it.
  buttonIn(shop, 2)->setEnabled(false);
  shop->setEnabled(false);
  tap(yes);
  EXPECT_EQ(shop->paid, 0);
  // The weak reference doesn't keep the box alive, so it turns false once the box has closed and
  // is gone.
  const Weak question = QZMsgBox::createWithTextAndOKCancelBtn("?", nullptr, true);
  shop->addChild(question, QZAlertFrameLayer::kOverContent + 1);
  play(1);
  tap(buttonIn(question, QZMsgBox::TAG_CANCEL));
  play(.3f);
  EXPECT_FALSE(question);
  shop->setEnabled(true);
  tap(no);
  EXPECT_EQ(shop->paid, 0) << "disabled before, disabled after";
  tap(yes);
  EXPECT_EQ(shop->paid, 1);
}

}  // namespace
