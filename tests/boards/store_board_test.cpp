// PICTURES=/tmp ./test storeboard  saves pictures.
#include "Classes/boards/stores/store_board.h"

#include "Classes/boards/stores/buy_window.h"
#include "Classes/features/stores/shops.h"
#include "Classes/ui/guide/guide_layer.h"
#include "Classes/ui/guide/lesson_step.h"
#include "Classes/ui/shields/waiting_layer.h"
#include "tests/boards/stage.h"

namespace {

struct StoreBoardTest : BoardsTest {
  BuyWindow* window() const { return find<BuyWindow>(*scene); }
};

/// During the tutorial the displayed points aren't real: nothing is paid, no purchase is requested, and the player gets
/// the item once.
TEST_F(StoreBoardTest, TutorialGivesTheFirstPurchaseForFreeOnce) {
  // The real balance is 7, while the lesson shows 205. Because the numbers differ, the test can
  // tell displayed points from owned ones.
  player().setPoints(7);
  BoardPlace boards;
  boards.keep(BOARD_STORE);
  const auto aim = [&](unsigned step) { EXPECT_TRUE(aimLesson(step, boards, *scene)), play(1); };
  aim(StoreLesson::kPoints);
  const Ref<QZStoreBoardLayer> board = dynamic_cast<QZStoreBoardLayer*>(boards.getBoard());
  ASSERT_TRUE(board);
  // The board may still be waiting for the go-on event. At most 100 steps of 0.1 are played, so a
  // wait without end can't hang the test.
  for (int tries = 0; QZWaitingLayer::isWaitingFor(QZ_EVENT_GO_ON) && tries < 100; ++tries) play(.1f);
  EXPECT_EQ(board->getCurrentTabIndex(), 5);
  aim(StoreLesson::kMorePoints);
  EXPECT_NE(read(*board).find("205"), std::string::npos);
  aim(StoreLesson::kBuy);
  tap(board->getLessonPage().getBuyButton());
  play(1);
  ASSERT_TRUE(window());
  tap(window()->getConfirmButton());
  play(3);
  // After the confirmed purchase the same button must open no window. Together with the purse
  // being counted once below, this shows that the gift can't be taken twice.
  tap(board->getLessonPage().getBuyButton());
  play(1);
  EXPECT_FALSE(window());
  EXPECT_EQ(bag().anyItemByDataID(StoreLesson::kPurse)->getAmount(), 1u);
  EXPECT_EQ(player().getPoints(), 7);
  EXPECT_EQ(read(*board).find("205"), std::string::npos);
  EXPECT_TRUE(server.receivedRequests("buygoods").empty());
  EXPECT_TRUE(player().isGuideSequenceComplete(StoreLesson::kSequence));

  // `board` is a `Ref`, so the board outlives its removal and can enter the scene a second time.
  board->removeFromParent();
  scene->addChild(board);
  play(1);
  EXPECT_EQ(board->getCurrentTabIndex(), 0) << "the lesson is over";
}

}  // namespace
