/*
 * Builds a modal layer from a dark mask and a centred window node, then fades in the mask and
 * springs the window open each time the layer enters the stage.
 */
#include "Classes/ui/windows/glow_alert_layer.h"

#include "Classes/ui/effects/focused_mask_layer.h"
#include "Classes/ui/layout/layout.h"
#include "engine/motion/actions.h"
#include "engine/stage/director.h"
#include "engine/touch/touch_dispatcher.h"

using namespace ui;

bool QZGlowAlertLayer::init(Size size) {
  setTouchPriority(-25000);
  setTouchEnabled(true);
  director().touches().setModal(this, true);
  mask_ = QZFocusedMaskLayer::createWithMaskOpacity(200);
  windowNode_ = Node::create();
  windowNode_->setAnchorPoint(kCentre);
  windowNode_->setContentSize(size);
  lay(*this, {{mask_, at(0, 0)}, {windowNode_, at(kCentre)}});
  lay(*windowNode_, {{patch("frm_glow_alert_bg.png", size, {20, 20}), at(kCentre)}});
  return true;
}

void QZGlowAlertLayer::onEnter() {
  Layer::onEnter();
  // Converts the origin of the screen to local coordinates, so the mask covers the screen wherever
  // the layer lies.
  mask_->setPosition(toLocal({}));
  mask_->runAction(act::fadeIn(.5f));
  springOpen(*windowNode_);
}

void QZGlowAlertLayer::onExit() {
  // Subclasses get this call before the base class handles the exit.
  windowHasBeenRemoved();
  Layer::onExit();
}
