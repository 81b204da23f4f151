/*
 * Builds a bar from a background and a stretchable front, and shows progress by changing the
 * front's preferred width.
 */
#include "Classes/ui/values/percent_bar.h"

#include <algorithm>

#include "Classes/ui/layout/layout.h"

using namespace ui;

QZPercentBar* QZPercentBar::createWithSpriteBg(Size size, std::string_view background, std::string_view front) {
  return createWithNode(size, picture(background), patch(front, {}, {2, 2}));
}

QZPercentBar* QZPercentBar::createWithNodeBg(Size size, Node* background, std::string_view front) {
  return createWithNode(size, background, patch(front, {}, {4, 4}));
}

QZPercentBar* QZPercentBar::createWithNode(Size size, Node* background, QZScale9Sprite* front) {
  return makeWith<QZPercentBar>([&](auto& bar) { return bar.initWithNode(size, background, front); });
}

bool QZPercentBar::initWithNode(Size size, Node* background, QZScale9Sprite* front) {
  if (!background) return false;
  barSize_ = size;
  background_ = background;
  front_ = front;
  addChild(background);
  // Takes the background's position as its centre: at x = 0 and 100 wide, the front starts at -49,
  // one unit inside, and grows to the right.
  lay(*this,
      {{front, at(background->getPositionX() - background->getContentSize().width / 2 + 1, background->getPositionY())
                   .by(kLeft)}});
  return true;
}

// Hides the front at 0 or less and treats more than 1 as full. The width is at least 4, so 2% of
// 100 still shows 4. A front higher than the background shrinks to 2 less than the background's
// height.
void QZPercentBar::setPercent(float percent) {
  constexpr float kNarrowest = 4;
  front_->setVisible(percent > 0);
  const float height = front_->getPreferredSize().height, room = getBgContentSize().height;
  front_->setPreferredSize(
      {std::max(kNarrowest, std::min(percent, 1.f) * barSize_.width), room < height ? room - 2 : height});
}

void QZPercentBar::setTopImgOffset(Point offset) { front_->setPosition(front_->getPosition() + offset); }

// The next `setPercent` replaces this width, but keeps the height if it fits the background.
void QZPercentBar::setFgPreferedSize(Size size) { front_->setPreferredSize(size); }
