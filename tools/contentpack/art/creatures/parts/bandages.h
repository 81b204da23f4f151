#pragma once
#include "tools/contentpack/art/creatures/parts/dress.h"

namespace art {

// Strips of old linen, in the coat of the skin.

void cocoon(const Pen& pen, const Dress& dress);  ///< somebody is wrapped up in it; stands on the ground
void strip(const Pen& pen, const Dress& dress);   ///< hangs down from far above
/// Two loose ends that trail behind a back.
void trailingEnds(const Pen& pen, const Dress& dress);

}  // namespace art
