/*
 * Lays out one page of an item list as a grid of cells and turns the touches of one finger into
 * taps and drags. setPage has to come before loadPage, which fills the cells from the stored list
 * and range. A touch makes a cell active through press and starts a short timer; takeOut may then
 * empty the cell and keep its item in dragged_. Ending and cancelling both go through letGo, which
 * clears this state before the tap or drag is reported to the delegate.
 */
#include "Classes/boards/items/item_page.h"

#include "Classes/ui/layout/layout.h"
#include "engine/stage/director.h"
#include "engine/touch/touch_dispatcher.h"

using namespace ui;

bool QZItemPage::init() {
  // This node holds nothing but cells, because a child's position in it serves as the cell's
  // index. The background is therefore added to the page itself.
  contentNode_ = Node::create();
  addChild(contentNode_);
  return true;
}

void QZItemPage::setPageBackground(Node* background) { lay(*this, {{background, at(kCentre), Node::kNoTag, -1}}); }

// --- Cells

void QZItemPage::setPage(QZItemDataSource* list, unsigned index) {
  list_ = list;
  // The range is a copy, so a change in the list's paging isn't noticed here until setPage is
  // called again.
  page_ = list->getPage(index);
}

QZItem* QZItemPage::itemAtIndex(unsigned index) const {
  // With first = 20 and items = 5, index 4 gives the list's item 24 and index 5 gives null.
  return index < page_.items ? list_->getItems()[page_.first + index].get() : nullptr;
}

void QZItemPage::loadPage() {
  // The active cell is released while it still has its old item, so the delegate hears of it
  // before the contents change.
  press(nullptr);
  const auto [width, height] = getContentSize();
  const auto& grid = list_->getGrid();
  const Point half = getCellOffset() != Point() ? getCellOffset()
                                                : Point{width / 2 / static_cast<float>(grid.columns),
                                                        height / 2 / static_cast<float>(grid.rows)};
  for (unsigned i = 0; i < page_.cells; ++i) {
    QZItemPageCell* cell = pageCellAtIndex(i);
    if (!cell) contentNode_->addChild(cell = QZItemPageCell::create(), 0, static_cast<int>(i));
    QZItem* item = itemAtIndex(i);
    cell->setData(item, item ? list_->getAmountOf(*item) : 0);
    // Cells that hold an item stay open even beyond openCells: with 7 items and 5 open cells, the
    // lock starts at index 7; with 3 items, at index 5.
    cell->setState(i < std::max(page_.items, page_.openCells) ? QZItemPageCell::NORMAL : QZItemPageCell::LOCKED);
    // Centres lie at odd multiples of the half distance: with half.x = 30, the columns are at 30,
    // 90 and 150. Rows count down from the top edge, so y is subtracted from the height.
    const Point middle{half.x * static_cast<float>(2 * (i % grid.columns) + 1),
                       height - half.y * static_cast<float>(2 * (i / grid.columns) + 1)};
    const auto [cellWidth, cellHeight] = cell->getContentSize();
    cell->setPosition(getFirstCellPos() + middle - Point{cellWidth / 2, cellHeight / 2});
  }
  while (getPageAllCells().size() > page_.cells) getPageAllCells().back()->removeFromParent();
}

QZItemPageCell* QZItemPage::pageCellAtIndex(unsigned index) const {
  return index < getPageAllCells().size() ? static_cast<QZItemPageCell*>(getPageAllCells()[index].get()) : nullptr;
}

QZItemPageCell* QZItemPage::pageCellContainsItem(const QZItem* item) const {
  // The loop ends at the first missing index. A null item matches the first empty cell.
  for (unsigned i = 0; QZItemPageCell* cell = pageCellAtIndex(i); ++i)
    if (cell->getData() == item) return cell;
  return nullptr;
}

// --- Touches

void QZItemPage::onEnter() {
  TableViewCell::onEnter();
  director().touches().add(this, getPageTouchPriority(), false);
}

void QZItemPage::onExit() {
  // Cancels while the page is still set up, so that a dragged item returns to its cell.
  if (touch_) touchCancelled(touch_);
  director().touches().remove(this);
  TableViewCell::onExit();
}

void QZItemPage::press(QZItemPageCell* cell) {
  QZItemPageDelegate* delegate = getPageDelegate();
  if (QZItemPageCell* old = std::exchange(activeCell_, cell)) {
    old->setIsActive(false);
    if (delegate) delegate->pageCellBecameInactive(this, old);
  }
  if (!cell) return;
  // The cell is darkened before the delegate is told, so that QZItemTable can undo it when cell
  // touches are off.
  cell->setIsActive(true);
  if (delegate) delegate->pageCellBecameActive(this, cell);
}

bool QZItemPage::touchBegan(Touch* touch) {
  constexpr float kHold = .03f;
  // One finger at a time: others are refused until letGo has cleared touch_.
  if (touch_ || !isOnShow()) return false;
  for (unsigned i = 0; QZItemPageCell* cell = pageCellAtIndex(i); ++i) {
    if (!touch->isOn(*cell)) continue;
    touch_ = touch;
    press(cell);
    scheduleOnce(&QZItemPage::takeOut, kHold);
    return true;
  }
  return false;
}

void QZItemPage::touchMoved(Touch* touch) {
  if (touch_ != touch) return;
  // Nothing presses the cell again if the finger comes back, so leaving it once rules out a tap.
  if (activeCell_ && !touch->isOn(*activeCell_)) press(nullptr);
  if (!isScheduled(&QZItemPage::takeOut)) takeOut(0);  // retry: the delegate may allow dragging by now
  if (dragged_.cell && getPageDelegate()) getPageDelegate()->cellIsDragging(touch, this, dragged_.cell);
}

void QZItemPage::touchEnded(Touch* touch) {
  if (touch_ != touch) return;
  // Taken before letGo clears the members. The references also keep the cells alive while the
  // delegate reacts.
  const Ref<QZItemPageCell> touched = activeCell_.get(), dragged = dragged_.cell.get();
  letGo();
  QZItemPageDelegate* delegate = getPageDelegate();
  if (!delegate) return;
  // A tap and a drag never come from the same touch, since takeOut clears the active cell when a
  // drag starts.
  if (touched && touch->isOn(*touched)) delegate->pageCellTouched(this, touched, 0);
  if (dragged) delegate->cellDraggingEnded(touch, this, dragged);
}

void QZItemPage::touchCancelled(Touch* touch) {
  if (touch_ != touch) return;
  const Ref<QZItemPageCell> dragged = dragged_.cell.get();
  const Ref<QZItem> item = dragged_.item;
  letGo();
  if (!dragged) return;
  // The item is put back first, so the delegate finds the cell filled.
  dragged->setData(item);
  if (getPageDelegate()) getPageDelegate()->cellDraggingCancelled(this, dragged);
}

void QZItemPage::letGo() {
  touch_ = nullptr;
  dragged_ = {};
  unschedule(&QZItemPage::takeOut);
  press(nullptr);
}

// --- Dragging

/// Called when the finger has rested on a cell for a moment.
void QZItemPage::takeOut(float) {
  constexpr float kStray = 18;
  const Ref<QZItemPageCell> cell = activeCell_.get();
  QZItemPageDelegate* delegate = getPageDelegate();
  // A finger that has strayed 18 units or more from its start is taken to be scrolling, and no
  // drag starts.
  if (!cell || !touch_ || !delegate || touch_->getLocation().distance(touch_->getStartLocation()) >= kStray) return;
  const Ref<QZItem> item = cell->getData();
  // The delegate is asked while the cell still shows its item. The reference above keeps that item
  // alive once the cell is emptied.
  if (!delegate->cellIsReadyToBeDragged(touch_, this, cell)) return;
  cell->setData(nullptr);
  press(nullptr);
  dragged_ = {cell, item};
}
