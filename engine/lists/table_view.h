#pragma once
#include <typeinfo>
#include <vector>

#include "engine/lists/scroll_view.h"

namespace engine {

class TableView;

/// One row (or column) of a table. It is on stage only while it can be seen; then it waits to show
/// another row.
class TableViewCell : public Node {
 public:
  static constexpr int kNoIndex = -1;

  static TableViewCell* create() { return make<TableViewCell>(); }

  int getIndex() const { return index_; }  ///< kNoIndex while it waits
  void setIndex(int index) { index_ = index; }
  /// While a finger presses it. Override it to show that.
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

/// Knows what a table shows. Whoever serves several tables tells them apart by their tags.
class TableViewDataSource : public virtual Watchable {
 public:
  virtual int numberOfCellsInTableView(TableView* table) = 0;
  /// The cell, filled; none leaves a gap:
  ///   auto* cell = table->reuseOrCreate<QZMailListCell>(size);
  ///   cell->setMail(mails[index]);
  ///   return cell;
  virtual TableViewCell* tableCellAtIndex(TableView* table, int index) = 0;
  /// Override this one when all have the same size, and the other one when not.
  virtual Size cellSizeForTable(TableView*) { return {}; }
  virtual Size tableCellSizeForIndex(TableView* table, int /*index*/) { return cellSizeForTable(table); }
};

/// A list of any length, of which only the cells in view exist. It scrolls down, or to the right when
/// its direction is horizontal.
class TableView : public ScrollView {
 public:
  enum class FillOrder { topDown, bottomUp };

  static TableView* create(TableViewDataSource* source, Size viewSize, Node* container = nullptr);
  TableView() { setDirection(Direction::vertical); }

  TableViewDataSource* getDataSource() const { return source_; }
  void setDataSource(TableViewDataSource* source) { source_ = source; }  ///< reload to see what it has
  FillOrder getVerticalFillOrder() const { return fillOrder_; }
  virtual void setVerticalFillOrder(FillOrder order);
  void setViewSize(Size size) override;

  /// Asks for everything anew. The offset stays, as far as the new length allows; a table that showed
  /// its top goes on showing it.
  virtual void reloadData();
  /// For when the data source has just changed in the same way: asks only for what is new, and the rows
  /// above stay in their places.
  virtual void updateCellAtIndex(int index);
  virtual void insertCellAtIndex(int index);
  virtual void removeCellAtIndex(int index);

  TableViewCell* cellAtIndex(int index) const;  ///< none when it is out of view
  const std::vector<Ref<TableViewCell>>& getUsedCells() const { return used_; }
  const std::vector<Ref<TableViewCell>>& getFreeCells() const { return free_; }
  /// A free cell of exactly this class, or none.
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

  // --- The steps of the layout; tables that order their cells in another way replace some.
  /// Fills `cellOffsets_`: how far from the table's beginning each cell lies, and the whole length.
  /// Cells that lie equally far form a row.
  virtual void _updateCellPositions();
  // Places that count from the table's beginning, whichever way it is filled:
  virtual int __indexFromOffset(Point place) const;     ///< the first of the row there; kNoIndex = past the end
  virtual int __endIndexFromOffset(Point place) const;  ///< the last that begins before it
  virtual Point __offsetFromIndex(int index) const;
  // Places in the container:
  virtual int _indexFromOffset(Point place) const;
  virtual int _endIndexFromOffset(Point place) const;
  virtual Point _offsetFromIndex(int index) const;
  virtual void _setIndexForCell(int index, TableViewCell* cell);

  int getCellCount() const { return static_cast<int>(cellOffsets_.size()) - 1; }
  struct Range {
    int first, last;
  };
  Range getVisibleRange() const;  ///< of a table that has cells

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
  unsigned shown_ = 0;  // how often the cells in view were chosen
};

}  // namespace engine
