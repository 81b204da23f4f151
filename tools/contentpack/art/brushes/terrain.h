#pragma once
#include <map>

#include "engine/draw/image.h"
#include "tools/contentpack/art/hero_look.h"

namespace art {

/// What levels are made of.
struct Scenery {
  Size size;
  Point foot;                                ///< what comes to stand on the ground, from its lower left corner
  std::function<void(const Pen& pen)> draw;  ///< from its foot
  float haze = 0;                            ///< how much of it the air hides: it stands far away
};
engine::Image paint(const Scenery& scenery);

void drawBamboo(const Pen& pen, float x, float top, float lean, bool isFar);
Scenery ground();              ///< a strip that begins anew where it ends
Scenery street(float depth);   ///< the same, of stone and so deep that one can go up and down on it
Scenery terrace(float width);  ///< stands at its left end
std::map<char, Scenery> townHouses();
const Scenery& sceneryOf(char sign);

/// The map of the world: the land, and what lies on it, each from its foot.
struct WorldThing {
  Scenery thing;
  Point place;
};
engine::Image paintWorld();
const std::vector<WorldThing>& worldThings();

}  // namespace art
