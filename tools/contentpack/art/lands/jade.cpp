/*
 * Paints a heavenly forecourt: its props, a cloud-borne terrace, the sky, and the pictures of a
 * gate, a shrine and two plates. A shared roof outline, a cloud shape and a sign for sun or moon
 * are reused in many of them, so a change to one of these shows in several pictures. The prop
 * painters, the terrace and the sky go out through the Land, while the gate, the shrine and the
 * plates are functions that other files can call. Shapes are layered from back to front
 * throughout.
 */
#include "tools/contentpack/art/brushes/symbols.h"
#include "tools/contentpack/art/hero_look.h"
#include "tools/contentpack/art/lands/land.h"

// The area in front of heaven's gate: marble, jade and gold above the clouds.

namespace art {
namespace {

constexpr Color kMarble(0xffffff), kMarbleDark(0xa4bcc0), kJade(0x9af0c8), kJadeDark(0x1f7a66), kTile(0x4ab8a4),
    kTileDark(0x145a5c), kRed(0xe8604a), kRedDark(0x8c2422);

/// Curved eaves; `half` is half of their width.
Shape roof(const Pen& pen, float y, float half, float high) {
  const Shape right = pen.face({{-2, y},
                                {half - 6, y},
                                {half + 5, y + high * .42f},
                                {half - 3, y + high * .36f},
                                {half * .6f, y + high * .6f},
                                {half * .3f, y + high},
                                {-2, y + high}},
                               .8f);
  return right | flipped(right, pen.at(0, 0), true, false);
}

// The puffs are spread evenly between -.8 and .8 of half, so a count of 5 gives the factors -1,
// -.5, 0, .5 and 1. The count must be at least 2, because it is divided by count - 1.
void clouds(const Pen& pen, float half, int count, int seed) {
  Shape all = pen.ellipse(0, 0, half * .8f, 5);
  for (int i = 0; i < count; ++i)
    all = all | pen.ellipse(half * (2 * static_cast<float>(i) / static_cast<float>(count - 1) - 1) * .8f,
                            2 + 3 * scatter(i + seed), half * .28f, 5 + 3 * scatter(i + seed, .37f));
  pen.solid(all, 0xffffff, 0xb8dce8);
}

// --- Objects

/// A pillar with a dragon.
void pillar(const Pen& pen) {
  pen.solid(pen.block(-16, -4, 32, 9, 1.6f) | pen.block(-12, 4, 24, 6, 1.6f), kMarble, kMarbleDark);
  pen.solid(pen.block(-9, 9, 18, 102, 2), kJade, kJadeDark);
  pen.flat(pen.block(-6, 11, 3, 98, 1.4f), Color(0xffffff, .5f));
  // Three slanting bands, each 26 above the last, stick out by 2 on both sides of the shaft. With
  // the shaft visible between them, they read as one body winding round it.
  for (const float y : {22.f, 48.f, 74.f}) {
    pen.gold(pen.stroke({{-11, y}, {-4, y + 3}, {5, y + 9}, {11, y + 15}}, 5));
    pen.gold(pen.face({{-12, y - 2}, {-18, y + 2}, {-12, y + 4}}, .4f));
  }
  // The head starts just above the end of the highest band, which is at 11, 89.
  pen.gold(pen.face({{6, 92}, {14, 98}, {23, 96}, {17, 91}, {20, 87}, {11, 86}}, 1));
  pen.flat(pen.ellipse(14, 94, 1.2f, 1.2f), kRedDark);
  pen.solid(pen.block(-14, 110, 28, 6, 1.6f), kMarble, kMarbleDark);
  pen.solid(roof(pen, 115, 17, 11), kTile, kTileDark);
  pen.gold(pen.ellipse(0, 128, 4, 4));
  // The cloud comes last to cover the foot of the pillar.
  clouds(pen, 20, 5, 3);
}

/// A gate with a roof and a sign.
void archway(const Pen& pen) {
  for (const float x : {-36.f, 36.f}) {
    pen.solid(pen.block(x - 8, -4, 16, 11, 1.4f), kMarble, kMarbleDark);
    pen.solid(pen.block(x - 5, 6, 10, 66, 1), kRed, kRedDark);
    pen.flat(pen.block(x - 3, 8, 2.4f, 62, 1), Color(0xffffff, .3f));
  }
  pen.solid(pen.block(-46, 58, 92, 9, 1), kTile, kTileDark);
  pen.gold(pen.block(-44, 61, 88, 2.4f, 1));
  pen.solid(pen.block(-14, 66, 28, 15, 1), 0x2a4a9a, 0x14245a);
  // The frame follows the same outline as the board, so both have to change together.
  pen.gold(border(pen.block(-14, 66, 28, 15, 1), 1.6f));
  for (const float x : {-6.f, 6.f})
    pen.flat(pen.stroke({{x - 3, 76}, {x + 3, 76}}, 1.4f) | pen.stroke({{x, 78}, {x, 69}}, 1.4f) |
                 pen.stroke({{x - 3, 70.5f}, {x + 3, 70.5f}}, 1.4f),
             kGoldLight);
  // The roof starts at y = 80, one unit below the top of the sign, and covers its edge.
  pen.solid(roof(pen, 80, 48, 17), kTile, kTileDark);
  pen.gold(pen.block(-14, 96, 28, 3, 1.4f));
  pen.gold(pen.ellipse(0, 101, 4, 4.6f));
  // Clouds are drawn around the origin of a pen, so each post gets a pen moved to its foot. Scale
  // and clip are passed on, which keeps the cloud in proportion and within the same bounds.
  clouds(Pen{pen.drawing, pen.at(-36, 0), pen.unit, pen.clip}, 16, 4, 1);
  clouds(Pen{pen.drawing, pen.at(36, 0), pen.unit, pen.clip}, 16, 4, 5);
}

void puff(const Pen& pen) {
  clouds(pen, 22, 6, 2);
  pen.flat(pen.stroke({{-10, 3}, {-5, 6}, {-1, 3}, {-5, 2}}, 1) | pen.stroke({{5, 4}, {10, 7}, {14, 4}, {10, 3}}, 1),
           Color(0x7cb4cc, .8f));
}

void jadeRock(const Pen& pen) {
  pen.solid(pen.face({{-16, -3}, {-13, 8}, {-8, 7}, {-4, 19}, {3, 16}, {6, 9}, {12, 12}, {16, -3}}, 1), kJade,
            kJadeDark);
  pen.flat(pen.face({{-4, 4}, {-3, 15}, {1, 13}, {0, 3}}, .6f), Color(0xffffff, .5f));
}

void palaceLamp(const Pen& pen) {
  pen.solid(pen.block(-7, -2, 14, 5, 1) | pen.block(-2, 2, 4, 22, .6f), kMarble, kMarbleDark);
  pen.drawing.glow(pen.block(-6, 26, 12, 12, 2), Color(0xffe07a, .8f), 7 * pen.unit);
  pen.solid(pen.block(-7, 24, 14, 15, 2), 0xfff6c8, 0xf0b04a);
  // The outer bars are flush with the body of the lamp: they begin at -7 and end at 5.4 + 1.6 = 7.
  for (const float x : {-7.f, -.8f, 5.4f}) pen.flat(pen.block(x, 24, 1.6f, 15, .4f), kRed);
  pen.solid(roof(pen, 38, 9, 8), kTile, kTileDark);
  pen.gold(pen.ellipse(0, 47.6f, 2, 2.4f));
}

void balustrade(const Pen& pen) {
  pen.solid(pen.block(-29, 3, 58, 9, .6f), kMarble, kMarbleDark);
  for (const float x : {-21.f, -7.f, 7.f, 21.f}) pen.flat(pen.ellipse(x, 7.4f, 4.6f, 2.6f), kJade);
  pen.solid(pen.block(-30, 12, 60, 3.4f, 1.2f) | pen.block(-30, -2, 60, 4.4f, .8f), kMarble, kMarbleDark);
  // The posts come after both rails, so the rails seem to run into them.
  for (const float x : {-28.f, 0.f, 28.f}) {
    pen.solid(pen.block(x - 3, -2, 6, 20, .8f), kMarble, kMarbleDark);
    pen.gold(pen.ellipse(x, 20, 3, 3.4f));
  }
}

/// A platform of marble with a jade edge, carried by a cloud.
Scenery step(float width) {
  // The painter is called after this function returns, so it keeps its own copy of the width. The
  // origin lies 10 from the left and 28 from the bottom, which leaves room for the cloud below the
  // slab.
  return {{width + 20, 44}, {10, 28}, [=](const Pen& pen) {
            Shape cloud = pen.block(8, -17, width - 16, 10, 4);
            // At least three puffs, so that the division by puffs - 1 is valid. A width of 200
            // gives 11, from x = 8 to x = 192.
            const int puffs = std::max(3, static_cast<int>(width / 18));
            for (int i = 0; i < puffs; ++i)
              cloud = cloud | pen.ellipse(8 + (width - 16) * static_cast<float>(i) / static_cast<float>(puffs - 1),
                                          -14 - 3 * scatter(i), 12, 7 + 2 * scatter(i, .37f));
            pen.solid(cloud, 0xffffff, 0x9cc8dc);
            pen.solid(pen.face({{-1, -2}, {4, -11}, {width - 4, -11}, {width + 1, -2}}, .6f), kJade, kJadeDark);
            // Each ornament sits in the middle of its equal share: with a width of 200 there are
            // 7, the first at about 14.
            const int signs = std::max(1, static_cast<int>(width / 26));
            for (int i = 0; i < signs; ++i) {
              const float x = width * (static_cast<float>(i) + .5f) / static_cast<float>(signs);
              pen.gold(pen.ellipse(x, -6.6f, 5, 2));
            }
            pen.solid(pen.block(-5, -3, width + 10, 8, 1.6f), kMarble, kMarbleDark);
            pen.flat(pen.block(-3, 2.4f, width + 6, 1.4f, .6f), Color(0x9af0c8, .9f));
          }};
}

// --- Background

struct Heaven {
  Color high, low, cloud, cloudFoot, tower, roof;
  float rays;
};

/// The distant gate of heaven.
void farGate(Drawing& d, Point foot, float size, const Heaven& heaven) {
  const Pen pen{d, foot, size, box(d.area())};
  const Color low = mix(heaven.tower, heaven.low, .5f);
  // The outer posts end at 72 and the inner ones at 90, just inside the roof or beam which is
  // painted over them.
  for (const float x : {-52.f, -20.f, 20.f, 52.f})
    d.fill(pen.block(x - 5, -20, 10, std::abs(x) > 40 ? 92 : 110, 1), heaven.tower, low);
  for (const float side : {-1.f, 1.f}) {
    // A second pen with its origin between two posts, since the roof is mirrored at the origin.
    const Pen wing{d, pen.at(side * 42, 0), size, box(d.area())};
    d.fill(roof(wing, 70, 27, 17), heaven.roof, mix(heaven.roof, heaven.low, .3f));
  }
  d.fill(pen.block(-26, 82, 52, 12, 1), mix(heaven.tower, heaven.roof, .5f), low);
  d.fill(roof(pen, 94, 36, 20), heaven.roof, mix(heaven.roof, heaven.low, .3f));
  d.fill(pen.block(-13, 112, 26, 12, 1), heaven.tower, low);
  d.fill(roof(pen, 122, 22, 15), heaven.roof, mix(heaven.roof, heaven.low, .3f));
}

void paintHeaven(Drawing& d, const Heaven& heaven) {
  const auto [width, height] = d.size();
  d.fill(box(d.area()), heaven.high, heaven.low);
  const Point source{width * .5f, height * .5f};
  for (int i = 0; i < 15; ++i) {
    // Fifteen rays at angles from -98 to 98, with the middle one at 0. Each is 4.8 wide and as
    // long as the picture is wide.
    const float turn = -98 + 14 * static_cast<float>(i);
    d.fill(polygon({source, onCircle(source, width, turn - 2.4f), onCircle(source, width, turn + 2.4f)}),
           Color(0xffffff, heaven.rays));
  }
  d.glow(disc(source, 40), mix(heaven.low, 0xffffff, .7f).withAlpha(.8f), 110);
  // The foot of the main gate at .36 lies below the edge of the first bank of clouds at .4, so the
  // clouds painted later hide where it ends.
  farGate(d, {width * .5f, height * .36f}, 1.08f, heaven);
  farGate(d, {width * .13f, height * .42f}, .5f, heaven);
  farGate(d, {width * .88f, height * .46f}, .42f, heaven);
  for (int row = 0; row < 4; ++row) {
    // The four banks have their upper edges at .4, .27, .14 and .01 of the height. Each covers the
    // lower part of the one before, so the order must run from far to near.
    const float near = static_cast<float>(row) / 3, foot = height * (.4f - .13f * static_cast<float>(row));
    const Color top = mix(heaven.cloudFoot, heaven.cloud, .35f + .65f * near),
                low = mix(heaven.cloudFoot, heaven.cloud, .6f * near);
    Shape bank = box({-10, foot - 200, width + 20, 200});
    d.fill(bank, low);
    for (int i = 0; i < 9; ++i) {
      const Point at{width * (static_cast<float>(i) + .7f * scatter(i + 9 * row)) / 8.4f, foot - 4};
      d.fill(cloud(at, 70 + 60 * scatter(i + 5 * row, .37f)), top, low);
    }
  }
  d.grain(.03f, 90, 14);
}

// The terrace is passed as a function and not as a picture, because its drawing depends on the
// width.
const Land jade({.name = "jade",
                 .soil = {0xe4fcf0, 0xa2dcc8, 0x4f9c8c, 0xffffff, 0xc4dcd8, 0xb8dcd4, 0x4c8484},
                 .earth = paintMasonry,
                 .sky = under(paintHeaven, {0x3c94d0, 0xe6fbf6, 0xffffff, 0xb0dce8, 0x9cc4d4, 0x5ca4b4, .09f}),
                 .lastSky = under(paintHeaven, {0x38407c, 0xffd890, 0xffe4c4, 0xd88c84, 0xa86c7c, 0x644a78, .12f}),
                 .light = 0xc4f0dc,
                 .lastLight = 0xffe2cc,
                 .things = {{'T', {{52, 140}, {24, 6}, pillar}},
                            {'h', {{116, 114}, {58, 6}, archway}},
                            {'b', {{56, 22}, {28, 7}, puff}},
                            {'r', {{38, 28}, {19, 5}, jadeRock}},
                            {'l', {{36, 58}, {18, 4}, palaceLamp}},
                            {'f', {{68, 30}, {34, 4}, balustrade}}},
                 .far = "tp",
                 .terrace = step});

void sunSign(const Pen& pen, float x, float y, float size, bool isMoon) {
  const Shape round = pen.ellipse(x, y, size, size);
  // The moon is the disc without a smaller one moved to the right and up. For a size of 10 the cut
  // has a radius of 8 and is centred 5 to the right and 2 up, which leaves a crescent open to the
  // right.
  pen.gold(isMoon ? round - pen.ellipse(x + size * .5f, y + size * .2f, size * .8f, size * .8f) : round);
}

}  // namespace

// --- The barrier and its plates

/// A gate with two wings, which show the sun and the moon.
void paintJadeGate(Drawing& d, const PictureEntry&) {
  // The scale is 1, so the numbers are units of the picture. The ornament on the roof ends at 252,
  // and with the origin at 5 the picture has to be at least 257 high to show it whole.
  const Pen pen{d, {d.size().width / 2, 5}, 1, box(d.area())};
  pen.solid(pen.block(-40, -4, 80, 12, 2), kMarble, kMarbleDark);
  for (const float side : {-1.f, 1.f}) {
    // The wings span 1 to 29 and -29 to -1, which leaves a gap of 2 in the middle, where the gate
    // would open.
    pen.solid(pen.block(side > 0 ? 1.f : -29.f, 8, 28, 212, 1.4f), kJade, kJadeDark);
    for (int row = 0; row < 8; ++row)
      for (const float x : {8.f, 15.f, 22.f})
        if (row != 4 && row != 3) pen.gold(pen.ellipse(side * x, 24 + 25 * static_cast<float>(row), 2.4f, 2.4f));
    // The moon is on the right wing, the sun on the left.
    sunSign(pen, side * 15, 112, 10, side > 0);
    pen.solid(pen.block(side * 33 - 5, 6, 10, 216, 1.4f), kRed, kRedDark);
  }
  pen.solid(roof(pen, 218, 44, 24), kTile, kTileDark);
  pen.gold(pen.block(-40, 215, 80, 5, 1.6f));
  pen.gold(pen.ellipse(0, 246, 5, 6));
}

void paintShrine(Drawing& d, const PictureEntry&) {
  const auto [width, height] = d.size();
  const Pen pen{d, {width / 2, 6}, 1, box(d.area())};
  // The pane is translucent and comes first, so the pillars stand in front of it and the
  // background shines through.
  d.fill(pen.block(-37, 2, 74, 66, 2), Color(0xc8fff0, .3f), Color(0x7ae8d0, .45f));
  pen.solid(pen.block(-42, -4, 84, 9, 2), kMarble, kMarbleDark);
  for (const float x : {-39.f, -20.f, 15.f, 34.f}) pen.solid(pen.block(x, 4, 5, 62, 1), kJade, kJadeDark);
  pen.gold(pen.block(-40, 64, 80, 4, 1));
  pen.solid(roof(pen, 67, 41, 20), kTile, kTileDark);
  // The signs are painted after the roof, because they lie on it.
  sunSign(pen, -7, 72, 4.6f, false), sunSign(pen, 7, 72, 4.6f, true);
}

/// The first plate shows the sun, the second one the moon.
void paintHeavenPlate(Drawing& d, const PictureEntry& wanted) {
  const auto [width, height] = d.size();
  const Pen pen{d, {width / 2, height / 2}, 1, box(d.area())};
  // The slabs follow the width of the picture, with margins of 2 and 7 on each side. The picture
  // must therefore be wider than 14, or the upper slab has no width left.
  pen.solid(pen.block(-width / 2 + 2, -7, width - 4, 6, 1.4f), kMarble, kMarbleDark);
  pen.solid(pen.block(-width / 2 + 7, -2, width - 14, 7, 2), kJade, kJadeDark);
  // An entry with this key gets the moon; any other gets the sun, so a new plate shows the sun
  // unless this test is extended.
  const bool isMoon = wanted.has("1011202");
  pen.gold(pen.ellipse(0, 1.6f, 7, 2.4f));
  // A dark ellipse, moved to the right, covers part of the gold one and leaves a crescent. It has
  // the colour of the lower end of the jade, so it reads as part of the plate.
  if (isMoon) pen.flat(pen.ellipse(3, 2.2f, 5, 1.6f), kJadeDark);
}

}  // namespace art
