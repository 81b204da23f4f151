#pragma once
#include <map>
#include <string>

namespace server {

/// By action, or action and "type": what it answers beside "code" and "servicetime", as JSON. One that isn't
/// here answers no more than that, which ends the client's wait. Times and the like are filled in (actions.cpp).
extern const std::map<std::string, const char*> kAnswers;

/// In points, by the goods' id.
extern const std::map<int, int> kPrices;

}  // namespace server
