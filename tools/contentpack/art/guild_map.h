#pragma once
#include "tools/contentpack/art/brushes/terrain.h"
#include "tools/contentpack/art/picture_entry.h"

namespace art {

/// The background of the guilds' map, from clouds up to the stars: three pictures, the most distant first. Nearer ones
/// are taller.
std::vector<engine::Image> paintGuildMap();

constexpr int kIsles = 10;
Scenery guildIsle(int colour);  ///< the island of a guild; its colour depends on the rank
Scenery isleBanner(int colour);
Scenery isleCloud();

/// The products of islands: "spirit", "point", "aura", "exploit", "ghost_coin", "material"
Scenery yieldOf(std::string_view kind);
Scenery yieldSack();
/// An island with a product, seen from a distance. Better islands are larger.
void paintFairyIsland(Drawing& d, const contentpack::PictureEntry& wanted);

}  // namespace art
