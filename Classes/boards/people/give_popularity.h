#pragma once
#include "Classes/features/people/person.h"

namespace engine {
class Node;
}

/// Lets the player choose gifts for a friend, each of which raises the friend's popularity. Missing gifts can be bought
/// there.
void givePopularity(engine::Node& board, Person& to);
