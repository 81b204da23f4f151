/*
 * Checks which cells a table creates, places, reuses and reports as tapped while its list scrolls,
 * changes or reloads. `Texts` is data source and delegate at once: the table asks it for sizes and
 * cells, and hands tapped cells back to it. `seen` turns the cells in use into a string such as "0
 * 1 2 3", from the top or from the left. Tests change the texts first and tell the table
 * afterwards, so that the source already matches when the table asks.
 */
#include "engine/lists/table_view.h"

#include <map>
#include <set>

#include "tests/engine/lists/stage.h"

namespace engine {
namespace {

using Direction = ScrollView::Direction;

// Counts its living instances and can run a hook when it leaves the stage, so that tests can limit
// the number of cells and disturb the table in the middle of its work.
struct Row : TableViewCell {
  static Row* create() { return make<Row>(); }
  Row() { ++alive; }
  ~Row() override { --alive; }
  void onExit() override {
    TableViewCell::onExit();
    // The hook is moved out of the member before it runs. It may reload the table, and if that
    // makes this cell leave again, it isn't called a second time.
    if (auto then = std::exchange(left, nullptr)) then();
  }
  std::string text;
  std::function<void()> left;
  // Shared by the whole program and including headings, so rows that outlive one test would count
  // in the next.
  static inline int alive = 0;
};
// Differs from a row only in its class, which is what `reuseOrCreate` is asked for.
struct Heading : Row {
  static Heading* create() { return make<Heading>(); }
};

/// Shows texts. Those that begin with # are headings of half the height.
struct Texts : TableViewDataSource, TableViewDelegate {
  explicit Texts(int count) {
    for (int i = 0; i < count; ++i) texts.push_back(std::to_string(i));
  }
  int numberOfCellsInTableView(TableView*) override { return static_cast<int>(texts.size()); }
  Size cellSizeForTable(TableView*) override { return {50, 50}; }
  // "#4" gives a height of 25 points and "5" one of 50. `at` throws for an index outside the list,
  // so a request for a row that no longer exists can't pass unnoticed.
  Size tableCellSizeForIndex(TableView* table, int index) override {
    return cellSizeForTable(table) * (texts.at(index)[0] == '#' ? .5f : 1);
  }
  TableViewCell* tableCellAtIndex(TableView* table, int index) override {
    ++asked;
    // Runs before the text is looked up, since the hook may shorten `texts` and a reference taken
    // earlier could dangle. It is emptied first, because a reload inside the hook asks for cells
    // again.
    if (auto ask = std::exchange(whenAsked, nullptr)) ask();
    const std::string& text = texts.at(index);
    Row* row = text[0] == '#' ? table->reuseOrCreate<Heading>() : table->reuseOrCreate<Row>();
    row->text = text;
    return row;
  }
  void tableCellTouched(TableView* table, TableViewCell* cell) override {
    tapped += static_cast<Row*>(cell)->text + ' ';
    // Comes last, since the hook may reload or remove the table that is calling.
    if (then) then(table);
  }

  std::vector<std::string> texts;
  std::string tapped;
  std::function<void(TableView*)> then;
  std::function<void()> whenAsked;
  int asked = 0;
};

struct TableViewTest : StageTest {
  // The table is 200 points wide and high, so four rows of 50 points fill it exactly.
  TableView* add(Texts& texts, Direction direction = Direction::vertical) {
    auto* table = make<TableView>(Size{200, 200});
    table->setDirection(direction);
    table->setDataSource(&texts);
    table->setDelegate(&texts);
    table->reloadData();
    scene->addChild(table);
    return table;
  }
  /// Returns the visible texts in order, from the top or from the left.
  static std::string seen(const TableView& table) {
    std::map<float, std::string> rows;
    const Rect window({}, table.getViewSize());
    for (auto& cell : table.getUsedCells()) {
      // Cells are placed within the container. Adding the offset gives the place in the window.
      const Point place = cell->getPosition() + table.getContentOffset();
      EXPECT_EQ(cell->getParent(), table.getContainer());
      const bool across = table.getDirection() == Direction::horizontal;
      // Since y grows upwards, its negative sorts the top first: a row at 150 gets the key -150
      // and comes before the one at 100. Cells with the same key are joined without a space, which
      // is how a row of a grid reads as "012".
      rows[across ? place.x : -place.y] += static_cast<Row&>(*cell).text;
    }
    std::string all;
    for (auto& [place, text] : rows) all += (all.empty() ? "" : " ") + text;
    return all;
  }
};

TEST_F(TableViewTest, OnlyVisibleCellsExist) {
  Texts texts(1000);
  TableView* table = add(texts);
  EXPECT_EQ(seen(*table), "0 1 2 3");
  // The content is 1000 * 50 = 50000 points high. Its lower edge has to lie 49800 below that of
  // the window for row 0 to be at the top.
  EXPECT_EQ(table->getContentOffset(), (Point{0, 200 - 50000}));
  std::set<std::string> all;
  // Steps of 30 are shorter than a row, so no row can be jumped over. After 1660 steps the loop
  // ends exactly at 0, the end of the list.
  for (float y = 200 - 50000; y <= 0; y += 30) {
    table->setContentOffset({0, y});
    for (auto& cell : table->getUsedCells()) all.insert(static_cast<Row&>(*cell).text);
    // A window of 200 points touches five rows of 50 at most. The limit leaves room for one more.
    ASSERT_LE(Row::alive, 6);
  }
  EXPECT_EQ(all.size(), 1000u);
  // Half of row 999 is cut off at the bottom and half of row 995 at the top.
  table->setContentOffset({0, -25});
  EXPECT_EQ(seen(*table), "995 996 997 998 999");
  const int asked = texts.asked;
  frames(10);
  table->setContentOffset({0, -30});
  // The same five rows are visible at -25 and at -30, so neither the idle frames nor the short
  // move may ask for a cell.
  EXPECT_EQ(texts.asked, asked);
}

TEST_F(TableViewTest, FillsItsCellsInEachDirection) {
  Texts texts(10);
  TableView* across = add(texts, Direction::horizontal);
  EXPECT_EQ(seen(*across), "0 1 2 3");
  // Shows the content from 120 to 320, which cuts through columns 2 and 6.
  across->setContentOffset({-120, 0});
  EXPECT_EQ(seen(*across), "2 3 4 5 6");

  TableView* upwards = add(texts);
  // Row 0 now lies at the bottom, at offset 0, so the rows read backwards from the top.
  upwards->setVerticalFillOrder(TableView::FillOrder::bottomUp);
  upwards->setContentOffset({0, 0});
  EXPECT_EQ(seen(*upwards), "3 2 1 0");

  texts.texts.resize(2);
  TableView* few = add(texts);
  EXPECT_EQ(seen(*few), "0 1");
  // Two rows are only 100 points high, but they still start at the top: 200 - 50 = 150.
  EXPECT_EQ(few->cellAtIndex(0)->getPosition() + few->getContentOffset(), (Point{0, 150}));
}

TEST_F(TableViewTest, ReusesCellsOfTheSameClass) {
  Texts texts(0);
  // Every fourth text is a heading: "#0", "1", "2", "3", "#4" and so on.
  for (int i = 0; i < 40; ++i) texts.texts.push_back((i % 4 ? "" : "#") + std::to_string(i));
  TableView* table = add(texts);
  for (float y = table->getMinOffset().y; y <= 0; y += 10) {
    table->setContentOffset({0, y});
    for (auto& cell : table->getUsedCells()) {
      auto& row = static_cast<Row&>(*cell);
      // A reused cell still carries its former text unless the source has filled it again, so text
      // and index must agree at each step.
      ASSERT_EQ(row.text, texts.texts[row.getIndex()]);
      ASSERT_EQ(dynamic_cast<Heading*>(&row) != nullptr, row.text[0] == '#');
    }
  }
  // This counts the cells waiting for reuse as well as the visible ones, so the stock of free
  // cells must stay small too.
  EXPECT_LE(Row::alive, 9);
  for (auto& cell : table->getFreeCells()) {
    EXPECT_FALSE(cell->isRunning());
    EXPECT_EQ(cell->getIndex(), TableViewCell::kNoIndex);
  }
}

TEST_F(TableViewTest, ChangingOneCellKeepsTheRowsAbove) {
  Texts texts(10);
  TableView* table = add(texts);
  // Scrolls two rows down from the start, so that rows 0 and 1 are hidden above the window.
  table->setContentOffset({0, table->getMinOffset().y + 100});
  EXPECT_EQ(seen(*table), "2 3 4 5");
  const int asked = texts.asked;
  texts.texts.insert(texts.texts.begin() + 3, "new");
  table->insertCellAtIndex(3);
  EXPECT_EQ(seen(*table), "2 new 3 4");
  // Only the new row may be asked for. Rows 2, 3 and 4 keep their cells, and 5 is pushed out
  // below.
  EXPECT_EQ(texts.asked, asked + 1);
  texts.texts.erase(texts.texts.begin() + 2);
  // Rows 0 and 1 stay where they are above the window, and the rows below the gap move up.
  table->removeCellAtIndex(2);
  EXPECT_EQ(seen(*table), "new 3 4 5");
  texts.texts[3] = "other";
  table->updateCellAtIndex(3);
  EXPECT_EQ(seen(*table), "new other 4 5");
  // Removes the last row each time, from index 9 down to 3, until three rows are left.
  for (int i = 9; i > 2; --i) {
    texts.texts.pop_back();
    table->removeCellAtIndex(i);
  }
  EXPECT_EQ(seen(*table), "0 1 new");
  texts.texts.clear();
  // The source has dropped three texts at once, but only one removal is announced. The table must
  // still end up empty.
  table->removeCellAtIndex(0);
  EXPECT_EQ(seen(*table), "");
}

TEST_F(TableViewTest, ReloadKeepsTheOffsetOrTheStart) {
  Texts texts(10);
  TableView* table = add(texts);
  texts.texts.resize(20, "more");
  table->reloadData();
  // The table was at its start, so it stays there, although the smallest offset moves from -300 to
  // -800.
  EXPECT_EQ(seen(*table), "0 1 2 3");
  table->setContentOffset({0, -100});
  texts.texts.resize(30, "last");
  table->reloadData();
  // Away from the start the offset itself is kept, even if other rows are now at that place.
  EXPECT_EQ(table->getContentOffset(), (Point{0, -100}));
  texts.texts.resize(5);
  table->reloadData();
  // Five rows are 250 points high, which allows offsets from -50 to 0, so -100 is moved to the
  // nearest limit.
  EXPECT_EQ(table->getContentOffset(), (Point{0, -50}));
  texts.texts.clear();
  table->reloadData();
  EXPECT_EQ(seen(*table), "");
  texts.texts.assign(9, "again");
  table->reloadData();
  EXPECT_EQ(table->getContentOffset(), table->getMinOffset());

  table->setViewSize({200, 100});
  // Nine rows are 450 points high, and 100 - 450 = -350 is the start for the lower window.
  EXPECT_EQ(table->getContentOffset(), (Point{0, -350}));
  EXPECT_EQ(table->getUsedCells().size(), 2u);
}

TEST_F(TableViewTest, ReloadWhileMovingKeepsTheContentInItsLimits) {
  // With 100 rows the offset runs from -4800 to 0. The steps of -20 from -4800 and of 15 from 0
  // therefore pull the table beyond a limit, and the reload moves the upper one: to -5800 with 120
  // rows, to -300 with 10.
  struct {
    const char* what;
    float from, step;
    int rows;
    const char* seen;
  } cases[] = {
      {"glides past the new top", -3000, -20, 10, "0 1 2 3"},
      {"springs back to a top that moves up", -4800, -20, 120, "0 1 2 3"},
      {"springs back to a top that moves down", -4800, -20, 10, "0 1 2 3"},
      {"springs back to the bottom", 0, 15, 10, "6 7 8 9"},
  };
  for (auto& [what, from, step, rows, expected] : cases)
    for (const bool held : {true, false}) {
      // Lives for one round only, which is why the table is taken off the stage at the end of the
      // round.
      Texts texts(100);
      TableView* table = add(texts);
      table->setContentOffset({0, from});
      drag({100, 100}, {0, step}, 2);
      if (!held) release();
      frames(2);
      texts.texts.resize(rows, "more");
      frames(1);  // the table hasn't been reloaded yet
      table->reloadData();
      if (held) release();
      frames(60);
      EXPECT_EQ(seen(*table), expected) << what << (held ? ", held" : "");
      EXPECT_EQ(table->getContentOffset().y, from == 0 ? 0 : table->getMinOffset().y) << what;
      table->removeFromParent();
    }
}

TEST_F(TableViewTest, DelegateGetsTheTappedCell) {
  Texts texts(10);
  TableView* table = add(texts);
  // Row 0 takes the points from 150 to 200, so this touches row 1. The small move that follows
  // still counts as a tap.
  press({100, 130});
  EXPECT_TRUE(table->cellAtIndex(1)->isHighlighted());
  move({2, 2});
  release();
  EXPECT_FALSE(table->cellAtIndex(1)->isHighlighted());
  EXPECT_EQ(texts.tapped, "1 ");

  // From here to the next check of `tapped`, none of the touches may be reported.
  texts.tapped.clear();
  press({100, 130});
  move({12, 0});  // moved too far for a tap, though the table didn't scroll
  EXPECT_FALSE(table->cellAtIndex(1)->isHighlighted());
  release();
  press({100, 130}, 0);
  // A second finger spoils the tap of the first, and its own touch isn't reported either.
  press({100, 30}, 1);
  release(0);
  release(1);
  press({100, 130});
  table->reloadData();  // cancels the tap, since another row may be there now
  release();
  press({100, 130});
  table->setTouchEnabled(false);
  EXPECT_FALSE(table->cellAtIndex(1)->isHighlighted());
  release();
  table->setTouchEnabled(true);
  table->setContentOffset({0, -100});
  drag({100, 100}, {0, 20}, 2);
  release();
  frames(1);
  tap({100, 100});  // only stops the glide
  EXPECT_EQ(texts.tapped, "");
  frames(20);
  texts.texts.resize(2);
  table->reloadData();
  tap({100, 50});  // below the last cell
  // The two rows now reach from 40 to 140, so a touch at 190 is above them.
  table->setContentOffset({0, 40});
  tap({100, 190});  // above the first cell
  EXPECT_EQ(texts.tapped, "");
}

TEST_F(TableViewTest, CallbacksMayReloadOrRemoveTheTable) {
  Texts texts(10);
  TableView* table = add(texts);
  texts.then = [&](TableView* tapped) {
    // The reload happens while the table is still reporting the tap.
    texts.texts.erase(texts.texts.begin());
    tapped->reloadData();
  };
  tap({100, 190});
  EXPECT_EQ(seen(*table), "1 2 3 4");

  // These cells reload the table when they leave, or when the table asks for them.
  const auto shorten = [&] {
    texts.texts.resize(texts.texts.size() - 1);
    table->reloadData();
  };
  static_cast<Row*>(table->cellAtIndex(0))->left = shorten;
  // Row 0 leaves, and its hook shortens the nine texts "1" to "9" to eight. The content is then
  // 400 points high, and offset -50 shows the indices 3 to 6, which are "4" to "7".
  table->setContentOffset({0, -50});
  EXPECT_EQ(seen(*table), "4 5 6 7");
  static_cast<Row*>(table->cellAtIndex(3))->left = shorten;
  table->reloadData();
  EXPECT_EQ(seen(*table), "3 4 5 6");
  texts.whenAsked = shorten;
  table->reloadData();
  EXPECT_EQ(seen(*table), "2 3 4 5");
  // The reload within a reload must not leave cells of the outer one behind.
  EXPECT_EQ(table->getUsedCells().size(), 4u);

  const Weak<TableView> watched = table;
  texts.then = [](TableView* tapped) {
    // Taken off the stage, the table loses its last holder when the frame ends, still within its
    // own call of the delegate.
    tapped->removeFromParent();
    endFrame();
  };
  tap({100, 190});
  EXPECT_FALSE(watched);
}

TEST_F(TableViewTest, DataSourceMayRemoveTheTable) {
  // A data source that is counted itself, so that it can be given up while the table is asking it
  // for a cell.
  struct Board : Object, Texts {
    Board() : Texts(9) {}
  };
  Ref<Board> board(new Board);
  const Weak<TableView> table = add(*board);
  board->whenAsked = [&] {
    table->removeFromParent();
    // `tableCellAtIndex` goes on to read the text after this hook, so the board has to be held by
    // someone else until that call returns.
    board = nullptr;
    endFrame();
  };
  // Brings up rows that have no cell yet, which makes the table ask and so runs the hook.
  table->setContentOffset({0, 0});
  EXPECT_FALSE(table);
}

/// Three cells per row, 100 points apart.
struct Grid : TableView {
  void _updateCellPositions() override {
    // Holds one entry per cell, the distance of its row from the start, and the total height at
    // the end. For 20 cells these are 0, 0, 0, 50 and so on, then 22 / 3 * 50 = 350. The division
    // comes first, to round down to whole rows.
    cellOffsets_.clear();
    const int count = getDataSource()->numberOfCellsInTableView(this);
    for (int i = 0; i < count; ++i) cellOffsets_.push_back(static_cast<float>(i / 3 * 50));
    cellOffsets_.push_back(static_cast<float>((count + 2) / 3 * 50));
  }
  Point __offsetFromIndex(int index) const override {
    // The base class finds the height from `cellOffsets_`, and only the column is added here:
    // index 4 is in column 1, at x = 100.
    return {static_cast<float>(index % 3 * 100), TableView::__offsetFromIndex(index).y};
  }
  using TableView::_indexFromOffset;
  using TableView::_offsetFromIndex;
};

TEST_F(TableViewTest, SubclassesReplaceTheLayout) {
  Texts texts(20);
  auto* grid = make<Grid>(Size{300, 100});
  grid->setDataSource(&texts);
  grid->reloadData();
  scene->addChild(grid);
  EXPECT_EQ(seen(*grid), "012 345");
  grid->setContentOffset({0, 0});
  EXPECT_EQ(seen(*grid), "151617 1819");
  EXPECT_EQ(grid->cellAtIndex(16)->getPosition(), (Point{100, 50}));

  struct {
    Point place;
    // Places are measured from the lower edge of content 350 points high. 299 is 51 below the top
    // and so in the second row, whose first index is 3 whatever x is. A place below the content
    // gives -1, one above it the first cell.
    int index;
  } cases[] = {{{0, 349}, 0}, {{250, 299}, 3}, {{0, 1}, 18}, {{0, -1}, -1}, {{0, 900}, 0}};
  for (auto& [place, index] : cases) EXPECT_EQ(grid->_indexFromOffset(place), index) << place.y;
  EXPECT_EQ(grid->_offsetFromIndex(4), (Point{100, 250}));
}

}  // namespace
}  // namespace engine
