#pragma once
#include <vector>

#include "server/action.h"

namespace server {

/// What one level of his gives, about: so much is worth coming for each day.
int spiritOfALevel(int hero);
int levelOf(const Visit& visit);

/// The road from the first level on, as far as he has won it.
std::vector<int> wonOnRoad(const Visit& visit);

}  // namespace server
