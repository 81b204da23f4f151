#pragma once
#include "tools/contentpack/art/brushes/terrain.h"
#include "tools/contentpack/art/picture_entry.h"

namespace art {

/// Where all guilds live: from the clouds up to the stars. Three pictures, the farthest first; the nearer, the higher.
std::vector<engine::Image> paintGuildMap();

constexpr int kIsles = 10;
Scenery guildIsle(int colour);  ///< a guild's own, as its place among the others deserves
Scenery isleBanner(int colour);
Scenery isleCloud();

/// What islands yield: "spirit", "point", "aura", "exploit", "ghost_coin", "material"
Scenery yieldOf(std::string_view kind);
Scenery yieldSack();
/// One that yields something, from afar: the richer, the larger.
void paintFairyIsland(Drawing& d, const contentpack::PictureEntry& wanted);

}  // namespace art
