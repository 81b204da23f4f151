#pragma once
#include <string>

#include "tools/contentpack/art/creatures/parts/dress.h"

namespace art {

/// What a hand holds, seen from its grip.
struct Tool {
  std::string_view name;
  void (*draw)(const Pen& pen, const Dress& dress);
  Rect room;
  bool upright = false;  ///< else it points ahead
};

/// Throws when there is none.
const Tool& toolCalled(const std::string& name);

}  // namespace art
