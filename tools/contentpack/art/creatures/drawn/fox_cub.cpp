/*
 * Builds the fox cub from small drawings hung on joints. Each function draws one part around its
 * own origin, and foxCub() gives that part a place, a parent piece where it has one, and the room
 * it needs. The two attack effects sit in the same list as lambdas and share one blue.
 */
#include "tools/contentpack/art/creatures/drawn/kinds.h"

namespace art {
namespace {

constexpr Coat kFur{0xffb45a, 0xe0641e}, kPale{0xfff8e6, 0xe8cfa8}, kSocks{0x7a4028, 0x4a2418};

void tail(const Pen& pen) {
  fill(pen, pen.face({{2, 1.6f}, {-5, 6}, {-12, 8}, {-14, 3}, {-9, -2}, {1, -2}}, 1.6f), kFur);
  fill(pen, pen.face({{-9, 6.4f}, {-15, 11}, {-14, 3}, {-10.6f, 2.6f}}, 1), kPale);
}

void paw(const Pen& pen) { fill(pen, pen.block(-1.8f, -5, 3.6f, 6.4f, 1.4f), kSocks); }

void body(const Pen& pen) {
  fill(pen, pen.ellipse(0, 0, 8, 5), kFur);
  fill(pen, pen.ellipse(5, -1.4f, 3.4f, 3.4f), kPale);
}

void head(const Pen& pen) {
  // The ears come first so that the head ellipse, filled next, covers their lower ends.
  fill(pen, pen.face({{-6, 4}, {-7, 14}, {0, 8}}, .8f) | pen.face({{2, 8}, {8, 14}, {8, 4}}, .8f), kFur);
  fill(pen, pen.ellipse(0, 3, 8.4f, 6.6f), kFur);
  fill(pen, pen.ellipse(4, .6f, 4.6f, 3.4f), kPale);
  for (const float x : {-1.f, 5.4f}) {
    pen.flat(pen.ellipse(x, 4, 1.4f, 1.9f), kShadow);
    pen.flat(pen.ellipse(x + .5f, 4.8f, .5f, .6f), 0xffffff);
  }
  pen.flat(pen.ellipse(7.4f, 1.8f, 1.2f, .9f), kShadow);
}

}  // namespace

Creature foxCub() {
  // The four paws share this room. It spans x -3 to 3 and y -6 to 3, around the block in paw(),
  // which spans x -1.8 to 1.8 and y -5 to 1.4.
  const Rect kPaw{-3, -6, 6, 9};
  return {210,
          12,
          {{"tail", "body", {-7, 1}, {-17, -4, 21, 17}, tail},
           {"far_leg", "", {5, 5}, kPaw, paw},
           {"far_hind", "", {-3, 5}, kPaw, paw},
           {"hind", "", {-6, 5}, kPaw, paw},
           {"body", "", {0, 8}, {-10, -7, 20, 14}, body},
           {"leg", "", {3, 5}, kPaw, paw},
           {"head", "body", {6, 4}, {-11, -6, 22, 22}, head},
           {"bite", "", {18, 10}, {-12, -14, 24, 28}, [](const Pen& pen) { slash(pen, 24, 0x4ac0ff); }, 0, true},
           {"spark", "", {20, 8}, {-20, -8, 40, 16}, [](const Pen& pen) { thrust(pen, 34, 0x4ac0ff); }, 0, true}}};
}

}  // namespace art
