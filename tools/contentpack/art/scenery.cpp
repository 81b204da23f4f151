#include "tools/contentpack/art/paint.h"
#include "tools/contentpack/art/parts.h"
#include "tools/contentpack/art/symbols.h"

namespace art {
namespace {

/// A row of hills: everything below their outline.
Shape hills(float foot, float height, float length, float shift) {
  return [=](Point p) {
    const float x = p.x / length + shift;
    const float rise = .5f + .28f * std::sin(x) + .17f * std::sin(2.3f * x + 1) + .08f * std::sin(5.1f * x + 2);
    return (p.y - foot - height * rise) * .7f;
  };
}

/// One storey after the other, each with a roof that curls up at its ends.
void tower(Drawing& d, Point foot, float width, int storeys, const Dye& roof) {
  const float step = width * .42f;
  d.solid(box({foot.x - width * .55f, foot.y, width * 1.1f, width * .12f}, 1),
          {.top = 0xd9d2c4, .bottom = 0x8f8676, .bevel = 1, .outline = kShadow, .outlineWidth = .5f});
  foot.y += width * .12f;
  for (int i = 0; i < storeys; ++i, foot.y += step, width *= .78f) {
    const Shape wall = box({foot.x - width * .34f, foot.y, width * .68f, width * .34f});
    d.solid(wall, {.top = 0xf0d9a8, .bottom = 0xc08a4e, .outline = kShadow, .outlineWidth = .5f});
    for (const float x : {-.2f, 0.f, .2f})
      d.fill(
          box({foot.x + (x - .05f) * width, foot.y + (i ? .06f : 0) * width, width * .1f, width * .2f}, width * .03f),
          kWoodDark);
    const float y = foot.y + width * .3f;
    const auto at = [&](float x, float up) { return foot + Point{x * width, y - foot.y + up * width}; };
    const Shape right =
        polygon({at(0, 0), at(.42f, 0), at(.62f, .1f), at(.5f, .11f), at(.3f, .2f), at(.16f, .3f), at(0, .3f)});
    d.solid(mirrored(
                [=](Point p) {
                  return right({2 * foot.x - p.x, p.y});
                },
                foot.x),
            {.top = roof.light,
             .bottom = roof.dark,
             .bevel = 1.2f,
             .light = .35f,
             .outline = kShadow,
             .outlineWidth = .7f});
  }
  d.solid(disc({foot.x, foot.y + width * .16f}, width * .09f + .8f),
          {.top = kGoldLight, .bottom = kGoldDark, .outline = kShadow, .outlineWidth = .5f});
}

const char* roofOf(int number) {
  constexpr const char* kRoofs[] = {"red", "blue", "green", "purple", "orange"};
  return kRoofs[number % 5];
}

}  // namespace

void paintLandscape(Drawing& d, const Wanted& wanted) {
  struct Mood {
    Colour high, low, far, near;
  };
  constexpr Mood kMoods[] = {{0x6fb6d8, 0xfbe9c4, 0x86aebb, 0x3f6b4a},  // morning
                             {0x39508e, 0xf3a76f, 0x7a5f8c, 0x3d2f4f},  // evening
                             {0x58253a, 0xf07b3c, 0x7c3030, 0x2f1116},  // the nether world
                             {0x9fc7c9, 0xf4f4e2, 0x9dbcb5, 0x54816d}};
  const auto [width, height] = d.size();
  const bool nether = wanted.name == "world_map_edge.png" || wanted.name == "world_map_bg.png" || wanted.has("7001");
  const Mood& mood = kMoods[nether ? 2 : wanted.number() % 4];
  const float shift = static_cast<float>(wanted.number() % 17);
  d.fill(box(d.area()), mood.high, mood.low);
  const Point sun{width * .72f, height * .74f};
  d.glow(disc(sun, height * .05f), Colour(0xfff6d8, .9f), height * .3f);
  for (int i = 0; i < 4; ++i) {
    const float part = static_cast<float>(i) / 3;
    const Shape row =
        hills(height * (.3f - .12f * static_cast<float>(i)), height * (.5f - .08f * static_cast<float>(i)),
              width * (.09f + .03f * static_cast<float>(i)), shift + 2.1f * static_cast<float>(i));
    d.fill(row, mix(mood.far, mood.near, part), mix(mix(mood.far, mood.near, part), mood.low, .55f));
    Colour mist = mood.low;
    mist.a = .35f;
    d.fill(cloud({width * (.2f + .22f * static_cast<float>(i)), height * (.3f - .07f * static_cast<float>(i))},
                 width * .3f),
           mist);
  }
  d.grain(.08f, 40, 20);
  if (!wanted.caption.empty())
    write(d, wanted.caption, {width / 2, height * .82f}, std::min(26.f, height * .3f), kTitleWords);
}

void paintBuilding(Drawing& d, const Wanted& wanted) {
  const auto [width, height] = d.size();
  const int number = wanted.number();
  if (wanted.has("show") || wanted.has("img_hall")) {
    paintLandscape(d, wanted);
    d.fill(hills(height * .08f, height * .08f, 30, 1), 0x6d8f4c, 0x3f5a2c);
  }
  const float size = std::min(width * .72f, height * .62f);
  tower(d, {width / 2, height * (wanted.has("show") ? .14f : .04f)}, size, size < height * .55f ? 3 : 2,
        dyeFor(roofOf(number)));
  if (wanted.has("locked")) {
    d.fill(box(d.area()), Colour(0, 0));
    d.solid(symbol("lock", d.centre(), 13), kGoldLeaf);
  }
}

void paintIsland(Drawing& d, const Wanted&) {
  const auto [width, height] = d.size();
  const Shape rock = polygon({{width * .06f, height * .62f},
                              {width * .94f, height * .62f},
                              {width * .74f, height * .3f},
                              {width * .55f, height * .04f},
                              {width * .38f, height * .22f},
                              {width * .2f, height * .34f}},
                             2);
  d.solid(rock,
          {.top = 0xb08a62, .bottom = 0x53381f, .bevel = 4, .light = .35f, .outline = kShadow, .outlineWidth = .7f});
  d.solid(ellipse({width / 2, height * .68f}, width * .47f, height * .2f),
          {.top = 0xa9d46a, .bottom = 0x4f8a34, .bevel = 2, .outline = kShadow, .outlineWidth = .7f});
}

void paintCloud(Drawing& d, const Wanted& wanted) {
  const auto [width, height] = d.size();
  const Shape shape = cloud({width / 2, height * .12f}, std::min(width * .95f, height * 2.2f));
  const bool faint = wanted.has("bg") || wanted.has("shading");
  d.glow(shape, Colour(0xffffff, faint ? .15f : .4f), 4);
  d.fill(shape, Colour(0xffffff, faint ? .35f : .95f), Colour(0xd6e6f2, faint ? .1f : .8f));
}

}  // namespace art
