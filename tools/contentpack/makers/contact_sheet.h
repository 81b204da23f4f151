#pragma once
#include <vector>

#include "engine/draw/image.h"
#include "tools/contentpack/art/picture_entry.h"

namespace contentpack {

/// Returns one sheet that shows all pictures with their names, for comparing their style.
engine::Image contactSheet(const std::vector<PictureEntry>& wanted, const std::vector<engine::Image>& pictures);

}  // namespace contentpack
