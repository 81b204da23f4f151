#pragma once
#include "Classes/features/duels/duel_setup.h"

namespace engine {
class Node;
}

/// Tells the server how a bout has ended, once more if that fails and the player likes to, and brings him home. Whoever
/// doesn't try again gets what he has won in the next town.
void reportDuel(engine::Node& scene, const DuelSetup& bout, bool won);
/// After so many seconds he is where he came from.
void goHome(engine::Node& scene, const DuelSetup& bout, float seconds);
