/*
 * Paints the background of the world map and lists the scenery that stands on it. paintWorld works
 * from back to front: sky, glow, cliffs, land, roads and finally the red light at the bottom. y
 * points up, and the lands, paths and places of scenery are measured from the lower edge of the
 * part shown first, so kBelow is added wherever they are used. The land is a single Shape, which
 * cliffs and roads reuse.
 */
#include "tools/contentpack/art/brushes/terrain.h"

// The picture of the world map: land in a sea of clouds, and the glow of purgatory below. The game places the buildings
// on it (Classes/levels/level_obj.cpp).

namespace art {
namespace {

constexpr float kBelow = 192;  // height of the lower part of the map, which is hidden at first

/// Positions and sizes of the land areas.
constexpr struct Land {
  // x and y are the middle. width and height are not sides, but the distances at which the weight
  // of the area has dropped to exp(-1.6), about .2.
  float x, y, width, height;
} kLands[] = {{371, 40, 88, 46},  {480, 74, 74, 44},  {214, 82, 80, 42},  {112, 62, 82, 46},  {56, 158, 62, 56},
              {48, 262, 56, 62},  {44, 352, 60, 58},  {430, 184, 66, 40}, {548, 166, 70, 58}, {536, 276, 76, 60},
              {290, 262, 72, 40}, {364, 388, 66, 44}, {140, 400, 76, 44}, {452, 372, 62, 42}, {240, 452, 90, 44},
              {540, 392, 78, 60}, {300, 60, 80, 34},  {160, 70, 60, 36},  {554, 90, 70, 70},  {20, 90, 60, 90}};

/// Paths between places, relative to the part of the map that is shown first.
const std::vector<std::vector<Point>> kPaths{
    {{371, 40}, {426, 52}, {480, 74}, {530, 112}, {544, 160}, {546, 220}, {528, 270}, {540, 330}, {532, 386}},
    {{371, 40},
     {300, 52},
     {214, 82},
     {160, 62},
     {112, 58},
     {74, 100},
     {60, 152},
     {46, 206},
     {52, 252},
     {40, 300},
     {44, 336}}};

Shape land() {
  return [](Point p) {
    // Waves shift the point before the lookup, which makes the coasts uneven. Both offsets come
    // from the unshifted p.
    p = p + Point{9 * std::sin(p.y * .045f + 1) + 4 * std::sin(p.y * .13f),
                  7 * std::sin(p.x * .05f) + 4 * std::sin(p.x * .11f + 2)};
    float sum = 0;  // round areas that merge into each other
    for (const Land& one : kLands) {
      const float x = (p.x - one.x) / one.width, y = (p.y - kBelow - one.y) / one.height;
      sum += std::exp(-1.6f * (x * x + y * y));
    }
    // Zero at the coast, where the sum is .36, and negative on land. An area that stands alone
    // ends at about .8 of its width from the middle, so at 70 for a width of 88; close neighbours
    // add up and grow together. The factor 52 makes the value roughly a distance in pixels, with a
    // slope of about .8 for a width of 60, as grown and the outline need it.
    return (.36f - sum) * 52;
  };
}

void mountain(const Pen& pen) {
  const Shape peak = pen.face({{-24, 0}, {-13, 17}, {-8, 15}, {0, 34}, {8, 20}, {12, 22}, {25, 0}}, 1.6f);
  pen.solid(peak, 0xc4d2c0, 0x5f8a5c);
  // The cut with peak keeps the shadow inside the mountain's outline.
  pen.flat(pen.face({{0, 34}, {8, 20}, {12, 22}, {25, 0}, {4, 0}, {6, 14}}, 1) & peak, Color(0x2f5a4a, .35f));
  pen.flat(pen.face({{-5, 24}, {0, 34}, {5, 25}, {2, 22}, {0, 25}, {-2, 21}}, .6f), 0xffffff);
}

void wood(const Pen& pen) {
  for (int i = 0; i < 7; ++i) {
    // Trees with an odd number stand 5 lower than the others; trees 1 and 4 bloom.
    const float x = -14 + 4.7f * static_cast<float>(i), y = i % 2 ? 0 : 5, size = 4 + 1.4f * scatter(i);
    const bool blooms = i % 3 == 1;
    const Color light = blooms ? 0xffd6e0 : 0xa4d66c, dark = blooms ? 0xe696b0 : 0x4f8f3e;
    pen.flat(pen.block(x - .7f, y - 1, 1.4f, 5, 0), 0x6a4226);
    const Shape crown = pen.ellipse(x, y + 6, size, size) |
                        pen.ellipse(x - size * .6f, y + 4.4f, size * .6f, size * .6f) |
                        pen.ellipse(x + size * .6f, y + 4.4f, size * .6f, size * .6f);
    pen.drawing.fill(grown(crown, .5f), Color(0x2a4a20, .55f));
    pen.drawing.fill(crown, light, dark);
  }
}

void mist(const Pen& pen) {
  Shape bank = pen.ellipse(0, 0, 34, 5);
  for (int i = 0; i < 5; ++i)
    bank = bank | pen.ellipse(-22 + 11 * static_cast<float>(i), 4, 9 + 3 * scatter(i), 5 + 5 * scatter(i, .37f));
  pen.drawing.glow(bank, Color(0xffffff, .35f), 4);
  pen.drawing.fill(bank, Color(0xffffff, .9f), Color(0xd2e6f4, .75f));
}

}  // namespace

engine::Image paintWorld() {
  Drawing d({608, 688});
  d.fill(box(d.area()), 0x8fd0ee, 0x4a94c8);
  const Shape ground = land();
  d.glow(ground, Color(0xe8fbff, .75f), 16);
  // The same shape, 9 lower: the land drawn next covers it except for a strip below the coasts.
  d.fill(moved(ground, {0, -9}), 0xa9784c, 0x6a4226);  // cliffs
  d.solid(ground,
          {.top = 0xb4dc7c, .bottom = 0x86bf58, .bevel = 7, .light = .3f, .outline = 0x5a7a34, .outlineWidth = .8f});
  d.grain(.16f, 26, 14);
  // path is a copy, since its points are moved and kPaths is const.
  for (auto path : kPaths) {
    for (Point& p : path) p.y += kBelow;
    // Paths lead straight from land to land. The cut 3 inside the coast removes what would cross
    // the clouds.
    const Shape road = line(path, 6) & grown(ground, -3);
    d.fill(grown(road, .9f), Color(0x8a6a3c, .5f));
    d.fill(road, 0xf6e4b4, 0xe2c486);
  }
  // Purgatory below, visible when the map is pulled up.
  d.fill(box({0, 0, 608, 60}), Color(0x5a1420, .9f), Color(0x2a0810, 1));
  // Drawn after the land, so that the glow also lies over the land near the bottom.
  d.glow(box({0, 0, 608, 60}), Color(0x8a2430, .9f), 100);
  return d.finish();
}

const std::vector<WorldThing>& worldThings() {
  // Built at the first call and kept, so the returned reference stays valid.
  static const std::vector<WorldThing> all = [] {
    const Scenery peak{{56, 40}, {28, 3}, mountain}, trees{{40, 22}, {20, 3}, wood}, clouds{{84, 28}, {42, 9}, mist};
    std::vector<WorldThing> all;
    const auto add = [&](const Scenery& thing, std::initializer_list<Point> places) {
      for (const Point p : places) all.push_back({thing, p + Point{0, kBelow}});
    };
    add(peak, {{572, 124},
               {586, 112},
               {16, 118},
               {26, 106},
               {588, 250},
               {578, 300},
               {14, 214},
               {200, 470},
               {286, 468},
               {590, 420},
               {100, 424},
               {176, 420}});
    add(trees, {{322, 62}, {420, 30},  {262, 66},  {520, 66},  {166, 88},  {70, 50},   {150, 40},
                {92, 188}, {456, 168}, {384, 178}, {500, 236}, {324, 246}, {246, 250}, {20, 286},
                {70, 372}, {396, 372}, {330, 410}, {476, 350}, {566, 360}, {250, 438}, {112, 384}});
    // Clouds with a negative y lie in the hidden lower part: -56 becomes 136, which is less than
    // kBelow.
    add(clouds, {{270, 150}, {140, 130}, {372, 118}, {240, 206}, {130, 246}, {392, 246}, {208, 330}, {330, 330},
                 {452, 286}, {300, 10},  {40, 4},    {180, 12},  {470, 10},  {580, 20},  {110, -16}, {250, -20},
                 {390, -18}, {540, -16}, {20, -30},  {330, -44}, {470, -46}, {180, -44}, {70, -56},  {600, -44}});
    return all;
  }();
  return all;
}

}  // namespace art
