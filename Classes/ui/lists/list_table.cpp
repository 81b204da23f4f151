/*
 * Adds to a table of cells the scroll position as a share from 0 to 1, jumps to a cell and the
 * link with a scroll bar. The bar moves the list through the percentage setter while notices are
 * off; other scrolling goes through `didScroll`, which reports the share to the delegate.
 * `didScroll` also records the longest step since the touch began, by which taps on cells are
 * dropped during a scroll.
 */
#include "Classes/ui/lists/list_table.h"

#include <algorithm>

bool QZListTable::init(Size viewSize, int tag) {
  setTag(tag);
  if (!CellTable::init(viewSize)) return false;
  for (Node* node : {static_cast<Node*>(this), getContainer()}) node->setCascadeOpacityEnabled(true);
  return true;
}

void QZListTable::reset() {
  resetData();
  CellTable::reset();
}

void QZListTable::setVisibleWithAllCell(bool visible) {
  setVisible(visible);
  forEachCell([&](TableViewCell& cell) { cell.setVisible(visible); });
}

void QZListTable::setBounceableIfNecessary() {
  if (isUpright()) setBounceable(getRoom() < 0);
}

// --- Positions

void QZListTable::offsetToIndex(int index, float seconds) {
  if (!getDataSource() || index < 0 || index >= getCellCount()) return;
  const Point place = _offsetFromIndex(index), low = getMinOffset(), high = getMaxOffset();
  const Size cell = getDataSource()->tableCellSizeForIndex(this, index);
  // In a vertical list `place.y` is the lower edge of the cell. With a view of 400, a cell of 100
  // and a place of 900, the offset is -600, which puts the cell's upper edge at the top of the
  // view.
  const Point offset = isUpright() ? Point{0, getViewSize().height - cell.height - place.y} : Point{-place.x, 0};
  scrollTo({std::clamp(offset.x, low.x, high.x), std::clamp(offset.y, low.y, high.y)}, seconds);
}

void QZListTable::setCurrentPageIndex(int index, float) { offsetToIndex(index, 0); }

int QZListTable::getCurrentPageIndex() const { return getCellCount() > 0 ? getVisibleRange().last + 1 : 0; }

void QZListTable::setCurrentOffsetByPercent(float percent) {
  // With a view of 400 and content of 1000 the room is -600: 0 gives -600, the top, .25 gives -450
  // and 1 gives 0, the bottom. Content shorter than the view stays at the top whatever the
  // percentage.
  if (isUpright()) setContentOffset({0, (getRoom() > 0 ? 1 : 1 - percent) * getRoom()});
}

float QZListTable::getCurrentOffsetInPercent() const {
  // The inverse of the setter: -450 of -600 gives .25. Pulling beyond an end gives values below 0
  // or above 1. The test of the room also avoids a division by zero.
  return isUpright() && getRoom() < 0 ? 1 - getContentOffset().y / getRoom() : 0;
}

// --- The scroll bar

void QZListTable::scrollingByScrollBar(float percent) {
  setIsNoticDelegate(false);  // otherwise the bar's own movement would come back to it
  setCurrentOffsetByPercent(percent);
}

// Must follow the last `scrollingByScrollBar`: until then the delegate hears nothing of any
// scrolling.
void QZListTable::scrollDoneByScrollBar() { setIsNoticDelegate(true); }

float QZListTable::scrollablePercentage() {
  if (getDirection() == Direction::both) return 0;
  const Size view = getViewSize(), all = getContentSize();
  const float inView = isUpright() ? view.height / all.height : view.width / all.width;
  // The share of the content that is out of view: a view of 400 on content of 1000 gives .6.
  return inView < 1 ? 1 - inView : 0;
}

void QZListTable::scrollBarVisibleChanged(bool visible) {
  // Stores the new state and leaves if it equals the old one, so repeated calls don't shift the
  // list twice.
  if (visible != std::exchange(isScrollBarHidden_, !visible)) return;
  setPosition(visible ? getPosition() - getOffsetWithScrollBar() : getPosition() + getOffsetWithScrollBar());
}

// --- Scrolling

void QZListTable::didScroll() {
  if (getScrollDistance().length() > maxScrollDistance_.length()) maxScrollDistance_ = getScrollDistance();
  CellTable::didScroll();
  const float step = getScrollDistance().y, y = getContentOffset().y;
  // Only a step that leads further out counts, so a list on its way back isn't stopped.
  const bool pastItsEnd = (step > 0 && y > getMaxOffset().y) || (step < 0 && y < getMinOffset().y);
  if (isUpright() && pastItsEnd) setScrollDistance({});  // stops gliding
  auto* delegate = getScrolledDelegate();
  if (getIsNoticDelegate() && delegate) delegate->tableScrolled(getCurrentOffsetInPercent());
}

bool QZListTable::touchBegan(Touch* touch) {
  if (!CellTable::touchBegan(touch)) return false;
  // A further finger doesn't clear the record, so it can't make taps count again in the middle of
  // a scroll.
  if (getTouches().size() == 1) maxScrollDistance_ = {};
  return true;
}

void QZListTable::onTouchByCellElement(QZListTableCell* cell, int element) {
  if (!isScrollingFar()) CellTable::onTouchByCellElement(cell, element);
}

void QZListTable::onTouchByCellElementWithExtraObj(QZListTableCell* cell, int element, Object* about) {
  if (!isScrollingFar()) CellTable::onTouchByCellElementWithExtraObj(cell, element, about);
}
