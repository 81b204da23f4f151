#pragma once
#include "Classes/ui/lists/list_table.h"

/// A list whose rows may contain several cells side by side, for icons. The data source returns the size of the whole
/// row for the first cell of a row. Further cells are added while more than the width of a cell is left.
class QZDetachableListTable : public QZListTable {
 public:
  enum FILL_RULE : int { FILL_RULE_ONE_A_ROW = 0, FILL_RULE_SIDE_BY_SIDE = 1 };

  static QZDetachableListTable* create(Size viewSize, int tag = kNoTag) {
    return make<QZDetachableListTable>(viewSize, tag);
  }
  static QZDetachableListTable* create(TableViewDataSource* source, Size viewSize, int tag = kNoTag) {
    return showing(source, create(viewSize, tag));
  }

  // Changes take effect at the next `reset`.
  QZ_PROPERTY(FILL_RULE, getFillRule, setFillRule, FILL_RULE_ONE_A_ROW);
  QZ_PROPERTY(float, getSpacing, setSpacing);                 ///< between the cells of a row
  QZ_PROPERTY(Size, getCellContentSize, setCellContentSize);  ///< the size of a cell that shares its row

 protected:
  void _updateCellPositions() override;
  Point __offsetFromIndex(int index) const override;

 private:
  std::vector<float> across_;  // the left edge of each cell in its row
};
