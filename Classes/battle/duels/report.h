#pragma once
#include "Classes/features/duels/duel_setup.h"

namespace engine {
class Node;
}

/// Reports the result of a duel to the server, and returns to where the player came from. If that fails, the player can
/// try again. Otherwise the reward arrives in the next town.
void reportDuel(engine::Node& scene, const DuelSetup& bout, bool won);
/// Returns there after some seconds.
void goHome(engine::Node& scene, const DuelSetup& bout, float seconds);
