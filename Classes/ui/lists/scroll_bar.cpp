/*
 * Moves the block of a scroll bar along its track and turns drags of the block into scrolling. The
 * scroll position isn't stored in a field: `getPercent` reads it back from where the block stands.
 * The list's owner sets the block's position after scrolling, while a drag moves the block first
 * and then tells the delegate the new position. The delegate also supplies the share out of view,
 * from which the block gets its length.
 */
#include "Classes/ui/lists/scroll_bar.h"

#include <algorithm>

#include "Classes/ui/layout/layout.h"

namespace {

// Keeps the block big enough to grab when the list is very long.
constexpr float kShortestBlock = 25;
constexpr float kReach = 5;  // the margin beside the block that also reacts to touches

}  // namespace

bool QZScrollBar::init(Size size, std::string_view trackFrame, std::string_view blockFrame,
                       QZScrollBarDelegate* delegate) {
  QZScale9Sprite* block = ui::patch(blockFrame, {}, {0, 3.5f});
  block->setPreferredSize({size.width, block->getPreferredSize().height});
  return init(size, ui::patch(trackFrame, size, {2, 2}), block, delegate);
}

bool QZScrollBar::init(Size size, QZScale9Sprite* track, QZScale9Sprite* block, QZScrollBarDelegate* delegate) {
  track_ = track;
  block_ = block;
  addChild(track);
  addChild(block);
  // The order matters: the position set last is computed from the lengths of track and block,
  // which the two calls before it settle.
  setScrollBarSize(size);
  setScrollDelegate(delegate);
  setScrollBarBlockPosInPercent(1);
  return true;
}

void QZScrollBar::setScrollDelegate(QZScrollBarDelegate* delegate) {
  scrollDelegate_ = delegate;
  setBlockSizeByScrollLength();
}

void QZScrollBar::setScrollBarSize(Size size) { track_->setPreferredSize(size); }

/// Returns the distance that the block can move.
float QZScrollBar::getWay() const { return track_->getContentSize().height - block_->getContentSize().height; }

float QZScrollBar::getPercent() const {
  const float way = getWay();
  // The inverse of `setScrollBarBlockPosInPercent`. With a way of 60, the block stands at y = 30
  // for 0 and at y = -30 for 1. The check on the way avoids a division by zero.
  return isUpright() && way > 0 ? .5f - block_->getPositionY() / way : 0;
}

void QZScrollBar::setScrollBarBlockPosInPercent(float percent) {
  if (isUpright()) block_->setPositionY((.5f - std::clamp(percent, 0.f, 1.f)) * getWay());
}

void QZScrollBar::setBlockSizeByScrollLength() {
  if (!scrollDelegate_) return;
  // The position must be read before the block is resized, because the way changes with the
  // block's length.
  const float percent = getPercent(), inView = 1 - std::max(scrollDelegate_->scrollablePercentage(), 0.f);
  const Size track = track_->getContentSize(), block = block_->getContentSize();
  // On a track of 200 with .75 out of view the block is 50 long; with .95 it would be 10, and is
  // raised to 25.
  const float whole = isUpright() ? track.height : track.width, length = std::max(whole * inView, kShortestBlock);
  block_->setPreferredSize(isUpright() ? Size{block.width, length} : Size{length, block.height});
  setScrollBarBlockPosInPercent(percent);
  setVisible(length < whole);
  if (scrollDelegate_) scrollDelegate_->scrollBarVisibleChanged(isVisible());
}

Node* QZScrollBar::partUnder(const Touch& touch) {
  Rect reach = block_->getBoundingBox();
  const Point around = isUpright() ? Point{kReach, 0} : Point{0, kReach};
  reach = {reach.origin - around, {reach.size.width + 2 * around.x, reach.size.height + 2 * around.y}};
  return reach.contains(touch.getLocationIn(*this)) ? block_.get() : nullptr;
}

void QZScrollBar::dragged(const Touch& touch) {
  const float by = touch.getLocationIn(*this).y - touch.getPreviousLocationIn(*this).y;
  if (by == 0 || !scrollDelegate_) return;
  // Subtracted because y grows upwards but the position grows downwards: a drag of 6 down on a way
  // of 60 adds .1.
  if (isUpright()) setScrollBarBlockPosInPercent(getPercent() - by / getWay());
  scrollDelegate_->scrollingByScrollBar(getPercent());
}

void QZScrollBar::released() {
  if (scrollDelegate_) scrollDelegate_->scrollDoneByScrollBar();
}
