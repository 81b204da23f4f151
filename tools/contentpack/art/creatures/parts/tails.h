#pragma once
#include "tools/contentpack/art/creatures/parts/dress.h"

namespace art {

// Tails, drawn to the left of their joint.
void brush(const Pen& pen, Coat coat);  ///< a wolf's tail
void whip(const Pen& pen, Coat coat);   ///< long and thin
void curl(const Pen& pen, Coat coat);   ///< a boar's tail
/// Draws several tails as a fan, from the angle `lowest` up, with another colour at their tips.
void fan(const Pen& pen, Coat coat, Coat tip, int count, float lowest);

}  // namespace art
