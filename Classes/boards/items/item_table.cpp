/*
 * Shows an item list in pages and stands between those pages and the board. The pages report to
 * the table, which passes taps to the item table delegate and drags to the page delegate, after
 * checks of its own. A watcher calls reloadData, which replaces the list by its current one before
 * the pages are rebuilt.
 */
#include "Classes/boards/items/item_table.h"

#include "Classes/boards/items/items_watcher.h"

bool QZItemTable::initWithDataSource(QZItemDataSource* list, int use) {
  if (!list) return false;
  // Set before the table view is created, because that view gets this object as its data source,
  // whose functions read list_.
  list_ = list;
  use_ = use;
  if (!initWithScrollView(TableView::create(this, list->getGrid().pageSize))) return false;
  addChild(ItemsWatcher::create({this, &QZItemTable::reloadData}));
  return true;
}

void QZItemTable::setDataSource(QZItemDataSource* list) {
  // Null keeps the present list and just reloads it.
  if (list) list_ = list;
  reloadData();
}

void QZItemTable::reloadData() {
  list_ = list_->current();
  QZPageView::reloadData();
}

Node* QZItemTable::getPageByIndex(int index) { return static_cast<TableView*>(getScrollView())->cellAtIndex(index); }

QZItemPageCell* QZItemTable::getCellContainsItem(const QZItem* item) {
  for (const auto& page : static_cast<TableView*>(getScrollView())->getUsedCells())
    if (auto* cell = static_cast<QZItemPage*>(page.get())->pageCellContainsItem(item)) return cell;
  return nullptr;
}

// --- Touches

bool QZItemTable::isCurrent(const QZItemPage* page) { return page->getIndex() == getCurrentPageIndexActually(); }

void QZItemTable::pageCellTouched(QZItemPage* page, QZItemPageCell* cell, int tag) {
  QZItemTableDelegate* delegate = getItemTableDelegate();
  // Taps count only on the current page and at rest, so a touch that scrolls or turns pages
  // doesn't choose an item.
  if (delegate && getCellTouchEnabled() && isCurrent(page) && isStill() && !getIsTurningPage())
    delegate->itemCellTouched(this, page, cell, tag);
}

void QZItemTable::pageCellBecameActive(QZItemPage*, QZItemPageCell* cell) {
  // The page has just darkened the cell; this takes it back.
  if (!getCellTouchEnabled()) cell->setIsActive(false);
}

bool QZItemTable::cellIsReadyToBeDragged(Touch* touch, QZItemPage* page, QZItemPageCell* cell) {
  // Only the start of a drag is tied to the current page. The later calls are passed on from any
  // page, so a drag still finishes after the page has been turned.
  return getPageDelegate() && isCurrent(page) && getPageDelegate()->cellIsReadyToBeDragged(touch, page, cell);
}
void QZItemTable::cellIsDragging(Touch* touch, QZItemPage* page, QZItemPageCell* cell) {
  if (getPageDelegate()) getPageDelegate()->cellIsDragging(touch, page, cell);
}
void QZItemTable::cellDraggingEnded(Touch* touch, QZItemPage* page, QZItemPageCell* cell) {
  if (getPageDelegate()) getPageDelegate()->cellDraggingEnded(touch, page, cell);
}
void QZItemTable::cellDraggingCancelled(QZItemPage* page, QZItemPageCell* cell) {
  if (getPageDelegate()) getPageDelegate()->cellDraggingCancelled(page, cell);
}
