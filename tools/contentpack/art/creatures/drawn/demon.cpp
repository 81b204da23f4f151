/*
 * Builds a demon with a club, and the rocks of its attacks as creatures of their own. The club
 * hangs on the near arm, so it follows the arm's turns, and the flash before an attack hangs on
 * the club in turn. Near and far limbs share their drawing and differ in colour. Trails are placed
 * relative to the creature's position and stay hidden until a motion shows them.
 */
#include "tools/contentpack/art/creatures/drawn/kinds.h"

namespace art {
namespace {

constexpr Coat kSkin{0xf07a5a, 0x8c1e2a}, kDarkSkin{0xc0503e, 0x661622}, kHide{0xffc24a, 0xa8601c};

void leg(const Pen& pen, Coat coat) {
  fill(pen, pen.face({{-6.4f, 5}, {6.4f, 5}, {6, -9}, {-5, -9}}, 2), coat);
  fill(pen, pen.ellipse(2, -10.4f, 8, 4), coat);
  for (const float x : {4.f, 7.f, 9.6f}) fang(pen, x, -10, 3);
}

void body(const Pen& pen) {
  // The belly is cut to this outline, just as the stripes below are cut to the skirt.
  const Shape trunk = pen.face({{-15, 24}, {14, 25}, {19, 12}, {13, -4}, {-13, -4}, {-19, 11}}, 4);
  fill(pen, trunk, kSkin);
  fill(pen, pen.ellipse(5, 7, 10, 10) & trunk, {0xffb890, 0xc86a50});
  pen.flat(pen.ellipse(5, 4, 1, 1.2f), kSkin.dark);
  const Shape skirt =
      pen.face({{-15, 2}, {15, 2}, {17, -9}, {10, -6}, {6, -11}, {1, -6}, {-5, -11}, {-9, -6}, {-16, -9}}, 1.2f);
  fill(pen, skirt, kHide);  // tiger skin
  for (const float x : {-11.f, -5.f, 1.f, 7.f, 12.f})
    pen.flat(pen.face({{x - 1, 2}, {x + 1.6f, 2}, {x + .6f, -5}}, .3f) & skirt, 0x4a2410);
  pen.gold(pen.block(-16, .6f, 32, 3.6f, 1));
  // The belt's buckle is a skull: a bone ellipse with two dark eye sockets.
  fill(pen, pen.ellipse(0, 2.4f, 5, 4.4f), kBone);
  pen.flat(pen.ellipse(-1.6f, 3, 1.1f, 1.2f) | pen.ellipse(1.8f, 3, 1.1f, 1.2f), kShadow);
}

void arm(const Pen& pen, Coat coat) {
  // Shoulder and arm are one shape, which avoids an outline between them.
  fill(pen, pen.ellipse(0, -1, 7, 7) | pen.face({{-5.4f, 0}, {5.4f, 0}, {5, -15}, {-4.6f, -15}}, 2), coat);
  pen.gold(pen.block(-6, -14, 12, 3.4f, 1));
  // The fist's centre is also the club's joint in the table, so both have to move together.
  fill(pen, pen.ellipse(.6f, -19, 6.4f, 6), coat);
}

}  // namespace

Creature demon() {
  // Static because the pieces' functions use it after demon() has returned.
  static const Head& head = headCalled("demon");
  const Rect kArm{-9, -27, 19, 35}, kLeg{-9, -16, 21, 23};
  // The club is listed before the arm, though it is attached to it, so the fist is drawn over the
  // handle. Turns add up along the parents: -24 for the arm and -20 for the club make -44 at rest.
  return {310,
          44,
          {{"far_arm", "body", {14, 19}, kArm, [](const Pen& pen) { arm(pen, kDarkSkin); }, -30},
           {"far_leg", "", {9, 14}, kLeg, [](const Pen& pen) { leg(pen, kDarkSkin); }},
           {"leg", "", {-8, 14}, kLeg, [](const Pen& pen) { leg(pen, kSkin); }},
           {"body", "", {0, 17}, {-22, -13, 44, 42}, body},
           {"head", "body", {6, 23}, {-25, -9, 47, 50}, [&](const Pen& pen) { head.draw(pen, head.usual); }},
           winceOn("head", [&](const Pen& pen) { wince(pen, head.eyes, kSkin); }),
           {"club",
            "arm",
            {.6f, -19},
            {-9, -16, 61, 32},
            [&](const Pen& pen) { toolCalled("club").draw(pen, head.usual); },
            -20},
           {"arm", "body", {-14, 19}, kArm, [](const Pen& pen) { arm(pen, kSkin); }, -24},
           {"slash", "", {44, 32}, {-38, -42, 76, 84}, [](const Pen& pen) { slash(pen, 76, kRage); }, 20, true},
           {"roar", "", {40, 50}, {-26, -30, 52, 60}, [](const Pen& pen) { slash(pen, 54, 0xffc24a); }, 0, true},
           {"burst", "", {50, 0}, {-56, -2, 112, 58}, [](const Pen& pen) { burst(pen, 104, kRage); }, 0, true},
           glintOn("club", {44, 0})}};
}

// The bounds are centred on the position, so the rock turns around its middle.
Creature fallingRock() {
  return {310012, 0, {{"stone", "", {}, {-14, -14, 28, 28}, [](const Pen& pen) { stone(pen, 12); }}}};
}
Creature thrownRock() {
  // The trail of 38 is centred at -15 and thus reaches from -34 to 4. The stone is listed after it
  // and covers its front end.
  return {310022,
          0,
          {{"wind", "", {-15, 0}, {-22, -8, 44, 16}, [](const Pen& pen) { thrust(pen, 38, kRage); }},
           {"stone", "", {}, {-12, -12, 24, 24}, [](const Pen& pen) { stone(pen, 10); }}}};
}

}  // namespace art
