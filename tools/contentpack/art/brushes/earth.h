#pragma once
#include "tools/contentpack/art/brushes/terrain.h"

// What lies below the ground that one walks on, behind the buttons: each land's own. It begins anew where it ends.

namespace art {

using Earth = std::function<void(Drawing&, const Soil&)>;

void paintEarth(Drawing& d, const Soil& soil);  ///< with stones in it
void paintStrata(Drawing& d, const Soil& soil);
void paintMasonry(Drawing& d, const Soil& soil);
void paintCloudBank(Drawing& d, const Soil& soil);
/// Cracks in which something shines
Earth cracked(Color light);
/// Here and there lies something; it is drawn around a place, some ten points large.
Earth holding(std::function<void(const Pen&, int which)> thing);

/// A cave's, from so high on
Shape roofOfRock(float height, int which);

}  // namespace art
