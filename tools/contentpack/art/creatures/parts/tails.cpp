/*
 * Fills a single outline or stroke per tail in the given coat, while `fan` stamps turned copies of
 * one feather around the joint at the pen's origin.
 */
#include "tools/contentpack/art/creatures/parts/tails.h"

namespace art {

void brush(const Pen& pen, Coat coat) {
  fill(pen, pen.face({{1, 2.6f}, {-7, 8}, {-16, 10}, {-11, 3}, {-12, 0}, {-5, -2}, {1, -2.6f}}, 1), coat);
}

void whip(const Pen& pen, Coat coat) {
  fill(pen, pen.stroke({{0, 0}, {-6, -4}, {-12, -3}, {-16, 3}, {-14, 9}}, 3), coat);
}

void curl(const Pen& pen, Coat coat) {
  fill(pen, pen.stroke({{1, 0}, {-4, 3}, {-8, 2}, {-8, -2}, {-5, -2}, {-5, 3}, {-9, 7}}, 2.2f), coat);
}

void fan(const Pen& pen, Coat coat, Coat tip, int count, float lowest) {
  constexpr float kHighest = 105;
  const Shape one = pen.face({{0, 1.4f}, {-14, 2.4f}, {-24, 4}, {-36, 0}, {-24, -4}, {-14, -2.4f}, {0, -1.4f}}, 1);
  const Shape end = one & pen.block(-36, -8, 11, 18, 0);
  for (int i = 0; i < count; ++i) {
    // Spreads the copies evenly, so three from 5 turn by 5, 55 and 105. The count must be at least
    // 2, as 1 would divide by zero.
    const float turn = lowest + (kHighest - lowest) * (static_cast<float>(i) / static_cast<float>(count - 1));
    fill(pen, turned(one, pen.at(0, 0), turn), coat);
    fill(pen, turned(end, pen.at(0, 0), turn), tip);
  }
}

}  // namespace art
