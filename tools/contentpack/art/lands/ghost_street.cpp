/*
 * Paints the props, the terrace, the night sky and the buried objects of one land, and hands them
 * to a constant Land at the end, together with their sizes and palettes. Prop painters draw
 * through a Pen in local units, with y growing upward and the ground near y = 0, while the
 * background works in the coordinates of the Drawing itself. Later shapes cover earlier ones, so
 * the order of the calls is the order of depth. Irregular shapes pass loop indices to scatter, and
 * the functions share no state but the colour constants.
 */
#include "tools/contentpack/art/hero_look.h"
#include "tools/contentpack/art/lands/land.h"

// A shopping street in the town of the dead.

namespace art {
namespace {

constexpr Color kWall(0x8a92a6), kWallDark(0x343a54), kBeam(0x7a5a5c), kBeamDark(0x2c1c30), kRoof(0x525a7c),
    kRoofDark(0x1c2038), kGhostLight(0x9affc8), kPaper(0xf4f0e0);

/// A pale light.
void shine(const Pen& pen, float x, float y, float half, Color colour = kGhostLight) {
  pen.drawing.glow(pen.ellipse(x, y, half, half), colour.withAlpha(.7f), 9 * pen.unit);
  pen.flat(pen.ellipse(x, y, half, half), mix(colour, 0xffffff, .55f));
}

// --- Objects

/// A bare willow with paper strips.
void willow(const Pen& pen) {
  // Trunk and branches are joined into one shape before painting, so the light and dark colours
  // run over the whole tree once and no seam shows where a branch starts.
  pen.solid(pen.face({{-9, -3}, {-5, 24}, {-9, 48}, {-3, 74}, {3, 74}, {2, 46}, {6, 24}, {9, -3}}, 2) |
                pen.stroke({{-4, 60}, {-20, 82}, {-34, 84}}, 3.6f) | pen.stroke({{1, 66}, {15, 90}, {32, 92}}, 3.6f) |
                pen.stroke({{0, 70}, {-4, 98}}, 3),
            0x8c8496, 0x2e2a40);
  for (int i = 0; i < 9; ++i) {
    // The nine strings stand at x = -38 to 38. With scatter between 0 and 1, each starts at a
    // height of 84 to 92 and is 26 to 44 long.
    const float x = -38 + 9.5f * static_cast<float>(i), top = 84 + 8 * scatter(i, .37f),
                low = top - 26 - 18 * scatter(i);
    pen.flat(pen.stroke({{x, top}, {x - 2, (top + low) / 2}, {x + 1, low}}, 1), 0x5e6a72);
    // The paper reaches one unit above the end of its string, so the two stay connected. Strips 0,
    // 3 and 6 are red, the others pale.
    pen.flat(pen.block(x - 2.4f, low - 8, 5, 9, .4f), i % 3 ? kPaper : Color(0xd86a5a));
  }
}

/// A shop with two storeys.
void shop(const Pen& pen) {
  // The shop is built from the ground up: the lower roof hides the top of the lower wall, and the
  // upper storey then stands on that roof at y = 50.
  pen.solid(pen.block(-38, -4, 76, 42, 1), kWall, kWallDark);
  pen.flat(pen.block(-16, -4, 32, 30, 1), 0x141426);
  pen.drawing.glow(pen.block(-12, 2, 24, 16, 2), kGhostLight.withAlpha(.28f), 8 * pen.unit);
  for (const float x : {-36.f, -18.f, 15.f, 33.f}) pen.solid(pen.block(x, -4, 4, 42, .6f), kBeam, kBeamDark);
  pen.solid(pen.face({{-50, 36}, {50, 36}, {38, 50}, {-38, 50}}, 1.6f), kRoof, kRoofDark);
  for (int i = 0; i < 9; ++i) {
    // The lines lean towards the middle like the sides of the roof: the one at x = 40 ends at
    // 32.8.
    const float x = -40 + 10 * static_cast<float>(i);
    pen.flat(pen.stroke({{x, 37}, {x * .82f, 49}}, 1), kRoofDark.withAlpha(.7f));
  }
  pen.solid(pen.block(-28, 50, 56, 30, 1), kWall, kWallDark);
  pen.flat(pen.block(-9, 56, 18, 17, 1), 0x141426);
  for (const float x : {-3.f, 3.f}) pen.flat(pen.ellipse(x, 66, 1.3f, 1.7f), kGhostLight);
  for (const float x : {-28.f, -12.f, 9.f, 25.f}) pen.solid(pen.block(x, 50, 3, 30, .6f), kBeam, kBeamDark);
  pen.solid(pen.face({{-46, 84}, {-34, 78}, {34, 78}, {46, 84}, {22, 98}, {-22, 98}}, 1.6f), kRoof, kRoofDark);
  pen.solid(pen.block(-20, 97, 40, 4, 1.4f), kRoof, kRoofDark);
  pen.solid(pen.block(-15, 28, 30, 9, 1), 0x5c2e34, 0x2c1420);  // a sign with its name
  for (const float x : {-8.f, 0.f, 8.f}) pen.flat(pen.block(x - 2, 30, 4, 5, .6f), 0xd8b868);
  for (const float x : {-41.f, 41.f}) {
    // The string ends at y = 31, which is the top of the lantern: centre 26 plus radius 5.
    pen.flat(pen.stroke({{x, 37}, {x, 31}}, 1), kBeamDark);
    shine(pen, x, 26, 5);
  }
}

/// Red spider lilies, which bloom without leaves.
void flowers(const Pen& pen) {
  for (int i = 0; i < 6; ++i) {
    const float x = -18 + 7.2f * static_cast<float>(i), top = 11 + 8 * scatter(i, .37f);
    pen.flat(pen.stroke({{x, -2}, {x + 1, top}}, 1.2f), 0x5a7a60);
    // Seven petals in steps of 30 cover the angles 0 to 180, half a circle. Even petals are dark
    // and odd ones bright, so neighbours stay distinct.
    for (int petal = 0; petal < 7; ++petal) {
      const Point tip = onCircle({x + 1, top + 1}, 6, 30 * static_cast<float>(petal));
      pen.flat(pen.stroke({{x + 1, top}, {tip.x, tip.y}}, 1.2f), petal % 2 ? 0xf0485a : 0xb42440);
    }
  }
}

/// Burnt offerings.
void offerings(const Pen& pen) {
  pen.solid(pen.ellipse(0, 1, 18, 4.6f), 0x6c6a7c, 0x2c2a3e);
  pen.solid(pen.face({{-10, 2}, {10, 2}, {8, 12}, {-8, 12}}, 2), 0xa88a5a, 0x4a3426);
  // The sticks spread a little, because the upper x is 1.3 times the lower one. The glowing tip
  // must use the same factor to stay on its stick.
  for (const float x : {-4.f, 0.f, 4.f}) {
    pen.flat(pen.stroke({{x, 11}, {x * 1.3f, 22}}, 1), 0xb4503a);
    shine(pen, x * 1.3f, 22.6f, .9f, 0xff9a5a);
  }
  // The first element names its type, so the compiler can deduce the list and accept bare braces
  // for the others.
  for (const auto& [x, y] : {std::pair(-15.f, 3.f), {13.f, 2.f}, {17.f, 5.f}})
    pen.solid(pen.ellipse(x, y, 3.2f, 2), 0xf0d070, 0x9a7030);
}

// The post stands at x = 0 and the lantern hangs at x = 9, so the picture needs more room on the
// right; the entry in the Land therefore puts the origin at 12 of 36.
void lantern(const Pen& pen) {
  pen.solid(pen.stroke({{0, -3}, {0, 50}, {9, 54}}, 3), kBeam, kBeamDark);
  pen.flat(pen.stroke({{9, 54}, {9, 47}}, 1), kBeamDark);
  pen.drawing.glow(pen.ellipse(9, 37, 8, 9), kGhostLight.withAlpha(.8f), 10 * pen.unit);
  pen.solid(pen.ellipse(9, 37, 8, 9), 0xeafff0, 0x6ac89a);
  for (const float x : {5.f, 9.f, 13.f}) pen.flat(pen.stroke({{x, 29}, {x, 45}}, .6f), 0x4a9a7a);
  for (const float y : {27.f, 45.f}) pen.solid(pen.block(4, y, 10, 2.6f, .6f), 0x4a3440, 0x201424);
}

void fence(const Pen& pen) {
  for (int i = 0; i < 6; ++i) {
    // Only the top of a board moves, by at most 2.5 to either side if scatter stays between 0 and
    // 1; the feet keep their even spacing of 10.4.
    const float x = -26 + 10.4f * static_cast<float>(i), lean = 5 * scatter(i) - 2.5f;
    pen.solid(
        pen.face({{x - 2.4f, -3}, {x + 2.4f, -3}, {x + lean + 2.2f, 21}, {x + lean, 25}, {x + lean - 2.2f, 21}}, .6f),
        kBeam, kBeamDark);
  }
  for (const float y : {6.f, 15.f}) pen.solid(pen.stroke({{-28, y}, {28, y + 1}}, 2), kBeam, kBeamDark);
  pen.flat(pen.block(-4, 6, 8, 13, .4f), Color(0xf4e8b0));  // a paper charm
  pen.flat(pen.stroke({{0, 17}, {-1, 13}, {2, 10}, {-1, 8}}, 1.1f), 0xc03a34);
}

/// A platform: eaves with a row of lanterns.
Scenery eaves(float width) {
  // The width is captured by value, because the painter runs after this function has returned. The
  // box leaves 12 units on both sides for the roof, which sticks out by 10.
  return {{width + 24, 46}, {12, 32}, [=](const Pen& pen) {
            pen.solid(pen.block(-2, -12, width + 4, 5, 1), kBeam, kBeamDark);
            // At least two lanterns, each in the middle of its equal share. A width of 200 gives
            // three, at about 33, 100 and 167.
            const int lights = std::max(2, static_cast<int>(width / 52));
            for (int i = 0; i < lights; ++i) {
              const float x = width * (static_cast<float>(i) + .5f) / static_cast<float>(lights);
              pen.flat(pen.stroke({{x, -12}, {x, -16}}, .9f), kBeamDark);
              pen.drawing.glow(pen.ellipse(x, -21, 4, 4.6f), kGhostLight.withAlpha(.6f), 6 * pen.unit);
              pen.solid(pen.ellipse(x, -21, 4, 4.6f), 0xeafff0, 0x6ac89a);
            }
            // The roof follows the beam and the lanterns, so that it overlaps the top of the beam.
            pen.solid(pen.face({{-10, -3}, {-2, -8}, {width + 2, -8}, {width + 10, -3}, {width + 2, 5}, {-2, 5}}, 1.4f),
                      kRoof, kRoofDark);
            // The minimum of 4 also keeps the division below from dividing by zero. The loop
            // includes both ends, so a width of 200 gives 22 steps and 23 tiles.
            const int tiles = std::max(4, static_cast<int>(width / 9));
            for (int i = 0; i <= tiles; ++i) {
              const float x = width * static_cast<float>(i) / static_cast<float>(tiles);
              pen.solid(pen.block(x - 2, -7, 4, 11, 1.6f), lighter(kRoof), kRoofDark);
            }
          }};
}

// --- Background

struct Night {
  Color high, low, moon, near, far, window, mist;
};

/// A row of roofs of different heights.
void houses(Drawing& d, float foot, float size, Color wall, Color window, int seed) {
  const float width = d.size().width;
  float x = -20;
  // The seed is the first index for scatter, so another seed gives another row. The loop ends only
  // because x grows by at least 1.15 * size per house, so size must be positive.
  for (int i = seed; x < width + 20; ++i) {
    const float wide = size * (1.1f + .9f * scatter(i)), high = size * (.8f + 1.3f * scatter(i, .37f));
    const float eave = wide * .16f;
    d.fill(box({x, -10, wide, foot + high + 10}), wall, mix(wall, 0x000000, .2f));
    d.fill(polygon({{x - eave, foot + high + 4},
                    {x, foot + high - 1},
                    {x + wide, foot + high - 1},
                    {x + wide + eave, foot + high + 4},
                    {x + wide * .78f, foot + high + size * .36f},
                    {x + wide * .22f, foot + high + size * .36f}},
                   1),
           mix(wall, 0x000000, .3f));
    for (int row = 0; row < 3; ++row)
      for (int column = 0; column < 3; ++column)
        if (scatter(i * 9 + row * 3 + column, .53f) > .6f) {
          const Rect pane{x + wide * (.16f + .28f * static_cast<float>(column)),
                          foot + high * (.2f + .26f * static_cast<float>(row)), size * .12f, size * .15f};
          d.glow(box(pane), window.withAlpha(.4f), size * .16f);
          d.fill(box(pane), window);
        }
    x += wide + size * (.05f + .3f * scatter(i, .71f));
  }
}

void paintNight(Drawing& d, const Night& night) {
  const auto [width, height] = d.size();
  // Painted from back to front: sky, moon, clouds, distant houses, mist, near houses, lanterns,
  // mist. The mist between the two rows must stay between them, since it separates their outlines.
  d.fill(box(d.area()), night.high, night.low);
  const Point moon{width * .24f, height * .8f};
  d.glow(disc(moon, 34), night.moon.withAlpha(.45f), 110);
  d.fill(disc(moon, 33), mix(night.moon, 0xffffff, .4f), night.moon);
  for (const auto& [x, y, half] : {std::array{-10.f, 6.f, 6.f}, {8.f, -8.f, 8.f}, {12.f, 12.f, 4.f}})
    d.fill(disc(moon + Point{x, y}, half), mix(night.moon, night.low, .25f).withAlpha(.6f));
  for (int i = 0; i < 7; ++i) {  // clouds, thin as smoke
    const Point at{width * scatter(i), height * (.62f + .34f * scatter(i, .37f))};
    d.fill(ellipse(at, 60 + 50 * scatter(i, .53f), 4 + 5 * scatter(i, .71f)), night.low.withAlpha(.35f),
           night.high.withAlpha(.3f));
  }
  houses(d, height * .3f, 34, night.far, night.window.withAlpha(.7f), 3);
  d.glow(box({-40, height * .22f, width + 80, 12}), night.mist.withAlpha(.45f), 34);
  // The near row stands lower and is larger than the distant one, 58 against 34, and starts at
  // another index so that the two rows do not begin with the same houses.
  houses(d, height * .14f, 58, night.near, night.window, 11);
  for (int i = 0; i < 16; ++i) {  // floating lanterns
    const Point at{width * scatter(i, .37f), height * (.36f + .56f * scatter(i))};
    const float half = 1.6f + 2.4f * scatter(i, .53f);
    d.glow(ellipse(at, half, half * 1.3f), night.window.withAlpha(.6f), 7);
    d.fill(ellipse(at, half, half * 1.3f), mix(night.window, 0xffffff, .4f));
  }
  d.glow(box({-40, height * .06f, width + 80, 10}), night.mist.withAlpha(.5f), 40);
  d.grain(.05f, 60, 14);
}

void buried(const Pen& pen, int which) {
  // Every third object is a coin with a square hole; the others are slabs whose height varies from
  // 6 to 9.
  if (which % 3 == 0) {  // a coin
    pen.solid(pen.ellipse(0, 0, 4.4f, 4.4f), 0xd8b868, 0x7a5a30);
    return pen.flat(pen.block(-1.3f, -1.3f, 2.6f, 2.6f, .2f), 0x3a2c30);
  }
  pen.solid(pen.block(-6, -3, 12, 6 + 3 * scatter(which), 1), 0x7a7c92, 0x34364c);
}

// Each prop gives the size of its picture, the origin within it and its painter: the willow has 92
// by 112 with the origin at 46, 5, so it may use x from -46 to 46 and y from -5 to 107. A painter
// that grows needs a larger box. Both skies use the same painter with different palettes.
const Land street({.name = "ghost_street",
                   .soil = {0xa8aec4, 0x767e9c, 0x464c6a, 0xb8bccc, 0x868aa6, 0x5c607c, 0x262842},
                   .earth = holding(buried),
                   .sky = under(paintNight, {0x161c3c, 0x4e6a8c, 0xd8f4e0, 0x262c48, 0x46587c, 0xa8ffd0, 0x8ac8c0}),
                   .lastSky = under(paintNight, {0x2a0f2c, 0x8a4a5c, 0xffb89a, 0x341c34, 0x6a3a54, 0xffd08a, 0xd88a8a}),
                   .light = 0xa0b0d0,
                   .lastLight = 0xd0a0b0,
                   .flame = 0xa8ffd0,
                   .things = {{'T', {{92, 112}, {46, 5}, willow}},
                              {'h', {{106, 108}, {53, 5}, shop}},
                              {'b', {{50, 32}, {25, 4}, flowers}},
                              {'r', {{42, 30}, {21, 5}, offerings}},
                              {'l', {{36, 62}, {12, 5}, lantern}},
                              {'f', {{62, 34}, {31, 5}, fence}}},
                   .far = "tp",
                   .air = 0x6a82a4,
                   .terrace = eaves,
                   .post = {.light = kBeam, .dark = kBeamDark, .half = 5, .part = 40, .ring = 0x5c2e34}});

}  // namespace
}  // namespace art
