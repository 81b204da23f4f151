/*
 * Makes a page view endless by letting it turn onto a copy at either end and then moving it,
 * unseen, to the real page. The timer calls pageDown(); when the turn ends, the base class calls
 * leaveCopy() and then cameToRest(), which starts the timer afresh. Touches and arrows stop the
 * timer and rely on the same path to start it again.
 */
#include "Classes/ui/pages/loop_page_view.h"

#include "Classes/ui/layout/layout.h"
#include "Classes/ui/pages/loop_table.h"

using namespace ui;

namespace {

constexpr int kDown = 0, kUp = 1;  // the arrows' tags
constexpr float kTurnEvery = 5;

}  // namespace

bool QZLoopPageView::initWithScrollView(ScrollView* view) {
  if (!QZPageView::initWithScrollView(view)) return false;
  setContentSize(view->getViewSize());
  const auto arrow = [&](int tag) {
    QZSprite* picture = ui::picture("btn_arrow.png");
    picture->setFlipX(tag == kDown);
    return QZSingleButton::createWithDarkenSelectedEffect(tag, picture, nullptr,
                                                          {this, &QZLoopPageView::_buttonTouched});
  };
  up_ = arrow(kUp);
  down_ = arrow(kDown);
  lay(*this, {{up_, at(kLeft, -12)}, {down_, at(kRight, 12)}});
  return true;
}

// --- Copies

int QZLoopPageView::realPage(int actual) const {
  // With 5 actual pages, count is 3 and last is 4: page 0 becomes 3, page 4 becomes 1, and 1 to 3
  // stay. Below 3 actual pages, count exceeds last.
  const int count = getTotalPageCountsForShow(), last = getTotalPageCountsActually() - 1;
  if (count > last) return actual;  // there is no copy
  return actual == 0 ? count : actual == last ? 1 : actual;
}

int QZLoopPageView::indexForShow(int actual) const {
  const bool copies = getTotalPageCountsActually() >= 3;
  return copies ? realPage(actual) - 1 : actual;
}

void QZLoopPageView::leaveCopy() {
  const int actual = getCurrentPageIndexActually(), real = realPage(actual);
  if (real == actual) return;
  // Shifts the offset instead of setting it, so a position between two pages survives. At a width
  // of 300, going from page 4 to 1 adds 900: -1200 becomes -300.
  const float way = getPageWidth() * static_cast<float>(actual - real);
  getScrollView()->setContentOffset(getScrollView()->getContentOffset() + Point{way, 0});
}

void QZLoopPageView::setCurrentPageIndex(int index, float seconds) {
  const int last = getTotalPageCountsActually() - 1;
  // An animated turn may end on a copy, as turned() leaves it afterwards. A jump has no such step
  // and must go to the real page at once.
  QZPageView::setCurrentPageIndex(seconds > 0 ? index : realPage(std::clamp(index, 0, std::max(last, 0))), seconds);
}

void QZLoopPageView::pageUp(float seconds) {
  if (!getIsTurningPage()) setCurrentPageIndex(getCurrentPageIndexActually() - 1, seconds);
}

void QZLoopPageView::pageDown(float seconds) {
  if (!getIsTurningPage()) setCurrentPageIndex(getCurrentPageIndexActually() + 1, seconds);
}

// --- Turning automatically

void QZLoopPageView::startAutoPlayWithIndex(int index) {
  stopAutoplay();
  const int count = getTotalPageCountsForShow();
  setVisible(count > 0);
  for (auto& button : {up_, down_}) button->setVisible(count > 1);
  if (count == 0) return;
  // For a single page, 0 fits both cases: realPage() makes it 1 if there are copies, and leaves it
  // at 0 otherwise.
  setCurrentPageIndex(count == 1 ? 0 : index < count ? index : 1, 0);
  // A jump doesn't call this by itself, so the timer would never start.
  cameToRest();
}

void QZLoopPageView::stopAutoplay() { unschedule(&QZLoopPageView::_autoPlay); }

void QZLoopPageView::cameToRest() {
  // Stopping first gives each page its full five seconds after the last movement.
  stopAutoplay();
  if (isRunning() && getTotalPageCountsForShow() > 1) schedule(&QZLoopPageView::_autoPlay, kTurnEvery);
}

void QZLoopPageView::_buttonTouched(Object* sender) {
  stopAutoplay();
  dynamic_cast<Node*>(sender)->getTag() == kDown ? pageDown(.4f) : pageUp(.4f);
}

void QZLoopPageView::setEnabled(bool enabled) {
  setTouchEnabled(enabled);
  for (auto& button : {up_, down_}) button->setEnabled(enabled);
  if (auto* table = dynamic_cast<QZLoopTable*>(getScrollView())) table->setEnable(enabled);
}

bool QZLoopPageView::touchBegan(Touch* touch) {
  if (!QZPageView::touchBegan(touch)) return false;
  stopAutoplay();
  return true;
}

void QZLoopPageView::onEnter() {
  // Must come first, because cameToRest() starts the timer only if isRunning().
  QZPageView::onEnter();
  startAutoPlay();
}

void QZLoopPageView::onExit() {
  QZPageView::onExit();
  stopAutoplay();
}
