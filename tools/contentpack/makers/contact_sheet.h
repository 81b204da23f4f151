#pragma once
#include <vector>

#include "engine/draw/image.h"
#include "tools/contentpack/art/picture_entry.h"

namespace contentpack {

/// All pictures on one, each with its name, to see at a glance whether they go together.
engine::Image contactSheet(const std::vector<PictureEntry>& wanted, const std::vector<engine::Image>& pictures);

}  // namespace contentpack
