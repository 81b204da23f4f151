#pragma once
#include "Classes/lib/game.h"

namespace engine {
class Node;
}

// Actions of the player for a building of their guild. Each sends requests, and shows its questions, windows and errors
// over `town`.

using BuildingDeed = void (*)(engine::Node& town, int building);

void constructBuilding(engine::Node& town, int building);
void upgradeBuilding(engine::Node& town, int building);
void finishUpgrade(engine::Node& town, int building);    ///< completes a running upgrade at once, for a price
void protectBuilding(engine::Node& town, int building);  ///< buys two shields against attacks by monsters
/// Buys further uses of a building for today. All members of the guild can use them.
void buyMoreTimes(engine::Node& board, int building);
void defendBuilding(engine::Node& town, int building);
