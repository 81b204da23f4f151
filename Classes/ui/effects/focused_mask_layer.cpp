/*
 * Covers the layer with four gradients, one for each quarter, and a plain black layer.
 * setFocuseEnable shows either the gradients or the plain layer, while setMaskOpacity changes all
 * of them, so the darkness stays the same after a switch. Both work on the list of children, so
 * init calls them last.
 */
#include "Classes/ui/effects/focused_mask_layer.h"

bool QZFocusedMaskLayer::init(uint8_t opacity) {
  setCascadeColorEnabled(true);
  setCascadeOpacityEnabled(true);
  const Size quarter = getContentSize() * .5f;
  for (Point corner : {Point{0, 1}, Point{1, 1}, Point{0, 0}, Point{1, 0}}) {
    // Points from the outer corner to the centre: for {0, 1}, the top left, it is right and down.
    const Point inwards{corner.x > 0 ? -quarter.width : quarter.width, corner.y > 0 ? -quarter.height : quarter.height};
    auto* gradient = GradientLayer::create({0, 0, 0, 255}, {0, 0, 0, 0}, inwards);
    gradient->setContentSize(quarter);
    gradient->setPosition(corner.x * quarter.width, corner.y * quarter.height);
    addChild(gradient);
  }
  plain_ = ColorLayer::create({0, 0, 0, 255});
  addChild(plain_);
  setMaskOpacity(opacity);
  setFocuseEnable(true);
  return true;
}

void QZFocusedMaskLayer::setFocuseEnable(bool enabled) {
  for (const auto& child : getChildren()) child->setVisible((child != plain_) == enabled);
}

void QZFocusedMaskLayer::setMaskOpacity(uint8_t opacity) {
  for (const auto& child : getChildren()) child->setOpacity(opacity);
}
