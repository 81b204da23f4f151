#include "Classes/ui/menus/info_layer.h"

#include <algorithm>

#include "Classes/ui/layout/layout.h"
#include "Classes/ui/lists/scroll_view.h"
#include "engine/stage/director.h"
#include "engine/touch/touch_dispatcher.h"

using namespace ui;

bool QZInfoContainer::init(Size size) {
  setContentSize(size);
  setCascadeOpacityEnabled(true);
  bgSprite_ = patch("item_info_bg.png", size, {16, 16});
  lay(*this, {{bgSprite_, at(kCentre)}});
  return true;
}

void QZInfoContainer::setBGVisible(bool visible) { bgSprite_->setVisible(visible); }

bool QZInfoLayer::init(const Rect& viewRegion) {
  setTouchPriority(-25000);
  setTouchEnabled(true);
  director().touches().setModal(this, true);
  viewRegion_ = viewRegion;
  container_ = QZInfoContainer::create(viewRegion.size);
  const Size size = viewRegion.size;
  scrollView_ =
      QZScrollView::createForReading({size.width, std::min(size.height, getContentSize().height)}, container_);
  addChild(scrollView_);
  return true;
}

Point QZInfoLayer::getScrollViewPosition() const { return scrollView_->getPosition(); }

void QZInfoLayer::setScrollViewPosition(Point place) { scrollView_->setPosition(place); }

void QZInfoLayer::onEnter() {
  Layer::onEnter();
  const Size window = getContentSize(), view = scrollView_->getViewSize();
  const Rect screen = getScreenRegion() == Rect() ? Rect({}, window) : getScreenRegion();
  Point place = viewRegion_.origin;
  if (place.x > screen.center().x) place.x -= view.width;
  if (place.y > screen.center().y) place.y -= view.height;
  place.x = std::clamp(place.x, 0.f, std::max(0.f, window.width - view.width));
  place.y = std::clamp(place.y, 0.f, window.height - view.height);
  scrollView_->setPosition(place);
}

bool QZInfoLayer::touchBegan(Touch* touch) {
  if (!scrollView_->getBoundingBox().contains(touch->getLocationIn(*this))) {
    if (QZWndLayerDelegate* owner = getWndDelegate()) owner->wndWillBeRemoved(this);
    removeFromParent();
  }
  return true;
}
