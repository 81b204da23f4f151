// PICTURES=/tmp ./test Alchemy  shows it to you.
#include "Classes/app/global_manager.h"
#include "Classes/boards/alchemy/alchemy_board.h"
#include "Classes/boards/items/choose_item.h"
#include "Classes/items/gear/bonuses.h"
#include "tests/boards/stage.h"

namespace {

struct AlchemyTest : BoardsTest {
  ~AlchemyTest() override {
    board = nullptr;
    scene->removeAllChildren();
  }
  void open() {
    board = QZAlchemyBoardLayer::create();
    board->show(ALCHEMY_DECOMPOSE);
    scene->addChild(board);
    play(1);
  }
  template <class T>
  T* opened() const {
    return dynamic_cast<T*>(board->getChildren().back().get());
  }
  /// The first thing in the list.
  void chooseFirst() {
    tap({165, 160});  // the slot
    play(1);
    if (!opened<QZItemsWindow>()) return;
    tap({165, 235});
    play(.2f);
    tap(buttonIn(opened<QZItemInfoLayer>(), 11));
    play(1);
  }
  void decompose() {
    tap(buttonIn(board->getPage(ALCHEMY_DECOMPOSE), 0));
    play(3);  // until he can go on
  }
  static Gear* coat(int level, int degree) {
    auto* coat = static_cast<Gear*>(get(511104));
    _enhance_impl(coat, level);
    raiseDegreeWithoutAnyConditionAndConsume(coat, degree);
    return coat;
  }
  Ref<QZAlchemyBoardLayer> board;
};

TEST_F(AlchemyTest, NothingToTakeApart) {
  get(511101);  // too plain
  open();
  chooseFirst();
  EXPECT_EQ(told(), "目前没有可分解的装备.  ");
  play(2);
  decompose();
  EXPECT_EQ(told(), "请选择装备  ");
}

TEST_F(AlchemyTest, ShowsWhatWouldComeOut) {
  coat(6, 2);
  bag().setSpirit(5000);
  open();
  chooseFirst();
}

TEST_F(AlchemyTest, TakesAPieceApart) {
  Gear* piece = coat(6, 2);
  bag().setSpirit(1999);
  open();
  chooseFirst();
  decompose();
  EXPECT_EQ(told(), "灵魂不足 ");
  EXPECT_TRUE(bag().containsItem(piece));

  bag().setSpirit(2500);
  decompose();
  EXPECT_EQ(told(), "分解获得120仙气  ");
  EXPECT_FALSE(bag().containsItem(piece));
  EXPECT_EQ(bag().getAura(), 120);
  EXPECT_EQ(bag().getSpirit(), 500);
  decompose();
  EXPECT_EQ(told(), "请选择装备  ") << "only once";
}

}  // namespace
