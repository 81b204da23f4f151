#pragma once
#include "engine/draw/image.h"
#include "tools/contentpack/art/hero_look.h"

namespace art {

/// What levels are made of.
struct Scenery {
  Size size;
  Point foot;                                ///< what comes to stand on the ground, from its lower left corner
  std::function<void(const Pen& pen)> draw;  ///< from its foot
};
engine::Image paint(const Scenery& scenery);

Scenery ground();              ///< a strip that begins anew where it ends
Scenery terrace(float width);  ///< stands at its left end
const Scenery& sceneryOf(char sign);

}  // namespace art
