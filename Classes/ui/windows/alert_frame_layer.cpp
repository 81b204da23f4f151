/*
 * Provides a modal window in a frame, with a mask behind it and a close button.
 * `initWithFrameSize` builds the nodes once, while `doLayout` can run again after a change of
 * size; it starts with `layFrame`, which empties the decoration node and returns it for refilling.
 * `closeWindow` disables the window, informs the delegate and starts the fading; `closing_` blocks
 * a second close until the window enters the stage again.
 */
#include "Classes/ui/windows/alert_frame_layer.h"

#include "Classes/ui/effects/focused_mask_layer.h"
#include "Classes/ui/frames/frm_board_bg_spr.h"
#include "engine/motion/actions.h"
#include "engine/stage/director.h"
#include "engine/touch/touch_dispatcher.h"

using namespace ui;

bool QZAlertFrameLayer::initWithFrameSize(Size size) {
  if (!QZSelfControlResourcesLayer::init()) return false;  // called from the `init` of derived classes
  director().touches().setModal(this, true);
  windowNode_ = Node::create();
  windowNode_->setAnchorPoint(kCentre);
  windowNode_->setContentSize(size);
  decorationNode_ = Node::create();
  for (Node* node : {windowNode_.get(), decorationNode_.get()}) {
    node->setCascadeColorEnabled(true);
    node->setCascadeOpacityEnabled(true);
  }
  frameNode_ = createFrameNodeWithFrameSize(size);
  closeButton_ = closeButton(0, {this, &QZAlertFrameLayer::closeClicked});
  // The mask is a sibling of the window node, since `springOpen` and `shrinkAway` are applied to
  // that node and should leave the mask alone.
  lay(*this, {{QZFocusedMaskLayer::createWithMaskOpacity(200), at(0, 0), getUselessComponentTag()}, {windowNode_}});
  lay(*windowNode_, {{frameNode_, at(kCentre), -1001, -1001}, {decorationNode_, at(0, 0), -999, -999}, {closeButton_}});
  doLayout();
  return true;
}

void QZAlertFrameLayer::setFrameSize(Size size) {
  if (size == getFrameSize()) return;
  windowNode_->setContentSize(size);
  doLayout();
}

Node* QZAlertFrameLayer::createFrameNodeWithFrameSize(Size size) { return QZFrmBoardBgSpr::create(size); }

// Resizes only a `QZFrmBoardBgSpr`; a frame node of another type keeps its size here.
void QZAlertFrameLayer::frameNodeSizeChanged(Size size) {
  if (auto* frame = dynamic_cast<QZFrmBoardBgSpr*>(frameNode_.get())) frame->setPreferredSize(size);
}

Node& QZAlertFrameLayer::layFrame() {
  lay(*this, {{windowNode_, at(kCentre)}});
  frameNodeSizeChanged(getFrameSize());
  lay(*windowNode_, {{frameNode_, at(kCentre)}});
  // Otherwise each new layout would add another set of decorations on top of the old one.
  decorationNode_->removeAllChildren();
  decorationNode_->setContentSize(getFrameSize());
  return *decorationNode_;
}

void QZAlertFrameLayer::doLayout() {
  lay(layFrame(), corners("frm_corner_common.png", 22, 15));
  lay(*windowNode_, {{closeButton_, at(kTopRight, -9, -8)}});
}

// Does nothing while the window is closing, so that it can't be enabled again during the fade.
void QZAlertFrameLayer::setEnabled(bool enabled) {
  if (closing_ || enabled == enabled_) return;
  enabled_ = enabled;
  rest(!enabled);
  setEnabled_impl();
}

void QZAlertFrameLayer::onEnter() {
  QZSelfControlResourcesLayer::onEnter();
  // Has to be reset first, because `setEnabled` returns at once while it is set. The opacity below
  // undoes an earlier fade-out.
  closing_ = false;
  setEnabled(true);
  setOpacity(255);
  springOpen(*windowNode_);
}

void QZAlertFrameLayer::onExit() {
  windowHasBeenRemoved();
  QZSelfControlResourcesLayer::onExit();
  // If the window leaves the stage in the middle of closing, it is taken out of its parent here,
  // so that it doesn't come back with it.
  if (closing_) removeFromParent();
}

void QZAlertFrameLayer::closeWindow() {
  if (closing_ || !canWindowCloseDirectly()) return;
  // A delegate may drop the last reference to the window; this one keeps it alive until the method
  // ends.
  const Ref<Node> alive(this);
  setEnabled(false);
  // Set after `setEnabled(false)`, which would otherwise return early and leave the window
  // enabled.
  closing_ = true;
  windowWillBeRemoved();
  if (QZWndLayerDelegate* owner = getWndDelegate()) owner->onComponentTouched(this, closeButton_);
  // The delegate is fetched again, since the first call may have changed or cleared it.
  if (QZWndLayerDelegate* owner = getWndDelegate()) owner->onComponentTouchedByTag(this, closeButton_->getTag());
  if (!getParent()) return;  // the board may have closed the window already
  runAction(act::sequence({act::fadeOut(.21f), act::call({this, &QZAlertFrameLayer::_closingActionsDone})}));
  shrinkAway(*windowNode_);
}

// Builds the frame from four rods and four corners; the left corners are the right ones mirrored.
// The rods leave 40 free at each end for the corners: a frame of 400 x 300 gets level rods 320
// wide and upright ones 220 high.
void QZGoldAlertFrameLayer::doLayout() {
  constexpr float kCorners = 80;  // the width of two corners
  const float width = getFrameSize().width, height = getFrameSize().height;
  const auto upright = [&] {
    QZScale9Sprite* rod = patch("frm_gold_border_vertical.png", {}, {0, 2});
    rod->setPreferredSize({rod->getPreferredSize().width, height - kCorners});
    return rod;
  };
  const auto level = [&](std::string_view frame) {
    QZScale9Sprite* rod = patch(frame, {}, {2, 0});
    rod->setPreferredSize({width - kCorners, rod->getPreferredSize().height});
    return rod;
  };
  const auto mirrored = [](std::string_view frame) {
    QZSprite* corner = picture(frame);
    corner->setFlipX(true);
    return corner;
  };
  lay(layFrame(), {{upright(), at(kLeft)},
                   {upright(), at(kRight)},
                   {level("frm_gold_border_top.png"), at(kTop)},
                   {level("frm_gold_border_bottom.png"), at(kBottom)},
                   {mirrored("frm_gold_corner_right_top.png"), at(kTopLeft, 25, -20)},
                   {picture("frm_gold_corner_right_top.png"), at(kTopRight, -25, -20)},
                   {mirrored("frm_gold_corner_right_bottom.png"), at(kBottomLeft, 25, 20)},
                   {picture("frm_gold_corner_right_bottom.png"), at(kBottomRight, -25, 20)}});
  lay(getWindowNode(), {{&getCloseButton(), at(kTopRight, -11, 2)}});
}
