#pragma once
#include <json/value.h>

namespace server {

/// He finds it when he looks for letters the next time. `things`: a list like [{"A2": 503031, "A4": 100}].
void sendLetter(Json::Value& role, const char* words, const Json::Value& things);

}  // namespace server
