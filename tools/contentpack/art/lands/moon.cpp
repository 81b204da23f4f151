/*
 * Paints a land on the moon, with a large earth in its sky. Object painters draw around an origin
 * near their foot, roof makes platforms of a requested width, and paintMoon fills the background
 * from the values in a Night. The Land constant ties these together and registers them when it is
 * constructed. Symmetrical roofs are made from one half and its mirror image, and scatter, fed
 * with loop counters, varies repeated details. Fills are layered from back to front, so moving a
 * call changes what hides what.
 */
#include "tools/contentpack/art/hero_look.h"
#include "tools/contentpack/art/lands/land.h"

// The palace on the moon, with laurel trees and blue roofs.

namespace art {
namespace {

constexpr Color kJade(0xf0f6ff), kJadeDark(0x7c8cc4), kTile(0x86a8f0), kTileDark(0x2c3c86), kSilver(0xd6dcf2),
    kSilverDark(0x585a94), kBloom(0xffe89a), kWindow(0xffdf94);

// --- Objects

/// The laurel tree, with a cut in its trunk.
void laurel(const Pen& pen) {
  // The side branches end near (-25, 60) and (30, 58), within the outer crowns, which are drawn
  // later and hide the tips.
  pen.solid(pen.face({{-15, -3},
                      {-8, 12},
                      {-9, 32},
                      {-25, 60},
                      {-20, 63},
                      {-4, 44},
                      {2, 70},
                      {8, 70},
                      {8, 44},
                      {25, 62},
                      {30, 58},
                      {11, 32},
                      {8, 12},
                      {16, -3}},
                     1.6f),
            kSilver, kSilverDark);
  pen.flat(pen.face({{-9, 18}, {1, 21}, {-8, 25}}, .4f), 0x3c3c74);
  // The two small crowns come last and close the gaps between the three large ones in front of the
  // fork.
  constexpr struct {
    float x, y, size;
  } kCrowns[] = {{-29, 67, 17}, {30, 66, 17}, {2, 84, 23}, {-9, 66, 14}, {13, 66, 14}};
  // The counter k turns each crown's ring and shifts its flowers, so that the crowns do not look
  // alike.
  for (int k = 0; const auto& [x, y, size] : kCrowns) {
    Shape crown = pen.ellipse(x, y, size, size * .7f);
    for (int i = 0; i < 8; ++i) {
      // Eight tufts stand 45 degrees apart, turned by 20 per crown: tuft 2 of crown 1 is at 110
      // degrees. They are joined to the crown before filling, so the foliage is shaded as one mass
      // without inner edges.
      const Point at = onCircle({x, y}, size * .8f, 45 * static_cast<float>(i) + 20 * static_cast<float>(k));
      crown = crown | pen.ellipse(at.x, y + (at.y - y) * .75f, size * .36f, size * .3f);
    }
    pen.solid(crown, 0x9cd0d8, 0x2e5c8c);
    for (int i = 0; i < 11; ++i) {
      // The golden angle of 137.5 degrees keeps neighbouring flowers apart, and the square root
      // pushes them outwards so they do not crowd in the middle. Of the eleven, numbers 0, 4 and 8
      // are white.
      const Point at = onCircle({x, y}, size * 1.02f * std::sqrt(scatter(i + k)), 137.5f * static_cast<float>(i));
      pen.flat(pen.ellipse(at.x, y + (at.y - y) * .75f, 1.7f, 1.4f), i % 4 ? kBloom : Color(0xffffff));
    }
    ++k;
  }
}

/// A hall with lit windows.
void hall(const Pen& pen) {
  pen.solid(pen.block(-42, -4, 84, 6, 1) | pen.block(-37, 1, 74, 5, 1), kJade, kJadeDark);
  pen.solid(pen.block(-31, 6, 62, 34, 1), 0xc4d0f6, 0x6a78b8);
  // Windows at -22, 0 and 22 lie between the pillars drawn afterwards; each is 10 wide, which
  // leaves room beside them.
  for (const float x : {-22.f, 0.f, 22.f}) {
    pen.drawing.glow(pen.block(x - 5, 10, 10, 22, 4), kWindow.withAlpha(.5f), 4 * pen.unit);
    pen.flat(pen.block(x - 5, 9, 10, 23, 4), kWindow);
    pen.flat(pen.stroke({{x, 9}, {x, 31}}, 1) | pen.stroke({{x - 5, 20}, {x + 5, 20}}, 1), 0x6a78b8);
  }
  for (const float x : {-32.f, -11.f, 11.f, 32.f}) pen.solid(pen.block(x - 1.8f, 5, 3.6f, 36, .6f), kJade, kJadeDark);
  // Draws the right half and joins it to its mirror image. The half starts at -4, beyond the
  // middle, so that the two overlap and no seam appears. The mirror point goes through pen.at
  // because the finished shape is already in the drawing's coordinates.
  const auto roof = [&](float y, float half, float high) {
    const Shape side = pen.face({{-4, y},
                                 {half, y},
                                 {half + 13, y + 9},
                                 {half + 5, y + 10},
                                 {half * .66f, y + high * .6f},
                                 {half * .4f, y + high},
                                 {-4, y + high}},
                                1.2f);
    pen.solid(side | flipped(side, pen.at(0, 0), true, false), kTile, kTileDark);
  };
  // The lower roof spans 39 to 59, the upper wall starts at 57 in front of it, and the upper roof
  // at 66 covers that wall's top. Changing one height means shifting all that follows, up to the
  // ball at 85.
  roof(39, 36, 20);
  pen.solid(pen.block(-13, 57, 26, 10, 1), 0xc4d0f6, 0x6a78b8);
  roof(66, 17, 16);
  pen.solid(pen.ellipse(0, 85, 4, 4), 0xffffff, 0xa8b8ec);
}

void frostFlowers(const Pen& pen) {
  for (int i = 0; i < 9; ++i) {
    // Stems stand from -17 to 16.6 at the top and are drawn in to 80 percent at the foot, so the
    // bunch spreads outwards.
    const float x = -17 + 4.2f * static_cast<float>(i), top = 8 + 11 * scatter(i, .37f);
    pen.flat(pen.stroke({{x * .8f, -2}, {x, top}}, 1.2f), 0x6a8cc4);
    // Odd stems stay bare, leaving five flowers on nine stems.
    if (i % 2) continue;
    for (int leaf = 0; leaf < 5; ++leaf) {
      const Point at = onCircle({x, top + 1}, 2.6f, 72 * static_cast<float>(leaf));
      pen.flat(pen.ellipse(at.x, at.y, 1.7f, 1.7f), 0xf4f8ff);
    }
    pen.flat(pen.ellipse(x, top + 1, 1.2f, 1.2f), kBloom);
  }
}

void crater(const Pen& pen) {
  pen.solid(pen.face({{-19, -3}, {-16, 7}, {-7, 13}, {6, 13}, {15, 8}, {19, -3}}, 3), 0xdce4fa, 0x6e7cb4);
  // Only the first entry names its type, which lets the others be plain braces.
  for (const auto& [x, y, size] : {std::array{-5.f, 8.f, 4.6f}, {7.f, 5.f, 3.f}, {-11.f, 2.f, 2.4f}}) {
    pen.flat(pen.ellipse(x, y, size, size * .6f), 0x5c6aa4);
    // The lighter floor is smaller and lower than the dark hollow, leaving shadow under the upper
    // rim. At size 3 the dark edge is about 1.1 high at the top and .1 at the bottom.
    pen.flat(pen.ellipse(x, y - size * .16f, size * .8f, size * .4f), 0x93a2d4);
  }
}

/// A lamp in the shape of a hare.
void hareLamp(const Pen& pen) {
  pen.solid(pen.block(-11, -2, 22, 5, 1.4f), kJade, kJadeDark);
  pen.solid(pen.ellipse(0, 10, 9, 9), 0xffffff, 0xb4c0ec);
  // The ears come before the head, which covers their roots at y = 25.
  for (const float side : {-1.f, 1.f})
    pen.solid(pen.stroke({{side * 3, 25}, {side * 5, 38}}, 4.4f), 0xffffff, 0xb4c0ec);
  pen.drawing.glow(pen.ellipse(0, 22, 6, 6), kWindow.withAlpha(.7f), 8 * pen.unit);
  pen.solid(pen.ellipse(0, 22, 7.6f, 7), 0xfffbe6, 0xf6d488);
  for (const float side : {-1.f, 1.f}) pen.flat(pen.ellipse(side * 3, 23, 1.1f, 1.5f), 0xd04c6c);
}

void railing(const Pen& pen) {
  for (const float x : {-24.f, -8.f, 8.f, 24.f}) {
    pen.solid(pen.block(x - 2.2f, -2, 4.4f, 17, 1), kJade, kJadeDark);
    pen.solid(pen.ellipse(x, 16, 3, 3.4f), 0xffffff, 0xa8b8ec);
  }
  pen.solid(pen.block(-28, 10, 56, 2.8f, 1) | pen.block(-28, 1, 56, 2.8f, 1), kJade, kJadeDark);
  // Rings sit halfway between the posts. They span 3.4 to 10.6 and so just overlap the rails,
  // whose facing edges are at 3.8 and 10.
  for (const float x : {-16.f, 0.f, 16.f}) pen.solid(border(pen.ellipse(x, 7, 3.6f, 3.6f), 1.2f), kJade, kJadeDark);
}

/// A platform: a roof from the ridge to the eaves.
Scenery roof(float width) {
  // Leaves 22 units on both sides for eaves that reach 19 past the ends, and 44 below the origin
  // for the roof and the wall under it. Width is copied into the painter, which outlives this
  // call.
  return {
      {width + 44, 58}, {22, 44}, [=](const Pen& pen) {
        const float middle = width / 2;
        pen.solid(pen.block(10, -36, width - 20, 10, 1), 0x8a9ad0, 0x4a5698);
        // The right half begins 2 before the middle, so it overlaps its mirror image there.
        const Shape half = pen.face(
            {{middle - 2, 0}, {width - 2, 0}, {width + 5, -12}, {width + 19, -20}, {width + 8, -26}, {middle - 2, -28}},
            1.6f);
        pen.solid(half | flipped(half, pen.at(middle, 0), true, false), kTile, kTileDark);
        // Width must be at least 9, because tiles serves as a divisor.
        const int tiles = static_cast<int>(width / 9);
        for (int i = 0; i <= tiles; ++i) {
          // Part runs from -1 at the left end through 0 to 1 at the right. A width of 90 gives 10
          // tiles and 11 seams, from x = 5 to 85; the middle one is straight and the outer ones
          // lean outwards by up to 8.
          const float part = 2 * static_cast<float>(i) / static_cast<float>(tiles) - 1,
                      x = middle + part * (middle - 5);
          pen.flat(pen.stroke({{x, -4}, {x + part * 8, -24}}, 1.3f), Color(0x1e2a68, .55f));
          pen.solid(pen.ellipse(x + part * 9, -26, 2.4f, 2.4f), 0xb8ccff, 0x4a60b4);
        }
        // The ridge is drawn over the upper ends of the seams, which start at y = -4.
        pen.solid(pen.block(-5, -4, width + 10, 8, 2), kJade, kJadeDark);
        for (const float end : {-4.f, width + 4}) {
          // The left end is recognised by its negative x; side then mirrors one set of points for
          // both horns.
          const float side = end < 0 ? -1.f : 1.f;
          pen.solid(pen.face({{end - side * 3, -4},
                              {end + side * 5, -3},
                              {end + side * 8, 9},
                              {end + side * 2, 4},
                              {end - side * 4, 4}},
                             1),
                    0xffffff, 0x93a6e0);
        }
      }};
}

// --- Background

struct Night {
  // Far and near colour the ground, from the rearmost row to the foremost.
  Color high, low, far, near;
  Point earth;  // relative to the size of the sky
  // Radius of the earth in drawing units; unlike its position it does not follow the size of the
  // picture.
  float size;
};

void paintMoon(Drawing& d, const Night& night) {
  const auto [width, height] = d.size();
  d.fill(box(d.area()), night.high, night.low);
  d.glow(line({{-40, height * .5f}, {width * .4f, height * .74f}, {width + 40, height * .96f}}, 6),
         Color(0xb0b8ff, .22f), 60);
  for (int i = 0; i < 150; ++i) {
    const Point at{width * scatter(i), height * (.3f + .7f * scatter(i, .37f))};
    // Multiplying two scattered values favours small stars over large ones.
    d.fill(disc(at, .5f + .9f * scatter(i, .53f) * scatter(i, .71f)), Color(0xf0f4ff, .4f + .6f * scatter(i, .29f)));
  }
  // The earth in the sky.
  const Point earth{width * night.earth.x, height * night.earth.y};
  // Also serves as a mask: the intersections below cut continents and clouds off at the edge of
  // the disc.
  const Shape ball = disc(earth, night.size);
  d.glow(ball, Color(0x9cd0ff, .6f), night.size * .7f);
  d.fill(ball, 0x9ce0f6, 0x2c60b8);
  for (int i = 0; i < 7; ++i) {
    // Steps of 137.5 degrees spread the continents around the centre, at distances scaled by .75
    // of the radius.
    const Point at = earth + onCircle({}, night.size * .75f * scatter(i, .37f), 137.5f * static_cast<float>(i));
    d.fill(ball & (ellipse(at, night.size * .3f, night.size * .16f) |
                   ellipse(at + Point{night.size * .16f, night.size * .12f}, night.size * .18f, night.size * .14f)),
           0xb4dc94, 0x5ca07c);
  }
  for (int i = 0; i < 5; ++i)
    d.fill(ball & ellipse(earth + Point{night.size * (scatter(i) - .5f),
                                        night.size * (-.7f + .34f * static_cast<float>(i))},
                          night.size * .6f, night.size * .06f),
           Color(0xffffff, .7f));
  // What remains of the ball outside a slightly larger disc, shifted up and to the left, is the
  // night side at the lower right. With size 30 the shift is about 7.7 and the shadow at most 30 +
  // 7.7 - 31.2 = 6.5 wide.
  d.fill(ball - disc(earth + Point{-night.size * .2f, night.size * .16f}, night.size * 1.04f),
         night.high.withAlpha(.6f));
  for (int row = 0; row < 3; ++row) {  // craters, with halls between them
    // The rows go from back to front: feet at .34, .21 and .08 of the height, with near at 0, .5
    // and 1.
    const float near = static_cast<float>(row) / 2, foot = height * (.34f - .13f * static_cast<float>(row));
    const Color colour = mix(night.far, night.near, near);
    for (int i = 0; i < 5; ++i) {
      // Each object keeps to its own fifth of the width. Adding 5 * row gives every row different
      // values, so the rows do not repeat.
      const float x = width * (static_cast<float>(i) + .2f + .6f * scatter(i + 5 * row)) / 5, size = 20 + 16 * near;
      // Halls and craters alternate, and the row shifts the pattern: halls take places 0, 2 and 4
      // in the first row, 1 and 3 in the second.
      if ((i + row) % 2 == 0) {
        for (int storey = 0; storey < 3; ++storey) {
          // Storeys shrink from .8 to .4 of size and rise by .62 of it. A roof reaches .7, so the
          // next storey overlaps its top and no gap opens.
          const float half = size * (.8f - .2f * static_cast<float>(storey)),
                      y = foot - 6 + size * .62f * static_cast<float>(storey);
          d.fill(box({x - half * .7f, y, half * 1.4f, size * .5f}), mix(colour, night.low, .25f));
          d.fill(box({x - half * .1f, y + size * .12f, half * .2f, size * .24f}, 1), kWindow.withAlpha(.85f));
          d.fill(polygon({{x - half * 1.4f, y + size * .48f},
                          {x + half * 1.4f, y + size * .48f},
                          {x + half * .6f, y + size * .7f},
                          {x - half * .6f, y + size * .7f}},
                         1),
                 colour, mix(colour, kShadow, .3f));
        }
        continue;
      }
      d.fill(polygon({{x - size * 2, foot - 12},
                      {x - size, foot + size * .5f},
                      {x + size, foot + size * .5f},
                      {x + size * 2, foot - 12}},
                     4),
             mix(colour, 0xffffff, .2f), colour);
      d.fill(ellipse({x, foot + size * .46f}, size * .9f, size * .15f), mix(colour, kShadow, .3f));
    }
    // The ground follows the halls and craters to overlap their bottoms; its crest lies 2 above
    // foot and changes sides from row to row.
    d.fill(ellipse({width * (row % 2 ? .3f : .7f), foot - 70}, width * .9f, 72), mix(colour, 0xffffff, .18f), colour);
    for (int i = 0; i < 9; ++i) {
      const Point at{width * scatter(i + 11 * row), foot - 14 - 24 * scatter(i, .37f)};
      const float size = 5 + 12 * scatter(i, .53f);
      d.fill(ellipse(at, size, size * .24f), mix(colour, kShadow, .25f));
      d.fill(ellipse(at - Point{0, size * .07f}, size * .86f, size * .17f), mix(colour, 0xffffff, .1f));
    }
  }
  d.grain(.04f, 50, 10);
}

// Without an earth entry the default paintEarth stays in use. Both skies share one painter, but
// the last level's earth has a radius of 66 instead of 30. T and h also supply the distant objects
// named in far.
const Land moon(
    {.name = "moon",
     .soil = {0xe2eafc, 0xa4b2de, 0x5a68a6, 0xf2f6ff, 0xbcc8e8, 0x98a6d6, 0x3a4480},
     .sky = under(paintMoon, {0x0c1440, 0x5468b4, 0x6a7cc0, 0x404c90, {.72f, .76f}, 30}),
     .lastSky = under(paintMoon, {0x160c3a, 0x8a5cb0, 0x7c60b0, 0x44347c, {.4f, .58f}, 66}),
     .light = 0xa4b4ee,
     .lastLight = 0xd4c4f8,
     .flame = 0xfff0c8,
     .things = {{'T', {{112, 112}, {56, 4}, laurel}},
                {'h', {{108, 98}, {54, 5}, hall}},
                {'b', {{46, 28}, {23, 4}, frostFlowers}},
                {'r', {{42, 22}, {21, 4}, crater}},
                {'l', {{34, 48}, {17, 4}, hareLamp}},
                {'f', {{62, 26}, {31, 4}, railing}}},
     .far = "tp",
     .air = 0x5060a8,
     .terrace = roof,
     .post = {.light = kJade, .dark = kJadeDark, .half = 5, .part = 48, .ring = kSilver, .ringDark = kSilverDark}});

}  // namespace

/// A large pestle of jade.
void paintPestle(Drawing& d, const PictureEntry&) {
  // The origin is the centre of the picture, and the pestle reaches from -25 to 25 around it.
  const Pen pen{d, d.centre(), 1, box(d.area())};
  pen.solid(pen.block(-4, -8, 8, 33, 3), kJade, kJadeDark);
  // The head covers the lower end of the handle, so it has to be drawn after it, and the gold
  // bands after both.
  pen.solid(pen.block(-10, -25, 20, 21, 6), 0xffffff, kJadeDark);
  pen.gold(pen.block(-11, -9, 22, 4, 1.4f) | pen.block(-5, 16, 10, 3, 1));
}

}  // namespace art
