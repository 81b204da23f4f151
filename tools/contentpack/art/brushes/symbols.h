#pragma once
#include <string_view>

#include "tools/contentpack/art/brushes/shape.h"

namespace art {

/// Returns the symbol that the name contains (an arrow, a lock, a bag …), about as large as a disc of this radius. Null
/// if there is none.
Shape symbol(std::string_view name, Point centre, float radius);

Shape cloud(Point foot, float width);  ///< with a flat bottom

}  // namespace art
