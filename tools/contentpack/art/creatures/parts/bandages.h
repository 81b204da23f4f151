#pragma once
#include "tools/contentpack/art/creatures/parts/dress.h"

namespace art {

// Strips of old linen, in the colours of the skin.

void cocoon(const Pen& pen, const Dress& dress);  ///< a wrapped-up person, standing on the ground
void strip(const Pen& pen, const Dress& dress);   ///< hangs from above
/// Two loose ends behind the back.
void trailingEnds(const Pen& pen, const Dress& dress);

}  // namespace art
