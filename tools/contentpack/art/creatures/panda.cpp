/*
 * Draws the panda with a head of its own made here. Legs, arms and head hang on the body, and the
 * attack called "ring" is centred on it too, while "slash" stands free in front. The eye list is
 * used twice, for the open eyes and for the wince, which is painted with the white of the fur.
 */
#include "tools/contentpack/art/creatures/kinds.h"

namespace art {
namespace {

constexpr Coat kWhite{0xffffff, 0xc8ccd8}, kBlack{0x4c4a5a, 0x1c1a26};
// The eyes lie inside the dark patches of head(), centred on (-1.6, 7.4) and (7, 7.4). Move eyes
// and patches together.
constexpr Eye kEyes[] = {{-1, 7.6f, 1.8f}, {7, 7.6f, 1.8f}};

void leg(const Pen& pen) { fill(pen, pen.egg(0, -2, 5.6f, 6) | pen.egg(2.4f, -6, 6, 3.2f), kBlack); }

void arm(const Pen& pen) {
  fill(pen, pen.stroke({{0, 0}, {2, -7}}, 7), kBlack);
  for (const float x : {0.f, 2.4f, 4.8f}) fang(pen, x, -10, 2.8f);
}

void body(const Pen& pen) {
  fill(pen, pen.egg(0, 0, 14, 13), kWhite);
  fill(pen, pen.egg(-2, 8, 11.6f, 5.4f), kBlack);
  pen.solid(pen.face({{-14, -2}, {14, -2}, {13, -5}, {-13, -5}}, 1) & pen.egg(0, 0, 14, 13), 0xff6a4a, 0xa81e14);
}

void head(const Pen& pen) {
  // The ears are filled first: they begin at y 11, and the head, which reaches y 17, hides their
  // lower part.
  for (const float x : {-8.6f, 7.4f}) fill(pen, pen.egg(x, 15, 4, 4), kBlack);
  fill(pen, pen.egg(0, 7, 12.6f, 10), kWhite);
  // Each patch is turned about its own centre, so it tilts without moving, and the opposite signs
  // make the two lean opposite ways. The pivot needs pen.at() because it is in drawing
  // coordinates.
  pen.flat(turned(pen.egg(-1.6f, 7.4f, 3.4f, 4.2f), pen.at(-1.6f, 7.4f), 24), kBlack.dark);
  pen.flat(turned(pen.egg(7, 7.4f, 3, 4), pen.at(7, 7.4f), -20), kBlack.dark);
  stare(pen, kEyes, 0xffe24a);
  pen.flat(pen.egg(4.4f, 3.6f, 2, 1.4f), kBlack.dark);
  pen.flat(pen.face({{0, 1.6f}, {8.6f, 1.6f}, {6, -1.4f}, {2, -1.4f}}, .6f), 0x7a1a20);
  fang(pen, 1.8f, 1.6f, 2);
  fang(pen, 6.8f, 1.6f, 2);
}

}  // namespace

Creature panda() {
  return {308,
          37,
          {{"far_leg", "body", {6, -8}, {-8, -10, 18, 15}, leg},
           {"far_arm", "body", {9, 5}, {-5, -14, 14, 19}, arm, -30},
           {"leg", "body", {-6, -8}, {-8, -10, 18, 15}, leg},
           {"body", "", {0, 17}, {-16, -15, 32, 30}, body},
           {"head", "body", {3, 8}, {-15, -5, 30, 26}, head},
           winceOn("head", [](const Pen& pen) { wince(pen, kEyes, kWhite); }),
           {"arm", "body", {-8, 5}, {-5, -14, 14, 19}, arm},
           {"ring", "body", {0, 0}, {-30, -30, 60, 60}, [](const Pen& pen) { slash(pen, 54, kRage); }, 0, true},
           {"slash", "", {34, 18}, {-26, -28, 52, 56}, [](const Pen& pen) { slash(pen, 50, kRage); }, 10, true},
           glintOn("head", {0, 17})}};
}

}  // namespace art
