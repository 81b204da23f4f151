#pragma once
#include <string>

#include "server/world.h"

namespace server {

struct RequestContext;

/// Marks an order as paid, and gives its points to the player. A second call has no effect. Returns false if there is
/// no such order.
bool payOrder(World& world, const std::string& order);

/// Returns how many points the player has bought since Monday, or in the week before if the request claims a reward of
/// that week. Call it before each order, too: the first call in a week stores how many points were bought before that
/// week.
int boughtInClaimedWeek(const RequestContext& context);

}  // namespace server
