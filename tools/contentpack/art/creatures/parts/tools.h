#pragma once
#include <string>

#include "tools/contentpack/art/creatures/parts/dress.h"

namespace art {

/// An object in a hand; the origin is at its grip.
struct Tool {
  std::string_view name;
  void (*draw)(const Pen& pen, const Dress& dress);
  Rect room;
  bool upright = false;  ///< false: it points forwards
};

/// Throws if no tool has this name.
const Tool& toolCalled(const std::string& name);

}  // namespace art
