/*
 * Swaps the pages of a tab navigation by adding and removing them as children, so a page enters or
 * leaves the stage with its tab. The delegate is told of a click after the swap and can already
 * use `getVisibleLayer`.
 */
#include "Classes/ui/boards/tab_content_layer.h"

#include "Classes/ui/frames/frm_board_bg_spr.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

QZTabContentLayer* QZTabContentLayer::create() {
  auto* frame = QZFrmBoardBgSpr::create({417, 265});
  QZSprite* middle = picture("frm_alchemy_bg_center.png");
  middle->setScale(1.04f);
  lay(*frame, {{middle, at(kCentre)}});
  auto* layer = make<QZTabContentLayer>();
  lay(*layer, {{frame, at(kCentre, 0, -12)}});
  return layer;
}

bool QZTabContentLayer::init(Node* background) {
  setCascadeColorEnabled(true);
  setCascadeOpacityEnabled(true);
  addChild(background);
  return true;
}

void QZTabContentLayer::addLayer(Node* page, Point place) {
  page->setPosition(place);
  // The place in `layers_` is the tab's index, so pages must be added in the order of the tabs.
  layers_.emplace_back(page);
}

void QZTabContentLayer::setVisibleLayer(int index) {
  // Going from tab 2 to tab 0 adds page 0 before page 2 is removed. A page that is already shown
  // stays untouched.
  for (size_t i = 0; i < layers_.size(); ++i) {
    const Ref<Node> page = layers_[i];
    if (static_cast<int>(i) != index)
      page->removeFromParent();
    else if (page->getParent() != this)
      addChild(page, index);
  }
}

Node* QZTabContentLayer::getVisibleLayer() const {
  for (const auto& page : layers_)
    if (page->getParent() == this) return page;
  return nullptr;
}

void QZTabContentLayer::tabClicked(unsigned index) {
  setVisibleLayer(static_cast<int>(index));
  if (QZTabNavigationDelegate* delegate = getNavigationDelegate()) delegate->tabClicked(index);
}

bool QZTabContentLayer::tabWillBeClicked(unsigned index) {
  QZTabNavigationDelegate* delegate = getNavigationDelegate();
  return !delegate || delegate->tabWillBeClicked(index);
}
