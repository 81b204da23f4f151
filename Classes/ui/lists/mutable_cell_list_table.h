#pragma once
#include "Classes/ui/lists/list_table.h"

/// A list's data source whose cells differ in size.
class QZMutableCellTableViewDataSource : public TableViewDataSource {
 public:
  /// Index -1 asks for the usual size.
  virtual Size cellSizeForTable(TableView* table, int index) = 0;

  Size cellSizeForTable(TableView* table) final { return cellSizeForTable(table, -1); }
  Size tableCellSizeForIndex(TableView* table, int index) final { return cellSizeForTable(table, index); }
};

/// The list for such a source: rows that unfold, texts of any length.
class QZMutableCellListTable : public QZListTable {
 public:
  static QZMutableCellListTable* create(QZMutableCellTableViewDataSource* source, Size viewSize, int tag = kNoTag) {
    return showing(source, make<QZMutableCellListTable>(viewSize, tag));
  }
};
