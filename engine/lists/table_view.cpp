/*
 * Keeps cells on stage only for the visible part of a list and reuses them for other rows.
 * `layOut` asks the data source for count and sizes, fills `cellOffsets_`, resizes the content and
 * places the cells in use. `showCells` then moves cells outside the visible range from `used_` to
 * `free_` and requests the missing ones. Lookups are binary searches, so `cellOffsets_` must
 * ascend and `used_` must stay sorted by index.
 */
#include "engine/lists/table_view.h"

#include <algorithm>

#include "engine/core/lists.h"

namespace engine {
namespace {

constexpr int kNoIndex = TableViewCell::kNoIndex;
constexpr size_t kMaxFree = 64;  // limit for data sources that never reuse cells

}  // namespace

TableView* TableView::create(TableViewDataSource* source, Size viewSize, Node* container) {
  auto* table = make<TableView>(viewSize, container);
  table->setDataSource(source);
  table->reloadData();
  return table;
}

void TableView::setVerticalFillOrder(FillOrder order) {
  if (std::exchange(fillOrder_, order) != order && !used_.empty()) reloadData();
}

void TableView::setViewSize(Size size) {
  // Must be read before the size changes, because the top offset depends on the view height.
  const float wayFromTop = getWayFromTop();
  ScrollView::setViewSize(size);
  sizeContent(wayFromTop, false);
  showCells();
}

// --- Layout

void TableView::_updateCellPositions() {
  // Without a source, the table is empty and the list is {0}. Heights of 40, 60 and 50 give {0,
  // 40, 100, 150}.
  const int count = source_ ? source_->numberOfCellsInTableView(this) : 0;
  cellOffsets_.assign(1, 0);
  cellOffsets_.reserve(static_cast<size_t>(count) + 1);
  for (int i = 0; i < count; ++i) {
    const Size size = source_->tableCellSizeForIndex(this, i);
    cellOffsets_.push_back(cellOffsets_.back() + (isHorizontal() ? size.width : size.height));
  }
}

int TableView::__indexFromOffset(Point place) const {
  const auto begin = cellOffsets_.begin(), end = cellOffsets_.end();
  // With {0, 50, 100}, the position 50 belongs to index 1: `next` points to 100, and the second
  // search finds the first cell that starts at 50. Positions before the start give 0.
  const auto next = std::upper_bound(begin, end, isHorizontal() ? place.x : place.y);
  if (next == end) return kNoIndex;
  return next == begin ? 0 : static_cast<int>(std::lower_bound(begin, next, next[-1]) - begin);
}

int TableView::__endIndexFromOffset(Point place) const {
  const auto begin = cellOffsets_.begin(), end = cellOffsets_.end();
  // A cell that starts exactly here doesn't count: with {0, 50, 100}, the position 50 gives index
  // 0.
  const auto next = std::lower_bound(begin, end, isHorizontal() ? place.x : place.y);
  if (next == end) return kNoIndex;
  return next == begin ? 0 : static_cast<int>(next - begin) - 1;
}

Point TableView::__offsetFromIndex(int index) const {
  const float offset = cellOffsets_[static_cast<size_t>(std::clamp(index, 0, getCellCount()))];
  return isHorizontal() ? Point{offset, 0} : Point{0, offset};
}

Point TableView::fromBeginning(Point place) const {
  return fillsFromTop() ? Point{place.x, getContentSize().height - place.y} : place;
}

int TableView::_indexFromOffset(Point place) const { return __indexFromOffset(fromBeginning(place)); }

int TableView::_endIndexFromOffset(Point place) const { return __endIndexFromOffset(fromBeginning(place)); }

Point TableView::_offsetFromIndex(int index) const {
  const Point place = __offsetFromIndex(index);
  if (!fillsFromTop()) return place;
  // The lower edge of a row is the start of the next one.
  const auto next = std::upper_bound(cellOffsets_.begin(), cellOffsets_.end() - 1, place.y);
  // The search leaves out the total length, so `next` is valid for the last row, too. With three
  // rows of 50, index 0 is placed at 100 and index 2 at 0.
  return {place.x, getContentSize().height - *next};
}

void TableView::_setIndexForCell(int index, TableViewCell* cell) {
  cell->setAnchorPoint({});
  cell->setPosition(_offsetFromIndex(index));
  cell->setIndex(index);
}

void TableView::sizeContent(float wayFromTop, bool keepRows) {
  const float length = cellOffsets_.back();
  const Size view = getViewSize();
  setContentSize(isHorizontal() ? Size{length, view.height} : Size{view.width, length});
  // The shift keeps the distance to the top. In a view of 100, the top of 300 points is at offset
  // −200; if the content grows to 350, it is at −250, and the shift is 0 − 50. Otherwise the
  // offset itself stays.
  const bool hangs = fillsFromTop() && (keepRows || wayFromTop <= 0);
  contentResized({0, hangs ? wayFromTop - getWayFromTop() : 0});
}

void TableView::layOut(bool keepRows) {
  // An empty table counts as being at its top, so a top-down table first shows its start.
  const float wayFromTop = getCellCount() > 0 ? getWayFromTop() : 0;
  _updateCellPositions();
  sizeContent(wayFromTop, keepRows);
  for (auto& cell : used_) _setIndexForCell(cell->getIndex(), cell);
  if (getCellCount() > 0) return didScroll();
  showCells();  // an empty table doesn't scroll
}

void TableView::reloadData() {
  // `retire` changes `used_`, so the loop needs its own list. The cells are in `free_` before
  // `layOut` requests new ones.
  const auto leaving = std::exchange(used_, {});
  for (auto& cell : leaving) retire(cell);
  layOut(false);
}

void TableView::updateCellAtIndex(int index) {
  if (TableViewCell* cell = cellAtIndex(index)) {
    retire(cell);
    showCells();
  }
}

void TableView::insertCellAtIndex(int index) { renumber(index, 1); }

void TableView::removeCellAtIndex(int index) {
  // Has to leave before the others are renumbered: with 3, 4, 5 in use, removing 4 turns 5 into 4,
  // and both would have the same index.
  if (TableViewCell* cell = cellAtIndex(index)) retire(cell);
  renumber(index + 1, -1);
}

void TableView::renumber(int from, int by) {
  for (auto& cell : used_)
    if (cell->getIndex() >= from) cell->setIndex(cell->getIndex() + by);
  layOut(true);
}

// --- Visible cells

void TableView::didScroll() {
  ScrollView::didScroll();
  showCells();
}

TableView::Range TableView::getVisibleRange() const {
  const Node& container = *getContainer();
  const Point offset = getContentOffset();
  const float left = -offset.x / container.getScaleX(), low = -offset.y / container.getScaleY();
  const float right = left + getViewSize().width / container.getScaleX();
  const float high = low + getViewSize().height / container.getScaleY();
  const int first = _indexFromOffset({left, fillsFromTop() ? high : low});
  const int last = _endIndexFromOffset({right, fillsFromTop() ? low : high});
  const int end = getCellCount() - 1;
  // A position beyond the end counts as the last cell, for example if the content is shorter than
  // the view.
  return {first == kNoIndex ? end : first, last == kNoIndex ? end : last};
}

void TableView::showCells() {
  // The data source may release the table or itself while it is asked for cells.
  const Ref<Object> self(this), source = keepAlive(source_.get());
  const Range range = getCellCount() > 0 ? getVisibleRange() : Range{0, -1};
  // Adding or removing a cell may reload the table. The inner call has then updated all cells, and this one stops.
  const unsigned turn = ++layoutCount_;
  while (turn == layoutCount_ && !used_.empty() && used_.front()->getIndex() < range.first) retire(used_.front());
  while (turn == layoutCount_ && !used_.empty() && used_.back()->getIndex() > range.last) retire(used_.back());
  // Cells outside the range have left by now, so the data source can reuse them here.
  for (int i = range.first; i <= range.last && turn == layoutCount_; ++i)
    if (!cellAtIndex(i)) showCell(i);
}

void TableView::showCell(int index) {
  // The data source may have fewer cells than at the last reload.
  if (!source_ || index >= source_->numberOfCellsInTableView(this)) return;
  const unsigned turn = layoutCount_;
  const Ref<TableViewCell> cell = source_->tableCellAtIndex(this, index);
  // After a reload inside the callback, the inner `showCells` has done the work, and this cell is
  // outdated.
  if (!cell || turn != layoutCount_) return;
  removeFrom(free_, cell);  // some data sources keep cells themselves
  _setIndexForCell(index, cell);
  // Listed before `addChild`, so that a reload during that call finds the cell and can retire it.
  used_.insert(placeOf(index), cell);
  getContainer()->addChild(cell);
}

// Takes its own reference, because callers pass elements of `used_`, which the first line removes.
void TableView::retire(Ref<TableViewCell> cell) {
  removeFrom(used_, cell);
  if (pressed_ == cell) press(nullptr);
  getContainer()->removeChild(cell);
  cell->setIndex(kNoIndex);
  free_.push_back(cell);
  if (free_.size() > kMaxFree) free_.erase(free_.begin());
}

std::vector<Ref<TableViewCell>>::const_iterator TableView::placeOf(int index) const {
  return std::lower_bound(used_.begin(), used_.end(), index,
                          [](const auto& cell, int wanted) { return cell->getIndex() < wanted; });
}

TableViewCell* TableView::cellAtIndex(int index) const {
  const auto at = placeOf(index);
  return at != used_.end() && (*at)->getIndex() == index ? at->get() : nullptr;
}

TableViewCell* TableView::reuse(const std::type_info& kind) {
  const auto at = std::find_if(free_.begin(), free_.end(), [&](const auto& cell) { return typeid(*cell) == kind; });
  if (at == free_.end()) return nullptr;
  const Ref<TableViewCell> cell = std::move(*at);
  free_.erase(at);
  // The free list has given up its reference, and the local one ends on return, but the caller
  // gets a plain pointer.
  holdThisFrame(cell);
  return cell;
}

// --- Taps

void TableView::press(TableViewCell* cell) {
  const Ref<TableViewCell> before = pressed_.get();
  pressed_ = cell;
  if (before) before->setHighlighted(false);
  if (cell) cell->setHighlighted(true);
}

bool TableView::touchBegan(Touch* touch) {
  const bool caught = isMoving();  // a touch that stops the movement doesn't select a cell
  if (!ScrollView::touchBegan(touch)) return false;
  const Point place = touch->getLocationIn(*getContainer());
  // The bounds are checked because `_indexFromOffset` gives 0 for a place before the start, too.
  const bool onCell = !caught && getTouches().size() == 1 && Rect({}, getContentSize()).contains(place);
  press(onCell ? cellAtIndex(_indexFromOffset(place)) : nullptr);
  return true;
}

void TableView::touchMoved(Touch* touch) {
  if (touch->getLocation().distance(touch->getStartLocation()) >= Touch::kTapSlack) press(nullptr);
  ScrollView::touchMoved(touch);
}

void TableView::touchEnded(Touch* touch) {
  // Held across the base call. If the cell is retired meanwhile, its index is kNoIndex and no tap
  // is reported.
  const Ref<TableViewCell> cell = pressed_.get();
  press(nullptr);
  ScrollView::touchEnded(touch);
  auto* delegate = dynamic_cast<TableViewDelegate*>(getDelegate());
  if (!delegate || !cell || cell->getIndex() == kNoIndex) return;
  const Ref<Object> alive = keepAlive(delegate);
  delegate->tableCellTouched(this, cell);
}

void TableView::dropTouches() {
  press(nullptr);
  ScrollView::dropTouches();
}

}  // namespace engine
