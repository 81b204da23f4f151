#pragma once
#include "Classes/features/people/person.h"

namespace engine {
class Node;
}

/// Lets the player choose small gifts for a friend, who becomes more popular with each. Those that he hasn't got he can
/// buy there.
void givePopularity(engine::Node& board, Person& to);
