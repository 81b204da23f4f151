/*
 * Paints the light of blows and the bullets that fly, one picture for each call. The shapes are
 * built around a pen's origin and mostly go through trail(), which lays a glow, a bright core and
 * a coloured rim over each other. The draw functions take any pen, while paintBlow() makes its own
 * from the picture's size, picks a motif by a part of the picture's name and uses the frame number
 * to turn, move or grow it.
 */
#include "tools/contentpack/art/brushes/limbs.h"

namespace art {
namespace {

/// Fills the shape with light that fades into its colour towards the edge.
void trail(const Pen& pen, const Look& look, const Shape& shape) {
  const Light light = lightOf(look);
  // The glow comes first, so that the core covers its inner part. It starts 2 inside the edge and,
  // with a reach of 5, ends 3 outside.
  pen.drawing.glow(grown(shape, -2), light.glow, 5);
  pen.flat(shape, light.core);
  // This goes straight to the drawing, so the pen's clip has to be applied by hand.
  pen.drawing.shade(shape & pen.clip, light.trail, 5 * pen.unit);
}

Shape crescent(const Pen& pen, float radius, float thickness, float degrees = 0) {
  const Point middle = pen.at(0, 0);
  // Both discs are equally large, so the crescent is as thick as the shift at its widest point,
  // opposite to the shift, and runs out into two tips.
  return disc(middle, radius * pen.unit) -
         disc(onCircle(middle, thickness * pen.unit, degrees - 70), radius * pen.unit);
}

}  // namespace

void drawCut(const Pen& pen, const Look& look) { trail(pen, look, crescent(pen, 43, 12)); }

void drawRing(const Pen& pen, const Look& look) {
  // The inner ellipse sits higher and reaches past the outer one, which leaves the ring open at
  // the top and thickest at the bottom.
  trail(pen, look, pen.ellipse(0, 0, 47, 13) - pen.ellipse(0, 3.4f, 43, 10.5f));
}

void drawWheel(const Pen& pen, const Look& look) {
  trail(pen, look, disc(pen.at(0, 0), 30 * pen.unit) - disc(pen.at(2, -2), 24 * pen.unit));
}

void drawThrust(const Pen& pen, const Look& look) {
  trail(pen, look, pen.face({{-32, 0}, {0, 4.4f}, {33, 0}, {0, -4.4f}}, 1));
}

void drawBurst(const Pen& pen, const Look& look) {
  const Shape ground = pen.block(-90, 0, 180, 90, 0);
  trail(pen, look, polygon(around(pen.at(0, 0), 42 * pen.unit, 14, 20 * pen.unit, 13), 1) & ground);
}

// --- Bullets. They face left, one picture for each frame.

namespace {

void flyingStaff(const Pen& pen, float degrees) {
  const Point end = onCircle({}, 27, degrees), cap = onCircle({}, 21, degrees);
  pen.solid(pen.stroke({-end, end}, 3), 0xe2523c, 0x8c1e14);
  pen.gold(pen.stroke({cap, end}, 4) | pen.stroke({-cap, -end}, 4));
}

void whirl(Drawing& d, const Look& look, int frame) {
  const Pen pen{d, d.centre(), 1, box(d.area())};
  for (const float side : {-1.f, 0.f, 1.f}) {
    // The outer crescents swap their heights with each frame, one up and one down. The quarter
    // turn per frame repeats after four frames.
    const Pen own{d, pen.at(side * 42, side * (frame % 2 ? 9 : -9)), 1, pen.clip};
    trail(own, look, crescent(own, side == 0 ? 38 : 28, 9, static_cast<float>(frame) * 90 + side * 120));
  }
}

}  // namespace

void paintBlow(Drawing& d, const PictureEntry& wanted) {
  // Bullets of heroes are tried first; the names below matter only if that painted nothing.
  if (paintHeroBullet(d, wanted)) return;
  const Look& look = lookOf(wanted);
  const int frame = wanted.number();
  const auto turn = static_cast<float>(frame);
  const auto [width, height] = d.size();
  const Pen pen{d, d.centre(), 1, box(d.area())};
  if (wanted.has("_1131_")) return whirl(d, look, frame);
  if (wanted.has("_1141_")) {
    const float thick = 9 + 3 * turn;
    return trail(pen, look, pen.face({{-39, -39}, {12 - thick, 12 + thick}, {40, 40}, {12 + thick, 12 - thick}}, 1));
  }
  if (wanted.has("_1143_")) {
    // The growing unit enlarges the whole burst from the ground up: .8 in frame 0, 1.5 in frame 2.
    const Pen ground{d, {width / 2, 4}, .8f + .35f * turn, pen.clip};
    return drawBurst(ground, look);
  }
  if (wanted.has("_1201_")) {
    for (const float y : {-13.f, 0.f, 12.f}) {
      // The middle spike is the longest: its tip starts at -52, the others at -39 and -40. All
      // tips draw back by 4 per frame.
      const float tip = -52 + std::abs(y) + 4 * turn, thick = y == 0 ? 5.f : 2.5f;
      trail(pen, look, pen.face({{tip, y}, {12, y + thick}, {50, y}, {12, y - thick}}, 1));
    }
    return;
  }
  if (wanted.has("_1243_")) {
    const float degrees = turn * 35;
    const auto part = [&](std::initializer_list<Point> corners, float rounding) {
      // Turns every part around the same centre, so that the facets, which share corners with the
      // rock, stay on it.
      return turned(pen.face(corners, rounding), d.centre(), degrees);
    };
    const Shape rock = part({{-18, -6}, {-15, 8}, {-6, 17}, {6, 16}, {16, 9}, {18, -4}, {10, -15}, {-8, -16}}, 3);
    d.glow(rock, lightOf(look).glow, 6);
    pen.solid(rock, 0xcdb899, 0x6b5544);
    pen.flat(part({{-15, 8}, {-6, 17}, {6, 16}, {0, 7}}, 1), Color(0xf3e4c8, .8f));
    pen.flat(part({{18, -4}, {10, -15}, {-8, -16}, {2, -7}}, 1), Color(0x3f2f26, .45f));
    pen.flat(turned(pen.stroke({{-11, -2}, {-3, 1}, {0, -5}}, 1.3f), d.centre(), degrees), Color(0x3a2a20, .8f));
    return;
  }
  // The default for all other names. Staff and crescent turn by the same 45 degrees, a full turn
  // in eight frames.
  trail(pen, look, crescent(pen, 31, 10, turn * 45));
  flyingStaff(pen, turn * 45);
}

}  // namespace art
