#pragma once
#include "tools/contentpack/art/picture_entry.h"
#include "tools/contentpack/tables.h"

namespace contentpack {

/// Returns a picture for each item, skill and pet in the tables.
std::vector<PictureEntry> icons(const Tables& tables);

}  // namespace contentpack
