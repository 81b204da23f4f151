#pragma once
#include <json/value.h>

namespace server {

struct RequestContext;

/// When levels that go by the clock are open, and how often he may still enter them today.
Json::Value openingTimes(RequestContext& context);

}  // namespace server
