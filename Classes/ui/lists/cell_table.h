#pragma once
#include "Classes/ui/lists/list_table_cell.h"

/// A table of QZListTableCells. Unless they have another delegate it is theirs, and hands on what they tell.
class CellTable : public TableView, public QZListTableCellDelegate {
 public:
  QZ_PROPERTY(Weak<QZListTableCellDelegate>, getCellDelegate, setCellDelegate);

  /// The table itself and its cells, those that wait to be shown included.
  virtual void setEnabled(bool enabled);
  /// Stands still and asks for everything anew.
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
