/*
 * Draws a ring of stones around the node's children. init chooses picture, size and starting place
 * of the stones once; afterwards their motion follows from `turns_` alone, so nothing is stored
 * per frame. visit draws the far half, the children and the near half in this order, which is what
 * makes the ring seem to pass around them.
 */
#include "Classes/worldmap/stars/stone_belt.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "Classes/lib/random.h"
#include "engine/draw/canvas.h"

using namespace engine;

namespace {

constexpr float kPi = std::numbers::pi_v<float>, kTurn = 2 * kPi;

/// Returns a random scale. Negative values mirror the stone. None is too small to be seen.
float randomScale() {
  constexpr float kMin = .2f;
  const float scale = qzBetween(-.6f, .6f);
  // Moves the value away from zero: -.1 becomes -.3 and .5 becomes .7, so sizes lie between .2 and
  // .8.
  return scale + std::copysign(kMin, scale);
}

}  // namespace

bool StoneBelt::init(Size halfAxes) {
  constexpr float kFlat = .2f;  // difference between width and height
  halfAxes_ = halfAxes;
  for (size_t i = 0; i < frames_.size(); ++i)
    frames_[i] = spriteFrames().find("swm_stone_" + std::to_string(i) + ".png");
  for (size_t i = 0; i < stones_.size(); ++i) {
    Point scale{randomScale(), randomScale()};
    const float larger = std::max(std::abs(scale.x), std::abs(scale.y));
    // Avoids stones that look squashed: .3 and -.7 differ by .4, so they become .7 and -.7. The
    // signs, and so the mirroring, are kept.
    if (std::abs(std::abs(scale.x) - std::abs(scale.y)) > kFlat)
      scale = {std::copysign(larger, scale.x), std::copysign(larger, scale.y)};
    // Cutting off the fraction gives 0 to 3, the indices of `frames_`; 4 would be out of range.
    // Angles are spread evenly: stone 150 of 600 starts after a quarter of the circle. Small
    // stones spin faster, 180 times per circle at size .2 but 45 times at .8.
    stones_[i] = {.frame = frames_[static_cast<size_t>(qzBetween(0, 3.99f))],
                  .scale = scale,
                  .offset = {qzBetween(-150, 150), qzBetween(-50, 150)},
                  .angle = kTurn * static_cast<float>(i) / static_cast<float>(stones_.size()),
                  .rotation = qzBetween(0, kTurn),
                  .spin = 36 / larger};
  }
  return true;
}

void StoneBelt::visit(Canvas& canvas) {
  // Returns before enter, so that enter and leave stay paired.
  if (!isVisible()) return;
  const Transform outer = canvas.enter(getTransform());
  drawHalf(canvas, true);
  for (const auto& child : getChildren()) child->visit(canvas);
  drawHalf(canvas, false);
  canvas.leave(outer);
}

void StoneBelt::drawHalf(Canvas& canvas, bool behind) const {
  for (const Stone& stone : stones_) {
    // A stone that starts at a quarter turn is at three quarters when `turns_` is .5, and so in
    // front. The two calls from visit use opposite conditions, so no stone is drawn twice.
    const float angle = std::fmod(stone.angle + turns_ * kTurn, kTurn);
    if (stone.frame && (angle > 0 && angle < kPi) == behind) draw(canvas, stone, angle);
  }
}

/// Distant stones are smaller, and dark on the side away from the sun.
void StoneBelt::draw(Canvas& canvas, const Stone& stone, float angle) const {
  const Point orbit{halfAxes_.width * std::cos(angle), halfAxes_.height * std::sin(angle)};
  // `near` is .1 at the top of the ellipse, .55 at its sides and 1 at the bottom. `side` is 0 at
  // the left end, where grey falls to 25, and at least 1 on the right half, which has full
  // brightness.
  const float near = (1 - orbit.y / halfAxes_.height) / 2 * .9f + .1f, side = std::abs(angle - kPi) / (kPi / 2);
  const auto grey = static_cast<uint8_t>(255 * std::min(1.f, side * .9f + .1f));
  const Point middle = orbit + stone.offset * near;
  const Size size = stone.frame->getRect().size;
  const float turned = stone.rotation + turns_ * stone.spin * kTurn;
  // `across` and `up` lead from the middle to the edges of the turned stone. A negative scale
  // reverses them, which mirrors the picture.
  const Point across = Point{std::cos(turned), std::sin(turned)} * (size.width / 2 * stone.scale.x * near),
              up = Point{-std::sin(turned), std::cos(turned)} * (size.height / 2 * stone.scale.y * near);
  const Transform inTexture = stone.frame->getPlaceInTexture();
  const uint32_t color = premultiplied({grey, grey, grey}, 255);
  Vertex* vertex = canvas.quads({stone.frame->getTexture(), getShaderProgram(), getBlendFunc()});
  for (int corner = 0; corner < 4; ++corner) {
    // Corners 0 to 3 are (0, 0), (1, 0), (0, 1) and (1, 1). 2 * x - 1 turns 0 and 1 into -1 and 1,
    // so corner 0 lies at middle - across - up.
    const float x = static_cast<float>(corner % 2), y = static_cast<float>(corner / 2);
    const Point place = canvas.transform()(middle + across * (2 * x - 1) + up * (2 * y - 1)), texel = inTexture({x, y});
    *vertex++ = {place.x, place.y, texel.x, texel.y, color};
  }
}
