/*
 * Supplies the rows and the finger that the list tests share. Numbers feeds a table with
 * NumberCells and writes down which of their elements were touched, and a test takes that text
 * with said(). ListsTest moves the finger one step in a frame of 1/30 second, so the size of a
 * step sets the speed of a drag. A drag leaves the finger down until drop().
 */
#pragma once
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/lists/list_table.h"
#include "tests/ui/stage.h"

/// A row with a number and a button. The button reports its tag.
struct NumberCell : QZListTableCell {
  static NumberCell* create(Size size) { return make<NumberCell>(size); }
  // Counts the cells that exist, in view or waiting for reuse, which shows whether a list makes
  // too many.
  NumberCell() { ++alive; }
  ~NumberCell() override { --alive; }
  using QZListTableCell::init;
  bool init(Size size) {
    setContentSize(size);
    number = ui::text("", {14});
    button = element(ui::button(7, "btn_common_green_s.png", "btn_text_confirm.png", {}, {0, 2}));
    // The picture is 4 points lower than the cell, which leaves a gap between rows.
    ui::lay(*this, {{ui::patch("frm_board_substrate.png", {size.width, size.height - 4}), ui::at(ui::kCentre)},
                    {number, ui::at(ui::kLeft, 20)},
                    {button, ui::at(ui::kRight, -40)}});
    return true;
  }

  Ref<Label> number;
  Ref<QZSingleButton> button;
  static inline int alive = 0;
};

struct Numbers : TableViewDataSource, QZListTableCellDelegate {
  explicit Numbers(int count, Size size = {200, 50}) : count(count), size(size) {}
  int numberOfCellsInTableView(TableView*) override { return count; }
  Size cellSizeForTable(TableView*) override { return size; }
  TableViewCell* tableCellAtIndex(TableView* table, int index) override {
    auto* cell = table->reuseOrCreate<NumberCell>(size);
    // Set on each call, because a reused cell still has the number of its former row.
    cell->number->setString(std::to_string(index));
    return cell;
  }
  void onTouchByCellElement(QZListTableCell* cell, int element) override {
    // The cast holds as long as the table's cells come from tableCellAtIndex above. Row 1's button
    // gives "1:7 ".
    heard += static_cast<NumberCell*>(cell)->number->getString() + ':' + std::to_string(element) + ' ';
  }
  // Empties the record as it returns it, so an expectation covers what happened since the last
  // call.
  std::string said() { return std::exchange(heard, {}); }

  int count;
  Size size;
  std::string heard;
};

/// A fixture with a finger that drags at a constant speed, one step in each frame. Draws nothing in between.
struct ListsTest : UiTest {
  static void frames(int count) {
    while (count-- > 0) director().runFrame(1.f / 30);
  }
  void drag(Point from, Point step, int steps) {
    press(finger = from);
    drag(step, steps);
  }
  void drag(Point step, int steps) {
    while (steps-- > 0) {
      move(finger += step);
      frames(1);
    }
  }
  void drop() { release(finger); }

  void SetUp() override {
    UiTest::SetUp();
    // The base may skip the test, and then the screen isn't touched.
    if (!IsSkipped()) screen().setWatched(false);
  }
  Point finger;
};
