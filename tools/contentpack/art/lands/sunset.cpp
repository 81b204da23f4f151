/*
 * Draws the sunset land: rocks, maples, a hut and fires, and an evening sky over rows of mesas.
 * Each object painter places its shapes around the pen's origin, with the later ones in front.
 * paintEvening fills the whole Drawing from an Evening and calls mesa once for each entry of its
 * table, the farthest first. The Land object at the end collects the painters and gives
 * paintEvening one palette for each of the two skies.
 */
#include "tools/contentpack/art/hero_look.h"
#include "tools/contentpack/art/lands/land.h"

// Red rocks in the evening light, with maples and watch fires.

namespace art {
namespace {

constexpr Color kRockLight(0xf2a070), kRockDark(0x7a2e2a);

// --- Objects

void maple(const Pen& pen) {
  pen.solid(pen.face({{-10, -2},
                      {-5, 12},
                      {-4, 34},
                      {-22, 60},
                      {-17, 62},
                      {-1, 44},
                      {4, 70},
                      {9, 70},
                      {7, 42},
                      {24, 56},
                      {27, 52},
                      {8, 30},
                      {7, 12},
                      {13, -2}},
                     1.4f),
            0x7a4a3c, 0x38202a);
  // The first three crowns sit around the ends of the three branches. The fourth is smaller and is
  // drawn last, in front of them.
  constexpr struct {
    float x, y, size;
    uint32_t top, foot;
  } kCrowns[] = {{-28, 62, 17, 0xf6a040, 0xb8402a},
                 {30, 58, 16, 0xf08a38, 0xa83428},
                 {2, 82, 22, 0xffc452, 0xc84a2c},
                 {-6, 62, 14, 0xffae48, 0xc0442a}};
  for (int k = 0; const auto& [x, y, size, top, foot] : kCrowns) {
    ++k;
    std::vector<Point> outline;  // a jagged outline, like its leaves
    constexpr int kPoints = 22;
    for (int i = 0; i < kPoints; ++i) {
      // Even points lie at 1.12 times the size and odd ones at .82, so 22 points make 11 teeth.
      // kPoints has to stay even, or two outer points would meet where the outline closes. The
      // turn of 9 * k degrees sets the crowns apart.
      const Point p = onCircle({x, y}, size * (i % 2 ? .82f : 1.12f),
                               360.f * static_cast<float>(i) / kPoints + 9 * static_cast<float>(k));
      // Heights are pressed to 84 percent: a crown of size 22 reaches 24.6 sideways but about 20.7
      // upwards. polygon does not go through the pen, so pen.at has to convert each point.
      outline.push_back(pen.at(p.x, y + (p.y - y) * .84f));
    }
    pen.solid(polygon(outline, 1), top, foot);
    for (int i = 0; i < 12; ++i) {
      // The square root spreads the leaves evenly over the disc instead of crowding them at its
      // centre. Steps of 137.5 degrees, the golden angle, keep them from lining up in rays.
      const Point p = onCircle({x, y}, size * .85f * std::sqrt(scatter(i + k)), 137.5f * static_cast<float>(i));
      pen.flat(pen.face({{p.x, p.y + 3}, {p.x + 2.6f, p.y}, {p.x, p.y - 2}, {p.x - 2.6f, p.y}}, .2f),
               i % 3 ? Color(0xffe08a, .75f) : Color(0xd03a2c, .7f));
    }
  }
}

/// A pillar of rock layers.
void pillar(const Pen& pen) {
  constexpr struct {
    float y, half;
  } kLayers[] = {{-3, 20}, {14, 15}, {28, 17}, {42, 12}, {56, 14}, {70, 10}, {82, 16}};
  for (int i = 0; const auto& [y, half] : kLayers) {
    const float lean = 3 * (scatter(i, .37f) - .5f);
    // From the second layer on, the layers start 14 apart but are 17 high, so each covers the top
    // 3 units of the one below.
    pen.solid(pen.block(-half + lean, y, 2 * half, 17, 5), i % 2 ? 0xe8a078 : 0xd88060, i % 2 ? 0xa85a44 : 0x8e4438);
    ++i;
  }
}

/// A watchman's hut.
void watch(const Pen& pen) {
  pen.solid(pen.block(-32, -4, 64, 9, 1), 0xd89068, 0x8a4434);
  for (const float x : {-23.f, 23.f}) pen.solid(pen.block(x - 2.6f, 4, 5.2f, 31, .6f), 0x9a5638, 0x4c2424);
  pen.solid(pen.block(-19, 5, 38, 13, 1), 0xc07a50, 0x74382c);
  for (const float x : {-10.f, 0.f, 10.f}) pen.flat(pen.block(x - .7f, 5, 1.4f, 13, 0), Color(0x4c2424, .7f));
  // The right half starts at -4 so that it overlaps its mirror image. Its lower edge at 34 covers
  // the tops of the posts, which end at 35.
  const Shape half = pen.face({{-4, 34}, {30, 34}, {45, 43}, {36, 43}, {21, 50}, {8, 61}, {-4, 62}}, 1);
  pen.solid(half | flipped(half, pen.at(0, 0), true, false), 0xd8a24c, 0x7c3c28);
  pen.solid(pen.face({{-1, 60}, {1, 60}, {1, 74}, {15, 70}, {1, 65}}, .3f), 0xe84a3c, 0x9a1f24);
}

void thistle(const Pen& pen) {
  for (int i = 0; i < 9; ++i) {
    // The stalks stand close together, rooted at lean * .3, which is at most 4.8 from the middle,
    // and their tips fan out from -16 to 16.
    const float lean = -16 + 4 * static_cast<float>(i), top = 12 + 9 * scatter(i, .37f);
    pen.flat(pen.face({{lean * .3f - 1.2f, -2}, {lean * .3f + 1.2f, -2}, {lean, top}}, .2f),
             i % 2 ? 0xd8a04c : 0x9a6a38);
    if (i % 3 == 1) pen.solid(pen.ellipse(lean, top + 1, 3.2f, 3), 0xff8a6a, 0xb83a48);
  }
}

void boulder(const Pen& pen) {
  pen.solid(pen.face({{-16, -3}, {-14, 8}, {-5, 17}, {7, 15}, {15, 5}, {16, -3}}, 2), kRockLight, kRockDark);
  for (const float y : {2.f, 7.f})
    pen.flat(pen.stroke({{-12 + y * .5f, y}, {0, y + 1.4f}, {12 - y * .4f, y - .4f}}, 1.1f), kRockDark.withAlpha(.5f));
  pen.flat(pen.face({{-10, 8}, {-4, 15}, {0, 13}, {-5, 6}}, 1), Color(0xffe6c0, .45f));
}

/// Fire in an iron basket.
void watchFire(const Pen& pen) {
  pen.solid(pen.face({{-9, -2}, {-3, 4}, {-2, 20}, {2, 20}, {3, 4}, {9, -2}}, 1), 0x7c5a58, 0x3a2630);
  pen.drawing.glow(pen.ellipse(0, 30, 6, 8), Color(0xffa03c, .85f), 9 * pen.unit);
  pen.solid(pen.face({{-8, 24}, {-6, 33}, {-2, 31}, {0, 42}, {4, 32}, {7, 34}, {8, 24}}, 1.4f), 0xffe27a, 0xf0602c);
  pen.flat(pen.face({{-3, 24}, {0, 34}, {4, 24}}, 1), 0xfffbd0);
  // The basket has to come last: its rim at 27 hides the lower edge of the flames at 24.
  pen.solid(pen.face({{-11, 27}, {11, 27}, {7, 18}, {-7, 18}}, 1), 0x6a4c50, 0x2e1e28);
}

/// Posts with a chain along an edge.
void chain(const Pen& pen) {
  for (const float x : {-20.f, 20.f}) pen.solid(pen.block(x - 3, -2, 6, 18, 1.4f), kRockLight, kRockDark);
  for (int i = 0; i < 9; ++i) {
    // The chain sags in a parabola, from 12.4 at the outer links to 6 in the middle. Links are 5
    // wide but 4 apart, so neighbours overlap.
    const float x = -16 + 4 * static_cast<float>(i), y = 6 + .025f * x * x;
    pen.solid(pen.ellipse(x, y, 2.5f, 1.6f), 0xb0a0a4, 0x54444c);
  }
}

// --- Background

/// A flat mountain with steep walls of rock layers.
void mesa(Drawing& d, float x, float foot, float half, float top, Color light, Color dark) {
  const Shape rock = polygon({{x - half * 1.5f, foot},
                              {x - half * 1.08f, top * .55f + foot * .45f},
                              {x - half, top - 3},
                              {x - half * .82f, top},
                              {x + half * .86f, top},
                              {x + half * .98f, top - 5},
                              {x + half * 1.1f, top * .5f + foot * .5f},
                              {x + half * 1.6f, foot}},
                             3);
  d.fill(rock, light, dark);
  for (int i = 1; i < 6; ++i) {
    // Veins are placed by their share of the way down from top to foot. The steps of .13 put the
    // fifth at .65 or a little lower, so the bottom of the wall stays plain.
    const float y = top - (top - foot) * (.13f * static_cast<float>(i) + .04f * scatter(i, .37f));
    Color vein = i % 2 ? dark : mix(light, 0xfff0d0, .5f);
    vein.a = .35f;
    // The stripe reaches 2 * half to either side, more than the 1.6 * half of the widest foot, and
    // the intersection trims it to the outline of the rock.
    d.fill(rock & box({x - half * 2, y, half * 4, 2.4f + 2 * scatter(i)}), vein);
  }
}

struct Evening {
  // Filled by position in the Land table. sunHeight is a share of the picture's height, while
  // sunSize is the sun's radius in drawing units.
  Color high, middle, low, far, near, sun;
  float sunHeight, sunSize;
};

void paintEvening(Drawing& d, const Evening& evening) {
  const auto [width, height] = d.size();
  d.fill(box(d.area()), evening.high, evening.low);
  d.glow(box({-60, height * .4f, width + 120, 8}), evening.middle.withAlpha(.7f), height * .34f);
  const Point sun{width * .64f, height * evening.sunHeight};
  d.glow(disc(sun, evening.sunSize * .8f), evening.sun.withAlpha(.6f), 110);
  d.fill(disc(sun, evening.sunSize), mix(evening.sun, 0xffffff, .75f), mix(evening.sun, 0xffffff, .35f));
  for (int i = 0; i < 9; ++i) {  // long clouds, lit from below
    const Point at{width * scatter(i), height * (.56f + .4f * scatter(i, .37f))};
    const float size = 46 + 60 * scatter(i, .53f);
    Color top = mix(evening.high, evening.far, .35f), foot = mix(evening.sun, evening.middle, .4f);
    top.a = .55f, foot.a = .8f;
    // The ellipses are joined before they are filled. Filled one by one, their half-clear colours
    // would add up and show where they overlap.
    d.fill(ellipse(at, size, 4.6f) | ellipse(at + Point{size * .3f, 4}, size * .6f, 4) |
               ellipse(at - Point{size * .36f, 3}, size * .5f, 3),
           top, foot);
  }
  constexpr struct {
    float x, half, top, near;
  } kMesas[] = {{.1f, 44, .58f, 0},    {.4f, 26, .66f, 0},    {.47f, 12, .6f, 0},    {.88f, 54, .56f, 0},
                {.24f, 60, .42f, .5f}, {.72f, 40, .46f, .5f}, {.81f, 14, .52f, .5f}, {-.02f, 70, .34f, 1},
                {.54f, 66, .28f, 1},   {1.02f, 66, .36f, 1}};
  // The entries must stay sorted by near, 0 to 1, since they are painted in table order. near also
  // sets the colour: a far mesa takes .35 of the low sky at its foot, a near one .15.
  for (const auto& [x, half, top, near] : kMesas) {
    const Color colour = mix(evening.far, evening.near, near);
    mesa(d, width * x, 0, half, height * top, mix(colour, evening.sun, .2f),
         mix(colour, evening.low, .35f - .2f * near));
    // This picks the three nearest mesas, with half 70, 66 and 66; the one with exactly 60 gets no
    // mist. A wider mesa in a farther row would get it too.
    if (half > 60) d.glow(box({-60, height * .12f, width + 120, 4}), evening.middle.withAlpha(.16f), 40);
  }
  d.grain(.05f, 60, 12);
}

// One maple serves both 'T' and 'p', with the same sizes. The colours of the posts repeat those of
// every second layer in pillar, so change them together.
const Land sunset({.name = "sunset",
                   .soil = {0xf4b470, 0xd07c42, 0x8e4428, 0xfae0ae, 0xd0986a, 0xc2603e, 0x6a2a26},
                   .earth = paintStrata,
                   .sky = under(paintEvening, {0xf08a54, 0xffd890, 0xffe8bc, 0xe0a080, 0xb4603e, 0xffc860, .74f, 26}),
                   .lastSky = under(paintEvening,
                                    {0x3a2a62, 0xf07a4c, 0xf0905a, 0x94506a, 0x54283e, 0xff8a48, .44f, 40}),
                   .light = 0xffb48a,
                   .lastLight = 0xe6b0b0,
                   .things = {{'T', {{108, 112}, {52, 4}, maple}},
                              {'t', {{52, 106}, {26, 5}, pillar}},
                              {'h', {{96, 80}, {48, 5}, watch}},
                              {'p', {{108, 112}, {52, 4}, maple}},
                              {'b', {{46, 28}, {23, 3}, thistle}},
                              {'r', {{38, 24}, {19, 4}, boulder}},
                              {'l', {{40, 52}, {20, 4}, watchFire}},
                              {'f', {{52, 24}, {26, 4}, chain}}},
                   .far = "ttp",
                   .air = 0xf4b47c,
                   .post = {.light = 0xe8a078, .dark = 0xa85a44, .half = 7, .corner = 4}});

}  // namespace
}  // namespace art
