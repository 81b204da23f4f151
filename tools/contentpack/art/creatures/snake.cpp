/*
 * Draws a snake as a chain of pieces: a coil on the ground, three lengths of neck, and a head with
 * its jaw. Each link hangs on the one before it, so turning a lower one carries along whatever is
 * above. The drawing functions know nothing of this; they paint around their own origin, which is
 * the joint, and snake() places them.
 */
#include "tools/contentpack/art/creatures/kinds.h"

namespace art {
namespace {

constexpr Coat kScales{0xa4e04e, 0x2f8a34}, kDarkScales{0x6fb83c, 0x236a2c}, kBelly{0xfbf4b0, 0xd0bc62};
// Used both for the open eyes and for the wince piece, so the closed lids land exactly where the
// eyes are.
constexpr Eye kEyes[] = {{4, 5, 2.6f}};

void coil(const Pen& pen) {
  fill(pen, pen.face({{-12, 1}, {-20, 3}, {-27, 9}, {-19, 8}, {-10, 8}}, 1), kDarkScales);
  // The rings are painted from the widest at the bottom to the smallest on top, each covering the
  // upper edge of the one below.
  fill(pen, pen.egg(0, 4.4f, 16, 5), kDarkScales);
  fill(pen, pen.egg(-1, 9, 12.6f, 4.8f), kScales);
  fill(pen, pen.egg(0, 13, 8.6f, 4), kScales);
  for (const float x : {-9.f, -3.f, 3.f, 9.f}) pen.flat(pen.egg(x, 4.6f, 1.6f, 2.4f), Colour(0x1f5a24, .5f));
}

/// A piece of its neck, as long as the next one is away.
void neck(const Pen& pen) {
  // The next length is fastened at height 7 and starts 3 below its joint, at 4, while this one
  // goes on to 12. The long overlap keeps the neck closed when it bends.
  const Shape shape = pen.face({{-5, -3}, {-4.6f, 12}, {4.6f, 12}, {5, -3}}, 2.4f);
  fill(pen, shape, kScales);
  fill(pen, pen.block(1, -3, 6, 16, 0) & shape, kBelly);
  for (const float y : {1.f, 5.f, 9.f}) pen.flat(pen.stroke({{1.4f, y}, {5, y}}, .7f) & shape, Colour(0xa88a3a, .8f));
}

void head(const Pen& pen) {
  fill(pen, pen.face({{-8, -3}, {-11, 4}, {-4, 10}, {4, 8}, {16, 4}, {17, 0}, {4, -1}}, 1.8f), kScales);
  pen.flat(pen.stroke({{3, .6f}, {16, .6f}}, 1), 0x1f5a24);
  for (const float x : {10.f, 14.f}) fang(pen, x, .4f, 5);
  stare(pen, kEyes, 0xffe24a, 0x8a1410);
  pen.solid(pen.face({{-9, 5}, {-16, 8}, {-9, 8.6f}, {-11, 13}, {-4, 9.4f}}, .6f), 0xff6a4a, 0xa81e14);
}

void jaw(const Pen& pen) {
  // The tongue is drawn first, so that the jaw hides its root.
  pen.flat(pen.stroke({{6, 0}, {15, -.6f}, {19, 1}}, 1) | pen.stroke({{15, -.6f}, {19, -2.4f}}, 1), 0xe0284a);
  fill(pen, pen.face({{-6, 1.4f}, {11, .6f}, {9, -2.6f}, {-3, -4}}, 1), kBelly);
}

}  // namespace

Creature snake() {
  // Added up along the chain, the turns of neck, throat, nape and head give -16, -2, 12 and 0
  // degrees: the neck sways, but the head ends up level. Whoever changes one of them has to
  // balance it in another.
  return {307,
          37,
          {{"coil", "", {-4, 0}, {-30, -2, 48, 21}, coil},
           {"neck", "", {-4, 13}, {-7, -5, 14, 19}, neck, -16},
           {"throat", "neck", {0, 7}, {-7, -5, 14, 19}, neck, 14},
           {"nape", "throat", {0, 7}, {-7, -5, 14, 19}, neck, 14},
           {"jaw", "head", {2, -1}, {-8, -6, 30, 10}, jaw, 6},
           {"head", "nape", {0, 9}, {-18, -6, 38, 21}, head, -12},
           winceOn("head", [](const Pen& pen) { wince(pen, kEyes, kScales); }),
           {"bite", "", {48, 18}, {-20, -24, 40, 48}, [](const Pen& pen) { slash(pen, 42, kRage); }, 10, true},
           glintOn("head", {-2, 12})}};
}

}  // namespace art
