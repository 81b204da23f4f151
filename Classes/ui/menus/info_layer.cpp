/*
 * Lays a panel with a scrolling part above a fixed foot, and places it beside a tapped point. init
 * limits the panel to the window's height and builds its contents; the place is worked out in
 * onEnter, so the screen region can still be set after creation. A touch outside the panel tells
 * the delegate first and then removes the layer.
 */
#include "Classes/ui/menus/info_layer.h"

#include <algorithm>

#include "Classes/lib/account_interfaces.h"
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

bool QZInfoLayer::init(const Rect& viewRegion, float foot) {
  // kAboveAll: sees every tap, since a tap beside the panel closes it. kBelowGuide: lessons decide first what may be
  // touched
  constexpr int kAboveAll = -25000, kBelowGuide = -7999;
  // The lower number is asked first.
  setTouchPriority(playerRecord().getCurrentGuideSequenceID() ? kBelowGuide : kAboveAll);
  setTouchEnabled(true);
  director().touches().setModal(this, true);
  viewRegion_ = viewRegion;
  const auto [width, height] = viewRegion.size;
  const float shown = std::min(height, getContentSize().height);
  panel_ = QZInfoContainer::create({width, shown});
  container_ = Node::create(), foot_ = Node::create();
  // The content keeps its full height without the foot, even if the panel is cut to the window.
  container_->setContentSize({width, height - foot});
  container_->setCascadeOpacityEnabled(true);
  foot_->setContentSize({width, foot});
  // a margin, so that nothing scrolls over the border
  const float rim = height > shown ? 4 : 0, below = std::max(foot, rim);
  lay(*panel_,
      {{QZScrollView::createForReading({width, shown - below - rim}, container_), at(0, below)}, {foot_, at(0, 0)}});
  addChild(panel_);
  return true;
}

// This is the place of the whole panel, including background and foot.
Point QZInfoLayer::getScrollViewPosition() const { return panel_->getPosition(); }

// Takes lasting effect only after onEnter, which places the panel anew.
void QZInfoLayer::setScrollViewPosition(Point place) { panel_->setPosition(place); }

void QZInfoLayer::onEnter() {
  Layer::onEnter();
  const Size window = getContentSize(), view = panel_->getContentSize();
  const Rect screen = getScreenRegion() == Rect() ? Rect({}, window) : getScreenRegion();
  Point place = viewRegion_.origin;
  // In a window of 960 by 640, a tap at (700, 100) puts a panel of 300 by 200 at (400, 100): it
  // opens to the left and upwards.
  if (place.x > screen.center().x) place.x -= view.width;
  if (place.y > screen.center().y) place.y -= view.height;
  // The inner max keeps the upper limit from falling below 0 for a panel wider than the window, as
  // clamp requires. The height needs none, since init has limited it.
  place.x = std::clamp(place.x, 0.f, std::max(0.f, window.width - view.width));
  place.y = std::clamp(place.y, 0.f, window.height - view.height);
  panel_->setPosition(place);
}

bool QZInfoLayer::touchBegan(Touch* touch) {
  if (!panel_->getBoundingBox().contains(touch->getLocationIn(*this))) {
    if (QZWndLayerDelegate* owner = getWndDelegate()) owner->wndWillBeRemoved(this);
    removeFromParent();
  }
  // Takes the touch in either case, so the tap that closes the panel doesn't also act on what lies
  // below.
  return true;
}
