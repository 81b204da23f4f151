#pragma once
#include <vector>

#include "server/action.h"

namespace server {

int levelOf(const RequestContext& context);

/// Returns the levels of the main path that the player has won, from the first one on.
std::vector<int> wonOnRoad(const RequestContext& context);

}  // namespace server
