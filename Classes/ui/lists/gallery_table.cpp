/*
 * Brings a card to the centre whenever a movement ends: a release, dropped touches, a slow glide
 * or a pull beyond an end. The nearest used cell is chosen, the delegate hears of the change, and
 * the table then moves. An immediate move reports its arrival directly; an animated one does so
 * from `didScroll`. The flags `aligning_` and `placing_` keep `didScroll` from choosing another
 * card on the way.
 */
#include "Classes/ui/lists/gallery_table.h"

#include <algorithm>
#include <cmath>

namespace {

float middleOf(const TableViewCell& cell) { return cell.getBoundingBox().center().x; }

}  // namespace

void QZGalleryTable::reset() {
  centred_ = TableViewCell::kNoIndex;
  // Set before the base reset, so scrolling caused by it doesn't centre a card. `placeAt` clears
  // the flag.
  placing_ = true;
  CellTable::reset();
  placeAt(getMaxOffset());
  alignCenterCell();
}

bool QZGalleryTable::getCellIdxInView(int& first, int& last) const {
  const Range range = getCellCount() > 0 ? getVisibleRange() : Range{0, 0};
  first = range.first;
  last = range.last;
  return getCellCount() > 0;
}

float QZGalleryTable::calcCellPosInView(const TableViewCell* cell) const {
  return (middleOf(*cell) + getContentOffset().x) / getViewSize().width;
}

// --- Centring

void QZGalleryTable::placeAt(Point offset) {
  placing_ = true;
  stopMoving();
  setContentOffset(offset);
  placing_ = false;
}

void QZGalleryTable::alignCellToCenter(int index, bool animated) {
  if (index < 0 || index >= getCellCount()) return;
  // A card far from the view may have no cell yet. Jumping to its place first gives the table a
  // chance to create it; if there is still none, nothing is centred.
  if (!cellAtIndex(index)) placeAt(-_offsetFromIndex(index));
  // Strong references keep both cells alive while the delegate's calls run, whatever those calls
  // do to the table.
  const Ref<TableViewCell> cell = cellAtIndex(index), before = getLastCenteredCell();
  if (!cell) return;
  const Weak<QZGalleryTableDelegate> delegate = getGalleryTableDelegate();
  if (delegate && before && before != cell) delegate->tableCellWillBeUnCentered(this, before);
  centred_ = index;
  if (delegate) delegate->tableCellWillBeCentered(this, cell);

  stopMoving();
  // In a view 300 wide, a cell whose middle is at 450 needs the offset 150 - 450 = -300.
  const Point target{getViewSize().width / 2 - middleOf(*cell), 0};
  // A card less than 1 away counts as centred: nothing moves and its arrival is reported at once.
  const bool far = std::abs(target.x - getContentOffset().x) >= 1;
  aligning_ = far && animated;
  if (aligning_) return setContentOffset(target, true);
  if (far) placeAt(target);
  if (delegate) delegate->tableCellDidBeCentered(this, cell);
}

void QZGalleryTable::alignNextCellToCenter() {
  // At the last card the index stays the same, so that card is centred again. Before the first
  // card it becomes -1, which `alignCellToCenter` ignores.
  if (getLastCenteredCell()) alignCellToCenter(std::min(centred_ + 1, getCellCount() - 1), false);
}

void QZGalleryTable::alignPrevCellToCenter() {
  if (getLastCenteredCell()) alignCellToCenter(centred_ - 1, false);
}

void QZGalleryTable::alignCenterCell() {
  // If the table is pulled beyond its end, it will return: the cell that will then be in the centre counts.
  const float middle = getViewSize().width / 2 - std::clamp(getContentOffset().x, getMinOffset().x, getMaxOffset().x);
  const TableViewCell* nearest = nullptr;
  constexpr float kRounding = .01f;
  const auto distance = [&](const TableViewCell& cell) { return std::abs(middleOf(cell) - middle); };
  // Distances that differ by no more than the tolerance count as a tie, and the later cell in the
  // sequence wins.
  for (const auto& cell : getUsedCells())
    if (!nearest || distance(*cell) <= distance(*nearest) + kRounding) nearest = cell;
  if (nearest) alignCellToCenter(nearest->getIndex(), true);
}

// --- Scrolling

void QZGalleryTable::tellPlaces() {
  const Weak<QZGalleryTableDelegate> delegate = getGalleryTableDelegate();
  // A copy, because the delegate may change the table during the loop. The weak pointer is tested
  // again for each cell for the same reason.
  const auto cells = getUsedCells();
  for (const auto& cell : cells)
    if (delegate) delegate->tableCellPosInViewUpdated(this, cell, calcCellPosInView(cell));
}

void QZGalleryTable::didScroll() {
  CellTable::didScroll();
  tellPlaces();
  if (placing_ || isDragging()) return;
  if (aligning_) {
    if (isMoving()) return;
    aligning_ = false;
    TableViewCell* cell = getLastCenteredCell();
    if (auto* delegate = getGalleryTableDelegate(); delegate && cell) delegate->tableCellDidBeCentered(this, cell);
    return;
  }
  const float x = getContentOffset().x;
  // A last step of 1 or less counts as the end of a glide, so the centring takes over before the
  // table has quite stopped.
  const bool atRest = std::abs(getScrollDistance().x) <= 1, outside = x < getMinOffset().x || x > getMaxOffset().x;
  if (atRest || outside) alignCenterCell();
}

void QZGalleryTable::letGo() {
  aligning_ = false;
  CellTable::letGo();
  // If the table still glides, `didScroll` centres a card later.
  if (!isMoving()) alignCenterCell();
}

void QZGalleryTable::dropTouches() {
  // Read before the base call, which can end the dragging.
  const bool held = isDragging();
  CellTable::dropTouches();
  if (held && !isMoving()) alignCenterCell();
}
