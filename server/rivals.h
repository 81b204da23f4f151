#pragma once
#include "server/action.h"

namespace server {

/// Somebody as the player is to meet him: as old as he is, and with so much of what his gear is worth. Copies react
/// faster than people do: at 0.85 he is his equal.
Json::Value matched(const Visit& visit, Json::Value rival, float strength);
inline constexpr float kEqual = .85f;

}  // namespace server
