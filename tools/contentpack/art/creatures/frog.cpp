/*
 * Draws the whole frog, with head, helmet and spear made by functions here. frog() hangs the head
 * and the arm on the body and the spear on the arm, while the legs have no parent. kEyes serves
 * both the open eyes in head() and the wince piece, so the two stay in the same spots.
 */
#include "tools/contentpack/art/creatures/kinds.h"

namespace art {
namespace {

constexpr Coat kSkin{0x9fdc5a, 0x3f8a2c}, kDarkSkin{0x74b845, 0x2c6a24}, kBelly{0xf6f2c0, 0xcfc98a};
constexpr Eye kEyes[] = {{-3.4f, 11.4f, 3.1f}, {8, 11.4f, 3.4f}};

void leg(const Pen& pen) {
  fill(pen, pen.egg(0, 0, 5, 4.4f), kSkin);
  fill(pen, pen.face({{-3, -6.4f}, {9, -6.4f}, {6, -3.4f}, {0, -2}}, .8f), kSkin);
}
void farLeg(const Pen& pen) {
  fill(pen, pen.egg(0, 0, 4.4f, 4), kDarkSkin);
  fill(pen, pen.face({{-3, -6.4f}, {8, -6.4f}, {5, -3.4f}, {0, -2}}, .8f), kDarkSkin);
}

void body(const Pen& pen) {
  const Shape trunk = pen.egg(0, 5, 9.5f, 9);
  fill(pen, trunk, kSkin);
  fill(pen, pen.egg(4, 4.4f, 6.4f, 7.4f) & trunk, kBelly);
  fill(pen, pen.face({{-10, 12}, {2, 13}, {4, 2}, {-10, 1}}, 1) & trunk, kLeather);  // his armour
  pen.gold(pen.block(-10, -.4f, 21, 2.4f, .6f) & trunk);
}

void head(const Pen& pen) {
  // The order of the fills makes the depth: this eye bump goes behind the skull, while the one at
  // (7, 11) is filled after the mouth and stands in front.
  fill(pen, pen.egg(-4, 11, 4.6f, 5), kSkin);
  fill(pen, pen.egg(1, 5, 13, 8), kSkin);
  fill(pen, pen.egg(3, 2, 10.4f, 4.4f), kBelly);
  pen.flat(pen.stroke({{-6, 3.6f}, {2, 2.2f}, {13, 4.6f}}, 1.1f), 0x2c5a1c);
  fill(pen, pen.egg(7, 11, 4.8f, 5), kSkin);
  stare(pen, kEyes, 0xfff0a0);
  // The helmet comes last and has a hole around the first eye. Both are centred on (-3.4, 11.4),
  // and radius 5 against the eye's 3.1 leaves a ring of 1.9 free.
  pen.solid(pen.face({{-9, 8.4f}, {-8, 14}, {-1, 20}, {3, 20}, {4, 9.6f}}, 1) - pen.egg(-3.4f, 11.4f, 5, 5),
            kSteel.light, kSteel.dark);
}

void arm(const Pen& pen) {
  fill(pen, pen.stroke({{0, 0}, {1.5f, -5}, {6, -7}}, 4), kSkin);
  fill(pen, pen.egg(7, -7, 2.8f, 2.6f), kSkin);
}

void spear(const Pen& pen) {
  // The spear lies along x with its origin in the hand. The shaft runs from -17 to 18 and the
  // blade on to 27, within a room that ends at 30.
  fill(pen, pen.stroke({{-17, 0}, {18, 0}}, 1.8f), kLeather);
  pen.solid(pen.face({{15, 2.4f}, {12, 4}, {13, -3}, {16, -2}}, .6f), 0xff6a4a, 0xa81e14);
  fill(pen, pen.face({{16, 2.6f}, {27, 0}, {16, -2.6f}, {18, 0}}, .3f), kSteel);
}

}  // namespace

Creature frog() {
  return {301,
          28,
          {{"far_leg", "", {4, 6.4f}, {-7, -8, 18, 14}, farLeg},
           {"leg", "", {-4, 6.4f}, {-7, -8, 19, 14}, leg},
           {"body", "", {0, 6}, {-12, -6, 24, 22}, body},
           {"head", "body", {0, 12}, {-14, -5, 30, 27}, head},
           winceOn("head", [](const Pen& pen) { wince(pen, kEyes, kSkin); }),
           {"arm", "body", {-4, 9}, {-4, -12, 16, 16}, arm},
           {"spear", "arm", {7, -7}, {-20, -6, 50, 12}, spear},
           {"thrust", "", {27, 13}, {-26, -8, 52, 16}, [](const Pen& pen) { thrust(pen, 44, kRage); }, 0, true},
           {"burst", "", {22, 0}, {-30, -2, 60, 32}, [](const Pen& pen) { burst(pen, 54, kRage); }, 0, true},
           glintOn("head", {-3, 19})}};
}

}  // namespace art
