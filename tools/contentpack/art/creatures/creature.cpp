/*
 * Supplies the eyes, horns, teeth and attack trails that creatures share. The functions keep no
 * state: they build shapes in the pen's coordinates and paint them from back to front. Where a
 * shape is made without the pen's own helpers, points go through pen.at() and lengths are
 * multiplied by pen.unit, otherwise it would ignore the creature's scale. The three attack trails
 * differ in their outlines but are coloured by one helper.
 */
#include "tools/contentpack/art/creatures/creature.h"

namespace art {
namespace {

/// Draws a bright core that fades to the colour of the glow.
void trail(const Pen& pen, const Shape& shape, const Shape& core, Color glow) {
  // `glow` is a copy, so its opacity can be changed between the layers without affecting the
  // caller.
  glow.a = .6f;
  pen.drawing.glow(grown(shape, -pen.unit), glow, 4 * pen.unit);
  glow.a = .85f;
  pen.flat(shape, glow);
  pen.flat(grown(shape, -1.1f * pen.unit), mix(glow, Color(0xffd25a, .9f), .7f));
  pen.flat(core, Color(0xfffbe6, .97f));
}

}  // namespace

void stare(const Pen& pen, std::span<const Eye> eyes, Color white, Color pupil) {
  for (const auto& [x, y, size] : eyes) {
    const Shape ball = pen.ellipse(x, y, size, size * 1.1f);
    pen.solid(ball, white, mix(white, 0x8a7a6a, .25f));
    // The pupil sits right of the centre because creatures face right, and it is cut to the
    // eyeball.
    pen.flat(pen.ellipse(x + size * .35f, y - size * .1f, size * .45f, size * .6f) & ball, pupil);
    pen.flat(pen.ellipse(x + size * .5f, y + size * .2f, size * .16f, size * .18f), 0xffffff);
    // The brow falls towards the right and is drawn last to cover the top of the eye. For a size
    // of 2.8 it goes from 3.5 to 1.4 above the eye's centre.
    pen.flat(pen.stroke({{x - size * 1.1f, y + size * 1.25f}, {x + size * 1.2f, y + size * .5f}}, size * .6f), kShadow);
  }
}

void wince(const Pen& pen, std::span<const Eye> eyes, Coat skin) {
  // The sign flips after each eye, so the eyes must be listed in pairs from left to right; they
  // then look like > and <. For eyes of size 2.8 at -1.4 and 6, the inner corners are at .84 and
  // 3.76.
  float nose = 1;
  for (const auto& [x, y, size] : eyes) {
    pen.solid(pen.ellipse(x, y + size * .1f, size * 1.25f, size * 1.35f), skin.light, mix(skin.light, skin.dark, .3f));
    const float inner = x + size * .8f * nose, outer = x - size * .8f * nose;
    pen.flat(pen.stroke({{outer, y + size * .8f}, {inner, y}, {outer, y - size * .7f}}, size * .5f), kShadow);
    nose = -nose;
  }
}

void glint(const Pen& pen) {
  const auto star = [&](float radius) {
    return polygon(around(pen.at(0, 0), radius * pen.unit, 4, radius * .2f * pen.unit), .2f * pen.unit);
  };
  pen.drawing.glow(star(10), Color(0xfff3a0, .9f), 4 * pen.unit);
  pen.flat(star(12), Color(0xffffff, .97f));
}

void fang(const Pen& pen, float x, float y, float length) {
  // The absolute value keeps the base's corners in order when a negative length turns the tip
  // upwards. A length of 3.4 gives a half width of 1.088.
  const float half = std::abs(length) * .32f;
  fill(pen, pen.face({{x - half, y}, {x + half, y}, {x, y - length}}, .2f), kBone);
}

// Follows a quadratic Bézier curve from root to tip with `bend` as its control point, and sets a
// point on both sides at nine places. `bend` must differ from `root` and `tip`, since the curve
// would have no direction at that end.
void horn(const Pen& pen, Point root, Point bend, Point tip, float width, Coat coat) {
  constexpr int kSteps = 8;
  std::vector<Point> one, other;
  for (int i = 0; i <= kSteps; ++i) {
    const float t = static_cast<float>(i) / kSteps, rest = 1 - t;
    const Point middle = root * (rest * rest) + bend * (2 * rest * t) + tip * (t * t);
    // Half of the width at this place, along the curve; the next lines turn it by 90 degrees. The
    // extra .04 keeps the tip from shrinking to nothing: a width of 10 gives 5.2 at the root and
    // .2 at the tip.
    const Point way = ((bend - root) * rest + (tip - bend) * t).normalized() * (width * (rest + .04f) / 2);
    one.push_back(pen.at(middle.x - way.y, middle.y + way.x));
    other.push_back(pen.at(middle.x + way.y, middle.y - way.x));
  }
  // The second side is appended backwards so that the outline runs around the horn instead of
  // crossing itself.
  one.insert(one.end(), other.rbegin(), other.rend());
  fill(pen, polygon(one, .3f * pen.unit), coat);
}

void slash(const Pen& pen, float length, Color glow) {
  const float radius = length * .5f;
  const Shape outer = disc(pen.at(0, 0), radius * pen.unit);
  // Cutting a disc of the same radius, moved left and slightly up, leaves the crescent. For a
  // length of 46 the radius is 23 and the cut is moved by 6.9 and 2.3.
  trail(pen, outer - disc(pen.at(-radius * .3f, radius * .1f), radius * pen.unit),
        grown(outer, -radius * .05f * pen.unit) - disc(pen.at(-radius * .14f, radius * .05f), radius * .97f * pen.unit),
        glow);
}

void thrust(const Pen& pen, float length, Color glow) {
  const float half = length / 2;
  trail(pen, pen.face({{-half, 0}, {half * .3f, half * .2f}, {half, 0}, {half * .3f, -half * .2f}}, .6f),
        pen.face({{-half * .6f, 0}, {half * .3f, half * .08f}, {half * .95f, 0}, {half * .3f, -half * .08f}}, .4f),
        glow);
}

void burst(const Pen& pen, float length, Color glow) {
  // Keeps what is above the pen's origin, so half of the star remains. It is wider than the star,
  // whose radius is .46 of the length.
  const Shape ground = pen.block(-length, 0, 2 * length, length, 0);
  const auto star = [&](float radius) {
    return polygon(around(pen.at(0, 0), radius * pen.unit, 14, radius * .48f * pen.unit, 13), pen.unit) & ground;
  };
  trail(pen, star(length * .46f), star(length * .3f), glow);
}

}  // namespace art
