#pragma once
#include <string>

#include "server/world.h"

namespace server {

/// The player's carrier says that he has paid for that order. Said again, it gives him nothing more. False: there is no
/// such order.
bool payOrder(World& world, const std::string& order);

}  // namespace server
