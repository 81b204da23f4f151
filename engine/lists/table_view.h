#pragma once
#include <typeinfo>
#include <vector>

#include "engine/lists/scroll_view.h"

namespace engine {

class TableView;

/// One row (or column) of a table. It is on stage only while it is visible. Afterwards it can be reused for another
/// row.
class TableViewCell : public Node {
 public:
  static constexpr int kNoIndex = -1;

  static TableViewCell* create() { return make<TableViewCell>(); }

  int getIndex() const { return index_; }  ///< kNoIndex while it is unused
  void setIndex(int index) { index_ = index; }
  /// Called when a touch presses or leaves the cell. Override it to show that.
  virtual void setHighlighted(bool highlighted) { highlighted_ = highlighted; }
  bool isHighlighted() const { return highlighted_; }

 private:
  int index_ = kNoIndex;
  bool highlighted_ = false;
};

class TableViewDelegate : public ScrollViewDelegate {
 public:
  virtual void tableCellTouched(TableView*, TableViewCell*) {}
};

/// Provides the cells of a table. One object may serve several tables, and tells them apart by their tags.
class TableViewDataSource : public virtual Watchable {
 public:
  virtual int numberOfCellsInTableView(TableView* table) = 0;
  /// Returns the filled cell; null leaves a gap:
  ///   auto* cell = table->reuseOrCreate<ServerCell>();
  ///   cell->setData(servers()[index]);
  ///   return cell;
  virtual TableViewCell* tableCellAtIndex(TableView* table, int index) = 0;
  /// Override the first one if all cells have the same size, otherwise the second one.
  virtual Size cellSizeForTable(TableView*) { return {}; }
  virtual Size tableCellSizeForIndex(TableView* table, int /*index*/) { return cellSizeForTable(table); }
};

/// A list of any length, which creates only its visible cells. It scrolls vertically by default.
class TableView : public ScrollView {
 public:
  enum class FillOrder { topDown, bottomUp };

  static TableView* create(TableViewDataSource* source, Size viewSize, Node* container = nullptr);
  TableView() { setDirection(Direction::vertical); }

  TableViewDataSource* getDataSource() const { return source_; }
  void setDataSource(TableViewDataSource* source) { source_ = source; }  ///< call `reloadData` to show its cells
  FillOrder getVerticalFillOrder() const { return fillOrder_; }
  virtual void setVerticalFillOrder(FillOrder order);
  void setViewSize(Size size) override;

  /// Asks the data source for everything again. The offset stays, within the new limits. A table that showed its start
  /// still shows it.
  virtual void reloadData();
  /// Call one of these three functions after a change in the data source. They ask only for new or changed cells. The
  /// cells before those keep their position. If the size of a cell has changed, call `reloadData` instead.
  virtual void updateCellAtIndex(int index);
  virtual void insertCellAtIndex(int index);
  virtual void removeCellAtIndex(int index);

  TableViewCell* cellAtIndex(int index) const;  ///< null if it isn't visible
  const std::vector<Ref<TableViewCell>>& getUsedCells() const { return used_; }
  const std::vector<Ref<TableViewCell>>& getFreeCells() const { return free_; }
  /// Returns an unused cell of exactly this class, or null.
  template <class T>
  T* reuse() {
    return static_cast<T*>(reuse(typeid(T)));
  }
  template <class T, class... Args>
  T* reuseOrCreate(Args&&... args) {
    T* free = reuse<T>();
    return free ? free : T::create(std::forward<Args>(args)...);
  }

  void didScroll() override;
  bool touchBegan(Touch* touch) override;
  void touchMoved(Touch* touch) override;
  void touchEnded(Touch* touch) override;

 protected:
  void dropTouches() override;

  // --- Layout. Tables with another order of cells override some of these functions.
  /// Fills `cellOffsets_`: the distance of each cell from the start of the table, and the total length. Cells with the
  /// same distance form a row.
  virtual void _updateCellPositions();
  // For positions relative to the start of the table:
  /// Returns the first cell of the row at this position, or kNoIndex beyond the end.
  virtual int __indexFromOffset(Point place) const;
  /// Returns the last cell that starts before this position, or kNoIndex beyond the end.
  virtual int __endIndexFromOffset(Point place) const;
  virtual Point __offsetFromIndex(int index) const;
  // For positions in the container:
  virtual int _indexFromOffset(Point place) const;
  virtual int _endIndexFromOffset(Point place) const;
  virtual Point _offsetFromIndex(int index) const;
  virtual void _setIndexForCell(int index, TableViewCell* cell);

  int getCellCount() const { return static_cast<int>(cellOffsets_.size()) - 1; }
  struct Range {
    int first, last;
  };
  Range getVisibleRange() const;  ///< requires at least one cell

  std::vector<float> cellOffsets_{0};

 private:
  bool isHorizontal() const { return getDirection() == Direction::horizontal; }
  bool fillsFromTop() const { return !isHorizontal() && fillOrder_ == FillOrder::topDown; }
  Point fromBeginning(Point place) const;
  float getWayFromTop() const { return getContentOffset().y - getMinOffset().y; }
  void sizeContent(float wayFromTop, bool keepRows);
  void layOut(bool keepRows);
  void renumber(int from, int by);
  void showCells();
  void showCell(int index);
  void retire(Ref<TableViewCell> cell);
  std::vector<Ref<TableViewCell>>::const_iterator placeOf(int index) const;
  void press(TableViewCell* cell);
  TableViewCell* reuse(const std::type_info& kind);

  Weak<TableViewDataSource> source_;
  FillOrder fillOrder_ = FillOrder::topDown;
  std::vector<Ref<TableViewCell>> used_;  // by index
  std::vector<Ref<TableViewCell>> free_;
  Weak<TableViewCell> pressed_;
  unsigned layoutCount_ = 0;  // changes with each `showCells`, to notice a reload inside a callback
};

}  // namespace engine
