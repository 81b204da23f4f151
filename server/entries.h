#pragma once
#include <string>

#include "server/action.h"

namespace server {

/// A level that a role has entered and not left: {"paid", "hired"}. The answer may have been lost, or the game may have
/// ended. So the next entry into a paid level is free, and only the level that a hired hero has entered uses it up.
/// Levels with a saved run need no "paid": the player continues that run for free.
inline Json::Value& entryInto(const RequestContext& context, int level) {
  return context.role["inside"][std::to_string(level)];
}

/// Whether the player has paid for that level and hasn't left it yet.
inline bool hasPaidFor(const RequestContext& context, int level) {
  const Json::Value& role = context.role;  // read as a constant: the role gets no empty record
  return role["inside"][std::to_string(level)]["paid"].asBool();
}

}  // namespace server
