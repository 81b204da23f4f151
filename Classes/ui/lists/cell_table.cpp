/*
 * Stands between the cells and the table's delegate. Each cell without a delegate gets the table
 * as its own when it receives its index, and the table passes the cell's calls on.
 */
#include "Classes/ui/lists/cell_table.h"

void CellTable::setEnabled(bool enabled) {
  setTouchEnabled(enabled);
  forEachCell([&](TableViewCell& cell) {
    if (auto* listed = dynamic_cast<QZListTableCell*>(&cell)) listed->setEnabled(enabled);
  });
}

// Movement is stopped before the reload, on the table and on its container, so that no old action
// shifts the new content.
void CellTable::reset() {
  stopMoving();
  stopAllActions();
  getContainer()->stopAllActions();
  reloadData();
}

void CellTable::_setIndexForCell(int index, TableViewCell* cell) {
  TableView::_setIndexForCell(index, cell);
  cell->setCascadeOpacityEnabled(true);  // the cell then fades with the window
  auto* listed = dynamic_cast<QZListTableCell*>(cell);
  // Cells are reused, so this runs repeatedly for the same cell; a delegate set elsewhere is kept.
  if (listed && !listed->getCellDelegate()) listed->setCellDelegate(this);
}

// The delegate is held weakly: without one, the call is dropped.
void CellTable::onTouchByCellElement(QZListTableCell* cell, int element) {
  if (auto* delegate = getCellDelegate()) delegate->onTouchByCellElement(cell, element);
}

void CellTable::onTouchByCellElementWithExtraObj(QZListTableCell* cell, int element, Object* about) {
  if (auto* delegate = getCellDelegate()) delegate->onTouchByCellElementWithExtraObj(cell, element, about);
}

void CellTable::onCellRemovedFinished(QZListTableCell* cell, int element) {
  if (auto* delegate = getCellDelegate()) delegate->onCellRemovedFinished(cell, element);
}
