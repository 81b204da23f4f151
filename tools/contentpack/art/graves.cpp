/*
 * Draws a gravestone and a ghost. The tomb is built upwards from a point just above the lower
 * edge, the ghost around the centre of its picture.
 */
#include "tools/contentpack/art/hero_look.h"

namespace art {

void paintTomb(Drawing& d, const PictureEntry&) {
  const Pen pen{d, {d.centre().x, 2}, 1, box(d.area())};
  pen.solid(pen.ellipse(0, 4, 19, 4), 0x8fae5d, 0x4e6b2f);
  pen.solid(pen.block(-12, 3, 24, 22, 2) | pen.ellipse(0, 25, 12, 11), 0xc9cdd4, 0x737a86);
  pen.flat(border(pen.block(-9, 7, 18, 17, 2) | pen.ellipse(0, 25, 9, 8), 1), Color(0x4a505a, .6f));
  write(d, "\u5960", pen.at(0, 20), 15, {.top = 0x5a616c, .bottom = 0x3c424b, .light = 0});
}

void paintGhost(Drawing& d, const PictureEntry&) {
  const Pen pen{d, d.centre(), 1, box(d.area())};
  // The lower edge goes up and down between -10 and -15 and forms the ragged hem. The cloth
  // overlaps the round head, so both join into one outline.
  const Shape cloth = pen.face({{-10, 2}, {10, 2}, {12, -14}, {6, -10}, {2, -15}, {-4, -10}, {-9, -15}}, 2);
  const Shape ghost = pen.ellipse(0, 4, 10.5f, 11) | cloth;
  d.glow(ghost, Color(0xbfe8ff, .7f), 5);
  d.fill(ghost, Color(0xffffff, .95f), Color(0xbfe0f5, .55f));
  for (const float side : {-1.f, 1.f}) pen.flat(pen.ellipse(4 * side, 5, 1.6f, 2.4f), 0x2c3f52);
  pen.flat(pen.ellipse(0, -.5f, 1.8f, 2.2f), 0x2c3f52);
}

}  // namespace art
