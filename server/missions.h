#pragma once
#include <json/value.h>

namespace server {

struct RequestContext;

/// Returns the missions that members can do for their guild today: {"dailytask": […], "timetask": […]}.
Json::Value guildMissions(RequestContext& context);
/// Returns the level of the mission building in the player's guild, or 1 before it is built.
int levelOfMissionsHouse(const RequestContext& context);
/// Gives the reward of the mission that the request names, once a day. `price` is in points, and above 0 if the
/// player hasn't completed the mission.
void claimMission(RequestContext& context, int price);
/// Completes the guild's timed mission for points. Its request shares a type number with the month card's.
void claimLimitedAtOnce(RequestContext& context);

}  // namespace server
