#pragma once
#include <string>
#include <vector>

#include "Classes/ui/layout/layout.h"
#include "Classes/ui/lists/list_table_cell.h"
#include "Classes/ui/pages/page_view.h"

/// What all lists in pages share: the pages, and below them "1/2".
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

/// A list of records to leaf through, for rankings: a page shows as many cells as have room.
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
  /// For each new cell, before it shows anything.
  void onNewCell(std::function<void(Cell&)> prepare) { prepare_ = std::move(prepare); }

 private:
  int perPage() const { return static_cast<int>(getContentSize().height / Cell::kHeight); }
  int numberOfCellsInTableView(TableView*) override {
    return (static_cast<int>(records_.size()) + perPage() - 1) / perPage();
  }
  TableViewCell* tableCellAtIndex(TableView* table, int index) override {
    auto* page = table->reuseOrCreate<TableViewCell>();
    page->setContentSize(getContentSize());
    for (int row = 0; row < perPage(); ++row) {
      const auto record = static_cast<size_t>(index * perPage() + row);
      Cell* cell = cellOf(*page, row);
      cell->setVisible(record < records_.size());
      if (record < records_.size()) cell->setData(records_[record]);
    }
    return page;
  }
  Cell* cellOf(TableViewCell& page, int row) {
    if (Node* there = page.getChildByTag(row)) return static_cast<Cell*>(there);
    Cell* cell = make<Cell>(Size{getContentSize().width, Cell::kHeight});
    if (prepare_) prepare_(*cell);
    cell->setCellDelegate(this);
    ui::lay(page, {{cell, ui::at(ui::kTopLeft, 0, -Cell::kHeight * static_cast<float>(row)).by(ui::kTopLeft), row}});
    return cell;
  }
  void onTouchByCellElement(QZListTableCell* cell, int element) override { tapped_(static_cast<Cell*>(cell), element); }

  std::vector<Record> records_;
  Callback<Cell*, int> tapped_;
  std::function<void(Cell&)> prepare_;
};
