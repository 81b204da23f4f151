/*
 * Draws a flying sword and its sheath as two limbs, both coloured from the shaft of the look. They
 * have the same size and origin, so they can be laid over each other: the sheath runs from -14 to
 * 41 and covers the blade, whose tip is at 38.
 */
#include "tools/contentpack/art/brushes/limbs.h"

namespace art {
namespace {

void sword(const Pen& pen, const Look& look) {
  const auto& [light, dark] = look.shaft;
  const Shape blade = pen.face({{-15, -3.6f}, {22, -4}, {38, 0}, {22, 4}, {-15, 3.6f}}, .8f);
  // The halo is a copy of the light tone, because its opacity changes. It is cut by the pen's clip
  // explicitly, as it goes straight to the drawing.
  Color halo = light;
  halo.a = .75f;
  pen.drawing.glow(blade & pen.clip, halo, 5 * pen.unit);
  pen.solid(blade, mix(light, 0xffffff, .55f), mix(light, dark, .55f));
  pen.flat(pen.stroke({{-13, 0}, {29, 0}}, 1), mix(dark, light, .3f));
  pen.solid(pen.stroke({{-18, 0}, {-29, 0}}, 4), dark, mix(dark, kShadow, .5f));
  pen.gold(pen.face({{-18.5f, -7}, {-14, -5}, {-12.5f, 0}, {-14, 5}, {-18.5f, 7}, {-17, 0}}, 1));
  pen.gold(pen.ellipse(-31, 0, 3, 3));
  pen.solid(pen.stroke({{-33, -1}, {-38, -4}, {-42, -2}}, 2), 0xe2523c, 0x8c1e14);
}

void sheath(const Pen& pen, const Look& look) {
  const auto& [light, dark] = look.shaft;
  pen.solid(pen.block(-14, -5.4f, 55, 10.8f, 5), mix(light, dark, .45f), mix(dark, kShadow, .35f));
  for (const float x : {-14.f, 6.f, 31.f}) pen.gold(pen.block(x, -6, x > 30 ? 10 : 4, 12, x > 30 ? 5 : 1));
}

}  // namespace

const Limb kFlyingSword{"sword", {92, 26}, {46, 13}, sword}, kSheath{"sheath", {92, 26}, {46, 13}, sheath};

}  // namespace art
