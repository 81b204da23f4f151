#pragma once
#include "tools/contentpack/art/creatures/plans/plans.h"

namespace art {

/// Adds what the creature carries on its back, if its row has "back:gear" or the like.
void addBack(Pieces& pieces, const Kind& kind, const Dress& dress);

}  // namespace art
