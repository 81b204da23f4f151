#pragma once
#include "tools/contentpack/art/creatures/plans/plans.h"

namespace art {

/// What somebody carries on his back, if his row says "back:gear" or the like.
void addBack(Pieces& pieces, const Kind& kind, const Dress& dress);

}  // namespace art
