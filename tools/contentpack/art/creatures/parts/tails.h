#pragma once
#include "tools/contentpack/art/creatures/parts/dress.h"

namespace art {

// Each hangs to the left of its joint.
void brush(const Pen& pen, Coat coat);  ///< a wolf's
void whip(const Pen& pen, Coat coat);   ///< long and thin
void curl(const Pen& pen, Coat coat);   ///< a boar's
/// So many, spread behind it from `lowest` up, in degrees; each with a tip of its own colour.
void fan(const Pen& pen, Coat coat, Coat tip, int count, float lowest);

}  // namespace art
