#pragma once
#include <json/value.h>

namespace server {

struct RequestContext;

/// {"dailytask": […], "timetask": […]}: what members can do for their guild today.
Json::Value guildMissions(RequestContext& context);
/// In his guild's town; 1 before it is built.
int levelOfMissionsHouse(const RequestContext& context);
/// What the one that he names is worth, once a day. For a price he needn't have done it.
void claimMission(RequestContext& context, int price);
/// The guild's one for an hour. Its request has the number of another reward.
void claimLimitedAtOnce(RequestContext& context);

}  // namespace server
