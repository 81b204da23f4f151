#pragma once
#include <json/value.h>

namespace server {

struct RequestContext;

/// Returns when levels with opening hours are open, and how often the player may still enter them today.
Json::Value openingTimes(RequestContext& context);

}  // namespace server
