#pragma once
#include <json/value.h>

#include <string>

namespace server {

/// One of the game's own tables, as they are packed: its rows by their ids.
const Json::Value& rowsOf(const std::string& table);
/// Null when there is none.
const Json::Value& rowOf(const std::string& table, int id);

}  // namespace server
