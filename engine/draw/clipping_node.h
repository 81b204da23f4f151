#pragma once
#include "engine/stage/node.h"

namespace engine {

/// Shows of its children only what lies within the shape of another node, the stencil: where its
/// pictures are more opaque than the threshold. The stencil stands in this node's space and may also
/// be one of the children. Without a stencil nothing shows.
class ClippingNode : public Node {
 public:
  static ClippingNode* create(Node* stencil = nullptr);

  Node* getStencil() const { return stencil_; }
  virtual void setStencil(Node* stencil);
  float getAlphaThreshold() const { return threshold_; }
  void setAlphaThreshold(float threshold) { threshold_ = threshold; }  ///< 0..1

  void onEnter() override;
  void onExit() override;
  void cleanup() override;
  void visit(Canvas& canvas) override;

 private:
  /// A child is looked after by the family; any other stencil lives and moves through us.
  bool isStencilOurs() const { return stencil_ && !stencil_->getParent(); }

  Ref<Node> stencil_;
  float threshold_ = 0;
};

}  // namespace engine
