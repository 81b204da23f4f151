/*
 * Plays the loading, update and notice scenes on a test stage and checks what a player would see
 * or cause. Scenes are created, added to the stage and given time, because drawing and animations
 * only advance while frames are played. Results are then read from pixels, from child nodes, or
 * from delegates and events.
 */
#include "Classes/account/call_board.h"
#include "Classes/account/scenes/update_scene.h"
#include "Classes/app/scenes/world_transition_loading_scene.h"
#include "Classes/lib/game_events.h"
#include "engine/controls/menu.h"
#include "tests/ui/stage.h"

namespace {

// To save pictures of these scenes: PICTURES=/tmp ./test AccountScenesTest
struct AccountScenesTest : UiTest {};

struct Place : QZLoadingTarget {
  void startLoading() override { ++starts; }
  int starts = 0;
};

TEST_F(AccountScenesTest, BackgroundChangesItsColourBetweenWorlds) {
  auto* way = QZWorldTransitionLoadingScene::create();
  Place place;
  way->tintFromTo({255, 0, 0}, {0, 128, 128});
  way->setLoadingTarget(&place);
  scene->addChild(way);
  frame();
  EXPECT_EQ(place.starts, 1);
  // Compares red with green at sample points all over the screen. Pure red adds 255 for each point
  // and the second colour -128, so the sign tells which of the two prevails.
  const auto redness = [&] {
    int sum = 0;
    for (int x = 5; x < 480; x += 10)
      for (int y = 5; y < 320; y += 10) sum += pixel(x, y).r - pixel(x, y).g;
    return sum;
  };
  EXPECT_GT(redness(), 0);
  way->updateProgressValue(42);
  play(2.5f);
  EXPECT_LT(redness(), 0);
}

TEST_F(AccountScenesTest, ButtonWithTheSameTextIsReplaced) {
  auto* update = QZUpdateScene::create();
  int taps = 0;
  // Counts the entries of the first menu in the scene, or 0 while there is none.
  const auto buttons = [&] {
    for (const auto& one : update->getChildren())
      if (dynamic_cast<Menu*>(one.get())) return one->getChildren().size();
    return size_t{0};
  };
  for (int i = 0; i < 3; ++i) update->showExtraFuctionButton("暂不更新", [&] { ++taps; });
  EXPECT_EQ(buttons(), 1u);
  update->showExtraFuctionButton("安装新版", [] {});
  EXPECT_EQ(buttons(), 2u);
}

TEST_F(AccountScenesTest, CallBoardBeginsAtItsFirstLine) {
  auto* board = QZCallBoard::create();
  scene->addChild(board);
  std::string words;
  for (int i = 1; i <= 30; ++i) words += std::to_string(i) + ". 每天晚上八点，妖王出没，诸位仙友切莫错过。\n";
  board->updateAnnouncement(words);
  play(1);
  const auto ink = [&](int top, int bottom) {  // dark pixels between two heights of the paper
    int dark = 0;
    for (int y = bottom; y < top; ++y)
      for (int x = 75; x < 405; ++x) dark += pixel(x, y).r < 120;
    return dark;
  };
  // Heights grow upwards. Thirty lines don't fit on the paper, so dark pixels at its top show that
  // the text isn't scrolled away from its beginning.
  EXPECT_GT(ink(243, 228), 0);
  EXPECT_EQ(ink(252, 249), 0) << "nothing above the paper";
}

TEST_F(AccountScenesTest, CallBoardPostsAnEventWhenItCloses) {
  // The override would hide the base class's other overloads of the same name, so the
  // using-declaration brings them back.
  struct : QZWndLayerDelegate {
    using QZWndLayerDelegate::onComponentTouchedByTag;
    void onComponentTouchedByTag(Layer*, int tag) override { closed += tag == 0; }
    int closed = 0;
  } town;
  const Ref<Object> listener = box(0);
  int exits = 0;
  observe(listener, QZ_EVENT_UI_CALL_BOARD_EXIT, [&](Object*) { ++exits; });

  auto* board = QZCallBoard::create();
  board->setWndDelegate(&town);
  scene->addChild(board);
  play(1);
  tap(buttonIn(board, 0));
  play(.5f);
  EXPECT_TRUE(scene->getChildren().empty());
  EXPECT_EQ(town.closed, 1);
  EXPECT_EQ(exits, 1);
}

}  // namespace
