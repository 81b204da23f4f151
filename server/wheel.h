#pragma once
#include <json/value.h>

namespace server {

struct RequestContext;

/// Lets the player into a level of the ghost town, a limited number of times a day. `had` counts the "entries". An
/// entry is free if the player has paid for the level and not left it yet (entries.h). Returns false, with an error in
/// the reply, if no entry is left.
bool letIn(RequestContext& context, Json::Value& had);

/// Sends the rewards for the player's ranks in the wheel, a level of the ghost town, on all days since the last call.
/// Today's rank isn't known yet.
void rewardEarlierRuns(RequestContext& context);

}  // namespace server
