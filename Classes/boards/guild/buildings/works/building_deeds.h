#pragma once
#include "Classes/lib/game.h"

namespace engine {
class Node;
}

// What a member can do with a building of his guild, from its town. Each asks the player and the server, and shows in
// windows over `town` how it stands.

using BuildingDeed = void (*)(engine::Node& town, int building);

void constructBuilding(engine::Node& town, int building);
void upgradeBuilding(engine::Node& town, int building);
void finishUpgrade(engine::Node& town, int building);    ///< at once, for a price
void protectBuilding(engine::Node& town, int building);  ///< with shields, while it is attacked
/// More of what the whole guild may do there today.
void buyMoreTimes(engine::Node& board, int building);
void defendBuilding(engine::Node& town, int building);
