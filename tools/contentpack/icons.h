#pragma once
#include "tools/contentpack/art/picture_entry.h"
#include "tools/contentpack/tables.h"

namespace contentpack {

/// A picture for each thing, skill and pet in the tables.
std::vector<PictureEntry> icons(const Tables& tables);

}  // namespace contentpack
