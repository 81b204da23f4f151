#pragma once
#include <vector>

#include "server/action.h"

namespace server {

int levelOf(const RequestContext& context);

/// Returns the levels of the main path that the player has won, in the path's order.
std::vector<int> wonOnRoad(const RequestContext& context);

}  // namespace server
