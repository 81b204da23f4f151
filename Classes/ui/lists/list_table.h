#pragma once
#include "Classes/ui/lists/cell_table.h"
#include "Classes/ui/lists/scroll_bar.h"

/// A listener: it hears where a list has scrolled to, 0 its top, 1 its bottom.
class QZTableScrolledDelegate : public virtual Watchable {
 public:
  virtual void tableScrolled(float percent) = 0;
};

/// The list of most boards. A scroll bar that has it as delegate scrolls it; so that the bar follows in turn, the board
/// passes on what `tableScrolled` says.
class QZListTable : public CellTable, public QZScrollBarDelegate {
 public:
  static QZListTable* create(Size viewSize, int tag = kNoTag) { return make<QZListTable>(viewSize, tag); }
  static QZListTable* create(TableViewDataSource* source, Size viewSize, int tag = kNoTag) {
    return showing(source, create(viewSize, tag));
  }
  using CellTable::init;
  virtual bool init(Size viewSize, int tag);

  QZ_PROPERTY(Weak<QZTableScrolledDelegate>, getScrolledDelegate, setScrolledDelegate);
  QZ_PROPERTY(bool, getIsNoticDelegate, setIsNoticDelegate, true);     ///< whether that one is told
  QZ_PROPERTY(Point, getOffsetWithScrollBar, setOffsetWithScrollBar);  ///< by which it moves when its scroll bar hides
  QZ_PROPERTY(Weak<QZShieldLayer>, getShieldForTouchRegister, setShieldForTouchRegister);  ///< kept for the board
  /// Whether a finger that scrolls touches nothing in the cells.
  QZ_PROPERTY(bool, getIgnoreCellTouchWhileScrolling, setIgnoreCellTouchWhileScrolling);

  void reset() override;
  virtual void resetData() {}  ///< for lists that keep data of their own
  void setBounceableIfNecessary();

  /// With this cell on top, as far as the list reaches.
  void offsetToIndex(int index, float seconds);
  virtual void setCurrentPageIndex(int index, float seconds);  ///< at once
  virtual int getCurrentPageIndex() const;                     ///< of the last cell in view, counted from 1
  virtual void setCurrentOffsetByPercent(float percent);
  virtual float getCurrentOffsetInPercent() const;

  void scrollingByScrollBar(float percent) override;
  void scrollDoneByScrollBar() override;
  float scrollablePercentage() override;
  void scrollBarVisibleChanged(bool visible) override;

  void didScroll() override;
  bool touchBegan(Touch* touch) override;
  void onTouchByCellElement(QZListTableCell* cell, int element) override;
  void onTouchByCellElementWithExtraObj(QZListTableCell* cell, int element, Object* about) override;

  // --- Public API, unused in this repository
  /// The farthest that the finger has moved it in one step since it landed.
  Point getCurrentMaxScrollDistance() const { return maxScrollDistance_; }
  Size getTotalSize() const { return getContentSize(); }
  void setVisibleWithAllCell(bool visible);

 protected:
  template <class T>
  static T* showing(TableViewDataSource* source, T* table) {
    table->setDataSource(source);
    table->reset();
    return table;
  }

 private:
  bool isUpright() const { return getDirection() == Direction::vertical; }
  float getRoom() const { return getViewSize().height - getContentSize().height; }  // negative: there is more than fits
  bool isScrollingFar() const { return getIgnoreCellTouchWhileScrolling() && maxScrollDistance_.length() > 5; }

  Point maxScrollDistance_;
  bool isScrollBarHidden_ = false;
};
