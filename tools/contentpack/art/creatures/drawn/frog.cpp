/*
 * Assembles the frog from drawings made here and from two shared parts, the head called "frog" and
 * the tool called "spear". kDress carries the frog's colours into those parts, so that they are
 * given the same coats as the limbs and body. The helmet is painted straight after the head,
 * within the same piece, and so lies over it.
 */
#include "tools/contentpack/art/creatures/drawn/kinds.h"

namespace art {
namespace {

constexpr Coat kSkin{0x9fdc5a, 0x3f8a2c}, kDarkSkin{0x74b845, 0x2c6a24}, kBelly{0xf6f2c0, 0xcfc98a};
const Dress kDress{.skin = kSkin, .dark = kDarkSkin, .pale = kBelly, .trim = {0xff6a4a, 0xa81e14}};

void leg(const Pen& pen) {
  fill(pen, pen.ellipse(0, 0, 5, 4.4f), kSkin);
  fill(pen, pen.face({{-3, -6.4f}, {9, -6.4f}, {6, -3.4f}, {0, -2}}, .8f), kSkin);
}
void farLeg(const Pen& pen) {
  fill(pen, pen.ellipse(0, 0, 4.4f, 4), kDarkSkin);
  fill(pen, pen.face({{-3, -6.4f}, {8, -6.4f}, {5, -3.4f}, {0, -2}}, .8f), kDarkSkin);
}

void body(const Pen& pen) {
  const Shape trunk = pen.ellipse(0, 5, 9.5f, 9);
  fill(pen, trunk, kSkin);
  // Belly, armour and belt are cut with trunk because they reach past it: the belly would end at x
  // 10.4, the trunk ends at 9.5.
  fill(pen, pen.ellipse(4, 4.4f, 6.4f, 7.4f) & trunk, kBelly);
  fill(pen, pen.face({{-10, 12}, {2, 13}, {4, 2}, {-10, 1}}, 1) & trunk, kLeather);  // armour
  pen.gold(pen.block(-10, -.4f, 21, 2.4f, .6f) & trunk);
}

void helmet(const Pen& pen) {
  fill(pen, pen.face({{-9, 8.4f}, {-8, 14}, {-1, 20}, {3, 20}, {4, 9.6f}}, 1) - pen.ellipse(-3.4f, 11.4f, 5, 5),
       kSteel);
}

void arm(const Pen& pen) {
  fill(pen, pen.stroke({{0, 0}, {1.5f, -5}, {6, -7}}, 4), kSkin);
  // The fist is centred on (7, -7), the joint at which the spear hangs on the arm. Move both
  // together.
  fill(pen, pen.ellipse(7, -7, 2.8f, 2.6f), kSkin);
}

}  // namespace

Creature frog() {
  // Being static, head is not captured by the [&] lambdas below, so they stay usable after frog()
  // has returned.
  static const Head& head = headCalled("frog");
  return {301,
          28,
          {{"far_leg", "", {4, 6.4f}, {-7, -8, 18, 14}, farLeg},
           {"leg", "", {-4, 6.4f}, {-7, -8, 19, 14}, leg},
           {"body", "", {0, 6}, {-12, -6, 24, 22}, body},
           {"head", "body", {0, 12}, {-14, -5, 30, 27}, [&](const Pen& pen) { head.draw(pen, kDress), helmet(pen); }},
           winceOn("head", [&](const Pen& pen) { wince(pen, head.eyes, kSkin); }),
           {"arm", "body", {-4, 9}, {-4, -12, 16, 16}, arm},
           {"spear", "arm", {7, -7}, {-20, -6, 50, 12}, [](const Pen& pen) { toolCalled("spear").draw(pen, kDress); }},
           {"thrust", "", {27, 13}, {-26, -8, 52, 16}, [](const Pen& pen) { thrust(pen, 44, kRage); }, 0, true},
           {"burst", "", {22, 0}, {-30, -2, 60, 32}, [](const Pen& pen) { burst(pen, 54, kRage); }, 0, true},
           glintOn("head", {-3, 19})}};
}

}  // namespace art
