/*
 * Paints a paved street and the buildings of a town from layered shapes, and hands them out as
 * Scenery values. Each value holds a size, an origin and a callback that draws when it is given a
 * Pen, so street() and townHouses() paint nothing themselves. Within a callback later fills cover
 * earlier ones, which makes the order of the statements part of the picture. The street is meant
 * to join itself at its left and right edges, so its stones and grass tufts are repeated one full
 * width to either side.
 */
#include "tools/contentpack/art/brushes/houses.h"
#include "tools/contentpack/art/brushes/terrain.h"

// A market street with the houses of the town's characters.

namespace art {
namespace {

/// Returns the area that is nearer to this stone than to any other.
std::vector<Point> around(const std::vector<Point>& stones, Point own) {
  constexpr float kReach = 40;
  // The cell starts as a square of 80 by 80 round the stone, and every neighbour then cuts a piece
  // off. The square also bounds the cells at the rim, which have no neighbour on one side.
  std::vector<Point> cell{own + Point{-kReach, -kReach}, own + Point{kReach, -kReach}, own + Point{kReach, kReach},
                          own + Point{-kReach, kReach}};
  for (const Point other : stones) {
    const Point way = other - own, middle = (other + own) / 2;
    if (other == own || std::abs(way.x) > 2 * kReach || std::abs(way.y) > 2 * kReach) continue;
    // Negative on this stone's side of the line halfway between the two, zero on the line,
    // positive on the other stone's side.
    const auto beyond = [&](Point p) { return (p.x - middle.x) * way.x + (p.y - middle.y) * way.y; };
    std::vector<Point> left;
    for (size_t i = 0; i < cell.size(); ++i) {
      const Point a = cell[i], b = cell[(i + 1) % cell.size()];
      const float before = beyond(a), after = beyond(b);
      if (before <= 0) left.push_back(a);
      // An edge that crosses the line gets a new corner there. With before = -3 and after = 1 the
      // factor is -3 / -4 = .75, so the corner lies three quarters of the way from a to b.
      if ((before < 0) != (after < 0) && before != after) left.push_back(a + (b - a) * (before / (before - after)));
    }
    cell = std::move(left);
  }
  return cell;
}

/// Flat stones of irregular shapes, with grass between them. They are flattened by the perspective, and can be
/// repeated.
void paving(const Pen& pen, float width, float foot, float top, float size, Color light, Color dark) {
  // Stones are laid out and divided into cells in a space 2.1 times as tall as the ground.
  // Dividing y by kLow when the corners are drawn squashes them, which gives the flattened look.
  constexpr float kLow = 2.1f;
  std::vector<Point> stones;
  // Rows start one below the foot, and the extra three fill the area despite the scattering. The
  // plaza, 44 high with stones of 17, gets 92.4 / 17 = 5 rows, plus 3. A width below the size
  // gives no columns and so no stones.
  const int columns = static_cast<int>(width / size), rows = static_cast<int>((top - foot) * kLow / size) + 3;
  for (int row = 0; row < rows; ++row)
    for (int column = 0; column < columns; ++column) {
      const int own = row * columns + column;
      const Point place{(static_cast<float>(column) + .5f * static_cast<float>(row % 2) + .7f * scatter(own)) * size,
                        foot * kLow + (static_cast<float>(row) - 1 + .6f * scatter(own, .37f)) * size};
      // The copies a width to the left and right give the stones at one edge the same neighbours
      // as those at the other, so the cells match where the picture repeats.
      for (const float lap : {0.f, -width, width}) stones.push_back(place + Point{lap, 0});
    }
  const Shape ground = pen.block(-20, foot, width + 40, top - foot, 0);
  for (size_t i = 0; i < stones.size(); ++i) {
    // Stones far outside are not drawn, but they stay in the list because they still shape the
    // cells of their neighbours.
    if (stones[i].x < -size || stones[i].x > width + size) continue;
    std::vector<Point> corners;
    for (const Point p : around(stones, stones[i])) corners.push_back(pen.at(p.x, p.y / kLow));
    if (corners.size() < 3) continue;
    const Shape stone = grown(polygon(corners), -.7f) & ground;
    // Three copies of a stone follow each other in the list, so i / 3 is the stone's own number:
    // 6, 7 and 8 all give 2. The copies thus share one colour across the seam.
    const Color own = mix(light, dark, scatter(static_cast<int>(i / 3), .53f));
    pen.drawing.fill(stone, mix(own, kShadow, .18f));
    // The lighter face is a little smaller and moved up, so that the dark fill beneath shows
    // mostly as a lower edge.
    pen.drawing.fill(moved(grown(stone, -.25f), {0, .45f}) & stone, mix(own, 0xffffff, .22f), own);
  }
}

// From the bottom up come the road, as high as `depth`, the kerb of 5, the plaza of 44 and a strip
// of grass. The kerb is painted after both pavings and covers the border between them.
void drawStreet(const Pen& pen, float width, float depth, const Paving& own) {
  constexpr float kKerb = 5, kPlaza = 44;
  const float top = depth + kKerb + kPlaza;
  // The joint colour goes down first, and shows through the gaps left by the shrunken stones. The
  // extra 20 on either side keeps the ends of the block out of the picture.
  pen.drawing.fill(pen.block(-20, 0, width + 40, top, 0), own.joint, mix(own.joint, kShadow, .15f));
  paving(pen, width, depth + kKerb, top, 17, own.square, own.squareDark);
  paving(pen, width, 0, depth, 32, own.road, own.roadDark);
  pen.solid(pen.block(-20, depth - 1, width + 40, kKerb + 1, 1), own.kerb, own.kerbDark);
  // Eight joints divide the width evenly, 40 apart at a width of 320, so the spacing carries on
  // across the seam.
  for (int i = 0; i < 8; ++i)
    pen.flat(pen.block(static_cast<float>(i) * width / 8, depth - 1, .8f, kKerb + 1, 0), Color(0x5a4630, .5f));
  pen.drawing.fill(pen.block(-20, top - 3, width + 40, 7, 0), own.grass, own.grassDark);
  for (int i = 0; i < 26; ++i)
    for (const float lap : {-width, 0.f, width})
      pen.flat(pen.ellipse(scatter(i) * width + lap, top + 3.5f, 5, 2.5f + 3 * scatter(i, .37f)),
               i % 2 ? mix(own.grass, own.grassDark, .4f) : own.grassDark);
}

void store(const Pen& pen) {
  house(pen, 54, 62, dyeFor("red"));
  plaque(at(pen, 36, 0), 76, "商城");  // beside the character's name, and below the town's buttons
  for (const float side : {-1.f, 1.f}) lamp(pen, side * 44, 52);
  for (int i = 0; i < 3; ++i) {  // goods
    // Two crates stand side by side at x = 44 and 57, and the third, with i / 2 = 1, rests on the
    // first at y = 12.
    const float x = 44 + 13 * static_cast<float>(i % 2), y = 1 + 11 * static_cast<float>(i / 2);
    fill(pen, pen.block(x, y, 13, 11, 1), kLeather);
    pen.gold(pen.ellipse(x + 6.5f, y + 6, 2.4f, 2.4f));
  }
}

void furnace(const Pen& pen) {
  for (const float side : {-1.f, 1.f}) fill(pen, pen.block(side * 46 - 3.4f, 0, 6.8f, 84, 1), kPillar);
  fill(pen, pen.block(-58, -2, 116, 8, 1.2f), kStone);
  const Coat bronze{0xe8b860, 0x6e3f16};
  // The glow comes before the bronze, so the cauldron covers its middle. Its reach goes straight
  // to the drawing and has to be scaled by pen.unit here.
  pen.drawing.glow(pen.ellipse(0, 26, 22, 16), Color(0xff9a3c, .45f), 24 * pen.unit);
  for (const float x : {-17.f, 17.f})
    fill(pen, pen.face({{x - 4, 18}, {x + 4, 18}, {x + 2, 4}, {x - 2, 4}}, 1), bronze);
  fill(pen, pen.ellipse(0, 30, 27, 20), bronze);
  fill(pen, pen.block(-23, 46, 46, 6, 2), bronze);
  fill(pen, pen.face({{-19, 52}, {19, 52}, {8, 66}, {-8, 66}}, 3), bronze);
  pen.gold(pen.ellipse(0, 69, 4.4f, 4.4f));
  for (const float side : {-1.f, 1.f})
    fill(pen, pen.ellipse(side * 29, 44, 6, 8) - pen.ellipse(side * 29, 44, 3, 5), bronze);
  pen.solid(pen.ellipse(0, 28, 11, 8.6f), 0x3a1408, 0x1a0803);
  pen.solid(pen.face({{-8, 22}, {-6, 30}, {-2, 27}, {0, 36}, {3, 28}, {7, 31}, {8, 22}}, 1.2f), 0xffe27a, 0xff6a1c);
  roof(pen, 84, 62, 32, dyeFor("blue"));
  plaque(pen, 110, "炼丹");
}

void noticeBoard(const Pen& pen) {
  for (const float side : {-1.f, 1.f}) fill(pen, pen.block(side * 30 - 2.6f, -2, 5.2f, 58, 1), kLeather);
  fill(pen, pen.block(-33, 14, 66, 38, 1.4f), {0xd8a868, 0x8a5a2c});
  constexpr struct {
    float x, y, turn;
    Color paper;
  } kSheets[] = {{-20, 34, -4, 0xfffaf0}, {0, 33, 3, 0xfff0c0}, {20, 34, -2, 0xfffaf0}};
  for (const auto& sheet : kSheets) {
    // Paper, lines and seal turn about the same point, the middle of the sheet, and so stay in
    // place on the tilted paper.
    const auto place = [&](const Shape& shape) { return turned(shape, pen.at(sheet.x, sheet.y), sheet.turn); };
    pen.solid(place(pen.block(sheet.x - 8, sheet.y - 13, 16, 26, .6f)), sheet.paper, mix(sheet.paper, kPaperDark, .5f));
    // Four lines of writing, at -8, -4.6, -1.2 and 2.2 from the middle, leave room for the seal at
    // 8.
    for (float y = -8; y < 4; y += 3.4f)
      pen.flat(place(pen.block(sheet.x - 5.4f, sheet.y + y, 10.8f, 1.1f, 0)), Color(0x5a3a20, .6f));
    pen.flat(place(pen.ellipse(sheet.x, sheet.y + 8, 2.6f, 2.6f)), 0xd8382a);
  }
  roof(pen, 53, 40, 16, dyeFor("green"));
  plaque(pen, 62, "任务");
}

void guildHall(const Pen& pen) {
  house(pen, 70, 66, dyeFor("purple"));
  fill(pen, pen.block(-38, 98, 76, 22, 0), kPlaster);
  for (const float x : {-34.f, -12.f, 12.f, 34.f}) fill(pen, pen.block(x - 2.4f, 98, 4.8f, 22, .8f), kPillar);
  // The roof begins 2 below the top of the upper storey, which ends at 98 + 22 = 120, so no gap
  // shows between them.
  roof(pen, 118, 46, 28, dyeFor("purple"));
  plaque(pen, 80, "仙盟");
  for (const float side : {-1.f, 1.f}) {
    fill(pen, pen.block(side * 84 - 1.2f, -2, 2.4f, 92, .6f), kLeather);
    pen.solid(pen.face({{side * 84, 88}, {side * 66, 84}, {side * 70, 66}, {side * 84, 60}}, .8f), 0xb98af0, 0x4a2488);
    pen.gold(pen.ellipse(side * 76, 75, 3.4f, 3.4f));
  }
}

void mysteryTent(const Pen& pen) {
  const Dye cloth = dyeFor("purple");
  const Shape tent = pen.face({{-56, 0}, {-44, 46}, {-22, 64}, {0, 92}, {22, 64}, {44, 46}, {56, 0}}, 3);
  pen.solid(tent, cloth.light, cloth.dark);
  // Each stripe narrows from the hem to the tip at (0, 92). The intersection with the tent trims
  // whatever sticks out past the cloth.
  for (const float x : {-.72f, -.24f, .24f, .72f})
    pen.solid(pen.face({{x * 56 - 5, -2}, {x * 40 - 3, 46}, {0, 92}, {x * 40 + 3, 46}, {x * 56 + 5, -2}}, 1) & tent,
              0xffe6a0, 0xc98a2c);
  pen.solid(pen.face({{-17, -1}, {-13, 34}, {0, 46}, {13, 34}, {17, -1}}, 2), 0x2a1a4a, 0x0c0618);
  pen.drawing.glow(pen.ellipse(0, 20, 4, 4), Color(0x9ad8ff, .8f), 10 * pen.unit);
  for (int i = 0; i < 9; ++i) {
    const float x = -48 + 12 * static_cast<float>(i);
    // The beads rise from y = 47 at the ends, x = -48 and 48, to 61 in the middle.
    pen.gold(pen.ellipse(x, 47 + 14 * (1 - std::abs(x) / 48), 3.4f, 3.4f));
  }
  // Cutting out a smaller disc, moved right and up, leaves a crescent that is thickest at the
  // lower left.
  const Shape moon = pen.ellipse(0, 102, 9, 9) - pen.ellipse(4, 104, 7.6f, 7.6f);
  pen.drawing.glow(moon, Color(0xfff3a0, .6f), 9 * pen.unit);
  pen.gold(moon);
  for (const float side : {-1.f, 1.f}) lamp(pen, side * 60, 30);
}

/// The gate of a town.
void archway(const Pen& pen, const char* words) {
  for (const float side : {-1.f, 1.f}) {
    fill(pen, pen.block(side * 36 - 7, -2, 14, 12, 1.4f), kStone);
    fill(pen, pen.block(side * 36 - 4, 8, 8, 84, 1), kPillar);
  }
  fill(pen, pen.block(-46, 72, 92, 8, 1.2f), kPillar);
  roof(pen, 90, 50, 20, dyeFor("green"));
  plaque(pen, 74, words);
  for (const float side : {-1.f, 1.f}) lamp(pen, side * 23, 52);
}

}  // namespace

Scenery street(float depth, const Paving& paving) {
  constexpr float kWidth = 320;
  // The copy capture stores the Paving itself, though the parameter is a reference, so the
  // callback can outlive the caller's object. The height of depth + 58 is the plaza's top at depth
  // + 49, plus 9 for the grass.
  return {{kWidth, depth + 58}, {0, 0}, [=](const Pen& pen) { drawStreet(pen, kWidth, depth, paving); }};
}

std::map<char, Scenery> townHouses() {
  // Only the pointer is captured, so the words must live as long as the callback; string literals
  // do.
  const auto gate = [](const char* words) { return [=](const Pen& pen) { archway(pen, words); }; };
  return {{'S', {{150, 120}, {70, 4}, store}},
          {'A', {{156, 128}, {78, 4}, furnace}},
          {'M', {{110, 84}, {55, 4}, noticeBoard}},
          {'G', {{190, 158}, {95, 4}, guildHall}},
          {'Y', {{146, 122}, {73, 4}, mysteryTent}},
          {'P', {{130, 122}, {65, 4}, gate("出村历练")}},
          {'H', {{130, 122}, {65, 4}, gate("返回村庄")}},
          {'W', {{130, 122}, {65, 4}, gate("仙盟地图")}}};
}

}  // namespace art
