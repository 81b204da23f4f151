#pragma once
#include "tools/contentpack/tables.h"

namespace contentpack {

/// Adds to each building of a guild's town its house, and the parts that all buildings have: a billboard, scaffolding,
/// a shield, flames and marks. Their rows only contain the position ("x", "y") and the height of the house ("height"),
/// and optionally the distance of the billboard ("sign") and what is there before construction ("ground").
void furnishGuildTown(Tables& tables);

}  // namespace contentpack
