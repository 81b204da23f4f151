/*
 * Paints a shore of wrecks and bones: its objects, platforms, two backgrounds and the quicksand.
 * The objects draw with a Pen around a point on the ground, y upwards, and the constant near the
 * end ties them to letters with their sizes and origins. paintCoast serves both day and night, fed
 * by two Tide values. skull is shared by several objects, the buried bones and the quicksand. The
 * index passed to scatter varies the shapes, so renumbering a loop alters the picture.
 */
#include "tools/contentpack/art/hero_look.h"
#include "tools/contentpack/art/lands/land.h"

// A beach with wrecks and bones.

namespace art {
namespace {

constexpr Color kBone(0xfffbe8), kBoneDark(0xb09a70), kHull(0x9a7a5c), kHullDark(0x40302a), kSocket(0x3c2c28);

// y is the level of the jaw, not the middle: the shape spans y - .2 size to y + 1.92 size and is 2
// size wide. Size 5 at y 24 reaches from 23 to 33.6.
void skull(const Pen& pen, float x, float y, float size) {
  pen.solid(pen.ellipse(x, y + size, size, size * .92f) |
                pen.block(x - size * .56f, y - size * .2f, size * 1.12f, size, size * .2f),
            kBone, kBoneDark);
  for (const float side : {-.42f, .42f})
    pen.flat(pen.ellipse(x + side * size, y + size * .86f, size * .27f, size * .3f), kSocket);
  pen.flat(
      pen.face({{x - size * .12f, y + size * .36f}, {x, y + size * .62f}, {x + size * .12f, y + size * .36f}}, .1f),
      kSocket);
  for (const float at : {-.28f, 0.f, .28f})
    pen.flat(pen.block(x + at * size - size * .04f, y - size * .18f, size * .08f, size * .34f, 0),
             kSocket.withAlpha(.7f));
}

// --- Objects

/// Huge ribs.
void ribs(const Pen& pen) {
  // Goes from right to left, so that a tip, which leans 17 units to the right, lies over the
  // neighbouring rib 18 units further on. The rib with i = 2 is the tallest at 89.2, the one with
  // i = 4 the lowest at 75.2.
  for (int i = 4; i >= 0; --i) {
    const float x = -36 + 18 * static_cast<float>(i), top = 92 - 7 * std::abs(static_cast<float>(i) - 1.6f);
    pen.solid(pen.face({{x - 4, -3},
                        {x - 9, top * .4f},
                        {x - 5, top * .78f},
                        {x + 13, top},
                        {x + 17, top - 4},
                        {x + 3, top * .72f},
                        {x - 1, top * .4f},
                        {x + 4, -3}},
                       1.6f),
              kBone, kBoneDark);
  }
  // The backbone is drawn over the upper ends of the ribs. Its pieces sit 12.6 apart with a half
  // width of 6.6, so they overlap slightly, and they sink from 90 in the middle to 82.8 at both
  // ends.
  for (int i = 0; i < 7; ++i)
    pen.solid(pen.ellipse(-26 + 12.6f * static_cast<float>(i),
                          90 - 1.6f * std::abs(static_cast<float>(i) - 3) * std::abs(static_cast<float>(i) - 3) * .5f,
                          6.6f, 5),
              kBone, kBoneDark);
}

/// A wrecked ship with a torn sail.
void wreck(const Pen& pen) {
  pen.solid(pen.stroke({{6, 10}, {13, 122}}, 4.6f) | pen.stroke({{-17, 96}, {38, 100}}, 3), kHull, kHullDark);
  pen.solid(
      pen.face({{-15, 95}, {36, 99}, {33, 74}, {26, 80}, {23, 56}, {14, 66}, {6, 44}, {0, 64}, {-9, 58}, {-11, 78}},
               1.2f),
      0xd8ccb0, 0x84765e);
  pen.flat(pen.ellipse(11, 80, 6, 7), kHullDark.withAlpha(.55f));
  pen.flat(pen.stroke({{3, 69}, {19, 74}}, 2) | pen.stroke({{3, 74}, {19, 69}}, 2), kHullDark.withAlpha(.55f));
  pen.solid(pen.face({{-48, -4}, {-53, 32}, {-43, 27}, {-20, 18}, {22, 17}, {43, 27}, {55, 40}, {45, -4}}, 2), kHull,
            kHullDark);
  for (const float y : {4.f, 11.f})
    pen.flat(pen.stroke({{-46, y + 4}, {-18, y}, {22, y}, {45, y + 6}}, 1), kHullDark.withAlpha(.7f));
  pen.flat(pen.face({{-28, 3}, {-24, 13}, {-12, 11}, {-8, 2}, {-17, -1}}, 1), 0x1c1418);
  skull(pen, 48, 24, 5);
}

void weeds(const Pen& pen) {
  for (int i = 0; i < 9; ++i) {
    const float x = -17 + 4.2f * static_cast<float>(i), top = 10 + 9 * scatter(i, .37f);
    pen.flat(pen.stroke({{x, -2}, {x + 2, top * .5f}, {x - 1, top}}, 1.5f), i % 2 ? 0x7c8a5a : Color(0xb0a868));
  }
  pen.solid(pen.stroke({{-12, 1}, {5, 4}}, 3) | pen.ellipse(-13, 3, 2.6f, 2.2f) | pen.ellipse(-13, -.4f, 2.6f, 2.2f) |
                pen.ellipse(6, 6, 2.6f, 2.2f) | pen.ellipse(7, 2.6f, 2.6f, 2.2f),
            kBone, kBoneDark);
}

void skulls(const Pen& pen) { skull(pen, -9, 0, 6.4f), skull(pen, 7, -1, 7.4f), skull(pen, -1, 9, 5.4f); }

void candles(const Pen& pen) {
  pen.solid(pen.stroke({{0, -3}, {-1, 24}}, 3), kHull, kHullDark);
  pen.drawing.glow(pen.ellipse(-1, 32, 7, 7), Color(0x7affd0, .7f), 7 * pen.unit);
  skull(pen, -1, 24, 8);
  // These fill the sockets that skull has just drawn: its eyes lie at 24 + .86 * 8 = 30.88 and the
  // same .42 * 8 to the sides, so moving the skull means moving these numbers as well.
  for (const float side : {-.42f, .42f}) pen.flat(pen.ellipse(-1 + side * 8, 31, 2, 2.2f), 0xb8fff0);
  pen.flat(pen.face({{-3.4f, 40}, {-2.6f, 45}, {-.6f, 51}, {2, 44}, {1.4f, 40}}, 1), 0x9cffe0);
}

void driftwood(const Pen& pen) {
  for (const float x : {-20.f, -5.f, 11.f, 23.f}) {
    // Adding 40 keeps the index positive, as x starts at -20; the four stakes use 20, 35, 51 and
    // 63.
    const float top = 14 + 8 * scatter(static_cast<int>(x) + 40);
    pen.solid(pen.face({{x - 2.6f, -2}, {x - 3, top}, {x, top + 4}, {x + 2.4f, top - 2}, {x + 2.6f, -2}}, .6f),
              0xc0aa8c, 0x6a5646);
  }
  pen.solid(pen.stroke({{-27, 9}, {-4, 6}, {12, 10}, {27, 5}}, 2), 0xd8c49c, 0x8a7456);
}

/// A platform of planks on ribs.
Scenery deck(float width) {
  // The size leaves 8 units on each side of width and 24 below the origin. width is captured by
  // value, since the function runs after deck has returned.
  return {{width + 16, 40}, {8, 24}, [=](const Pen& pen) {
            const int ribs = std::max(2, static_cast<int>(width / 34));
            for (int i = 0; i < ribs; ++i) {
              const float x = width * (static_cast<float>(i) + .5f) / static_cast<float>(ribs);
              pen.solid(pen.face({{x - 5, -2}, {x - 4, -12}, {x + 4, -21}, {x + 7, -20}, {x + 1, -11}, {x + 5, -2}}, 1),
                        kBone, kBoneDark);
            }
            pen.solid(pen.face({{-4, -3}, {0, -11}, {width + 1, -11}, {width + 5, -4}, {width + 1, 0}, {-2, 0}}, 1),
                      mix(kHull, kHullDark, .3f), kHullDark);
            const int planks = std::max(3, static_cast<int>(width / 22));
            for (int i = 0; i < planks; ++i) {
              const float from = width * static_cast<float>(i) / static_cast<float>(planks),
                          long_ = width / static_cast<float>(planks);
              // The first and last planks stick out by 4, and all but the last end .8 early to
              // leave a gap: with width 100 there are four, the first from -4 to 24.2 and the last
              // from 75 to 104. scatter lowers the bottom and adds the same to the height, so the
              // top stays level at 5.
              pen.solid(pen.block(from - (i ? 0.f : 4.f), -4 - scatter(i),
                                  long_ + (i == planks - 1 ? 4.f : -.8f) + (i ? 0.f : 4.f), 9 + scatter(i), 1),
                        mix(0xd8bc94, 0xb89470, scatter(i, .37f)), 0x7c5c44);
              pen.flat(pen.ellipse(from + 3, 1, .9f, .9f) | pen.ellipse(from + long_ - 4, 1, .9f, .9f), kHullDark);
            }
          }};
}

// --- Background

struct Tide {
  // high and low shade the sky, sea and seaLow the water, and far colours the wreck and the ribs
  // in the distance. The lists in the land's constant fill the fields by position, so their order
  // must not change.
  Color high, low, light, sea, seaLow, far, sand;
  float lightHeight;
  bool isNight;
};

void paintCoast(Drawing& d, const Tide& tide) {
  const float width = d.size().width, height = d.size().height;
  const float horizon = height * .46f;
  d.fill(box(d.area()), tide.high, tide.low);
  const Point light{width * .34f, height * tide.lightHeight};
  d.glow(disc(light, 18), tide.light.withAlpha(.6f), 120);
  d.fill(disc(light, 25), mix(tide.light, 0xffffff, .6f), tide.light);
  for (int i = 0; i < 10; ++i) {  // long clouds
    const Point at{width * scatter(i), horizon + height * (.08f + .42f * scatter(i, .37f))};
    d.fill(ellipse(at, 50 + 70 * scatter(i, .53f), 4 + 5 * scatter(i, .71f)),
           mix(tide.low, tide.light, .4f).withAlpha(.4f), tide.low.withAlpha(.25f));
  }
  d.fill(box({-10, -10, width + 20, horizon + 10}), tide.sea, tide.seaLow);
  for (int i = 0; i < 70; ++i) {
    // near goes from 0 at the horizon to 1 towards the shore and makes the glints larger, from 5
    // by .7 to 25 by 1.7. One in three lies below the light, in a path that widens from 30 to 120,
    // and is stronger: .6 instead of .25.
    const float near = scatter(i, .37f), y = horizon - 4 - (horizon - height * .18f) * near;
    const float x = i % 3 ? width * scatter(i) : light.x + (scatter(i, .71f) - .5f) * (30 + 90 * near);
    d.fill(ellipse({x, y}, 5 + 20 * near, .7f + near),
           mix(tide.light, 0xffffff, .4f).withAlpha(.25f + .35f * (i % 3 ? 0.f : 1.f)));
  }
  const Pen ship{d, {width * .8f, horizon - 18}, .8f, box(d.area())};
  const Shape hull = ship.face({{-60, -10}, {-72, 32}, {-40, 18}, {30, 16}, {64, 36}, {50, -12}}, 2) |
                     ship.stroke({{-20, 10}, {-34, 112}}, 4) | ship.stroke({{22, 10}, {14, 92}}, 4) |
                     ship.stroke({{-58, 82}, {-6, 94}}, 3) | ship.stroke({{-4, 66}, {38, 74}}, 3) |
                     ship.face({{-54, 82}, {-10, 92}, {-12, 58}, {-24, 66}, {-32, 44}, {-44, 60}}, 1);
  d.fill(hull, tide.far, mix(tide.far, tide.sea, .4f));
  const Pen giant{d, {width * .14f, height * .27f}, 1.5f, box(d.area())};  // a rib cage in the water
  for (int i = 0; i < 6; ++i) {
    const float x = 19 * static_cast<float>(i) - 30, top = 100 - 6 * std::abs(static_cast<float>(i) - 2);
    d.fill(giant.face({{x - 3, -20},
                       {x - 9, top * .45f},
                       {x - 3, top * .8f},
                       {x + 14, top},
                       {x + 16, top - 3},
                       {x + 3, top * .74f},
                       {x - 3, top * .45f},
                       {x + 3, -20}},
                      1.6f),
           mix(tide.far, tide.light, .35f), mix(tide.far, tide.sea, .5f));
  }
  // Two waves of unlike length move the edge by at most 14 around .22 of the height. Sand, foam
  // and shells all take their place from this function, so they follow a change together.
  const auto shore = [&](float x) { return height * .22f + 9 * std::sin(x * .013f) + 5 * std::sin(x * .031f + 1); };
  std::vector<Point> edge{{-20, -20}}, foam;
  for (float x = -20; x <= width + 20; x += 16) edge.push_back({x, shore(x)}), foam.push_back({x, shore(x) + 1});
  edge.push_back({width + 20, -20});
  // Drawn before the sand, which then covers its lower part; about 4.5 units of foam remain above
  // the edge.
  d.fill(line(foam, 7), mix(tide.sea, 0xffffff, .7f).withAlpha(.8f));
  d.fill(polygon(edge), mix(tide.sand, 0xffffff, .15f), tide.sand);
  for (int i = 0; i < 22; ++i) {
    const float x = width * scatter(i), y = shore(x) - 12 - 50 * scatter(i, .37f);
    d.fill(ellipse({x, y}, 3.4f, 2.6f) | line({{x + 3, y}, {x + 14, y + 3 * (scatter(i, .71f) - .5f)}}, 1.4f),
           mix(tide.sand, 0xffffff, .5f), mix(tide.sand, tide.far, .3f));
  }
  for (int i = 0; tide.isNight && i < 16; ++i) {  // lights at night
    const Point at{width * scatter(i), height * (.2f + .4f * scatter(i, .37f))};
    d.glow(disc(at, 1.6f), Color(0x6affd0, .8f), 9);
    d.fill(disc(at, 1.8f), 0xd8fff2);
  }
  d.grain(.04f, 80, 8);
}

void buriedBone(const Pen& pen, int which) {
  if (which % 3 == 0) return skull(pen, 0, 0, 5 + 2 * scatter(which));
  const float lean = 10 * (scatter(which) - .5f), half = 8 + 5 * scatter(which, .37f);
  pen.solid(pen.stroke({{-half, -lean}, {half, lean}}, 3) | pen.ellipse(-half, -lean - 1.6f, 2.6f, 2.2f) |
                pen.ellipse(-half, -lean + 1.6f, 2.6f, 2.2f) | pen.ellipse(half, lean - 1.6f, 2.6f, 2.2f) |
                pen.ellipse(half, lean + 1.6f, 2.6f, 2.2f),
            kBone, kBoneDark);
}

// The first sky is the day's and the last one the night's. Each object has its size, its origin
// and its function, and the drawing has to fit: the candle's flame ends at 51, and with the 5
// below the origin that makes 56 of 60.
const Land bones(
    {.name = "bones",
     .soil = {0xfaeecb, 0xdccb9e, 0x9c865e, 0xfcf2da, 0xd8c6a4, 0xccb68e, 0x7a6446},
     .earth = holding(buriedBone),
     .sky = under(paintCoast, {0x8aa8ac, 0xf6ecd2, 0xfff0c0, 0x88b0aa, 0x5c8c8c, 0x5c6c6c, 0xc8b68e, .8f, false}),
     .lastSky = under(paintCoast, {0x1c2040, 0x7c7c9a, 0xe0e6ff, 0x3c4c70, 0x242c4c, 0x1e2238, 0x5c5668, .82f, true}),
     .light = 0xe2d4ac,
     .lastLight = 0xb4b0d0,
     .flame = 0xa8f0dc,
     .things = {{'T', {{112, 104}, {52, 5}, ribs}},
                {'h', {{120, 130}, {58, 6}, wreck}},
                {'b', {{46, 26}, {23, 4}, weeds}},
                {'r', {{40, 28}, {20, 5}, skulls}},
                {'l', {{36, 60}, {18, 5}, candles}},
                {'f', {{62, 32}, {31, 5}, driftwood}}},
     .far = "tp",
     .terrace = deck,
     .post = {.light = 0xc0a080, .dark = 0x6a5040, .half = 4, .part = 48, .ring = 0xf0e0b4}});

}  // namespace

/// Quicksand, which throws up grains while a fighter is in it.
void paintQuicksand(Drawing& d, const PictureEntry& wanted) {
  const auto [width, height] = d.size();
  const bool active = wanted.has("_active");
  const Pen pen{d, {width / 2, height * .42f}, 1, box(d.area())};
  const float half = width / 2 - 3, turn = static_cast<float>(wanted.number() % 4) / 4;
  pen.solid(pen.ellipse(0, 0, half, 8), 0xffeec2, 0xb4945c);
  for (int i = 0; i < 4; ++i) {  // rings that move towards the centre
    // turn grows by a quarter per picture, so the rings shrink: the outermost goes from .95 to
    // .77, and when turn is 0 again the next ring stands at .71 and carries the movement on. The
    // smallest part, .25 / 4.2, stays above zero.
    const float part = (static_cast<float>(4 - i) - turn) / 4.2f;
    pen.flat(pen.ellipse(0, -.3f, (half - 5) * part, 6.2f * part),
             mix(0xd8b87c, 0x6e4e30, 1 - part + (i % 2 ? .14f : 0)));
  }
  pen.flat(pen.ellipse(0, -.3f, 5, 1), 0x3c2818);
  skull(pen, half * .42f, -3 + 1.4f * turn, 4.4f);
  // The picture's number changes only the sideways places, so the grains jump from picture to
  // picture while their heights stay the same.
  for (int i = 0; active && i < 12; ++i)
    pen.flat(pen.ellipse((scatter(i + wanted.number()) - .5f) * half, 4 + 9 * scatter(i, .37f), 1.6f, 1.3f), 0xf6dca4);
}

}  // namespace art
