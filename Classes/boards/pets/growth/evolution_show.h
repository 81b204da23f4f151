#pragma once
#include "Classes/lib/event.h"

namespace engine {
class Node;
}

inline constexpr Event<> QZ_EVENT_PET_SUPER_EVOLUTION_END{"PET_SUPER_EVOLUTION_END"};

/// A pet takes its last step, before everybody's eyes: what it was and what it becomes pulse against each other, until
/// the new one stands there. Both by the ids of their kinds. Nothing else can be touched meanwhile.
void showEvolution(engine::Node& board, int before, int after);
