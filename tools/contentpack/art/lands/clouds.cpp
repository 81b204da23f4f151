/*
 * Draws a land above the clouds, from object painters in a Pen's local units to a background with
 * sun, islands and banks of cloud. Rounded things such as crowns and clouds are first joined into
 * one Shape and then filled once, so that a single gradient covers them. The background helpers
 * bank and island take a Drawing and a position, and paintAboveClouds calls them from far to near,
 * mixing distant things with the colour of the horizon. The Land record passes the painters on,
 * with one Air for each of the two skies.
 */
#include "tools/contentpack/art/hero_look.h"
#include "tools/contentpack/art/lands/land.h"

// Islands above the clouds, with pines, white stone and streamers.

namespace art {
namespace {

constexpr Color kNeedlesLight(0xa6e2c0), kNeedlesDark(0x2f7a74), kStone(0xf2f6fc), kStoneDark(0x9fb0d2);

// --- Objects

/// A pine with flat layers of needles.
void pine(const Pen& pen) {
  pen.solid(
      pen.face({{-8, -2}, {-3, 16}, {-10, 36}, {-4, 58}, {8, 82}, {12, 80}, {4, 56}, {0, 38}, {6, 18}, {9, -2}}, 1.6f),
      0x9a7466, 0x4e3440);
  pen.solid(pen.stroke({{-4, 44}, {-20, 54}}, 4) | pen.stroke({{2, 58}, {22, 66}}, 3.6f), 0x8a6660, 0x4e3440);
  // Listed from the lowest layer to the highest, so each crown is painted over the ones below it
  // where they meet.
  constexpr struct { float x, y, width; } kLayers[] = {{-24, 54, 25}, {26, 66, 23}, {-8, 76, 24}, {12, 92, 27}};
  for (const auto& [x, y, width] : kLayers) {
    Shape crown = pen.ellipse(x, y, width, 6.5f);
    // Five tufts sit at -.72, -.36, 0, .36 and .72 of the width. Each has a radius of .3, so the
    // crown extends to 1.02 widths: the first layer, at x -24 and 25 wide, ends at -49.5, within
    // the 54 its picture leaves there.
    for (int i = 0; i < 5; ++i)
      crown = crown | pen.ellipse(x + width * (-.72f + .36f * static_cast<float>(i)), y + 4 + 2 * scatter(i, .37f),
                                  width * .3f, 6);
    pen.solid(crown, kNeedlesLight, kNeedlesDark);
    for (int i = 0; i < 7; ++i)
      pen.flat(pen.stroke({{x + width * (-.8f + .26f * static_cast<float>(i)), y - 1},
                           {x + width * (-.76f + .26f * static_cast<float>(i)), y + 4}},
                          .9f),
               kNeedlesDark.withAlpha(.45f));
  }
}

/// A round gate with a blue roof.
void moonGate(const Pen& pen) {
  pen.solid(pen.block(-34, -4, 68, 9, 1), kStone, kStoneDark);
  // The opening is subtracted from the wall instead of being painted on it, so the background
  // shows through the gate.
  pen.solid((pen.block(-29, 4, 58, 40, 2)) - pen.ellipse(0, 23, 17, 18.5f), 0xfdfdf6, 0xb9c4e0);
  // The block cuts off the ring below 5, the upper edge of the plinth; the ring itself would reach
  // down to 2.5 and lie over the stone.
  pen.gold((pen.ellipse(0, 23, 19, 20.5f) - pen.ellipse(0, 23, 17, 18.5f)) & pen.block(-29, 5, 58, 40, 0));
  // Only the right half is described. It starts at -4, past the middle, so that the half and its
  // mirror image overlap and join without a seam.
  const Shape half = pen.face({{-4, 43}, {31, 43}, {43, 51}, {34, 51}, {22, 57}, {8, 63}, {-4, 64}}, 1);
  // half has already been turned into drawing coordinates, so the mirror axis must be converted as
  // well, with pen.at(0, 0).
  pen.solid(half | flipped(half, pen.at(0, 0), true, false), 0x8cc4ee, 0x3a66a4);
  pen.gold(pen.ellipse(0, 66, 3.2f, 4));
}

/// A small cloud with flowers.
void puff(const Pen& pen) {
  pen.solid(pen.ellipse(-10, 5, 10, 7) | pen.ellipse(9, 5, 11, 8) | pen.ellipse(-1, 10, 10, 8), 0xffffff, 0xb4cdec);
  for (int i = 0; i < 7; ++i)
    pen.solid(pen.ellipse(-14 + 28 * scatter(i), 4 + 9 * scatter(i, .37f), 2, 2), i % 2 ? 0xfff0a8 : 0xd4b4f4,
              i % 2 ? 0xf0b040 : 0x9a70d0);
}

void crystal(const Pen& pen) {
  pen.solid(pen.face({{-15, -3}, {-13, 8}, {-6, 12}, {2, 9}, {5, -3}}, 1), 0xf4f8ff, 0x93a6d4);
  pen.solid(pen.face({{-5, -3}, {-3, 13}, {3, 19}, {9, 12}, {10, -3}}, .8f), 0xffffff, 0x8298cc);
  // This highlight belongs to the middle crystal and is painted before the third one, which may
  // cover part of it.
  pen.flat(pen.face({{-2, 0}, {0, 13}, {3, 17}, {3, 0}}, .4f), Color(0xffffff, .55f));
  pen.solid(pen.face({{6, -3}, {8, 6}, {13, 8}, {16, -3}}, 1), 0xe6eefc, 0x8298cc);
}

/// A lamp on a high pole with a streamer.
void streamer(const Pen& pen) {
  pen.solid(pen.ellipse(0, 0, 8, 3.4f), kStone, kStoneDark);
  pen.gold(pen.block(-1.3f, 0, 2.6f, 42, 1));
  pen.solid(pen.face({{1, 41}, {10, 43}, {19, 38}, {26, 41}, {20, 33}, {11, 35}, {1, 32}}, 1.4f), 0xff9a86, 0xc93f58);
  // The glow comes before the lantern, so that only its rim shows. The gold bars follow last to
  // cap the lantern, which spans 20 to 32.
  pen.drawing.glow(pen.ellipse(-1, 26, 4, 5), Color(0xffd070, .8f), 5 * pen.unit);
  pen.solid(pen.ellipse(-1, 26, 5, 6), 0xfff6c4, 0xf2a83c);
  pen.gold(pen.block(-3.4f, 31, 5, 2, .6f) | pen.block(-3.4f, 19, 5, 2, .6f));
}

void balustrade(const Pen& pen) {
  for (const float x : {-20.f, 0.f, 20.f}) {
    pen.solid(pen.block(x - 2.6f, -2, 5.2f, 16, 1), kStone, kStoneDark);
    pen.solid(pen.ellipse(x, 16, 3.4f, 3.4f), 0xffffff, kStoneDark);
  }
  // The rails come after the posts and run across them.
  for (const float y : {3.f, 10.f}) pen.solid(pen.block(-25, y, 50, 2.6f, 1), kStone, kStoneDark);
}

// --- Background

void bank(Drawing& d, Point at, float size, Color top, Color foot) {
  Shape shape = ellipse(at, size, size * .26f);
  // Adds five humps along the upper side, from -.7 to .7 of the size. Their centres lie .14 to .22
  // sizes above at for a scatter from 0 to 1, which breaks up the outline while the wide ellipse
  // keeps the foot smooth.
  for (int i = 0; i < 5; ++i)
    shape = shape |
            ellipse(at + Point{size * (-.7f + .35f * static_cast<float>(i)), size * (.14f + .08f * scatter(i, .53f))},
                    size * .27f, size * (.2f + .12f * scatter(i, .37f)));
  d.fill(shape, top, foot);
}

/// An island with grass on rock, and perhaps a tower.
void island(Drawing& d, Point at, float size, const Color& haze, float far, bool tower) {
  // far is the share of haze: 0 keeps the colour as it is and 1 would give pure haze. Using one
  // function for rock, grass and tower keeps the island at a single distance.
  const auto seen = [&](Color colour) { return mix(colour, haze, far); };
  // at is the middle of the grassy surface; the rock hangs below it to .95 of the size.
  d.fill(polygon({at + Point{-size, 0}, at + Point{size, 0}, at + Point{size * .5f, -size * .45f},
                  at + Point{size * .1f, -size * .95f}, at + Point{-size * .25f, -size * .6f},
                  at + Point{-size * .6f, -size * .4f}},
                 size * .08f),
         seen(0xa9b4e0), seen(0x6f7cba));
  d.fill(ellipse(at, size * 1.04f, size * .15f) | ellipse(at + Point{size * .3f, size * .08f}, size * .5f, size * .16f),
         seen(0xb8e8b0), seen(0x6fb89a));
  if (!tower) return;
  for (int storey = 0; storey < 3; ++storey) {
    // Storeys start .3 apart and become narrower: .3, .23 and .16 of the size. A roof ends .34
    // above the start of its storey, so the next storey is painted over the roof's top and leaves
    // no gap. For size 34 the first wall starts 4.76 above the ground.
    const float y = size * (.14f + .3f * static_cast<float>(storey)),
                half = size * (.3f - .07f * static_cast<float>(storey));
    d.fill(box({at.x - half * .7f, at.y + y, half * 1.4f, size * .22f}), seen(0xfff4dc), seen(0xe0c8b0));
    d.fill(polygon({at + Point{-half * 1.4f, y + size * .2f}, at + Point{half * 1.4f, y + size * .2f},
                    at + Point{half * .5f, y + size * .34f}, at + Point{-half * .5f, y + size * .34f}},
                   1),
           seen(0x7ab4e2), seen(0x4674b0));
  }
}

struct Air {
  // The Land record fills these by position, so their order matters. low also serves as the haze
  // for islands and distant banks.
  Color high, low, cloudTop, cloudFoot, sun;
  Point at;  // position of the sun, relative to the size of the sky
};

void paintAboveClouds(Drawing& d, const Air& air) {
  const auto [width, height] = d.size();
  d.fill(box(d.area()), air.high, air.low);
  const Point sun{width * air.at.x, height * air.at.y};
  d.glow(disc(sun, 16), air.sun.withAlpha(.7f), 120);
  d.fill(disc(sun, 19), mix(air.sun, 0xffffff, .7f), air.sun);
  for (int i = 0; i < 6; ++i) {  // high, thin clouds
    Color veil = mix(air.cloudTop, 0xffffff, .3f);
    // Sets the opacity on the mixed copy; the colours in air stay as they are.
    veil.a = .4f;
    const Point at{width * scatter(i), height * (.66f + .3f * scatter(i, .37f))};
    d.fill(ellipse(at, 70 + 40 * scatter(i, .53f), 4) | ellipse(at + Point{30, 5}, 46, 3), veil);
  }
  // The islands come before the sea of clouds, so banks that reach up to them are painted in
  // front. Their last numbers are the haze: the small island gets .62, the largest .36, which
  // makes the small one look farthest away.
  island(d, {width * .2f, height * .62f}, 34, air.low, .5f, true);
  island(d, {width * .5f, height * .74f}, 18, air.low, .62f, false);
  island(d, {width * .84f, height * .56f}, 46, air.low, .36f, false);
  for (int row = 0; row < 4; ++row)  // a sea of clouds, brighter towards the front
    for (int i = 0; i < 9; ++i) {
      // Nearer rows have bigger banks: for a scatter of 0 the size goes from 44 in the back row to
      // 70 in the front row.
      const float near = static_cast<float>(row) / 3, size = 44 + 26 * near + 18 * scatter(i + row, .37f);
      // Nine banks over eight steps reach from the left edge to the right edge or past it, so the
      // row has no open end. The index i + 7 * row shifts the pattern from row to row.
      const float x = width * ((static_cast<float>(i) + .6f * scatter(i + 7 * row)) / 8);
      // Rows go down from .4 to .04 of the height. Each later row is lower and hides the feet of
      // the one behind it.
      bank(d, {x, height * (.4f - .12f * static_cast<float>(row))}, size,
           mix(mix(air.low, air.cloudTop, .5f), air.cloudTop, near), mix(air.low, air.cloudFoot, .4f + .5f * near));
    }
}

// moonGate serves two entries; the second passes an extra .45 after the painter. Air ends with a
// nested pair for the sun: {.7, .84} puts it high on the right, {.62, .5} at half height for the
// last sky. Each picture must hold its painter's full reach: the pine's tufts come to 104 above an
// origin at 4, inside a height of 112.
const Land clouds({.name = "clouds",
                   .soil = {0xd2f2b8, 0x8fd2a8, 0x4a9a90, 0xfdf6e2, 0xd8cbb4, 0xbac6ea, 0x6a78b8},
                   .earth = paintCloudBank,
                   .sky = under(paintAboveClouds, {0x3f8fe0, 0xd8f0fc, 0xffffff, 0xb8d6f0, 0xfff0b0, {.7f, .84f}}),
                   .lastSky = under(paintAboveClouds, {0x4a4a9c, 0xffc4a4, 0xffe9dc, 0xb890c4, 0xffb070, {.62f, .5f}}),
                   .light = 0xe6f2ff,
                   .lastLight = 0xffdcd4,
                   .things = {{'T', {{112, 112}, {54, 4}, pine}},
                              {'h', {{92, 78}, {46, 5}, moonGate}},
                              {'p', {{92, 78}, {46, 5}, moonGate, .45f}},
                              {'b', {{48, 26}, {24, 4}, puff}},
                              {'r', {{36, 26}, {17, 4}, crystal}},
                              {'l', {{42, 50}, {13, 4}, streamer}},
                              {'f', {{56, 24}, {28, 4}, balustrade}}},
                   .far = "tpt"});

}  // namespace
}  // namespace art
