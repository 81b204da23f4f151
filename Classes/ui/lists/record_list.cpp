/*
 * Combines a table, its scroll bar, a text for the empty state and an optional button as the last
 * row. The table gets its cells from this class: a request for a size computes and stores the
 * record's height, and the later request for the cell uses it. `reload` must follow a change of
 * the records; it keeps the place in the list and then updates the bar and the empty text.
 */
#include "Classes/ui/lists/record_list.h"

#include <algorithm>

#include "Classes/ui/layout/layout.h"

using namespace ui;

namespace {

constexpr float kLastRow = 39;

/// The last row: a button as wide as the list.
class LastRow : public QZListTableCell {
 public:
  static LastRow* create() { return make<LastRow>(); }
  void show(std::string_view words, float width, Callback<> tapped) {
    // The row is reused, so the button of its previous use has to go first.
    removeAllChildren();
    setContentSize({width, kLastRow});
    auto* button = QZSingleButton::createWithDarkenSelectedEffect(
        0, patch("frm_board_substrate.png", {width, kLastRow - 5}), text(words, {16}), [tapped](Object*) { tapped(); });
    button->swallowTouches(false);
    lay(*this, {{button, at(kCentre)}});
  }
};

}  // namespace

bool RecordTable::init(Size view, std::string_view none) {
  constexpr Size kBar{8, 20};
  constexpr float kBesideList = 6;
  setContentSize(view);
  setCascadeColorEnabled(true);
  setCascadeOpacityEnabled(true);
  table_ = QZListTable::create(view);
  table_->setDataSource(this);
  table_->setScrolledDelegate(this);
  table_->setIgnoreCellTouchWhileScrolling(true);
  bar_ =
      QZScrollBar::create({kBar.width, view.height - kBar.height}, "scroll_bar_bg.png", "scroll_bar_block.png", table_);
  none_ = text(none, {.size = 14, .width = view.width});
  none_->setVisible(false);  // hidden until the first records are set
  lay(*this, {{table_, at(0, 0)}, {bar_, at(kRight, kBesideList)}, {none_, at(kCentre)}});
  return true;
}

void RecordTable::reload() {
  // Measured from the top because the offset of the first row changes with the length. With a view
  // of 400 and content of 1000, an offset of -450 is 150 below the top; if the content grows to
  // 1200, the offset becomes -800 + 150 = -650 and the same rows stay in view.
  const float below = table_->getContentOffset().y - table_->getMinOffset().y;  // the distance from the first row
  table_->reloadData();
  const Point top = table_->getMinOffset(), end = table_->getMaxOffset();
  table_->setContentOffset({0, std::clamp(top.y + below, top.y, end.y)});
  table_->setBounceableIfNecessary();
  // The bar comes after the reload and the clamping, as its block depends on the new length and
  // the final offset.
  bar_->setBlockSizeByScrollLength();
  bar_->setScrollBarBlockPosInPercent(table_->getCurrentOffsetInPercent());
  // Counts records only, so the text also appears when the last row is the sole one.
  none_->setVisible(countRecords() == 0);
}

void RecordTable::setEnabled(bool enabled) {
  table_->setEnabled(enabled);
  bar_->setEnabled(enabled);
}

void RecordTable::setLastRow(std::string_view words, Callback<> tapped) {
  lastRow_ = words;
  lastRowTapped_ = std::move(tapped);
  // The row count depends on `lastRow_`: empty words remove the row, others add it.
  reload();
}

// --- Data source of the table

int RecordTable::numberOfCellsInTableView(TableView*) { return countRecords() + !lastRow_.empty(); }

Size RecordTable::cellSizeForTable(TableView*, int index) {
  const float width = getContentSize().width;
  // Serves both the default size, asked for with -1, and the last row, whose index equals the
  // number of records.
  if (index < 0 || index >= countRecords()) return {width, kLastRow};
  // The number of records may have changed since the last request. Resizing keeps the heights
  // already stored.
  heights_.resize(static_cast<size_t>(countRecords()));
  return {width, heights_[static_cast<size_t>(index)] = heightOf(index)};
}

TableViewCell* RecordTable::tableCellAtIndex(TableView* table, int index) {
  // Relies on the size of this index having been requested since the records changed, as only that
  // request fills `heights_`.
  if (index < countRecords()) return showRecord(index, heights_[static_cast<size_t>(index)]);
  auto* row = table->reuseOrCreate<LastRow>();
  row->show(lastRow_, getContentSize().width, lastRowTapped_);
  return row;
}
