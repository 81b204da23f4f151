/*
 * Stacks the pages with the first on top and turns them by squeezing the front one to zero width.
 * Touches and the timer both go through playNextPage, and pageTurned drops the page when its
 * action ends.
 */
#include "Classes/account/scenes/story_layer.h"

#include "Classes/ui/layout/layout.h"
#include "engine/motion/actions.h"
#include "engine/motion/easing.h"

using namespace ui;

bool QZCGLayer::init(int first, int count, Callback<> ended) {
  ended_ = std::move(ended);
  const Size window = getContentSize();
  for (int i = first; i < first + count; ++i) {
    QZSprite* page = picture("cg_" + std::to_string(i) + ".png");
    cover(*page);
    page->setAnchorPoint(kLeft);  // pages turn about their left edge
    // Centres the page by its left edge, so it needs the scale set by cover. A page 600 wide in a
    // window of 480 starts at -60.
    page->setPosition((window.width - page->getContentSize().width * page->getScaleX()) / 2, window.height / 2);
    addChild(page, -i);
    pages_.emplace_back(page);
  }
  setTouchEnabled(true);
  startAutoCGPlaying();
  return true;
}

void QZCGLayer::startAutoCGPlaying() {
  constexpr float kTimeout = 4;
  // Cancelling first makes the full four seconds start again after each turn.
  stopAutoCGPlaying();
  schedule(&QZCGLayer::_autoPage, kTimeout);
}

void QZCGLayer::stopAutoCGPlaying() { unschedule(&QZCGLayer::_autoPage); }

void QZCGLayer::_autoPage(float) { playNextPage(); }

bool QZCGLayer::playNextPage() {
  constexpr float kSeconds = 1, kBent = 1.08f;
  if (turning_) return false;
  // The last page stays in place, and ended_ runs instead.
  if (pages_.size() < 2) {
    stopAutoCGPlaying();
    ended_();
    return false;
  }
  // Blocks a second turn until pageTurned, so the front page can't change during the action.
  turning_ = true;
  const float scale = pages_.front()->getScaleX();
  pages_.front()->runAction(act::sequence(
      {act::scaleTo(kSeconds, 0, scale * kBent)->ease(ease::in(2)), act::call({this, &QZCGLayer::pageTurned})}));
  startAutoCGPlaying();
  return true;
}

void QZCGLayer::pageTurned() {
  pages_.front()->removeFromParent();
  pages_.erase(pages_.begin());
  turning_ = false;
}
