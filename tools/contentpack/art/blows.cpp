#include "tools/contentpack/art/brushes/limbs.h"

namespace art {
namespace {

void trail(const Pen& pen, const Look& look, const Shape& shape, const Shape& core) {
  const Light light = lightOf(look);
  pen.drawing.glow(grown(shape, -2), light.glow, 5);
  pen.flat(shape, light.trail);
  pen.flat(core, light.core);
}

/// The same, turned around the pen's place.
struct Crescent {
  Shape shape, core;
  Crescent(const Pen& pen, float radius, float thickness, float degrees = 0) {
    const Point middle = pen.at(0, 0);
    const Shape outer = disc(middle, radius * pen.unit);
    const auto cut = [&](float part, float less) {
      return disc(onCircle(middle, thickness * part * pen.unit, degrees - 70), (radius - less) * pen.unit);
    };
    shape = outer - cut(1, 0);
    core = grown(outer, -2 * pen.unit) - cut(.55f, 1.5f);
  }
};

}  // namespace

void drawCut(const Pen& pen, const Look& look) {
  const Crescent cut(pen, 43, 12);
  trail(pen, look, cut.shape, cut.core);
}

void drawRing(const Pen& pen, const Look& look) {
  trail(pen, look, pen.egg(0, 0, 47, 13) - pen.egg(0, 3.4f, 43, 10.5f),
        pen.egg(0, -1, 45, 11.2f) - pen.egg(0, 2, 43.4f, 10.4f));
}

void drawWheel(const Pen& pen, const Look& look) {
  const Shape outer = disc(pen.at(0, 0), 30 * pen.unit);
  trail(pen, look, outer - disc(pen.at(2, -2), 24 * pen.unit),
        grown(outer, -1.5f * pen.unit) - disc(pen.at(1.4f, -1.4f), 26 * pen.unit));
}

void drawThrust(const Pen& pen, const Look& look) {
  trail(pen, look, pen.face({{-32, 0}, {0, 4.4f}, {33, 0}, {0, -4.4f}}, 1),
        pen.face({{-22, 0}, {2, 1.8f}, {31, 0}, {2, -1.8f}}, .6f));
}

void drawBurst(const Pen& pen, const Look& look) {
  const Shape ground = pen.block(-90, 0, 180, 90, 0);
  const auto star = [&](float radius) {
    return polygon(around(pen.at(0, 0), radius * pen.unit, 14, radius * .48f * pen.unit, 13), 1) & ground;
  };
  trail(pen, look, star(42), star(29));
}

// --- Attacks on their way. They look to the left, frame after frame.

namespace {

void flyingStaff(const Pen& pen, float degrees) {
  const Point end = onCircle({}, 27, degrees), cap = onCircle({}, 21, degrees);
  pen.solid(pen.stroke({-end, end}, 3), 0xe2523c, 0x8c1e14);
  pen.gold(pen.stroke({cap, end}, 4) | pen.stroke({-cap, -end}, 4));
}

void whirl(Drawing& d, const Look& look, int frame) {
  const Pen pen{d, d.centre(), 1, box(d.area())};
  for (const float side : {-1.f, 0.f, 1.f}) {
    const Pen own{d, pen.at(side * 42, side * (frame % 2 ? 9 : -9)), 1, pen.clip};
    const Crescent cut(own, side == 0 ? 38 : 28, 9, static_cast<float>(frame) * 90 + side * 120);
    trail(own, look, cut.shape, cut.core);
  }
}

}  // namespace

void paintBlow(Drawing& d, const Wanted& wanted) {
  if (paintHeroBullet(d, wanted)) return;
  const Look& look = lookOf(wanted);
  const int frame = wanted.number();
  const auto turn = static_cast<float>(frame);
  const auto [width, height] = d.size();
  const Pen pen{d, d.centre(), 1, box(d.area())};
  if (wanted.has("_1131_")) return whirl(d, look, frame);
  if (wanted.has("_1141_")) {
    const auto streak = [&](float thick) {
      return pen.face({{-39, -39}, {12 - thick, 12 + thick}, {40, 40}, {12 + thick, 12 - thick}}, 1);
    };
    return trail(pen, look, streak(9 + 3 * turn), streak(4));
  }
  if (wanted.has("_1143_")) {
    const Pen ground{d, {width / 2, 4}, .8f + .35f * turn, pen.clip};
    return drawBurst(ground, look);
  }
  if (wanted.has("_1201_")) {
    for (const float y : {-13.f, 0.f, 12.f}) {
      const float tip = -52 + std::abs(y) + 4 * turn, thick = y == 0 ? 5.f : 2.5f;
      trail(pen, look, pen.face({{tip, y}, {12, y + thick}, {50, y}, {12, y - thick}}, 1),
            pen.face({{tip + 4, y}, {8, y + thick * .4f}, {34, y}, {8, y - thick * .4f}}, .6f));
    }
    return;
  }
  if (wanted.has("_1243_")) {
    const float degrees = turn * 35;
    const auto part = [&](std::initializer_list<Point> corners, float rounding) {
      return turned(pen.face(corners, rounding), d.centre(), degrees);
    };
    const Shape rock = part({{-18, -6}, {-15, 8}, {-6, 17}, {6, 16}, {16, 9}, {18, -4}, {10, -15}, {-8, -16}}, 3);
    d.glow(rock, lightOf(look).glow, 6);
    pen.solid(rock, 0xcdb899, 0x6b5544);
    pen.flat(part({{-15, 8}, {-6, 17}, {6, 16}, {0, 7}}, 1), Colour(0xf3e4c8, .8f));
    pen.flat(part({{18, -4}, {10, -15}, {-8, -16}, {2, -7}}, 1), Colour(0x3f2f26, .45f));
    pen.flat(turned(pen.stroke({{-11, -2}, {-3, 1}, {0, -5}}, 1.3f), d.centre(), degrees), Colour(0x3a2a20, .8f));
    return;
  }
  const Crescent rim(pen, 31, 10, turn * 45);
  trail(pen, look, rim.shape, rim.core);
  flyingStaff(pen, turn * 45);
}

}  // namespace art
