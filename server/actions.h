#pragma once
#include <json/value.h>

#include "server/world.h"

namespace server {

/// What the server says to a request at that time, and what that changes in the world.
Json::Value answerTo(const Json::Value& request, long now, World& world);

}  // namespace server
