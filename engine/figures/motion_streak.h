#pragma once
#include <string_view>
#include <vector>

#include "engine/draw/texture.h"
#include "engine/figures/animated_node.h"

namespace engine {

/// A trail behind a flying object. It follows the node's position and fades out. Draw the picture as if it flew to the
/// right: its right end is the front.
class MotionStreak : public AnimatedNode {
 public:
  /// `fade`: seconds until a joint disappears. `segment`: minimum distance of two joints in points. Returns null if the
  /// picture is missing.
  static MotionStreak* create(float fade, float segment, float width, Color color, std::string_view picture);
  bool init(float fade, float segment, float width, Color color, Texture* texture);

  void update(float seconds) override;
  bool hasColor() const override { return true; }
  void visit(Canvas& canvas) override;
  void draw(Canvas& canvas) override;

 private:
  struct Joint {
    Point place;  // in the parent's space, so that the trail stays behind
    float left;   // seconds left
  };
  float fade_ = 1, segment_ = 0, width_ = 0;
  Ref<Texture> texture_;
  std::vector<Joint> joints_;  // oldest first; the last one is at the node
};

}  // namespace engine
