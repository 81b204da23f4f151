#pragma once
#include "engine/stage/node.h"

namespace engine {

/// Shows its children only within the shape of another node, the stencil: where the pictures of the stencil are more
/// opaque than the threshold. The stencil is placed in this node's space and may also be one of the children. Without a
/// stencil nothing is drawn.
class ClippingNode : public Node {
 public:
  static ClippingNode* create(Node* stencil = nullptr);

  Node* getStencil() const { return stencil_; }
  virtual void setStencil(Node* stencil);
  float getAlphaThreshold() const { return threshold_; }
  void setAlphaThreshold(float threshold) { threshold_ = threshold; }  ///< 0 to 1

  void onEnter() override;
  void onExit() override;
  void cleanup() override;
  void visit(Canvas& canvas) override;

 private:
  /// Returns whether the stencil isn't a child. This node then passes `onEnter`, `onExit` and `cleanup` on to it.
  bool isStencilOurs() const { return stencil_ && !stencil_->getParent(); }

  Ref<Node> stencil_;
  float threshold_ = 0;
};

}  // namespace engine
