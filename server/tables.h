#pragma once
#include <json/value.h>

#include <string>

namespace server {

/// A row of the game's own tables, as they are packed; null when there is none.
const Json::Value& rowOf(const std::string& table, int id);

}  // namespace server
