#pragma once
#include "tools/contentpack/art/creatures/parts/dress.h"

namespace art {

// Parts that only a few creatures use.

// Heads
void tiger(const Pen& pen, const Dress& d);
void tigerJaw(const Pen& pen, const Dress& d);
void peak(const Pen& pen, const Dress& d);  ///< a mountain, with snow and firs
void bombHead(const Pen& pen, const Dress& d);

void feathers(const Pen& pen, const Dress& d);  ///< a wing on the back

// Standing and hanging objects
void totem(const Pen& pen, const Dress& d);  ///< three faces above each other
void bell(const Pen& pen, const Dress& d);
void lamp(const Pen& pen, const Dress& d);       ///< hangs on a chain; the origin is at the chain's upper end
void lamplight(const Pen& pen, const Dress& d);  ///< the light below the lamp

}  // namespace art
