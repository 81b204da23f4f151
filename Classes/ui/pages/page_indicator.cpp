/*
 * Draws the dots of a page view, and marks the current one by colour and size.
 */
#include "Classes/ui/pages/page_indicator.h"

#include "Classes/ui/layout/layout.h"

bool QZPageIndicator::initWithPageCounts(int count) {
  if (count <= 0) return false;
  setAnchorPoint(ui::kCentre);
  setTotalPageCounts(count);
  return true;
}

void QZPageIndicator::setTotalPageCounts(int count) {
  constexpr float kGap = 5;
  removeAllChildren();
  for (int i = 0; i < count; ++i) {
    QZSprite* dot = ui::picture("white_dot.png");
    const Size size = dot->getContentSize();
    const float step = size.width + kGap;
    setContentSize({step * static_cast<float>(count), size.height});
    // Dots 10 wide give a step of 15: three of them sit at 7.5, 22.5 and 37.5 in a width of 45.
    dot->setPosition((static_cast<float>(i) + .5f) * step, size.height / 2);
    addChild(dot);
  }
  // The new dots haven't been coloured or scaled yet.
  setCurrentPageIndex(current_);
}

void QZPageIndicator::setCurrentPageIndex(int index) {
  constexpr Color kOther{128, 128, 128};
  current_ = index;
  int i = 0;
  for (const auto& dot : getChildren()) {
    dot->setColor(i == index ? kWhite : kOther);
    dot->setScale(i++ == index ? 1.5f : 1);
  }
}
