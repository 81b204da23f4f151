#pragma once
#include "Classes/ui/lists/list_table.h"

/// The data source of a list whose cells have different sizes.
class QZMutableCellTableViewDataSource : public TableViewDataSource {
 public:
  /// For index -1, return the default size.
  virtual Size cellSizeForTable(TableView* table, int index) = 0;

  Size cellSizeForTable(TableView* table) final { return cellSizeForTable(table, -1); }
  Size tableCellSizeForIndex(TableView* table, int index) final { return cellSizeForTable(table, index); }
};

/// A list whose cells have different sizes, for texts and for rows that unfold.
class QZMutableCellListTable : public QZListTable {
 public:
  static QZMutableCellListTable* create(QZMutableCellTableViewDataSource* source, Size viewSize, int tag = kNoTag) {
    return showing(source, make<QZMutableCellListTable>(viewSize, tag));
  }
};
