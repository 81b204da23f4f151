#pragma once
#include "tools/contentpack/tables.h"

namespace contentpack {

/// Gives each building of a guild's town its house, and around it what all of them have: a billboard, scaffolds while
/// they are built, a shield, flames, marks. Their rows say only where they stand ("x", "y") and how high the house is
/// ("height"); if they like, how far from its middle the billboard stands ("sign"), and what is there before it is
/// built
/// ("ground").
void furnishGuildTown(Tables& tables);

}  // namespace contentpack
