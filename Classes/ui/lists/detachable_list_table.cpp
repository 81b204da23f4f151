/*
 * Fills two parallel arrays in one pass over the data source: where each cell's row starts along
 * the scroll direction, and where the cell lies across the row. The offset lookup then combines
 * both.
 */
#include "Classes/ui/lists/detachable_list_table.h"

void QZDetachableListTable::_updateCellPositions() {
  const bool upright = getDirection() != Direction::horizontal;
  const auto along = [&](Size size) { return upright ? size.height : size.width; };
  const auto across = [&](Size size) { return upright ? size.width : size.height; };
  const float cell = across(getCellContentSize()), step = cell + getSpacing();
  const bool sideBySide = getFillRule() == FILL_RULE_SIDE_BY_SIDE && cell > 0 && along(getCellContentSize()) > 0;

  TableViewDataSource* source = getDataSource();
  const int count = source ? source->numberOfCellsInTableView(this) : 0;
  cellOffsets_.clear();
  across_.clear();
  float end = 0;
  for (int i = 0; i < count;) {
    const Size row = source->tableCellSizeForIndex(this, i);
    float place = 0;
    // The first cell of a row is placed without a test, so `i` advances even if the row is narrow.
    // With cells of 50, spacing 10 and a row of 170, cells land at 0, 60 and 120.
    do {
      cellOffsets_.push_back(end);
      across_.push_back(place);
      place += step;
    } while (++i < count && sideBySide && across(row) - place + getSpacing() > cell);
    end += along(row);
  }
  // One closing entry, the end of the last row. An empty list has just this 0.
  cellOffsets_.push_back(end);
}

Point QZDetachableListTable::__offsetFromIndex(int index) const {
  const Point place = QZListTable::__offsetFromIndex(index);
  const auto at = static_cast<size_t>(index);
  const float across = at < across_.size() ? across_[at] : 0;
  return getDirection() == Direction::horizontal ? Point{place.x, across} : Point{across, place.y};
}
