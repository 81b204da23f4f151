/*
 * Draws the mushroom, whose face sits on its body instead of on a separate head. The open eyes and
 * the wince therefore both belong to the body and share kEyes, and the cap is a piece of its own
 * hung near the body's top. The two arms reuse one drawing, as do the two legs.
 */
#include <array>

#include "tools/contentpack/art/creatures/drawn/kinds.h"

namespace art {
namespace {

constexpr Coat kStalk{0xfff4dc, 0xd8b98c}, kCap{0xff6a52, 0xa81c24}, kBoots{0x8a5a3a, 0x4a2a18};
constexpr Eye kEyes[] = {{-1, 8.6f, 3.3f}, {6.4f, 8.6f, 3}};

void leg(const Pen& pen) { fill(pen, pen.ellipse(1.4f, -3, 5, 3.4f) | pen.block(-2.6f, -3, 5.4f, 5, 1), kBoots); }

void arm(const Pen& pen) {
  fill(pen, pen.stroke({{0, 0}, {2, -5}}, 3.6f), kStalk);
  fill(pen, pen.ellipse(3, -7, 3.4f, 3.2f), kStalk);
}

void body(const Pen& pen) {
  fill(pen, pen.face({{-8, 17}, {8, 17}, {10, 6}, {8, -2}, {-8, -2}, {-10, 6}}, 2.4f), kStalk);
  stare(pen, kEyes);
  pen.flat(pen.face({{-1.4f, 3.6f}, {7.6f, 3.8f}, {5.4f, 0}, {1, 0}}, .8f), 0x6a1e1c);
  fang(pen, .6f, 3.6f, 2);
  fang(pen, 5.6f, 3.8f, 2);
}

void cap(const Pen& pen) {
  fill(pen, pen.ellipse(0, 0, 16, 3.4f), {0xf2d8a8, 0xa87a4c});
  // The block keeps the part of the ellipse above y .4, and the flat ellipse, from y -1 to 3.8,
  // rounds off the cut edge.
  const Shape dome = (pen.ellipse(0, 0, 18, 15) & pen.block(-22, .4f, 44, 24, 0)) | pen.ellipse(0, 1.4f, 18, 2.4f);
  fill(pen, dome, kCap);
  for (const auto& [x, y, size] :
       {std::array{-10.f, 6.f, 3.2f}, {1, 10.4f, 4}, {11, 5, 2.8f}, {-2, 3.6f, 1.8f}, {6, 4, 1.3f}})
    pen.solid(pen.ellipse(x, y, size, size * .8f) & dome, 0xfffbe8, 0xf0d0b0);
}

void spores(const Pen& pen) {
  for (int i = 0; i < 16; ++i) {
    // Turning by 137.5 degrees, the golden angle, keeps successive spores from lining up while the
    // radius grows from 4 to 26.5. Stretched by 1.2, the last spore is at most 31.8 from the
    // middle in x, and its half-width of 2.8 still fits the room's 40.
    const Point p = onCircle({}, 4 + 1.5f * static_cast<float>(i), 137.5f * static_cast<float>(i));
    const Shape ball =
        pen.ellipse(p.x * 1.2f, p.y * .7f, 4.6f - .12f * static_cast<float>(i), 4.2f - .12f * static_cast<float>(i));
    pen.drawing.glow(ball, Color(0xc05ae0, .5f), 4 * pen.unit);
    // i % 3 is zero for 0, 3, 6 and so on, so six of the sixteen spores get the paler, denser
    // colour.
    pen.flat(ball, i % 3 ? Color(0xe9a4ff, .8f) : Color(0xfff2ff, .9f));
  }
}

}  // namespace

Creature mushroom() {
  return {303,
          30,
          {{"far_arm", "body", {8, 7}, {-3, -11, 10, 14}, arm},
           {"far_leg", "", {3.4f, 6.4f}, {-5, -7, 13, 10}, leg},
           {"leg", "", {-4, 6.4f}, {-5, -7, 13, 10}, leg},
           {"body", "", {0, 6}, {-12, -4, 24, 23}, body},
           winceOn("body", [](const Pen& pen) { wince(pen, kEyes, kStalk); }),
           {"cap", "body", {0, 16}, {-20, -5, 40, 22}, cap},
           {"arm", "body", {-9, 7}, {-3, -11, 10, 14}, arm},
           {"slash", "", {22, 20}, {-22, -24, 44, 48}, [](const Pen& pen) { slash(pen, 42, kRage); }, 10, true},
           {"spores", "", {34, 18}, {-40, -24, 80, 48}, spores, 0, true},
           glintOn("cap", {-4, 14})}};
}

}  // namespace art
