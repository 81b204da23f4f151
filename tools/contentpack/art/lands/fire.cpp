/*
 * Draws a volcanic land: charred objects with glowing cracks, and two separate backgrounds, the
 * mountain from outside and its crater from within. Most glowing parts are built in the same
 * order, a blurred glow first and the bright ember over it. Objects use a Pen's local units with y
 * growing upwards. The two skies place their shapes mainly by fractions of width and height and
 * share ridge and sparks; each paints from back to front, and the ridges hide the lower ends of
 * what stands behind them.
 */
#include <cmath>

#include "tools/contentpack/art/hero_look.h"
#include "tools/contentpack/art/lands/land.h"

// The land below the volcano, with burnt trees and lava.

namespace art {
namespace {

constexpr Color kRock(0x9a848a), kRockDark(0x362832), kCoal(0x6a5450), kCoalDark(0x221418), kEmber(0xff9a3a);

// --- Objects

/// A burnt tree that still glows inside.
void burntTree(const Pen& pen) {
  // Trunk and boughs remain separate shapes only until they are joined and filled as one, so no
  // edges show where a bough leaves the trunk.
  const Shape trunk = pen.face({{-12, -3}, {-7, 14}, {-9, 36}, {-4, 62}, {4, 62}, {7, 36}, {6, 14}, {13, -3}}, 1.8f);
  const Shape boughs = pen.stroke({{-3, 56}, {-14, 74}, {-12, 92}}, 6) | pen.stroke({{2, 58}, {12, 76}, {24, 84}}, 6) |
                       pen.stroke({{-12, 72}, {-28, 80}, {-34, 94}}, 4) |
                       pen.stroke({{12, 75}, {11, 96}, {17, 106}}, 4) | pen.stroke({{-5, 40}, {-22, 50}}, 4.4f) |
                       pen.stroke({{22, 83}, {36, 80}, {42, 88}}, 2.8f);
  pen.solid(boughs | trunk, kCoal, kCoalDark);
  // The glow is painted on the finished trunk, because the crack is meant to light the wood around
  // it. The ember line and its pale core then go on top.
  pen.drawing.glow(pen.stroke({{0, 10}, {-2, 34}}, 2), Color(0xff6a1a, .7f), 6 * pen.unit);
  pen.flat(pen.stroke({{1, 4}, {-3, 16}, {1, 26}, {-2, 40}}, 2.4f), kEmber);
  pen.flat(pen.stroke({{1, 6}, {-2, 16}, {1, 26}}, 1), 0xfff0a8);
  // These points repeat the ends of the strokes above and must be changed with them. The end at
  // (24, 84) is left out because another bough continues from there.
  for (const Point tip : {Point{-12, 92}, Point{-34, 94}, Point{17, 106}, Point{42, 88}, Point{-22, 50}}) {
    pen.drawing.glow(pen.ellipse(tip.x, tip.y, 1.6f, 1.6f), Color(0xff7a1a, .8f), 4 * pen.unit);
    pen.flat(pen.ellipse(tip.x, tip.y, 2, 2), 0xffc25a);
  }
}

/// Columns of basalt, as high as a house.
void columns(const Pen& pen) {
  // Columns are mostly 11 apart and 11.2 wide, so neighbours overlap slightly and no background
  // shows between them.
  constexpr struct {
    float x, top;
  } kColumns[] = {{-34, 34}, {-23, 56}, {-12, 74}, {-1, 62}, {10, 80}, {21, 48}, {31, 28}};
  for (const auto& [x, top] : kColumns) {
    pen.solid(pen.block(x - 5.6f, -4, 11.2f, top + 4, 1), kRock, kRockDark);
    pen.flat(pen.block(x - 4, 0, 2.4f, top - 4, .8f), Color(0xffffff, .14f));
    // The cap is a flattened polygon around the column's upper edge, from top - 3 to top + 3,
    // which makes the column look cut across and seen from a little above.
    pen.solid(
        pen.face({{x - 5.6f, top - 1}, {x - 2.6f, top + 3}, {x + 3, top + 3}, {x + 5.6f, top - 1}, {x, top - 3}}, .6f),
        0xc4aeb0, 0x7c666c);
  }
  pen.drawing.glow(pen.block(-16, -2, 26, 2, 1), Color(0xff6a1a, .9f), 8 * pen.unit);
  // These are the joints between columns: -17.5 lies halfway between those at -23 and -12. Move
  // them together with the columns.
  for (const float x : {-17.5f, -6.5f, 4.5f, 15.5f}) pen.flat(pen.stroke({{x, -2}, {x, 15}}, 1.8f), kEmber);
}

void ashes(const Pen& pen) {
  pen.solid(pen.ellipse(-7, 2, 14, 7) | pen.ellipse(9, 2, 12, 6), 0x9c8a88, 0x4a3a3e);
  for (int i = 0; i < 9; ++i) {
    // For a scatter from 0 to 1 the embers stay between -15 and 16 sideways and between 1 and 7 in
    // height, which keeps them on the heap.
    const float x = -15 + 31 * scatter(i), y = 1 + 6 * scatter(i, .37f);
    pen.drawing.glow(pen.ellipse(x, y, 1, 1), Color(0xff7a1a, .6f), 3 * pen.unit);
    pen.flat(pen.ellipse(x, y, 1.5f, 1.2f), i % 2 ? kEmber : Color(0xffe08a));
  }
  pen.solid(pen.stroke({{-12, 6}, {-4, 13}}, 2.6f) | pen.stroke({{4, 6}, {10, 15}}, 2.2f), kCoal, kCoalDark);
}

void slag(const Pen& pen) {
  pen.solid(pen.face({{-16, -3}, {-14, 8}, {-5, 17}, {7, 14}, {15, 5}, {16, -3}}, 1), kRock, kRockDark);
  pen.drawing.glow(pen.stroke({{-8, 2}, {5, 3}}, 1), Color(0xff6a1a, .5f), 5 * pen.unit);
  // The side crack starts at (-4, 4), a corner of the main one, and both are filled as one shape,
  // so the joint does not show.
  pen.flat(pen.stroke({{-11, 6}, {-4, 4}, {-1, 9}, {5, 3}, {11, 5}}, 1.7f) | pen.stroke({{-4, 4}, {-5, -2}}, 1.5f),
           kEmber);
}

void brazier(const Pen& pen) {
  // The legs lean inwards from 8 to 2.8 and end at 19, behind the bowl that is painted next.
  for (const float x : {-8.f, 8.f}) pen.solid(pen.stroke({{x, -2}, {x * .35f, 19}}, 2.4f), 0x8a7478, 0x2c2026);
  pen.solid(pen.face({{-12, 25}, {12, 25}, {7, 16}, {-7, 16}}, 1.6f), 0x9a8088, 0x3a2a32);
  pen.gold(pen.block(-12.6f, 23.6f, 25.2f, 2.6f, 1));
  const Shape flame = pen.face({{-9, 26}, {-8, 33}, {-3, 37}, {-2, 46}, {4, 38}, {8, 35}, {9, 26}}, 2.4f);
  pen.drawing.glow(pen.ellipse(0, 33, 7, 9), Color(0xff9a2a, .8f), 8 * pen.unit);
  // Drawn directly for its own pair of colours, so it has to be cut to pen.clip here; the glow
  // before it is not cut.
  pen.drawing.fill(flame & pen.clip, 0xffb03a, 0xf2581a);
  pen.flat(pen.face({{-4.6f, 26}, {-3, 32}, {0, 38}, {4, 31}, {4.6f, 26}}, 1.6f), 0xfff2a8);
}

void burntFence(const Pen& pen) {
  for (const float x : {-20.f, -3.f, 17.f})
    pen.solid(pen.face({{x - 3, -2}, {x - 2.6f, 15 + x * .1f}, {x, 19 + x * .1f}, {x + 2.8f, 13}, {x + 3, -2}}, .6f),
              kCoal, kCoalDark);
  pen.solid(pen.stroke({{-25, 10}, {-4, 8}}, 2.8f) | pen.stroke({{-3, 9}, {13, 3}}, 2.8f), kCoal, kCoalDark);
  // The first two embers sit on the broken ends of the rails, the third near the tip of the right
  // post, so they have to move along with those shapes.
  for (const Point p : {Point{-4, 8}, Point{13, 3}, Point{17, 18}}) {
    pen.drawing.glow(pen.ellipse(p.x, p.y, 1, 1), Color(0xff7a1a, .7f), 3 * pen.unit);
    pen.flat(pen.ellipse(p.x, p.y, 1.7f, 1.5f), kEmber);
  }
}

// --- Background

/// A jagged ridge.
Shape ridge(Size area, float foot, float rise, int count, int seed) {
  // Gives a closed shape from below the picture up to the jagged line. count is a divisor and must
  // be above 0; the line runs one step past both edges, so the ends stay out of sight.
  std::vector<Point> edge{{-20, -20}};
  // Odd points are peaks and even ones dips. With a rise of 62 and a scatter from 0 to 1, peaks
  // lie 27.9 to 62 above foot and dips 0 to 21.7, so no dip is higher than a peak. The first
  // index, -1, counts as odd because -1 % 2 is not zero. seed gives each ridge another outline.
  for (int i = -1; i <= count + 1; ++i)
    edge.push_back({area.width * static_cast<float>(i) / static_cast<float>(count),
                    foot + rise * (i % 2 ? .45f + .55f * scatter(i + seed, .37f) : .35f * scatter(i + seed))});
  edge.push_back({area.width + 20, -20});
  return polygon(edge, 1);
}

void smoke(Drawing& d, Point from, float size, Color colour, int seed) {
  for (int i = 0; i < 9; ++i) {
    // The puffs grow as they rise: for size 20 the radius goes from 10 at the mouth to 36 at the
    // end.
    const float part = static_cast<float>(i) / 8, own = size * (.5f + 1.3f * part);
    // The sideways drift grows with the square of part while the height grows evenly, so the plume
    // bends over: for size 20 it has moved by (17, 46) halfway and by (68, 92) at the end.
    const Point at = from + Point{size * 3.4f * part * part, size * 4.6f * part};
    d.fill(ellipse(at, own, own * .72f) |
               ellipse(at + Point{own * .7f, own * .2f * scatter(i + seed)}, own * .7f, own * .5f),
           mix(colour, 0xd8785a, .3f * (1 - part)).withAlpha(.85f - .3f * part), colour.withAlpha(.8f - .35f * part));
  }
}

void sparks(Drawing& d, int count) {
  const auto [width, height] = d.size();
  for (int i = 0; i < count; ++i) {
    // For a scatter from 0 to 1 the sparks stay between .1 and .95 of the height.
    const Point at{width * scatter(i), height * (.1f + .85f * scatter(i, .37f))};
    d.fill(disc(at, .6f + 1.1f * scatter(i, .53f)), Color(i % 3 ? 0xffb04a : 0xfff0a8, .4f + .5f * scatter(i, .71f)));
  }
}

/// A mountain with streams of lava.
void paintVolcano(Drawing& d) {
  const Size area = d.size();
  const auto [width, height] = area;
  d.fill(box(d.area()), 0x4a2030, 0xffa04a);
  const Point mouth{width * .6f, height * .74f};
  d.glow(disc(mouth, 16), Color(0xffc04a, .9f), 120);
  // The smoke starts slightly above the mouth and is painted before the mountain, so the rim
  // covers its root.
  smoke(d, mouth + Point{4, 4}, 20, 0x4a2a34, 3);
  // The slope ends in a straight edge at .16 of the height. The first ridge has its foot at .2 and
  // is filled down past the picture's lower edge, so it hides that edge.
  d.fill(polygon({{width * .1f, height * .16f},
                  {width * .3f, height * .34f},
                  {width * .44f, height * .52f},
                  mouth + Point{-30, 2},
                  mouth + Point{-12, -5},
                  mouth + Point{10, -4},
                  mouth + Point{28, 4},
                  {width * .76f, height * .5f},
                  {width * .88f, height * .32f},
                  {width * 1.06f, height * .16f}},
                 3),
         0x6e3438, 0xa8583c);
  for (const auto& path : {std::vector<Point>{mouth + Point{-4, -4}, mouth + Point{-16, -42}, mouth + Point{-6, -78},
                                              mouth + Point{-42, -130}, mouth + Point{-50, -200}},
                           std::vector<Point>{mouth + Point{8, -4}, mouth + Point{26, -50}, mouth + Point{22, -90},
                                              mouth + Point{66, -150}, mouth + Point{70, -200}}}) {
    // Three passes for each stream: glow, a broad orange band, and a thin bright one on top of it.
    // In another order the core would vanish.
    d.glow(line(path, 5), Color(0xff6a1a, .6f), 12);
    d.fill(line(path, 7), 0xffa02a, 0xf2501a);
    d.fill(line(path, 3), 0xfff0a0, 0xffc04a);
  }
  d.fill(ridge(area, height * .2f, 62, 18, 3), 0x70343a, 0xa04a38);
  // This haze lies between the two ridges: painted after the far one and before the near one, it
  // separates them.
  d.glow(box({-40, height * .16f, width + 80, 6}), Color(0xff8a3a, .5f), 34);
  d.fill(ridge(area, height * .08f, 58, 14, 11), 0x42202a, 0x6e3030);
  sparks(d, 46);
  d.grain(.06f, 50, 24);
}

/// The inside of the mountain, with a lake of fire.
void paintCrater(Drawing& d) {
  const Size area = d.size();
  const auto [width, height] = area;
  const float near = height * .32f, shore = height * .46f;  // the part below is hidden by the ridge
  d.fill(box(d.area()), 0x1c0c18, 0xf2602a);
  d.glow(line({{width * .24f, shore}, {width * .76f, shore}}, 24), Color(0xffc04a, .9f), 130);
  // The centre is above the upper edge of the picture, so only the lower part of the ellipse is
  // visible.
  d.fill(ellipse({width * .5f, height * 1.02f}, width * .2f, 32), 0x8a3a4a, 0x5a2434);  // the opening to the sky
  for (int i = 0; i < 3; ++i) {
    // Within this loop near means closeness from 0 to 1 and hides the outer near, which is a
    // height. The streaks on the lake, after the loop, use the outer one again.
    const float near = static_cast<float>(i) / 2;
    const Color colour = mix(0x7a3034, 0x2a1018, near), lit = mix(colour, 0xff7a2a, .4f);
    for (const float side : {0.f, 1.f}) {
      // The term (side - .5) * 60 puts the outer corner 30 beyond the picture on either side: at
      // -30 on the left and at width + 30 on the right.
      std::vector<Point> edge{{side * width + (side - .5f) * 60, height + 20}};
      for (int k = 0; k <= 9; ++k) {
        // The sine hollows out the wall: without the scatter, the farthest layer reaches in by .33
        // of the width at the top, about .22 halfway down and about .31 at the bottom. side is not
        // part of the index, so the two walls mirror each other.
        const float part = static_cast<float>(k) / 9,
                    in = width * (.33f - .1f * near - .11f * std::sin(part * 3)) + 22 * scatter(k + 5 * i, .37f);
        edge.push_back({side > 0 ? width - in : in, height * (1.04f - 1.1f * part)});
      }
      edge.push_back({side * width + (side - .5f) * 60, -20});
      d.fill(polygon(edge, 2), colour, lit);
    }
  }
  // The lake reaches from below the picture up to shore and covers the feet of the walls.
  d.fill(box({-10, -10, width + 20, shore + 10}), 0xffb03a, 0xf2481a);
  for (int i = 0; i < 26; ++i) {
    // Streaks lie only between near and shore. The ridge painted below starts at .31 of the
    // height, just under near at .32, and would hide lower ones.
    const Point at{width * scatter(i), std::lerp(near, shore, scatter(i, .37f))};
    d.fill(ellipse(at, 12 + 16 * scatter(i, .53f), 2.4f), i % 3 ? Color(0x7a2418, .75f) : Color(0xfff0a0, .9f));
  }
  d.glow(box({-40, shore, width + 80, 3}), Color(0xffd87a, .6f), 26);
  d.fill(ridge(area, height * .31f, 26, 16, 7), 0x38141c, 0x1c0a10);
  sparks(d, 70);
  d.grain(.06f, 50, 24);
}

// Both skies are plain functions of a Drawing, so they need no under() to supply a set of colours.
// In things, the second pair is the painter's origin in its picture: the tree's highest bough ends
// at 106, and with the origin at 5 it needs at least 111 of the 118 units, plus some room for the
// glow.
const Land fire({.name = "fire",
                 .soil = {0xa88a84, 0x6e5654, 0x3a2a30, 0xb49c94, 0x7c6460, 0x8a4a38, 0x2a1418},
                 .earth = cracked(0xff8a2a),
                 .sky = paintVolcano,
                 .lastSky = paintCrater,
                 .light = 0xc07a64,
                 .lastLight = 0xf2b49a,
                 .things = {{'T', {{96, 118}, {46, 5}, burntTree}},
                            {'h', {{84, 92}, {42, 6}, columns}},
                            {'b', {{48, 26}, {24, 6}, ashes}},
                            {'r', {{38, 26}, {19, 5}, slag}},
                            {'l', {{44, 60}, {22, 5}, brazier}},
                            {'f', {{58, 28}, {29, 5}, burntFence}}},
                 .far = "pt",
                 .air = 0x8a4440,
                 .post = {.light = 0x9c888c, .dark = kRockDark, .half = 8, .part = 32, .shafts = 2}});

}  // namespace
}  // namespace art
