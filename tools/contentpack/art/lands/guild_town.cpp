/*
 * Paints a mountain landscape in daylight, and a wall and a pine to stand in front of it. The
 * backdrop is layered from the sky through peaks, towers and floating rocks to banks of cloud, and
 * distance is shown by mixing colours towards that of the air. The helpers for rocks and towers
 * make their own Pen from a position and a size, so one drawing serves at several scales. The same
 * backdrop reaches the outside in two ways, as the sky of the Land and through the function at the
 * end.
 */
#include "tools/contentpack/art/brushes/symbols.h"
#include "tools/contentpack/art/lands/land.h"
#include "tools/contentpack/art/paint.h"

// The mountain of a guild's town: white walls with blue tiles, and gardens behind them.

namespace art {
namespace {

constexpr Color kWall(0xfffdf4), kWallDark(0xc8ccd4), kTile(0x7ab4e0), kTileDark(0x2a5690), kPine(0xa4dc9c),
    kPineDark(0x2f7452);

/// A wall that can be repeated side by side.
void wall(const Pen& pen) {
  constexpr float kHalf = 40;
  pen.drawing.fill(pen.block(-kHalf, -4, 2 * kHalf, 44, 0), kWall, kWallDark);
  pen.flat(pen.block(-kHalf, -4, 2 * kHalf, 7, 0), 0x9aa2b0);
  const Shape window = pen.ellipse(0, 21, 10, 10);
  pen.solid(window, 0xbfe4c4, 0x4f9670);  // the garden behind the window
  // One loop gives three upright and three level bars, moved by -5, 0 and 5. The intersection with
  // the window cuts their ends to the round opening, and the ring painted next hides the cut.
  for (const float x : {-5.f, 0.f, 5.f})
    pen.flat((pen.block(x - .7f, 8, 1.4f, 26, 0) | pen.block(-12, 20 + x, 24, 1.4f, 0)) & window, kWall);
  pen.flat(border(pen.ellipse(0, 21, 11.4f, 11.4f), 1.8f * pen.unit), kTileDark);
  pen.drawing.fill(pen.block(-kHalf, 38, 2 * kHalf, 9, 0), kTile, kTileDark);
  // The 16 tiles repeat every 5 units, from -38 to 39.4. As 80 is a multiple of 5, the rhythm
  // continues into the next piece; another width or step could break it at the joint.
  for (float x = -kHalf; x < kHalf; x += 5) pen.flat(pen.block(x + 2, 37, 2.4f, 9, 1), mix(kTile, 0xffffff, .35f));
  pen.drawing.fill(pen.block(-kHalf, 46, 2 * kHalf, 3, 0), 0xfff0ae, 0x9c5f17);
}

void pine(const Pen& pen) {
  pen.solid(pen.face({{-8, -2}, {-4, 20}, {-12, 46}, {-4, 70}, {6, 100}, {11, 98}, {5, 68}, {-1, 46}, {6, 22}, {9, -2}},
                     1.6f),
            0xa8785a, 0x54341f);
  pen.solid(pen.stroke({{-8, 54}, {-26, 64}}, 4) | pen.stroke({{2, 72}, {26, 82}}, 3.6f), 0x9a6c50, 0x54341f);
  // Each crown is a flat ellipse with five bumps, spread from -.72 to .72 of its half width. The
  // trunk and branches are already painted, so the crowns hide the ends of the branches.
  constexpr struct { float x, y, width; } kLayers[] = {{-28, 66, 27}, {30, 84, 25}, {-10, 92, 25}, {10, 110, 29}};
  for (const auto& [x, y, width] : kLayers) {
    Shape crown = pen.ellipse(x, y, width, 7);
    for (int i = 0; i < 5; ++i)
      crown = crown | pen.ellipse(x + width * (-.72f + .36f * static_cast<float>(i)), y + 4 + 3 * scatter(i, .37f),
                                  width * .32f, 7);
    pen.solid(crown, kPine, kPineDark);
  }
}

// --- Background

/// A floating rock with trees and perhaps a waterfall.
void isle(Drawing& d, Point at, float size, bool hasWater, Color air, float haze) {
  const Pen pen{d, at, size, box(d.area())};
  // A haze of 0 keeps the own colour, and a greater one moves it towards the air, so distant
  // things look paler.
  const auto seen = [&](Color own) { return mix(own, air, haze); };
  // The water goes first, so that the rock and the grass cover its upper part and it seems to fall
  // from behind them. Its lower colour is fully transparent, so it fades out in the air.
  if (hasWater) {
    d.glow(pen.block(15, -66, 5, 66, 2), Color(0xffffff, .35f), 5);
    d.fill(pen.block(14, -70, 7, 72, 3), Color(0xffffff, .9f), Color(0xffffff, 0));
  }
  d.fill(pen.face({{-40, 2}, {40, 2}, {30, -12}, {20, -17}, {10, -36}, {1, -44}, {-8, -28}, {-22, -20}, {-32, -10}}, 2),
         seen(0xb0a4a8), seen(0x6c6a90));
  d.fill(pen.ellipse(0, 2, 42, 6), seen(0xa8dc88), seen(0x5ca468));
  for (int i = 0; i < 7; ++i) {
    const float x = -34 + 11 * static_cast<float>(i), own = 5 + 4 * scatter(i);
    // Bushes 0, 3 and 6 are green and the others pink. Adding half of the radius to the height
    // keeps the larger ones from sinking into the grass.
    d.fill(pen.ellipse(x, 6 + own * .5f, own, own * .9f), seen(i % 3 ? 0xffc4d4 : 0x9cd488),
           seen(i % 3 ? 0xe88aa4 : 0x4f9a60));
  }
}

void pagoda(Drawing& d, Point at, float size, Color air, float haze) {
  const Pen pen{d, at, size, box(d.area())};
  const auto seen = [&](Color own) { return mix(own, air, haze); };
  float half = 17, y = 0;
  // Each storey is 13 higher and .82 times as wide as the one below: the half widths are 17, 13.9,
  // 11.4, 9.4 and 7.7. After the loop y is 65, where the spire starts.
  for (int storey = 0; storey < 5; ++storey, half *= .82f, y += 13) {
    d.fill(pen.block(-half * .7f, y, half * 1.4f, 9, 0), seen(0xfff0d0), seen(0xd88a5a));
    // Only the right half is described. It begins at x = -1, beyond the axis, so that it overlaps
    // its mirror image and leaves no gap in the middle.
    const Shape side =
        pen.face({{-1, y + 8}, {half + 1, y + 8}, {half + 6, y + 12}, {half * .6f, y + 13}, {-1, y + 15}}, .4f);
    d.fill(side | flipped(side, pen.at(0, 0), true, false), seen(0x8ac4f0), seen(0x2f62a0));
  }
  d.fill(pen.block(-.8f, y, 1.6f, 12, .6f), seen(0xf0c050));
}

void paintMountain(Drawing& d) {
  const auto [width, height] = d.size();
  const Color air = 0xfff0e0;
  d.fill(box(d.area()), 0x4aa4ec, air);
  const Point sun{width * .3f, height * .82f};
  d.glow(disc(sun, 16), Color(0xfffbe2, .95f), 120);
  for (int i = 0; i < 9; ++i) {
    const float turn = 70 + 16 * static_cast<float>(i);
    d.fill(polygon({sun, onCircle(sun, width, turn - 2), onCircle(sun, width, turn + 2)}), Color(0xffffff, .1f),
           Color(0xffffff, .02f));
  }
  // The position of a tip is a share of the picture, but the half width is in fixed units. Two
  // towers below stand on the peaks at .45 and .86, so those have to move together.
  constexpr struct {
    float x, top, half;
  } kPeaks[] = {{.04f, .76f, 60}, {.2f, .7f, 46},   {.45f, .84f, 66},
                {.63f, .72f, 52}, {.86f, .88f, 78}, {.99f, .74f, 50}};
  for (const auto& [x, top, half] : kPeaks) {
    const Point tip{width * x, height * top};
    const Shape rock =
        polygon({tip + Point{-half, -190}, tip + Point{-half * .7f, -70}, tip + Point{-half * .34f, -16}, tip,
                 tip + Point{half * .22f, -8}, tip + Point{half * .5f, -52}, tip + Point{half, -190}},
                6);
    d.fill(rock, 0x9cc0dc, mix(air, 0xb0d0dc, .4f));
    // The overlap of the rock with a copy moved to the left and slightly up leaves the right edge
    // out, so the light falls on the left side only.
    d.fill(rock & moved(rock, Point{-half * .4f, 4}), Color(0xffffff, .3f), Color(0xffffff, 0));
  }
  // The foot lies .02 of the height below the tip of the peak, so the tower seems to stand on the
  // rock and must be painted after it.
  pagoda(d, {width * .86f, height * .86f}, .8f, air, .35f);
  pagoda(d, {width * .45f, height * .82f}, .6f, air, .45f);
  for (const auto& [x, y, size] :
       {std::tuple(.12f, .66f, 120.f), {.36f, .62f, 150.f}, {.58f, .66f, 110.f}, {.8f, .63f, 160.f}})
    d.fill(cloud({width * x, height * y - size * .2f}, size), Color(0xffffff, .95f), Color(0xe4eefa, .75f));
  isle(d, {width * .16f, height * .76f}, .8f, true, air, .2f);
  isle(d, {width * .66f, height * .84f}, .62f, true, air, .3f);
  // This tower belongs on the first isle and is therefore painted after it.
  pagoda(d, {width * .155f, height * .775f}, .5f, air, .15f);
  isle(d, {width * .94f, height * .76f}, .5f, false, air, .3f);
  for (int row = 0; row < 3; ++row) {  // a sea of clouds up to the walls
    const float foot = height * (.56f - .08f * static_cast<float>(row));
    for (int i = 0; i < 8; ++i) {
      const Point at{width * (static_cast<float>(i) + .8f * scatter(i + 9 * row) - .4f) / 7, foot - 24};
      // The rows step down at .56, .48 and .4 of the height and become whiter, with shares of 0,
      // .5 and 1.
      d.fill(cloud(at, 84 + 50 * scatter(i + 5 * row, .37f)), mix(0xf4e8ec, 0xffffff, static_cast<float>(row) / 2),
             0xd8e6f4);
    }
    // This fills the space below the clouds up to foot - 15, hiding the feet of the mountains and
    // the lower part of the row behind.
    d.fill(box({-5, -5, width + 10, foot - 10}), 0xe8f0f8);
  }
  d.grain(.03f, 70, 16);
}

// Unlike the wall, the pine does not have its origin in the middle: its box reaches from -60 to
// 64.
const Land guildTown({.name = "guild_town",
                      .sky = paintMountain,
                      .things = {{'w', {{80, 54}, {40, 4}, wall}}, {'T', {{124, 130}, {60, 4}, pine}}},
                      .paving = {.road = 0xf2f4f8,
                                 .roadDark = 0xbcc8d8,
                                 .square = 0xfffaec,
                                 .squareDark = 0xdcd8cc,
                                 .kerb = 0xffffff,
                                 .kerbDark = 0x98a8c0,
                                 .joint = 0x9cc0a0,
                                 .grass = 0x9cdc8c,
                                 .grassDark = 0x4a9a68}});

}  // namespace

// Stands outside the unnamed namespace, so other files can call it. The entry is part of the
// signature, but does not change the picture.
void paintGuildMountain(Drawing& d, const PictureEntry&) { paintMountain(d); }

}  // namespace art
