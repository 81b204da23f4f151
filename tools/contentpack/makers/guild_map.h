#pragma once
#include "tools/contentpack/files/work.h"

namespace contentpack {

/// Adds the map of all guilds, its islands, and the animations of their products.
void addGuildMap(Work& work);

}  // namespace contentpack
