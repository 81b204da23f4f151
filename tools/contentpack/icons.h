#pragma once
#include "tools/contentpack/art/wanted.h"
#include "tools/contentpack/tables.h"

namespace contentpack {

/// A picture for each thing, skill and pet in the tables.
std::vector<Wanted> icons(const Tables& tables);

}  // namespace contentpack
