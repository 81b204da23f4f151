/*
 * Draws a small horned creature of stone and the rocks it throws. Arms, legs, body and head are
 * painted around their own joints and put together by stoneImp(). The rock is painted by one
 * function that takes a size, which serves both for the pieces in the hand and for the two flying
 * creatures at the end, so a rock looks the same before and after the throw.
 */
#include "tools/contentpack/art/creatures/kinds.h"

namespace art {
namespace {

constexpr Coat kStone{0xc2c9c4, 0x5f6a70}, kDarkStone{0x949ea0, 0x454e56}, kMoss{0xa8d45a, 0x4f8a34};
constexpr Eye kEyes[] = {{.6f, 7, 2.2f}, {8, 7, 2.2f}};

void leg(const Pen& pen) { fill(pen, pen.face({{-4, 3}, {3.4f, 3}, {5.6f, -6}, {-4.6f, -6}}, 1.2f), kStone); }
void farLeg(const Pen& pen) { fill(pen, pen.face({{-4, 3}, {3.4f, 3}, {5.6f, -6}, {-4.6f, -6}}, 1.2f), kDarkStone); }

// One drawing does for both arms, and the coat tells the far one from the near one. It hangs down
// from the shoulder at the origin, and the fist ends at -14.
void arm(const Pen& pen, Coat coat) {
  fill(pen, pen.face({{-3.4f, 3}, {3, 3}, {3.6f, -6}, {-3, -6}}, 1.2f), coat);
  fill(pen, pen.face({{-5, -5}, {4.6f, -5}, {6, -10}, {3, -14}, {-4, -14}, {-6, -9}}, 1.4f), coat);
}

void body(const Pen& pen) {
  fill(pen, pen.face({{-9, 14}, {8, 15}, {12, 6}, {8, -2}, {-8, -2}, {-12, 7}}, 2), kStone);
  pen.flat(pen.stroke({{3, 12}, {5, 7}, {2, 4}, {4, 0}}, 1) | pen.stroke({{-7, 4}, {-3, 2}}, 1), 0x3a4248);
  fill(pen, pen.egg(-6, 14, 6, 3) | pen.egg(-10, 10, 3, 3), kMoss);
}

void head(const Pen& pen) {
  // The horns go before the skull, which covers their roots.
  horn(pen, {-4, 11}, {-9, 15}, {-8, 20}, 6);
  horn(pen, {7, 11}, {13, 14}, {13, 20}, 6);
  fill(pen, pen.face({{-10, 2}, {-9, 11}, {-2, 15}, {8, 13}, {12, 6}, {10, 0}, {-6, -1}}, 1.6f), kStone);
  fill(pen, pen.egg(-3, 14, 6, 2.6f), kMoss);
  for (const auto& [x, y, size] : kEyes) {
    pen.drawing.glow(pen.egg(x, y, 1.6f, 1.4f), Colour(0xffb52e, .8f), 3 * pen.unit);
    // The size sets only the width of an eye; the height stays at 1.7, which makes it a narrow
    // slit.
    pen.flat(pen.egg(x, y, size, 1.7f), 0xfff07a);
    pen.flat(pen.egg(x + .8f, y, .8f, 1.1f), 0x7a2410);
  }
  pen.flat(pen.stroke({{-3, 10.6f}, {3, 8.8f}}, 1.6f) | pen.stroke({{6, 8.8f}, {11, 10.4f}}, 1.6f), 0x3a4248);
  pen.flat(pen.face({{0, 3.6f}, {10, 3.8f}, {8, 1}, {2, .8f}}, .6f), 0x2a2c30);
  // The negative length turns the fangs upwards, from the lower edge of the mouth.
  fang(pen, 3, 1, -2);
  fang(pen, 7.4f, 1, -2);
}

}  // namespace

// Corners and roundings are fractions of the size, so the stone keeps its shape at any scale: at
// size 7 the first corner is (-7, -2.8) and the rounding 1.12. It stands outside the unnamed
// namespace, unlike the helpers above, and so can be linked from elsewhere.
void stone(const Pen& pen, float size) {
  const auto at = [&](float x, float y) { return Point{x * size, y * size}; };
  fill(pen, pen.face({at(-1, -.4f), at(-.8f, .6f), at(0, 1), at(.9f, .5f), at(1, -.5f), at(.1f, -1)}, size * .16f),
       kStone);
  pen.flat(pen.face({at(-.6f, .3f), at(-.1f, .8f), at(.2f, .6f), at(-.3f, .1f)}, size * .1f), Colour(0xffffff, .4f));
  pen.flat(pen.stroke({at(.2f, .3f), at(.4f, -.1f), at(.1f, -.5f)}, size * .1f), Colour(0x3a4248, .8f));
}

Creature stoneImp() {
  const Rect farArm{-8, -16, 16, 21};
  // Both rocks hang on the near arm and are listed before it, so the fist lies over them. The
  // small one is centred at -20 with a radius of 7, so its top at -13 just meets the fist; the
  // boulder is fastened lower, as it is bigger.
  return {304,
          34,
          {{"far_arm", "body", {9, 12}, farArm, [](const Pen& pen) { arm(pen, kDarkStone); }, -20},
           {"far_leg", "", {5, 7}, {-6, -8, 13, 12}, farLeg},
           {"leg", "", {-4.6f, 7}, {-6, -8, 13, 12}, leg},
           {"body", "", {0, 8}, {-14, -4, 28, 24}, body},
           {"head", "body", {2, 13}, {-12, -3, 26, 24}, head},
           winceOn("head", [](const Pen& pen) { wince(pen, kEyes, kStone); }),
           {"stone", "arm", {0, -20}, {-9, -9, 18, 18}, [](const Pen& pen) { stone(pen, 7); }, 0, true},
           {"boulder", "arm", {4, -24}, {-17, -17, 34, 34}, [](const Pen& pen) { stone(pen, 15); }, 0, true},
           {"arm", "body", {-9, 12}, farArm, [](const Pen& pen) { arm(pen, kStone); }, -10},
           glintOn("head", {1, 17})}};
}

// Size and room have to match those of the piece in the hand, 7 with 2 to spare on each side. The
// boulder keeps the same margin around 15.
Creature flyingStone() {
  return {304001, 0, {{"stone", "", {}, {-9, -9, 18, 18}, [](const Pen& pen) { stone(pen, 7); }}}};
}
Creature flyingBoulder() {
  return {304011, 0, {{"stone", "", {}, {-17, -17, 34, 34}, [](const Pen& pen) { stone(pen, 15); }}}};
}

}  // namespace art
