#pragma once
#include <json/value.h>

#include <optional>
#include <string_view>

namespace engine {

/// An XML property list as nested objects, arrays, texts, numbers and booleans. Nothing, and a word
/// in the log, when the file is missing or damaged.
std::optional<Json::Value> readPropertyList(std::string_view file);
std::optional<Json::Value> parsePropertyList(std::string_view text, std::string_view name);

}  // namespace engine
