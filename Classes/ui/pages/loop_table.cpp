/*
 * Sets up the table of a carousel and passes its enabled state on to the cells.
 */
#include "Classes/ui/pages/loop_table.h"

QZLoopTable* QZLoopTable::create(TableViewDataSource* source, Size viewSize, Node* container) {
  auto* table = make<QZLoopTable>(viewSize, container);
  table->setDirection(Direction::horizontal);
  table->setDataSource(source);
  table->reloadData();
  return table;
}

void QZLoopTable::setEnable(bool enabled) {
  // Includes the free cells, which would otherwise return with their old state when they are used
  // again.
  for (const auto* cells : {&getUsedCells(), &getFreeCells()})
    for (const auto& cell : *cells)
      if (auto* page = dynamic_cast<QZLoopTableCell*>(cell.get())) page->setEnabled(enabled);
}
