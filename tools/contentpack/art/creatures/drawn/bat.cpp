/*
 * Builds a bat from a body and two wings that turn at the shoulders. One function draws both
 * wings, mirrored and in different colours. The face belongs to the body, so the closed eyes are a
 * hidden piece on top of it.
 */
#include "tools/contentpack/art/creatures/drawn/kinds.h"

namespace art {
namespace {

constexpr Coat kFur{0x9a78c8, 0x46296e}, kSkin{0xc98ad0, 0x6a2f7c}, kDarkSkin{0x8a5aa4, 0x3f2258};
// Used for the open and the closed eyes alike, so that the lids land on the eyeballs.
constexpr Eye kEyes[] = {{-1.4f, 3, 2.8f}, {6, 3, 2.8f}};

void wing(const Pen& pen, float way, Coat coat) {
  // `way` is 1 for a wing to the right and -1 for one to the left. The tip at 33 becomes -33,
  // which is why the wings' bounds in the table are mirrored too.
  const auto at = [&](float x, float y) { return Point{x * way, y}; };
  fill(pen,
       pen.face({at(0, 4), at(6, 13), at(19, 18), at(33, 8), at(26, 7), at(25, -2), at(18, 3), at(14, -5), at(8, 0),
                 at(0, -4)},
                .8f),
       coat);
  for (const Point tip : {at(25, -1), at(14, -4)}) pen.flat(pen.stroke({at(7, 11), tip}, 1), coat.dark);
  fill(pen, pen.stroke({at(0, 1), at(7, 12), at(19, 17), at(32, 8)}, 2.2f), kFur);
}

void body(const Pen& pen) {
  for (const float x : {-4.f, 3.f}) fill(pen, pen.stroke({{x, -8}, {x + 1, -12}, {x + 3.4f, -13}}, 1.8f), kSkin);
  // The ears are drawn before the round head, which hides their lower ends.
  fill(pen, pen.face({{-9, 4}, {-12, 20}, {-1, 9}}, .8f) | pen.face({{0, 9}, {6, 21}, {10, 4}}, .8f), kFur);
  pen.flat(pen.face({{-7.6f, 8}, {-9.6f, 16}, {-4, 9}}, .4f) | pen.face({{3, 10}, {5.8f, 17}, {7.6f, 8}}, .4f),
           kSkin.light);
  fill(pen, pen.ellipse(0, 0, 11, 10.4f), kFur);
  fill(pen, pen.ellipse(3, -4, 6.4f, 5), {0xe6cdf0, 0xb08ac4});
  pen.flat(pen.face({{-2, -2}, {9, -1.4f}, {6, -6}, {1, -6}}, 1), 0x4c1236);
  fang(pen, 0, -1.8f, 3.4f);
  fang(pen, 6.6f, -1.6f, 3.4f);
  stare(pen, kEyes, 0xffe24a, 0x8a1410);
}

}  // namespace

// The far wing is listed before the body and the near wing after it, so the body lies between
// them. The trail of 46 has a radius of 23 and fits its bounds of 24 to each side.
Creature bat() {
  return {300,
          38,
          {{"far_wing", "body", {4, 2}, {-3, -8, 39, 30}, [](const Pen& pen) { wing(pen, 1, kDarkSkin); }},
           {"body", "", {0, 46}, {-15, -16, 30, 40}, body},
           winceOn("body", [](const Pen& pen) { wince(pen, kEyes, kFur); }),
           {"wing", "body", {-5, 2}, {-36, -8, 39, 30}, [](const Pen& pen) { wing(pen, -1, kSkin); }},
           {"slash", "", {22, 24}, {-24, -26, 48, 52}, [](const Pen& pen) { slash(pen, 46, kRage); }, 30, true},
           glintOn("body", {1, 14})}};
}

}  // namespace art
