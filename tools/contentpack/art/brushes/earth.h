#pragma once
#include "tools/contentpack/art/brushes/terrain.h"

// The earth below the ground, behind the buttons. Each land has its own. The picture can be repeated horizontally.

namespace art {

using Earth = std::function<void(Drawing&, const Soil&)>;

void paintEarth(Drawing& d, const Soil& soil);  ///< earth with stones
void paintStrata(Drawing& d, const Soil& soil);
void paintMasonry(Drawing& d, const Soil& soil);
void paintCloudBank(Drawing& d, const Soil& soil);
/// Earth with glowing cracks.
Earth cracked(Color light);
/// Earth with buried objects. `thing` draws the object with the number `which`, at most 40 points large.
Earth holding(std::function<void(const Pen&, int which)> thing);

/// The ceiling of a cave.
Shape roofOfRock(float height, int which);

}  // namespace art
