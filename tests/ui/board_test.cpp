/*
 * Tests how a board with tabs switches pages, sends its request and shows the reply, and how ask()
 * waits for a reply on behalf of a node. Replies are simulated by posting QZ_EVENT_GO_ON, with an
 * error object for a failure and with nothing for a success. Boards and callbacks write what
 * happens to them into a string, and said() returns that string and empties it, so the order of
 * calls is checked as text. While an indicator is up, touches are locked, and many tests end by
 * checking that they are free again.
 */
#include "Classes/app/global_manager.h"
#include "Classes/net/error.h"
#include "Classes/ui/boards/board_frame_layer.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/shields/waiting_layer.h"
#include "Classes/ui/windows/alert_layer.h"
#include "tests/ui/stage.h"

using namespace ui;

namespace {

/// A board with three tabs. The second and the third are open to the player.
struct Board : QZBoardFrameLayer {
  void composeTabsAndContents_impl() override {
    for (unsigned i = 0; i < 3; ++i) {
      const std::string title = i == 2 ? "很长的标题" : "标签" + std::to_string(i);
      auto* page = Layer::create();
      lay(*page,
          {{button(static_cast<int>(i), "btn_common_green_m.png", "btn_text_confirm.png", write), at(200, 130)}});
      getTabContent().addLayer(page, {});
      getTabNavigation().setTabContent(i, text(title, {14, {155, 95, 50}}), text(title, {14, {50, 7, 0}}));
      // Tab 0 is hidden, so the board opens on tab 1 and the log of a new board starts with
      // "tab1".
      getTabNavigation().setTabVisible(i, i > 0);
    }
  }
  // The two answers are independent: the result says that a request is on its way, needWait
  // whether the player has to wait for it. If nothing was sent, the content is shown at once.
  bool requestContentUpdate_impl(bool& needWait) override {
    needWait = waits;
    return sends;
  }
  void updateContent_impl(const QZError* error) override {
    log += error ? "failed " : "shown ";
    QZBoardFrameLayer::updateContent_impl(error);
  }
  void boardWillBeRemoved() override { log += "closed "; }
  bool tabWillBeClicked(unsigned) override { return open; }
  void tabClicked(unsigned index) override { log += "tab" + std::to_string(index) + ' '; }

  // Taking the log empties it, so each expectation covers just what happened since the one before.
  static std::string said() { return std::exchange(log, {}); }
  static inline std::string log;
  static inline bool sends = false, waits = true, open = true;
  // The tag of a button is the index of its page, so this entry tells which page got the touch.
  static inline QZSingleButton::Handler write = [](Object* item) {
    log += "page" + std::to_string(dynamic_cast<Node*>(item)->getTag()) + ' ';
  };
};

struct BoardTest : UiTest {
  ~BoardTest() override { QZGlobalManager::purgeSharedManager(); }
  Ref<Board> show(bool sends, bool waits = true) {
    // The flags are static and must be set before the board opens, because it asks for its content
    // then. The log is cleared so that nothing from an earlier board is left in it.
    Board::log.clear();
    Board::sends = sends;
    Board::waits = waits;
    const Ref<Board> board = make<Board>();
    scene->addChild(board);
    play(.1f);
    return board;
  }
  static bool isWaiting() { return QZWaitingLayer::isWaitingFor(QZ_EVENT_GO_ON); }
  static QZError* error() { return make<QZError>(QZError::ERROR_LINK, "", "网络连接出错"); }
};

TEST_F(BoardTest, TabsSwitchPages) {
  int below = 0;
  lay(*scene, {{button(0, "btn_common_green_m.png", "btn_text_confirm.png", [&](Object*) { ++below; }), at(440, 30)}});
  const Ref<Board> board = show(false);
  EXPECT_EQ(Board::said(), "tab1 shown ");
  tap({440, 30});
  tap({231, 145});
  EXPECT_EQ(Board::said(), "page1 ");
  EXPECT_EQ(below, 0) << "under the board";
  // The sum is 134: the hidden tab takes no room, so the first visible tab has its middle at 66,
  // and the middle of the next one lies 26 + 2 + 40 further right.
  const float second = 66 + 26 + 2 + (70 + 10) / 2;  // the long title needs a wider tab
  tap({second, 288});
  EXPECT_EQ(Board::said(), "tab2 ");
  tap({231, 145});
  // tabWillBeClicked now refuses, so the tap on the other tab changes nothing and the next tap
  // still reaches page 2. That is why page2 is logged twice and no tab in between.
  Board::open = false;
  tap({66, 288});
  Board::open = true;
  tap({231, 145});
  EXPECT_EQ(Board::said(), "page2 page2 ");
  board->setEnabled(false);
  tap({66, 288});
  tap({231, 145});
  tap({467, 305});
  EXPECT_EQ(Board::said(), "") << "its pages rest with it";
  board->setEnabled(true);
  tap({467, 305});
  EXPECT_EQ(Board::said(), "closed ");
  EXPECT_FALSE(board->getParent());
}

TEST_F(BoardTest, SendsItsRequestWhenItOpensAndShowsTheReply) {
  show(true);
  EXPECT_EQ(Board::said(), "tab1 ");
  EXPECT_TRUE(isWaiting());
  // This is the spot of the close button. The tap must get lost while the board waits, and the
  // same tap closes the board once the reply is there.
  tap({467, 305});
  events().post(QZ_EVENT_GO_ON);
  events().post(QZ_EVENT_GO_ON);
  EXPECT_EQ(Board::said(), "shown ") << "once, and no touch got through meanwhile";
  EXPECT_FALSE(isWaiting());
  tap({467, 305});
  EXPECT_EQ(Board::said(), "closed ");

  show(true);
  events().post(QZ_EVENT_GO_ON, error());
  EXPECT_EQ(Board::said(), "tab1 failed ");
  play(.5f);
  EXPECT_NE(log.find("tip: 网络连接出错"), log.npos);

  show(true, false);
  EXPECT_FALSE(isWaiting()) << "the player may go on";
  events().post(QZ_EVENT_GO_ON);
  EXPECT_EQ(Board::said(), "tab1 shown ");
}

// --- Waiting for replies

struct AskTest : BoardTest {
  /// Creates a board that sends this request, and records the result.
  Ref<Node> askFor(std::function<Sent()> request, IfNothingSent otherwise = IfNothingSent::stayQuiet) {
    Node* board = Node::create();
    scene->addChild(board);
    frame();
    ask(
        *board, request, [this](const QZError* error) { heard += error ? '-' : '+'; }, otherwise);
    return board;
  }
  std::string said() { return std::exchange(heard, {}); }
  std::string heard;
};

TEST_F(AskTest, EachReplyIsHandledOnce) {
  // Each row is one way a request can go. atOnce is what the callback has heard when ask()
  // returns, afterwards what it hears when the event is then posted twice; a single sign there
  // means that the second post was ignored. '+' stands for success and '-' for an error.
  struct {
    const char* what;
    std::function<Sent()> request;
    IfNothingSent otherwise;
    const char *atOnce, *afterwards;
  } const kCases[] = {
      {"sent", [] { return true; }, IfNothingSent::stayQuiet, "", "+"},
      {"nothing sent", [] { return false; }, IfNothingSent::stayQuiet, "", ""},
      {"known already", [] { return false; }, IfNothingSent::callNow, "+", ""},
      {"answered in the call", [] { return events().post(QZ_EVENT_GO_ON, error()), true; }, IfNothingSent::callNow, "-",
       ""},
      {"the manager waits itself", [] { return game().startWaitingUntilEventCome(QZ_EVENT_GO_ON), true; },
       IfNothingSent::stayQuiet, "", "+"},
  };
  for (const auto& row : kCases) {
    SCOPED_TRACE(row.what);
    const size_t before = scene->getChildren().size();
    const Ref<Node> board = askFor(row.request, row.otherwise);
    const bool waits = *row.afterwards != 0;
    EXPECT_EQ(said(), row.atOnce);
    EXPECT_EQ(isWaiting(), waits);
    // One child is the board and one the indicator, if it still waits. In the last row the manager
    // puts up an indicator of its own, and ask() must not add a second.
    EXPECT_EQ(scene->getChildren().size(), before + 1 + waits) << "one indicator";
    events().post(QZ_EVENT_GO_ON);
    events().post(QZ_EVENT_GO_ON);
    EXPECT_EQ(said(), row.afterwards);
    EXPECT_TRUE(director().touches().isEnabled());
    EXPECT_TRUE(board->getChildren().empty());
  }
}

TEST_F(AskTest, AClosedBoardGetsNoReply) {
  const auto sent = [] { return true; };
  askFor(sent)->removeFromParent();
  EXPECT_TRUE(isWaiting()) << "its manager is still at it";
  events().post(QZ_EVENT_GO_ON);
  EXPECT_EQ(said(), "");
  EXPECT_FALSE(isWaiting());

  askFor(sent);
  scene->getChildren().back()->removeFromParent();  // the waiting indicator, removed without an event
  // The indicator holds the lock on touches, but not the callback: removing it frees the screen,
  // and the reply is still delivered below.
  EXPECT_TRUE(director().touches().isEnabled());
  events().post(QZ_EVENT_GO_ON);
  EXPECT_EQ(said(), "+");
}

TEST_F(AskTest, NothingIsCalledDuringAKickOut) {
  askFor([] { return true; });
  auto* thrownOut = error();
  thrownOut->setActionErrorCode(1010);
  // The kick-out ends the waiting without a reply, so the callback hears neither success nor
  // failure and the indicator is gone.
  game().kickOutByError(thrownOut);
  EXPECT_EQ(said(), "");
  EXPECT_FALSE(isWaiting());
}

TEST_F(AskTest, TheCallbackMaySendTheNextRequest) {
  const Ref<Node> board = Node::create();
  scene->addChild(board);
  frame();
  ask(
      *board, [] { return true; },
      [&](const QZError*) {
        heard += '1';
        ask(
            *board, [] { return true; }, [&](const QZError*) { heard += '2'; });
      });
  // With two indicators for one event, a single post could reach the request that the callback has
  // just sent. The test expects "1" alone after the first post and "2" only after the next.
  game().startWaitingUntilEventCome(QZ_EVENT_GO_ON);  // another indicator for the same event
  events().post(QZ_EVENT_GO_ON);
  EXPECT_EQ(said(), "1");
  EXPECT_TRUE(isWaiting());
  events().post(QZ_EVENT_GO_ON);
  EXPECT_EQ(said(), "2");
  EXPECT_TRUE(director().touches().isEnabled());
}

TEST_F(AskTest, ALostReplyDoesntLockTheScreen) {
  askFor([] { return true; });
  // The time limit lies between the two checks: after 29 seconds the board still waits, and after
  // 32 the callback has been given an error.
  play(29);
  EXPECT_TRUE(isWaiting());
  play(3);
  EXPECT_EQ(said(), "-");
  EXPECT_TRUE(director().touches().isEnabled());
}

TEST_F(AskTest, OtherIndicatorsEndWithTheirOwnEvents) {
  scene->addChild(QZWaitingLayer::create("UPLOADED"));
  scene->addChild(QZWaitingLayer::create(QZ_EVENT_GO_ON));
  frame();
  int stopped = 0;
  const Ref<Node> observer = Node::create();
  // The sum tells how the notice came: 10 means once and with an object, 1 would mean once and
  // without one, and 20 would mean twice.
  events().observe(observer, "UPLOADED_STOPPED", [&](Object* with) { stopped += with ? 10 : 1; });
  events().post(QZ_EVENT_GO_ON);
  EXPECT_FALSE(director().touches().isEnabled()) << "one is still there";
  EXPECT_EQ(stopped, 0);
  events().post("UPLOADED", error());
  EXPECT_TRUE(director().touches().isEnabled());
  EXPECT_EQ(stopped, 10);
}

}  // namespace
