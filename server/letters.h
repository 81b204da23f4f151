#pragma once
#include <json/value.h>

namespace server {

/// Adds a letter to the role's mailbox. `things` are its attachments, such as [{"A2": 503031, "A4": 100}].
void sendLetter(Json::Value& role, const char* words, const Json::Value& things);

}  // namespace server
