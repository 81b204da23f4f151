#pragma once
#include <cmath>

#include "Classes/items/item.h"
#include "Classes/lib/random.h"

/// Chance, or its lowest outcome.
inline float roll(Values values) { return values == Values::rolled ? qzChance() : 0; }

/// A whole number between two, each as probable as the others.
inline int rollWhole(float min, float max, Values values) {
  return static_cast<int>(std::floor((max + 1 - min) * roll(values) + min));
}
