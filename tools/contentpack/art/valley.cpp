/*
 * Paints landscape backgrounds: a valley of peaks in two colour schemes, and a bamboo forest by
 * day and by night. Each picture is built from back to front, with the sky first, then the distant
 * shapes, the nearer ones, and grain at the end. Bands of mist between the layers soften their
 * feet and suggest distance, so moving a call changes what is hidden. The two valleys share
 * paintSpring() and differ only in their colours, while both bamboo scenes share stalks(). Most
 * positions are fractions of the drawing's size, but many sizes are fixed lengths.
 */
#include "tools/contentpack/art/brushes/palette.h"
#include "tools/contentpack/art/brushes/terrain.h"
#include "tools/contentpack/art/paint.h"

namespace art {
namespace {

/// A steep, round limestone peak.
void peak(Drawing& d, Point foot, float width, float height, Color top, Color low) {
  // Turns fractions of the peak's size into points. The outline starts at -.1, below the foot, so
  // that hills and mist can cover its base.
  const auto at = [&](float x, float y) { return foot + Point{x * width, y * height}; };
  const Shape rock = polygon({at(-.5f, -.1f), at(-.42f, .4f), at(-.3f, .78f), at(-.12f, .97f), at(.06f, 1),
                              at(.2f, .86f), at(.28f, .6f), at(.42f, .35f), at(.5f, -.1f)},
                             6);
  d.fill(rock, top, low);
  Color lit = mix(top, 0xffffff, .5f);
  lit.a = .35f;
  // Intersecting the rock with a copy moved to the left leaves out a strip along the right flank,
  // which keeps its darker colour. The light fades to nothing towards the foot.
  d.fill(rock & moved(rock, Point{-.16f * width, .02f * height}), lit, Color(0xffffff, 0));
}

void mist(Drawing& d, float y, float height, Color colour) {
  d.glow(box({-40, y, d.size().width + 80, height}, height / 2), colour, height * 2.2f);
}

struct Spring {
  Color high, low, sun, cloud, cloudFoot, far, near, mist, grass;
};

void cloud(Drawing& d, Point at, float size, const Spring& spring) {
  // The puffs are joined into one shape before filling. As the fill is translucent, separate fills
  // would show darker overlaps.
  Shape bank = ellipse(at, size, size * .22f);
  for (int i = 0; i < 4; ++i)
    bank = bank | ellipse(at + Point{size * (-.6f + .4f * static_cast<float>(i)), size * .14f}, size * .3f,
                          size * (.2f + .14f * scatter(i, .37f)));
  d.glow(bank, spring.cloud.withAlpha(.3f), 6);
  d.fill(bank, spring.cloud.withAlpha(.95f), spring.cloudFoot.withAlpha(.75f));
}

/// A hillside with blossoming trees.
void grove(Drawing& d, float foot, float rise, float shift, Color grass, float size, int count) {
  const float width = d.size().width;
  const auto line = [=](float x) {
    // Two waves of different length keep the ridge from looking regular. It stays within 1.4 times
    // `rise` of the foot.
    return foot + rise * (std::sin(x / width * 5 + shift) + .4f * std::sin(x / width * 13 + shift));
  };
  // The shape is a function of the point, negative below the ridge, and that is the side that gets
  // filled.
  d.fill([=](Point p) { return (p.y - line(p.x)) * .9f; }, grass, mix(grass, kShadow, .25f));
  for (int i = 0; i < count; ++i) {
    // Each tree has its own slot of width / count and is only shifted within it, which spreads the
    // trees without large gaps.
    const float x = width * (static_cast<float>(i) + scatter(i)) / static_cast<float>(count),
                own = size * (.7f + .6f * scatter(i, .37f));
    const Point p{x, line(x) + own * .5f};
    const Shape crown = ellipse(p, own, own * .8f) | ellipse(p + Point{-own * .7f, -own * .3f}, own * .7f, own * .55f) |
                        ellipse(p + Point{own * .7f, -own * .25f}, own * .7f, own * .55f);
    // Every fourth tree is green, the others a varying pink. Below, each crown blends towards the
    // grass at its foot.
    const Color colour = i % 4 == 3 ? Color(0x9cc878) : mix(0xf7b6c8, 0xffe3ea, scatter(i, .53f));
    d.fill(crown, mix(colour, 0xffffff, .35f), mix(colour, grass, .35f));
  }
}

}  // namespace

static void paintSpring(Drawing& d, const Spring& spring) {
  const auto [width, height] = d.size();
  d.fill(box(d.area()), spring.high, spring.low);
  d.glow(disc({width * .74f, height * .8f}, 12), spring.sun.withAlpha(.95f), 110);
  // The leading std::tuple fixes the element type of the list; the bare braces after it could not
  // be deduced alone. The first two numbers are fractions of the picture, the third is a length.
  for (const auto& [x, y, size] : {std::tuple(.2f, .86f, 62.f), {.52f, .93f, 40.f}, {.92f, .72f, 54.f}})
    cloud(d, {width * x, height * y}, size, spring);
  constexpr struct {
    float x, width, height;
    // Far peaks must stand before near ones, as the table is painted in order. The first near peak
    // is also the only one with a negative x, which the loop uses to lay the mist between both
    // groups once.
    bool isNear;
  } kPeaks[] = {{.08f, 80, 150, false},  {.3f, 66, 190, false}, {.62f, 74, 165, false}, {.84f, 90, 140, false},
                {-.02f, 120, 150, true}, {.19f, 84, 112, true}, {.46f, 96, 128, true},  {.97f, 130, 160, true}};
  for (const auto& [x, wide, high, isNear] : kPeaks) {
    if (isNear && x < 0) mist(d, height * .26f, 26, spring.mist.withAlpha(.6f));  // behind the nearest peaks
    const Color colour = isNear ? spring.near : spring.far;
    peak(d, {width * x, height * .22f}, wide, high, colour, mix(colour, spring.low, .6f));
  }
  mist(d, height * .24f, 22, spring.mist.withAlpha(.7f));
  grove(d, height * .23f, 12, 1, spring.grass, 9, 34);
  mist(d, height * .16f, 10, spring.mist.withAlpha(.35f));
  grove(d, height * .1f, 10, 3.4f, mix(spring.grass, 0x2f8a2c, .2f), 14, 24);
  d.grain(.05f, 60, 20);
}

void paintValley(Drawing& d, const PictureEntry&) {
  // The colours are matched to the fields of Spring by position alone, so a swapped pair still
  // compiles.
  paintSpring(d, {0x63b4e6, 0xfff2da, 0xfffbe2, 0xffffff, 0xe4f1f8, 0xa9cbd9, 0x6fa79a, 0xfff8ec, 0x9fcf8a});
}

void paintValleyAtDusk(Drawing& d, const PictureEntry&) {
  paintSpring(d, {0x7a64b8, 0xffd6d2, 0xfff0d0, 0xffdce4, 0xe0a4c8, 0xc8a2cc, 0x9a78b0, 0xffe0e6, 0xb4b890});
}

namespace {

/// Rows of bamboo, whose colour changes from `far` to `close`.
void stalks(Drawing& d, Color far, Color close, float haze) {
  const auto [width, height] = d.size();
  constexpr int kRows = 3, kStalks = 17;
  for (int row = 0; row < kRows; ++row) {  // rows of bamboo, the most distant first
    // Runs from 0 for the most distant row to 1 for the closest, giving thicknesses of 4, 6.5 and
    // 9. The division needs kRows to be at least 2.
    const float near = static_cast<float>(row) / (kRows - 1), thick = 4 + 5 * near;
    const Color colour = mix(far, close, near);
    for (int i = 0; i < kStalks; ++i) {
      // The step of 31 exceeds the 17 stalks, so the rows use separate numbers: 0 to 16, 31 to 47
      // and 62 to 78.
      const float x = width * (static_cast<float>(i) + scatter(i + 31 * row)) / kStalks;
      const float lean = 26 * (scatter(i, .37f) - .5f), step = 34 + 12 * near;
      // Starting at or below the bottom edge puts the joints of neighbouring stalks at different
      // heights. Each segment stops 2.5 short of the next, and both follow the same slant.
      for (float y = -step * scatter(i, .53f); y < height; y += step)
        d.fill(line({{x + lean * y / height, y + 1}, {x + lean * (y + step) / height, y + step - 1.5f}}, thick),
               mix(colour, 0xffffff, .12f), colour);
    }
    // Mist follows every row, so the most distant row ends up under three layers and the closest
    // under one.
    mist(d, height * (.12f + .05f * near), 40, Color(0xfff8ec, haze));
  }
}

}  // namespace

void paintBambooForest(Drawing& d, const PictureEntry&) {
  const auto [width, height] = d.size();
  d.fill(box(d.area()), 0x5fa58c, 0xf0f6d2);
  d.glow(disc({width * .6f, height * .86f}, 10), Color(0xfdffe0, .9f), 150);
  stalks(d, 0xc4dfb4, 0x74ad7c, .35f);
  for (int i = 0; i < 4; ++i) {  // sunbeams
    const float x = width * (.25f + .17f * static_cast<float>(i));
    // Each beam widens from 24 at the top to 50 at the ground and fades out on the way down.
    // Painted after the stalks, it falls across them.
    d.fill(polygon({{x + 60, height}, {x + 84, height}, {x - 40, 0}, {x - 90, 0}}, 4), Color(0xfffbd0, .2f),
           Color(0xfffbd0, 0));
  }
  d.fill(ellipse({width * .3f, 0}, width * .5f, 46), 0x9ccc84, 0x6fa868);
  d.fill(ellipse({width * .85f, -6}, width * .45f, 48), 0x92c47c, 0x6fa868);
  d.grain(.05f, 50, 24);
}

void paintBambooByNight(Drawing& d, const PictureEntry&) {
  const auto [width, height] = d.size();
  d.fill(box(d.area()), 0x101a3e, 0x3f5c86);
  for (int i = 0; i < 60; ++i)
    d.fill(disc({width * scatter(i), height * (.4f + .6f * scatter(i, .37f))}, .5f + .7f * scatter(i, .53f)),
           Color(0xe8f0ff, .4f + .6f * scatter(i, .71f)));
  const Point moon{width * .66f, height * .78f};
  // Glow and disc come after the stars and cover those behind the moon.
  d.glow(disc(moon, 24), Color(0xbcd0ff, .55f), 110);
  d.fill(disc(moon, 25), 0xfffdf0, 0xe6e6f4);
  for (const Point spot : {Point{-8, 6}, Point{7, -4}, Point{-2, -12}})
    d.fill(ellipse(moon + spot, 5, 3.6f), Color(0xc6cce0, .55f));
  // The mist in stalks() has a fixed pale colour, so the night uses a haze of .07 instead of .35
  // to stay dark.
  stalks(d, 0x40608a, 0x1c3254, .07f);
  d.fill(ellipse({width * .3f, 0}, width * .5f, 46), 0x1e3a50, 0x14243c);
  d.fill(ellipse({width * .85f, -6}, width * .45f, 48), 0x1a3448, 0x14243c);
  d.grain(.05f, 50, 24);
}

}  // namespace art
