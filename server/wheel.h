#pragma once
#include <json/value.h>

namespace server {

struct RequestContext;

/// Lets the player into a level of the ghost town, a limited number of times a day. `had` counts the "entries". An
/// entry is free if the player has paid for the level and not left it yet (entries.h). Returns false, with an error in
/// the reply, if no entry is left.
bool letIn(RequestContext& context, Json::Value& had);

/// Sends the reward for the player's rank in yesterday's run through the wheel, a level of the ghost town. Only once.
void rewardYesterdaysRun(RequestContext& context);

}  // namespace server
