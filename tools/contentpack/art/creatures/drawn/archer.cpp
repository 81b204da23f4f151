/*
 * Builds a monkey with a bow, and its arrow as a separate creature for the flight. Small functions
 * draw the parts around their pivots, and the tables at the end join them: a part's place and turn
 * are relative to its parent, while the order in the table decides what covers what. A parent may
 * therefore come after its children, as the body does here. The arrow in hand and the one in
 * flight use the same drawing.
 */
#include "tools/contentpack/art/creatures/drawn/kinds.h"

namespace art {
namespace {

constexpr Coat kFur{0xd39a52, 0x7c4a1c}, kDarkFur{0xa06c34, 0x5c3412}, kFace{0xffe2bd, 0xe0a878};
constexpr Coat kVest{0x4fb8a8, 0x1d5c62};

void leg(const Pen& pen) {
  fill(pen, pen.face({{-3.4f, 2}, {3.4f, 2}, {2.4f, -7}, {-2.6f, -7}}, 1), kFur);
  fill(pen, pen.ellipse(1.6f, -7.6f, 4.4f, 2.2f), kFace);
}

void tail(const Pen& pen) {
  fill(pen, pen.stroke({{0, 0}, {-6, -4}, {-12, -3}, {-16, 3}, {-14, 9}, {-9, 10}, {-8, 6}}, 2.6f), kFur);
}

void body(const Pen& pen) {
  // Kept as a variable because the strap and the belt are cut to this outline.
  const Shape trunk = pen.face({{-5, 14}, {5, 14}, {7, -2}, {-7.6f, -2}}, 2);
  fill(pen, pen.stroke({{-9, 17}, {-4, 2}}, 6), kLeather);  // the quiver
  // The arrows' feathers are drawn before the vest, which covers what overlaps it.
  for (const float x : {-12.f, -9.6f, -7.f})
    pen.solid(pen.face({{x - 1, 20}, {x - 1.4f, 24}, {x + 1.4f, 24}, {x + 1, 18}}, .4f), 0xff6a4a, 0xc02a1a);
  fill(pen, trunk, kVest);
  fill(pen, pen.stroke({{-5, 14}, {6, 2}}, 2) & trunk, kLeather);
  pen.gold(pen.block(-9, -1, 18, 2.2f, .6f) & trunk);
}

// The arm hangs down from the shoulder at the origin. The hand is at -10, so a change of its
// length also affects the bow, which is attached at -11.
void arm(const Pen& pen, Coat coat) {
  fill(pen, pen.stroke({{0, 0}, {0, -9}}, 4), coat);
  fill(pen, pen.ellipse(0, -10, 2.6f, 2.6f), kFace);
}

void bow(const Pen& pen) {
  fill(pen, pen.stroke({{-5, 17}, {-1, 14}, {2, 7}, {2.4f, 0}, {2, -7}, {-1, -14}, {-5, -17}}, 2.4f), kLeather);
  pen.gold(pen.block(1, -2.6f, 3, 5.2f, .8f));
}

void arrow(const Pen& pen) {
  fill(pen, pen.stroke({{0, 0}, {21, 0}}, 1.4f), kLeather);
  fill(pen, pen.face({{20, 2.4f}, {27, 0}, {20, -2.4f}}, .3f), kSteel);
  pen.solid(pen.face({{-2, 2.2f}, {4, 2.2f}, {6, 0}, {4, -2.2f}, {-2, -2.2f}, {0, 0}}, .2f), 0xff8a5a, 0xc02a1a);
}

// Length of each half of the bowstring. The bow's tips are 17 from its middle, so the halves
// overlap by .8 and leave no gap there.
constexpr float kString = 17.4f;

}  // namespace

Creature archer() {
  // The functions stored in the pieces run after archer() has returned, so `head` has to be static
  // rather than an ordinary local.
  static const Head& head = headCalled("monkey");
  const auto nearArm = [](const Pen& pen) { arm(pen, kFur); };
  const auto farArm = [](const Pen& pen) { arm(pen, kDarkFur); };
  // The arm's turn of -80 lifts it forwards, and the bow's turn of 80 cancels that, so the bow
  // stands upright. Whoever changes one has to change the other.
  return {309,
          37,
          {{"tail", "body", {-6, 1}, {-19, -7, 22, 20}, tail},
           {"far_arm", "body", {4, 11}, {-4, -14, 8, 17}, farArm, -80},
           {"upper",
            "bow",
            {-5, 17},
            {-1, -kString - 1, 2, kString + 2},
            [](const Pen& pen) {
              // The string is made of two pieces that pivot at the bow's tips, so that the halves
              // can turn separately and meet at an angle. This one runs down, the other up.
              pen.flat(pen.stroke({{0, 0}, {0, -kString}}, .8f), 0xfff6dc);
            }},
           {"lower",
            "bow",
            {-5, -17},
            {-1, -1, 2, kString + 2},
            [](const Pen& pen) {
              pen.flat(pen.stroke({{0, 0}, {0, kString}}, .8f), 0xfff6dc);
            }},
           {"arrow", "bow", {-5, 0}, {-3, -4, 32, 8}, arrow},
           {"bow", "far_arm", {0, -11}, {-8, -20, 14, 40}, bow, 80},
           {"far_leg", "", {3, 9}, {-5, -11, 13, 15}, leg},
           {"leg", "", {-3, 9}, {-5, -11, 13, 15}, leg},
           {"body", "", {0, 9}, {-15, -4, 26, 30}, body},
           {"head", "body", {0, 13}, {-19, -2, 32, 22}, [&](const Pen& pen) { head.draw(pen, head.usual); }},
           winceOn("head", [&](const Pen& pen) { wince(pen, head.eyes, kFace); }),
           {"arm", "body", {-4, 11}, {-4, -14, 8, 17}, nearArm, -60},
           {"thrust", "", {40, 20}, {-22, -7, 44, 14}, [](const Pen& pen) { thrust(pen, 36, kRage); }, 0, true},
           glintOn("arrow", {26, 0})}};
}

// The arrow is moved back by 12 so that its length, from -2 to 27, lies around the creature's
// position: from -14 to 15. The trail is listed first and stays behind it.
Creature flyingArrow() {
  return {309001,
          0,
          {{"wind", "", {-13, 0}, {-18, -5, 36, 10}, [](const Pen& pen) { thrust(pen, 30, kRage); }},
           {"arrow", "", {-12, 0}, {-3, -4, 32, 8}, arrow}}};
}

}  // namespace art
