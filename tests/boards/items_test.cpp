// Cells, pages and tables of items.
#include <algorithm>

#include "Classes/boards/items/item_table.h"
#include "Classes/ui/layout/layout.h"
#include "tests/boards/stage.h"

namespace {

enum : int { potion = 503101, pouch = 503103, coat = 511101, jade = 511201, dress = 511102 };

// The fixture is both delegates of its tables and writes each recorded callback into one string.
// Comparing that string checks which calls came and in what order.
struct ItemsBoard : BoardsTest, QZItemTableDelegate, QZItemPageDelegate {
  // The tables on the stage have this fixture as their delegate, so they leave the scene while
  // heard and list still exist.
  ~ItemsBoard() override { scene->removeAllChildren(); }
  /// Adds a list with this many potions to the stage.
  QZItemTable* add(unsigned count, QZItemDataSource::Grid grid) {
    QZItemDataSource::Items items;
    for (unsigned i = 0; i < count; ++i) items.emplace_back(createItemByID(potion));
    // The source stays in a member so that a test can change it after the table is built. Such a
    // change is followed by reloadData before the cells are read.
    list = fresh<QZItemDataSource>();
    list->setItems(items, grid);
    auto* table = QZItemTable::createWithDataSource(list);
    table->setItemTableDelegate(this);
    table->setPageDelegate(this);
    ui::lay(*scene, {{table, ui::at(100, 60)}});
    frame();
    return table;
  }
  /// Describes the visible page: i: an item, .: an empty cell, x: a locked one.
  static std::string cells(QZItemTable* table) {
    std::string all;
    auto* page = static_cast<QZItemPage*>(table->getPageByIndex(table->getCurrentPageIndexActually()));
    // The loop ends at the first index without a cell, so the length of the result is the number
    // of cells on the page and a page without cells gives an empty string.
    for (unsigned i = 0; QZItemPageCell* cell = page->pageCellAtIndex(i); ++i)
      all += cell->getData() ? 'i' : cell->getState() == QZItemPageCell::LOCKED ? 'x' : '.';
    return all;
  }

  void itemCellTouched(QZItemTable*, QZItemPage* page, QZItemPageCell* cell, int) override {
    // The entry is the page's index, a slash and the cell's tag: "touched1/0 " is the first cell
    // of the second page.
    heard += "touched" + std::to_string(page->getIndex()) + '/' + std::to_string(cell->getTag()) + ' ';
  }
  void pageCellTouched(QZItemPage*, QZItemPageCell*, int) override {}
  // The comma operator logs the question first and then returns agrees, so a refused drag leaves
  // "asked " as well.
  bool cellIsReadyToBeDragged(Touch*, QZItemPage*, QZItemPageCell*) override { return heard += "asked ", agrees; }
  void cellIsDragging(Touch*, QZItemPage*, QZItemPageCell*) override { heard += "dragged "; }
  void cellDraggingEnded(Touch*, QZItemPage*, QZItemPageCell*) override { heard += "dropped "; }
  void cellDraggingCancelled(QZItemPage*, QZItemPageCell*) override { heard += "cancelled "; }
  // Reading empties the log, so an expectation covers just what happened since the previous call.
  std::string said() { return std::exchange(heard, {}); }

  Ref<QZItemDataSource> list;
  std::string heard;
  bool agrees = true;
};

TEST_F(ItemsBoard, ListIsDividedIntoPages) {
  // A page has 5 * 4 = 20 cells, so 30 items fill page 0 and put ten on page 1. The 25 open cells
  // would end after five cells of page 1, but the items reach further, so locking starts behind
  // the tenth.
  QZItemTable* table = add(30, {.columns = 5, .rows = 4, .minPages = 2, .openCells = 25, .pageSize = {250, 200}});
  EXPECT_EQ(cells(table), "iiiiiiiiiiiiiiiiiiii");
  table->setCurrentPageIndex(9, 0);
  EXPECT_EQ(cells(table), "iiiiiiiiiixxxxxxxxxx") << "what is owned is never locked";
  const auto items = list->getItems();
  // With 22 items page 1 holds two. Three more cells are open up to the 25th, and the other 15 are
  // locked.
  list->setItems({items.begin(), items.begin() + 22}, list->getGrid());
  table->reloadData();
  EXPECT_EQ(cells(table), "ii...xxxxxxxxxxxxxxx");
  // Without items and without fullPages the one page that minPages demands has no cells. The table
  // stood on page 1, so it has to come back to page 0.
  list->setItems({}, {.columns = 5, .rows = 4, .fullPages = false, .minPages = 1, .pageSize = {250, 200}});
  table->reloadData();
  EXPECT_EQ(table->getCurrentPageIndexActually(), 0) << "the displayed page no longer exists";
  EXPECT_EQ(cells(table), "");
}

TEST_F(ItemsBoard, TapSelectsAndSwipeTurnsThePage) {
  QZItemTable* table = add(30, {.columns = 5, .rows = 4, .pageSize = {250, 200}});
  // The page's corner is at (100, 60) and a cell measures 250 / 5 by 200 / 4, that is 50 by 50.
  // The centre of the top left cell is therefore 25 to the right and 175 up, and the next cell is
  // 50 further right.
  const Point first{100 + 25, 60 + 175}, second = first + Point{50, 0};
  tap(second);
  press(first), move(second), release(second);  // released on another cell
  tap({300, 30});                               // beside the page
  EXPECT_EQ(said(), "touched0/1 ");
  // A tap while cell touches are off must leave no entry. The check at the end of the test would
  // show it in front of "touched1/0 ".
  table->setCellTouchEnabled(false);
  tap(first);
  table->setCellTouchEnabled(true);
  // The finger goes from x = 143 to x = 107, which stays within the first cell (100 to 150). The
  // 36 points count as a swipe, so no touch is reported and the next tap lands on page 1.
  press(first + Point{18, 0}), move(first - Point{18, 0}), release(first - Point{18, 0});  // a swipe within a cell
  play(1);
  tap(first);
  EXPECT_EQ(said(), "touched1/0 ");
}

TEST_F(ItemsBoard, ItemCanBeDraggedOutOfItsCell) {
  QZItemTable* table = add(2, {.columns = 5, .rows = 4, .pageSize = {250, 200}});
  table->setIsDragToScrollEnabled(false);
  const Point first{125, 235};
  // Presses the first cell, moves by stray and waits a tenth of a second. A stray of 19 makes the
  // release an ordinary touch without a question, while 0 and 3 are near enough for the delegate
  // to be asked.
  const auto hold = [&](Point stray) {
    press(first);
    move(first + stray);
    play(.1f);
  };
  hold({19, 0});
  release(first);
  EXPECT_EQ(said(), "touched0/0 ") << "it strayed too far";
  // After a refusal the item stays in its cell, and lifting the finger still counts as a touch.
  agrees = false;
  hold({});
  release(first);
  EXPECT_EQ(said(), "asked touched0/0 ");
  // The hold is refused because agrees is still false. The small move afterwards asks again, this
  // time with success, which gives two "asked " before the drag.
  hold({});
  agrees = true;
  move(first + Point{2, 0});
  release(first);
  EXPECT_EQ(said(), "asked asked dragged dropped ") << "the finger's way may decide it";
  // The drop was only logged and the list is unchanged, so reloading puts the item back into its
  // cell for the next drag.
  table->reloadData();
  hold({3, 0});
  EXPECT_EQ(cells(table).substr(0, 3), ".i.");
  // The page ends at x = 350, so the item is dropped to the right of it.
  move({400, 200});
  release({400, 200});
  EXPECT_EQ(said(), "asked dragged dropped ");
  table->reloadData();
  hold({});
  // Cancelling the touch must return the item by itself: the cells are compared without a reload.
  director().touches().cancelled(1);
  EXPECT_EQ(said(), "asked cancelled ");
  EXPECT_EQ(cells(table).substr(0, 3), "ii.") << "it is back";
}

TEST_F(ItemsBoard, BoardCanMarkSelectableItems) {
  // Four items in a row of five leave the last cell empty, which shows that the marks are for
  // items and not for cells.
  QZItemTable* table = add(4, {.columns = 5, .rows = 1, .pageSize = {250, 50}});
  const auto& items = list->getItems();
  // Reloads first, so that the settings made since the last call reach the cells. Then it writes
  // each cell's state and its number of visible children: "3/3" is state 3 with three visible
  // parts.
  const auto marks = [&] {
    table->reloadData();
    frame();
    std::string states;
    for (unsigned i = 0; i < 5; ++i) {
      const QZItemPageCell* cell = static_cast<QZItemPage*>(table->getPageByIndex(0))->pageCellAtIndex(i);
      const auto isSeen = [](const auto& part) { return part->isVisible(); };
      const auto& parts = cell->getChildren();
      states += std::to_string(cell->getState()) + '/' +
                std::to_string(std::count_if(parts.begin(), parts.end(), isSeen)) + ' ';
    }
    return states;
  };
  EXPECT_EQ(marks(), "0/2 0/2 0/2 0/2 0/1 ") << "a ground with a picture on it";
  table->setCellsUnselected(true);
  // The fourth item is in none of the three lists, so it shows the general unselected state, 1.
  // The ignored first item keeps state 0.
  table->setItemsIgnoredForSelection({items[0]});
  table->setItemsToBeTicked({items[1]});
  table->setItemsSlected({items[2]});
  EXPECT_EQ(marks(), "0/2 3/3 2/4 1/3 0/1 ");
  // Batch selection adds one visible part to each cell with an item, for example 2/4 becomes 2/5.
  // The empty cell stays at 0/1.
  table->setIsInBatchSelect(true);
  EXPECT_EQ(marks(), "0/3 3/4 2/5 1/4 0/1 ") << "each item has a place for a tick";
}

TEST_F(ItemsBoard, CellsShowTheStateOfTheirItems) {
  QZItem* worn = get(coat);
  worn->setAttribute(ENHANCEMENT, 7);
  worn->setAttribute(DEGREE, 3);
  bag().equipItem(worn, false);
  // Each case pairs an item and a state with the text expected on the cell. The locked cell with
  // three pouches shows no amount, and a cell without an item must accept a state too.
  const struct {
    QZItem* item;
    int state;
    const char* reads;
  } cases[] = {{get(potion, 12), QZItemPageCell::NORMAL, "12 "}, {get(dress), QZItemPageCell::MASKED, ""},
               {worn, QZItemPageCell::NORMAL, "+7 3阶 "},        {get(jade), QZItemPageCell::CHOSEN, ""},
               {get(pouch, 3), QZItemPageCell::LOCKED, ""},      {nullptr, QZItemPageCell::LOCKED, ""},
               {get(coat), QZItemPageCell::TICKED, ""}};
  float x = 30;
  for (const auto& [item, state, reads] : cases) {
    QZItemPageCell* cell = QZItemPageCell::create();
    cell->setData(item);
    cell->setState(state);
    ui::lay(*scene, {{cell, ui::at(x += 50, 150)}});
    std::string words;
    // Labels are sought exactly two levels below the cell, and those on a hidden plate are left
    // out. Text that a state hides therefore doesn't count as shown.
    for (const auto& plate : cell->getChildren())
      for (const auto& part : plate->getChildren())
        if (auto* label = dynamic_cast<Label*>(part.get()); label && plate->isVisible())
          words += label->getString() + ' ';
    EXPECT_EQ(words, reads);
  }
  frame();
}

}  // namespace
