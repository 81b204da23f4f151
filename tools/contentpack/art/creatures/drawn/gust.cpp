/*
 * Draws a gust as four loose pieces at different heights, none hung on another, with one leaf
 * drawing used twice. It has no piece called "head", so paintCreature() shows it with paintItem()
 * alone.
 */
#include "tools/contentpack/art/creatures/drawn/kinds.h"

namespace art {
namespace {

constexpr Color kAir(0xf4fffa, .75f);

/// A curved line of wind.
void wisp(const Pen& pen) {
  // These points are already in drawing coordinates, so the arc's radius and the main line's width
  // have to be multiplied by pen.unit by hand.
  std::vector<Point> path{pen.at(-28, -3), pen.at(-14, -1), pen.at(0, -1.4f)};
  for (const Point& p : arc(pen.at(14, 4), 5.5f * pen.unit, 180, -90)) path.push_back(p);
  pen.drawing.glow(line(path, 1), Color(0xffffff, .4f), 3);
  pen.flat(line(path, 1.8f * pen.unit), kAir);
}
void wave(const Pen& pen) { pen.flat(pen.stroke({{-20, 1}, {-4, -1}, {10, 0}, {20, 2}}, 1.6f), kAir); }
void leaf(const Pen& pen) {
  fill(pen, pen.face({{-7, 0}, {-1, 2.6f}, {7, 0}, {-1, -2.2f}}, .4f), {0xc8ee84, 0x4f9640});
}

}  // namespace

/// A gust of wind with leaves.
Creature gust() {
  return {6100003,
          30,
          {{"wisp", "", {0, 46}, {-28, -5, 56, 17}, wisp, 0, true},
           {"wave", "", {0, 22}, {-22, -4, 44, 8}, wave, 0, true},
           {"leaf", "", {0, 36}, {-8, -4, 16, 8}, leaf, 0, true},
           {"last", "", {0, 14}, {-8, -4, 16, 8}, leaf, 0, true}}};
}

}  // namespace art
