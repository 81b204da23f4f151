#pragma once
#include <string>

#include "server/action.h"

namespace server {

/// Returns the record of a level that the role has entered and not left: {"paid", "hired"}. If the reply got lost or
/// the game has ended, the role is still in it. So the next entry into a paid level is free, and a hire only ends with
/// the level that the hired hero has entered. Levels with a checkpoint need no "paid": the player continues there for
/// free.
inline Json::Value& entryInto(const RequestContext& context, int level) {
  return context.role["inside"][std::to_string(level)];
}

/// Returns whether the player has paid for a level and hasn't left it yet.
inline bool hasPaidFor(const RequestContext& context, int level) {
  const Json::Value& role = context.role;  // const, so that reading adds no empty record
  return role["inside"][std::to_string(level)]["paid"].asBool();
}

}  // namespace server
