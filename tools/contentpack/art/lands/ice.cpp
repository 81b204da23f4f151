/*
 * Paints a frozen cave, with its props and two palettes for the backdrop. Most props are built
 * from one crystal shape or set into a mound of snow, which is painted late to hide where things
 * meet the ground. The backdrop repeats the same steps for three distances, each time with fewer,
 * longer icicles and thicker pillars, and blends the colours from far to near. The constant Land
 * at the end ties the painters to their boxes and palettes.
 */
#include "tools/contentpack/art/hero_look.h"
#include "tools/contentpack/art/lands/land.h"

// An ice cave with frozen people.

namespace art {
namespace {

constexpr Color kIceLight(0xf2fdff), kIce(0xa8dcf4), kIceDark(0x3f86bc), kSnowShade(0xa9cdea);

// --- Objects

void crystal(const Pen& pen, float x, float lean, float width, float top) {
  const float tip = x + lean;
  pen.solid(pen.face({{x - width, -3},
                      {tip - width * .9f, top * .76f},
                      {tip, top},
                      {tip + width * .8f, top * .7f},
                      {x + width, -3}},
                     .7f),
            kIceLight, kIceDark);
  // A pale face on the left and a thin line from the tip to the foot make the flat outline look
  // like a solid with edges. Both use shares of width and top, so they fit crystals of any size.
  pen.flat(
      pen.face({{x - width * .7f, 0}, {tip - width * .7f, top * .75f}, {tip, top * .97f}, {x - width * .05f, 0}}, .4f),
      Color(0xffffff, .5f));
  pen.flat(pen.stroke({{tip, top * .95f}, {x + width * .25f, 1}}, .8f), kIceDark.withAlpha(.45f));
}

/// Crystals taller than a fighter.
void crystals(const Pen& pen) {
  // The outer crystals come first, then the tallest, then the small ones at the front; the order
  // decides which one overlaps. The snow is last and covers the feet, which reach down to -3.
  pen.drawing.glow(pen.ellipse(0, 34, 24, 30), Color(0x9fe6ff, .35f), 16 * pen.unit);
  crystal(pen, -20, -16, 8, 66);
  crystal(pen, 21, 15, 9, 74);
  crystal(pen, -5, -5, 11, 112);
  crystal(pen, 11, 5, 8, 88);
  crystal(pen, -29, -10, 5, 34);
  crystal(pen, 33, 8, 5, 30);
  pen.solid(pen.ellipse(0, -1, 40, 5), 0xffffff, kSnowShade);
}

/// A man frozen in a block of ice, with a raised sword.
void frozenMan(const Pen& pen) {
  const Shape block =
      pen.face({{-31, -3}, {-34, 30}, {-27, 62}, {-12, 76}, {9, 73}, {27, 64}, {33, 33}, {30, -3}}, 2.4f);
  pen.solid(block, kIceLight, 0x5fa6d4);
  const Color dim(0x2c5f8e, .62f);
  // The body is one joined shape because its colour is partly transparent: painted one by one, the
  // parts would become darker wherever they overlap. The ice shows through the figure.
  pen.flat(pen.block(-8, 2, 6, 20, 1.6f) | pen.block(2, 2, 6, 20, 1.6f) |
               pen.face({{-13, 20}, {-9, 44}, {9, 44}, {13, 20}}, 2) | pen.ellipse(0, 51, 7, 7.6f) |
               pen.stroke({{8, 41}, {17, 48}, {15, 56}}, 4.6f) | pen.stroke({{-9, 41}, {-16, 30}}, 4.6f),
           dim);
  pen.flat(pen.stroke({{15, 54}, {20, 70}}, 2.2f), dim);
  for (const float x : {-2.8f, 2.8f}) pen.flat(pen.ellipse(x, 52, 1.5f, 1.8f), 0xfff6c0);  // open eyes
  // The reflections lie over the man, which places him inside the block and not in front of it.
  pen.flat(pen.face({{-28, 8}, {-29, 32}, {-23, 58}, {-15, 68}, {-19, 40}, {-20, 8}}, 1.4f), Color(0xffffff, .6f));
  pen.flat(pen.stroke({{20, 60}, {13, 34}, {22, 18}}, .9f), Color(0xffffff, .75f));
  pen.solid(pen.ellipse(-10, -2, 27, 5) | pen.ellipse(17, -2, 20, 4.4f), 0xffffff, kSnowShade);
}

// The two crystals are painted before the snow, so they seem to stick out of it.
void drift(const Pen& pen) {
  crystal(pen, 8, 4, 3.4f, 20);
  crystal(pen, 14, 5, 2.4f, 14);
  pen.solid(pen.ellipse(-8, 3, 13, 8) | pen.ellipse(9, 2, 12, 6) | pen.ellipse(0, 0, 20, 4), 0xffffff, kSnowShade);
  for (int i = 0; i < 4; ++i)
    pen.flat(pen.ellipse(-14 + 24 * scatter(i), 2 + 6 * scatter(i, .37f), .9f, .9f), kIceDark.withAlpha(.5f));
}

void boulder(const Pen& pen) {
  pen.solid(pen.face({{-16, -3}, {-13, 9}, {-4, 16}, {8, 14}, {15, 6}, {16, -3}}, 1.4f), 0xc4dcec, 0x55799c);
  pen.solid(pen.face({{-14, 8}, {-4, 18}, {9, 16}, {14, 8}, {8, 9}, {2, 12}, {-6, 9}}, 1.8f), 0xffffff, kSnowShade);
}

/// A lamp with blue fire.
void lamp(const Pen& pen) {
  pen.solid(pen.ellipse(0, 0, 10, 4), 0xffffff, kSnowShade);
  pen.solid(pen.face({{-3.4f, 1}, {-2, 18}, {2, 18}, {3.4f, 1}}, .6f), kIce, kIceDark);
  pen.solid(pen.face({{-9, 18}, {9, 18}, {6, 22}, {-6, 22}}, .8f), kIceLight, kIceDark);
  // The flame starts at y = 22, the upper edge of the bowl. Its halo is painted before it, so the
  // flame keeps a sharp outline.
  const Shape flame = pen.face({{-5, 22}, {-5.4f, 29}, {0, 40}, {5.2f, 29}, {5, 22}}, 2);
  pen.drawing.glow(pen.ellipse(0, 29, 5, 7), Color(0x7ae0ff, .85f), 8 * pen.unit);
  pen.flat(flame, 0xb4f2ff);
  pen.flat(pen.ellipse(0, 27, 2.4f, 4), 0xffffff);
}

void teeth(const Pen& pen) {
  for (int i = 0; i < 6; ++i)
    crystal(pen, -22 + 9 * static_cast<float>(i), 2 * (scatter(i) - .5f), 3.6f, 12 + 9 * scatter(i, .37f));
  pen.solid(pen.ellipse(0, -1, 27, 3), 0xffffff, kSnowShade);
}

// --- Background

struct Cave {
  Color deep, light, far, near;
};

/// A row of icicles, hanging from the ceiling or standing on the ground.
Shape fringe(Size area, bool hangs, float depth, float longest, int count, int seed) {
  // Distances are measured from the edge the ice grows on, so one outline serves both cases: 30
  // means 30 above the ground or 30 below the ceiling.
  const auto y = [&](float away) { return hangs ? area.height - away : away; };
  // The outline starts and ends 20 units outside the picture, so its closing side cannot be seen.
  std::vector<Point> edge{{-20, y(-20)}};
  const float step = area.width / static_cast<float>(count);
  // Each round adds a valley, two flanks and a tip, from left to right; another order would make
  // the outline cross itself. With a width of 600 and a count of 15 the step is 40, and icicle 2
  // has its valley at 60, its flanks at 73.6 and 85.6 and its tip at 80, added in the order of x.
  // Both ends count, so there is one more tip than count.
  for (int i = 0; i <= count; ++i) {
    const float x = step * static_cast<float>(i), own = scatter(i + seed, .37f);
    edge.push_back({x - step * .5f, y(depth * (.7f + .5f * scatter(i + seed)))});
    edge.push_back({x - step * .16f, y(depth + longest * own * .55f)});
    edge.push_back({x, y(depth + longest * own)});
    edge.push_back({x + step * .14f, y(depth + longest * own * .5f)});
  }
  edge.push_back({area.width + 20, y(-20)});
  return polygon(edge, .5f);
}

/// A pillar of ice from the ground to the ceiling, lit from one side.
void pillar(Drawing& d, Point foot, float half, Color dark, Color lit) {
  const float height = d.size().height;
  // Here x counts in half widths and y in heights of the picture. The values -.05 and 1.05 put
  // both ends outside the picture, so the pillar seems to go on.
  const auto at = [&](float x, float y) { return foot + Point{x * half, y * height}; };
  d.fill(polygon({at(-1.9f, 1.05f), at(-.7f, .72f), at(-.6f, .4f), at(-1.7f, -.05f), at(1.8f, -.05f), at(.55f, .38f),
                  at(.65f, .7f), at(2, 1.05f)},
                 3),
         dark, mix(dark, lit, .5f));
  d.fill(polygon({at(-1.7f, 1.05f), at(-.55f, .72f), at(-.45f, .4f), at(-1.4f, -.05f), at(-.3f, -.05f), at(.05f, .36f),
                  at(-.1f, .68f), at(-.5f, 1.05f)},
                 2),
         lit.withAlpha(.75f), mix(lit, 0xffffff, .4f).withAlpha(.85f));
}

void paintCave(Drawing& d, const Cave& cave) {
  const Size area = d.size();
  const auto [width, height] = area;
  d.fill(box(d.area()), cave.deep, cave.light);
  const Point way{width * .58f, height * .5f};  // the exit, or the way deeper into the cave
  d.glow(ellipse(way, 40, 50), mix(cave.light, 0xffffff, .6f).withAlpha(.9f), 150);
  d.fill(polygon({way + Point{-70, -150}, way + Point{-54, 6}, way + Point{-26, 62}, way + Point{8, 74},
                  way + Point{40, 52}, way + Point{62, 0}, way + Point{78, -150}},
                 12),
         mix(cave.light, 0xffffff, .72f), mix(cave.light, 0xffffff, .35f));
  for (int i = 0; i < 3; ++i) {  // icicles and pillars, the most distant first
    // The share is 0, .5 and 1, the number of steps for the hanging ice 15, 11 and 7, and the half
    // width of the pillars 16, 24.5 and 33.
    const float near = static_cast<float>(i) / 2;
    const Color colour = mix(cave.far, cave.near, near), lit = mix(colour, cave.light, .45f);
    const int count = 15 - 4 * i;
    // The solid band shrinks from .2 to .13 of the height as the layers come nearer, so the ice
    // further away stays visible behind its edge.
    d.fill(fringe(area, true, height * (.2f - .07f * near), 74 + 22 * near, count, 5 * i), mix(colour, cave.deep, .3f),
           lit);
    for (const float x : {.02f + .1f * near, .97f - .07f * near})
      pillar(d, {width * x, 0}, 16 + 17 * near, mix(colour, cave.deep, .35f), mix(colour, cave.light, .5f));
    d.fill(fringe(area, false, height * (.2f - .07f * near), 46 - 8 * near, count + 3, 9 * i + 2), lit, colour);
    // The mist comes last in each round, so it lies over this layer but behind the next, which
    // sets the three apart.
    d.glow(box({-40, height * (.12f - .04f * near), width + 80, 8}), mix(cave.light, 0xffffff, .5f).withAlpha(.3f), 26);
  }
  // The second argument of scatter differs for x and y. With the same one, the points would fall
  // on a diagonal line.
  for (int i = 0; i < 40; ++i)  // glittering points
    d.fill(disc({width * scatter(i), height * scatter(i, .37f)}, .5f + .7f * scatter(i, .53f)),
           Color(0xffffff, .35f + .5f * scatter(i, .71f)));
  d.grain(.05f, 40, 60);
}

// Each box has to hold its painter's highest point: the crystals reach 112, and 122 with the
// origin at 5 leaves room up to 117.
const Land ice({.name = "ice",
                .soil = {0xffffff, 0xc6e6f6, 0x6fa9d0, 0xd4eefa, 0x94c0dc, 0x7ab4dc, 0x2c5684},
                .earth = cracked(0xe8faff),
                .sky = under(paintCave, {0x2a6ca8, 0xc4ecfa, 0x86bede, 0x4586b6}),
                .lastSky = under(paintCave, {0x0c1f4a, 0x5fb4d8, 0x30669c, 0x173a6c}),
                .light = 0xa8d8f6,
                .lastLight = 0x93b4e6,
                .flame = 0xa8e8ff,
                .things = {{'T', {{104, 122}, {52, 5}, crystals}},
                           {'h', {{76, 84}, {38, 6}, frozenMan}},
                           {'b', {{48, 28}, {24, 5}, drift}},
                           {'r', {{38, 26}, {19, 5}, boulder}},
                           {'l', {{36, 54}, {18, 5}, lamp}},
                           {'f', {{60, 28}, {30, 5}, teeth}}},
                .far = "tt",
                .air = 0xb4def0,
                .post = {.light = kIceLight, .dark = kIceDark, .half = 6, .part = 32, .corner = 2}});

}  // namespace
}  // namespace art
