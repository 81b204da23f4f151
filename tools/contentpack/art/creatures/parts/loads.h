#pragma once
#include "tools/contentpack/art/creatures/parts/dress.h"

namespace art {

// What stands out behind a back, seen from there.

void drums(const Pen& pen, const Dress& dress);   ///< a ring of them, as thunder has
void barrel(const Pen& pen, const Dress& dress);  ///< with a burning fuse
void sack(const Pen& pen, const Dress& dress);    ///< so full that it doesn't close
void spines(const Pen& pen, const Dress& dress);  ///< long bones
void spiderLegs(const Pen& pen, const Dress& dress);

}  // namespace art
