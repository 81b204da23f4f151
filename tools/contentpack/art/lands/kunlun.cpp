/*
 * Paints a snowy mountain land. Small painters draw single objects around an origin at their foot,
 * with y growing upwards, and slab builds a platform for a requested width. paintHeight draws the
 * whole background from the colours in a Height, so one painter serves both the usual sky and that
 * of the last level. The constant near the end gathers painters, colours and picture sizes into a
 * LandLook, and constructing it registers the land before main runs. The two painters after it
 * stand outside the unnamed namespace and draw single pictures. Throughout, later fills cover
 * earlier ones, so the order of calls decides what lies in front.
 */
#include "tools/contentpack/art/hero_look.h"
#include "tools/contentpack/art/lands/land.h"

// A mountain above the clouds, with snow and stone buildings.

namespace art {
namespace {

constexpr Color kSnow(0xffffff), kSnowShade(0xa6c4e2), kStone(0xc6ccd8), kStoneDark(0x56607c), kTile(0x4a86a8),
    kTileDark(0x1e3c5c), kPine(0x4e8a72), kPineDark(0x1e4446);

// --- Objects

/// A bent pine with snow.
void pine(const Pen& pen) {
  // Trunk and branches are joined first and so share one fill. The branches end at (-28, 58) and
  // (24, 70), inside the first two clouds of needles below; move both together.
  pen.solid(pen.face({{-9, -3}, {-4, 26}, {-10, 52}, {-2, 78}, {4, 78}, {0, 52}, {6, 28}, {8, -3}}, 2) |
                pen.stroke({{-6, 46}, {-28, 58}}, 4) | pen.stroke({{0, 60}, {24, 70}}, 3.4f),
            0x9a7460, 0x4a3038);
  // Half is half the width of a cloud. The highest, at 103 with half 16, reaches 103 + 16 * .6 =
  // 112.6, which just fits the picture's height of 118 with its origin at 5.
  constexpr struct { float x, y, half; } kClouds[] = {{-31, 62, 19}, {27, 74, 20}, {-10, 88, 22}, {7, 103, 16}};
  for (const auto& [x, y, half] : kClouds) {
    pen.solid(
        pen.ellipse(x, y, half, half * .42f) | pen.ellipse(x + half * .3f, y + half * .2f, half * .6f, half * .4f),
        kPine, kPineDark);
    // The snow is narrower than the needles and sits higher, so a green rim stays visible below
    // it.
    pen.solid(pen.ellipse(x - 1, y + half * .3f, half * .8f, half * .22f) |
                  pen.ellipse(x + half * .3f, y + half * .46f, half * .4f, half * .2f),
              kSnow, kSnowShade);
  }
  pen.solid(pen.ellipse(0, -1, 20, 4), kSnow, kSnowShade);
}

/// A pagoda with three storeys.
void pagoda(const Pen& pen) {
  pen.solid(pen.block(-36, -4, 72, 10, 2), kStone, kStoneDark);
  for (int storey = 0; storey < 3; ++storey) {
    // Feet are at 6, 40 and 74, half widths 25, 20.4 and 15.8. A roof ends 34 above its foot (22 +
    // 12), exactly where the next storey begins, so the step of 34 and the roof height belong
    // together.
    const float foot = 6 + 34 * static_cast<float>(storey), half = 25 - 4.6f * static_cast<float>(storey);
    pen.solid(pen.block(-half, foot, half * 2, 24, 1), 0xf0e6d8, 0xa08a92);
    for (const float x : {-half * .62f, half * .62f}) pen.flat(pen.block(x - 2, foot, 4, 24, .4f), 0xb4503a);
    pen.flat(pen.block(-5, foot + 2, 10, 15, 5), 0x3a2c4a);
    // The glow goes straight to the drawing, so its radius must be multiplied by the pen's unit by
    // hand. The bright flame follows, or the glow would lie over it.
    pen.drawing.glow(pen.ellipse(0, foot + 8, 2, 3), Color(0xffd08a, .7f), 5 * pen.unit);
    pen.flat(pen.ellipse(0, foot + 8, 2, 3.4f), 0xffe2a8);
    const float eave = half + 13, y = foot + 22;
    pen.solid(
        pen.face({{-eave, y + 3}, {-half, y}, {half, y}, {eave, y + 3}, {half * .84f, y + 12}, {-half * .84f, y + 12}},
                 1.4f),
        kTile, kTileDark);
    // Starting 2 higher and 2 further in than the tiles leaves a blue edge under the snow.
    pen.solid(pen.face({{-eave + 2, y + 5}, {eave - 2, y + 5}, {half * .8f, y + 13}, {-half * .8f, y + 13}}, 2), kSnow,
              kSnowShade);
    for (const float side : {-1.f, 1.f}) pen.gold(pen.ellipse(side * (eave - 2), y - 2, 1.8f, 2.6f));
  }
}

void drift(const Pen& pen) {
  for (int i = 0; i < 5; ++i) {  // grass in the snow
    const float x = -12 + 6 * static_cast<float>(i);
    pen.flat(pen.stroke({{x, 2}, {x + 2, 12 + 7 * scatter(i, .37f)}}, 1.3f), i % 2 ? 0xb8a478 : 0x7c8a6e);
  }
  // Drawn after the grass to bury the feet of the blades, which start at y = 2.
  pen.solid(pen.ellipse(-9, 2, 14, 7) | pen.ellipse(9, 1, 13, 5.4f) | pen.ellipse(0, -1, 22, 4), kSnow, kSnowShade);
}

void boulder(const Pen& pen) {
  pen.solid(pen.face({{-17, -3}, {-15, 9}, {-6, 17}, {7, 15}, {15, 7}, {17, -3}}, 1.6f), kStone, kStoneDark);
  pen.flat(pen.stroke({{-7, 2}, {-3, 8}, {-6, 12}}, 1), kStoneDark.withAlpha(.7f));
  // The cap rises to 19, 2 above the stone, and its uneven lower edge leaves the rock and its
  // crack in view.
  pen.solid(pen.face({{-15, 9}, {-6, 19}, {8, 17}, {14, 9}, {7, 11}, {0, 13}, {-8, 10}}, 2), kSnow, kSnowShade);
}

/// A stone lantern.
void lantern(const Pen& pen) {
  pen.solid(pen.block(-9, -3, 18, 6, 1.4f) | pen.block(-3, 2, 6, 20, .8f) | pen.block(-8, 20, 16, 4, 1), kStone,
            kStoneDark);
  pen.solid(pen.block(-7, 24, 14, 13, 1), kStone, kStoneDark);
  // Glow first, then the same opening filled brightly on top, which keeps its edge sharp.
  pen.drawing.glow(pen.block(-4, 26, 8, 9, 2), Color(0xffc070, .85f), 9 * pen.unit);
  pen.flat(pen.block(-4, 26, 8, 9, 2), 0xffeab4);
  pen.solid(pen.face({{-13, 37}, {13, 37}, {5, 45}, {0, 48}, {-5, 45}}, 1.2f), kStone, kStoneDark);
  // Two units higher and narrower than the stone roof, so that a stone rim shows beneath.
  pen.solid(pen.face({{-11, 39}, {11, 39}, {4, 46}, {0, 49}, {-4, 46}}, 1.6f), kSnow, kSnowShade);
}

void balustrade(const Pen& pen) {
  pen.solid(pen.block(-29, -3, 58, 5, 1), kStone, kStoneDark);
  for (int i = 0; i < 4; ++i) {
    // Posts stand at -27, -9, 9 and 27. The handrail is drawn after the loop and therefore passes
    // in front of them.
    const float x = -27 + 18 * static_cast<float>(i);
    pen.solid(pen.block(x - 2.6f, 0, 5.2f, 20, 1), kStone, kStoneDark);
    pen.solid(pen.ellipse(x, 22, 3.4f, 3.4f), kStone, kStoneDark);
    pen.flat(pen.ellipse(x - .4f, 24, 2.8f, 1.6f), kSnow);
  }
  pen.solid(pen.block(-27, 12, 54, 4, 1), kStone, kStoneDark);
  pen.flat(pen.block(-26, 15, 52, 2, 1), Color(0xffffff, .9f));
}

/// A platform: a slab on brackets, with icicles.
Scenery slab(float width) {
  // The first pair is the picture's size, the second the place of the origin in it: 8 spare units
  // on each side and 28 below for brackets and icicles. The painter runs after this function has
  // returned, so it must hold width by value.
  return {{width + 16, 44}, {8, 28}, [=](const Pen& pen) {
            for (const float x : {width * .18f, width * .82f})
              pen.solid(pen.face({{x - 9, -4}, {x + 9, -4}, {x + 3, -20}, {x - 3, -20}}, 1.4f), kStone, kStoneDark);
            // One icicle for every 15 units, but at least three, which also keeps the divisor
            // below from being zero. A width of 40 gives 2, raised to 3, at about 6.7, 20 and
            // 33.3; the added half centres each in its share.
            const int count = std::max(3, static_cast<int>(width / 15));
            for (int i = 0; i < count; ++i) {
              const float x = width * (static_cast<float>(i) + .5f) / static_cast<float>(count);
              pen.solid(pen.face({{x - 2.6f, -6}, {x + 2.6f, -6}, {x, -12 - 9 * scatter(i, .37f)}}, .5f), 0xeaf8ff,
                        0x7ab4dc);
            }
            // Comes after brackets and icicles to hide their upper ends, which reach up to -4 and
            // -6.
            pen.solid(pen.block(-4, -8, width + 8, 9, 2), kStone, kStoneDark);
            // Joints fall strictly inside the slab: a width of 100 has them at 44 and 88, a width
            // of 88 only at 44.
            for (int i = 1; i * 44.f < width; ++i)
              pen.flat(pen.block(44 * static_cast<float>(i), -8, 1, 8, .2f), kStoneDark.withAlpha(.6f));
            pen.solid(pen.block(-5, -1, width + 10, 6, 3), kSnow, kSnowShade);
          }};
}

// --- Background

struct Height {
  // The land's definition fills these fields by position, so their order must not change. High and
  // low colour the sky; low is also the haze that distant peaks fade into.
  Color high, low, sun, lit, shadow, cloud, cloudShade;
  // Fraction of the picture's height, measured from the bottom.
  float sunHeight;
  // Adds stars and northern lights and turns the sun's disc into a crescent.
  bool isNight;
};

/// A peak that is lit from one side.
void peak(Drawing& d, Point top, float half, float foot, const Height& h, float air) {
  // Maps the peak's own coordinates to the drawing: x from -1 to 1 across its width, y from 0 at
  // the foot to 1 at the top. With top (100, 500), half 50 and foot 100, at(.2, .74) is (110,
  // 396).
  const auto at = [&](float x, float y) { return Point{top.x + x * half, foot + y * (top.y - foot)}; };
  // The whole outline is filled with shadow first and the lit side laid over it. Both lists share
  // the points of the left edge; changing them in only one would let shadow show there or light
  // spill out.
  d.fill(polygon({at(0, 1), at(.2f, .74f), at(.36f, .66f), at(.62f, .34f), at(1, 0), at(-1, 0), at(-.7f, .3f),
                  at(-.42f, .58f), at(-.3f, .64f)},
                 1),
         mix(h.shadow, h.low, air), mix(h.cloud, h.low, air));
  d.fill(polygon({at(0, 1), at(-.06f, .8f), at(.04f, .62f), at(-.12f, .44f), at(-.02f, .2f), at(-.2f, 0), at(-1, 0),
                  at(-.7f, .3f), at(-.42f, .58f), at(-.3f, .64f)},
                 1),
         mix(h.lit, h.low, air), mix(h.cloud, h.low, air));
  // Ridges fade with the air as well: at .62 their opacity is .35 * .38, about .13.
  for (const auto& [x, y] : {std::pair(.16f, .62f), {.34f, .4f}, {.1f, .34f}})  // ridges in the shadow
    d.fill(line({at(x, y), at(x + .12f, y - .16f), at(x + .2f, y - .3f)}, 1.6f), h.lit.withAlpha(.35f * (1 - air)));
}

void paintHeight(Drawing& d, const Height& h) {
  const auto [width, height] = d.size();
  d.fill(box(d.area()), h.high, h.low);
  const Point sun{width * .68f, height * h.sunHeight};
  d.glow(disc(sun, 26), h.sun.withAlpha(.5f), 120);
  d.fill(disc(sun, 24), mix(h.sun, 0xffffff, .6f));
  if (h.isNight) {
    // A slightly smaller disc in a sky colour, shifted up and to the right, covers most of the
    // moon and leaves a crescent at the lower left.
    d.fill(disc(sun + Point{9, 6}, 22), mix(h.high, h.low, .35f));
    for (int i = 0; i < 90; ++i)
      d.fill(disc({width * scatter(i), height * (.45f + .55f * scatter(i, .37f))}, .4f + .7f * scatter(i, .53f)),
             Color(0xffffff, .3f + .6f * scatter(i, .71f)));
    for (int i = 0; i < 3; ++i) {  // northern lights
      const float y = height * (.66f + .07f * static_cast<float>(i));
      // The bands run 20 units past both sides, so their ends stay out of view.
      d.glow(line({{-20, y}, {width * .3f, y + 24}, {width * .6f, y - 8}, {width + 20, y + 20}}, 3),
             Color(i % 2 ? 0x8ab4ff : 0x7af0c8, .35f), 26);
    }
  }
  // Listed from back to front: three hazy peaks, then three clearer ones that overlap them. X and
  // top are fractions of the picture, while half is in drawing units and does not grow with it.
  constexpr struct {
    float x, top, half, air;
  } kPeaks[] = {{.1f, .66f, 90, .62f},   {.44f, .74f, 110, .55f}, {.88f, .7f, 104, .58f},
                {.26f, .62f, 120, .25f}, {.7f, .86f, 150, .16f},  {1.02f, .6f, 120, .2f}};
  for (const auto& [x, top, half, air] : kPeaks) peak(d, {width * x, height * top}, half, height * .2f, h, air);
  for (int row = 0; row < 4; ++row) {  // a sea of clouds, whiter towards the front
    // Near runs from 0 to 1 over the four rows. At a height of 600 the rows lie at 204, 144, 84
    // and 24, so the first already hides the feet of the peaks at 120.
    const float near = static_cast<float>(row) / 3, y = height * (.34f - .1f * static_cast<float>(row));
    for (int i = 0; i < 11; ++i) {
      const float x = width * (static_cast<float>(i) + scatter(i + row)) / 10, half = 34 + 30 * scatter(i + row, .37f);
      d.fill(ellipse({x, y}, half, half * (.34f + .1f * near)), mix(h.low, h.cloud, .5f + .5f * near),
             mix(h.low, h.cloudShade, .5f + .5f * near));
    }
    // Fills everything from below the picture up to y - 4, closing the gaps under the single
    // clouds of this row.
    d.fill(box({-10, -10, width + 20, y + 6}), mix(h.low, h.cloud, .4f + .5f * near),
           mix(h.cloud, h.cloudShade, .4f + .4f * near));
  }
  d.grain(.04f, 70, 12);
}

void frozen(const Pen& pen, int which) {
  const float half = 5 + 5 * scatter(which, .37f);
  // Multiples of three become ice splinters, the rest stones: 6 gives ice, 7 and 8 give stone. The
  // same number also sets the size, so a given piece keeps its look.
  if (which % 3 == 0)
    pen.solid(pen.face({{-half, -2}, {0, half}, {half, 1}, {2, -half}}, .6f), 0xe2f6ff, 0x6aa4d0);
  else
    pen.solid(pen.ellipse(0, 0, half, half * .7f), kStone, kStoneDark);
}

// Each row of things holds the sign, the picture's size, the origin in it and the painter; a
// painter that grows needs a larger size here. The signs t and p in far have no rows, since the
// Land constructor derives them from T and h. The fields must keep the order of LandLook.
const Land kunlun(
    {.name = "kunlun",
     .soil = {0xffffff, 0xd2e2f2, 0x8aa4c8, 0xeaf2fa, 0xb0c4dc, 0x9aa8c0, 0x424c6c},
     .earth = holding(frozen),
     .sky = under(paintHeight, {0x3f8ad0, 0xd8eefa, 0xfff0c0, 0xffffff, 0x7c9cc8, 0xffffff, 0xc4d8ec, .84f, false}),
     .lastSky = under(paintHeight, {0x0e1440, 0x5a6ab0, 0xe8ecff, 0xb8c8f0, 0x303a74, 0x8e9cd4, 0x4a5496, .88f, true}),
     .light = 0xd2e6fa,
     .lastLight = 0xa0aede,
     .flame = 0xffce8a,
     .things = {{'T', {{104, 118}, {52, 5}, pine}},
                {'h', {{84, 124}, {42, 5}, pagoda}},
                {'b', {{48, 28}, {24, 5}, drift}},
                {'r', {{38, 26}, {19, 5}, boulder}},
                {'l', {{32, 56}, {16, 5}, lantern}},
                {'f', {{62, 32}, {31, 5}, balustrade}}},
     .far = "tp",
     .air = 0xe4f0fa,
     .terrace = slab,
     .post = {.light = kStone, .dark = kStoneDark, .half = 6, .part = 32, .corner = 1, .ring = 0xe8ecf4}});

}  // namespace

// --- A transparent barrier

/// Two stone posts with thick ice between them.
void paintFrozenGate(Drawing& d, const PictureEntry&) {
  // The origin lies on the middle line, 5 units above the bottom edge, which is why the shapes
  // below mirror around x = 0.
  const Pen pen{d, {d.size().width / 2, 5}, 1, box(d.area())};
  d.fill(pen.block(-26, 4, 52, 226, 3), Color(0xf0fbff, .75f), Color(0x6ab4e0, .85f));
  for (int i = 0; i < 9; ++i) {  // layers of ice
    // Layers start 24 apart but are 30 high, so they overlap, and side makes them alternate left
    // and right. The last reaches 236, past the ice at 230, where the roof drawn later covers it.
    const float y = 14 + 24 * static_cast<float>(i), side = i % 2 ? 1.f : -1.f;
    pen.flat(pen.face({{-24 * side, y}, {4 * side, y + 12}, {-6 * side, y + 30}, {-24 * side, y + 22}}, 1),
             Color(0xffffff, .3f + .2f * scatter(i)));
    pen.flat(pen.stroke({{-22 * side, y + 4}, {2 * side, y + 16}, {18 * side, y + 8}}, 1), Color(0x3f86bc, .45f));
  }
  pen.gold(pen.ellipse(0, 104, 13, 13));  // a seal
  // The smaller disc leaves a gold rim 4 units wide.
  pen.solid(pen.ellipse(0, 104, 9, 9), 0xb4503a, 0x5c2030);
  pen.flat(
      pen.stroke({{-5, 107}, {5, 107}}, 2) | pen.stroke({{0, 110}, {0, 98}}, 2) | pen.stroke({{-4, 101}, {4, 101}}, 2),
      0xffe2a8);
  for (const float x : {-35.f, 35.f}) {
    pen.solid(pen.block(x - 8, -3, 16, 236, 2), kStone, kStoneDark);
    for (int i = 1; i < 6; ++i) pen.flat(pen.block(x - 8, 40 * static_cast<float>(i), 16, 1.4f, .2f), kStoneDark);
    pen.solid(pen.ellipse(x, -1, 14, 4), kSnow, kSnowShade);
  }
  pen.solid(pen.face({{-54, 230}, {54, 230}, {40, 246}, {-40, 246}}, 2), kTile, kTileDark);
  pen.solid(pen.face({{-52, 233}, {52, 233}, {38, 251}, {-38, 251}}, 4), kSnow, kSnowShade);
}

void paintCasketOfIce(Drawing& d, const PictureEntry&) {
  const Pen pen{d, {d.size().width / 2, 6}, 1, box(d.area())};
  // Glow, filling and border all use this one shape, so they stay aligned when the outline is
  // changed.
  const Shape block = pen.face({{-41, -2}, {-43, 40}, {-36, 74}, {-12, 86}, {16, 84}, {38, 72}, {43, 36}, {41, -2}}, 3);
  d.glow(block, Color(0xbfeaff, .5f), 6);
  // Half transparent, so whatever was drawn behind the ice shows through.
  d.fill(block, Color(0xf4fcff, .5f), Color(0x7cc0e8, .6f));
  d.fill(border(block, 2), Color(0xffffff, .8f), Color(0x3f86bc, .8f));
  pen.flat(pen.face({{-36, 8}, {-37, 40}, {-30, 68}, {-20, 76}, {-26, 40}, {-26, 8}}, 1.6f), Color(0xffffff, .6f));
  pen.flat(pen.stroke({{24, 74}, {14, 46}, {28, 20}}, 1) | pen.stroke({{14, 46}, {2, 36}}, 1), Color(0xffffff, .75f));
  // Two overlapping mounds reach from -46 to 46 and hide the lower edge of the block, which ends
  // at 41 on both sides.
  pen.solid(pen.ellipse(-14, -1, 32, 5) | pen.ellipse(20, -1, 26, 4.4f), kSnow, kSnowShade);
}

}  // namespace art
