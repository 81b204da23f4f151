#pragma once
#include "server/action.h"

namespace server {

/// Returns a copy of `rival` with the player's level, strong enough for an even fight. `factor` multiplies its
/// strength.
Json::Value matched(const RequestContext& context, Json::Value rival, float factor = 1);
/// Returns the hero that defends for `rival`. That of a player has the player's own level and gear, all others are
/// `matched`.
Json::Value defender(const RequestContext& context, const Json::Value& rival, float factor = 1);
/// Returns the power to display for a `defender`: that of the player behind it, else one close to the sender's power.
Json::Value displayedPower(const RequestContext& context, const Json::Value& rival, float factor = 1);
/// Replies to a challenge with the rival's hero, and with the power of both.
void sendAgainst(RequestContext& context, const Json::Value& rival, float factor);

}  // namespace server
