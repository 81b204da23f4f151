#pragma once
#include "tools/contentpack/art/creatures/creature.h"

namespace art {

// Parts of houses. (0, 0) is the middle of the house's foot.

inline constexpr Coat kStone{0xe9e2d2, 0xa79a86}, kPlaster{0xfdf0d2, 0xdcb988}, kPillar{0xe0523a, 0x8c1d12};

/// Returns a pen whose origin is at (x, y).
inline Pen at(const Pen& pen, float x, float y, float size = 1) {
  return {pen.drawing, pen.at(x, y), pen.unit * size, pen.clip};
}

/// Draws a tiled roof with curved eaves.
void roof(const Pen& pen, float y, float half, float height, const Dye& dye);
void plaque(const Pen& pen, float y, const char* words);
void lamp(const Pen& pen, float x, float y);
/// Draws a house of one storey with steps, pillars, a door and windows.
void house(const Pen& pen, float half, float height, const Dye& dye);

}  // namespace art
