#pragma once
#include <string>

#include "engine/core/geometry.h"
#include "tools/contentpack/output.h"

namespace contentpack {

/// The ground of levels: levels/maps/map_N.tmx, of each N.txt in `folder`. What is wrong there is thrown.
void writeMaps(const std::string& folder, const Output& output);
/// In points.
engine::Size mapSize(const std::string& file);

}  // namespace contentpack
