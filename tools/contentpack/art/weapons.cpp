/*
 * Draws the weapon that a look names, in the pen's units and with the hand at the origin.
 * drawWeapon picks one function by look.weapon. Where a weapon has a pole or grip, it is drawn
 * first, so that heads, guards and gold fittings drawn later hide the joints. The colours
 * look.shaft tint the pole of the two staffs, but the head or blade of the other weapons, whose
 * poles have fixed colours.
 */
#include "tools/contentpack/art/brushes/limbs.h"

// The weapons of heroes, drawn upright around the hand; the end that strikes points down.

namespace art {
namespace {

void pole(const Pen& pen, float from, float to, float width, Color top, Color foot) {
  pen.solid(pen.stroke({{0, from}, {0, to}}, width), top, foot);
}

void staff(const Pen& pen, const Look& look) {
  pole(pen, -27, 27, 2.6f, look.shaft.first, look.shaft.second);
  // The caps are wider than the pole and reach one unit past its ends, so they have to come after
  // it.
  pen.gold(pen.stroke({{0, -28}, {0, -21}}, 3.6f) | pen.stroke({{0, 21}, {0, 28}}, 3.6f));
}

/// A staff with rings at its head.
void ringedStaff(const Pen& pen, const Look& look) {
  pole(pen, -20, 28, 2.4f, look.shaft.first, look.shaft.second);
  const auto ring = [&](float x, float y, float radius, float width) {
    // disc is not a method of the pen, so radius and width need the factor pen.unit here.
    return border(disc(pen.at(x, y), radius * pen.unit), width * pen.unit);
  };
  for (const float side : {-1.f, 1.f}) pen.gold(ring(6.4f * side, -25, 3, 1) | ring(5.4f * side, -19.5f, 2.6f, 1));
  pen.gold(ring(0, -23.5f, 6, 1.9f));
  pen.solid(pen.ellipse(0, -23.5f, 2.2f, 2.2f), 0xff9a7a, 0xb8281a);
}

void hammer(const Pen& pen, const Look& look) {
  const auto& [light, dark] = look.shaft;
  pole(pen, -22, 26, 2.8f, kWoodLight, kWoodDark);
  pen.gold(pen.stroke({{0, 22}, {0, 27}}, 3.8f));
  pen.solid(pen.block(-10.5f, -29, 21, 13, 2.4f), light, dark);
  for (const float side : {-1.f, 1.f}) pen.solid(pen.block(9 * side - 2.6f, -30.5f, 5.2f, 16, 1.6f), light, dark);
  pen.gold(pen.block(-2.2f, -29.4f, 4.4f, 13.8f, .6f));
}

/// A spade with a crescent at one end and a blade at the other.
void spade(const Pen& pen, const Look& look) {
  const auto& [light, dark] = look.shaft;
  pole(pen, -18, 22, 2.4f, kWoodLight, kWoodDark);
  // The second disc cuts the first into a crescent with its horns down. In the middle, metal is
  // left from -18.9 to -12.5, which hides the pole's end at -18.
  pen.solid(disc(pen.at(0, -22), 9.5f * pen.unit) - disc(pen.at(0, -27.5f), 8.6f * pen.unit), light, dark);
  pen.solid(pen.face({{-2, 20}, {2, 20}, {6, 29}, {-6, 29}}, 1), light, dark);
  pen.gold(pen.stroke({{0, -14}, {0, -11}}, 3.6f) | pen.stroke({{0, 17}, {0, 20}}, 3.6f));
}

/// A short sabre that gets wider towards its point.
void sabre(const Pen& pen, const Look& look) {
  pole(pen, -2, 8, 2.8f, 0x8a2a20, 0x4a120c);
  pen.solid(pen.face({{-1.8f, -3}, {1.8f, -3}, {5.8f, -19}, {4.4f, -28}, {-2, -23}, {-3, -12}}, 1), look.shaft.first,
            look.shaft.second);
  pen.gold(pen.block(-4.6f, -4.4f, 9.2f, 2.4f, 1));
  pen.solid(pen.stroke({{0, 9}, {-2, 14}, {1, 18}}, 1.6f), 0xe2523c, 0x8c1e14);
}

void claws(const Pen& pen, const Look& look) {
  // The roots are at x = -3, 0 and 3, but the tips at -1.2, 2.2 and 5.6, so all three claws lean
  // the same way.
  for (const float side : {-1.f, 0.f, 1.f})
    pen.solid(pen.face({{3 * side - 1.4f, 1}, {3 * side + 1.4f, 1}, {3.4f * side + 2.2f, -10.5f}}, .4f),
              look.shaft.first, look.shaft.second);
  pen.gold(pen.block(-4.8f, -.6f, 9.6f, 3.4f, 1.4f));
}

}  // namespace

void drawWeapon(const Pen& pen, const Look& look) {
  // A weapon without a case here draws nothing.
  switch (look.weapon) {
    case Look::staff:
      return staff(pen, look);
    case Look::ringedStaff:
      return ringedStaff(pen, look);
    case Look::hammer:
      return hammer(pen, look);
    case Look::spade:
      return spade(pen, look);
    case Look::sabre:
      return sabre(pen, look);
    case Look::claws:
      return claws(pen, look);
  }
}

}  // namespace art
