#pragma once
#include "tools/contentpack/files/work.h"

namespace contentpack {

/// The map of all guilds, the islands on it, and what is gathered on others.
void addGuildMap(Work& work);

}  // namespace contentpack
