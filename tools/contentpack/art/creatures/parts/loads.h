#pragma once
#include "tools/contentpack/art/creatures/parts/dress.h"

namespace art {

// Objects that are visible behind the back. The origin is at the back.

void drums(const Pen& pen, const Dress& dress);   ///< a ring of drums
void barrel(const Pen& pen, const Dress& dress);  ///< a barrel with a burning fuse
void sack(const Pen& pen, const Dress& dress);    ///< an overfull sack
void spines(const Pen& pen, const Dress& dress);  ///< long bones
void spiderLegs(const Pen& pen, const Dress& dress);

}  // namespace art
