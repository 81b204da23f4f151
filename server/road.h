#pragma once
#include <vector>

#include "server/action.h"

namespace server {

int levelOf(const RequestContext& context);

/// The road from the first level on, as far as he has won it.
std::vector<int> wonOnRoad(const RequestContext& context);

}  // namespace server
