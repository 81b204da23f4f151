#pragma once
#include <json/value.h>

namespace server {

struct RequestContext;

/// Adds the "gid" and "gname" of the guild that somebody is in, if he is in one.
void nameGuildOf(const RequestContext& context, const Json::Value& rid, Json::Value& said);

}  // namespace server
