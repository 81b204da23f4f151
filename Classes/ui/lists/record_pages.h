/*
 * Spreads records over the pages of a page view, where one table cell is a whole page holding a
 * grid of record cells. `show` copies the records and reloads; the table then asks back for the
 * number of pages and for their content, which is read from that copy. The record cells stay in
 * their page as children, so a reused page only gets new data. Taps reach the callback through the
 * cell delegate that `cellOf` sets.
 */
#pragma once
#include <string>
#include <vector>

#include "Classes/ui/layout/layout.h"
#include "Classes/ui/lists/list_table_cell.h"
#include "Classes/ui/pages/page_view.h"

/// The parts that all lists in pages share: the pages, and a text such as "1/2" below them.
class RecordLeaves : public Node, protected TableViewDataSource, private QZPageViewDelegate {
 public:
  using Node::init;
  void setEnabled(bool enabled) { view_->setTouchEnabled(enabled); }

 protected:
  bool init(Size page);
  void reload();

 private:
  Size cellSizeForTable(TableView*) override { return getContentSize(); }
  void pageDidPresented(QZPageView*, int, Node*) override { updateNumber(); }
  void updateNumber();

  Ref<QZPageView> view_;
  Ref<Label> number_;
  Ref<Node> plate_;
};

/// A list of records in pages, for rankings. A page shows as many cells as fit, side by side if they have a `kWidth`.
///   list_ = RecordPages<RankCell>::create({428, 178});
///   list_->onTap({this, &RankPage::tapped});
///   list_->show(ranks().getRanking(RANKING_LEVEL));
template <class Cell>
class RecordPages : public RecordLeaves, private QZListTableCellDelegate {
 public:
  using Record = typename Cell::Record;

  static RecordPages* create(Size page) { return make<RecordPages>(page); }
  bool init(Size page) { return RecordLeaves::init(page); }

  template <class Records>
  void show(const Records& records) {
    records_ = {std::begin(records), std::end(records)};
    reload();
  }
  void onTap(Callback<Cell*, int> tapped) { tapped_ = std::move(tapped); }
  /// Called for each new cell before it shows a record.
  void onNewCell(std::function<void(Cell&)> prepare) { prepare_ = std::move(prepare); }

 private:
  // Without a `kWidth` a cell is as wide as the page, which gives one column.
  static float width(float page) {
    if constexpr (requires { Cell::kWidth; })
      return Cell::kWidth;
    else
      return page;
  }
  int columns() const { return static_cast<int>(getContentSize().width / width(getContentSize().width)); }
  // Both divisions round down: a page 178 high with cells of 44 has 4 rows. At least one whole
  // cell must fit, since the number of pages is divided by this.
  int perPage() const { return columns() * static_cast<int>(getContentSize().height / Cell::kHeight); }
  int numberOfCellsInTableView(TableView*) override {
    // Rounds up, so a last page that is partly filled counts too: 9 records at 4 per page give (9
    // + 3) / 4 = 3 pages, and no records give 0.
    return (static_cast<int>(records_.size()) + perPage() - 1) / perPage();
  }
  TableViewCell* tableCellAtIndex(TableView* table, int index) override {
    auto* page = table->reuseOrCreate<TableViewCell>();
    page->setContentSize(getContentSize());
    for (int place = 0; place < perPage(); ++place) {
      const auto record = static_cast<size_t>(index * perPage() + place);
      Cell* cell = cellOf(*page, place);
      // Places after the last record are hidden, not removed, because the page may be reused for
      // an index that fills them.
      cell->setVisible(record < records_.size());
      if (record < records_.size()) cell->setData(records_[record]);
    }
    return page;
  }
  Cell* cellOf(TableViewCell& page, int place) {
    if (Node* there = page.getChildByTag(place)) return static_cast<Cell*>(there);
    const Size size{width(getContentSize().width), Cell::kHeight};
    Cell* cell = make<Cell>(size);
    if (prepare_) prepare_(*cell);
    cell->setCellDelegate(this);
    const auto column = static_cast<float>(place % columns()), row = static_cast<float>(place / columns());
    // The place doubles as the tag by which the lookup above finds the cell again. With 2 columns,
    // place 5 is column 1 of row 2; the row counts negative because y grows upwards.
    ui::lay(page, {{cell, ui::at(ui::kTopLeft, column * size.width, -row * size.height).by(ui::kTopLeft), place}});
    return cell;
  }
  void onTouchByCellElement(QZListTableCell* cell, int element) override { tapped_(static_cast<Cell*>(cell), element); }

  std::vector<Record> records_;
  Callback<Cell*, int> tapped_;
  std::function<void(Cell&)> prepare_;
};
