/*
 * Draws the sword land and the blade traps that go with it. sword is the shared building block:
 * the great sword, the mound, the lamp, the fence and the wall of blades all call it with their
 * own size and lean. The sky uses the much simpler farSword, since its swords are many and
 * distant. The Land object takes the painters, ledge for its platforms and one Hour for each sky.
 * The trap painters stand outside the unnamed namespace, so other files can call them, and set up
 * their own Pen.
 */
#include "tools/contentpack/art/hero_look.h"
#include "tools/contentpack/art/lands/land.h"

// A plain with thousands of swords in the ground, some as large as towers.

namespace art {
namespace {

constexpr Color kSteel(0xdfe6ea), kSteelDark(0x66727e), kRust(0xb07a56), kRustDark(0x54342a), kGrip(0x8a3a34),
    kGripDark(0x40181c);

/// A sword with its point in the ground; `y` is the height of its guard.
void sword(const Pen& pen, float x, float y, float size, float lean, bool rusty) {
  const Color light = rusty ? kRust : kSteel, dark = rusty ? kRustDark : kSteelDark;
  // side is multiplied by size, but up is a plain height, so size changes the width and the hilt
  // while y alone sets the length of the blade. The lean shifts points sideways without lowering
  // them. For greatSword, with y 72, size 2 and lean -.06, the guard's middle lies at x -4.32 and
  // the pommel at height 72 + 34 = 106.
  const auto at = [&](float side, float up) { return Point{x + side * size + lean * up, up}; };
  // The blade ends bluntly at -3, as if the point were in the ground. Callers such as greatSword
  // paint earth over that end afterwards.
  pen.solid(pen.face({at(-3.4f, -3), at(-4, y), at(4, y), at(3.4f, -3)}, .5f), light, dark);
  pen.flat(pen.face({at(-.8f, 0), at(-.8f, y - 2), at(.8f, y - 2), at(.8f, 0)}, .2f), dark.withAlpha(.55f));
  pen.flat(pen.face({at(-3, 2), at(-3.2f, y - 1), at(-2, y - 1), at(-2, 2)}, .2f), Color(0xffffff, .45f));
  pen.solid(pen.stroke({at(0, y + 1), at(0, y + 15 * size)}, 4 * size), kGrip, kGripDark);
  for (const float up : {5.f, 9.f, 13.f})
    pen.flat(pen.stroke({at(-1.6f, y + up * size), at(1.6f, y + (up + 1.4f) * size)}, .8f * size), kGold);
  // Drawn after the blade and the grip, because the guard covers the place where they meet.
  pen.gold(pen.stroke({at(-10, y + 2.6f * size), at(0, y), at(10, y + 2.6f * size)}, 4.2f * size));
  const Point pommel = at(0, y + 17 * size);
  pen.gold(pen.ellipse(pommel.x, pommel.y, 3.2f * size, 3.2f * size));
}

void ribbon(const Pen& pen, float x, float y, Color colour) {
  pen.solid(pen.face({{x, y},
                      {x + 12, y + 3},
                      {x + 24, y - 3},
                      {x + 35, y},
                      {x + 31, y - 5},
                      {x + 22, y - 9},
                      {x + 11, y - 3},
                      {x, y - 4}},
                     1),
            colour, darker(darker(colour)));
}

// --- Objects

void greatSword(const Pen& pen) {
  sword(pen, 0, 72, 2, -.06f, false);
  // At height 84 the leaning sword's axis is at x -5.04, so a ribbon that starts at -4 is tied to
  // the grip, which runs from 73 to 102.
  ribbon(pen, -4, 84, 0xd8503c);
  pen.solid(pen.ellipse(0, -1, 17, 5), 0xa8a47c, 0x55523a);
}

/// A heap of swords with a torn banner.
void swordMound(const Pen& pen) {
  pen.solid(pen.stroke({{2, 0}, {4, 92}}, 3), kWoodLight, kWoodDark);
  pen.solid(pen.face({{5, 91}, {32, 87}, {28, 76}, {36, 66}, {24, 62}, {27, 52}, {5, 55}}, 1), 0xa8463c, 0x541c20);
  pen.flat(pen.ellipse(17, 73, 6, 7) - pen.ellipse(17, 73, 4, 5), Color(0xf0dcae, .7f));
  constexpr struct {
    float x, y, size, lean;
    bool rusty;
  } kSwords[] = {
      {-26, 30, 1, -.3f, true}, {-14, 44, 1.2f, -.14f, false}, {14, 38, 1.1f, .12f, true}, {27, 28, .9f, .3f, false}};
  for (const auto& [x, y, size, lean, rusty] : kSwords) sword(pen, x, y, size, lean, rusty);
  // The order matters here: the mound hides the feet of the four swords above, and the fifth sword
  // comes after it so that it stands in front.
  pen.solid(pen.face({{-40, -4}, {-30, 7}, {-12, 15}, {8, 16}, {28, 8}, {40, -4}}, 3), 0xb4ac84, 0x5c563c);
  sword(pen, 2, 25, .9f, .05f, false);
}

void shards(const Pen& pen) {
  for (int i = 0; i < 11; ++i) {
    const float x = -19 + 3.8f * static_cast<float>(i), top = 8 + 9 * scatter(i, .37f), lean = 8 * (scatter(i) - .5f);
    const bool steel = i % 4 == 1;
    pen.flat(pen.face({{x - 1.7f, -2}, {x + lean, top}, {x + 1.7f, -2}}, .2f),
             steel ? kSteel : mix(0x5e5c38, 0xc0bc84, scatter(i, .71f)));
  }
}

void whetstone(const Pen& pen) {
  pen.solid(pen.face({{-17, -3}, {-15, 7}, {-6, 12}, {10, 11}, {16, 5}, {17, -3}}, 1.2f), 0xc0c4c4, 0x646a70);
  pen.flat(pen.face({{-12, 7}, {-5, 10}, {9, 9}, {12, 6}}, .8f), Color(0xffffff, .4f));
  for (const float x : {-7.f, -1.f, 5.f}) pen.flat(pen.stroke({{x, 7}, {x + 4, 9.4f}}, .8f), Color(0x3a4048, .6f));
}

void hiltLamp(const Pen& pen) {
  sword(pen, -3, 34, 1, 0, false);
  // The hook starts at the right tip of the guard, near (7, 36.6), and ends at (8, 31), the top of
  // the lantern. Moving the sword means moving all of these.
  pen.solid(pen.stroke({{6, 37}, {8, 31}}, .9f), kGold, kGoldDark);
  pen.drawing.glow(pen.ellipse(8, 24, 5, 5), Color(0xffc25a, .8f), 6 * pen.unit);
  pen.solid(pen.ellipse(8, 24, 6, 7), 0xffe08a, 0xd8742c);
  pen.gold(pen.block(4.6f, 29.6f, 6.8f, 2, .6f) | pen.block(4.6f, 16, 6.8f, 2, .6f));
}

void swordFence(const Pen& pen) {
  for (const float x : {-21.f, -7.f, 7.f, 21.f})
    sword(pen, x, 13 + 4 * scatter(static_cast<int>(x) + 30), .7f, .012f * x * .3f, x > 0);
  pen.solid(pen.stroke({{-25, 7}, {-8, 5}, {8, 8}, {25, 5}}, 1.6f), kWoodLight, kWoodDark);
}

/// A platform: a short one is the guard of an upright sword, a long one a horizontal blade.
Scenery ledge(float width) {
  constexpr float kHilt = 100, kAbove = 46, kBelow = 14;
  // A width of exactly 100 still gives the upright sword. Both lambdas capture by value because
  // they are called after ledge has returned, when its parameter is gone.
  if (width <= kHilt)
    return {
        {width + 16, kAbove + kBelow}, {8, kBelow}, [=](const Pen& pen) {
          const float x = width / 2;
          pen.solid(pen.block(x - 5, 2, 10, 30, 2), kGrip, kGripDark);
          for (const float up : {9.f, 16.f, 23.f})
            pen.flat(pen.stroke({{x - 4.4f, up}, {x + 4.4f, up + 3}}, 1.6f), kGold);
          pen.gold(pen.ellipse(x, 35, 7, 6));
          // The guard sticks out 5 beyond the platform on both sides, within the margin of 8 that
          // the size and the offset above leave for it.
          pen.gold(pen.face({{-5, 5}, {width + 5, 5}, {width + 2, -6}, {x + 16, -10}, {x - 16, -10}, {-2, -6}}, 2.6f));
          pen.flat(pen.block(2, 1.6f, width - 4, 1.8f, .8f), Color(0xfff8d8, .8f));
          pen.solid(pen.ellipse(x, -3.6f, 4.6f, 4), 0xe8604a, 0x7c1c1c);
        }};
  // The margins have to hold whatever sticks out: the grip reaches 8 to the left of 12, the guard
  // 20 down of 24, and the blade 4 past the width of 18.
  return {{width + 30, 44}, {12, 24}, [=](const Pen& pen) {
            pen.solid(
                pen.face({{10, 5}, {width + 2, 5}, {width - 5, 0}, {width + 4, -4}, {width - 8, -15}, {10, -15}}, .8f),
                kSteel, kSteelDark);
            pen.flat(pen.block(16, -8, width - 36, 4, 2), kSteelDark.withAlpha(.6f));
            pen.flat(pen.block(12, 1.6f, width - 20, 1.8f, .8f), Color(0xffffff, .75f));
            // One rust spot for each full 24 units of width, so a blade of 240 gets 10 and one of
            // 110 gets 4.
            for (int i = 0; i < static_cast<int>(width / 24); ++i)
              pen.flat(pen.ellipse(24 + (width - 44) * scatter(i), -12 + 3 * scatter(i, .37f), 5, 1.6f),
                       kRust.withAlpha(.6f));
            // The guard spans 3 to 12 and is drawn after the blade, whose left end at 10 it hides.
            pen.gold(pen.block(3, -20, 9, 27, 2.6f));
            pen.solid(pen.block(-8, -9, 12, 8, 2), kGrip, kGripDark);
          }};
}

// --- Background

struct Hour {
  // Filled by position in the Land table, so the order counts. sunHeight is a share of the
  // picture's height.
  Color high, low, sun, hills, swords, near;
  float sunHeight;
};

void farSword(Drawing& d, Point foot, float height, float lean, Color colour, Color low) {
  // All measures follow from the height: side counts in blade widths and up in shares of the
  // height. A sword 40 high has a width unit of 2 and its guard at 28.
  const float width = height * .05f;
  const auto at = [&](float side, float up) { return foot + Point{side * width + lean * up * height, up * height}; };
  const Shape blade = polygon({at(-1, -.1f), at(-1.1f, .7f), at(1.1f, .7f), at(1, -.1f)});
  const Shape hilt = line({at(-3.4f, .72f), at(0, .7f), at(3.4f, .72f)}, width * .9f) |
                     line({at(0, .7f), at(0, .94f)}, width * 1.1f) | disc(at(0, .96f), width);
  // Blade and hilt are filled as one shape, so the colour runs through the whole silhouette
  // without seams.
  d.fill(blade | hilt, colour, low);
}

void paintPlain(Drawing& d, const Hour& hour) {
  const auto [width, height] = d.size();
  d.fill(box(d.area()), hour.high, hour.low);
  const Point sun{width * .68f, height * hour.sunHeight};
  d.glow(disc(sun, 20), hour.sun.withAlpha(.7f), 110);
  d.fill(disc(sun, 22), mix(hour.sun, 0xffffff, .5f), hour.sun);
  for (int i = 0; i < 6; ++i) {
    const Point at{width * scatter(i), height * (.7f + .26f * scatter(i, .37f))};
    d.fill(ellipse(at, 60 + 50 * scatter(i, .53f), 3 + 3 * scatter(i, .71f)),
           mix(hour.low, 0xffffff, .4f).withAlpha(.5f));
  }
  // The giants stand at .26 of the height, below the first ridge at about .34, so the hills
  // painted next hide their feet.
  constexpr struct { float x, height, lean; } kGiants[] = {{.2f, .56f, .1f}, {.46f, .42f, -.12f}, {.87f, .62f, .05f}};
  for (const auto& [x, high, lean] : kGiants)
    farSword(d, {width * x, height * .26f}, height * high, lean, mix(hour.hills, hour.high, .25f),
             mix(hour.hills, hour.low, .5f));
  for (int row = 0; row < 3; ++row) {
    const float near = static_cast<float>(row) / 2, foot = height * (.34f - .11f * static_cast<float>(row));
    const Color colour = mix(hour.hills, hour.near, near);
    std::vector<Point> edge{{-20, -20}};
    for (int i = 0; i <= 24; ++i) {
      const float part = static_cast<float>(i) / 24;
      // The edge runs 20 past the picture on both sides, which keeps its corners out of sight. The
      // swords below repeat this wave formula to follow the ridge, so change both together.
      edge.push_back({(width + 40) * part - 20, foot + 12 * std::sin(part * (7 + 3 * near) + 2 * near)});
    }
    edge.push_back({width + 20, -20});
    for (int i = 0; i < 26; ++i) {
      // A step of 31 per row is more than the 26 swords in it, so no two rows share an index for
      // their positions. The sizes grow from about 18 in the far row to 40 in the near one.
      const float part = scatter(i + 31 * row), size = (18 + 22 * near) * (.7f + .6f * scatter(i, .37f));
      farSword(d, {width * part, foot + 12 * std::sin(part * (7 + 3 * near) + 2 * near)}, size,
               .5f * (scatter(i, .71f) - .5f), mix(colour, hour.swords, .25f), colour);
    }
    // The hill is filled after its swords and covers their lower ends, so they seem to stick in
    // the ground.
    d.fill(polygon(edge, 2), mix(colour, hour.sun, .2f), colour);
  }
  d.grain(.04f, 70, 10);
}

void buriedSword(const Pen& pen, int which) {
  // which is the only source of variety: it sets both the tilt and the length, and the guard
  // follows from them, halfway along the right side.
  const float lean = 8 * (scatter(which) - .5f), half = 10 + 8 * scatter(which, .37f);
  pen.solid(pen.stroke({{-half, -lean}, {half, lean}}, 4), kSteel, kSteelDark);
  pen.solid(pen.stroke({{half * .5f, lean * .5f - 7}, {half * .5f, lean * .5f + 7}}, 3), kGold, kGoldDark);
}

// paintPlain serves both skies; the last Hour has darker hills and puts the sun at .46 of the
// height instead of .78.
const Land swords({.name = "swords",
                   .soil = {0xd6d4a4, 0xa09c70, 0x605e40, 0xe2d8b8, 0xaaa284, 0x9c9080, 0x46423e},
                   .earth = holding(buriedSword),
                   .sky = under(paintPlain, {0x7fa8c0, 0xf6ecd0, 0xfff0b8, 0xaab4a8, 0x5c6870, 0x888c70, .78f}),
                   .lastSky = under(paintPlain, {0x443a5c, 0xf29a6a, 0xffc070, 0x9a6a6c, 0x38303c, 0x5a4048, .46f}),
                   .light = 0xd2ccb0,
                   .lastLight = 0xf2c4b0,
                   .things = {{'T', {{84, 138}, {38, 6}, greatSword}},
                              {'h', {{92, 104}, {46, 6}, swordMound}},
                              {'b', {{52, 26}, {26, 4}, shards}},
                              {'r', {{40, 22}, {20, 5}, whetstone}},
                              {'l', {{40, 62}, {18, 5}, hiltLamp}},
                              {'f', {{60, 40}, {30, 5}, swordFence}}},
                   .far = "tp",
                   .terrace = ledge,
                   .post = {.light = kSteel, .dark = 0x9aa6b0, .half = 9, .part = 400, .corner = 0}});

}  // namespace

// --- Traps

void paintBladeSlit(Drawing& d, const PictureEntry&) {
  const Pen pen{d, {d.size().width / 2, 5}, 1, box(d.area())};
  pen.solid(pen.ellipse(0, 0, 19, 4.4f), 0xb8b4a0, 0x5c5a50);
  // The dark slit reaches 13 to either side, wider than the blade of paintBlade, which reaches at
  // most 8. Both use an origin 5 above the middle of the lower edge.
  pen.flat(pen.ellipse(0, .2f, 13, 1.7f), 0x1c1a20);
}

/// Frames of a blade that rises from the ground and sinks back.
void paintBlade(Drawing& d, const PictureEntry& wanted) {
  constexpr float kOut[] = {.12f, .2f, .17f, .7f, 1, 1, .45f};
  // The frame number has to lie between 0 and 6, as it picks an entry of kOut. The tip peeps out
  // at 8.6, 14.4 and 12.2, jumps to 50.4, stays at 72 for two frames and sinks to 32.4.
  const int step = wanted.number();
  const float tip = 72 * kOut[step];
  // The clip starts at the pen's origin, so the part of the blade below the ground is cut off.
  const Pen pen{d, {d.size().width / 2, 5}, 1, box({{0, 5}, d.size()})};
  // A short blade must be narrow: in frame 0 half is 3.7 and the shoulders lie at 1.2. With the
  // full 8 they would fall to -7.4, below the blade's own base at -4.
  const float half = std::min(8.f, 2 + tip * .2f);
  const Shape blade =
      pen.face({{-half, -4}, {-half, tip - 2 * half}, {0, tip}, {half, tip - 2 * half}, {half, -4}}, .4f);
  // The glow bypasses the pen and its clip, so the shape is cut by hand, or light would show below
  // the ground.
  d.glow(blade & pen.clip, Color(step < 3 ? 0xffe08a : 0xbfe8ff, .7f), 5);
  pen.solid(blade, 0xf6fbff, 0x7c94a8);
  // The groove ends 14 below the tip, which leaves too little or nothing to draw in the first
  // three frames.
  if (step >= 3) pen.flat(pen.face({{-1, 0}, {-1, tip - 14}, {1, tip - 14}, {1, 0}}, .2f), kSteelDark.withAlpha(.7f));
}

/// A barrier of crossed blades.
void paintWallOfBlades(Drawing& d, const PictureEntry&) {
  const Pen pen{d, {d.size().width / 2, 5}, 1, box(d.area())};
  constexpr struct {
    float x, guard, size, lean;
    bool rusty;
  } kBlades[] = {{-18, 206, 1.7f, .07f, true}, {17, 214, 1.7f, -.06f, false}, {-30, 168, 1.6f, .1f, false},
                 {31, 158, 1.6f, -.11f, true}, {0, 222, 1.9f, 0, false},      {-14, 112, 1.5f, -.07f, true},
                 {16, 100, 1.5f, .06f, false}};
  // Table order is depth: the long swords come first and the two short ones, with guards at 112
  // and 100, last. The bands and the earth then cover all of them.
  for (const auto& [x, guard, size, lean, rusty] : kBlades) sword(pen, x, guard, size, lean, rusty);
  pen.solid(pen.stroke({{-34, 64}, {0, 58}, {34, 66}}, 4) | pen.stroke({{-32, 142}, {0, 148}, {32, 140}}, 4), 0x9a8a84,
            0x3c343a);
  pen.solid(pen.ellipse(0, -1, 40, 6), 0xa8a47c, 0x55523a);
}

}  // namespace art
