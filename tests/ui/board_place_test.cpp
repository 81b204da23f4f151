/*
 * Checks that a BoardPlace has one board open at a time, and that a lesson opens the board its
 * step belongs to and sends out the point to aim at. A Board object makes its kind known to the
 * place for as long as it lives, so each test declares its own before opening anything. PlainBoard
 * counts its instances, which tells a kept board from a new one.
 */
#include "Classes/ui/boards/board_place.h"

#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/guide/guide_layer.h"
#include "Classes/ui/guide/lesson_step.h"
#include "tests/ui/stage.h"

namespace {

struct PlainBoard : Layer, QZBoardProtocol {
  static PlainBoard* create() { return make<PlainBoard>(); }
  PlainBoard() { ++made; }
  void closeClicked(Object*) override { removeFromParent(); }
  static inline int made = 0;
};

TEST(BoardPlaceTest, OnlyOneBoardIsOpen) {
  const Board bag({.kind = BOARD_BAG, .create = PlainBoard::create, .replaces = true}),
      skills({.kind = BOARD_SKILLS, .create = PlainBoard::create, .replaces = true});
  const Ref<Node> scene = Node::create();
  BoardPlace place;
  // Three openings succeed below, bag, skills and bag again, yet only two boards are made, because
  // the bag is kept when the skills replace it.
  place.keep(BOARD_BAG);
  EXPECT_FALSE(place.open(*scene, static_cast<BOARD_ENUM>(999))) << "nobody has made it";
  Node* shown = nullptr;
  EXPECT_TRUE(place.open(*scene, BOARD_BAG, [&](Node* board) {
    shown = board;
    EXPECT_FALSE(board->getParent()) << "it is told before it shows";
  }));
  const Ref<Node> board(place.getBoard());
  EXPECT_EQ(board, shown);
  EXPECT_FALSE(place.open(*scene, BOARD_BAG)) << "it is open already";

  ui::showOver(*board, Node::create());
  EXPECT_EQ(board->getChildren().size(), 1u);
  EXPECT_TRUE(place.open(*scene, BOARD_SKILLS));
  EXPECT_FALSE(board->getParent());
  EXPECT_FALSE(place.hasClosed()) << "another one is open";
  dynamic_cast<PlainBoard*>(place.getBoard())->close();
  // The answer is given once for each closing: the first call uses it up, and the second gets
  // false.
  EXPECT_TRUE(place.hasClosed());
  EXPECT_FALSE(place.hasClosed());

  EXPECT_TRUE(place.open(*scene, BOARD_BAG));
  EXPECT_EQ(place.getBoard(), board) << "it was kept";
  EXPECT_EQ(PlainBoard::made, 2);
  EXPECT_TRUE(board->getChildren().empty())
      << "windows of the last visit are gone, such as a purchase with the old points";
}

TEST(BoardPlaceTest, ALessonOpensTheBoardOfItsStep) {
  const Board bag({.kind = BOARD_BAG, .create = PlainBoard::create, .replaces = true});
  static const Rect target{10, 20, 30, 40};
  // The target is empty until the board has a parent, so an aimed point of 10, 20 proves that the
  // board was on the scene before its step was asked for the target.
  const LessonStep item(900202, BOARD_BAG, [](Node& board) { return board.getParent() ? target : Rect(); });
  const Ref<Node> scene = Node::create(), guide = Node::create();
  Point aimed;
  observe(guide, GUIDE_SEQUENCE_EVENT_NEXT_TARGET_POS, [&](Box<Point>* at) { aimed = at->value; });
  BoardPlace place;
  EXPECT_FALSE(aimLesson(1, place, *scene));
  EXPECT_FALSE(place.getBoard());
  EXPECT_TRUE(aimLesson(900202, place, *scene));
  EXPECT_EQ(aimed, target.origin);
}

}  // namespace
