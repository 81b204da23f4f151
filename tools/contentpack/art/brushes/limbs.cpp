/*
 * Draws the separate parts of a hero's figure, each into a small picture of its own. A table links
 * a part's name with its picture size, its joint and a drawing function, and `paintLimb` puts the
 * pen's origin on that joint before calling the function. Colours come from the hero's look. A
 * finished picture is rejected if something visible touches its border.
 */
#include "tools/contentpack/art/brushes/limbs.h"

#include <stdexcept>

namespace art {
namespace {

constexpr Color kTrousers(0xf6efe2), kTrousersDark(0xcdbb9c);

// Explicit cloth colours take precedence over the robe's colour name. The full shade is then
// halfway between the two.
Dye robeOf(const Look& look) {
  if (!look.cloth) return dyeFor(look.robe);
  const auto [light, dark] = *look.cloth;
  return {"", light, mix(light, dark, .5f), dark};
}

// Arms and legs are drawn hanging down from their joint.

void sleeve(const Pen& pen, const Look& look) {
  const Dye robe = robeOf(look);
  pen.solid(pen.face({{-2.6f, 2}, {2.6f, 2}, {3.4f, -8.5f}, {-3.4f, -8.5f}}, 1.8f), robe.light, robe.full);
  // This pen has its origin on the sleeve and a larger unit, so the crest is drawn in its own
  // small coordinates.
  if (look.crest) look.crest({pen.drawing, pen.at(0, -3), 3.2f * pen.unit});
}

void hand(const Pen& pen, const Look& look) {
  const Dye robe = robeOf(look);
  // The fist comes first, so that the sleeve and its gold band cover the wrist.
  pen.solid(pen.ellipse(0, -8, 2.9f, 2.9f), lighter(look.skin), look.skin);
  pen.solid(pen.face({{-2.8f, 1.6f}, {2.8f, 1.6f}, {3.9f, -5.4f}, {-3.9f, -5.4f}}, 1.6f), robe.light, robe.full);
  pen.gold(pen.block(-3.8f, -6.2f, 7.6f, 1.6f, .7f));
}

// The look is unused, but the signature has to match `Limb::draw`.
void thigh(const Pen& pen, const Look&) {
  pen.solid(pen.face({{-3.4f, 2}, {3.4f, 2}, {3, -8.5f}, {-3, -8.5f}}, 1.8f), kTrousers, kTrousersDark);
}

void shin(const Pen& pen, const Look&) {
  pen.solid(pen.face({{-2.9f, 1.5f}, {2.9f, 1.5f}, {2.6f, -4}, {-2.6f, -4}}, 1), kTrousers, kTrousersDark);
  // The boot hides the trouser end at -4, and its toe points right, the way the hero faces.
  pen.solid(pen.block(-3.4f, -8, 6.6f, 5.4f, 1.8f) | pen.ellipse(2.2f, -6.3f, 3.8f, 1.9f), kWoodLight, kWoodDark);
}

void body(const Pen& pen, const Look& look) {
  const Dye robe = robeOf(look);
  const Shape coat = pen.face({{-6, 16}, {6, 16}, {8.6f, -5}, {-9, -5.6f}}, 2);
  pen.solid(coat, robe.light, robe.dark);
  pen.solid(pen.face({{1.2f, 2}, {4.8f, 2}, {6.4f, -5.8f}, {1.6f, -5.8f}}, .8f), 0xfff3dc, 0xe0bf86);
  // Intersecting with the coat trims the ends of the collar strokes, which would otherwise stand
  // out above the shoulders.
  pen.solid(pen.stroke({{-3, 16}, {4.6f, 4}}, 2.4f) & coat, 0xfff3dc, 0xe9cd98);
  pen.solid(pen.stroke({{6.5f, 15}, {1.8f, 8.6f}}, 2.2f) & coat, 0xfff3dc, 0xe9cd98);
  // The belt comes after the front panel, whose upper edge at 2 it hides, and before the buckle.
  pen.solid(pen.face({{-7.4f, 3.4f}, {7.4f, 3.4f}, {7.8f, .4f}, {-7.8f, .4f}}, .8f), robe.dark,
            mix(robe.dark, kShadow, .5f));
  pen.gold(pen.ellipse(2.6f, 1.9f, 2.3f, 2.1f));
  pen.solid(pen.ellipse(2.6f, 1.9f, 1.2f, 1.1f), 0x8fe3ff, 0x2a72b8);
}

void head(const Pen& pen, const Look& look) {
  drawHead({pen.drawing, pen.at(0, 9.6f), pen.unit * .95f, pen.clip}, look, 1.7f);
}

void tail(const Pen& pen, const Look& look) {
  // Other heroes get an empty picture, which still passes the border check.
  if (look.ears == Look::monkey || look.ears == Look::cat)
    pen.solid(pen.stroke({{0, 0}, {-6, -3}, {-12, -1}, {-15, 5}, {-14, 11}, {-10, 14}}, 2.6f), lighter(look.hair),
              look.hair);
}

/// Returns whether a visible pixel touches the border. The picture may then be cut off.
bool reachesEdge(const engine::Image& image) {
  // Four bytes per pixel, with the opacity last. Values up to 8 of 255 are too faint to count.
  const auto isSeen = [&](int x, int y) { return image.pixels[static_cast<size_t>(y * image.width + x) * 4 + 3] > 8; };
  for (int x = 0; x < image.width; ++x)
    if (isSeen(x, 0) || isSeen(x, image.height - 1)) return true;
  for (int y = 0; y < image.height; ++y)
    if (isSeen(0, y) || isSeen(image.width - 1, y)) return true;
  return false;
}

}  // namespace

const std::vector<Limb>& limbs() {
  // Size and joint have to leave room for everything drawn. The sleeve reaches from 2 down to
  // -8.5, so with its joint at 12 it covers 3.5 to 14 of 18 points.
  static const std::vector<Limb> all{
      {"sleeve", {14, 18}, {7, 12}, sleeve},    {"hand", {14, 18}, {7, 13}, hand},
      {"thigh", {13, 18}, {6.5f, 12}, thigh},   {"shin", {14, 15}, {5, 10.5f}, shin},
      {"body", {25, 29}, {12.5f, 9}, body},     {"head", {34, 34}, {17, 4}, head},
      {"tail", {22, 23}, {19, 6}, tail},        {"weapon/0_0", {30, 64}, {15, 32}, drawWeapon},
      {"cut", {84, 96}, {36, 48}, drawCut},     {"ring", {104, 38}, {52, 19}, drawRing},
      {"wheel", {70, 70}, {35, 35}, drawWheel}, {"thrust", {72, 18}, {36, 9}, drawThrust},
      {"burst", {96, 50}, {48, 2}, drawBurst}};
  return all;
}

engine::Image paintLimb(const Limb& limb, const Look& look) {
  Drawing drawing(limb.size);
  // One unit is one point here, and the clip is the whole picture.
  limb.draw({drawing, limb.joint, 1, box(drawing.area())}, look);
  engine::Image image = drawing.finish();
  if (reachesEdge(image)) throw std::runtime_error(std::string(limb.name) + " is larger than its picture");
  return image;
}

}  // namespace art
