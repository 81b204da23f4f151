/*
 * Supplies a table view with item pages and puts the board's marks on their cells. A page is taken
 * from the unused ones or created, gets the table's settings, loads its items, and only then
 * receives states and checkboxes.
 */
#include "Classes/boards/items/item_table_data_source.h"

#include <algorithm>

#include "Classes/ui/layout/layout.h"

QZItemPage* QZItemTableDataSource::createPageByUsage(int use) {
  // A number without a registered creator gives a standard page.
  QZItemPage* page = Creator<QZItemPage>::isKnown(use) ? Creator<QZItemPage>::create(use) : QZItemPage::create();
  const Size size = list_->getGrid().pageSize;
  page->setContentSize(size);
  // Added only on creation, so a reused page keeps its one background.
  if (use == ON_PAPER) page->setPageBackground(ui::patch("frm_board_substrate.png", {size.width - 6, size.height}));
  return page;
}

TableViewCell* QZItemTableDataSource::tableCellAtIndex(TableView* table, int index) {
  const auto& free = table->getFreeCells();  // all unused pages are of the same class
  auto* page = free.empty() ? createPageByUsage(getTableUseFor()) : static_cast<QZItemPage*>(free.back().get());
  // Set on every reuse and before loadPage, which computes the cells' positions from these values.
  page->setFirstCellPos(getFirstCellPos());
  page->setCellOffset(getCellOffset());
  page->setPageDelegate(pagesOwner());
  page->setPageTouchPriority(getPageTouchPriority());
  page->setPage(list_, static_cast<unsigned>(index));
  page->loadPage();
  for (const auto& node : page->getPageAllCells()) {
    auto* cell = static_cast<QZItemPageCell*>(node.get());
    // Follows loadPage, which would reset the marks. Empty cells keep the NORMAL or LOCKED state
    // they got there.
    if (cell->getData()) cell->setState(stateOf(cell->getData()));
    cell->setShowBatchSelectMask(cell->getData() && getIsInBatchSelect());
  }
  return page;
}

int QZItemTableDataSource::stateOf(const QZItem* item) const {
  const auto isIn = [item](const Items& items) { return std::find(items.begin(), items.end(), item) != items.end(); };
  // The order decides between marks: an item in both lists appears as CHOSEN, and either mark wins
  // over dimming.
  if (isIn(getItemsSlected())) return QZItemPageCell::CHOSEN;
  if (isIn(getItemsToBeTicked())) return QZItemPageCell::TICKED;
  // An amount of 0 dims an item even if it is among those ignored for selection.
  const bool isDim = !list_->getAmountOf(*item) || (getCellsUnselected() && !isIn(getItemsIgnoredForSelection()));
  return isDim ? QZItemPageCell::MASKED : QZItemPageCell::NORMAL;
}
