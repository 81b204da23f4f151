/*
 * Turns a scroll view page by page. A touch is recorded in drag_; its end either starts a swipe's
 * turn or leaves relocatePage() to check each frame until the view can settle. Both lead to
 * setCurrentPageIndex(), which jumps or runs an action that ends in turned(). Scroll offsets are
 * zero or negative: page 2 at a width of 300 lies at -600. Turn, fling and relocation all move the
 * same offset, so whoever starts one must stop the others.
 */
#include "Classes/ui/pages/page_view.h"

#include <algorithm>
#include <cmath>

#include "Classes/ui/layout/layout.h"
#include "Classes/ui/pages/page_indicator.h"
#include "engine/lists/table_view.h"
#include "engine/motion/actions.h"

namespace {

constexpr int kTouchPriority = -101;
constexpr int kTurning = 101;      // the action's tag
constexpr float kSwipe = 30;       // points
constexpr float kSwipeTurn = .7f;  // seconds
constexpr float kArrowTurn = .4f;
constexpr float kGliding = 10;          // points in a frame
constexpr float kNextPage = 0.333333f;  // from this share of a page on, the view moves to the next one
constexpr float kRounding = .001f;      // tolerance, in pages

}  // namespace

bool QZPageView::initWithScrollView(ScrollView* view) {
  if (!view) return false;
  view_ = view;
  view_->setDirection(ScrollView::Direction::horizontal);
  view_->setContentOffset({});  // a vertical table begins at its top otherwise
  // The page view passes touches on by hand, so the scroll view must not receive them itself as
  // well.
  view_->setTouchEnabled(false);
  addChild(view_);
  // Starts with 1, as creation fails for 0. reloadData() below sets the real number.
  dots_ = QZPageIndicator::createWithPageCounts(1);
  addChild(dots_);
  setTouchPriority(kTouchPriority);
  setSwallowsTouches(false);
  setTouchEnabled(true);
  reloadData();
  return true;
}

// --- Pages

int QZPageView::getTotalPageCountsActually() const {
  // A last page that is only partly filled counts: 700 / 300 gives 3. The tolerance keeps 900.1 /
  // 300 from becoming 4, and an empty view gives 0.
  return static_cast<int>(std::ceil(view_->getContentSize().width / getPageWidth() - kRounding));
}

int QZPageView::getCurrentPageIndexActually() const {
  return static_cast<int>(std::lround(std::abs(view_->getContentOffset().x) / getPageWidth()));
}

bool QZPageView::isStill() const {
  const float page = view_->getContentOffset().x / getPageWidth();
  return std::abs(page - std::round(page)) < kRounding;
}

void QZPageView::reloadData() {
  if (auto* table = dynamic_cast<TableView*>(view_.get())) table->reloadData();
  const int last = std::max(getTotalPageCountsActually() - 1, 0);  // the number of pages may have decreased
  // During a turn, the target counts, since the page in view may still exist while the target
  // doesn't. If 5 pages become 3, a view on page 4 jumps to 2.
  if ((turning_ ? target_ : getCurrentPageIndexActually()) > last) setCurrentPageIndex(last, 0);
  refreshPageIndicator();
}

void QZPageView::refreshPageIndicator() {
  const int count = getTotalPageCountsForShow();
  dots_->setVisible(dotsVisible_ && count > 1);
  dots_->setTotalPageCounts(count);
  // Without pages this is -1, which highlights no dot.
  dots_->setCurrentPageIndex(std::min(getCurrentPageIndexForShow(), count - 1));
  dots_->setPosition(getPageWidth() / 2, -10);
  ui::shrinkTo(*dots_, getPageWidth());  // a large bag has a hundred pages
  if (!back_) return;
  back_->setVisible(getCurrentPageIndexActually() > 0);
  forth_->setVisible(getCurrentPageIndexActually() < getTotalPageCountsActually() - 1);
}

void QZPageView::setPageIndicatorVisible(bool visible) {
  dotsVisible_ = visible;
  refreshPageIndicator();
}

void QZPageView::addArrows(float gap) {
  // The pointers refer to virtual methods, so an arrow calls the override of a subclass.
  const auto arrow = [this](void (QZPageView::*turn)(float), bool mirrored) {
    QZSprite* image = ui::picture("btn_arrow.png");
    image->setFlipX(mirrored);
    return QZSingleButton::createWithScalingSelectedEffect(
        0, image, nullptr, [this, turn](Object*) { (this->*turn)(kArrowTurn); }, 1.1f);
  };
  back_ = arrow(&QZPageView::pageUp, false);
  forth_ = arrow(&QZPageView::pageDown, true);
  const auto [width, height] = view_->getViewSize();
  ui::lay(*this, {{back_, ui::at(-gap, height / 2)}, {forth_, ui::at(width + gap, height / 2)}});
  refreshPageIndicator();
}

// --- Turning

void QZPageView::pageUp(float seconds) {
  if (getCurrentPageIndexActually() > 0) setCurrentPageIndex(getCurrentPageIndexActually() - 1, seconds);
}

void QZPageView::pageDown(float seconds) {
  const int next = getCurrentPageIndexActually() + 1;
  if (next < getTotalPageCountsActually()) setCurrentPageIndex(next, seconds);
}

void QZPageView::setCurrentPageIndex(int index, float seconds) {
  unschedule(&QZPageView::relocatePage);
  stopActionByTag(kTurning);
  view_->stopMoving();
  target_ = std::clamp(index, 0, std::max(getTotalPageCountsActually() - 1, 0));
  // Read before anything moves, so the delegate hears of the page that is being left.
  const int leaving = getCurrentPageIndexForShow();
  if (auto* delegate = getPageViewDelegate()) delegate->pageWillBeOutOfSight(this, leaving, getPageByIndex(leaving));

  const float x = -getPageWidth() * static_cast<float>(target_);
  turning_ = seconds > 0;
  // A jump tells the delegate, but calls neither leaveCopy() nor cameToRest(). Callers who need
  // them call them.
  if (!turning_) {
    scrollTo(x);
    return present();
  }
  Action* turn = act::sequence(
      {act::value(seconds, view_->getContentOffset().x, x, {this, &QZPageView::scrollTo})->ease(ease::sineOut()),
       act::call({this, &QZPageView::turned})});
  turn->setTag(kTurning);
  runAction(turn);
}

void QZPageView::scrollTo(float x) {
  view_->setContentOffset({x, 0});
  // Runs in each frame of a turn. Refreshing makes all dots anew, so it waits until another page
  // is nearest.
  if (getCurrentPageIndexForShow() != dots_->getCurrentPageIndex()) refreshPageIndicator();
}

void QZPageView::turned() {
  // Cleared first and presented last: the delegate may start another turn, and nothing here must
  // overwrite its state.
  turning_ = false;
  leaveCopy();
  cameToRest();
  present();
}

void QZPageView::present() {
  const int index = getCurrentPageIndexForShow();
  if (auto* delegate = getPageViewDelegate()) delegate->pageDidPresented(this, index, getPageByIndex(index));
}

// --- Touches

bool QZPageView::touchBegan(Touch* touch) {
  const bool inView = Rect({}, view_->getViewSize()).contains(touch->getLocationIn(*view_));
  if (drag_.touch || !inView || !isOnShow() || view_->isCutOffAt(touch->getLocation())) return false;
  stopActionByTag(kTurning);  // a touch stops a turning page
  turning_ = false;
  unschedule(&QZPageView::relocatePage);
  view_->stopMoving();
  // Must precede the next line, so that the drag starts from a real page with neighbours on both
  // sides.
  leaveCopy();
  drag_ = {touch, getCurrentPageIndexActually()};
  // Counts periods of getTurnPageTime(), by default 200 ms. While the count is 0, touchMoved()
  // passes nothing on.
  schedule(&QZPageView::fingerStays, static_cast<float>(getTurnPageTime()) / 1000);
  return true;
}

void QZPageView::touchMoved(Touch* touch) {
  if (drag_.touch != touch || !getIsDragToScrollEnabled()) return;
  if (drag_.free)
    view_->touchMoved(touch);
  else if (drag_.swipeTimes > 0)
    drag_.free = view_->touchBegan(touch);
}

void QZPageView::touchEnded(Touch* touch) {
  if (drag_.touch != touch) return;
  const float way = touch->getLocationIn(*this).x - toLocal(touch->getStartLocation()).x;
  // With the default limit of one page, a swipe may take just under two periods, about 400 ms;
  // with a higher limit, only one, so that longer touches can fling.
  const bool inTime = drag_.swipeTimes < (getScrollMaxPageCount() == 1 ? 2 : 1);
  const bool swipe = getIsDragToScrollEnabled() && inTime && std::abs(way) > kSwipe;
  if (drag_.free) view_->touchEnded(touch);
  letGo();
  // Comes after letGo(), whose relocation it cancels. From page 2, a way of -45 turns to page 3.
  if (swipe) setCurrentPageIndex(drag_.from + (way < 0 ? 1 : -1), kSwipeTurn);
}

void QZPageView::touchCancelled(Touch* touch) {
  if (drag_.touch != touch) return;
  if (drag_.free) view_->touchCancelled(touch);
  letGo();
}

void QZPageView::letGo() {
  drag_.touch = nullptr;
  unschedule(&QZPageView::fingerStays);
  // The reference values for the first check in relocatePage().
  releasedAt_ = getCurrentPageIndexActually();
  checkedAt_ = view_->getContentOffset().x;
  schedule(&QZPageView::relocatePage);
}

void QZPageView::setTouchEnabled(bool enabled) {
  // Ends a running drag, as touchBegan() refuses new touches while drag_.touch is set.
  if (!enabled && drag_.touch) touchCancelled(drag_.touch);
  Layer::setTouchEnabled(enabled);
  if (back_) back_->setEnabled(enabled), forth_->setEnabled(enabled);
}

void QZPageView::onExit() {
  if (drag_.touch) touchCancelled(drag_.touch);
  Layer::onExit();
  // The view stands still when it is shown again.
  stopActionByTag(kTurning);
  // Needed even after a cancelled touch, because letGo() has just scheduled this.
  unschedule(&QZPageView::relocatePage);
  // An unfinished turn is completed at once; otherwise the nearest page is taken.
  const int page = std::exchange(turning_, false) ? target_ : getCurrentPageIndexActually();
  scrollTo(-getPageWidth() * static_cast<float>(page));
  leaveCopy();
}

/// Lets a fling glide until it is slow or has passed the maximum number of pages. Then turns to a whole page.
void QZPageView::relocatePage(float) {
  const float x = view_->getContentOffset().x, width = getPageWidth();
  // With the default limit this is 0, so the condition below never lets the view glide.
  const int most = getScrollMaxPageCount() - 1;
  const bool glides = std::abs(x - std::exchange(checkedAt_, x)) > kGliding;
  if (glides && std::abs(getCurrentPageIndexActually() - releasedAt_) < most) return;

  unschedule(&QZPageView::relocatePage);
  view_->stopMoving();
  const float gone = -x / width - static_cast<float>(drag_.from);  // distance since the touch began, in pages
  // The cast cuts towards zero, so part keeps the direction of the movement.
  const int passed = std::clamp(static_cast<int>(gone), -most, most);
  const float part = gone - static_cast<float>(passed);
  if (std::abs(gone) < kRounding) return cameToRest();
  // From page 2 at a width of 300, an offset of -720 is 0.4 pages gone. That is over a third, so
  // the view turns to page 3 in 0.8 seconds. At 0.2 it would go back in 0.4.
  const int onwards = std::abs(part) < kNextPage ? 0 : part > 0 ? 1 : -1;
  setCurrentPageIndex(drag_.from + passed + onwards, 2 * std::abs(part));
}
