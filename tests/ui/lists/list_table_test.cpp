/*
 * Drives the table lists and their scroll bar with a simulated finger and checks offsets, reports
 * and the cells in use. A data source supplies rows, the list turns drags into offsets, and a
 * Board passes the list's percentage on to the bar, while a drag on the bar moves the list in
 * turn. At the top of a list the vertical offset is the view's height less the content's, such as
 * 200 - 1000 = -800 for 20 rows of 50 points, and it grows to 0 at the end. After a data source
 * changes, reset() has to be called before the list is judged again.
 */
#include "Classes/ui/lists/list_table.h"

#include "Classes/ui/lists/detachable_list_table.h"
#include "Classes/ui/lists/mutable_cell_list_table.h"
#include "tests/ui/lists/stage.h"

using namespace ui;

namespace {

/// Connects a list and its scroll bar, like RecordTable.
struct Board : QZTableScrolledDelegate {
  void tableScrolled(float percent) override {
    seen = percent;
    // The bar is made after the list, which its create() takes, so the list may scroll while there
    // is no bar yet.
    if (bar) bar->setScrollBarBlockPosInPercent(percent);
  }
  Ref<QZScrollBar> bar;
  // Stays at -1 until the list reports a position, which a list too short to scroll need not do.
  float seen = -1;
};

/// Places a list of 200 × 200 points at (100, 60).
template <class List>
List* put(Node* stage, List* list) {
  lay(*stage, {{list, at(100, 60)}});
  ListsTest::frames(1);
  return list;
}

TEST_F(ListsTest, AThousandRowsNeedOnlyTheVisibleCells) {
  Numbers numbers(1000);
  Board board;
  auto* list = put(scene, QZListTable::create(&numbers, {200, 200}));
  list->setScrolledDelegate(&board);
  // The 5 points by which the list moves once its bar is hidden: 100 becomes 105 at the end of
  // this test.
  list->setOffsetWithScrollBar({5, 0});
  board.bar = QZScrollBar::create({13, 200}, "scroll_bar_bg.png", "scroll_bar_block.png", list);
  lay(*scene, {{board.bar, at(310, 160)}});
  int most = 0;
  for (int flick = 0; flick < 4; ++flick) {
    drag({150, 80}, {0, 30}, 5);
    drop();
    for (int i = 0; i < 20; ++i) {
      frames(1);
      most = std::max(most, NumberCell::alive);
    }
  }
  // Rows of 50 points fill the 200 points with four cells, or five when the outer two are cut. The
  // limit leaves one to spare, and alive also counts cells that wait for reuse.
  EXPECT_LE(most, 6);
  EXPECT_GT(board.seen, 0);
  EXPECT_FLOAT_EQ(board.seen, list->getCurrentOffsetInPercent());
  EXPECT_EQ(list->getCurrentPageIndex(), list->getUsedCells().back()->getIndex() + 1);

  drag(middleOf(board.bar->getChildren().back()), {0, -500}, 1);  // pulls the bar to the end of the list
  EXPECT_EQ(list->getUsedCells().back()->getIndex(), 999);
  drop();
  // Gives the list time to drift or bounce after the release; it must do neither.
  frames(15);
  EXPECT_EQ(list->getUsedCells().back()->getIndex(), 999);
  EXPECT_TRUE(list->getIsNoticDelegate());

  // Three rows take 150 of the 200 points, so nothing is left to scroll and the bar has to hide.
  numbers.count = 3;
  list->reset();
  EXPECT_EQ(list->getPositionX(), 100);
  // Called twice to show that the shift isn't added again, which would give 110.
  for ([[maybe_unused]] int i : {1, 2}) board.bar->setBlockSizeByScrollLength();
  EXPECT_FALSE(board.bar->isVisible());
  EXPECT_EQ(list->getPositionX(), 105) << "it takes the hidden bar's room, and once";
}

TEST_F(ListsTest, ATouchOnACellsButtonTapsOrScrolls) {
  Numbers numbers(20);
  auto* list = put(scene, QZListTable::create(&numbers, {200, 200}));
  list->setCellDelegate(&numbers);
  const auto button = [&](int row) { return static_cast<NumberCell*>(list->cellAtIndex(row))->button->getCore(); };
  tap(button(1));
  EXPECT_EQ(numbers.said(), "1:7 ");
  // Three steps of 10 points make a scroll out of a touch that began on the button, so no tap is
  // reported.
  drag(middleOf(button(1)), {0, 10}, 3);
  drop();
  EXPECT_EQ(numbers.said(), "");
  EXPECT_GT(list->getContentOffset().y, 200 - 1000) << "it has scrolled";

  // The list's upper edge is at y = 60 + 200 = 260 and row 0 now reaches from 235 to 285. The
  // touch at 245 is on the visible half of the button, the one at 265 above the edge.
  list->setContentOffset({0, 200 - 1000 + 25});  // half of row 0 is hidden
  press({260, 245});
  release({260, 245});
  EXPECT_EQ(numbers.said(), "0:7 ");
  tap({260, 265});
  EXPECT_EQ(numbers.said(), "") << "no finger reaches what can't be seen";

  list->setEnabled(false);
  tap(button(1));
  drag(middleOf(button(1)), {0, 10}, 3);
  EXPECT_EQ(list->getContentOffset().y, 200 - 1000 + 25);
  EXPECT_EQ(numbers.said(), "");
  drop();
  list->setEnabled(true);

  list->setIgnoreCellTouchWhileScrolling(true);
  // A drag of 3 × 5 = 15 points still lets the cell report, while 3 × 6 = 18 points count as
  // scrolling.
  for (float step : {5.f, 6.f}) {
    drag({150, 100}, {0, step}, 3);
    // Calls the list's handler directly, so the result doesn't depend on what lies under the
    // finger.
    list->onTouchByCellElement(static_cast<QZListTableCell*>(list->cellAtIndex(3)), 1);
    drop();
    EXPECT_EQ(numbers.said(), step > 5 ? "" : "3:1 ") << step;
  }
}

TEST_F(ListsTest, ScrollsToAPageButNotBeyondTheEnd) {
  const struct {
    int count, index;
    float offset, percent;
  } kCases[] = {{10, 3, -150, .5f}, {10, 9, 0, 1}, {10, 10, -300, 0}, {4, 2, 0, 0}, {2, 1, 100, 0}};
  for (const auto& row : kCases) {
    Numbers numbers(row.count);
    Board board;
    auto* list = QZListTable::create(&numbers, {200, 200});
    list->setScrolledDelegate(&board);
    list->setCurrentPageIndex(row.index, 0);
    EXPECT_EQ(list->getContentOffset().y, row.offset) << row.index;
    EXPECT_EQ(std::max(board.seen, 0.f), row.percent) << row.index;
    list->setCurrentOffsetByPercent(1);
    EXPECT_EQ(list->getContentOffset().y, std::max(0.f, 200 - 50.f * row.count));
  }
}

TEST_F(ListsTest, TheBarShowsTheVisibleShare) {
  struct List : QZScrollBarDelegate {
    void scrollingByScrollBar(float percent) override { at = percent; }
    void scrollDoneByScrollBar() override { ++done; }
    float scrollablePercentage() override { return outside; }
    void scrollBarVisibleChanged(bool visible) override { shown = visible; }
    float outside = 0, at = -1;
    int done = 0;
    bool shown = true;
  } list;
  // The block takes the visible share of 200 points: .25 outside leaves 150. At .99 the share
  // would be 2 points, so the least length of 25 applies, and at 0 the bar hides.
  const struct {
    float outside, length;
    bool shown;
  } kCases[] = {{.5f, 100, true}, {.99f, 25, true}, {0, 200, false}, {.25f, 150, true}};
  auto* bar = QZScrollBar::create({13, 200}, "scroll_bar_bg.png", "scroll_bar_block.png", &list);
  lay(*scene, {{bar, at(300, 160)}});
  const Node* block = bar->getChildren().back();
  for (const auto& row : kCases) {
    list.outside = row.outside;
    bar->setBlockSizeByScrollLength();
    EXPECT_FLOAT_EQ(block->getContentSize().height, row.length);
    EXPECT_EQ(list.shown, row.shown);
    EXPECT_EQ(bar->isVisible(), row.shown);
  }
  // The block is 150 long after the last case, which leaves 50 points to move in. Its highest
  // place is half of that, 25, and a negative percentage goes no further.
  for (float percent : {-.5f, 0.f}) {
    bar->setScrollBarBlockPosInPercent(percent);
    EXPECT_EQ(block->getPositionY(), 25);
  }
  drag({310, 150}, {0, -10}, 1);  // in the margin around the bar
  // 10 of the 50 free points are .2.
  EXPECT_FLOAT_EQ(list.at, .2f);
  drag({0, -500}, 1);
  EXPECT_EQ(list.at, 1);
  bar->setEnabled(false);
  EXPECT_EQ(list.done, 1) << "whoever ends the drag";
  drop();
  EXPECT_EQ(list.done, 1);
}

TEST_F(ListsTest, SmallCellsShareARow) {
  struct Grid : Numbers {
    using Numbers::Numbers;
    // Side by side, the index is that of a row: row 0 is 300 wide and holds three cells, as 3 × 90
    // + 2 × 10 = 280, and the later rows hold one.
    Size tableCellSizeForIndex(TableView*, int index) override { return index == 0 ? Size{300, 90} : Size{90, 90}; }
  } numbers(6, {90, 90});
  auto* list = QZDetachableListTable::create({200, 400});
  list->setDataSource(&numbers);
  list->setSpacing(10);
  list->setCellContentSize({90, 90});
  // Gives the x and the row of each used cell. The row counts from 1, because y is the cell's
  // lower edge, and the division drops the spacing: 190 / 90 is 2.
  const auto places = [&] {
    std::string all;
    for (const auto& cell : list->getUsedCells())
      all += std::to_string(int(cell->getPositionX())) + ',' +
             std::to_string(int(list->getContentSize().height - cell->getPositionY()) / 90) + ' ';
    return all;
  };
  list->reset();
  EXPECT_EQ(places(), "0,1 0,2 0,3 0,4 0,5 ") << "one a row, and the sixth is out of view";
  list->setFillRule(QZDetachableListTable::FILL_RULE_SIDE_BY_SIDE);
  list->reset();
  EXPECT_EQ(places(), "0,1 100,1 200,1 0,2 0,3 0,4 ");
  numbers.count = 2;
  list->reset();
  EXPECT_EQ(places(), "0,1 100,1 ") << "fewer than there is room for";
}

TEST_F(ListsTest, RowsOfDifferentHeightsScrollToTheTop) {
  struct Texts : QZMutableCellTableViewDataSource {
    int numberOfCellsInTableView(TableView*) override { return 10; }
    Size cellSizeForTable(TableView*, int index) override { return {200, index == 2 ? 130.f : 40.f}; }
    TableViewCell* tableCellAtIndex(TableView* table, int) override { return table->reuseOrCreate<QZListTableCell>(); }
  } texts;
  auto* list = put(scene, QZMutableCellListTable::create(&texts, {200, 200}));
  // The content is 9 × 40 + 130 = 490 high. Row 3 begins at 40 + 40 + 130 = 210; row 9 begins at
  // 450, but the list can't go beyond 490 - 200 = 290. Each target differs from the one before, or
  // "on its way" would fail.
  for (auto [index, offset] : {std::pair{3, 210.f}, {2, 80.f}, {9, 290.f}, {0, 0.f}}) {
    list->offsetToIndex(index, .2f);
    // .2 seconds are six frames of 1/30, so three are half of the way and eight are past the end.
    frames(3);
    EXPECT_NE(list->getContentOffset().y, 200 - 490 + offset) << "on its way";
    frames(5);
    EXPECT_EQ(list->getContentOffset().y, 200 - 490 + offset) << index;
  }
}

}  // namespace
