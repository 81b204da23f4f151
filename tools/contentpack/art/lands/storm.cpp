/*
 * Draws the storm land: its objects, its two skies and the table that binds them. Object painters
 * work through a Pen, with the object's foot near the origin and y pointing up. They paint from
 * back to front, because a later shape covers an earlier one. paintStorm fills the whole Drawing
 * instead and takes its colours and its number of bolts from a Weather. The Land object at the end
 * pairs each painter with its picture sizes, and paintStorm with one Weather per sky.
 */
#include "tools/contentpack/art/brushes/symbols.h"
#include "tools/contentpack/art/hero_look.h"
#include "tools/contentpack/art/lands/land.h"

// A cliff with thunderstorms and iron towers.

namespace art {
namespace {

constexpr Color kIron(0x9aa4bc), kIronDark(0x333a52), kBronze(0xd8b070), kBronzeDark(0x6a4a30), kSlate(0xb4bcd0),
    kSlateDark(0x4c546e), kSpark(0xfff2a0);

void spark(const Pen& pen, float x, float y, float size) {
  // The glow goes straight to the drawing, past the pen, so its spread has to be multiplied by
  // pen.unit here. Otherwise the halo would keep its width when the picture is scaled.
  pen.drawing.glow(pen.ellipse(x, y, size, size), Color(0xb0a4ff, .8f), 3 * size * pen.unit);
  pen.flat(pen.face({{x - size * .4f, y + size * 2},
                     {x + size * .9f, y + size * .4f},
                     {x + size * .1f, y + size * .2f},
                     {x + size * .5f, y - size * 2},
                     {x - size * .9f, y - size * .2f},
                     {x - size * .1f, y}},
                    .2f),
           kSpark);
}

// --- Objects

/// A pine bent by the wind.
void bentPine(const Pen& pen) {
  pen.solid(
      pen.face({{-20, -3}, {-13, 14}, {-9, 36}, {4, 58}, {24, 74}, {27, 70}, {11, 54}, {0, 34}, {-3, 12}, {1, -3}},
               1.8f) |
          pen.stroke({{-5, 40}, {10, 42}, {22, 40}}, 4),
      0x8c7c84, 0x3a3040);
  // Listed from the lowest crown to the highest, so a higher one lies in front where two meet.
  // Each reaches width to the left of x but 1.2 * width to the right, away from the wind.
  constexpr struct { float x, y, width; } kLayers[] = {{26, 42, 21}, {20, 62, 24}, {38, 78, 22}, {14, 80, 16}};
  for (const auto& [x, y, width] : kLayers) {
    const Shape crown = pen.face({{x - width, y - 2},
                                  {x - width * .8f, y + 6},
                                  {x - width * .2f, y + 11},
                                  {x + width * .5f, y + 8},
                                  {x + width * 1.2f, y + 1},
                                  {x + width * .4f, y - 4}},
                                 2.6f);
    pen.solid(crown, 0x8cb8ac, 0x2f5560);
    for (int i = 0; i < 6; ++i) {
      const float at = x + width * (-.7f + .28f * static_cast<float>(i));
      pen.flat(pen.stroke({{at, y + 1}, {at + 7, y + 4}}, 1), Color(0xd2f0e4, .4f));
    }
  }
}

/// Three storeys of iron and bronze with a lightning rod.
void tower(const Pen& pen) {
  pen.solid(pen.block(-27, -4, 54, 9, 1), kSlate, kSlateDark);
  // Both values carry over between storeys: y is the floor of the next one, half is half the width
  // of its wall. The floors come out at 5, 35 and 62, and the loop leaves y at 86, where the
  // lightning rod starts.
  float y = 5, half = 20;
  for (int storey = 0; storey < 3; ++storey) {
    const float high = 22 - 3 * static_cast<float>(storey);
    pen.solid(pen.block(-half, y, 2 * half, high, .8f), kIron, kIronDark);
    for (const float x : {-.62f, 0.f, .62f})
      pen.flat(pen.block(x * half - 2.6f, y + 4, 5.2f, high - 9, 2), storey == 1 ? kSpark : Color(0x1c2036));
    // Just the right half of the roof. It begins at -2, beyond the axis, so that it overlaps its
    // mirror image and the two join without a seam.
    const Shape eaves = pen.face({{-2, y + high - 2},
                                  {half + 5, y + high - 2},
                                  {half + 12, y + high + 4},
                                  {half + 4, y + high + 4},
                                  {half * .5f, y + high + 9},
                                  {-2, y + high + 9}},
                                 .8f);
    pen.solid(eaves | flipped(eaves, pen.at(0, 0), true, false), kBronze, kBronzeDark);
    // The eaves reach 9 above the wall but the next floor starts at 8, so the storey drawn next
    // covers one unit of roof and leaves no gap.
    y += high + 8, half -= 4.4f;
  }
  pen.solid(pen.block(-1.6f, y, 3.2f, 34, 1), kIron, kIronDark);
  for (const float up : {7.f, 14.f, 21.f}) pen.gold(pen.ellipse(0, y + up, 5 - up * .12f, 1.7f));
  spark(pen, 0, y + 36, 3.6f);
}

/// Grass bent by the wind.
void flatGrass(const Pen& pen) {
  for (int i = 0; i < 13; ++i) {
    const float x = -18 + 2.6f * static_cast<float>(i), top = 9 + 8 * scatter(i, .37f);
    pen.flat(pen.face({{x - 1.6f, -2}, {x + 4, top * .7f}, {x + 13, top}, {x + 6, top * .5f}, {x + 1.6f, -2}}, .4f),
             i % 3 ? mix(0x5c7c88, 0xb4d0cc, scatter(i)) : Color(0x44606e));
  }
}

void slate(const Pen& pen) {
  pen.solid(pen.face({{-16, -3}, {-15, 5}, {-3, 9}, {13, 4}, {16, -3}}, .8f), kSlate, kSlateDark);
  pen.solid(pen.face({{-11, 5}, {-6, 13}, {5, 17}, {12, 11}, {9, 4}}, .8f), mix(kSlate, 0xffffff, .3f), kSlateDark);
  pen.flat(pen.stroke({{-5, 7}, {1, 12}, {8, 8}}, 1), kSlateDark.withAlpha(.6f));
}

/// A lamp with lightning inside a glass ball.
void ballLamp(const Pen& pen) {
  pen.solid(pen.block(-8, -2, 16, 5, 1), kSlate, kSlateDark);
  pen.solid(pen.face({{-3, 3}, {-1.6f, 19}, {1.6f, 19}, {3, 3}}, .5f), kBronze, kBronzeDark);
  pen.solid(pen.face({{-7, 18}, {7, 18}, {4, 22}, {-4, 22}}, .8f), kBronze, kBronzeDark);
  // The halo comes before the ball: the glass, with radius 8, then covers the glowing core of
  // radius 7 and leaves light around the rim. The spark spans 23.4 to 34.6, inside the ball.
  pen.drawing.glow(pen.ellipse(0, 29, 7, 7), Color(0xc0b0ff, .8f), 7 * pen.unit);
  pen.solid(pen.ellipse(0, 29, 8, 8), 0xf0ecff, 0x8a7ae0);
  spark(pen, 0, 29, 2.8f);
}

void chains(const Pen& pen) {
  for (const float x : {-21.f, 0.f, 21.f}) {
    pen.solid(pen.block(x - 2.4f, -2, 4.8f, 17, 1), kIron, kIronDark);
    pen.solid(pen.ellipse(x, 16, 3.4f, 3), kBronze, kBronzeDark);
  }
  for (const float start : {-21.f, 0.f})
    for (int i = 1; i < 7; ++i) {
      // part * (1 - part) is zero at the posts and largest midway, so the links sag: y is about
      // 9.6 at the first and 7.1 at the third. Steps 0 and 7 are left out because they would sit
      // on the posts.
      const float part = static_cast<float>(i) / 7, x = start + 21 * part, y = 12 - 20 * part * (1 - part);
      pen.solid(pen.ellipse(x, y, i % 2 ? 2 : 1.4f, i % 2 ? 1.2f : 1.6f), kIron, kIronDark);
    }
}

// --- Background

struct Weather {
  // The Land table below fills these fields by position, so a new order here needs the same change
  // there.
  Color high, low, cloudTop, cloudFoot, rock;
  int bolts;
};

/// Distant lightning. dangers.cpp draws the one that hits fighters.
void bolt(Drawing& d, Point from, float length, int seed) {
  std::vector<Point> path{from};
  constexpr int kSteps = 9;
  for (int i = 1; i <= kSteps; ++i) {
    const float part = static_cast<float>(i) / kSteps;
    // Each point is measured from the start of the bolt, not from the previous point, so the
    // sideways jitter does not add up. The last term makes the whole path drift 18 to the right.
    path.push_back(from + Point{22 * (scatter(i + seed, .37f) - .5f) + 18 * part, -length * part});
  }
  // Point 4 lies 4/9 of the way down, so kSteps must not drop below 4. The branch falls another
  // .33 of the length and ends at about .77, above the end of the main path.
  const Point fork = path[4];
  const std::vector<Point> side{fork, fork + Point{-12, -length * .1f}, fork + Point{-9, -length * .18f},
                                fork + Point{-24, -length * .33f}};
  d.glow(line(path, 1), Color(0xc4b8ff, .5f), 16);
  d.fill(line(side, .8f), Color(0xf0eaff, .6f));
  d.fill(line(path, 1.4f), Color(0xf6f0ff, .8f));
}

void paintStorm(Drawing& d, const Weather& weather) {
  const auto [width, height] = d.size();
  d.fill(box(d.area()), weather.high, weather.low);
  d.glow(line({{width * .25f, height * .44f}, {width * .6f, height * .44f}}, 20),
         mix(weather.low, 0xffffff, .6f).withAlpha(.6f), 90);
  // The first bolt runs from .84 to .44 of the height, a second one from .79 to .39. The clouds
  // are painted later and reach down to .74, so they hide where the bolts begin.
  for (int i = 0; i < weather.bolts; ++i)
    bolt(d, {width * (.3f + .36f * static_cast<float>(i)), height * (.84f - .05f * static_cast<float>(i))},
         height * .4f, 4 * i);
  constexpr struct { float x, top, width; } kCliffs[] = {{.16f, .5f, 60}, {.88f, .62f, 84}, {.52f, .3f, 46}};
  for (const auto& [x, top, wide] : kCliffs) {  // steep rocks in the mist
    const Point head{width * x, height * top};
    d.fill(polygon({head + Point{-wide * .5f, 0}, head + Point{-wide * .2f, 9}, head + Point{wide * .34f, 5},
                    head + Point{wide * .52f, -8}, head + Point{wide * .4f, -60}, head + Point{wide * .62f, -220},
                    head + Point{-wide * .7f, -220}, head + Point{-wide * .44f, -70}},
                   2),
           weather.rock, mix(weather.rock, weather.low, .75f));
    // The mast ends at head.y + 30 and the roof drawn over it at + 23, so its top 7 units stand
    // out as a rod.
    d.fill(box({head.x - 1, head.y + 4, 2, 26}), weather.rock);
    d.fill(box({head.x - 7, head.y + 4, 14, 12}, 1) |
               polygon({head + Point{-12, 15}, head + Point{12, 15}, head + Point{0, 23}}),
           mix(weather.rock, kShadow, .25f));
  }
  for (int row = 0; row < 3; ++row) {  // low clouds; the higher rows are darker
    const float high = static_cast<float>(row) / 2, foot = height * (.74f + .1f * static_cast<float>(row));
    const Color colour = mix(weather.cloudTop, weather.cloudFoot, .3f + .7f * high);
    d.fill(box({-10, foot, width + 20, height}), colour);
    for (int i = 0; i < 9; ++i) {
      const Point at{width * (static_cast<float>(i) + .6f * scatter(i + 9 * row)) / 8, foot + 3};
      const float size = 100 + 50 * scatter(i + 5 * row, .37f);
      d.fill(flipped(cloud(at, size), at, false, true), colour, mix(colour, weather.low, .4f));
    }
  }
  for (int i = 0; i < 9; ++i) {  // a sea of mist below
    const Point foot{width * (static_cast<float>(i) + .5f * scatter(i)) / 8, height * (-.02f + .1f * scatter(i, .53f))};
    d.fill(cloud(foot, 110 + 60 * scatter(i, .37f)), mix(weather.low, 0xffffff, .35f).withAlpha(.8f),
           weather.low.withAlpha(.5f));
  }
  for (int i = 0; i < 90; ++i) {  // rain
    // Position and strength use different second arguments to scatter. With the same values for x
    // and y, the drops would all lie on one diagonal of the picture.
    const Point at{width * scatter(i), height * scatter(i, .37f)};
    d.fill(line({at, at + Point{-5, -17}}, .7f), Color(0xffffff, .1f + .16f * scatter(i, .71f)));
  }
  d.grain(.05f, 70, 18);
}

// Both skies share paintStorm and differ in the Weather alone: the last one is more violet and has
// two bolts instead of one. Designated initialisers must keep the order in which Land declares its
// fields.
const Land storm(
    {.name = "storm",
     .soil = {0xc2ccd8, 0x7c8aa0, 0x444c66, 0xc8ccd8, 0x8c92a8, 0x646c8a, 0x262a42},
     .earth = paintStrata,
     .sky = under(paintStorm, {0x3a4462, 0xb8c4d8, 0x8a94b0, 0x2c344e, 0x5c6682, 1}),
     .lastSky = under(paintStorm, {0x1a1638, 0x8a78c4, 0x6a5ca0, 0x1c1838, 0x3c3468, 2}),
     .light = 0xa2a8c8,
     .lastLight = 0xb4aee6,
     .flame = 0xd8ccff,
     .things = {{'T', {{112, 104}, {40, 5}, bentPine}},
                {'h', {{84, 142}, {42, 6}, tower}},
                {'b', {{52, 26}, {24, 5}, flatGrass}},
                {'r', {{38, 26}, {19, 5}, slate}},
                {'l', {{40, 56}, {20, 5}, ballLamp}},
                {'f', {{56, 26}, {28, 5}, chains}}},
     .far = "tp",
     .air = 0xa4b0c6,
     .post = {.light = kSlate, .dark = kSlateDark, .half = 6, .part = 32, .ring = kIron, .ringDark = kIronDark}});

}  // namespace
}  // namespace art
