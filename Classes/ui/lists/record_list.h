#pragma once
#include <algorithm>
#include <concepts>
#include <functional>
#include <string_view>
#include <vector>

#include "Classes/ui/lists/mutable_cell_list_table.h"
#include "engine/text/label.h"

/// What all record lists share: the table, the bar beside it, and a text where there is nothing to show.
class RecordTable : public Node, protected QZMutableCellTableViewDataSource, private QZTableScrolledDelegate {
 public:
  /// Whatever changes the records shows them anew; the player's place stays.
  void reload();
  void showTop() { table_->setCurrentOffsetByPercent(0); }
  /// The row that a tap wanted on top.
  void showRow(int index, float seconds = 0) { table_->offsetToIndex(index, seconds); }
  void setEnabled(bool enabled);
  /// Under the records, a row that does something: shows more of them, or clears the list. Without words there is none.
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
  std::vector<float> heights_;  // as last laid out: some cells are built to be measured
  std::string lastRow_;
  Callback<> lastRowTapped_;
};

/// A list that shows records, each in a cell. Managers give records, never cells.
///   struct RankCell : RecordCell<Ref<QZRankObj>> { static constexpr float kHeight = 44; … };
///   list_ = RecordList<RankCell>::create({390, 135}, "暂无排名");
///   list_->onTap({this, &RankPage::tapped});  // hears the cell and which of its elements
///   list_->show(ranks().getList());
/// Where heights differ, cells say `static float heightFor(const Record&)` in place of `kHeight`.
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

  /// One row may be chosen, for a detail beside the list: -1 = none. It is the same record after a change, if the cell
  /// says `static int idOf(const Record&)` or they can be compared. Where it has gone, its successor is chosen, or the
  /// last. With a page beside it: `TitleList`.
  void choose(int index) {
    const int before = std::exchange(chosen_, index);
    for (int row : {before, index})
      if (Cell* cell = cellAt(row)) fill(*cell, row);
  }
  int getChosen() const { return chosen_; }

  void onTap(Callback<Cell*, int> tapped) { tapped_ = std::move(tapped); }
  /// For each new cell, before it shows anything.
  void onNewCell(std::function<void(Cell&)> prepare) { prepare_ = std::move(prepare); }
  /// Null while it is out of view.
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
    cell.setIndex(index);  // it may show its number
    cell.setChosen(index == chosen_);
    cell.setData(records_[static_cast<size_t>(index)]);
  }
  void onTouchByCellElement(QZListTableCell* cell, int element) override { tapped_(static_cast<Cell*>(cell), element); }

  std::vector<Record> records_;
  int chosen_ = -1;
  Callback<Cell*, int> tapped_;
  std::function<void(Cell&)> prepare_;
};
