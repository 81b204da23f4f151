/*
 * Builds a bull on four legs, with a head taken from the shared ones. The far legs use a darker
 * hide and are drawn behind the body to give depth. Steam and bursts are hidden pieces placed
 * relative to the creature's position, so they don't follow the head or the body.
 */
#include "tools/contentpack/art/creatures/drawn/kinds.h"

namespace art {
namespace {

constexpr Coat kHide{0xb8704a, 0x5a2a1c}, kDarkHide{0x8a5038, 0x421e16}, kSnout{0xf0c09a, 0xb87a58},
    kHoof{0x5a5058, 0x2a242c};
// Replaces the head's usual colours, so that it matches the hide of the body.
const Dress kDress{kHide, kDarkHide, kSnout};

// The hoof ends 16 below the pivot, and the legs are attached at a height of 16, so the soles
// touch the ground. Change both together.
void leg(const Pen& pen, Coat coat) {
  fill(pen, pen.face({{-6, 6}, {6, 6}, {4, -11}, {-3.4f, -11}}, 1.6f), coat);
  fill(pen, pen.face({{-4, -10}, {4.6f, -10}, {6.4f, -16}, {-4.6f, -16}}, 1), kHoof);
}

void tail(const Pen& pen) {
  fill(pen, pen.stroke({{0, 0}, {-7, -2}, {-10, -12}}, 2.4f), kHide);
  fill(pen, pen.ellipse(-10.6f, -15, 3, 5), kHoof);
}

void body(const Pen& pen) {
  // The two ellipses are joined before filling, so there is no outline where rump and chest meet.
  fill(pen, pen.ellipse(-8, 0, 24, 13) | pen.ellipse(10, 5, 17, 17), kHide);
  fill(pen, pen.ellipse(-6, -8, 16, 4), kSnout);
  fill(pen, pen.face({{-10, 13}, {2, 22}, {16, 22}, {24, 10}, {17, 13}, {13, 7}, {7, 12}, {1, 7}, {-2, 12}}, 1.4f),
       kHoof);  // the mane
  // The blanket is cut to the rear ellipse and so follows the curve of the back.
  pen.solid(pen.face({{-24, 9}, {-12, 13}, {-10, 0}, {-26, -2}}, 1.6f) & (pen.ellipse(-8, 0, 24, 13)), 0xff6a4a,
            0xa81e14);
  pen.gold(pen.stroke({{-10.6f, 13}, {-9.6f, -1}}, 1.8f));
}

}  // namespace

Creature bull() {
  static const Head& head = headCalled("bull");
  const auto farLeg = [](const Pen& pen) { leg(pen, kDarkHide); };
  const auto nearLeg = [](const Pen& pen) { leg(pen, kHide); };
  const Rect kLeg{-8, -18, 17, 26};
  // The near hind leg comes before the body, which covers its top, but the near foreleg comes
  // after it. Both bursts have a radius of about 48 and fit the bounds of 56 to each side.
  return {306,
          52,
          {{"tail", "body", {-31, 5}, {-15, -21, 18, 24}, tail},
           {"far_hind", "", {-14, 16}, kLeg, farLeg},
           {"far_fore", "", {18, 16}, kLeg, farLeg},
           {"hind", "", {-22, 16}, kLeg, nearLeg},
           {"body", "", {0, 26}, {-34, -15, 62, 40}, body},
           {"fore", "", {9, 16}, kLeg, nearLeg},
           {"head", "body", {21, 4}, {-21, -17, 44, 53}, [&](const Pen& pen) { head.draw(pen, kDress); }},
           winceOn("head", [&](const Pen& pen) { wince(pen, head.eyes, kHide); }),
           {"steam", "", {62, 20}, {-22, -8, 44, 16}, [](const Pen& pen) { thrust(pen, 40, 0xd8e8f0); }, 0, true},
           {"crack", "", {70, 0}, {-56, -2, 112, 58}, [](const Pen& pen) { burst(pen, 104, kRage); }, 0, true},
           {"burst", "", {6, 0}, {-56, -2, 112, 58}, [](const Pen& pen) { burst(pen, 104, kRage); }, 0, true},
           glintOn("head", {2, 24})}};
}

}  // namespace art
