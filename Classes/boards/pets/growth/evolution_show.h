#pragma once
#include "Classes/lib/event.h"

namespace engine {
class Node;
}

inline constexpr Event<> QZ_EVENT_PET_SUPER_EVOLUTION_END{"PET_SUPER_EVOLUTION_END"};

/// Plays the last evolution of a pet: its old and its new figure pulse in turn, until the new one remains. `before` and
/// `after` are ids of pet records. Touches are blocked meanwhile.
void showEvolution(engine::Node& board, int before, int after);
