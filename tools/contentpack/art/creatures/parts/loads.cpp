/*
 * Paints things carried behind the back, each around an origin at the back, with colours from the
 * dress. The functions are independent of each other and keep no state. Within each one the order
 * of the fills makes the depth: what is inside or behind comes first, and the next shape covers
 * its root.
 */
#include "tools/contentpack/art/creatures/parts/loads.h"

#include <array>

namespace art {

// The drums stand 45 degrees apart, starting at 22.5. Neighbouring centres are about 19 apart and
// a drum is 14 wide, so the ring, painted first, shows in the gaps.
void drums(const Pen& pen, const Dress& d) {
  constexpr int kDrums = 8;
  constexpr float kRing = 25;
  fill(pen, border(pen.ellipse(0, 0, kRing + 1.4f, kRing + 1.4f), 2.8f * pen.unit), d.trim);
  for (int i = 0; i < kDrums; ++i) {
    const Point p = onCircle({}, kRing, 360.f / kDrums * static_cast<float>(i) + 22.5f);
    pen.drawing.glow(pen.ellipse(p.x, p.y, 6, 6), d.glow, 3 * pen.unit);
    fill(pen, pen.ellipse(p.x, p.y, 7, 7), d.cloth);
    fill(pen, pen.ellipse(p.x, p.y, 5, 5), {0xfff8e0, 0xd8c090});
    pen.flat(pen.ellipse(p.x + 1.4f, p.y, 1.6f, 2) | pen.ellipse(p.x - 1.4f, p.y - .6f, 1.6f, 2), d.glow);
  }
}

// The fuse starts at y = 10, just below the barrel's top at 11, and is painted first so that the
// barrel covers its end.
void barrel(const Pen& pen, const Dress& d) {
  const Shape body = pen.face({{-8, -7}, {8, -7}, {10.4f, 2}, {8, 11}, {-8, 11}, {-10.4f, 2}}, 1.6f);
  fill(pen, pen.stroke({{1, 10}, {2, 15}, {6, 18}}, 1.6f), kLeather);
  pen.drawing.glow(pen.ellipse(7, 18.6f, 2.4f, 2.4f), d.glow, 6 * pen.unit);
  pen.flat(pen.ellipse(7, 18.6f, 2.6f, 2.6f), 0xfff6b0);
  fill(pen, body, d.cloth);
  for (const float x : {-4.f, 1.f, 6.f}) pen.flat(pen.stroke({{x, -7}, {x, 11}}, .7f) & body, d.cloth.dark);
  // The hoops are 22 wide, more than the barrel anywhere, and the intersection cuts them to its
  // curved sides.
  for (const float y : {-4.6f, 7.f}) fill(pen, pen.block(-11, y, 22, 2.6f, .4f) & body, d.trim);
}

// The round goods come before the sack. Its mouth ends at 21, so it hides their lower parts and
// the rest bulges out on top.
void sack(const Pen& pen, const Dress& d) {
  for (const auto& [x, y] : {std::pair{-6.f, 21.f}, {4.f, 21.f}, {-1.f, 24.f}}) {
    fill(pen, pen.ellipse(x, y, 5, 5), {0xffd0a8, 0xf0567c});
    pen.flat(pen.ellipse(x - 1.4f, y + 1.6f, 1.6f, 1.2f), Color(0xffffff, .7f));
  }
  fill(pen, pen.ellipse(-1, 0, 18, 17) | pen.face({{-9, 12}, {7, 12}, {10, 21}, {-13, 21}}, 2), d.trim);
  fill(pen, pen.stroke({{-11, 14}, {-1, 12}, {9, 14}}, 2.6f), kLeather);
  for (const float x : {-8.f, 0.f, 7.f}) pen.flat(pen.stroke({{x * .6f, 10}, {x * 1.2f, 0}}, .9f), d.trim.dark);
}

void spines(const Pen& pen, const Dress& d) {
  for (const auto& [x, y, long_, lean] : {std::array{3.f, 6.f, 30.f, 8.f},
                                          {-2.f, 4.f, 34.f, -10.f},
                                          {-5.f, 0.f, 32.f, -24.f},
                                          {-6.f, -5.f, 26.f, -32.f}}) {
    // The more a spine leans, the lower its tip, so the spines fan out instead of ending at one
    // height. The first tip is at (11, 31.6), the last at (-38, 3.4).
    const Point tip{x + lean, y + long_ - std::abs(lean) * .55f};
    horn(pen, {x, y}, {x + lean * .2f - 5, y + long_ * .6f}, tip, 6, d.skin);
  }
}

// Each row holds the knee and then the foot. The two legs on the far side come first, thinner and
// in a darker coat, so the three near legs stand out.
void spiderLegs(const Pen& pen, const Dress& d) {
  const Coat far = darker(d.trim);
  for (const auto& [knee, high, foot, low] : {std::array{14.f, 27.f, 33.f, 6.f}, {18.f, 20.f, 38.f, -10.f}}) {
    fill(pen, pen.stroke({{3, 2}, {knee, high}, {foot, low}}, 3), far);
    pen.flat(pen.ellipse(knee, high, 2.6f, 2.6f), far.light);
  }
  for (const auto& [knee, high, foot, low] :
       {std::array{-14.f, 30.f, -30.f, 16.f}, {-21.f, 22.f, -39.f, 0.f}, {-23.f, 11.f, -38.f, -17.f}}) {
    fill(pen, pen.stroke({{-2, 0}, {knee, high}, {foot, low}}, 3.6f), d.trim);
    pen.flat(pen.ellipse(knee, high, 3, 3), d.glow);
  }
}

}  // namespace art
