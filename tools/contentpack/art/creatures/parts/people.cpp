/*
 * Paints hair, hats and beards on top of a face that is already there; painted before the face,
 * they would be covered by it. Each function gets only the coat of the hair, so gold, ribbons and
 * bare skin have fixed colours. Loops over a side of -1 and 1 mirror a shape.
 */
#include "tools/contentpack/art/creatures/parts/people.h"

namespace art {
namespace {

// The tip lies at y = -length, and the length should be above 1, since the chin's other points
// already reach -1. The moustache is mirrored around x = 3, because the face is turned to the
// right.
void beard(const Pen& pen, Coat coat, float length) {
  fill(pen, pen.face({{-3, 4.6f}, {8.6f, 4.6f}, {7, 0}, {3.4f, -length}, {0, -1}}, 1.2f), coat);
  for (const float side : {-1.f, 1.f}) fill(pen, pen.stroke({{3 + side, 5.4f}, {3 + side * 5.4f, 3.6f}}, 1.6f), coat);
}

}  // namespace

void sageHair(const Pen& pen, Coat coat) {
  beard(pen, coat, 12);
  fill(pen, pen.ellipse(-1, 21.4f, 4, 3.6f), coat);
  pen.gold(pen.face({{-5.6f, 17.6f}, {-5, 21.6f}, {-1, 19.6f}, {3, 21.6f}, {3.6f, 17.6f}}, .4f));
}

void officialHair(const Pen& pen, Coat coat) {
  beard(pen, coat, 7);
  // The flaps start at 9 on both sides, inside the hat's lower edge at 10, so the hat painted next
  // covers the joints.
  for (const float side : {-1.f, 1.f})  // the flaps of the hat
    fill(pen, pen.face({{side * 9, 16.6f}, {side * 17, 18.6f}, {side * 17, 15.4f}, {side * 9, 14.4f}}, 1), coat);
  fill(pen, pen.face({{-10, 12.6f}, {10, 12.6f}, {9, 19.4f}, {4, 21}, {2.6f, 25}, {-6.6f, 25}, {-8.6f, 19}}, 1.4f),
       coat);
  pen.gold(pen.block(-10, 12.4f, 20, 2.4f, .8f));
  pen.gold(pen.ellipse(1, 17, 2.2f, 2.2f));
}

void warriorHair(const Pen& pen, Coat coat) {
  fill(pen, pen.face({{-3, 20}, {-12, 24}, {-17, 12}, {-15, 3}, {-11, 10}, {-8, 17}}, 2), coat);
  fill(pen, pen.ellipse(-2, 20, 4, 3.4f), coat);
  pen.solid(pen.block(-5, 17.6f, 6.6f, 2.4f, .8f), 0xff7a5a, 0xa81e14);
}

void maidenHair(const Pen& pen, Coat coat) {
  for (const float side : {-1.f, 1.f}) {
    // Subtracting the inner ellipse leaves a real hole, through which the background shows.
    const Shape loop = pen.ellipse(side * 5.4f - 1, 21, 4, 5.4f) - pen.ellipse(side * 5.4f - 1, 21, 1.7f, 3);
    fill(pen, loop, coat);
    fill(pen, pen.stroke({{side * 9.4f, 8}, {side * 10, -1}}, 2.6f), coat);
  }
  // Five steps of 72 degrees close the blossom. Its petals overlap, and the gold centre comes last
  // to cover the spot where they meet.
  for (const float turn : {0.f, 72.f, 144.f, 216.f, 288.f}) {
    const Point petal = onCircle({-6.6f, 15.6f}, 2, turn);
    pen.solid(pen.ellipse(petal.x, petal.y, 1.7f, 1.7f), 0xffd0dc, 0xf07a9a);
  }
  pen.gold(pen.ellipse(-6.6f, 15.6f, 1.1f, 1.1f));
}

void elderHair(const Pen& pen, Coat coat) {
  constexpr Coat kBrow{0xfff0dc, 0xf2c49a};
  for (const float side : {-1.f, 1.f})
    fill(pen, pen.ellipse(1 + side * 11, 9, 3, 4.6f) | pen.ellipse(1 + side * 10, 13.6f, 3, 4), coat);
  // The block reaches up to y = 12 and cuts off the lower part of the ellipse, leaving a high bald
  // dome from 12 to 27. The flat ellipse rounds off the cut edge.
  fill(pen, (pen.ellipse(1, 17, 9, 10) - pen.block(-20, -10, 40, 22, 0)) | pen.ellipse(1, 13.4f, 8.4f, 1.8f), kBrow);
  for (const float y : {15.6f, 18.2f})
    pen.flat(pen.stroke({{-2.4f, y}, {1.4f, y + .7f}, {5, y}}, .6f), Color(0xb8743c, .5f));
  pen.flat(pen.ellipse(-2, 22, 3.4f, 2), Color(0xffffff, .5f));
  beard(pen, coat, 12.6f);
  // The strands converge toward the tip of the beard: x = .6 ends at 2.72 and x = 5.6 at 3.72.
  for (const float x : {.6f, 3.4f, 5.6f})
    pen.flat(pen.stroke({{x, -1}, {2.6f + x * .2f, -8}}, .6f), Color(0x9aa0b0, .55f));
  for (const float side : {-1.f, 1.f})  // long eyebrows
    fill(pen, pen.stroke({{1.8f + side * 1.8f, 11.6f}, {1.8f + side * 6, 12}, {1.8f + side * 9, 7}}, 1.7f), coat);
}

}  // namespace art
