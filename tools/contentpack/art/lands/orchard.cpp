/*
 * Paints the land of peach trees: its standing objects, its platforms and its day and evening
 * skies. The small functions draw through a Pen around an origin at the object's foot, with y
 * going up, and they share the peach and leaf helpers so that fruit and foliage look alike
 * everywhere. The sky painter works directly on the Drawing and takes its colours from a Season,
 * so one function serves both times of day. Everything is layered by call order, with later shapes
 * covering earlier ones. The Land at the end ties the functions to their keys, sizes and origins.
 */
#include "tools/contentpack/art/brushes/symbols.h"
#include "tools/contentpack/art/hero_look.h"
#include "tools/contentpack/art/lands/land.h"

// An orchard of old peach trees with very dense crowns.

namespace art {
namespace {

constexpr Color kLeaf(0xa8d65c), kLeafDark(0x2f7048), kBark(0xd8c0b0), kBarkDark(0x6a4650), kPeach(0xffd0a8),
    kPeachRed(0xf0567c);

void peach(const Pen& pen, float x, float y, float size) {
  pen.solid(pen.ellipse(x, y, size, size * .95f) | pen.face({{x - size * .6f, y + size * .5f},
                                                             {x + size * .6f, y + size * .5f},
                                                             {x + size * .1f, y + size * 1.35f}},
                                                            .6f),
            kPeach, kPeachRed);
  pen.flat(pen.stroke({{x + size * .1f, y + size}, {x - size * .25f, y}, {x, y - size * .7f}}, size * .13f),
           kPeachRed.withAlpha(.7f));
  for (const float side : {-1.f, 1.f})
    pen.flat(
        pen.face({{x, y - size * .7f}, {x + side * size, y - size * .3f}, {x + side * size * 1.2f, y - size * .9f}},
                 .5f),
        kLeafDark);
}

/// A bunch of leaves; `seed` varies its shape.
void leaves(const Pen& pen, float x, float y, float width, float height, int seed) {
  Shape crown = pen.ellipse(x, y, width, height);
  // Nine lobes 40 degrees apart close the full circle. Each seed turns the ring by 15 degrees, so
  // the outline repeats after 8 seeds (8 * 15 = 120 = 3 * 40).
  for (int i = 0; i < 9; ++i) {
    const Point at = onCircle({}, 1, 40 * static_cast<float>(i) + 15 * static_cast<float>(seed));
    crown = crown | pen.ellipse(x + at.x * width * .82f, y + at.y * height * .8f, width * .34f, height * .4f);
  }
  pen.solid(crown, kLeaf, kLeafDark);
  for (int i = 0; i < 22; ++i) {
    // The offset i + seed means that crowns with neighbouring seeds use almost the same series,
    // shifted by one. They still differ because the colour follows i, not the sum.
    const float place = 1.7f * (scatter(i + seed) - .5f), up = 1.5f * (scatter(i + seed, .37f) - .4f);
    // The root narrows the band of flecks towards the sides, following the round crown. With place
    // between -.85 and .85 the value under it stays above .34; a spread beyond about 1.05 would
    // make it negative.
    const float at = x + place * width, high = y + up * height * std::sqrt(1 - place * place * .9f);
    pen.flat(pen.face({{at - 4, high}, {at, high + 2}, {at + 4, high}, {at, high - 2}}, .4f),
             i % 3 ? Color(0xd8f090, .7f) : kLeafDark.withAlpha(.5f));
  }
}

// --- Objects

void oldTree(const Pen& pen) {
  pen.solid(pen.face({{-22, -3},
                      {-11, 8},
                      {-9, 26},
                      {-16, 44},
                      {-36, 62},
                      {-32, 67},
                      {-8, 54},
                      {0, 74},
                      {7, 74},
                      {8, 54},
                      {30, 66},
                      {34, 60},
                      {15, 42},
                      {9, 24},
                      {13, 8},
                      {24, -3}},
                     2),
            kBark, kBarkDark);
  for (const float x : {-5.f, 1.f, 6.f})
    pen.flat(pen.stroke({{x * 1.6f, 1}, {x, 16}, {x * .9f, 36}}, 1.2f), kBarkDark.withAlpha(.5f));
  pen.flat(pen.ellipse(-1, 27, 3, 4.6f), kBarkDark);
  // The middle bunch comes last and so lies over the two at the sides. The widest lobes reach 1.16
  // times the width, here about 23 to each side of x = -31 and x = 32, which the 120 wide picture
  // has to hold.
  leaves(pen, -31, 76, 20, 13, 1);
  leaves(pen, 32, 74, 20, 13, 2);
  leaves(pen, 1, 88, 27, 15, 3);
  // Only the first entry names its type; the braced ones after it take the same type from it.
  for (const auto& [x, y] : {std::pair{-37.f, 66.f}, {-19.f, 74.f}, {8.f, 80.f}, {29.f, 66.f}, {41.f, 73.f}})
    peach(pen, x, y, 5.4f);
}

/// The keeper's hut.
void hut(const Pen& pen) {
  pen.solid(pen.block(-32, -4, 64, 8, 1), 0xe8dcc4, 0x9c8468);
  for (const float x : {-24.f, 20.f}) pen.solid(pen.block(x, 4, 4, 30, .6f), 0xc46a58, 0x7a2c34);
  pen.solid(pen.block(-20, 4, 40, 12, 1), 0xb98a5c, 0x6c4430);
  // The counter's top is at 16 and a peach of size 5 at y = 20 ends at 15.25, so the fruit rests
  // on it without a gap.
  for (const float x : {-12.f, 0.f, 12.f}) peach(pen, x, 20, 5);
  // The half begins at x = -4 instead of 0. Together with its mirror image it overlaps by 8 in the
  // middle, so the rounded corners leave no notch along the axis.
  const Shape half = pen.face({{-4, 33}, {31, 33}, {43, 41}, {34, 42}, {20, 52}, {0, 62}, {-4, 62}}, 1.4f);
  pen.solid(half | flipped(half, pen.at(0, 0), true, false), 0xf2c860, 0xa0682c);
  for (const float x : {-22.f, -11.f, 0.f, 11.f, 22.f})
    pen.flat(pen.stroke({{x * 1.1f, 35}, {x * .5f, 56}}, 1), Color(0x7a4a20, .45f));
  peach(pen, 0, 65, 5);
}

void fallen(const Pen& pen) {
  // Eleven blades 3.8 apart run from x = -19 to 19. Their feet stay at y = -2, below the ground
  // line, and only the tips vary in height and lean.
  for (int i = 0; i < 11; ++i) {
    const float x = -19 + 3.8f * static_cast<float>(i), top = 9 + 9 * scatter(i, .37f);
    pen.flat(pen.face({{x - 1.6f, -2}, {x + 1.6f, -2}, {x + 5 * (scatter(i) - .5f), top}}, .3f),
             i % 2 ? kLeaf : kLeafDark);
  }
  peach(pen, -7, 3, 4.6f);
  peach(pen, 9, 2, 4);
}

void mossyRock(const Pen& pen) {
  pen.solid(pen.face({{-17, -3}, {-15, 7}, {-6, 15}, {7, 14}, {15, 6}, {17, -3}}, 3), 0xe2d4d8, 0x8a6c84);
  pen.solid(pen.face({{-16, 6}, {-6, 16}, {8, 15}, {14, 8}, {6, 9}, {-2, 7}, {-8, 10}}, 2), kLeaf, kLeafDark);
}

void peachLamp(const Pen& pen) {
  pen.solid(pen.stroke({{-1, 0}, {-3, 24}, {2, 40}, {11, 42}}, 2.6f), kBark, kBarkDark);
  pen.flat(pen.stroke({{11, 42}, {11, 36}}, .9f), kBarkDark);
  // The glow is drawn first so that it stays behind the lamp. It goes to the drawing and not
  // through the pen, so its radius has to be multiplied by pen.unit here, or it would not grow
  // with the picture.
  pen.drawing.glow(pen.ellipse(11, 28, 6, 6), Color(0xffc07a, .85f), 7 * pen.unit);
  pen.solid(pen.ellipse(11, 28, 7, 6.6f) | pen.face({{7, 31}, {15, 31}, {11, 38}}, .6f), 0xfff6c8, 0xff9a80);
}

void trellis(const Pen& pen) {
  // Each cross is 12 wide and they stand 14 apart, which leaves a gap of 2. The rail drawn
  // afterwards covers their upper ends.
  for (const float x : {-21.f, -7.f, 7.f, 21.f}) {
    pen.solid(pen.stroke({{x - 6, -1}, {x + 6, 16}}, 2.2f), 0xe6cc94, 0x94703c);
    pen.solid(pen.stroke({{x + 6, -1}, {x - 6, 16}}, 2.2f), 0xe6cc94, 0x94703c);
  }
  pen.solid(pen.block(-28, 14, 56, 2.8f, 1), 0xe6cc94, 0x94703c);
  for (int i = 0; i < 6; ++i)
    pen.solid(pen.ellipse(-24 + 9.6f * static_cast<float>(i), 16, 3.4f, 2.4f), kLeaf, kLeafDark);
}

/// The flat crown of a tree in the background, which serves as a platform.
Scenery crown(float width) {
  // The width is captured by copy because the drawing function outlives this call. The leaves
  // reach a little beyond both ends, and the extra 24 of width with the origin at 12 makes room
  // for that.
  return {{width + 24, 58}, {12, 38}, [=](const Pen& pen) {
            // The division is cut to a whole number: a width of 100 gives 3 bunches of 33.3, and
            // 40 would give 1 but is raised to 2.
            const int bunches = std::max(2, static_cast<int>(width / 26));
            const float step = width / static_cast<float>(bunches);
            pen.solid(pen.stroke({{8, -8}, {width / 2, -14}, {width - 8, -8}}, 5), kBark, kBarkDark);
            // This bar ties the bunches together. They are .62 step to each side, so neighbours
            // overlap by .24 step, but their rounded tops would leave dips without it.
            Shape low = pen.block(-2, -7, width + 4, 11, 5);
            for (int i = 0; i < bunches; ++i) {
              const float x = step * (static_cast<float>(i) + .5f);
              low = low | pen.ellipse(x, -10 - 5 * scatter(i, .37f), step * .62f, 11);
            }
            pen.solid(low, mix(kLeaf, kLeafDark, .25f), kLeafDark);
            for (int i = 0; i < 3 * bunches; ++i) {
              const float x = width * (.04f + .92f * scatter(i)), y = -6 - 13 * scatter(i, .37f);
              pen.flat(pen.face({{x - 5, y}, {x, y + 2.4f}, {x + 5, y}, {x, y - 2.4f}}, .4f),
                       i % 2 ? Color(0xc6e67c, .75f) : Color(0x1c5040, .5f));
            }
            // Each peach stays in the middle 40 percent of its own bunch, so two neighbours are at
            // least .6 step apart.
            for (int i = 0; i < bunches; ++i)
              peach(pen, step * (static_cast<float>(i) + .3f + .4f * scatter(i)), -19, 4.6f);
            // The bright rim comes last, over leaves and fruit, and shows where to stand. The bar
            // and the ellipses both end at y = 5, which keeps the top edge level.
            Shape top = pen.block(-5, -3, width + 10, 8, 4);
            for (int i = 0; i <= 2 * bunches; ++i)
              top = top | pen.ellipse(width * static_cast<float>(i) / static_cast<float>(2 * bunches), -1, 9, 6);
            pen.solid(top, 0xe2f49a, 0x86bc50);
          }};
}

// --- Background

struct Season {
  // The colour lists in the Land below fill these fields by position, so a change of order here
  // must be made there too. The height of the sun is a fraction of the picture's height.
  Color high, low, sun, far, near, fruit;
  float sunHeight;
};

/// A round tree on a thin trunk, seen from a distance.
void farTree(Drawing& d, Point foot, float size, Color colour, const Season& season) {
  d.fill(box({foot.x - size * .06f, foot.y, size * .12f, size * .6f}), mix(colour, kShadow, .25f));
  Shape crown = ellipse(foot + Point{0, size * .8f}, size * .6f, size * .34f);
  // Five puffs from -.5 to .5 of the size break up the outline of the flat ellipse; the union is
  // filled once so no seams show.
  for (int i = 0; i < 5; ++i)
    crown =
        crown | ellipse(foot + Point{size * (-.5f + .25f * static_cast<float>(i)), size * (.86f + .1f * scatter(i))},
                        size * .24f, size * .24f);
  d.fill(crown, mix(colour, season.low, .35f), colour);
  for (int i = 0; i < 6; ++i)
    d.fill(disc(foot + Point{size * (scatter(i) - .5f), size * (.62f + .36f * scatter(i, .37f))}, size * .05f),
           season.fruit);
}

void paintOrchard(Drawing& d, const Season& season) {
  const auto [width, height] = d.size();
  d.fill(box(d.area()), season.high, season.low);
  const Point sun{width * .3f, height * season.sunHeight};
  d.glow(disc(sun, 20), season.sun.withAlpha(.7f), 140);
  d.fill(disc(sun, 22), mix(season.sun, 0xffffff, .8f), mix(season.sun, 0xffffff, .4f));
  for (int i = 0; i < 7; ++i)
    d.fill(ellipse({width * scatter(i), height * (.62f + .32f * scatter(i, .37f))}, 50 + 40 * scatter(i, .53f), 4),
           mix(season.low, 0xffffff, .6f).withAlpha(.6f));
  // Steep mountains.
  constexpr struct {
    float x, top, half;
  } kPeaks[] = {{.08f, .6f, 50}, {.56f, .74f, 62}, {.68f, .58f, 44}, {.94f, .66f, 56}};
  // The x and top values are fractions of the picture, but half is a plain length, so a wider
  // picture moves the peaks apart without stretching them. Where two overlap, the later one is in
  // front.
  for (const auto& [x, top, half] : kPeaks)
    d.fill(polygon({{width * x - half, 0},
                    {width * x - half * .4f, height * top * .62f},
                    {width * x - half * .12f, height * top},
                    {width * x + half * .16f, height * (top - .03f)},
                    {width * x + half * .46f, height * top * .55f},
                    {width * x + half, 0}},
                   5),
           mix(season.far, season.low, .35f), season.low);
  for (int row = 0; row < 4; ++row) {  // terraces with trees
    // From back to front the foot falls from .36 to .06 of the height while the trees grow from 26
    // to 48 and their number drops from 13 to 7.
    const float near = static_cast<float>(row) / 3, foot = height * (.36f - .1f * static_cast<float>(row)),
                size = 26 + 22 * near;
    const Color colour = mix(season.far, season.near, near);
    const int count = 13 - 2 * row;
    for (int i = 0; i < count; ++i)
      farTree(
          d, {width * (static_cast<float>(i) + .3f + .4f * scatter(i + 7 * row)) / static_cast<float>(count), foot - 3},
          size * (.85f + .3f * scatter(i, .37f)), colour, season);
    // The hill's centre changes sides with each row, so the slopes cross. At .8 of the width to
    // each side it still spans the whole picture from either place.
    d.fill(ellipse({width * (row % 2 ? .25f : .75f), foot - 60}, width * .8f, 64), mix(colour, season.low, .3f),
           colour);
    d.glow(box({-60, foot - 6, width + 120, 3}), mix(season.low, 0xffffff, .4f).withAlpha(.3f), 22);
  }
  d.grain(.04f, 60, 16);
}

// Designated initialisers must follow the order in which Land declares its fields. The pairs for
// each object are picture size and origin: 120 by 118 with the origin at 60, 4 leaves room from
// -60 to 60 and from -4 to 114, so a larger drawing needs new numbers here.
const Land orchard({.name = "orchard",
                    .soil = {0xe6f08c, 0xa2c44c, 0x527c38, 0xfae4b8, 0xd8ae7c, 0xc8946c, 0x74443a},
                    .sky = under(paintOrchard, {0x58b8dc, 0xfff2cc, 0xfff0a0, 0xa4d0b0, 0x74b06c, 0xffa0a8, .82f}),
                    .lastSky = under(paintOrchard, {0x6c5098, 0xffc4a0, 0xffb070, 0xb48cb0, 0x6c5484, 0xff8a90, .58f}),
                    .light = 0xfff0d0,
                    .lastLight = 0xf8ccc8,
                    .things = {{'T', {{120, 118}, {60, 4}, oldTree}},
                               {'h', {{92, 82}, {46, 5}, hut}},
                               {'b', {{48, 26}, {24, 4}, fallen}},
                               {'r', {{38, 24}, {19, 4}, mossyRock}},
                               {'l', {{36, 52}, {12, 4}, peachLamp}},
                               {'f', {{62, 26}, {31, 4}, trellis}}},
                    .far = "ttpt",
                    .terrace = crown,
                    .post = {.light = kBark, .dark = kBarkDark, .half = 5, .part = 400, .corner = 2}});

}  // namespace
}  // namespace art
