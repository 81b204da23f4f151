/*
 * Builds a small flame creature, its fireball and a wave of fire. Most shapes pass through one
 * helper that puts a halo behind them, and brighter flat shapes on top suggest the hot core. The
 * sprite's flames are separate pieces behind the body, so they can turn on their own. Ball and
 * wave are creatures too, with positions independent of the sprite.
 */
#include "tools/contentpack/art/creatures/drawn/kinds.h"

namespace art {
namespace {

constexpr Coat kFlame{0xffd23a, 0xf0481a}, kHeart{0xfffbc8, 0xffb52e}, kEmber{0xff8a3a, 0xb82414};
constexpr Eye kEyes[] = {{-1.6f, 1.6f, 2.4f}, {6.4f, 1.6f, 2.4f}};

void glowing(const Pen& pen, const Shape& shape, Coat coat) {
  // The halo is painted before the shape so that it shows around the edge. Both lengths are scaled
  // by the pen's unit because grown() gets a shape that is already scaled.
  pen.drawing.glow(grown(shape, -1.5f * pen.unit), Color(0xff7a1e, .55f), 5 * pen.unit);
  fill(pen, shape, coat);
}

// The pivot is at the base, so the flame sways from there. It is used twice, upright and turned by
// -28 degrees.
void tongue(const Pen& pen) {
  glowing(pen, pen.face({{-5, 0}, {-6, 8}, {-1, 20}, {1, 13}, {6, 7}, {5, 0}}, 1.6f), kEmber);
  pen.flat(pen.face({{-2.6f, 1}, {-2.6f, 7}, {-.6f, 13}, {2.6f, 6}, {2.6f, 1}}, 1), kFlame.light);
}

void hand(const Pen& pen) {
  glowing(pen, pen.ellipse(0, -5, 4.4f, 4) | pen.face({{-3, -4}, {0, 3}, {3, -4}}, 1), kFlame);
  pen.flat(pen.ellipse(0, -5, 2.2f, 2), kHeart.light);
}

void body(const Pen& pen) {
  const Shape shape =
      pen.face({{-2, -16}, {-9, -7}, {-13, 3}, {-8, 12}, {-3, 10}, {1, 17}, {5, 10}, {10, 11}, {13, 2}, {8, -8}}, 2);
  glowing(pen, shape, kFlame);
  // The lighter middle is cut to the body's outline and is partly transparent, so the flame's
  // colours show through.
  pen.flat(pen.ellipse(1, -1, 9, 8) & shape, Color(0xfff3a0, .75f));
  // The eyes are dark ovals instead of the usual angry ones, but use the same positions as the
  // closed eyes in the table.
  for (const auto& [x, y, size] : kEyes) {
    pen.flat(pen.ellipse(x, y, size, size * 1.3f), 0x5a140c);
    pen.flat(pen.ellipse(x + .8f, y + 1, .8f, 1), 0xffffff);
  }
  // Both brows fall towards the middle of the face, from about 6.7 to 4.4, which makes it look
  // angry.
  pen.flat(pen.stroke({{-6, 6.8f}, {0, 4.4f}}, 1.7f) | pen.stroke({{4.6f, 4.4f}, {10, 6.6f}}, 1.7f), 0x5a140c);
  pen.flat(pen.face({{-2, -3}, {8, -3}, {5.4f, -7.4f}, {1, -7.4f}}, 1), 0x7a1a10);
  pen.flat(pen.face({{.6f, -5.6f}, {5.6f, -5.6f}, {4.6f, -7}, {1.6f, -7}}, .4f), 0xffb52e);
}

void ball(const Pen& pen) {
  glowing(pen, pen.ellipse(0, 0, 8, 8), kFlame);
  pen.flat(pen.ellipse(1.4f, 0, 4.6f, 4.4f), kHeart.light);
}

// Points left, against the direction of flight. Its blunt end at 2 lies under the ball, which has
// a radius of 8 and is listed later.
void trail(const Pen& pen) {
  glowing(pen,
          pen.face({{2, 7}, {-10, 6}, {-22, 9}, {-15, 2}, {-27, 0}, {-15, -3}, {-21, -8}, {-9, -6}, {2, -7}}, 1.2f),
          kEmber);
  pen.flat(pen.face({{2, 4}, {-9, 2.6f}, {-17, 0}, {-9, -2.6f}, {2, -4}}, 1), kFlame.light);
}

void wave(const Pen& pen) {
  glowing(pen, pen.face({{-8, -2}, {-9, 10}, {-4, 22}, {-2, 14}, {3, 34}, {6, 18}, {11, 24}, {12, 8}, {10, -2}}, 1.6f),
          kFlame);
  pen.flat(pen.face({{-4, 0}, {-4, 9}, {2, 22}, {5, 10}, {7, 0}}, 1.4f), kHeart.light);
}

}  // namespace

Creature fireSprite() {
  return {305,
          39,
          {{"back", "body", {-7, 6}, {-9, -4, 18, 28}, tongue, -28},
           {"crest", "body", {1, 10}, {-9, -4, 18, 28}, tongue},
           {"far_arm", "body", {13, 0}, {-8, -13, 16, 20}, hand},
           {"body", "", {2, 22}, {-17, -20, 34, 42}, body},
           winceOn("body", [](const Pen& pen) { wince(pen, kEyes, kFlame); }),
           {"arm", "body", {-12, -1}, {-8, -13, 16, 20}, hand},
           {"burst", "", {20, 0}, {-32, -2, 64, 34}, [](const Pen& pen) { burst(pen, 58, 0xff8a1e); }, 0, true},
           glintOn("body", {-4, 14})}};
}

Creature fireball() {
  return {305001, 0, {{"trail", "", {}, {-33, -14, 42, 28}, trail}, {"ball", "", {}, {-14, -14, 28, 28}, ball}}};
}

// Three copies of one flame, 32 apart. The farthest is listed first, so nearer flames cover those
// behind them. They start hidden, which lets a motion show them one after another.
Creature fireWave() {
  const Rect room{-16, -4, 36, 44};
  // The joints are 37 below the creature's position. The highest tip of a flame, at 34, therefore
  // ends 3 below that position.
  return {305011,
          0,
          {{"third", "", {98, -37}, room, wave, 0, true},
           {"second", "", {66, -37}, room, wave, 0, true},
           {"first", "", {34, -37}, room, wave, 0, true}}};
}

}  // namespace art
