#pragma once
#include <json/value.h>

#include <optional>
#include <string_view>

namespace engine {

/// Reads an XML property list as JSON values. Returns `nullopt` and logs the error if the file is missing or damaged.
std::optional<Json::Value> readPropertyList(std::string_view file);
std::optional<Json::Value> parsePropertyList(std::string_view text, std::string_view name);

}  // namespace engine
