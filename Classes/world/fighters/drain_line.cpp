/*
 * Links two fighters with a curve and calls a callback on the second one at fixed intervals. The
 * static `draw` puts the node on the first fighter's map and schedules `advance` on that fighter's
 * scheduler. `advance` counts the age, calls the callback and ends the line; the canvas `draw`
 * only reads the age. `from_` also marks the line as alive: `vanish` clears it, and both the loop
 * and the drawing test it.
 */
#include "Classes/world/fighters/drain_line.h"

#include <cmath>

#include "Classes/world/map/game_layer.h"
#include "Classes/world/objects/game_obj.h"
#include "engine/draw/shapes.h"

DrainLine* DrainLine::draw(QZGameObj& from, QZGameObj& to, const Look& look, const Callback<QZGameObj&>& flows) {
  constexpr int kOverFighters = 650;
  if (!from.getGameLayer() || !from.getScheduler()) return nullptr;
  auto* line = fresh<DrainLine>();
  line->from_ = &from;
  line->to_ = &to;
  line->look_ = look;
  line->flows_ = flows;
  from.getGameLayer()->addGameNodeToMap(line, kOverFighters);
  line->clock_ = from.getScheduler();
  line->clock_->schedule(line, &DrainLine::advance);
  return line;
}

void DrainLine::advance(float seconds) {
  constexpr float kRounding = 1e-3f;  // tolerance for sums of frame times
  if (!QZGameObj::isFightable(from_) || !QZGameObj::isFightable(to_) ||
      from_->getObjCenter().distance(to_->getObjCenter()) > look_.longest)
    return vanish();
  // The callback may end the line, which would otherwise free it in the middle of the loop.
  const Ref<DrainLine> alive(this);
  age_ += seconds;
  // With `every` = 1 and `seconds` = 3, the callback runs at ages 1, 2 and 3. A long frame catches
  // up: from age 0.5 to 2.5, it runs twice. A last frame that ends at 4.2 counts only up to 3, so
  // there is no fourth call. `every` must be above 0, or the condition would stay true.
  while (from_ && (static_cast<float>(done_) + 1) * look_.every <= std::min(age_, look_.seconds) + kRounding)
    ++done_, flows_(*to_);
  if (age_ >= look_.seconds) vanish();
}

void DrainLine::vanish() {
  const Ref<DrainLine> alive(this);
  from_ = nullptr;
  if (clock_) clock_->cancelAll(this);
  removeFromParent();
}

/// Draws a line with moving bends; a short one is straight. The bends depend on the line's age, not on random numbers:
/// these would change the course of the fight.
void DrainLine::draw(Canvas& canvas) {
  constexpr float kStraight = 80, kBend = 50, kWidth = 4;
  constexpr int kParts = 24;
  if (!from_) return;
  const Point start = from_->getObjCenter(), end = to_->getObjCenter(), way = end - start;
  // Only the horizontal distance counts, so a steep line is straight however long it is.
  const float bend = std::abs(way.x) < kStraight ? 0 : kBend;
  // The inner control points of a cubic Bézier curve. They slide between 10% and 50%, and between
  // 50% and 90% of the way, and swing up to 50 points up and down.
  const Point first = start + way * (.3f + .2f * std::sin(age_ * 23)) + Point{0, bend * std::sin(age_ * 31)};
  const Point second = start + way * (.7f + .2f * std::sin(age_ * 19)) - Point{0, bend * std::sin(age_ * 37)};
  std::vector<Point> places;
  for (int i = 0; i <= kParts; ++i) {
    const float t = static_cast<float>(i) / kParts, u = 1 - t;
    places.push_back(start * (u * u * u) + first * (3 * u * u * t) + second * (3 * u * t * t) + end * (t * t * t));
  }
  drawLine(canvas, places, kWidth, {look_.colour, 255});
}
