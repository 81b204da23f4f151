/*
 * Draws the parts of a house from simple shapes in the pen's own coordinates, with y pointing up
 * from the foot. Later parts cover earlier ones, so the order of the calls decides what stands in
 * front. `house` combines walls, door, windows and pillars and puts the roof on last, while the
 * sign and the lamp are separate pieces for the caller to place.
 */
#include "tools/contentpack/art/brushes/houses.h"

namespace art {

void roof(const Pen& pen, float y, float half, float height, const Dye& dye) {
  const Shape shape = pen.face({{-half - 9, y + 6},
                                {-half - 2, y},
                                {half + 2, y},
                                {half + 9, y + 6},
                                {half - 3, y + height * .45f},
                                {half * .62f, y + height},
                                {-half * .62f, y + height},
                                {-half + 3, y + height * .45f}},
                               1.4f);
  pen.solid(shape, dye.light, dye.dark);
  // Draws 17 seams that fan out from the ridge to the eaves. Intersecting them with the roof cuts
  // off what would stick out at its curved sides.
  for (float x = -1; x <= 1.01f; x += .125f)
    pen.flat(pen.stroke({{x * half * .6f, y + height}, {x * half, y + 1}}, 1) & shape, Color(0x2a1003, .22f));
  pen.gold(pen.block(-half * .66f, y + height - 1.6f, half * 1.32f, 4, 1.4f));
  for (const float side : {-1.f, 1.f}) pen.gold(pen.ellipse(side * half * .66f, y + height + 1.6f, 3, 3.4f));
}

void plaque(const Pen& pen, float y, const char* words) {
  // The board is as wide as its caption plus 5 points on either side.
  const float half = captionWidth(words, 13) / 2 + 5;
  pen.gold(pen.block(-half - 1.6f, y - 10.6f, 2 * half + 3.2f, 21.2f, 2));
  pen.solid(pen.block(-half, y - 9, 2 * half, 18, 1.4f), 0x3f5f9a, 0x1d2f58);
  constexpr float kMin = .5f;  // minimum size of a house, for readable signs
  // Below this size the board is drawn without words.
  if (pen.unit > kMin) write(pen.drawing, words, pen.at(0, y), 13 * pen.unit, kTitleWords);
}

void lamp(const Pen& pen, float x, float y) {
  pen.flat(pen.stroke({{x, y + 10}, {x, y + 5}}, .8f), kShadow);
  // The reach goes directly to the drawing, which knows nothing of the pen's scale, so it is
  // multiplied here. The glow comes before the lamp, which covers its middle.
  pen.drawing.glow(pen.ellipse(x, y, 4, 4), Color(0xffb04a, .5f), 9 * pen.unit);
  pen.solid(pen.ellipse(x, y, 5, 5.4f), 0xff7a4a, 0xb81e14);
  pen.gold(pen.block(x - 2.4f, y + 4, 4.8f, 1.6f, .4f) | pen.block(x - 2.4f, y - 5.8f, 4.8f, 1.6f, .4f));
  pen.flat(pen.stroke({{x, y - 6}, {x, y - 10}}, 1.2f), 0xf6c040);
}

void house(const Pen& pen, float half, float height, const Dye& dye) {
  fill(pen, pen.block(-half - 6, -2, 2 * half + 12, 8, 1.2f), kStone);
  fill(pen, pen.block(-half, 5, 2 * half, height, 0), kPlaster);
  pen.solid(pen.block(-13, 5, 26, height - 12, 1), 0x5a2f1a, 0x24100a);
  for (const float side : {-1.f, 1.f}) {
    // The window fills the gap between the two pillars of its side. With `half` = 60 it spans 20
    // to 54, between pillars at 13 to 19 and 54 to 60. Houses with `half` up to 34 get no windows.
    const float x = side * (half + 14) / 2, wide = half - 26;
    if (wide > 8) {
      pen.solid(pen.block(x - wide / 2, 20, wide, height - 32, 1), 0xffe9a8, 0xe0a850);
      for (float at = -.25f; at < .3f; at += .25f)
        fill(pen, pen.block(x + at * wide - .7f, 20, 1.4f, height - 32, 0), kLeather);
      fill(pen, pen.block(x - wide / 2, 20 + (height - 32) / 2, wide, 1.4f, 0), kLeather);
    }
    for (const float pillar : {half - 3, 16.f}) fill(pen, pen.block(side * pillar - 3, 4, 6, height + 2, 1), kPillar);
  }
  roof(pen, height + 2, half + 8, 32, dye);
}

}  // namespace art
