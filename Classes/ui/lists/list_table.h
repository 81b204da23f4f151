#pragma once
#include "Classes/ui/lists/cell_table.h"
#include "Classes/ui/lists/scroll_bar.h"

/// Observes how far a list has scrolled: 0 is the top, 1 the bottom.
class QZTableScrolledDelegate : public virtual Watchable {
 public:
  virtual void tableScrolled(float percent) = 0;
};

/// The list of most boards. A scroll bar can control it as its delegate. So that the bar also follows the list, the
/// board must forward `tableScrolled`.
class QZListTable : public CellTable, public QZScrollBarDelegate {
 public:
  static QZListTable* create(Size viewSize, int tag = kNoTag) { return make<QZListTable>(viewSize, tag); }
  static QZListTable* create(TableViewDataSource* source, Size viewSize, int tag = kNoTag) {
    return showing(source, create(viewSize, tag));
  }
  using CellTable::init;
  virtual bool init(Size viewSize, int tag);

  QZ_PROPERTY(Weak<QZTableScrolledDelegate>, getScrolledDelegate, setScrolledDelegate);
  QZ_PROPERTY(bool, getIsNoticDelegate, setIsNoticDelegate, true);  ///< whether the delegate is called
  /// the list moves by this offset while its scroll bar is hidden
  QZ_PROPERTY(Point, getOffsetWithScrollBar, setOffsetWithScrollBar);
  QZ_PROPERTY(Weak<QZShieldLayer>, getShieldForTouchRegister, setShieldForTouchRegister);  ///< stored for the board
  /// Whether cells ignore touches while the list scrolls.
  QZ_PROPERTY(bool, getIgnoreCellTouchWhileScrolling, setIgnoreCellTouchWhileScrolling);

  void reset() override;
  virtual void resetData() {}  ///< for derived lists with data of their own
  void setBounceableIfNecessary();

  /// Scrolls until this cell is at the top, or as far as possible.
  void offsetToIndex(int index, float seconds);
  virtual void setCurrentPageIndex(int index, float seconds);  ///< ignores `seconds`: there is no animation
  virtual int getCurrentPageIndex() const;                     ///< the last visible cell, counted from 1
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
  /// Returns the longest movement of the list in one frame since the last touch began.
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
  // negative if the content is longer than the view
  float getRoom() const { return getViewSize().height - getContentSize().height; }
  bool isScrollingFar() const { return getIgnoreCellTouchWhileScrolling() && maxScrollDistance_.length() > 5; }

  Point maxScrollDistance_;
  bool isScrollBarHidden_ = false;
};
