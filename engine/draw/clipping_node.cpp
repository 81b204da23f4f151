/*
 * Draws a node's children through a mask made from the picture of its stencil, and passes events
 * on to a stencil that has no parent.
 */
#include "engine/draw/clipping_node.h"

#include "engine/draw/canvas.h"

namespace engine {

ClippingNode* ClippingNode::create(Node* stencil) {
  auto* node = make<ClippingNode>();
  node->setStencil(stencil);
  return node;
}

void ClippingNode::setStencil(Node* stencil) {
  if (stencil == stencil_) return;
  // The old stencil is told before the assignment, after which `stencil_` no longer leads to it.
  if (isStencilOurs() && isRunning()) stencil_->onExit();
  if (isStencilOurs()) stencil_->cleanup();
  stencil_ = stencil;
  if (isStencilOurs() && isRunning()) stencil_->onEnter();
}

void ClippingNode::onEnter() {
  Node::onEnter();
  if (isStencilOurs()) stencil_->onEnter();
}

void ClippingNode::onExit() {
  if (isStencilOurs()) stencil_->onExit();
  Node::onExit();
}

void ClippingNode::cleanup() {
  if (isStencilOurs()) stencil_->cleanup();
  Node::cleanup();
}

void ClippingNode::visit(Canvas& canvas) {
  if (!isVisible() || !stencil_) return;
  const Transform outer = canvas.enter(getTransform());
  canvas.beginMask(threshold_);
  stencil_->visit(canvas);
  canvas.useMask();
  // `Node::visit` starts from the caller's transform again.
  canvas.leave(outer);
  Node::visit(canvas);
  canvas.endMask();
}

}  // namespace engine
