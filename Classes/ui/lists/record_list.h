#pragma once
#include <algorithm>
#include <concepts>
#include <functional>
#include <string_view>
#include <vector>

#include "Classes/ui/lists/mutable_cell_list_table.h"
#include "engine/text/label.h"

/// The parts that all record lists share: the table, its scroll bar, and a text for an empty list.
class RecordTable : public Node, protected QZMutableCellTableViewDataSource, private QZTableScrolledDelegate {
 public:
  /// Shows the records again after a change. The scroll position stays.
  void reload();
  void showTop() { table_->setCurrentOffsetByPercent(0); }
  /// Scrolls until this row is at the top.
  void showRow(int index, float seconds = 0) { table_->offsetToIndex(index, seconds); }
  void setEnabled(bool enabled);
  /// Adds a row below the records, for example to load more of them. With an empty text, removes it.
  void setLastRow(std::string_view words, Callback<> tapped = {});

  QZListTable* getTable() const { return table_; }

 protected:
  using Node::init;
  bool init(Size view, std::string_view none);
  virtual int countRecords() const = 0;
  virtual float heightOf(int index) const = 0;
  virtual TableViewCell* showRecord(int index, float height) = 0;

 private:
  int numberOfCellsInTableView(TableView*) override;
  Size cellSizeForTable(TableView*, int index) override;
  TableViewCell* tableCellAtIndex(TableView*, int index) override;
  void tableScrolled(float percent) override { bar_->setScrollBarBlockPosInPercent(percent); }

  Ref<QZListTable> table_;
  Ref<QZScrollBar> bar_;
  Ref<Label> none_;
  std::vector<float> heights_;  // as measured at the last layout, since some cells must be created to be measured
  std::string lastRow_;
  Callback<> lastRowTapped_;
};

/// A list of records, with a cell for each. Managers return records, never cells.
///   struct RankCell : RecordCell<Ranked> { static constexpr float kHeight = 44; … };
///   list_ = RecordList<RankCell>::create({390, 135}, "暂无排名");
///   list_->onTap({this, &RankPage::tapped});  // called with the cell and its element
///   list_->show(ranks().getRanking(RANKING_LEVEL));
/// Cells of different heights have `static float heightFor(const Record&)` instead of `kHeight`.
template <class Cell>
class RecordList : public RecordTable, private QZListTableCellDelegate {
 public:
  using Record = typename Cell::Record;

  static RecordList* create(Size view, std::string_view none = {}) {
    return makeWith<RecordList>([&](RecordList& list) {
      const bool made = list.init(view, none);
      list.getTable()->setCellDelegate(&list);
      return made;
    });
  }

  template <class Records>
  void show(const Records& records) {
    const std::vector<Record> before = std::exchange(records_, {std::begin(records), std::end(records)});
    chosen_ = findAgain(before);
    reload();
  }
  const std::vector<Record>& getRecords() const { return records_; }

  /// Selects a row, for example to show its details beside the list; -1 = none. After a change of the list, the same
  /// record stays selected. For that, records must be comparable, or the cell must have `static int idOf(const
  /// Record&)`. If the record is gone, the next one is selected. `TitleList` is a list with a page of details.
  void choose(int index) {
    const int before = std::exchange(chosen_, index);
    for (int row : {before, index})
      if (Cell* cell = cellAt(row)) fill(*cell, row);
  }
  int getChosen() const { return chosen_; }

  void onTap(Callback<Cell*, int> tapped) { tapped_ = std::move(tapped); }
  /// Called for each new cell before it shows a record.
  void onNewCell(std::function<void(Cell&)> prepare) { prepare_ = std::move(prepare); }
  /// Returns null if the row isn't visible.
  Cell* cellAt(int index) const { return dynamic_cast<Cell*>(getTable()->cellAtIndex(index)); }

 private:
  int countRecords() const override { return static_cast<int>(records_.size()); }
  float heightOf(int index) const override {
    if constexpr (requires(const Record& record) { Cell::heightFor(record); })
      return Cell::heightFor(records_[static_cast<size_t>(index)]);
    else
      return Cell::kHeight;
  }
  TableViewCell* showRecord(int index, float height) override {
    const Size size{getContentSize().width, height};
    Cell* cell = getTable()->template reuse<Cell>();
    if (!cell) {
      cell = make<Cell>(size);
      if (prepare_) prepare_(*cell);
    }
    cell->setContentSize(size);
    fill(*cell, index);
    return cell;
  }
  int findAgain(const std::vector<Record>& before) const {
    if (chosen_ < 0 || static_cast<size_t>(chosen_) >= before.size()) return -1;
    const Record& chosen = before[static_cast<size_t>(chosen_)];
    const auto isIt = [&](const Record& one) {
      if constexpr (requires { Cell::idOf(one); })
        return Cell::idOf(one) == Cell::idOf(chosen);
      else if constexpr (std::equality_comparable<Record>)
        return one == chosen;
      else
        return false;
    };
    const auto at = std::find_if(records_.begin(), records_.end(), isIt);
    return at == records_.end() ? std::min(chosen_, countRecords() - 1) : static_cast<int>(at - records_.begin());
  }
  void fill(Cell& cell, int index) {
    cell.setIndex(index);  // some cells show their index
    cell.setChosen(index == chosen_);
    cell.setData(records_[static_cast<size_t>(index)]);
  }
  void onTouchByCellElement(QZListTableCell* cell, int element) override { tapped_(static_cast<Cell*>(cell), element); }

  std::vector<Record> records_;
  int chosen_ = -1;
  Callback<Cell*, int> tapped_;
  std::function<void(Cell&)> prepare_;
};
