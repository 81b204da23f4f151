#pragma once
#include <json/value.h>

namespace server {

struct RequestContext;

/// Lets the player into a level of the ghost town, for one of the day's entries: `had` counts them as "entries". An
/// entry that is paid already (entries.h) costs none. Returns false, with the reason in the reply, if none is left.
bool letIn(RequestContext& context, Json::Value& had);

/// Sends the reward for the player's place in yesterday's ranking of the wheel, once.
void rewardYesterdaysRun(RequestContext& context);

}  // namespace server
