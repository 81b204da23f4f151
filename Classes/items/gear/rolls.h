#pragma once
#include <cmath>

#include "Classes/items/item.h"
#include "Classes/lib/random.h"

/// Returns a random number from 0 to 1, or 0 for the lowest values.
inline float roll(Values values) { return values == Values::rolled ? qzChance() : 0; }

/// Returns a random integer from `min` to `max`, with equal probabilities. In rare cases, it is `max` + 1.
inline int rollWhole(float min, float max, Values values) {
  return static_cast<int>(std::floor((max + 1 - min) * roll(values) + min));
}
