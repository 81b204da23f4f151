#pragma once
#include <json/value.h>

namespace server {

struct Visit;

/// Adds the "gid" and "gname" of the guild that somebody is in, if he is in one.
void nameGuildOf(const Visit& visit, const Json::Value& rid, Json::Value& said);

}  // namespace server
