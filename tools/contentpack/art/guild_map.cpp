/*
 * Draws the guilds' map: three tall background pictures, and small pieces of scenery to place on
 * it. The backgrounds are painted and finished at once, while a Scenery holds a function that
 * draws later with the pen it is given. An island is always drawn by drawIsle, whether it belongs
 * to a guild or is seen from a distance, and gets its tiles from the colour table through
 * colourOf. The table of yields supplies both the separate signs and the distant islands.
 */
#include "tools/contentpack/art/guild_map.h"

#include "tools/contentpack/art/brushes/houses.h"
#include "tools/contentpack/art/brushes/symbols.h"

namespace art {
namespace {

using contentpack::PictureEntry;

constexpr float kWidth = 720;
constexpr Size kFar{kWidth, 896}, kMiddle{kWidth, 1312}, kNear{kWidth, 1712};

/// The sky, from dawn at the bottom to night at the top.
engine::Image paintHeights() {
  Drawing d(kFar);
  const auto [width, height] = d.size();
  // Each band starts with the colour in which the band below ends, so the sky has no visible step.
  // The extra half pixel of height closes the seam between two bands.
  constexpr struct {
    float from, to;
    Color low, high;
  } kSky[] = {{0, .3f, 0xfff0d8, 0x9ad4f4}, {.3f, .62f, 0x9ad4f4, 0x3f78cc}, {.62f, 1, 0x3f78cc, 0x141a4c}};
  for (const auto& [from, to, low, high] : kSky)
    d.fill(box({0, height * from, width, height * (to - from) + .5f}), high, low);
  d.glow(disc({width * .5f, 20}, 60), Color(0xfffbe2, .8f), 220);
  for (int i = 0; i < 130; ++i) {
    // The square root moves values between 0 and 1 upwards, so stars become denser towards the
    // top: .25 gives .58 + .42 * .5 = .79. The opacity rises with the height too, from about .15
    // to .95.
    const float up = .58f + .42f * std::sqrt(scatter(i, .37f));
    d.fill(disc({width * scatter(i), height * up}, .5f + .9f * scatter(i, .53f)), Color(0xffffff, (up - .5f) * 1.9f));
  }
  const Point moon{width * .73f, height * .9f};
  d.glow(disc(moon, 22), Color(0xbcd0ff, .55f), 90);
  d.fill(disc(moon, 23), 0xfffdf0, 0xe2e4f6);
  // Three rows of mountains from far to near. Nearer rows are lower on the whole and have stronger
  // colours, so they cover the foot of the hazy ones behind.
  for (int row = 0; row < 3; ++row)
    for (int i = 0; i < 8; ++i) {
      const float near = static_cast<float>(row) / 2, half = 60 + 40 * scatter(i + row);
      // The feet lie 300 below the tip. As the highest tip is at 210 + 90 = 300, no foot shows
      // above the lower edge.
      const Point tip{width * (static_cast<float>(i) + scatter(i + 5 * row)) / 7.6f,
                      210 - 60 * near + 90 * scatter(i + 3 * row, .37f)};
      d.fill(polygon({tip + Point{-half, -300}, tip + Point{-half * .4f, -50}, tip, tip + Point{half * .3f, -34},
                      tip + Point{half, -300}},
                     7),
             mix(0xa4c8e4, 0x6a9cc4, near), mix(0xffecd8, 0xb8d4dc, near));
    }
  d.grain(.03f, 90, 20);
  return d.finish();
}

// The factor `solid` scales the opacity of glow and body together, so that a bank can fade as a
// whole.
void bank(Drawing& d, Point foot, float size, float solid) {
  const Shape shape = cloud(foot, size);
  d.glow(shape, Color(0xffffff, .2f * solid), 8);
  d.fill(shape, Color(0xffffff, .92f * solid), Color(0xd0e0f4, .5f * solid));
}

/// Distant temples on floating rocks, and clouds.
engine::Image paintTemples() {
  Drawing d(kMiddle);
  const auto [width, height] = d.size();
  for (int i = 0; i < 13; ++i) {
    // The rocks climb from .07 to about .89 of the height, odd ones at the left and even ones at
    // the right.
    const float y = height * (.07f + .068f * static_cast<float>(i)),
                x = width * (i % 2 ? .12f + .2f * scatter(i) : .7f + .2f * scatter(i));
    const Pen pen{d, {x, y}, .55f + .25f * scatter(i, .37f), box(d.area())};
    const float up = y / height;
    // The air is pale at the bottom and dark blue at the top. Each colour of a temple is mixed
    // with half of it, which makes the temple look distant and fits it to its height.
    const Color air = mix(0xdcecf8, 0x3a5ca8, up);
    const auto seen = [&](Color own) { return mix(own, air, .5f); };
    d.fill(pen.face({{-46, 0}, {46, 0}, {30, -16}, {14, -24}, {4, -52}, {-10, -30}, {-30, -18}}, 3), seen(0x9a8ca0),
           seen(0x54507c));
    d.fill(pen.ellipse(0, 0, 47, 7), seen(0xa4d48c), seen(0x4f8c68));
    for (int storey = 0; storey < 3; ++storey) {
      const float half = 22 - 6 * static_cast<float>(storey), foot = 4 + 17 * static_cast<float>(storey);
      d.fill(pen.block(-half * .7f, foot, half * 1.4f, 11, 0), seen(0xfff0d0), seen(0xd08a5a));
      // One half of a roof; the other half is its mirror image. It begins at -1 instead of 0, so
      // that the halves overlap and leave no line in the middle.
      const Shape side = pen.face(
          {{-1, foot + 10}, {half, foot + 10}, {half + 7, foot + 15}, {half * .5f, foot + 18}, {-1, foot + 19}}, .6f);
      d.fill(side | flipped(side, pen.at(0, 0), true, false), seen(i % 2 ? 0xf0a05a : 0x8ac4f0),
             seen(i % 2 ? 0x9c4422 : 0x2f62a0));
    }
  }
  for (int i = 0; i < 22; ++i)
    bank(d, {width * scatter(i, .37f), height * static_cast<float>(i) / 22 - 10}, 110 + 120 * scatter(i),
         .75f - .5f * static_cast<float>(i) / 22);
  return d.finish();
}

/// The nearest layer: clouds at both sides, and a line of light between the guilds.
engine::Image paintVein() {
  Drawing d(kNear);
  const auto [width, height] = d.size();
  std::vector<Point> vein;
  for (int i = 0; i <= 60; ++i) {
    const float part = static_cast<float>(i) / 60;
    // 19 radians are about three full swings. Their width shrinks with the square of the height,
    // so the line ends in the middle at the top.
    vein.push_back({width / 2 + 120 * std::sin(part * 19) * (1 - part * part), (height - 70) * part});
  }
  d.glow(line(vein, 1.6f), Color(0x8af0ff, .4f), 9);
  d.fill(line(vein, 1.6f), Color(0xffffff, .55f));
  for (int i = 0; i < 18; ++i) {
    const float y = height * static_cast<float>(i) / 18, size = 130 + 90 * scatter(i);
    // The banks alternate between the sides, with their feet close to the edge, and fade from .95
    // below to about .38 above.
    bank(d, {i % 2 ? -size * .1f + 20 : width + size * .1f - 20, y - 20}, size, .95f - .6f * y / height);
  }
  for (int i = 0; i < 9; ++i) bank(d, {width * static_cast<float>(i) / 8, -34}, 170, .95f);
  return d.finish();
}

// The position in this table is the colour number used by the islands, the banners and the column
// `isle` of kYields, so a new order changes them all.
constexpr Dye kColours[kIsles] = {{"earth", 0xe0b080, 0xa86c3c, 0x5a3016}, {"slate", 0xd4dce4, 0x8c9aa8, 0x465260},
                                  {"leaf", 0xb4e668, 0x5fae2b, 0x2b6a12},  {"sea", 0x9adcff, 0x3f97d8, 0x1a4f8e},
                                  {"jade", 0xb8fff0, 0x2fc8b0, 0x0e6e68},  {"violet", 0xe0b2ff, 0x9a58d0, 0x552488},
                                  {"rose", 0xffc0dc, 0xe8609c, 0x8c1f54},  {"fire", 0xff9a7a, 0xd63a2c, 0x7e1414},
                                  {"amber", 0xffc861, 0xf08a24, 0xa84a0c}, {"gold", 0xfff6b8, 0xf0c040, 0xa8681a}};

// Numbers outside the table take the nearest end: -1 gives "earth" and 12 gives "gold".
const Dye& colourOf(int colour) { return kColours[std::clamp(colour, 0, kIsles - 1)]; }

// Draws from the rock upwards and from back to front: the trees come before the house, whose
// steps, walls, pillars and roofs follow. The tiles also tint the rock and the trees, so the
// colour can be recognised from the whole island.
void drawIsle(const Pen& pen, const Dye& tiles) {
  fill(pen, pen.face({{-39, 30}, {39, 30}, {33, 19}, {22, 14}, {15, 4}, {5, -3}, {-4, 6}, {-16, 10}, {-31, 18}}, 2),
       {mix(0xb8a4a0, tiles.light, .25f), mix(0x544468, tiles.dark, .3f)});
  for (const float x : {-22.f, -6.f, 9.f, 22.f})
    pen.flat(pen.stroke({{x, 26}, {x + 2, 19}, {x - 1, 13}}, 1), Color(0x2a1a3a, .3f));
  fill(pen, pen.ellipse(0, 31, 41, 6.4f), {0xbce884, 0x5ca448});
  for (const float x : {-32.f, -25.f, 27.f, 34.f}) {
    pen.flat(pen.block(x - .8f, 32, 1.6f, 7, 0), kWoodDark);
    fill(pen, pen.ellipse(x, 41, 5.6f, 6), {mix(0xd0f0a0, tiles.light, .5f), mix(0x4f9640, tiles.full, .5f)});
  }
  fill(pen, pen.block(-21, 31, 42, 4, .8f), kStone);
  fill(pen, pen.block(-17, 34, 34, 14, 0), kPlaster);
  for (const float x : {-15.f, -6.f, 6.f, 15.f}) fill(pen, pen.block(x - 1.4f, 34, 2.8f, 15, .4f), kPillar);
  pen.flat(pen.block(-3.6f, 34, 7.2f, 11, .6f), 0x3a1a0c);
  roof(pen, 48, 20, 11, tiles);
  fill(pen, pen.block(-9, 60, 18, 7, 0), kPlaster);
  roof(pen, 66, 11, 9, tiles);
  pen.gold(pen.ellipse(0, 80, 2, 2.6f));
}

}  // namespace

std::vector<engine::Image> paintGuildMap() { return {paintHeights(), paintTemples(), paintVein()}; }

// The origin is 6 above the lower edge, which leaves space for the tip of the rock at -3. The
// colour is captured by copy, since the function runs after this call has ended.
Scenery guildIsle(int colour) {
  return {{96, 92}, {48, 6}, [=](const Pen& pen) { drawIsle(pen, colourOf(colour)); }};
}

Scenery isleBanner(int colour) {
  return {{18, 30}, {3, 2}, [=](const Pen& pen) {
            const Dye& dye = colourOf(colour);
            fill(pen, pen.block(-.8f, 0, 1.6f, 26, .4f), kLeather);
            pen.solid(pen.face({{.6f, 25}, {11, 23}, {9, 18}, {12, 13}, {.6f, 12}}, .6f), dye.light, dye.dark);
            pen.gold(pen.ellipse(0, 26.4f, 1.4f, 1.4f));
          }};
}

Scenery isleCloud() {
  return {{60, 22}, {30, 4}, [](const Pen& pen) {
            const Shape shape = pen.ellipse(-14, 4, 11, 5) | pen.ellipse(0, 7, 12, 8) | pen.ellipse(14, 4, 12, 5) |
                                pen.ellipse(0, 3, 24, 4);
            pen.drawing.glow(shape, Color(0xffffff, .3f), 2);
            pen.drawing.fill(shape, Color(0xffffff, .96f), Color(0xd6e6f6, .85f));
          }};
}

// paintFairyIsland picks rows by position, so their order matters as much as their names. The sign
// can differ from the kind: "aura" shows "magic_weapon".
static constexpr struct {
  std::string_view kind;
  const char* sign;
  Color light, dark;
  int isle;  // colour of the island with this product, as for `guildIsle`
} kYields[] = {{"spirit", "spirit", 0xe0c4ff, 0x5030b0, 5},     {"point", "point", 0xfff0ae, 0xb87a1c, 9},
               {"aura", "magic_weapon", 0xc4fff4, 0x1f8a96, 4}, {"exploit", "exploit", 0xf4f6fa, 0x66707e, 7},
               {"ghost_coin", "point", 0xd0e0f0, 0x3a5874, 1},  {"material", "jwel", 0xc8f0a0, 0x3a7a34, 2}};

// The kind must be one of those in kYields. The drawing function keeps a pointer to the row, which
// stays valid because the table is static.
Scenery yieldOf(std::string_view kind) {
  const auto* own =
      std::find_if(std::begin(kYields), std::end(kYields), [&](const auto& one) { return one.kind == kind; });
  return {{20, 20}, {10, 10}, [=](const Pen& pen) {
            const Shape sign = symbol(own->sign, pen.at(0, 0), 8 * pen.unit);
            pen.drawing.glow(sign, own->light.withAlpha(.6f), 3);
            pen.solid(sign, own->light, own->dark);
          }};
}

Scenery yieldSack() {
  return {{34, 32}, {17, 2}, [](const Pen& pen) {
            fill(pen, pen.ellipse(0, 10, 13, 10.6f), {0xf4e0b4, 0xa8844c});
            fill(pen, pen.face({{-6, 19}, {6, 19}, {10, 27}, {3, 25}, {-3, 25}, {-10, 27}}, 1), {0xf4e0b4, 0xa8844c});
            pen.flat(pen.block(-6.6f, 18, 13.2f, 2.4f, 1), 0xd03a24);
          }};
}

void paintFairyIsland(Drawing& d, const PictureEntry& wanted) {
  const int level = wanted.number();
  // The digit right after the prefix chooses the product: 3 gives "exploit", and 7 gives 7 % 6 =
  // 1, "point". The name has to start with the prefix, as just its length is used.
  const auto& own =
      kYields[static_cast<size_t>(wanted.name[std::string_view("swm_build_").size()] - '0') % std::size(kYields)];
  // The scale grows by .06 with each level, from .48 at level 1 to .72 at level 5. The sign below
  // grows by one unit for each level, apart from the pen's scale.
  const Pen pen{d, {d.size().width / 2, 3}, .42f + .06f * static_cast<float>(level), box(d.area())};
  drawIsle(pen, colourOf(own.isle));
  d.solid(symbol(own.sign, pen.at(0, 17), 6 + static_cast<float>(level)),
          {.top = own.light, .bottom = own.dark, .bevel = .8f, .light = .4f, .outlineWidth = .8f});
}

}  // namespace art
