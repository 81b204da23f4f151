#pragma once
#include <json/value.h>

#include <string>

namespace server {

/// Returns the rows of one of the game's tables, by their ids.
const Json::Value& rowsOf(const std::string& table);
/// Returns null if there is no such row.
const Json::Value& rowOf(const std::string& table, int id);

}  // namespace server
