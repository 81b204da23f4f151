#pragma once
#include "server/action.h"

namespace server {

/// Returns a copy of `rival` with the level and the strength of the player who asks. `beside` multiplies its strength.
Json::Value matched(const RequestContext& context, Json::Value rival, float beside = 1);
/// Returns the copy that defends for `rival`: a player's has that player's own level and gear, all others are
/// `matched`.
Json::Value defender(const RequestContext& context, const Json::Value& rival, float beside = 1);
/// Returns the power to show for that copy: the player's own, or one close to that of the player who asks.
Json::Value powerBeside(const RequestContext& context, const Json::Value& rival, float beside = 1);
/// The answer to a challenge: who he is, and how strong both are.
void sendAgainst(RequestContext& context, const Json::Value& rival, float beside);

}  // namespace server
