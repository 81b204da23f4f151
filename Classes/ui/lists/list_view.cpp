/*
 * Stacks nodes in one of four directions inside a scroll view. `items_` holds their order and
 * keeps them alive, while `row_` is the parent that shows them; insertions and removals change
 * both and then call `layOut`. This recomputes every position and the content size, and keeps the
 * distance scrolled from the first item. `getHeader` supplies the offset from which that distance
 * is measured.
 */
#include "Classes/ui/lists/list_view.h"

#include <algorithm>

#include "Classes/ui/lists/scroll_view.h"
#include "engine/controls/control.h"
#include "engine/core/lists.h"

bool QZListView::init(Size viewSize, LIST_VIEW_DIR direction) {
  setContentSize(viewSize);
  scrollView_ = QZScrollView::create(viewSize);
  scrollView_->swallowTouches(false);
  addChild(scrollView_);
  row_ = Node::create();
  scrollView_->getContainer()->addChild(row_);
  // Climbs from the row through the scroll view up to this list itself, since colour and opacity
  // reach the items only if every level passes them on.
  for (Node* node = row_; node != getParent(); node = node->getParent()) {
    node->setCascadeColorEnabled(true);
    node->setCascadeOpacityEnabled(true);
  }
  // Comes last because it lays out the items, which needs both the scroll view and the row.
  setListViewDirection(direction);
  return true;
}

void QZListView::setListViewDirection(LIST_VIEW_DIR direction) {
  const bool upright = direction == LIST_VIEW_DIR_TOP_TO_BOTTOM || direction == LIST_VIEW_DIR_BOTTOM_TO_TOP;
  direction_ = direction;
  // Must precede `layOut`, which reads the direction of the scroll view to add up the sizes.
  scrollView_->setDirection(upright ? ScrollView::Direction::vertical : ScrollView::Direction::horizontal);
  layOut();
  turnToHeader();
}

// --- Items

void QZListView::insertListViewItemAtIndex(int index, Node* item) {
  // An index equal to the count is valid and appends.
  if (!item || index < 0 || index > getListItemCount()) return;
  items_.insert(items_.begin() + index, item);
  row_->addChild(item);
  layOut();
}

void QZListView::removeListViewItem(Node* item) {
  if (!removeFrom(items_, item)) return;
  row_->removeChild(item);
  layOut();
}

void QZListView::removeAllListViewItem() {
  items_.clear();
  row_->removeAllChildren();
  layOut();
}

void QZListView::removeDeadListItems() {
  // An item whose parent is no longer the row is dropped. The others keep their places until the
  // next layout.
  std::erase_if(items_, [&](const auto& item) { return item->getParent() != row_; });
}

Node* QZListView::getListItemByIndex(int index) const {
  return index >= 0 && index < getListItemCount() ? items_[static_cast<size_t>(index)].get() : nullptr;
}

void QZListView::setEnabled(bool enabled) {
  // The copy keeps the loop valid and the items alive if one of them changes the list when
  // switched.
  const auto items = items_;
  for (const auto& item : items) {
    // An item's own switch goes before that of a plain control. Items that are neither are left as
    // they are.
    if (auto* switched = dynamic_cast<QZListViewItemProtocal*>(item.get()))
      switched->setEnabled(enabled);
    else if (auto* control = dynamic_cast<Control*>(item.get()))
      control->setEnabled(enabled);
  }
}

// --- Positions

void QZListView::layOut() {
  // Must be read before the sizes change. For example, from top to bottom with a view of 100 and
  // content of 300, the header is at -200, so an offset of -150 means 50 scrolled. After adding an
  // item of 40 the header is -240 and the offset becomes -190.
  const Point scrolled = scrollView_->getContentOffset() - getHeader();
  Size all;
  for (const auto& item : items_) {
    const Size size = item->getContentSize();
    switch (direction_) {
      case LIST_VIEW_DIR_TOP_TO_BOTTOM:
        // Items run down from the row's origin into negative coordinates: heights of 30 and 20
        // give -30 and -50.
        item->setPosition(0, -all.height - size.height);
        break;
      case LIST_VIEW_DIR_BOTTOM_TO_TOP:
        item->setPosition(0, all.height);
        break;
      case LIST_VIEW_DIR_LEFT_TO_RIGHT:
        item->setPosition(all.width, 0);
        break;
      case LIST_VIEW_DIR_RIGHT_TO_LEFT:
        item->setPosition(-all.width - size.width, 0);
        break;
    }
    all = scrollView_->getDirection() == ScrollView::Direction::vertical
              ? Size{std::max(all.width, size.width), all.height + size.height}
              : Size{all.width + size.width, std::max(all.height, size.height)};
  }
  const Size view = scrollView_->getViewSize();
  // At least as large as the view, so that a short list still begins at its proper edge: from top
  // to bottom, 50 of items in a view of 100 hang from y = 100.
  const Size content{std::max(view.width, all.width), std::max(view.height, all.height)};
  row_->setContentSize(all);
  row_->setPosition(direction_ == LIST_VIEW_DIR_RIGHT_TO_LEFT ? content.width : 0,
                    direction_ == LIST_VIEW_DIR_TOP_TO_BOTTOM ? content.height : 0);
  scrollView_->setContentSize(content);
  scrollView_->setBounceableIfNecessary();
  scrollView_->setContentOffset(getHeader() + scrolled);
  // After a removal the restored offset can lie beyond the end of the shorter content.
  scrollView_->relocateContainer(false);
}

/// Returns the scroll offset that shows the first items.
Point QZListView::getHeader() const {
  const Point low = scrollView_->getMinOffset();
  return {direction_ == LIST_VIEW_DIR_RIGHT_TO_LEFT ? low.x : 0, direction_ == LIST_VIEW_DIR_TOP_TO_BOTTOM ? low.y : 0};
}

void QZListView::turnToHeader() { scrollView_->setContentOffset(getHeader()); }

void QZListView::setScrollable(bool scrollable) { scrollView_->setTouchEnabled(scrollable); }

void QZListView::setClippingToBounds(bool clipping) { scrollView_->setClippingToBounds(clipping); }
