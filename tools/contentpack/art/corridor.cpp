/*
 * Paints two objects of the corridor from simple shapes, with later shapes covering earlier ones.
 * The wall takes its proportions from the size of the drawing and has two frames, chosen by
 * whether the entry's number is odd. The plate has a fixed size around the centre, and the entry's
 * name decides its colours.
 */
#include "tools/contentpack/art/brushes/terrain.h"
#include "tools/contentpack/art/hero_look.h"
#include "tools/contentpack/art/paint.h"

// Objects of the endless corridor.

namespace art {

/// Draws the wall that follows the hero: dark stone with spikes and the face of a demon.
void paintChasingWall(Drawing& d, const PictureEntry& wanted) {
  const auto [width, height] = d.size();
  const Pen pen{d, {0, 0}, 1, box(d.area())};
  // The last 34 units of the width are kept for the spikes. In odd frames `bite` moves the lower
  // jaw down by 5.
  const float front = width - 34, bite = wanted.number() % 2 ? 5.f : 0;
  // The spikes come first because their bases, at front - 8, are to be covered by the stones and
  // the edge strip.
  for (float y = 20; y < height; y += 33)
    pen.solid(pen.face({{front - 8, y - 11}, {width - 3, y + 2}, {front - 8, y + 11}}, 1), 0xe8e2dc, 0x6a5e74);
  // This dark ground shows through the joints, since stones are 43 by 49 in a grid of 44 by 50.
  pen.flat(pen.block(0, 0, front, height, 0), 0x140e1c);
  // Odd rows start 22 further left, half a grid step, so the joints are staggered. The last stone
  // of a row is cut at `front`: if that is 126, an even row has stones at -20, 24, 68 and 112, the
  // last one 14 wide.
  for (float y = 0; y < height; y += 50)
    for (float x = -20 - 22 * static_cast<float>(static_cast<int>(y / 50) % 2); x < front; x += 44)
      pen.solid(pen.block(x, y, std::min(43.f, front - x), 49, 3), 0x5c4a6e, 0x221a30);
  pen.solid(pen.block(front - 9, 0, 12, height, 2), 0xc98549, 0x5a2c14);

  // Eyes and mouth are placed by height, while their details have fixed sizes. At a height of 300
  // they are at 132 and 78, and the face reaches from 32 to 166.
  const float middle = front / 2 - 4, eyes = height * .44f, mouth = height * .26f;
  d.glow(pen.ellipse(middle, eyes, 34, 9), Color(0xff5a2a, .8f), 12);
  pen.solid(pen.face({{middle - 42, eyes + 34},
                      {middle - 30, eyes + 10},
                      {middle, eyes + 22},
                      {middle + 30, eyes + 10},
                      {middle + 42, eyes + 34},
                      {middle + 36, eyes - 6},
                      {middle + 28, mouth - 34},
                      {middle, mouth - 46},
                      {middle - 28, mouth - 34},
                      {middle - 36, eyes - 6}},
                     3),
            0xb06a4a, 0x4a1a1e);
  for (const float side : {-1.f, 1.f}) {
    pen.solid(
        pen.face({{middle + side * 6, eyes - 4}, {middle + side * 26, eyes + 8}, {middle + side * 24, eyes - 8}}, 1),
        0xfff6b0, 0xff8a1a);
    pen.flat(pen.ellipse(middle + side * 17, eyes - 1, 2.6f, 3.4f), 0x3a0a0a);
  }
  pen.solid(pen.ellipse(middle, mouth - 8, 23, 17 + bite), 0x2a0a12, 0x120408);
  for (const float x : {-15.f, -5.f, 5.f, 15.f}) {
    pen.solid(pen.face({{middle + x - 5, mouth + 8}, {middle + x + 5, mouth + 8}, {middle + x, mouth - 5}}, .6f),
              0xfff4dc, 0xc4a888);
    // The lower teeth sink together with the lower rim of the mouth, while the upper ones stay.
    // The gap between the tips is 7 in even frames and 12 in odd ones.
    pen.solid(
        pen.face(
            {{middle + x - 5, mouth - 24 - bite}, {middle + x + 5, mouth - 24 - bite}, {middle + x, mouth - 12 - bite}},
            .6f),
        0xfff4dc, 0xc4a888);
  }
}

/// Draws a plate that hangs in the air. Its colour shows its number.
void paintHangingPlate(Drawing& d, const PictureEntry& wanted) {
  const Pen pen{d, d.centre(), 1, box(d.area())};
  struct Stone {
    Color top, bottom;
    uint32_t glow;
  };
  const Stone stone = wanted.has("1010007")   ? Stone{0xb4f0d8, 0x2f8a74, 0x7affd8}
                      : wanted.has("1010008") ? Stone{0xf4b4e8, 0x8a2f74, 0xff8ae8}
                                              : Stone{0xfff0a8, 0xc07a1a, 0xffe07a};
  d.glow(pen.ellipse(0, 0, 15, 15), Color(stone.glow, .8f), 6);
  pen.gold(pen.ellipse(0, 0, 19, 19) - pen.ellipse(0, 0, 14, 14));
  // The radius is .6 more than the ring's inner edge, so no gap shows between ring and stone.
  pen.solid(pen.ellipse(0, 0, 14.6f, 14.6f), stone.top, stone.bottom);
  // This stroke and the dot below it form a question mark.
  pen.flat(pen.stroke({{-5, 5}, {-3, 9}, {3, 9}, {5, 5}, {0, 0}, {0, -3}}, 3), 0xfffaf0);
  pen.flat(pen.ellipse(0, -8, 2, 2), 0xfffaf0);
}

}  // namespace art
