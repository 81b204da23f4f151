/*
 * Follows a board with three tabs as it loads its pages, opens and closes tabs and is covered by a
 * window. The board asks for its data first, then the page in view does, and each shows its
 * content once its reply has come or if it needs none. Board and pages write to one shared record,
 * so the order of these steps can be compared as a string.
 */
#include "Classes/ui/boards/page.h"

#include "Classes/app/global_manager.h"
#include "Classes/net/error.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/windows/msg_box.h"
#include "tests/ui/stage.h"

using namespace ui;

namespace {

std::string heard;
// The first two say whether the board and the pages have to wait for a reply; the last one is the
// condition of the second and third tabs.
bool boardAsks = false, pagesAsk = false, isThirdOpen = false;

/// A page that records its requests and updates.
struct Diary : Page {
  static Diary* create(int number) { return make<Diary>(number); }
  using Page::init;
  bool init(int number) {
    setTag(number);
    lay(*this, {{button(number, "btn_common_green_m.png", "btn_text_confirm.png", {this, &Diary::ask}), at(kCentre)}});
    return true;
  }
  void onEnter() override {
    Page::onEnter();
    events().observe(this, "DIARY_CHANGED", [this](Object*) { updateContent(); });
  }
  // True means that a reply is awaited, so `updateContent` follows later; with false it follows at
  // once.
  ui::Sent request() override { return write("asks"), pagesAsk; }
  void updateContent() override { write("shows"); }
  void ask(Object*) { showOver(*this, QZMsgBox::createWithTextAndOKCancelBtn("?", nullptr, true)); }
  void write(const char* what) { heard += std::to_string(getTag()) + what + ' '; }
};

struct Board : QZBoardFrameLayer {
  std::vector<Tab> tabs() override {
    // The second tab has only a condition and is hidden while that fails. The third also has a
    // picture and a text, so it stays visible and a tap on it shows the text as a tip.
    return {{"tab_text_bag", Diary::create(0)},
            {"tab_text_bag", Diary::create(1), [] { return isThirdOpen; }},
            {"tab_text_bag_active.png", Diary::create(2), [] { return isThirdOpen; }, "未开放"}};
  }
  bool requestContentUpdate_impl(bool&) override { return boardAsks; }
  void updateContent_impl(const QZError* error) override {
    QZBoardFrameLayer::updateContent_impl(error);
    heard += "board ";
  }
  Point tab(unsigned index) const { return middleOf(getTabNavigation().getTabItem(index)->getChildren()[0]); }
  static Point middleOf(const Node* node) {
    return node->toWorld({node->getContentSize().width / 2, node->getContentSize().height / 2});
  }
};

struct PageTest : UiTest {
  // The board is built before this body runs, so anything written meanwhile is dropped here.
  PageTest() { heard.clear(), boardAsks = pagesAsk = isThirdOpen = false; }
  ~PageTest() override { QZGlobalManager::purgeSharedManager(); }
  void open() {
    scene->addChild(board);
    play(.1f);
  }
  static std::string said() { return std::exchange(heard, {}); }
  Ref<Board> board = make<Board>();
};

TEST_F(PageTest, LoadsAfterTheReplyToItsBoard) {
  boardAsks = pagesAsk = true;
  open();
  EXPECT_EQ(said(), "") << "the board is still asking";
  // The first reply belongs to the board, which lets the page ask; the second belongs to the page.
  events().post(QZ_EVENT_GO_ON);
  EXPECT_EQ(said(), "board 0asks ");
  events().post(QZ_EVENT_GO_ON);
  EXPECT_EQ(said(), "0shows ");

  pagesAsk = false;
  // The page has its data by now, so it shows its content again without asking.
  board->updateContent();
  events().post("DIARY_CHANGED");
  EXPECT_EQ(said(), "board 0shows 0shows ");
  board->removeFromParent();
  events().post("DIARY_CHANGED");
  EXPECT_EQ(said(), "") << "who has left hears nothing";
}

TEST_F(PageTest, ATabIsOpenWhileItsConditionHolds) {
  open();
  said();
  tap(board->tab(2));
  play(.5f);
  EXPECT_EQ(board->getCurrentTabIndex(), 0);
  EXPECT_NE(log.find("tip: 未开放"), log.npos);
  play(3);  // until the tip has gone, which blocks the next touch
  isThirdOpen = true;
  // Changing the flag alone does nothing to the tabs: the conditions are checked again during the
  // update.
  board->updateContent();
  EXPECT_EQ(said(), "board 0shows ");
  tap(board->tab(2));
  EXPECT_EQ(said(), "2asks 2shows ");
  tap(board->tab(1));
  EXPECT_EQ(said(), "1asks 1shows ") << "it was hidden";
  isThirdOpen = false;
  board->updateContent();
  EXPECT_EQ(board->getCurrentTabIndex(), 0) << "the one in view has closed";
}

TEST_F(PageTest, AWindowOverAPageBlocksTheWholeBoard) {
  open();
  tap(buttonIn(board, 0));
  play(1);
  // The page opened the box, but it hangs on the board, so it covers the tabs and the close button
  // too. The weak pointer shows later that the box is really destroyed.
  const Weak box = dynamic_cast<QZMsgBox*>(board->getChildren().back().get());
  ASSERT_TRUE(box);
  tap({467, 305});  // the board's close button
  EXPECT_TRUE(board->getParent());
  tap(buttonIn(box, QZMsgBox::TAG_CANCEL));
  play(.3f);
  EXPECT_FALSE(box);
  // The same tap that had no effect under the box now closes the board. The fixture's reference
  // keeps the board alive for the check.
  tap({467, 305});
  EXPECT_FALSE(board->getParent());
}

}  // namespace
