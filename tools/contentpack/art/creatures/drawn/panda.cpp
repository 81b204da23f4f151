/*
 * Draws the panda's body and limbs and takes its head from the shared one called "bear", in that
 * head's usual colours. Legs, arms and head all hang on the body, so their joints count from its
 * centre and not from the ground. The wince uses the head's own eye list, which keeps it on the
 * eyes.
 */
#include "tools/contentpack/art/creatures/drawn/kinds.h"

namespace art {
namespace {

constexpr Coat kWhite{0xffffff, 0xc8ccd8}, kBlack{0x4c4a5a, 0x1c1a26};

void leg(const Pen& pen) { fill(pen, pen.ellipse(0, -2, 5.6f, 6) | pen.ellipse(2.4f, -6, 6, 3.2f), kBlack); }

void arm(const Pen& pen) {
  fill(pen, pen.stroke({{0, 0}, {2, -7}}, 7), kBlack);
  for (const float x : {0.f, 2.4f, 4.8f}) fang(pen, x, -10, 2.8f);
}

void body(const Pen& pen) {
  fill(pen, pen.ellipse(0, 0, 14, 13), kWhite);
  fill(pen, pen.ellipse(-2, 8, 11.6f, 5.4f), kBlack);
  // The sash is cut with the belly's ellipse because it is slightly wider: at y -5 the ellipse
  // reaches about 12.9 to each side, the sash 13.
  pen.solid(pen.face({{-14, -2}, {14, -2}, {13, -5}, {-13, -5}}, 1) & pen.ellipse(0, 0, 14, 13), 0xff6a4a, 0xa81e14);
}

}  // namespace

Creature panda() {
  static const Head& head = headCalled("bear");
  return {308,
          37,
          {{"far_leg", "body", {6, -8}, {-8, -10, 18, 15}, leg},
           {"far_arm", "body", {9, 5}, {-5, -14, 14, 19}, arm, -30},
           {"leg", "body", {-6, -8}, {-8, -10, 18, 15}, leg},
           {"body", "", {0, 17}, {-16, -15, 32, 30}, body},
           {"head", "body", {3, 8}, {-15, -5, 30, 26}, [&](const Pen& pen) { head.draw(pen, head.usual); }},
           winceOn("head", [&](const Pen& pen) { wince(pen, head.eyes, kWhite); }),
           {"arm", "body", {-8, 5}, {-5, -14, 14, 19}, arm},
           {"ring", "body", {0, 0}, {-30, -30, 60, 60}, [](const Pen& pen) { slash(pen, 54, kRage); }, 0, true},
           {"slash", "", {34, 18}, {-26, -28, 52, 56}, [](const Pen& pen) { slash(pen, 50, kRage); }, 10, true},
           glintOn("head", {0, 17})}};
}

}  // namespace art
