#include "Classes/ui/boards/board_frame_layer.h"

#include "Classes/ui/frames/backgrounds.h"
#include "Classes/ui/frames/frm_board_bg_spr.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/shields/shield_layer.h"
#include "engine/stage/director.h"
#include "engine/touch/touch_dispatcher.h"

using namespace ui;

void QZBoardTabContentProtocol::noticeSuperBoardToUpdateContent() {
  if (QZBoardFrameLayer* board = getSuperBoardFrame())
    board->updateContent();
  else
    updateContent();
}

bool QZBoardFrameLayer::init() {
  if (!QZSelfControlResourcesLayer::init()) return false;
  director().touches().setModal(this, true);

  auto* frame = QZFrmBoardBgSpr::create(getTabContentLayerSize());
  frame->setAnchorPoint(kBottomLeft);
  tabContent_ = QZTabContentLayer::createWithNodeBg(frame);
  tabContent_->setContentSize(frame->getContentSize());
  tabContent_->setNavigationDelegate(this);
  tabNavigation_ = QZTabNavigationLayer::create(0, getTabNavigatorActiveBgImg(), getTabNavigatorInActiveBgImg(),
                                                tabContent_, getTabNavigatorPos(), getTabNavigatorType());
  tabNavigation_->setNavigationDelegate(tabContent_);
  closeButton_ = closeButton(0, {this, &QZBoardFrameLayer::closeClicked});

  const auto [width, height] = getContentSize();
  const float pagesEnd = atDesign(0, 272).in(*this).y;
  shield_ = QZShieldLayer::create();
  shield_->setTouchPriority(-1000);
  shield_->addShieldRegion({0, pagesEnd, width, height - pagesEnd});

  lay(*this, {{QZBackgroundSpr::create(), at(0, 0).by(kBottomLeft), -1000, -1000},
              {tabNavigation_, at(0, 0), -999, -999},
              {closeButton_, at(kTopRight, -13, -15)},
              {shield_, at(0, 0)}});
  unshieldUIComponent(closeButton_);
  composeTabsAndContents();
  return true;
}

Point QZBoardFrameLayer::getTabNavigatorPos() { return atDesign(66, 288).in(*this); }

void QZBoardFrameLayer::composeTabsAndContents() {
  composeTabsAndContents_impl();
  for (unsigned i = 0; i < tabNavigation_->getTabCounts(); ++i) unshieldUIComponent(tabNavigation_->getTabItem(i));
  tabNavigation_->updateTabVisibleWithAdjustPos(0);
}

void QZBoardFrameLayer::setCurrentTab(int index) {
  tabNavigation_->setCurrentTab(index);
  tabContent_->setVisibleLayer(index);
}

void QZBoardFrameLayer::setEnabled(bool enabled) {
  enabled_ = enabled;
  rest(!enabled);
}

void QZBoardFrameLayer::unshieldUIComponent(Node* control) {
  if (auto* handler = dynamic_cast<TouchHandler*>(control)) shield_->addUnshieldRegion({}, handler);
}

void QZBoardFrameLayer::removeShield() { shield_->clearAllShieldRegion(); }

void QZBoardFrameLayer::onEnter() {
  QZSelfControlResourcesLayer::onEnter();
  setEnabled(true);
  const auto request = [this]() -> Sent {
    bool needWait = false;
    const bool sent = requestContentUpdate_impl(needWait);
    return {sent, needWait};
  };
  ask(
      *this, request, [this](const QZError* error) { updateContent_impl(error); }, IfNothingSent::callNow);
}

void QZBoardFrameLayer::updateContent_impl(const QZError* error) { readOut(error); }

void QZBoardFrameLayer::closeClicked(Object*) {
  if (checkIfBoardCanRemoveDirectly()) closeDirectly();
}

void QZBoardFrameLayer::closeDirectly() {
  const Ref<Node> alive(this);
  boardWillBeRemoved();
  if (QZWndLayerDelegate* owner = getWndDelegate()) owner->onComponentTouchedByTag(this, 0);
  removeFromParent();
}
