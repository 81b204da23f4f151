/*
 * Adds hints and pulling beyond the ends to a scroll view. `sides_` holds the sides that can be
 * pulled, and `tips_` the hints made so far. The sides decide how far the content can be dragged;
 * while it scrolls, `follow` moves the hints along and arms those whose limit is reached. `letGo`
 * then reports the armed sides to the delegate. Direction and bouncing must be set before the
 * sides, which are filtered by them once, when set.
 */
#include "Classes/ui/lists/scroll_view.h"

#include <algorithm>

#include "Classes/ui/lists/pull_down_tip.h"

namespace {

using V = QZScrollView;

/// For each side: its direction from the centre, and the rotation of the arrow in its hint.
constexpr struct {
  int side;
  Point out;
  float arrow;
} kSides[] = {{V::BOUNCEABLE_DIRECTION_BOTTOM, {0, -1}, 180},
              {V::BOUNCEABLE_DIRECTION_TOP, {0, 1}, 0},
              {V::BOUNCEABLE_DIRECTION_LEFT, {-1, 0}, 270},
              {V::BOUNCEABLE_DIRECTION_RIGHT, {1, 0}, 90}};

// `side` must be exactly one bit from the table. A combination matches no row, and the end would
// be dereferenced.
const auto& find(int side) {
  return *std::find_if(std::begin(kSides), std::end(kSides), [&](auto& row) { return row.side == side; });
}

}  // namespace

QZScrollView* QZScrollView::createForReading(Size viewSize, Node* content) {
  QZScrollView* view = create(viewSize, content);
  // Must come first, since the next call checks only the directions in which the view scrolls.
  view->setDirection(Direction::vertical);
  view->setBounceableIfNecessary();
  view->setContentOffset(view->getMinOffset());
  return view;
}

bool QZScrollView::setBounceableIfNecessary() {
  const Size content = getContentSize(), view = getViewSize();
  const bool wider = getDirection() != Direction::vertical && content.width > view.width;
  const bool higher = getDirection() != Direction::horizontal && content.height > view.height;
  setBounceable(wider || higher);
  return isBounceable();
}

// --- Hints

QZPullDownTip& QZScrollView::tipFor(int side) {
  // This inserts an empty entry, which is filled at once, so loops over `tips_` can use the hints
  // without a null check.
  Ref<QZPullDownTip>& tip = tips_[side];
  if (!tip) {
    tip = QZPullDownTip::create();
    tip->setBaseRotation(find(side).arrow);
    tip->setVisible(false);
    addChild(tip, 100);
  }
  return *tip;
}

void QZScrollView::enablePullDown(BOUNCEABLE_DIRECTION side, std::string_view defaultText,
                                  std::string_view pullDownText, Point labelOffset) {
  tipFor(side).setTexts(defaultText, pullDownText);
  tipFor(side).setLabelOffset(labelOffset);
  // Adds the side to those already set, instead of replacing them.
  setManualBounceableDirection(side | sides_);
}

void QZScrollView::setPullDownTipStyle(BOUNCEABLE_DIRECTION side, Color color, float fontSize, bool stroke,
                                       Color strokeColor) {
  tipFor(side).setStyle(color, fontSize, stroke, strokeColor);
  follow(side, tipFor(side));
}

void QZScrollView::setPullDownTipsVisible(bool visible) {
  for (const auto& [side, tip] : tips_) tip->setVisible(visible && (sides_ & side));
}

void QZScrollView::setManualBounceableDirection(int sides) {
  sides_ = 0;
  for (const auto& row : kSides) {
    // A side above or below needs a view that isn't purely horizontal, one at the left or right a
    // view that isn't purely vertical.
    const bool scrolls = getDirection() != (row.out.x == 0 ? Direction::horizontal : Direction::vertical);
    if ((sides & row.side) && scrolls && isBounceable()) sides_ |= row.side;
  }
  for (const auto& row : kSides)
    if (sides_ & row.side) follow(row.side, tipFor(row.side));
  // Also hides the hints of sides that have just been dropped.
  setPullDownTipsVisible(true);
}

/// Places the hint beyond the end of the content. Letting go triggers the action when the content can't be pulled
/// further.
void QZScrollView::follow(int side, QZPullDownTip& tip) const {
  const Point out = find(side).out, low = getMinDragOffset(), high = getMaxDragOffset(), at = getContentOffset();
  const Size view = getViewSize(), content = getContentSize(), size = tip.getContentSize();
  // Half the content plus half the hint, from the content's centre. For content 300 high at y = 0
  // and a hint 40 high at the top, that is 150 + 170 = 320, so the hint spans 300 to 340.
  const Point beyond = Rect(at, content).center() +
                       Point{out.x * (content.width + size.width) / 2, out.y * (content.height + size.height) / 2};
  tip.setPosition(out.x == 0 ? Point{view.width / 2, beyond.y} : Point{beyond.x, view.height / 2});

  constexpr float kRounding = .1f;
  // Pulling at the top moves the content down, so its limit is the low one; at the bottom it is
  // the high one. With a low limit of -360, an offset of -350 leaves 10 to go and the hint isn't
  // armed; at -360 it is.
  const Point end{out.x > 0 ? low.x : high.x, out.y > 0 ? low.y : high.y};
  tip.setArmed((sides_ & side) && (at - end).dot(out) <= kRounding);
}

// --- Pulling

Point QZScrollView::getMinDragOffset() const {
  const Point pulled = ScrollView::getMinDragOffset(), rest = getMinOffset();
  // Once some sides are set, the others stop at the resting offset and can't be pulled.
  if (!sides_) return pulled;
  return {sides_ & BOUNCEABLE_DIRECTION_RIGHT ? pulled.x : rest.x,
          sides_ & BOUNCEABLE_DIRECTION_TOP ? pulled.y : rest.y};
}

Point QZScrollView::getMaxDragOffset() const {
  const Point pulled = ScrollView::getMaxDragOffset(), rest = getMaxOffset();
  if (!sides_) return pulled;
  return {sides_ & BOUNCEABLE_DIRECTION_LEFT ? pulled.x : rest.x,
          sides_ & BOUNCEABLE_DIRECTION_BOTTOM ? pulled.y : rest.y};
}

void QZScrollView::didScroll() {
  ScrollView::didScroll();
  for (const auto& [side, tip] : tips_) follow(side, *tip);
}

void QZScrollView::letGo() {
  bool told = false;
  // A copy, so that the delegate can change the hints during the call without disturbing the loop.
  const auto tips = tips_;
  for (const auto& [side, tip] : tips) {
    if (!getPullDownDelegate() || !tip->isVisible() || !tip->isArmed()) continue;
    told = true;
    getPullDownDelegate()->viewPulledDown(this, side);
  }
  if (!told) ScrollView::letGo();
}
