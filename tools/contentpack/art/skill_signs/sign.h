#pragma once
#include <string_view>
#include <vector>

#include "tools/contentpack/art/brushes/symbols.h"

namespace art {

/// What a skill does, in one shape: around (0, 0), within a disc of radius 1. It belongs to all skills that have the
/// word in their name.
struct Sign {
  std::string_view word;
  Shape (*draw)();
};

/// Enters those of one hero, before `main`:  const Signs vuror({{"怒吼", roar}, …});
struct Signs {
  explicit Signs(std::vector<Sign> signs);
};

// Parts of them
inline Shape sign(const char* name) { return symbol(name, {}, 1); }
Shape small(const Shape& shape, float size, Point place);
Shape rock(Point at, float size);

}  // namespace art
