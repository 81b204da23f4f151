/*
 * Draws the stone imp and the two stones it throws. stone() is shared: stoneImp() hangs a small
 * and a large one on the arm, and flyingStone() and flyingBoulder() draw the same shapes as
 * creatures of their own, so the stone in the hand matches the one in flight. The sizes 7 and 15
 * and their rooms are written in both places and must be changed together.
 */
#include "tools/contentpack/art/creatures/drawn/kinds.h"

namespace art {
namespace {

constexpr Coat kStone{0xc2c9c4, 0x5f6a70}, kDarkStone{0x949ea0, 0x454e56}, kMoss{0xa8d45a, 0x4f8a34};

void leg(const Pen& pen) { fill(pen, pen.face({{-4, 3}, {3.4f, 3}, {5.6f, -6}, {-4.6f, -6}}, 1.2f), kStone); }
void farLeg(const Pen& pen) { fill(pen, pen.face({{-4, 3}, {3.4f, 3}, {5.6f, -6}, {-4.6f, -6}}, 1.2f), kDarkStone); }

// The coat is a parameter so that one outline serves both arms; the lambdas in stoneImp() choose
// dark or light stone.
void arm(const Pen& pen, Coat coat) {
  fill(pen, pen.face({{-3.4f, 3}, {3, 3}, {3.6f, -6}, {-3, -6}}, 1.2f), coat);
  fill(pen, pen.face({{-5, -5}, {4.6f, -5}, {6, -10}, {3, -14}, {-4, -14}, {-6, -9}}, 1.4f), coat);
}

void body(const Pen& pen) {
  fill(pen, pen.face({{-9, 14}, {8, 15}, {12, 6}, {8, -2}, {-8, -2}, {-12, 7}}, 2), kStone);
  pen.flat(pen.stroke({{3, 12}, {5, 7}, {2, 4}, {4, 0}}, 1) | pen.stroke({{-7, 4}, {-3, 2}}, 1), 0x3a4248);
  fill(pen, pen.ellipse(-6, 14, 6, 3) | pen.ellipse(-10, 10, 3, 3), kMoss);
}

}  // namespace

void stone(const Pen& pen, float size) {
  // The outline is given between -1 and 1 and scaled here. Size 7 reaches about 7 units from the
  // middle, and the 18 by 18 room leaves 2 more on each side.
  const auto at = [&](float x, float y) { return Point{x * size, y * size}; };
  fill(pen, pen.face({at(-1, -.4f), at(-.8f, .6f), at(0, 1), at(.9f, .5f), at(1, -.5f), at(.1f, -1)}, size * .16f),
       kStone);
  pen.flat(pen.face({at(-.6f, .3f), at(-.1f, .8f), at(.2f, .6f), at(-.3f, .1f)}, size * .1f), Color(0xffffff, .4f));
  pen.flat(pen.stroke({at(.2f, .3f), at(.4f, -.1f), at(.1f, -.5f)}, size * .1f), Color(0x3a4248, .8f));
}

Creature stoneImp() {
  static const Head& head = headCalled("stone");
  const Rect farArm{-8, -16, 16, 21};
  // Stone and boulder are listed before the arm they hang on, so painting in list order puts the
  // fist over them. The small stone, at y -20 with size 7, has its top at -13 and so just overlaps
  // the fist, which ends at -14.
  return {304,
          34,
          {{"far_arm", "body", {9, 12}, farArm, [](const Pen& pen) { arm(pen, kDarkStone); }, -20},
           {"far_leg", "", {5, 7}, {-6, -8, 13, 12}, farLeg},
           {"leg", "", {-4.6f, 7}, {-6, -8, 13, 12}, leg},
           {"body", "", {0, 8}, {-14, -4, 28, 24}, body},
           {"head", "body", {2, 13}, {-12, -3, 26, 24}, [&](const Pen& pen) { head.draw(pen, head.usual); }},
           winceOn("head", [&](const Pen& pen) { wince(pen, head.eyes, kStone); }),
           {"stone", "arm", {0, -20}, {-9, -9, 18, 18}, [](const Pen& pen) { stone(pen, 7); }, 0, true},
           {"boulder", "arm", {4, -24}, {-17, -17, 34, 34}, [](const Pen& pen) { stone(pen, 15); }, 0, true},
           {"arm", "body", {-9, 12}, farArm, [](const Pen& pen) { arm(pen, kStone); }, -10},
           glintOn("head", {1, 17})}};
}

Creature flyingStone() {
  return {304001, 0, {{"stone", "", {}, {-9, -9, 18, 18}, [](const Pen& pen) { stone(pen, 7); }}}};
}
Creature flyingBoulder() {
  return {304011, 0, {{"stone", "", {}, {-17, -17, 34, 34}, [](const Pen& pen) { stone(pen, 15); }}}};
}

}  // namespace art
