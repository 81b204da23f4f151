#pragma once
#include <string_view>
#include <vector>

#include "tools/contentpack/art/brushes/symbols.h"

namespace art {

/// The symbol of all skills with this word in their name: a shape around (0, 0) in a disc of radius 1.
struct Sign {
  std::string_view word;
  Shape (*draw)();
};

/// Registers symbols of skills before `main`:  const Signs vuror({{"怒吼", roar}, …});
struct Signs {
  explicit Signs(std::vector<Sign> signs);
};

// Common parts
inline Shape sign(const char* name) { return symbol(name, {}, 1); }
Shape small(const Shape& shape, float size, Point place);
Shape rock(Point at, float size);

}  // namespace art
