#pragma once
#include <string>

#include "engine/core/geometry.h"
#include "tools/contentpack/files/work.h"

namespace contentpack {

/// The ground of levels: levels/maps/map_N.tmx, of each N.txt in `folder`. What is wrong there is thrown.
void addMaps(const std::string& folder, Work& work);
/// In points.
engine::Size mapSize(const std::string& file);

}  // namespace contentpack
