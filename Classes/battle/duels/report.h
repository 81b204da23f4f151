#pragma once
#include "Classes/features/duels/duel_setup.h"

namespace engine {
class Node;
}

/// Reports the result of a duel to the server, and returns to where the player came from. If the report fails, the
/// player can try again; otherwise the reward arrives in the next town.
void reportDuel(engine::Node& scene, const DuelSetup& bout, bool won);
/// Returns to where the player came from, after some seconds.
void goHome(engine::Node& scene, const DuelSetup& bout, float seconds);
