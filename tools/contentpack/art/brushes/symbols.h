#pragma once
#include <string_view>

#include "tools/contentpack/art/brushes/shape.h"

namespace art {

/// The sign that the name speaks of (an arrow, a lock, a bag …), as large as a disc of this radius.
/// Null when it names none.
Shape symbol(std::string_view name, Point centre, float radius);

Shape cloud(Point foot, float width);  ///< with a flat bottom

}  // namespace art
