/*
 * Paints one hell for the content pack: free-standing objects, a hanging platform, a background in
 * two colour schemes, and a pool. Object painters use a Pen, with coordinates around a base point
 * near (0, 0). Background painters use a Drawing and take their proportions from its size. In
 * both, y grows upwards and later calls cover earlier ones, so the order of calls is the order of
 * depth. The Land object ties these painters to letters, picture sizes and colours, while
 * paintBoilingOil sits outside the unnamed namespace so that other files can call it.
 */
#include "tools/contentpack/art/hero_look.h"
#include "tools/contentpack/art/lands/land.h"

// The lowest hell: iron, boiling oil and bones.

namespace art {
namespace {

constexpr Color kIron(0x9a8a94), kIronDark(0x2c1c2a), kBone(0xf0e2c8), kBoneDark(0x8c6c64), kGhost(0xc4fff0),
    kGhostDark(0x2cb8a0), kEmber(0xff7a34);

// The point (x, y) is the middle of the cranium, not the foot of the skull. The jaw reaches down
// to y - 1.3 * size and the cranium up to y + .9 * size, so size 7 at y = 35 covers 25.9 to 41.3.
// Callers use this to seat it on other shapes.
void skull(const Pen& pen, float x, float y, float size) {
  // Cranium and jaw are joined before painting, so that they are shaded as one shape with no edge
  // between them.
  pen.solid(
      pen.ellipse(x, y, size, size * .9f) | pen.block(x - size * .5f, y - size * 1.3f, size, size * .8f, size * .2f),
      kBone, kBoneDark);
  for (const float side : {-1.f, 1.f})
    pen.flat(pen.ellipse(x + side * size * .42f, y - size * .1f, size * .26f, size * .3f), 0x2a1020);
  pen.flat(pen.face({{x - size * .12f, y - size * .6f}, {x + size * .12f, y - size * .6f}, {x, y - size * .34f}}, .2f),
           0x2a1020);
}

// Links are 4 apart but 5.6 tall, so they overlap. Wide and narrow ones alternate, like links seen
// from the front and from the side. The upper end is exclusive: from 38 to 62 gives six links, the
// last centred at 58. Nothing is drawn if from is not below to.
void chain(const Pen& pen, float x, float from, float to) {
  for (int i = 0; from + 4 * static_cast<float>(i) < to; ++i)
    pen.solid(border(pen.ellipse(x, from + 4 * static_cast<float>(i), i % 2 ? 1.3f : 2.4f, 2.8f), 1), kIron, kIronDark);
}

// --- Objects

/// A bare tree with hooks.
void hookTree(const Pen& pen) {
  pen.solid(pen.face({{-17, -3}, {-8, 14},  {-9, 40},   {-24, 58}, {-40, 62}, {-39, 66}, {-22, 65}, {-4, 54},
                      {-6, 82},  {-16, 98}, {-12, 100}, {0, 84},   {8, 104},  {12, 102}, {7, 78},   {8, 56},
                      {24, 72},  {42, 72},  {42, 67},   {27, 65},  {11, 42},  {9, 14},   {19, -3}},
                     1.4f),
            0x7c5a6c, 0x24121e);
  pen.flat(pen.ellipse(-1, 30, 3.6f, 5), 0x16080f);
  for (const float side : {-1.f, 1.f}) pen.flat(pen.ellipse(side * 3.6f, 41, 1.8f, 1.2f), kEmber);
  // Here from is the lower end, where the hook hangs, and to is the height of the branch. If a
  // branch of the tree moves, to has to follow it.
  constexpr struct { float x, from, to; } kHooks[] = {{-34, 38, 62}, {34, 40, 68}, {-19, 46, 62}};
  for (const auto& [x, from, to] : kHooks) {
    chain(pen, x, from, to);
    // The hook starts at the centre of the lowest link, so the two stay joined whatever the
    // chain's length.
    pen.solid(pen.stroke({{x, from}, {x + 1, from - 6}, {x + 6, from - 7}, {x + 8, from - 2}}, 1.8f), kIron, kIronDark);
  }
}

// Built from back to front: glow, flames, legs, pot, skull, rim, oil, bubbles and steam. The pot
// must come after the legs and flames, because it hides the tops of the legs, which end at 20
// while the pot's base is at 19.
void cauldron(const Pen& pen) {
  pen.drawing.glow(pen.ellipse(0, 4, 26, 5), kEmber.withAlpha(.8f), 10 * pen.unit);
  // The first pass paints the orange flames and the second the yellow cores. Both use the same
  // scatter value for a given i, so each core stays inside its own flame at 60% of the height and
  // half the width: a flame 20 high and 16 wide gets a core 12 high and 8 wide.
  for (const float inner : {0.f, 1.f})
    for (int i = 0; i < 7; ++i) {
      const float x = -33 + 11 * static_cast<float>(i), top = (19 + 12 * scatter(i, .37f)) * (1 - .4f * inner),
                  half = 8 - 4 * inner;
      pen.drawing.fill(
          pen.face(
              {{x - half, -1}, {x - half * .8f, top * .4f}, {x + 1, top}, {x + half * .8f, top * .45f}, {x + half, -1}},
              1),
          inner > 0 ? 0xffe88a : 0xf2702c, inner > 0 ? 0xffc24a : 0xd8401c);
    }
  // Multiplying x by 1.16 moves the feet outwards on both sides, since the sign of x is kept: a
  // leg at 26 stands at about 30, one at -26 at about -30.
  for (const float x : {-26.f, 26.f})
    pen.solid(pen.face({{x - 3, 20}, {x + 3, 20}, {x * 1.16f + 2, -3}, {x * 1.16f - 3, -3}}, .8f), kIron, kIronDark);
  pen.solid(pen.face({{-40, 52}, {40, 52}, {35, 30}, {21, 19}, {-21, 19}, {-35, 30}}, 6), 0x84707c, 0x20121e);
  skull(pen, 0, 35, 7);
  pen.solid(pen.ellipse(0, 53, 42, 7), kIron, kIronDark);
  pen.drawing.fill(pen.ellipse(0, 53.6f, 37, 5), 0xffe06a, 0xd8701c);
  for (int i = 0; i < 9; ++i)
    pen.solid(pen.ellipse(-28 + 7 * static_cast<float>(i), 55 + 4 * scatter(i, .37f), 2 + 2.6f * scatter(i),
                          2 + 2 * scatter(i)),
              0xfff4b0, 0xf2a03c);
  for (const auto& [x, size] : {std::pair{-16.f, 8.f}, {4.f, 10.f}, {20.f, 7.f}})
    pen.flat(pen.ellipse(x, 68 + size * .5f, size, size * .7f), Color(0xe8c0a0, .2f));
}

void bones(const Pen& pen) {
  // The tops drop by one from bone to bone, 17, 16, 15 and 14, which keeps the row from looking
  // even.
  for (int i = 0; i < 4; ++i) {
    const float x = -14 + 8 * static_cast<float>(i);
    pen.solid(pen.stroke({{x - 1, -2}, {x - 5, 8}, {x, 17 - static_cast<float>(i)}}, 2.2f), kBone, kBoneDark);
  }
  pen.solid(pen.stroke({{-19, 1}, {18, 0}}, 3) | pen.ellipse(19, 2, 2.4f, 2) | pen.ellipse(19, -1, 2.4f, 2), kBone,
            kBoneDark);
}

void skulls(const Pen& pen) {
  skull(pen, -10, 5, 7);
  skull(pen, 9, 5, 7.4f);
  // Painted last, so that the upper skull rests in front of the two below it.
  skull(pen, 0, 15, 7.4f);
}

void ghostLamp(const Pen& pen) {
  pen.solid(pen.face({{-8, -2}, {-2, 4}, {-1.4f, 27}, {1.4f, 27}, {2, 4}, {8, -2}}, .6f), kIron, kIronDark);
  pen.drawing.glow(pen.ellipse(0, 40, 7, 10), kGhostDark.withAlpha(.85f), 10 * pen.unit);
  pen.solid(pen.face({{-8, 32}, {-8, 42}, {-4, 41}, {-2, 54}, {3, 45}, {7, 48}, {8, 32}}, 1.6f), kGhost, kGhostDark);
  // At this size the jaw ends at about 26.4, just below the top of the stand at 27, so the skull
  // sits on it. It covers the lower part of the flame, which rises behind it to 54.
  skull(pen, 0, 35, 6.6f);
}

void spikes(const Pen& pen) {
  pen.solid(pen.block(-29, 4, 58, 2.6f, .8f) | pen.block(-29, 12, 58, 2.6f, .8f), kIron, kIronDark);
  for (int i = 0; i < 7; ++i) {
    const float x = -26 + 8.7f * static_cast<float>(i);
    pen.solid(
        pen.face(
            {{x - 1.5f, -2}, {x - 1.5f, 16}, {x - 3.4f, 17}, {x, 26}, {x + 3.4f, 17}, {x + 1.5f, 16}, {x + 1.5f, -2}},
            .4f),
        kIron, kIronDark);
  }
}

/// A platform: a grate on chains.
Scenery grate(float width) {
  // The picture is wider than the platform by 8 on each side and reaches 24 below its origin and
  // 126 above it, room for the spikes and the chains. The lambda copies width because it runs
  // after this function has returned.
  return {
      {width + 16, 150}, {8, 24}, [=](const Pen& pen) {
        constexpr float kFades = 9;
        for (const float x : {10.f, width - 10})
          for (int i = 0; i < kFades * 3; ++i) {
            // There are 27 links. The last is centred at 120.4, just inside the picture, and rest
            // falls from 1 to 1/27 on the way up, so the chains fade out instead of ending at a
            // cut edge.
            const float y = 6 + 4.4f * static_cast<float>(i), rest = 1 - static_cast<float>(i) / (kFades * 3);
            pen.flat(border(pen.ellipse(x, y, i % 2 ? 1.4f : 2.6f, 3), 1.2f), Color(0x80707c, .9f * rest));
          }
        // One gap for each full 12 units, with a spike at both ends: width 96 gives 8 gaps and 9
        // spikes, from 2 to 94. The count is also a divisor below, so width must be at least 12.
        const int bars = static_cast<int>(width / 12);
        for (int i = 0; i <= bars; ++i) {
          const float x = 2 + (width - 4) * static_cast<float>(i) / static_cast<float>(bars);
          pen.solid(pen.face({{x - 2.4f, -3}, {x + 2.4f, -3}, {x, -12 - 7 * scatter(i, .37f)}}, .4f), kIron, kIronDark);
        }
        // The plate is painted after the spikes to hide where they are attached.
        pen.solid(pen.block(-4, -5, width + 8, 9.6f, 1.6f), 0xb4a0a8, 0x3c2434);
        for (int i = 0; i < 2 * bars; ++i)
          pen.flat(
              pen.block(3 + (width - 8) * static_cast<float>(i) / static_cast<float>(2 * bars), -2.4f, 3, 3.6f, .6f),
              Color(0x20101c, .75f));
      }};
}

// --- Background

struct Depth {
  // The fields are filled by position where the Land is built, so their order matters. Besides
  // forming the background gradient, high tints the rocks and low fades the farther row.
  Color high, low, rock, fire;
  bool wheel;  ///< whether the wheel of rebirth is visible
};

// All radii are fractions of size, so the wheel scales as a whole.
void paintWheel(Drawing& d, Point middle, float size, const Depth& depth) {
  d.glow(disc(middle, size * .8f), depth.fire.withAlpha(.4f), size * .8f);
  d.fill(border(disc(middle, size), size * .13f) | border(disc(middle, size * .62f), size * .07f) |
             disc(middle, size * .2f),
         mix(depth.rock, depth.fire, .35f), depth.rock);
  for (int i = 0; i < 12; ++i) {
    const float turn = 30 * static_cast<float>(i) + 8;
    d.fill(line({onCircle(middle, size * .2f, turn), onCircle(middle, size * .92f, turn)}, size * .05f),
           mix(depth.rock, depth.fire, .25f));
    // Each light sits half a step past its spoke, at 23 degrees for the spoke at 8, and so between
    // two spokes. Radius .78 places it between the two rims.
    const Point soul = onCircle(middle, size * .78f, turn + 15);
    d.glow(disc(soul, size * .02f), depth.fire.withAlpha(.8f), size * .07f);
    d.fill(disc(soul, size * .035f), mix(depth.fire, 0xffffff, .6f));
  }
  d.fill(ellipse(middle, size * .15f, size * .07f), depth.fire, mix(depth.fire, 0xffffff, .5f));
  // The narrow upright ellipse on the wide one turns the hub into an eye with a slit pupil.
  d.fill(ellipse(middle, size * .03f, size * .07f), depth.high);
}

void paintHell(Drawing& d, const Depth& depth) {
  const auto [width, height] = d.size();
  d.fill(box(d.area()), depth.high, depth.low);
  d.glow(box({-40, height * .22f, width + 80, 10}), depth.fire.withAlpha(.55f), height * .3f);
  // The wheel goes in before the rocks, which may then hang in front of it.
  if (depth.wheel) paintWheel(d, {width * .55f, height * .6f}, height * .32f, depth);
  for (int row = 0; row < 2; ++row) {  // pointed rocks at the top and the bottom
    const float near = static_cast<float>(row);
    // Row 0 is the farther one: its colour is mixed towards the background and its rocks are
    // longer, while row 1 is darker and closer to the edges.
    const Color colour = mix(mix(depth.rock, depth.low, .45f), depth.rock, near);
    Shape roof = roofOfRock(height * (.95f - .03f * near), row);
    for (int i = 0; i < 13; ++i) {
      // Each rock gets its own thirteenth of the width and is shifted only within it, so the rocks
      // vary without leaving large gaps. Adding 13 * row gives the second row other numbers.
      const float x = width * (static_cast<float>(i) + scatter(i + 13 * row)) / 13, half = 12 + 16 * scatter(i, .53f);
      // With the wheel, the varying part shrinks from .26 to .12 of the height, so the rocks cover
      // less of it.
      const float down = height * (.16f + (depth.wheel ? .12f : .26f) * scatter(i + 5 * row, .37f)) * (1 - .3f * near);
      // The hanging rocks are collected into one shape and filled once after the loop, so they
      // share a gradient. The ones on the ground are filled singly, each with its own.
      roof = roof | polygon({{x - half, height + 9},
                             {x - half * .4f, height - down * .6f},
                             {x, height - down},
                             {x + half * .5f, height - down * .5f},
                             {x + half, height + 9}},
                            2);
      const float up = height * (.12f + .24f * scatter(i + 3 * row, .29f)) * (1 - .35f * near);
      d.fill(polygon({{x - half * 1.4f, -9},
                      {x - half * .5f, up * .6f},
                      {x + 4, up},
                      {x + half * .6f, up * .5f},
                      {x + half * 1.5f, -9}},
                     3),
             mix(colour, depth.fire, .2f), mix(colour, depth.high, .3f));
    }
    d.fill(roof, mix(colour, depth.high, .4f), colour);
    if (row == 0)
      for (int i = 0; i < 6; ++i) {  // pots with fires below them
        const Point at{width * (static_cast<float>(i) + .5f) / 6, height * (.2f + .05f * scatter(i))};
        d.glow(ellipse(at - Point{0, 9}, 9, 2), depth.fire.withAlpha(.9f), 14);
        // The box cuts the ellipse off 2 above its middle, leaving a bowl. The bright ellipse that
        // follows lies on that cut as the surface of the liquid.
        d.fill(ellipse(at, 13, 9) & box({at.x - 20, at.y - 12, 40, 14}), depth.rock, mix(depth.rock, kShadow, .5f));
        d.fill(ellipse(at + Point{0, 2}, 13, 2.4f), mix(depth.fire, 0xffffff, .35f));
      }
  }
  for (int i = 0; i < 7; ++i) {  // hanging chains
    const float x = width * scatter(i, .414f), end = height * (.3f + .4f * scatter(i, .37f));
    // Links are added upwards from the loose end until they leave the picture, so a chain never
    // stops short of the top edge by a whole link.
    for (int k = 0; end + 6 * static_cast<float>(k) < height; ++k)
      d.fill(border(ellipse({x, end + 6 * static_cast<float>(k)}, k % 2 ? 1.4f : 2.6f, 4), 1.2f),
             mix(depth.rock, depth.low, .35f));
  }
  for (int i = 0; i < 40; ++i)
    d.fill(disc({width * scatter(i), height * scatter(i, .37f)}, .5f + scatter(i, .53f)),
           mix(depth.fire, 0xffffff, .4f).withAlpha(.2f + .6f * scatter(i, .71f)));
  d.grain(.05f, 60, 14);
}

// The object is local to this file, so it takes effect through its construction and not through
// its name. In things, the first pair is the picture's size and the second the place of the
// painter's origin in it: 96 by 114 with 47, 4 covers x from -47 to 49 and y from -4 to 110. A
// painter that grows beyond this needs new numbers here.
const Land purgatory({.name = "purgatory",
                      .soil = {0xb87884, 0x6c3c4c, 0x341826, 0xb88c8c, 0x7c5460, 0x6a2c3a, 0x1c0a14},
                      .earth = holding([](const Pen& pen, int i) { skull(pen, 0, 0, 5 + 3 * scatter(i)); }),
                      .sky = under(paintHell, {0x200812, 0x8c2c30, 0x3c1420, 0xff8a3c, false}),
                      .lastSky = under(paintHell, {0x0c0416, 0x401c5c, 0x241038, 0x9c6cff, true}),
                      .light = 0xb0687c,
                      .lastLight = 0xc0a0d8,
                      .flame = 0x9ae8dc,
                      .things = {{'T', {{96, 114}, {47, 4}, hookTree}},
                                 {'h', {{92, 86}, {46, 5}, cauldron}},
                                 {'b', {{46, 26}, {23, 4}, bones}},
                                 {'r', {{40, 30}, {20, 5}, skulls}},
                                 {'l', {{32, 64}, {16, 4}, ghostLamp}},
                                 {'f', {{62, 34}, {31, 4}, spikes}}},
                      .far = "tpt",
                      .air = 0x5c2430,
                      .terrace = grate});

}  // namespace

void paintBoilingOil(Drawing& d, const PictureEntry& wanted) {
  // The glow comes first, so that the pool is painted over it. The first two pool colours are
  // those of the cauldron's pot.
  d.glow(ellipse({d.size().width / 2, d.size().height * .42f}, d.size().width * .36f, 3), kEmber.withAlpha(.5f), 9);
  paintPool(d, wanted, {0x84707c, 0x20121e, 0xffd05a, 0xa0541c, Color(0xfff4b0, .85f)});
}

}  // namespace art
