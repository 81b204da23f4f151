/*
 * Turns a card by scaling its width with the cosine of an angle, which looks like a rotation
 * around its vertical axis. flip runs two quarter turns as one action, and between them, when the
 * card is edge-on and has no width, changeSides swaps the visible side. The sides are children of
 * this node, so they narrow and mirror with it.
 */
#include "Classes/ui/effects/flip_node.h"

#include <cmath>
#include <numbers>

#include "engine/controls/control.h"
#include "engine/motion/actions.h"

namespace {

constexpr float kHalf = .1f;  // seconds
constexpr int kFlip = 1;      // the action's tag

}  // namespace

bool QZFlipNode::init(Node* front, Node* back) {
  if (!front) return false;
  setCascadeColorEnabled(true);
  setCascadeOpacityEnabled(true);
  front_ = front;
  back_ = back;
  front->setPosition({});
  front->setVisible(true);
  addChild(front);
  if (!back) return true;
  // The back is mirrored, since it turns with the card. A menu is mirrored around the centre of its layer instead of
  // the card's.
  back->setScaleX(-1);
  back->setPosition(dynamic_cast<Control*>(back) ? -back->getContentSize().width : 0, 0);
  back->setVisible(false);
  addChild(back);
  return true;
}

bool QZFlipNode::flip() {
  // The tagged action exists as long as the card turns. Refusing a second flip keeps angle_ at the
  // end of a half turn.
  if (getActionByTag(kFlip)) return false;
  const float from = angle_;
  angle_ -= 180;
  const Callback<float> turn{this, &QZFlipNode::turn};
  // The first flip goes from 0 over -90 to -180 degrees, so the scale goes from 1 over 0 to -1,
  // where the mirrored back reads correctly. The second ends at -360, with a scale of 1 again.
  Action* flip = act::sequence({act::value(kHalf, from, from - 90, turn), act::call({this, &QZFlipNode::changeSides}),
                                act::value(kHalf, from - 90, angle_, turn)});
  flip->setTag(kFlip);
  runAction(flip);
  return true;
}

void QZFlipNode::turn(float degrees) { setScaleX(std::cos(degrees * std::numbers::pi_v<float> / 180)); }

void QZFlipNode::changeSides() {
  front_->setVisible(!front_->isVisible());
  if (back_) back_->setVisible(!front_->isVisible());
}

void QZFlipNode::setEnabled(bool enabled) {
  for (Node* side : {front_.get(), back_.get()})
    if (auto* control = dynamic_cast<Control*>(side)) control->setEnabled(enabled);
}

Rect QZFlipNode::getBoundingbox() const {
  for (const Node* side : {front_.get(), back_.get()})
    if (side && side->isVisible()) return side->getBoundingBox();
  return {};
}
