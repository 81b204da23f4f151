#pragma once
#include <json/forwards.h>

namespace server {

/// Returns the full HP of a saved hero outside duels, as the game calculates them. If the save is ambiguous, the
/// result is rather too high. Returns 0 if the save has something that this server can't calculate with.
double savedHP(const Json::Value& role);
inline constexpr int kHPInDuels = 10;  ///< factor for the HP of heroes in duels

}  // namespace server
