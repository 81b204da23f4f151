/*
 * Draws a land of floating rock: object painters in a Pen's local units, a platform of any width,
 * a background and something to bury in the soil, all handed over in one Land record. In the
 * objects y grows upwards from the ground near 0. paintVoid builds the sky from back to front:
 * stars, a flattened spiral around a dark eye, then drifting land. An Hour supplies its colours
 * and the height of the eye, so both skies run through the same code.
 */
#include "tools/contentpack/art/hero_look.h"
#include "tools/contentpack/art/lands/land.h"

// An unfinished world with floating stones and a broken gate.

namespace art {
namespace {

constexpr Color kSlate(0x9a8cc8), kSlateDark(0x342a58), kVein(0x7af0e0), kGilt(0xe8c878), kGiltDark(0x7a5426);

// --- Objects

/// Leaning crystals.
void spire(const Pen& pen) {
  // The tallest shard is last and therefore stands in front. lean shifts only the upper points, so
  // the tips lie at -28, 27 and 3 while the feet stay put; the box in the Land record leaves 32 to
  // each side.
  constexpr struct { float x, half, top, lean; } kShards[] = {{-16, 9, 62, -12}, {17, 8, 74, 10}, {0, 13, 108, 3}};
  for (const auto& [x, half, top, lean] : kShards) {
    pen.solid(pen.face({{x - half, -3},
                        {x - half * .8f, top * .5f},
                        {x + lean, top},
                        {x + half * .9f, top * .44f},
                        {x + half, -3}},
                       1),
              kSlate, kSlateDark);
    pen.flat(
        pen.face({{x - half * .3f, 2}, {x - half * .2f, top * .5f}, {x + lean, top - 4}, {x + half * .2f, top * .4f}},
                 .6f),
        Color(0xe0d4ff, .4f));
    // The vein bends with the shard: at .7 of the height it has moved by half of the lean, which
    // keeps it near the middle of the leaning body.
    pen.flat(pen.stroke({{x, 6}, {x + half * .2f, top * .34f}, {x + lean * .5f, top * .7f}}, 1.2f),
             kVein.withAlpha(.8f));
  }
}

void brokenGate(const Pen& pen) {
  pen.solid(pen.block(-42, -4, 84, 9, 2), kSlate, kSlateDark);
  for (const float side : {-1.f, 1.f}) {
    // This is the height of the pillar, not its upper edge: starting at 4, the left one ends at 96
    // and the right one at 62.
    const float top = side < 0 ? 92 : 58;
    pen.solid(pen.block(side * 28 - 9, 4, 18, top, 2), kSlate, kSlateDark);
    // The bands lie at 16, 34 and 52. A fourth at 70 would hang in the air above the shorter right
    // pillar.
    for (int i = 0; i < 3; ++i)
      pen.flat(pen.block(side * 28 - 9, 16 + 18 * static_cast<float>(i), 18, 3, .6f), kGilt.withAlpha(.8f));
  }
  // The lintel's underside is near 94, slightly below the left pillar's end at 96, so the two
  // overlap. The next piece starts at 80, well clear of the right pillar, and seems to float.
  pen.solid(pen.face({{-46, 94}, {-44, 108}, {-6, 112}, {2, 104}, {-4, 96}}, 1.4f), kGilt, kGiltDark);
  pen.solid(pen.face({{14, 88}, {20, 100}, {40, 96}, {44, 84}, {28, 80}}, 1.4f), kGilt,
            kGiltDark);  // a floating part
  pen.drawing.glow(pen.ellipse(0, 44, 12, 30), Color(0x8a6aff, .6f), 12 * pen.unit);
  // Counts down because each ring is a full ellipse: the largest, 15 by 33, has to be painted
  // first or it would cover the smaller ones. Pale, dark and pale again give the look of depth.
  for (int ring = 3; ring > 0; --ring)
    pen.flat(pen.ellipse(0, 44, 5.f * static_cast<float>(ring), 11.f * static_cast<float>(ring)),
             ring % 2 ? Color(0xb49aff, .5f) : Color(0x2a1a54, .6f));
}

void wisps(const Pen& pen) {
  for (int i = 0; i < 8; ++i) {
    const float x = -17 + 5 * static_cast<float>(i), top = 11 + 12 * scatter(i, .37f);
    pen.flat(pen.stroke({{x, -2}, {x + 3, top * .4f}, {x - 2, top * .75f}, {x + 1, top}}, 1.6f),
             i % 2 ? Color(0x7ae0d8) : Color(0xa88af0));
    // Blades 0, 3 and 6 carry a light, placed just above the end of the stroke at x + 1.
    if (i % 3 == 0) pen.flat(pen.ellipse(x + 1, top + 2, 2, 2), 0xe0fff8);
  }
}

/// Floating stones.
void stones(const Pen& pen) {
  constexpr struct { float x, y, half; } kStones[] = {{-10, 3, 9}, {10, 9, 8}, {-2, 22, 6}};
  for (const auto& [x, y, half] : kStones) {
    pen.solid(pen.face({{x - half, y},
                        {x - half * .5f, y + half * .8f},
                        {x + half * .6f, y + half * .7f},
                        {x + half, y - half * .1f},
                        {x + half * .1f, y - half * .7f}},
                       1),
              kSlate, kSlateDark);
    // The shadow stays at ground level whatever the stone's own height is, and this gap is what
    // makes the stones appear to float.
    pen.flat(pen.ellipse(x, -1, half * .7f, 1), Color(0x140c28, .35f));
  }
}

void orbLamp(const Pen& pen) {
  pen.solid(pen.face({{-7, -2}, {-2, 5}, {-2, 20}, {-8, 28}, {8, 28}, {2, 20}, {2, 5}, {7, -2}}, 1), kGilt, kGiltDark);
  pen.drawing.glow(pen.ellipse(0, 38, 7, 7), Color(0x7affec, .8f), 9 * pen.unit);
  pen.solid(pen.ellipse(0, 38, 8, 8), 0xe8fffa, 0x3cc0b8);
}

void chain(const Pen& pen) {
  for (const float x : {-24.f, 24.f}) pen.solid(pen.block(x - 3.4f, -3, 6.8f, 19, 1.6f), kSlate, kSlateDark);
  for (int i = 0; i < 10; ++i) {
    // Skipping the index keeps the other links in place. Links are 5.4 wide and 4.4 apart, so they
    // normally overlap by 1; without this one a gap of 3.4 opens in the middle.
    if (i == 5) continue;  // a missing link
    const float x = -20 + 4.4f * static_cast<float>(i);
    // A parabola makes the chain sag: the first link at x -20 hangs at 14.2, near the top of its
    // post at 16, and the one at -2.4 hangs at about 7.1.
    pen.solid(pen.ellipse(x, 7 + .018f * x * x, 2.7f, 1.7f), kGilt, kGiltDark);
  }
}

/// A platform: a floating slab with torn edges.
Scenery slab(float width) {
  // The origin lies 24 above the lower edge, because a tooth reaches down to -22 for a scatter of
  // 1. width is copied into the lambda since the parameter does not outlive this call.
  return {
      {width + 14, 40}, {7, 24}, [=](const Pen& pen) {
        // One tooth for each full 20 units but no fewer than three: a width of 90 gives 4 teeth,
        // 22.5 apart. Each tooth is 22 wide, so they nearly touch.
        const int teeth = std::max(3, static_cast<int>(width / 20));
        for (int i = 0; i < teeth; ++i) {
          const float x = width * (static_cast<float>(i) + .5f) / static_cast<float>(teeth);
          pen.solid(
              pen.face({{x - 11, -1}, {x - 5, -10 - 3 * scatter(i)}, {x, -13 - 9 * scatter(i, .37f)}, {x + 11, -1}}, 1),
              kSlate, kSlateDark);
        }
        // Painted after the teeth, whose upper edge at -1 disappears behind the slab's lower edge
        // at -2.
        pen.solid(pen.block(-4, -2, width + 8, 6, 1.6f), 0xc4b4ec, 0x6a5a9c);
        // The veins need a second loop, and they use the same teeth and the same .5 offset as
        // above, so that each ends on the middle line of its tooth.
        for (int i = 0; i < teeth; ++i)
          pen.flat(pen.stroke({{width * (static_cast<float>(i) + .3f) / static_cast<float>(teeth), -5},
                               {width * (static_cast<float>(i) + .5f) / static_cast<float>(teeth), -9}},
                              1.2f),
                   kVein.withAlpha(.7f));
      }};
}

// --- Background

struct Hour {
  // Filled by position in the Land record. eyeHeight is a fraction of the sky's height, counted
  // from below.
  Color high, low, eye, cloud, rock;
  float eyeHeight;
};

void paintVoid(Drawing& d, const Hour& hour) {
  const auto [width, height] = d.size();
  d.fill(box(d.area()), hour.high, hour.low);
  for (int i = 0; i < 70; ++i) {  // stars at irregular positions
    const Point at{width * scatter(i), height * scatter(i, .37f)};
    d.fill(disc(at, .7f + 1.1f * scatter(i, .53f)), Color(0xffffff, .25f + .5f * scatter(i, .71f)));
  }
  const Point eye{width * .58f, height * hour.eyeHeight};
  d.glow(disc(eye, 40), hour.eye.withAlpha(.5f), 120);
  for (int arm = 0; arm < 4; ++arm)  // a spiral
    for (int i = 0; i < 26; ++i) {
      // The arms start a quarter turn apart and wind by 15 degrees a step. At the last step, i 25,
      // an arm has turned by 375 degrees and is 206 away from the eye.
      const float turn = 90.f * static_cast<float>(arm) + 15.f * static_cast<float>(i),
                  away = 16 + 7.6f * static_cast<float>(i);
      const Point at = onCircle(eye, away, turn);
      // Halving the vertical distance tilts the spiral: a point 60 above the eye is drawn 30 above
      // it. The spots also grow outwards, from 8 to 30.5 in half width, so that they still overlap
      // where the steps are longer.
      d.fill(ellipse({at.x, eye.y + (at.y - eye.y) * .5f}, 8 + .9f * static_cast<float>(i),
                     2.4f + .3f * static_cast<float>(i)),
             mix(hour.eye, hour.cloud, static_cast<float>(i) / 26).withAlpha(.34f), hour.cloud.withAlpha(.2f));
    }
  // The dark eye comes after the spiral because it has to cover the arms' inner ends.
  d.fill(ellipse(eye, 15, 8), 0x0c0618, 0x1c1038);
  for (int i = 0; i < 12; ++i) {  // floating pieces of land
    // One number sets both size and haze so that they agree: at near 0 a piece has a half width of
    // 10 and takes .6 of the sky's low colour, at near 1 it has 44 and takes only .1.
    const float near = scatter(i, .37f), half = 10 + 34 * near;
    const Point at{width * scatter(i), height * (.1f + .5f * scatter(i, .53f))};
    d.fill(polygon({{at.x - half, at.y},
                    {at.x + half, at.y},
                    {at.x + half * .5f, at.y - half * .4f},
                    {at.x, at.y - half * .8f},
                    {at.x - half * .6f, at.y - half * .3f}},
                   2),
           mix(hour.rock, hour.low, .6f - .5f * near), mix(hour.rock, hour.high, .5f));
    d.fill(ellipse(at, half, 2.6f), mix(hour.rock, 0xffffff, .3f).withAlpha(.7f));
  }
  d.grain(.04f, 60, 10);
}

void buried(const Pen& pen, int which) {
  // which varies both size and colour: half grows from 4 to 8 as scatter goes from 0 to 1, and odd
  // numbers take the vein colour. The shape is centred on the origin, unlike the objects that
  // stand on the ground.
  const float half = 4 + 4 * scatter(which, .37f);
  pen.solid(pen.face({{-half, 0}, {0, half}, {half, 0}, {0, -half}}, .6f), which % 2 ? kVein : Color(0xc8a8ff),
            0x4a3a8a);
}

// The second pair of each entry in things is the origin within the picture: half the width
// sideways, and a few units up to leave room for feet below 0. The gate reaches 112 and its origin
// is at 6, so it needs 118 of its 122 units. Both skies pass an Hour to paintVoid; the last one
// places the eye higher, at .7 instead of .62.
const Land chaos({.name = "chaos",
                  .soil = {0xb0a0dc, 0x7c6cb0, 0x443870, 0xd0c4f4, 0x9082c0, 0x6c5ca0, 0x2a2050},
                  .earth = holding(buried),
                  .sky = under(paintVoid, {0x2c2058, 0x7a5cb4, 0xb49aff, 0x5a48a0, 0x6a5aa0, .62f}),
                  .lastSky = under(paintVoid, {0x180c24, 0x9a3a5a, 0xff8a7a, 0x7c2a50, 0x6c3a5a, .7f}),
                  .light = 0xc8b8f4,
                  .lastLight = 0xf0a8b8,
                  .flame = 0x9afff0,
                  .things = {{'T', {{64, 116}, {32, 5}, spire}},
                             {'h', {{100, 122}, {50, 6}, brokenGate}},
                             {'b', {{44, 32}, {22, 4}, wisps}},
                             {'r', {{42, 36}, {21, 4}, stones}},
                             {'l', {{36, 56}, {18, 5}, orbLamp}},
                             {'f', {{60, 28}, {30, 5}, chain}}},
                  .far = "tpt",
                  .air = 0x8a74c4,
                  .terrace = slab,
                  .post = {.light = 0x9a8cc8, .dark = 0x342a58, .half = 4, .part = 40, .ring = 0xe8c878}});

}  // namespace
}  // namespace art
