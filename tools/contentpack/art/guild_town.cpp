/*
 * Draws the buildings of a guild town and what appears around them: building site, scaffold,
 * shield, fire, signs and the pictures on boards. A building is a function that draws with a pen
 * whose origin is the middle of its foot, so the same code serves the town, the icons and the
 * boards at different scales. The table kHouses connects ids with these functions, and drawHouse
 * is the way to them. Parts are drawn from back to front, so moving a line can hide something.
 */
#include "tools/contentpack/art/brushes/houses.h"
#include "tools/contentpack/art/brushes/symbols.h"
#include "tools/contentpack/art/brushes/terrain.h"
#include "tools/contentpack/art/paint.h"

// The buildings of a guild. Each has a different outline, so that it can be recognised from a distance.

namespace art {
namespace {

constexpr Coat kBrick{0xb9c0c6, 0x6a737c}, kPlank{0xd8a868, 0x8a5a2c}, kBeam{0x9a5f34, 0x4d2a14};
constexpr Coat kBronze{0xe8b860, 0x6e3f16}, kRock{0x9a92b0, 0x3e3654};

/// A base of white stone with stairs.
void plinth(const Pen& pen, float half) {
  fill(pen, pen.block(-half, -3, 2 * half, 10, 1.4f), {0xffffff, 0xb4b0ac});
  pen.flat(pen.block(-half + 2, 4.4f, 2 * half - 4, 1, 0), Color(0x6a6058, .35f));
  for (int step = 0; step < 3; ++step) {
    // The steps become narrower, with half widths of 19, 17 and 15. Each is 3.8 high but just 3.2
    // above the last, so they overlap without a gap.
    const float wide = 19 - 2 * static_cast<float>(step), y = -4 + 3.2f * static_cast<float>(step);
    fill(pen, pen.block(-wide, y, 2 * wide, 3.8f, .6f), kStone);
  }
}

// Hangs down from y. The middle of the lower edge is 2 higher than its corners, which gives the
// forked end.
void ribbon(const Pen& pen, float x, float y, float length, Color colour) {
  pen.solid(
      pen.face({{x - 1.7f, y}, {x + 1.7f, y}, {x + 2.4f, y - length}, {x, y - length + 2}, {x - 1.4f, y - length}},
               .3f),
      lighter(colour), darker(colour));
}

// `side` is 1 or -1 and mirrors the cloth, so that it always blows away from the building when the
// pole stands on that side.
void flag(const Pen& pen, float x, float side, const Dye& dye) {
  fill(pen, pen.block(x - 1.2f, -2, 2.4f, 82, .6f), kLeather);
  pen.solid(pen.face({{x, 78}, {x + side * 17, 74}, {x + side * 14, 61}, {x + side * 17, 49}, {x, 46}}, .8f), dye.light,
            dye.dark);
  pen.gold(pen.ellipse(x + side * 7, 63, 3.6f, 3.6f) - pen.ellipse(x + side * 7, 63, 1.6f, 1.6f));
  pen.gold(pen.ellipse(x, 81, 2.2f, 2.6f));
}

/// The hall: three storeys with golden tiles, the tallest building of the town.
void council(const Pen& pen) {
  const Dye& tiles = dyeFor("orange");
  plinth(pen, 82);
  // Raised by 4, so that the house stands on the plinth and not in front of it.
  house(at(pen, 0, 4), 62, 56, tiles);
  // The upper storeys, from the lower to the higher one, so that each covers the top of the roof
  // below. The roof starts at y + 17, one unit inside the wall of 18, which hides the joint.
  for (const auto& [y, half] : {std::pair(92.f, 42.f), {127.f, 25.f}}) {
    fill(pen, pen.block(-half, y, 2 * half, 18, 0), kPlaster);
    // Six pillars with five gaps: for a half width of 42 the step is 16.8, from -42 to 42. The
    // extra 1 in the condition keeps the last pillar when the sum is rounded up a little.
    for (float x = -half; x <= half + 1; x += 2 * half / 5) {
      fill(pen, pen.block(x - 2, y, 4, 18, .6f), kPillar);
      // The last pillar has no gap to its right, so it gets no window.
      if (x < half - 1) pen.flat(pen.block(x + half * .13f, y + 3, half * .16f, 11, .6f), 0x7a3a1c);
    }
    fill(pen, pen.block(-half - 4, y - 1, 2 * half + 8, 4, .8f), kPillar);
    roof(pen, y + 17, half + 6, 20, tiles);
  }
  // The pen scales shapes, but the width of a glow goes directly to the drawing. It is multiplied
  // by the unit here, or it would be too wide on small pictures. The same holds for borders and
  // lines further down.
  pen.drawing.glow(pen.ellipse(0, 170, 3, 3), Color(0xfff0a0, .8f), 7 * pen.unit);
  pen.gold(pen.ellipse(0, 170, 4.4f, 5) | pen.block(-1, 164, 2, 16, .6f));
  plaque(pen, 77, "议事楼");
  for (const float side : {-1.f, 1.f}) flag(pen, side * 68, side, dyeFor("red"));
}

/// An awning over boxes with goods, and a large coin as a sign.
void shop(const Pen& pen) {
  plinth(pen, 66);
  house(at(pen, 0, 4), 52, 62, dyeFor("red"));
  constexpr int kStripes = 10;
  // Ten stripes of 12 cover -60 to 60. The upper edge is narrowed by .86, so the awning spreads
  // towards the front, and the lower point in the middle of a stripe makes the scalloped hem.
  for (int i = 0; i < kStripes; ++i) {
    const float x = -60 + 12 * static_cast<float>(i);
    pen.solid(pen.face({{x * .86f, 56}, {(x + 12) * .86f, 56}, {x + 12, 39}, {x + 6, 35}, {x, 39}}, .8f),
              i % 2 ? 0xffffff : 0xff8a5a, i % 2 ? 0xd8d0c4 : 0xc4301c);
  }
  for (const float side : {-1.f, 1.f}) {
    fill(pen, pen.block(side * 57 - 1.3f, 0, 2.6f, 40, .6f), kLeather);
    fill(pen, pen.block(side * 38 - 19, 2, 38, 12, 1), kPlank);
    for (int i = 0; i < 5; ++i) {
      constexpr Color kWares[] = {0xff7a5a, 0xffd24a, 0x8fd86a, 0xb48af0, 0x6ac4f0};
      // The right box starts two colours later, so the two boxes don't show the same row of goods.
      const Color own = kWares[(i + (side > 0 ? 2 : 0)) % 5];
      pen.solid(pen.ellipse(side * 38 - 14 + 7 * static_cast<float>(i), 16, 4, 4.4f), lighter(own), darker(own));
    }
  }
  // The square hole is cut out of the shape itself, so the glow follows it as well.
  const Shape coin = pen.ellipse(0, 112, 13, 13) - pen.block(-4, 108, 8, 8, .6f);
  pen.drawing.glow(coin, Color(0xffe07a, .5f), 6 * pen.unit);
  pen.gold(coin);
  pen.gold(border(pen.ellipse(0, 112, 11, 11), 1 * pen.unit));
  plaque(pen, 82, "商店");
}

// The foot is near y; the round body reaches 1.4 below it, so the sack seems to sink in a little.
void sack(const Pen& pen, float x, float y) {
  fill(pen, pen.ellipse(x, y + 6, 7, 7.4f), {0xf0dcb0, 0xa8844c});
  fill(pen, pen.face({{x - 3, y + 12}, {x + 3, y + 12}, {x + 5, y + 17}, {x - 5, y + 17}}, .8f), {0xf0dcb0, 0xa8844c});
  pen.flat(pen.block(x - 3.4f, y + 11.4f, 6.8f, 1.6f, .6f), 0xc23a24);
}

// Here x and y are the lower left corner, unlike the sack, whose x is its middle.
void crate(const Pen& pen, float x, float y, float size) {
  fill(pen, pen.block(x, y, size, size, .8f), kPlank);
  pen.flat(pen.stroke({{x + 2, y + 2}, {x + size - 2, y + size - 2}}, 1.6f), kWoodDark);
  pen.flat(border(pen.block(x, y, size, size, .8f), 1.6f * pen.unit), Color(0x4d240e, .7f));
}

/// The warehouse: wide and low, with a gate and a hoist.
void barn(const Pen& pen) {
  plinth(pen, 70);
  fill(pen, pen.block(-62, 7, 124, 50, 0), kBrick);
  // The joints of the bricks. Odd rows are shifted by 6, half the length of a brick.
  for (int row = 0; row < 7; ++row)
    for (int i = 0; i < 11; ++i)
      pen.flat(pen.block(-62 + 12 * static_cast<float>(i) + (row % 2 ? 6.f : 0.f), 8 + 7 * static_cast<float>(row), .8f,
                         6, 0) |
                   pen.block(-62, 7 + 7 * static_cast<float>(row), 124, .7f, 0),
               Color(0x3a4650, .25f));
  const Shape gable = pen.face({{-72, 52}, {72, 52}, {58, 84}, {24, 104}, {-24, 104}, {-58, 84}}, 2);
  fill(pen, gable, {0x8fb0c8, 0x2f4a68});
  // The lines are wider than the roof and are cut to its outline, so they end exactly at the
  // slanted edges.
  for (float y = 60; y < 102; y += 7) pen.flat(pen.block(-80, y, 160, 1.4f, 0) & gable, Color(0x14243a, .35f));
  pen.gold(pen.block(-27, 102, 54, 4.4f, 1.4f));
  fill(pen, pen.block(-30, 7, 60, 46, 1.4f), kBeam);
  for (const float side : {-1.f, 1.f}) {
    fill(pen, pen.block(side * 14 - 12.6f, 8, 25.2f, 42, .6f), kPlank);
    pen.flat(pen.stroke({{side * 14 - 11, 10}, {side * 14 + 11, 48}}, 2.6f) |
                 pen.stroke({{side * 14 - 12, 29}, {side * 14 + 12, 29}}, 2.6f),
             kWood);
    pen.gold(border(pen.ellipse(side * 4.6f, 28, 3, 3), 1.2f * pen.unit));
  }
  fill(pen, pen.block(-2, 84, 4, 18, .6f) | pen.block(-2, 96, 26, 4, .6f), kBeam);
  // The rope ends at 80, the top of the crate below, which goes from 68 to 80. Its x of 22 is the
  // middle of the crate. Rope and crate have to be moved together.
  pen.flat(pen.stroke({{22, 96}, {22, 80}}, 1), kShadow);
  crate(pen, 16, 68, 12);
  plaque(at(pen, -16, 0), 72, "仓库");
  // The first crate is 17 high, so the third one, at y 17, stands on top of it. The last sack
  // likewise lies above and between the other two.
  crate(pen, -66, 0, 17);
  crate(pen, -49, 0, 13);
  crate(pen, -61, 17, 12);
  sack(pen, 46, -1);
  sack(pen, 60, -2);
  sack(pen, 53, 9);
}

/// Stone terraces around a blue fire.
void altar(const Pen& pen) {
  const Coat stone{0xe4e8f0, 0x7f88a8};
  // The terraces are 12 high and 11 apart, so each stands 1 deep behind the edge of the next. The
  // wide one comes first.
  for (const auto& [y, half] : {std::pair(-3.f, 72.f), {8.f, 56.f}, {19.f, 40.f}}) {
    fill(pen, pen.block(-half, y, 2 * half, 12, 2), stone);
    for (float x = -half + 8; x < half - 4; x += 12)
      pen.flat(border(pen.block(x - 3, y + 3, 7, 5, .6f), 1 * pen.unit), Color(0x3f78c4, .55f));
  }
  // Nine steps, 4 apart, lead from -4 up to 32.4, just above the highest terrace, which ends at
  // 31.
  for (int step = 0; step < 9; ++step)
    fill(pen, pen.block(-12, -4 + 4 * static_cast<float>(step), 24, 4.4f, .4f), kStone);
  // Two pillars on each side. Those at 62 stand on the lowest terrace, as the second one ends at
  // 56, and those at 44 stand on the second, beside the third, which ends at 40.
  for (const float side : {-1.f, 1.f})
    for (const auto& [x, foot, top] : {std::tuple(62.f, 8.f, 84.f), {44.f, 20.f, 102.f}}) {
      fill(pen, pen.block(side * x - 4, foot, 8, top - foot, 1), stone);
      for (float y = foot + 10; y < top - 8; y += 13)
        pen.flat(pen.block(side * x - 2, y, 4, 6, .8f), Color(0x5ad0ff, .9f));
      fill(pen, pen.block(side * x - 6, top, 12, 4, 1), stone);
      pen.drawing.glow(pen.ellipse(side * x, top + 8, 3, 3), Color(0x7ae0ff, .8f), 7 * pen.unit);
      pen.solid(pen.ellipse(side * x, top + 8, 4, 4.4f), 0xe8fbff, 0x3f9ad8);
    }
  for (const float x : {-11.f, 11.f})
    fill(pen, pen.face({{x - 3, 40}, {x + 3, 40}, {x + 2, 31}, {x - 2, 31}}, .8f), kBronze);
  fill(pen, pen.face({{-21, 54}, {21, 54}, {14, 38}, {-14, 38}}, 4), kBronze);
  fill(pen, pen.block(-24, 52, 48, 5, 2), kBronze);
  const Shape fire = pen.face(
      {{-17, 57}, {-19, 70}, {-11, 66}, {-9, 84}, {-2, 74}, {3, 96}, {8, 76}, {14, 82}, {13, 67}, {19, 69}, {17, 57}},
      3);
  pen.drawing.glow(fire, Color(0x5ac8ff, .7f), 9 * pen.unit);
  pen.solid(fire, 0xd8f8ff, 0x2f86e8);
  pen.flat(pen.face({{-9, 58}, {-7, 68}, {-2, 64}, {2, 80}, {6, 65}, {9, 58}}, 2), Color(0xffffff, .85f));
  const Shape ring =
      border(pen.ellipse(0, 118, 18, 18), 2.4f * pen.unit) | border(pen.ellipse(0, 118, 12, 12), 1.2f * pen.unit);
  // Eight short bars are added to the disc in the middle, each built above it and then turned
  // around it. They lie between the two rings, at 14.4 to 16 from the centre.
  Shape bars = pen.ellipse(0, 118, 4.6f, 4.6f);
  for (int i = 0; i < 8; ++i)
    bars = bars | turned(pen.block(-3.4f, 132.4f, 6.8f, 1.6f, 0), pen.at(0, 118), 45 * static_cast<float>(i));
  pen.drawing.glow(ring, Color(0x8ae4ff, .8f), 6 * pen.unit);
  pen.gold(ring | bars);
  plaque(pen, 15, "祭坛");
}

/// A tree with wishes, and a bell.
void wishingTree(const Pen& pen) {
  plinth(pen, 66);
  fill(pen,
       pen.face({{-15, 5},
                 {-8, 22},
                 {-13, 46},
                 {-34, 70},
                 {-28, 74},
                 {-7, 56},
                 {-2, 88},
                 {5, 88},
                 {7, 54},
                 {28, 72},
                 {34, 67},
                 {12, 42},
                 {9, 22},
                 {17, 5}},
                2),
       {0xa87850, 0x54301c});
  // The last crown is in front of the others and covers the place where the branches meet.
  constexpr struct {
    float x, y, size;
  } kCrowns[] = {{-40, 84, 24}, {40, 82, 24}, {-20, 106, 26}, {22, 106, 26}, {0, 120, 22}, {0, 92, 24}};
  for (const auto& [x, y, size] : kCrowns) {
    Shape crown = pen.ellipse(x, y, size, size * .72f);
    for (int i = 0; i < 7; ++i) {
      // Seven smaller ellipses, 51.4 degrees apart, go once around and make the edge lumpy. Adding
      // x to the angle turns each crown differently.
      const Point p = onCircle({x, y}, size * .74f, 51.4f * static_cast<float>(i) + x);
      crown = crown | pen.ellipse(p.x, p.y, size * .4f, size * .34f);
    }
    fill(pen, crown, {0xffe08a, 0xd87a2c});
    for (int i = 0; i < 12; ++i) {
      // With steps of 137.5 degrees, the golden angle, the leaves don't line up in spokes.
      const Point p = onCircle({x, y}, size * scatter(i), 137.5f * static_cast<float>(i));
      pen.flat(pen.ellipse(p.x, p.y, 2, 1.4f), i % 3 ? Color(0xfff4c0) : Color(0xff9a4a));
    }
  }
  // The ribbons are 8 apart. The remainder by 3 hangs them at three heights, 9 apart, and one in
  // four is golden.
  for (int i = 0; i < 15; ++i)
    ribbon(pen, -56 + 8 * static_cast<float>(i), 80 - 10 * scatter(i) + (i % 3) * 9.f, 14 + 8 * scatter(i, .37f),
           i % 4 == 3 ? 0xf6c040 : 0xe0301f);
  for (const float side : {-1.f, 1.f}) fill(pen, pen.block(side * 24 + 34 - 2.4f, 4, 4.8f, 44, .8f), kPillar);
  // The bell stands to the right, so the roof gets a pen moved by 34, the middle between the two
  // posts at 10 and 58.
  roof(at(pen, 34, 0), 46, 25, 13, dyeFor("green"));
  pen.gold(pen.face({{27, 20}, {41, 20}, {39, 36}, {34, 40}, {29, 36}}, 1.4f) | pen.block(25, 17, 18, 4, 1.4f));
  fill(pen, pen.block(-52, 6, 34, 13, 1), kPillar);  // a box with incense sticks
  for (const float x : {-46.f, -35.f, -24.f}) {
    pen.flat(pen.stroke({{x, 19}, {x, 30}}, 1.2f), 0xb83a24);
    pen.drawing.glow(pen.ellipse(x, 31, 1, 1), Color(0xffc05a), 3 * pen.unit);
    pen.flat(pen.stroke({{x, 32}, {x + 2, 37}, {x - 1, 42}, {x + 1, 47}}, .9f), Color(0xffffff, .6f));
  }
  plaque(at(pen, -3, 0), 58, "祈福");
}

/// A watchtower with a notice board.
void watchtower(const Pen& pen) {
  const Dye& tiles = dyeFor("green");
  plinth(pen, 66);
  fill(pen, pen.face({{-32, 7}, {32, 7}, {25, 78}, {-25, 78}}, 0), kPlaster);
  for (const float side : {-1.f, 1.f})
    fill(pen, pen.face({{side * 34, 6}, {side * 28, 6}, {side * 22, 80}, {side * 27, 80}}, .6f), kPillar);
  fill(pen, pen.block(-38, 76, 76, 5, 1), kPillar);
  fill(pen, pen.block(-22, 80, 44, 24, 0), {0x6a3a20, 0x301408});
  pen.gold(pen.ellipse(0, 92, 9, 9));
  pen.solid(pen.ellipse(0, 92, 7.6f, 7.6f), 0xfff6e0, 0xd8b07a);  // the drum
  for (const float x : {-33.f, -21.f, 18.f, 30.f}) fill(pen, pen.block(x, 80, 3, 26, .6f), kPillar);
  // The posts of the railing come after the drum, so that it appears to stand behind them.
  for (float x = -34; x < 34; x += 7) fill(pen, pen.block(x, 81, 1.8f, 8, 0), kPillar);
  fill(pen, pen.block(-36, 88, 72, 2.4f, .6f), kPillar);
  roof(pen, 104, 39, 26, tiles);
  pen.gold(pen.ellipse(0, 135, 3, 4));
  for (const float side : {-1.f, 1.f}) fill(pen, pen.block(side * 52 - 2.4f, 0, 4.8f, 50, 1), kLeather);
  fill(pen, pen.block(-56, 12, 112, 34, 1.4f), kPlank);
  constexpr struct {
    float x, y, turn;
    Color paper;
  } kSheets[] = {{-44, 29, -5, 0xfffaf0}, {-27, 28, 3, 0xfff0c0}, {-9, 30, -2, 0xfffaf0},
                 {9, 28, 4, 0xffd8c0},    {27, 29, -3, 0xfffaf0}, {44, 28, 2, 0xfff0c0}};
  for (const auto& [x, y, turn, paper] : kSheets) {
    // Turns a part of a sheet around the middle of that sheet. Paper, lines and seal go through
    // it, so they stay together at any angle.
    const auto place = [&, x = x, y = y, turn = turn](const Shape& shape) { return turned(shape, pen.at(x, y), turn); };
    pen.solid(place(pen.block(x - 7, y - 12, 14, 24, .6f)), paper, mix(paper, kPaperDark, .5f));
    for (float line = -8; line < 5; line += 3.4f)
      pen.flat(place(pen.block(x - 5, y + line, 10, 1.1f, 0)), Color(0x5a3a20, .6f));
    pen.flat(place(pen.ellipse(x, y + 8.4f, 2.2f, 2.2f)), 0xd8382a);
  }
  // This roof belongs to the board, whose upper edge is at 46. It comes after the sheets, to cover
  // the top of the board.
  roof(pen, 46, 58, 9, tiles);
  plaque(pen, 66, "任务");
}

/// A gap in the rock with an old gate.
void riftGate(const Pen& pen) {
  const Shape rock = pen.face({{-68, -3},
                               {-64, 34},
                               {-56, 48},
                               {-52, 86},
                               {-34, 100},
                               {-24, 126},
                               {-6, 116},
                               {8, 134},
                               {24, 112},
                               {42, 104},
                               {50, 74},
                               {64, 58},
                               {63, 26},
                               {68, -3}},
                              4);
  fill(pen, rock, kRock);
  // Facets and cracks are spread over a rectangle and then cut with the rock, so that none floats
  // beside the outline.
  for (int i = 0; i < 12; ++i) {
    const float x = -60 + 120 * scatter(i), y = 10 + 100 * scatter(i, .37f);
    pen.flat(pen.face({{x, y}, {x + 9, y + 5}, {x + 6, y - 7}}, .6f) & rock, Color(0xffffff, .13f));
    pen.flat(pen.stroke({{x - 6, y + 9}, {x - 1, y}, {x - 4, y - 10}}, 1) & rock, Color(0x160e28, .4f));
  }
  // A block up to 44 and an ellipse around that height, both 52 wide, join into an arch without a
  // corner.
  const Shape rift = pen.block(-26, 0, 52, 44, 0) | pen.ellipse(0, 44, 26, 26);
  pen.drawing.glow(rift & pen.clip, Color(0xc05aff, .6f), 12 * pen.unit);
  pen.solid(rift, 0x3a1470, 0x0c0420);
  for (int arm = 0; arm < 3; ++arm) {
    std::vector<Point> curl;
    // Each arm has 12 points, from the middle out to 23, while it turns by 250 degrees. The three
    // arms are 120 degrees apart.
    for (int i = 0; i < 12; ++i) {
      const float part = static_cast<float>(i) / 11;
      const Point p = onCircle({0, 36}, 23 * part, 120 * static_cast<float>(arm) + 250 * part);
      // The curl is computed in the pen's units, but line takes points of the drawing, so each
      // point is converted here and the thickness is multiplied by the unit.
      curl.push_back(pen.at(p.x, p.y));
    }
    pen.drawing.glow(line(curl, 1.6f * pen.unit) & rift, Color(0xff9af0, .9f), 4 * pen.unit);
    pen.flat(line(curl, 2 * pen.unit) & rift, Color(0xffe0ff, .9f));
  }
  for (const float side : {-1.f, 1.f}) {
    fill(pen, pen.block(side * 34 - 6, -3, 12, 78, 1.4f), kBrick);
    for (float y = 6; y < 72; y += 11) pen.flat(pen.block(side * 34 - 6, y, 12, 1, 0), Color(0x202838, .5f));
    pen.flat(pen.stroke({{side * 50, 40}, {side * 50, 28}}, 2.4f), kWoodDark);
    const Shape torch = pen.face(
        {{side * 50 - 4, 40}, {side * 50 - 3, 47}, {side * 50 + 1, 54}, {side * 50 + 4, 45}, {side * 50 + 4, 40}},
        1.4f);
    pen.drawing.glow(torch, Color(0xff9a3c, .8f), 9 * pen.unit);
    pen.solid(torch, 0xffe27a, 0xff6a1c);
  }
  // Covers the upper ends of the two pillars, which reach 75.
  fill(pen, pen.block(-46, 70, 92, 10, 1.4f), kBrick);
  roof(pen, 80, 44, 20, dyeFor("purple"));
  plaque(pen, 76, "副本");
  for (const float side : {-1.f, 1.f}) horn(pen, {side * 26, 102}, {side * 38, 112}, {side * 34, 126}, 6);
}

/// The building site, 601999, covered with a cloth.
void mystery(const Pen& pen) {
  plinth(pen, 60);
  const Dye& cloth = dyeFor("purple");
  const Shape cover = pen.face(
      {{-56, 4}, {-50, 46}, {-34, 58}, {-26, 84}, {-8, 90}, {0, 104}, {9, 90}, {27, 83}, {35, 57}, {51, 45}, {57, 4}},
      5);
  pen.solid(cover, mix(cloth.light, 0xffffff, .2f), cloth.dark);
  for (int i = 0; i < 9; ++i) {
    const float x = -48 + 12 * static_cast<float>(i);
    // The folds come together towards the top: a fold at x -48 passes -28.8 at height 62 and -14.4
    // at height 96. Cutting them with the cover keeps them on the cloth.
    pen.flat(pen.face({{x - 1, 2}, {x * .6f, 62}, {x * .3f, 96}, {x * .6f + 1.6f, 62}, {x + 4, 2}}, .8f) & cover,
             Color(0x2a0f50, .3f));
  }
  for (const float y : {24.f, 58.f}) pen.gold(pen.stroke({{-60, y}, {-20, y - 5}, {20, y - 5}, {60, y}}, 2.2f) & cover);
  const Shape sign = symbol("question", pen.at(0, 42), 17 * pen.unit);
  pen.drawing.glow(sign, Color(0xfff0a0, .6f), 6 * pen.unit);
  pen.gold(sign);
}

// A new building needs a row here. The id is the number in the name of its picture.
constexpr struct House {
  int id;
  void (*draw)(const Pen& pen);
} kHouses[] = {{601000, council}, {601001, wishingTree}, {601002, watchtower}, {601003, shop},
               {601004, barn},    {601005, riftGate},    {601006, altar},      {601999, mystery}};

// The distance from the lower edge of a picture to the foot of a house. It has to be more than 4,
// because the stairs of the plinth go down to -4. Foundation and scaffold use it too, so that they
// fit the house when laid over it.
constexpr float kFoot = 5;

// An id that isn't in the table draws nothing.
void drawHouse(const Pen& pen, int id) {
  for (const House& one : kHouses)
    if (one.id == id) one.draw(pen);
}

}  // namespace

void paintGuildHouse(Drawing& d, const PictureEntry& wanted) {
  const auto [width, height] = d.size();
  // The space a building needs at scale 1. The hall gets more, as its top is at 175, which makes
  // 180 with the foot.
  const Size room = wanted.number() == 601000 ? Size{180, 184} : Size{150, 150};
  // The smaller ratio keeps the whole building visible: a picture of 75 by 75 gives .5 for a
  // normal house, and its foot is then at 2.5.
  const float unit = std::min(width / room.width, height / room.height);  // smaller for an icon
  drawHouse({d, {width / 2, kFoot * unit}, unit, box(d.area())}, wanted.number());
}

// --- Parts around a building

/// The foundation of an unbuilt house: stones and beams.
void paintFoundation(Drawing& d, const PictureEntry&) {
  const Pen pen{d, {d.size().width / 2, kFoot}, 1, box(d.area())};
  fill(pen, pen.block(-70, -3, 140, 10, 1.4f), {0xffffff, 0xb4b0ac});
  fill(pen, pen.block(-62, 6, 124, 5, 1), {0xc8a878, 0x8a6440});
  for (const float x : {-58.f, -20.f, 20.f, 58.f}) fill(pen, pen.block(x - 5, 7, 10, 8, 1), kStone);
  for (const float x : {-66.f, 66.f}) {
    fill(pen, pen.block(x - 1.4f, 2, 2.8f, 28, .6f), kLeather);
    pen.flat(pen.ellipse(x, 30, 2.2f, 2.2f), 0xe0301f);
  }
  // A cord between the tops of the two posts' lower halves, which sags from 24 to 18.6 in the
  // middle.
  pen.flat(pen.stroke({{-66, 24}, {-40, 20}, {0, 18.6f}, {40, 20}, {66, 24}}, 1), 0xe0301f);
  for (int i = 0; i < 6; ++i) {
    // The first three logs lie at 13. The other three are 8 higher and shifted by 4.5, half the
    // distance, so they rest in the hollows. The bricks below follow the same pattern with four
    // and three.
    const float x = -40 + 9 * static_cast<float>(i % 3) + (i > 2 ? 4.5f : 0), y = i > 2 ? 21.f : 13.f;
    fill(pen, pen.ellipse(x, y, 4.6f, 4.4f), {0xe8bc84, 0x8a5428});
    pen.flat(border(pen.ellipse(x, y, 2.6f, 2.4f), .8f), Color(0x5a3012, .6f));
  }
  for (int i = 0; i < 7; ++i)
    fill(pen, pen.block(14 + 9 * static_cast<float>(i % 4) + (i > 3 ? 4.5f : 0), i > 3 ? 17.f : 11.f, 8.4f, 6, .8f),
         kBrick);
}

/// A scaffold of bamboo poles, through which the house is visible.
void paintScaffold(Drawing& d, const PictureEntry&) {
  const Pen pen{d, {d.size().width / 2, kFoot}, 1, box(d.area())};
  const Coat bamboo{0xe8d88a, 0x8a7a34};
  for (const float x : {-52.f, 52.f}) pen.flat(pen.stroke({{x - 24, 2}, {x + 24, 74}}, 2.2f), 0xa8944c);
  for (const float y : {38.f, 76.f, 110.f}) {
    fill(pen, pen.block(-78, y, 156, 3.4f, 1), bamboo);
    // The lower planks end at -14 and leave the door free, the middle ones go all the way, and the
    // top pole has none.
    if (y < 100) fill(pen, pen.block(-74, y + 3, y < 50 ? 60 : 148, 2.6f, .6f), kPlank);
  }
  for (const float x : {-74.f, -30.f, 30.f, 74.f}) {
    fill(pen, pen.block(x - 2, -3, 4, 118, 1), bamboo);
    // The bindings lie 1.6 above the lower edges of the horizontal poles, at 38, 76 and 110, so
    // the two lists have to change together.
    for (const float y : {39.6f, 77.6f, 111.6f}) pen.solid(pen.ellipse(x, y, 3.6f, 3), 0xd8a868, 0x6b3c1a);
  }
  for (int rung = 0; rung < 9; ++rung)
    pen.flat(pen.block(-66, 4 + 4 * static_cast<float>(rung), 12, 1.4f, 0), 0x8a6a34);
  for (const float x : {-67.f, -55.f}) pen.flat(pen.block(x, 0, 1.8f, 44, .4f), 0xa8843c);
  // A rope from the top pole down to the bucket, whose rim is at 60.
  pen.flat(pen.stroke({{52, 110}, {52, 60}}, 1), kShadow);
  fill(pen, pen.face({{45, 60}, {59, 60}, {57, 49}, {47, 49}}, .8f), kPlank);
}

/// A dome of light with a pattern of hexagons.
void paintHouseShield(Drawing& d, const PictureEntry&) {
  const auto [width, height] = d.size();
  const Point foot{width / 2, 8};
  // The lower half of the ellipse is cut off at 6, just below its middle, so that the dome stands
  // on the ground.
  const Shape dome = ellipse(foot, width / 2 - 8, height - 20) & box({0, 6, width, height});
  d.glow(border(dome, 2), Color(0x6ad8ff, .6f), 7);
  d.fill(dome, Color(0xbff2ff, .16f), Color(0x3fa8ff, .26f));
  d.shade(dome, Color(0x9af0ff, .75f), 16);
  d.fill(border(dome, 1.6f), Color(0xf0fdff, .95f));
  for (int row = 0; row < 8; ++row)
    for (int i = 0; i < 9; ++i) {
      // 26 and 22.5 are the distances in a grid of hexagons with radius 15: 15 times the root of
      // 3, and 15 times 1.5. They are drawn with radius 14, which leaves a narrow gap. Odd rows
      // are shifted by half a cell.
      const Point cell{(static_cast<float>(i) + (row % 2 ? .5f : 0)) * 26, 12 + 22.5f * static_cast<float>(row)};
      d.fill(border(polygon(around(cell, 14, 6)), .8f) & dome, Color(0xffffff, .26f));
    }
  d.fill(ellipse({width * .32f, height * .62f}, 13, 26) & dome, Color(0xffffff, .22f));
}

/// Six pictures of the flames on a burning house; each flame has its own phase.
void paintHouseFire(Drawing& d, const PictureEntry& wanted) {
  const auto [width, height] = d.size();
  constexpr float kFrames = 6, kCircle = 6.2832f;
  constexpr struct {
    float x, y, size;
  } kFires[] = {{.2f, .3f, 30},   {.74f, .36f, 34}, {.45f, .1f, 26},
                {.12f, .02f, 30}, {.87f, .03f, 32}, {.64f, .02f, 22}};
  // One full circle in six pictures. The sines below use this angle without a factor, so picture 5
  // leads back to picture 0.
  const float step = static_cast<float>(wanted.number()) / kFrames * kCircle;
  for (int fire = 0; fire < static_cast<int>(std::size(kFires)); ++fire) {
    const auto& [x, y, size] = kFires[fire];
    const Point foot{width * x, 4 + height * y};
    // Three layers from the outside in, red, yellow and white, each a smaller copy of the same
    // flame. Since the phases depend on the fire and the tongue but not on the layer, the layers
    // move together.
    for (const auto& [part, top, low] : {std::tuple(1.f, Color(0xff8a1c, .8f), Color(0xe0301f, .9f)),
                                         {.66f, Color(0xffd24a, .9f), Color(0xff9a2c, .95f)},
                                         {.36f, Color(0xffffff, .95f), Color(0xfff0a0, .95f)}}) {
      Shape tongues = ellipse(foot + Point{0, size * .2f * part}, size * .4f * part, size * .24f * part);
      for (int i = 0; i < 3; ++i) {
        const float own = kCircle * scatter(3 * fire + i), lean = static_cast<float>(i - 1);
        // The middle tongue swings between 1.2 and 1.8 of the size, the outer ones between .7 and
        // 1.3. The tip also sways sideways, one radian ahead of the height.
        const float high = size * part * ((i == 1 ? 1.5f : 1) + .3f * std::sin(step + own));
        const float middle = lean * size * .26f * part, tip = middle + size * .14f * std::sin(step + own + 1),
                    half = size * .19f * part;
        tongues =
            tongues | polygon({foot + Point{middle - half, size * .12f * part}, foot + Point{middle - half, high * .4f},
                               foot + Point{tip, high}, foot + Point{middle + half, high * .36f},
                               foot + Point{middle + half, size * .12f * part}},
                              size * .05f);
      }
      // Just the outermost layer glows. The value 1 is stored exactly, so the comparison is
      // reliable.
      if (part == 1) d.glow(tongues, Color(0xff6a1c, .45f), 8);
      d.fill(tongues, top, low);
    }
  }
  for (int i = 0; i < 14; ++i) {  // sparks
    // A spark that reaches the top starts again at the bottom: .9 in picture 0 becomes .9 + .167 -
    // 1 = .067 in picture 1. It is transparent by then, since its opacity is 1 - rise.
    const float rise = std::fmod(scatter(i, .71f) + static_cast<float>(wanted.number()) / kFrames, 1.f);
    d.glow(disc({width * (.08f + .84f * scatter(i)), height * (.25f + .7f * rise)}, .7f), Color(0xffd070, 1 - rise), 3);
  }
}

/// Eight pictures of light around a house with a new level.
void paintHouseBurst(Drawing& d, const PictureEntry& wanted) {
  constexpr float kLast = 7;
  // `part` goes from 0 to 1. The fade is slow at first and reaches 0 in picture 7, which is
  // therefore empty.
  const float part = static_cast<float>(wanted.number()) / kLast, fade = 1 - part * part;
  const Point middle = d.centre();
  // The square root makes the burst open quickly and then slow down: from .25 of the radius to .52
  // in picture 1, and .97 at the end.
  const float radius = d.radius(), reach = radius * (.25f + .72f * std::sqrt(part));
  d.glow(disc(middle, reach * .3f), Color(0xffe07a, .9f * fade), radius * .6f);
  for (int i = 0; i < 16; ++i) {
    const float turn = 22.5f * static_cast<float>(i) + 14 * part, length = reach * (i % 2 ? .78f : 1);
    d.fill(polygon({onCircle(middle, length, turn), onCircle(middle, reach * .22f, turn + 7),
                    onCircle(middle, reach * .22f, turn - 7)}),
           Color(0xfff6c8, .75f * fade), Color(0xffb83a, .6f * fade));
  }
  d.fill(border(disc(middle, reach * .9f), 1 + 5 * (1 - part)), Color(0xffffff, .8f * fade),
         Color(0xffd24a, .8f * fade));
  for (int i = 0; i < 18; ++i) {
    const Point star = onCircle(middle, reach * (.5f + .48f * scatter(i)), 360 * scatter(i, .37f));
    const float size = (2.4f + 3 * scatter(i, .53f)) * (1 - .5f * part);
    d.fill(polygon(around(star, size, 4, size * .3f)), Color(0xffffff, fade));
  }
  // The flash in the middle has to stop at .45, because there its opacity, .9 - 2 * .45, reaches
  // 0. It shows in pictures 0 to 3.
  if (part < .45f) d.fill(disc(middle, reach * .36f), Color(0xffffff, .9f - 2 * part));
}

/// The warning of an invasion: a face with horns, and room for a time beside it.
void paintInvasionSign(Drawing& d, const PictureEntry&) {
  const Pen pen{d, {d.size().width / 2, 0}, 1, box(d.area())};
  const Shape plate = pen.block(-22, 5, 57, 16, 3);
  pen.solid(plate, 0xfff0d8, 0xd8b488);
  pen.solid(border(plate, 1.4f), 0xff7a5a, 0x9a1810);
  // The face has coordinates of its own. Moved by -22 and -13, it lies over the left end of the
  // plate, and the rest of the plate stays free.
  const Pen face = at(pen, -22, -13);
  for (const float side : {-1.f, 1.f}) horn(face, {side * 7, 29}, {side * 17, 31}, {side * 16, 39}, 5);
  face.solid(face.face({{-11, 31}, {11, 31}, {9, 20}, {0, 15}, {-9, 20}}, 2.4f), 0xff6a4a, 0x8c1410);
  for (const float side : {-1.f, 1.f})
    face.flat(face.face({{side * 2, 24}, {side * 7.4f, 28}, {side * 7, 23.6f}}, .3f), 0xfff27a);
  face.flat(face.face({{-5, 20.6f}, {5, 20.6f}, {3, 18}, {1.4f, 20}, {-1.4f, 20}, {-3, 18}}, .2f), 0xffffff);
}

/// The sign with a building's level or state, above the names of the members nearby.
void paintBillboard(Drawing& d, const PictureEntry&) {
  const Pen pen{d, {d.size().width / 2, 2}, 1, box(d.area())};
  for (const float side : {-1.f, 1.f}) fill(pen, pen.block(side * 19 - 1.6f, 0, 3.2f, 104, .8f), kLeather);
  pen.gold(pen.block(-28.6f, 80, 57.2f, 23, 2));
  // The board is 1.6 smaller than the golden block on each side, which leaves a frame.
  pen.solid(pen.block(-27, 81.6f, 54, 19.8f, 1.4f), 0x7a4a2a, 0x3c1e0e);
  const Shape cover = pen.face({{-30, 102}, {30, 102}, {23, 109}, {-23, 109}}, 1);
  pen.solid(cover, 0xff9a7a, 0x9a2418);
}

// --- Pictures on boards

/// A building under a wide sky, with room for two lines of text in the grass.
void paintHousePortrait(Drawing& d, const PictureEntry& wanted) {
  const auto [width, height] = d.size();
  const float line = height * .28f;
  d.fill(box(d.area(), 5), 0x7ac4f0, 0xfff2d8);
  const Shape frame = box(d.area(), 5);
  // Calls that go straight to the drawing are cut with the frame, as they would otherwise paint
  // over its round corners. The house gets the frame as the clip of its pen.
  d.glow(disc({width * .78f, height * .84f}, 9) & frame, Color(0xfffbe2, .9f), 34);
  for (const auto& [x, y, size] : {std::tuple(.06f, .76f, 60.f), {.52f, .84f, 46.f}, {.66f, .62f, 62.f}})
    d.fill(cloud({width * x, height * y}, size) & frame, Color(0xffffff, .9f), Color(0xe4f1f8, .5f));
  for (int i = 0; i < 3; ++i) {
    const float x = width * (.14f + .38f * static_cast<float>(i)), high = height * (.2f + .12f * scatter(i + 1));
    d.fill(polygon({{x - 40, line},
                    {x - 20, line + high * .7f},
                    {x, line + high},
                    {x + 20, line + high * .6f},
                    {x + 40, line}},
                   9) &
               frame,
           0x9ac8cc, 0xd8ecd8);
  }
  d.fill(box({0, 0, width, line}) & frame, 0xa8d474, 0x5d9438);
  d.fill(ellipse({width / 2, line * .76f}, width * .47f, line * .24f) & frame, 0xf4ead4, 0xcdb995);
  // The hall is taller than the other houses, so it is drawn smaller to fit under the same sky.
  const float own = wanted.number() == 601000 ? .8f : .95f;
  drawHouse({d, {width / 2, line * .78f}, own, frame}, wanted.number());
  d.shade(frame, Color(0x5a3010, .4f), 5);
}

/// Spirit, aura, points or gifts flying to the hall. Below is room for a text and a button.
void paintHallOffer(Drawing& d, const PictureEntry& wanted) {
  const auto [width, height] = d.size();
  constexpr struct {
    const char* sign;
    Color sky, low, light, dark;
  } kOffers[] = {{"spirit", 0x6a5ac8, 0xf0d8ff, 0xe0c4ff, 0x5030b0},
                 {"flower", 0x4ab0c8, 0xe8fff0, 0xc4fff4, 0x1f8a96},
                 {"point", 0xe88a3a, 0xfff0c0, 0xfff0ae, 0xb87a1c},
                 {"gift", 0xd8503a, 0xffe0c0, 0xffc0a0, 0xa02018}};
  // Number 1 gives the first offer and number 4 the last. Adding 3 instead of subtracting 1 has
  // the same effect modulo 4 and keeps 0 from becoming negative.
  const auto& offer = kOffers[static_cast<size_t>(wanted.number() + 3) % std::size(kOffers)];
  const Shape frame = box(d.area(), 5);
  d.fill(frame, offer.sky, offer.low);
  d.glow(disc({width * .82f, height * .66f}, 14) & frame, Color(0xffffff, .6f), 60);
  for (const auto& [x, size] : {std::pair(.06f, 70.f), {.4f, 90.f}, {.8f, 80.f}})
    d.fill(cloud({width * x, 4}, size) & frame, Color(0xffffff, .65f), Color(0xffffff, .2f));
  drawHouse({d, {width * .82f, height * .42f}, .24f, frame}, 601000);
  for (int i = 0; i < 7; ++i) {  // flying objects
    // The signs shrink from 12 to 4 on their way to the hall, which makes them seem to fly into
    // the distance. They come after the hall, so they are in front of it.
    const float part = static_cast<float>(i) / 6, size = 12 - 8 * part;
    const Point place{width * (.07f + .6f * part), height * (.64f + .2f * std::sin(part * 2.2f))};
    d.glow(disc(place, size * .6f) & frame, Color(0xffffff, .4f), 5);
    d.solid(symbol(offer.sign, place, size) & frame,
            {.top = offer.light, .bottom = offer.dark, .bevel = 1, .light = .4f, .outlineWidth = .7f});
  }
  d.shade(frame, Color(0x5a3010, .4f), 5);
}

/// Mountains with glowing eyes. The eyes are beside the text and above the button.
void paintDungeonOffer(Drawing& d, const PictureEntry& wanted) {
  const auto [width, height] = d.size();
  constexpr struct {
    Color sky, low, rock, eyes;
  } kLands[] = {{0x24405c, 0x8ac4c0, 0x12283a, 0xffe07a},
                {0x5c1c24, 0xf08a4a, 0x300c14, 0xfff0a0},
                {0x2c1458, 0xc07af0, 0x160a30, 0x9afff0}};
  // The lands repeat after three numbers, so 4 looks like 1.
  const auto& land = kLands[static_cast<size_t>(wanted.number()) % std::size(kLands)];
  const Shape frame = box(d.area(), 4);
  d.fill(frame, land.sky, land.low);
  d.glow(disc({width * .6f, height * .5f}, 7) & frame, mix(land.low, 0xffffff, .6f).withAlpha(.8f), 40);
  // The first row is higher and mixed with the colour of the low sky, so it looks distant. The
  // second has .7 of the height and the plain colour of the rock, and covers the foot of the
  // first.
  for (int row = 0; row < 2; ++row)
    for (int i = 0; i < 12; ++i) {
      const float x = width * (static_cast<float>(i) + scatter(i + 7 * row)) / 11,
                  high = height * (.35f + .4f * scatter(i + 5 * row, .37f)) * (row ? .7f : 1);
      d.fill(polygon({{x - 17, -2}, {x - 7, high * .7f}, {x, high}, {x + 6, high * .6f}, {x + 18, -2}}, 2) & frame,
             mix(land.rock, land.low, row ? 0 : .4f));
    }
  for (int i = 0; i < 3; ++i) {
    // Three pairs of eyes in the right part, at .72, .82 and .92 of the width. They come after the
    // mountains, so that no ridge hides them.
    const Point face{width * (.72f + .1f * static_cast<float>(i)), height * (.5f + .1f * scatter(i))};
    for (const float side : {-1.f, 1.f}) {
      const Shape eye =
          polygon({face + Point{side * 1.4f, 0}, face + Point{side * 5, 2.6f}, face + Point{side * 4.4f, -.6f}}, .3f);
      d.glow(eye & frame, land.eyes.withAlpha(.7f), 4);
      d.fill(eye & frame, land.eyes);
    }
  }
  d.shade(frame, Color(0, .5f), 6);
}

}  // namespace art
