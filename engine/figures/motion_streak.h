#pragma once
#include <string_view>
#include <vector>

#include "engine/draw/texture.h"
#include "engine/figures/animated_node.h"

namespace engine {

/// The trail behind something that flies: it follows the node's position, and each piece fades away. The picture is
/// painted as if it flew to the right: its right end is at the head.
class MotionStreak : public AnimatedNode {
 public:
  /// `fade` seconds until a piece is gone; no piece is shorter than `segment` points. Null without the picture.
  static MotionStreak* create(float fade, float segment, float width, Color color, std::string_view picture);
  bool init(float fade, float segment, float width, Color color, Texture* texture);

  void update(float seconds) override;
  bool hasColor() const override { return true; }
  void visit(Canvas& canvas) override;
  void draw(Canvas& canvas) override;

 private:
  struct Joint {
    Point place;  // in the parent's space: the trail stays behind
    float left;   // seconds
  };
  float fade_ = 1, segment_ = 0, width_ = 0;
  Ref<Texture> texture_;
  std::vector<Joint> joints_;  // the last one is at the head
};

}  // namespace engine
