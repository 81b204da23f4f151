#pragma once
#include <json/value.h>

namespace server {

struct Visit;

/// When levels that go by the clock are open, and how often he may still enter them today.
Json::Value openingTimes(Visit& visit);

}  // namespace server
