/*
 * Paints a wide river of sand: the objects on its bank, a jetty of any requested width, things
 * buried in the ground, and the view across the river. Object painters draw around a base point
 * with a Pen, each part covering the ones before it. One function, paintFlow, makes both
 * backgrounds and takes its colours and the height of the sun from a Flow. The Land object at the
 * end connects the painters with letters, picture sizes and colours.
 */
#include "tools/contentpack/art/hero_look.h"
#include "tools/contentpack/art/lands/land.h"

// A wide river of sand, with jetties and whirlpools.

namespace art {
namespace {

constexpr Color kWood(0xb08a62), kWoodDark(0x54382c), kStone(0xd8d4b4), kStoneDark(0x7c7660), kReed(0xc8b45c);

// --- Objects

/// A dead tree in the sand.
void drownedTree(const Pen& pen) {
  pen.solid(pen.face({{-8, -3}, {-5, 30}, {-7, 62}, {-2, 62}, {2, 34}, {8, -3}}, 1.4f) |
                pen.stroke({{-5, 40}, {-22, 58}, {-25, 82}}, 3.4f) | pen.stroke({{-4, 56}, {10, 74}, {12, 98}}, 3) |
                pen.stroke({{-16, 53}, {-34, 60}}, 2.2f) | pen.stroke({{7, 70}, {24, 78}, {33, 92}}, 2.2f) |
                pen.stroke({{-6, 60}, {-8, 88}}, 2.6f),
            0xe4dcc0, 0x8a7a62);
  for (const float y : {8.f, 20.f, 33.f}) pen.flat(pen.stroke({{-3, y}, {1, y + 8}}, 1), Color(0x6a5a48, .6f));
  for (int i = 0; i < 5; ++i) {  // strips of cloth
    // The strips are 13 apart, from -24 to 28, and only their height varies, so they spread over
    // the whole crown.
    const float x = -24 + 13 * static_cast<float>(i), y = 58 + 22 * scatter(i, .37f);
    pen.flat(pen.face({{x, y}, {x + 4, y + .6f}, {x + 3 + 3 * scatter(i), y - 15}, {x, y - 12}}, .4f),
             i % 2 ? 0xd2543c : Color(0xe8c46a));
  }
}

/// A stone with the river's name.
void stele(const Pen& pen) {
  pen.solid(pen.block(-30, -4, 60, 13, 3), 0xb8b092, 0x5e5846);
  pen.solid(pen.face({{-21, 8}, {-22, 92}, {-12, 104}, {12, 104}, {22, 92}, {21, 8}}, 2.4f), kStone, kStoneDark);
  pen.flat(pen.block(-14, 18, 28, 72, 2), Color(0x8c866a, .5f));
  for (int i = 0; i < 3; ++i) {
    const float y = 78 - 23 * static_cast<float>(i);
    // The same sign is painted three times, at 78, 55 and 32. It reaches from 5 above y to 9
    // below, which keeps all three inside the sunken panel between 18 and 90.
    const Shape sign = pen.stroke({{-8, y}, {8, y + 1}}, 2.4f) | pen.stroke({{0, y + 5}, {-1, y - 9}}, 2.4f) |
                       pen.stroke({{-7, y - 8}, {-3, y - 4}}, 2) | pen.stroke({{7, y - 9}, {3, y - 4}}, 2);
    pen.flat(sign, 0xb4382c);
  }
  pen.flat(pen.stroke({{-19, 60}, {-8, 50}, {-11, 40}}, 1.2f), kStoneDark);
}

void reeds(const Pen& pen) {
  for (int i = 0; i < 11; ++i) {
    // The foot stays in an even row while the tip leans by its own amount. At 60% of the height
    // the stalk has only 30% of the lean, so it bends instead of tilting.
    const float x = -18 + 3.5f * static_cast<float>(i), top = 15 + 13 * scatter(i, .37f), lean = 6 * scatter(i) - 1;
    pen.flat(pen.stroke({{x, -2}, {x + lean * .3f, top * .6f}, {x + lean, top}}, 1.3f),
             i % 2 ? kReed : Color(0x8a8448));
    // Every third reed, starting with the first, carries a head, which makes four of eleven.
    if (i % 3 == 0) pen.solid(pen.ellipse(x + lean, top + 3, 1.8f, 4.4f), 0xa8744a, 0x5c3a2a);
  }
}

void pebbles(const Pen& pen) {
  constexpr struct { float x, y, half; } kStones[] = {{-11, 2, 9}, {8, 2.4f, 10}, {-1, 7, 7.4f}};
  for (const auto& [x, y, half] : kStones) {
    pen.solid(pen.ellipse(x, y, half, half * .62f), kStone, kStoneDark);
    // The highlight sits up and to the left by a share of the stone's size. On a stone of half
    // width 10 it lies 2 left and 2.6 up.
    pen.flat(pen.ellipse(x - half * .2f, y + half * .26f, half * .5f, half * .16f), Color(0xfffbe4, .6f));
  }
}

/// A mark for the ferryman.
void buoy(const Pen& pen) {
  pen.solid(pen.stroke({{-2, -3}, {3, 44}}, 3), kWood, kWoodDark);
  pen.flat(pen.stroke({{3, 43}, {13, 40}}, 1.6f), kWoodDark);
  pen.drawing.glow(pen.ellipse(13, 31, 6, 7), Color(0xbfff9a, .75f), 8 * pen.unit);
  pen.solid(pen.ellipse(13, 31, 6.4f, 7.4f), 0xf2ffd0, 0x9ccc5c);
  // The caps are centred 6.4 above and below the lantern's middle at 31, so they cover its rounded
  // ends. Move them together with the lantern.
  for (const float y : {24.6f, 37.4f}) pen.solid(pen.block(9, y - 1.2f, 8, 2.4f, .6f), 0xb4503a, 0x6c2824);
}

void piles(const Pen& pen) {
  for (const float x : {-22.f, -8.f, 9.f, 22.f}) {
    // Adding 40 keeps the index positive, as x starts at -22.
    const float top = 11 + 10 * scatter(static_cast<int>(x) + 40);
    // The block starts at -3, so its height is top + 3 to make it end exactly at top.
    pen.solid(pen.block(x - 3, -3, 6, top + 3, 1.6f), kWood, kWoodDark);
    pen.flat(pen.ellipse(x, top - .6f, 2.4f, .9f), 0xe0c89c);
  }
  pen.solid(pen.stroke({{-24, 8}, {-8, 4.6f}, {9, 7.6f}, {24, 5}}, 1.8f), 0xd8c8a0, 0x8a7a58);
}

/// A jetty: planks on posts.
Scenery jetty(float width) {
  // The picture leaves 7 on each side for the overhanging planks and 26 below for the posts. The
  // lambda keeps its own copy of width, as it is called later.
  return {{width + 14, 42}, {7, 26}, [=](const Pen& pen) {
            // One post for each full 42 units, but at least two. Each stands in the middle of its
            // share: width 126 gives three, at 21, 63 and 105.
            const int count = std::max(2, static_cast<int>(width / 42));
            for (int i = 0; i < count; ++i) {
              const float x = width * (static_cast<float>(i) + .5f) / static_cast<float>(count);
              pen.solid(pen.block(x - 3.4f, -24, 6.8f, 24, 1.4f), mix(kWood, kWoodDark, .35f), kWoodDark);
            }
            pen.solid(pen.block(-2, -9, width + 4, 6, 1), mix(kWood, kWoodDark, .4f), kWoodDark);
            // Planks are about 17 wide and at least three in number. The width is divided evenly
            // among them, so 126 gives seven steps of 18, with a gap of 1 after each plank.
            const int planks = std::max(3, static_cast<int>(width / 17));
            for (int i = 0; i < planks; ++i) {
              const float from = width * static_cast<float>(i) / static_cast<float>(planks),
                          wide = width / static_cast<float>(planks);
              // The end planks stick out by 3 on both sides. The first starts 3 earlier and is 3
              // longer; the last is 4 longer, because it also fills its own gap. At width 126 the
              // deck runs from -3 to 129.
              pen.solid(
                  pen.block(from - (i ? 0 : 3.f), -4, wide - 1 + (i ? 0 : 3.f) + (i == planks - 1 ? 4.f : 0), 9, 1),
                  mix(0xd8bc8e, 0xc09a6c, scatter(i, .37f)), 0x7c5e42);
            }
          }};
}

// --- Background

struct Flow {
  // Values are given by position, so a new field here changes both lists in the Land object. The
  // sun's height is a share of the picture's height; the sand begins at .5.
  Color high, low, sun, sand, sandLow, dunes, shine;
  float sunHeight;
};

// The sky, sun, dust and dunes come first because the sand then covers everything below the
// horizon, including the lower edge of the dunes.
void paintFlow(Drawing& d, const Flow& flow) {
  const auto [width, height] = d.size();
  const float horizon = height * .5f;
  d.fill(box(d.area()), flow.high, flow.low);
  const Point sun{width * .3f, height * flow.sunHeight};
  d.glow(disc(sun, 20), flow.sun.withAlpha(.6f), 130);
  d.fill(disc(sun, 22), mix(flow.sun, 0xffffff, .7f), mix(flow.sun, 0xffffff, .3f));
  for (int i = 0; i < 8; ++i) {  // dust in the wind
    const Point at{width * scatter(i), horizon + height * (.06f + .36f * scatter(i, .37f))};
    d.fill(ellipse(at, 60 + 80 * scatter(i, .53f), 3 + 5 * scatter(i, .71f)), flow.shine.withAlpha(.3f),
           flow.low.withAlpha(.2f));
  }
  for (int row = 0; row < 2; ++row) {  // dunes on the other bank
    std::vector<Point> edge{{-20, horizon - 10}};
    // Steps of 12 from -20 always pass the right edge before they end. The absolute value of the
    // sine gives round crests with sharp dips. The first row rises 16 to 30 above the horizon and
    // the second, in front, 7 to 16.
    for (float x = -20; x <= width + 20; x += 12)
      edge.push_back({x, horizon + 16 - 9 * static_cast<float>(row) +
                             (14 - 5 * static_cast<float>(row)) *
                                 std::abs(std::sin(x * .0093f + 1.7f * static_cast<float>(row)))});
    edge.push_back({width + 20, horizon - 10});
    d.fill(polygon(edge), mix(flow.dunes, flow.low, row ? .1f : .45f), mix(flow.dunes, flow.sand, .3f));
  }
  d.fill(box({-10, -10, width + 20, horizon + 10}), flow.sand, flow.sandLow);
  for (int i = 0; i < 90; ++i) {  // ripples, wider towards the front
    // One number sets both place and scale: a ripple near the horizon is 20 wide and .8 thick, one
    // at the front up to 112 wide and 2.4 thick.
    const float near = scatter(i, .37f), y = horizon - 2 - (horizon - height * .12f) * near;
    const float x = width * scatter(i), half = 10 + 46 * near;
    const Color ripple = i % 3 ? mix(flow.sand, flow.shine, .7f) : mix(flow.sandLow, flow.dunes, .4f);
    d.fill(line({{x - half, y}, {x - half * .3f, y + 2 * near}, {x + half * .4f, y - 1.4f * near}, {x + half, y}},
                .8f + 1.6f * near),
           ripple.withAlpha(.5f));
  }
  for (int i = 0; i < 4; ++i) {  // whirlpools
    // Depth varies, but the whirlpools are a quarter of the width apart, so they stay well
    // separated.
    const float near = .3f + .6f * scatter(i, .37f), y = horizon - (horizon - height * .14f) * near;
    const Point at{width * (.12f + .25f * static_cast<float>(i) + .06f * scatter(i)), y};
    // The largest ring comes first, or it would cover the smaller ones. Shiny and dark rings
    // alternate and end with a dark centre. At near = .5 the half widths are 37, 30, 23 and 16.
    for (int ring = 4; ring > 0; --ring) {
      const float half = (9 + 7 * static_cast<float>(ring)) * (.5f + near);
      d.fill(ellipse(at, half, half * .2f), ring % 2 ? flow.sandLow.withAlpha(.55f) : flow.shine.withAlpha(.35f));
    }
  }
  d.grain(.05f, 70, 9);
}

void sunken(const Pen& pen, int which) {
  // Numbers divisible by 3, including 0, give a coin with a square hole; the others give a stone
  // whose size and colour vary with the number.
  if (which % 3 == 0) {  // a coin
    pen.solid(pen.ellipse(0, 0, 4, 4), 0xf0cc60, 0x9a7030);
    return pen.flat(pen.block(-1.2f, -1.2f, 2.4f, 2.4f, .2f), 0x7c5a30);
  }
  const float half = 5 + 5 * scatter(which, .37f);
  pen.solid(pen.ellipse(0, 0, half, half * .6f), mix(kStone, 0xb8a070, scatter(which)), kStoneDark);
}

// The second background lowers the sun from .82 to .6 of the height, close to the horizon. The
// post repeats the values of kWood and kWoodDark as plain numbers, so a change to those constants
// does not reach it.
const Land river({.name = "river",
                  .soil = {0xf2e2a8, 0xd8bc7c, 0x9a7a48, 0xfaf0c8, 0xdcc690, 0xc8ac70, 0x6e5636},
                  .earth = holding(sunken),
                  .sky = under(paintFlow, {0x8ccac0, 0xf4efc4, 0xffe89a, 0xe2c684, 0xa8844e, 0xb89a68, 0xfff4cc, .82f}),
                  .lastSky = under(paintFlow,
                                   {0x3a3a62, 0xe09a72, 0xffb070, 0xb07c62, 0x5c3e48, 0x70505c, 0xffc894, .6f}),
                  .light = 0xf0e4b8,
                  .lastLight = 0xe8b8a0,
                  .flame = 0xd0ffae,
                  .things = {{'T', {{84, 108}, {42, 5}, drownedTree}},
                             {'h', {{66, 112}, {33, 5}, stele}},
                             {'b', {{48, 38}, {24, 4}, reeds}},
                             {'r', {{42, 22}, {21, 5}, pebbles}},
                             {'l', {{34, 52}, {12, 5}, buoy}},
                             {'f', {{60, 30}, {30, 5}, piles}}},
                  .far = "tp",
                  .air = 0xf0ecca,
                  .terrace = jetty,
                  .post = {.light = 0xb08a62, .dark = 0x54382c, .half = 4, .part = 40, .ring = 0xe0c89c}});

}  // namespace
}  // namespace art
