#pragma once
#include "tools/contentpack/art/creatures/creature.h"

namespace art {

// What the houses of a town are put together from. Each stands on (0, 0).

inline constexpr Coat kStone{0xe9e2d2, 0xa79a86}, kPlaster{0xfdf0d2, 0xdcb988}, kPillar{0xe0523a, 0x8c1d12};

/// What is drawn with it stands there.
inline Pen at(const Pen& pen, float x, float y, float size = 1) {
  return {pen.drawing, pen.at(x, y), pen.unit * size, pen.clip};
}

/// Its eaves curl up; the tiles run down.
void roof(const Pen& pen, float y, float half, float height, const Dye& dye);
void plaque(const Pen& pen, float y, const char* words);
void lamp(const Pen& pen, float x, float y);
/// A house of one storey: steps, pillars, a dark door between windows.
void house(const Pen& pen, float half, float height, const Dye& dye);

}  // namespace art
