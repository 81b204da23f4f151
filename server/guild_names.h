#pragma once
#include <json/value.h>

namespace server {

struct RequestContext;

/// Adds the "gid" and "gname" of a character's guild to `said`, if the character is in a guild.
void nameGuildOf(const RequestContext& context, const Json::Value& rid, Json::Value& said);

}  // namespace server
