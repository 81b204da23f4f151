/*
 * Draws the cave land: painters for its objects, one for its rock platforms, one for the
 * background, and a Land record that ties them together. Object painters work in a Pen's local
 * units, with x running sideways from the middle and y growing upwards; most start a few units
 * below 0 so that their feet sink into the ground. The platform instead runs from 0 to its width.
 * paintCave draws straight into a Drawing, from back to front, and places most shapes by fractions
 * of width and height. Both skies use it with different Depth values. Irregular shapes get their
 * variation from scatter, fed with the loop index.
 */
#include "tools/contentpack/art/hero_look.h"
#include "tools/contentpack/art/lands/land.h"

// A cave with an alchemist's workshop.

namespace art {
namespace {

constexpr Color kStone(0xc88a74), kStoneDark(0x4c2228), kCopper(0xf0a45c), kCopperDark(0x6c2c1c), kFlame(0xffb03a);

// furnace() and torch() share this. The point (x, y) is the middle of the base and size is half
// its width. The tip is 2.3 sizes higher: the torch's flame at y 35 with size 6 ends at 48.8,
// which must fit the torch's picture box in the Land record.
void flame(const Pen& pen, float x, float y, float size) {
  const Shape tongue = pen.face({{x - size, y},
                                 {x - size * .9f, y + size * .9f},
                                 {x - size * .3f, y + size * 1.2f},
                                 {x, y + size * 2.3f},
                                 {x + size * .5f, y + size * 1.3f},
                                 {x + size * .95f, y + size * .8f},
                                 {x + size, y}},
                                size * .2f);
  // The glow comes first so that the tongue covers its middle. Its blur is multiplied by pen.unit
  // because the call goes to the drawing itself, and a bare number would ignore the pen's scale.
  pen.drawing.glow(pen.ellipse(x, y + size * .8f, size * .7f, size * .8f), Color(0xff8a2a, .8f), size * pen.unit);
  // This fill bypasses the pen's helpers too, so the tongue is cut to pen.clip by hand; otherwise
  // it could spill out of the pen's region.
  pen.drawing.fill(tongue & pen.clip, kFlame, 0xf2501a);
  pen.flat(pen.ellipse(x, y + size * .5f, size * .45f, size * .55f), 0xfff2a8);
}

// --- Objects

void dripstone(const Pen& pen) {
  // Later entries are painted over earlier ones, so the two low stones at the end stand in front
  // of the tall ones.
  constexpr struct {
    float x, top, half;
  } kAll[] = {{-24, 62, 12}, {20, 84, 13}, {-4, 112, 17}, {32, 36, 8}, {-36, 30, 7}};
  for (const auto& [x, top, half] : kAll) {
    pen.solid(pen.face({{x - half, -4},
                        {x - half * .7f, top * .22f},
                        {x - half * .5f, top * .5f},
                        {x - half * .22f, top * .78f},
                        {x, top},
                        {x + half * .26f, top * .74f},
                        {x + half * .56f, top * .46f},
                        {x + half * .8f, top * .2f},
                        {x + half, -4}},
                       1.4f),
              kStone, kStoneDark);
    // The bands shorten with height to follow the taper. For the tallest stone (x -4, half 17, top
    // 112), part .2 gives a band from (-14.2, 22.4) to (5.52, 20.4). If the outline above changes,
    // the factors .74 and .7 need to follow it.
    for (const float part : {.2f, .42f, .64f})
      pen.flat(
          pen.stroke({{x - half * (.74f - part * .7f), top * part}, {x + half * (.7f - part * .7f), top * part - 2}},
                     1.4f),
          kStoneDark.withAlpha(.5f));
    pen.flat(pen.stroke({{x - half * .4f, 4}, {x - half * .16f, top * .6f}}, 1.4f), Color(0xffd8b0, .45f));
  }
}

/// A furnace on three feet, as high as a house.
void furnace(const Pen& pen) {
  // The feet reach up to 16 while the belly starts at 10, so painting the belly afterwards hides
  // their upper ends.
  for (const float x : {-25.f, 0.f, 25.f})
    pen.solid(pen.face({{x - 6, -4}, {x - 4, 16}, {x + 4, 16}, {x + 6, -4}}, 1), kCopper, kCopperDark);
  pen.solid(pen.ellipse(0, 38, 38, 28), kCopper, kCopperDark);
  pen.gold(pen.block(-38, 40, 76, 4.4f, 2));
  const Shape mouth = pen.face({{-14, 18}, {-15, 30}, {-7, 38}, {7, 38}, {15, 30}, {14, 18}}, 2);
  // The order matters here: glow, then the dark opening over it, then the flames, so that the
  // light shows around the mouth and the fire stands inside it.
  pen.drawing.glow(mouth, Color(0xff8a2a, .7f), 8 * pen.unit);
  pen.flat(mouth, 0x3c100c);
  flame(pen, -5, 18, 6), flame(pen, 6, 18, 5);
  // Subtracting the smaller ellipse leaves a ring, so what lies behind the handle stays visible.
  // The handles reach 47 to each side, close to the 50 that the picture box allows.
  for (const float side : {-1.f, 1.f})
    pen.gold(pen.ellipse(side * 40, 52, 7, 10) - pen.ellipse(side * 40, 52, 3.6f, 6));
  pen.solid(pen.block(-24, 62, 48, 9, 2), kCopper, kCopperDark);
  pen.solid(pen.face({{-28, 70}, {-16, 80}, {-7, 90}, {7, 90}, {16, 80}, {28, 70}}, 2), kCopper, kCopperDark);
  pen.gold(pen.ellipse(0, 94, 6, 7));
  for (const float x : {-24.f, -8.f, 8.f, 24.f}) pen.flat(pen.ellipse(x, 51, 3, 3), Color(0xffe8b0, .8f));
}

void crystals(const Pen& pen) {
  pen.drawing.glow(pen.ellipse(0, 7, 12, 5), Color(0xff5a4a, .5f), 7 * pen.unit);
  constexpr struct {
    // lean moves the upper points sideways while the foot stays put: the first crystal stands at
    // -12 and has its tip at -19. The tallest one comes third, so the small last one is painted
    // over its foot.
    float x, lean, top, half;
  } kAll[] = {{-12, -7, 13, 3}, {11, 7, 15, 3.4f}, {-3, -2, 22, 4.4f}, {5, 3, 14, 3}};
  for (const auto& [x, lean, top, half] : kAll) {
    pen.solid(pen.face({{x - half, -3},
                        {x - half + lean, top * .74f},
                        {x + lean, top},
                        {x + half + lean, top * .7f},
                        {x + half, -3}},
                       .3f),
              0xffb49a, 0xb0283c);
    pen.flat(pen.stroke({{x - half * .3f, 0}, {x + lean - half * .3f, top * .7f}}, 1), Color(0xffffff, .6f));
  }
}

void rubble(const Pen& pen) {
  pen.solid(pen.face({{-18, -3}, {-15, 7}, {-7, 11}, {1, 5}, {2, -3}}, 1.2f), kStone, kStoneDark);
  // The second stone overlaps the first between -4 and 2; its lighter tint keeps the two apart.
  pen.solid(pen.face({{-4, -3}, {-2, 11}, {6, 17}, {14, 9}, {17, -3}}, 1.2f), mix(kStone, 0xffffff, .12f), kStoneDark);
}

void torch(const Pen& pen) {
  pen.solid(pen.stroke({{0, -3}, {0, 30}}, 3.4f), kWoodLight, kWoodDark);
  // The cup spans 28 to 36, so it hides the pole's end at 30 and overlaps the flame, which starts
  // at 35.
  pen.gold(pen.face({{-6, 36}, {6, 36}, {3, 28}, {-3, 28}}, .8f));
  flame(pen, 0, 35, 6);
}

/// A shelf with pills and a gourd.
void shelf(const Pen& pen) {
  for (const float x : {-24.f, 22.f}) pen.solid(pen.block(x, -3, 4, 20, .8f), kWoodLight, kWoodDark);
  pen.solid(pen.block(-28, 10, 58, 3.4f, 1), kWoodLight, kWoodDark);
  pen.solid(pen.block(-26, 1, 54, 3, 1), kWoodLight, kWoodDark);
  // Joining both ellipses into one shape shades the gourd as a single body; two separate calls
  // would draw an edge across its neck.
  pen.solid(pen.ellipse(-16, 17, 4.6f, 4.4f) | pen.ellipse(-16, 23, 3, 3), 0xe8b45a, 0x8a4a1c);
  // The pills at -6 and 1 are pale, those at 8 and 16 reddish. One explicit Color is enough to
  // make both arms of the condition the same type.
  for (const float x : {-6.f, 1.f, 8.f, 16.f})
    pen.solid(pen.ellipse(x, 16, 2.8f, 2.8f), x > 5 ? 0xff8a6a : Color(0xfff0c0), 0x8a2a1c);
}

/// A platform of rock with stalactites, lit from below.
Scenery rock(float width) {
  // The size leaves 8 units beside the platform at each end, and the origin lies 38 above the
  // lower edge to make room for the stalactites. The lambda copies width because the parameter is
  // gone once rock() has returned.
  return {
      {width + 16, 54}, {8, 38}, [=](const Pen& pen) {
        // About one tip for every 13 units, but at least three: a width of 96 gives 7, and a width
        // of 30 would give 2 and is raised to 3. The lower bound also keeps tips from being zero,
        // which would break the divisions below.
        const int tips = std::max(3, static_cast<int>(width / 13));
        for (int i = 0; i < tips; ++i) {
          const float part = (static_cast<float>(i) + .5f) / static_cast<float>(tips), x = width * part;
          // Tips are longer in the middle than at the ends. With a scatter of 1, low is -34 at
          // part .5 and nears -20.8 towards either end. half is .62 of the spacing, more than one
          // half, so neighbouring feet overlap without gaps.
          const float low = -12 - 22 * scatter(i, .37f) * (1 - std::abs(2 * part - 1) * .6f),
                      half = width / static_cast<float>(tips) * .62f;
          pen.solid(
              pen.face(
                  {{x - half, -3}, {x - half * .4f, low * .55f}, {x, low}, {x + half * .4f, low * .5f}, {x + half, -3}},
                  .8f),
              mix(kStone, kStoneDark, .3f), kStoneDark);
          pen.flat(pen.ellipse(x, low + 2, 1.1f, 2), Color(0xffa04a, .8f));
        }
        // The slab is painted after the stalactites and reaches down to -7, so it covers their
        // feet at -3.
        pen.solid(pen.face({{-5, 3},
                            {-1, 5.6f},
                            {width * .3f, 4.6f},
                            {width * .7f, 5.4f},
                            {width + 1, 5.6f},
                            {width + 5, 2},
                            {width, -7},
                            {0, -7}},
                           1.4f),
                  0xe4ac8c, 0x7c4038);
        pen.flat(pen.block(3, 2, width - 6, 1.6f, .8f), Color(0xffe0b8, .6f));
      }};
}

// --- Background

struct Depth {
  // Values are given by position in the Land record below. Five neighbouring colours have the same
  // type, so swapping two of them still compiles.
  Color high, low, wall, near, lava;
  int falls;
};

void paintCave(Drawing& d, const Depth& depth) {
  const float width = d.size().width, height = d.size().height;
  d.fill(box(d.area()), depth.high, depth.low);
  d.glow(ellipse({width * .5f, height * .36f}, width * .22f, 20), depth.lava.withAlpha(.8f), 130);
  for (int i = 0; i < depth.falls; ++i) {  // lava on the far wall
    // The falls spread from .34 to .64 of the width: three of them stand at .34, .49 and .64. With
    // a single fall the divisor would be 0, so max raises it to 1 and the fall stands at .34.
    const float x = width * (.34f + .3f * static_cast<float>(i) / static_cast<float>(std::max(1, depth.falls - 1))),
                half = 5 + 5 * scatter(i);
    // The foot ends at .24 of the height, below the lake's upper edge at .28. The lake is painted
    // later and hides it.
    const Shape fall = polygon({{x - half * .6f, height},
                                {x + half * .7f, height},
                                {x + half, height * .5f},
                                {x + half * 1.6f, height * .24f},
                                {x - half * 1.5f, height * .24f},
                                {x - half * .9f, height * .55f}},
                               2);
    d.glow(fall, Color(0xff6a1a, .5f), 20);
    d.fill(fall, 0xffd070, 0xff6a1a);
    d.fill(line({{x, height}, {x - 1, height * .6f}, {x + 2, height * .26f}}, half * .5f), Color(0xfff6c8, .7f));
  }
  d.fill(box({-10, height * .16f, width + 20, height * .12f}), 0xffc85a, 0xf2581a);
  // Streaks on the lake: their heights start at .17 and vary by .1, which keeps their centres
  // within the lake's band of .16 to .28 for a scatter from 0 to 1. Every third one is bright, the
  // others are dark crust.
  for (int i = 0; i < 24; ++i)
    d.fill(ellipse({width * scatter(i), height * (.17f + .1f * scatter(i, .37f))}, 10 + 18 * scatter(i, .53f), 1.8f),
           i % 3 ? Color(0x8a2a18, .7f) : Color(0xfff2b0, .9f));
  for (int layer = 0; layer < 3; ++layer) {  // columns and stalactites; nearer ones are darker
    const float near = static_cast<float>(layer) / 2;
    // Nearer layers move from the wall colour to the near colour and catch less lava light: the
    // share of lava in lit is .34, .255 and .17 for the three layers.
    const Color colour = mix(depth.wall, depth.near, near), lit = mix(colour, depth.lava, .34f * (1 - .5f * near));
    // Roof and stalactites are joined into one shape and filled once, so that the gradient runs
    // over the whole layer and no seams show between them.
    Shape all = roofOfRock(height * (.95f - .02f * near), layer);
    for (int i = 0; i < 13; ++i) {
      const float x = width * (static_cast<float>(i) + .8f * scatter(i + 7 * layer)) / 12.5f,
                  half = 12 + 15 * scatter(i + 3 * layer, .53f);
      // For a scatter of .5 a tip hangs at .687 of the height in the farthest layer and at .756 in
      // the nearest, so nearer stalactites are shorter and leave the view open.
      const float low = height * (.94f - (.1f + .26f * scatter(i + 5 * layer, .37f)) * (1.1f - .3f * near));
      all = all | polygon({{x - half, height + 10},
                           {x - half * .4f, (height + low) / 2},
                           {x, low},
                           {x + half * .5f, (height + low) / 2},
                           {x + half, height + 10}},
                          1.5f);
    }
    d.fill(all, colour, lit);
    for (const float side : {0.f, 1.f}) {
      // The side walls get narrower towards the viewer: for a scatter of .5, in is .3 of the width
      // in the farthest layer and .2 in the nearest. Adding side * 5 to the index gives the two
      // walls different widths.
      const float in = width * (.3f - .1f * near) * (.85f + .3f * scatter(layer + static_cast<int>(side) * 5));
      // Measures inwards from the left or the right edge, so one list of points serves both walls.
      const auto x = [&](float way) { return side > 0 ? width - way : way; };
      d.fill(polygon({{x(-20), height + 10},
                      {x(in * .8f), height + 10},
                      {x(in * .5f), height * .72f},
                      {x(in * .34f), height * .5f},
                      {x(in * .55f), height * .33f},
                      {x(in * 1.05f), height * .16f},
                      {x(in * 1.2f), -20},
                      {x(-20), -20}},
                     5),
             colour, lit);
    }
  }
  std::vector<Point> edge{{-20, -20}};
  // Runs one step past both edges so that no end of the floor shows. In C++ -1 % 2 is -1, which
  // counts as true, so the first point is treated as odd like its fellows. Odd points may rise by
  // the full 26, even ones by .4 of that, which makes the floor jagged.
  for (int i = -1; i <= 19; ++i)
    edge.push_back({width * static_cast<float>(i) / 18,
                    height * .12f + 26 * scatter(i + 2, i % 2 ? .37f : .21f) * (i % 2 ? 1.f : .4f)});
  edge.push_back({width + 20, -20});
  d.fill(polygon(edge, 1.5f), mix(depth.near, depth.lava, .12f), depth.near);
  for (int i = 0; i < 50; ++i)
    d.fill(disc({width * scatter(i), height * (.1f + .8f * scatter(i, .37f))}, .6f + 1.1f * scatter(i, .53f)),
           Color(i % 3 ? 0xffb04a : 0xfff0a8, .35f + .5f * scatter(i, .71f)));
  d.grain(.06f, 40, 26);
}

// Each entry in things holds a picture size, the place of the origin in it, and a painter. The
// dripstones reach from -43 to 40 sideways and up to 112, so a box of 92 by 124 with its origin at
// (46, 6) holds them; enlarge the box when a painter grows. The soil reuses crystals() with a pen
// of unit .5, which halves shapes and blur alike: the tallest crystal is then 11 high instead of
// 22. Designated fields must stay in the order in which their struct declares them.
const Land cave({.name = "cave",
                 .soil = {0xd09478, 0x965a48, 0x52302c, 0xdca888, 0xa06c58, 0x96503c, 0x381a1c},
                 .earth = holding([](const Pen& pen, int) {
                   crystals({pen.drawing, pen.origin, .5f, pen.clip});
                 }),
                 .sky = under(paintCave, {0x3c1a2c, 0xb0503c, 0x7c3c40, 0x34161f, 0xff9a4a, 1}),
                 .lastSky = under(paintCave, {0x200c1c, 0xf2682c, 0x6c2430, 0x200a14, 0xffb04a, 3}),
                 .light = 0xd08a70,
                 .lastLight = 0xf6bca4,
                 .things = {{'T', {{92, 124}, {46, 6}, dripstone}},
                            {'h', {{100, 110}, {50, 6}, furnace}},
                            {'b', {{50, 32}, {25, 5}, crystals}},
                            {'r', {{42, 26}, {21, 5}, rubble}},
                            {'l', {{36, 60}, {18, 5}, torch}},
                            {'f', {{66, 34}, {33, 5}, shelf}}},
                 .far = "tp",
                 .air = 0xa0503c,
                 .terrace = rock,
                 .post = {.light = 0xb07864, .dark = 0x5c2c2c, .half = 7, .corner = 5}});

}  // namespace
}  // namespace art
