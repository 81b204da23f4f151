/*
 * Draws a ribbon along the path of a node. `update` ages the joints, lets the last one follow the
 * node and drops expired ones. `draw` puts one quad between each pair of neighbours, so nothing
 * shows with fewer than two joints.
 */
#include "engine/figures/motion_streak.h"

#include "engine/draw/canvas.h"
#include "engine/draw/sprite_frame.h"

namespace engine {

MotionStreak* MotionStreak::create(float fade, float segment, float width, Color color, std::string_view picture) {
  return make<MotionStreak>(fade, segment, width, color, textures().load(picture));
}

bool MotionStreak::init(float fade, float segment, float width, Color color, Texture* texture) {
  // `draw` divides by this, so it must not be zero.
  fade_ = std::max(fade, .001f);
  segment_ = segment;
  width_ = width;
  texture_ = texture;
  setColor(color);
  return texture && Node::init();
}

void MotionStreak::update(float seconds) {
  for (auto& joint : joints_) joint.left -= seconds;
  // The last joint moves with the node. Once it is far enough from the one before, a new joint is added.
  const Joint head{getPosition(), fade_};
  const size_t count = joints_.size();
  // With a segment of 10 and joints at 0 and 6, a node at 12 takes the last joint along. In the
  // next frame the gap is 12, so that joint stays and a new one follows the node.
  if (count >= 2 && joints_[count - 1].place.distance(joints_[count - 2].place) < segment_)
    joints_.back() = head;
  else if (count == 0 || !(joints_.back().place == head.place))
    joints_.push_back(head);
  std::erase_if(joints_, [](const Joint& joint) { return joint.left <= 0; });
}

/// Joints are in the parent's space, so the node's transform isn't applied.
void MotionStreak::visit(Canvas& canvas) {
  if (isVisible()) draw(canvas);
}

void MotionStreak::draw(Canvas& canvas) {
  if (joints_.size() < 2 || getDisplayedOpacity() == 0) return;
  const float half = width_ * std::abs(getScaleY()) / 2;
  const auto corners = [&](size_t i, Vertex* low, Vertex* high) {
    // The direction runs between the neighbours of a joint, so both quads that meet there get the
    // same corners and leave no gap.
    const Point before = joints_[i > 0 ? i - 1 : i].place, after = joints_[std::min(i + 1, joints_.size() - 1)].place;
    const Point way = (after - before).normalized() * half;
    // Used as opacity and horizontal texture position: 0.5 of 2 seconds left gives 0.25 for both.
    const float left = joints_[i].left / fade_;
    const uint32_t color = premultiplied(getDisplayedColor(), static_cast<uint8_t>(getDisplayedOpacity() * left));
    const Point a = canvas.transform()(joints_[i].place + Point{way.y, -way.x});
    const Point b = canvas.transform()(joints_[i].place + Point{-way.y, way.x});
    *low = {a.x, a.y, left, 1, color};
    *high = {b.x, b.y, left, 0, color};
  };
  Vertex* v = canvas.quads({texture_, getShaderProgram(), getBlendFunc()}, joints_.size() - 1);
  for (size_t i = 0; i + 1 < joints_.size(); ++i, v += 4) {
    corners(i, v, v + 2);
    corners(i + 1, v + 1, v + 3);
  }
}

}  // namespace engine
