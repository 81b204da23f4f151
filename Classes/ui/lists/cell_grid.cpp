/*
 * Lays out cells in square fields inside a scroll view, and keeps the scroll position when `show`
 * replaces them.
 */
#include "Classes/ui/lists/cell_grid.h"

#include <algorithm>

#include "Classes/ui/layout/layout.h"
#include "Classes/ui/lists/scroll_view.h"

using namespace ui;

bool CellGrid::init(Size view, int columns) {
  columns_ = columns;
  setContentSize(view);
  view_ = QZScrollView::createForReading(view, Node::create());
  lay(*this, {{view_, at(0, 0)}});
  return true;
}

void CellGrid::show(const std::vector<Ref<Node>>& cells) {
  // Must be read before the container changes its size, which moves the minimum.
  const float below = view_->getContentOffset().y - view_->getMinOffset().y;  // the distance from the first row
  Node& all = *view_->getContainer();
  // Rounds up: 5 cells in 4 columns need (5 + 3) / 4 = 2 rows. `columns_` must not be 0.
  const int rows = (static_cast<int>(cells.size()) + columns_ - 1) / columns_;
  all.removeAllChildren();
  const float step = getContentSize().width / static_cast<float>(columns_);
  all.setContentSize({getContentSize().width, static_cast<float>(rows) * step});
  for (int i = 0; i < static_cast<int>(cells.size()); ++i)
    lay(all, {{cells[static_cast<size_t>(i)], at(kTopLeft, (static_cast<float>(i % columns_) + .5f) * step,
                                                 -(static_cast<float>(i / columns_) + .5f) * step)
                                                  .by(kCentre)}});
  view_->setBounceableIfNecessary();
  const float top = view_->getMinOffset().y;
  // If `top` goes from -100 to -150, an offset of -60 becomes -110, still 40 from the first row.
  // The inner `max` keeps the bounds in order when the minimum exceeds the maximum.
  view_->setContentOffset({0, std::clamp(top + below, top, std::max(top, view_->getMaxOffset().y))});
}
