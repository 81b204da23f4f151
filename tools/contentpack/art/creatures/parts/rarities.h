#pragma once
#include "tools/contentpack/art/creatures/parts/dress.h"

namespace art {

// What one creature alone has.

// Heads
void tiger(const Pen& pen, const Dress& d);
void tigerJaw(const Pen& pen, const Dress& d);
void peak(const Pen& pen, const Dress& d);  ///< a mountain, with snow and firs
void bombHead(const Pen& pen, const Dress& d);

void feathers(const Pen& pen, const Dress& d);  ///< a wing that grows from a back

// What stands, or hangs
void totem(const Pen& pen, const Dress& d);  ///< three faces on top of each other
void bell(const Pen& pen, const Dress& d);
void lamp(const Pen& pen, const Dress& d);       ///< far below the place where its chain ends
void lamplight(const Pen& pen, const Dress& d);  ///< below that

}  // namespace art
