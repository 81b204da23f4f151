#pragma once
#include "Classes/ui/lists/list_table_cell.h"

/// A table of QZListTableCells. It is the delegate of cells that have none, and forwards their calls.
class CellTable : public TableView, public QZListTableCellDelegate {
 public:
  QZ_PROPERTY(Weak<QZListTableCellDelegate>, getCellDelegate, setCellDelegate);

  /// Applies to the table and all its cells, also those that are kept for reuse.
  virtual void setEnabled(bool enabled);
  /// Stops scrolling and reloads all data.
  virtual void reset();

  void onTouchByCellElement(QZListTableCell* cell, int element) override;
  void onTouchByCellElementWithExtraObj(QZListTableCell* cell, int element, Object* about) override;
  void onCellRemovedFinished(QZListTableCell* cell, int element) override;

 protected:
  void _setIndexForCell(int index, TableViewCell* cell) override;
  template <class Call>
  void forEachCell(Call call) {
    for (const auto* cells : {&getUsedCells(), &getFreeCells()})
      for (const auto& cell : std::vector(*cells)) call(*cell);
  }
};
