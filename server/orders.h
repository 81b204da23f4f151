#pragma once
#include <string>

#include "server/world.h"

namespace server {

struct RequestContext;

/// The player's carrier says that he has paid for that order. Said again, it gives him nothing more. False: there is no
/// such order.
bool payOrder(World& world, const std::string& order);

/// Returns how many points the player has bought since Monday. Call it before each order, too: the first call in a week
/// notes how many there were before.
int boughtThisWeek(const RequestContext& context);

}  // namespace server
