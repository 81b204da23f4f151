#include "tools/contentpack/art/brushes/limbs.h"

namespace art {
namespace {

/// A wing on the hero's back; the longest feathers are at the top.
void wing(const Pen& pen, const Look& look) {
  const auto& [light, dark] = look.shaft;
  for (int feather = 5; feather >= 0; --feather) {
    const float step = static_cast<float>(feather), half = 15 - 1.5f * step;
    const Shape upright = ellipse(pen.at(0, half), 3.1f * pen.unit, half * pen.unit);
    pen.solid(turned(upright, pen.at(0, 0), -28 - 21 * step), light, mix(light, dark, .35f + .1f * step));
  }
  pen.solid(pen.ellipse(-1.5f, 1.5f, 4.4f, 4), mix(light, 0xffffff, .4f), light);
}

}  // namespace

const Limb kWing{"wing", {38, 42}, {31, 12}, wing};

}  // namespace art
