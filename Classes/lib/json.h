#pragma once
#include <json/value.h>

#include <climits>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>

/// Returns `nullopt` unless the whole text is valid JSON. Comments are allowed.
std::optional<Json::Value> parseJson(std::string_view text);
/// Writes JSON without white space.
std::string jsonText(const Json::Value& value);

// Read numbers from the server and from tables, which may be integers, real numbers, booleans, or texts that begin with
// digits. A text without digits counts as 0. For other types, and for missing members, they return the fallback.
int getIntValueFromJson(const Json::Value& value, int fallback = INT_MIN);
unsigned getUIntValueFromJson(const Json::Value& value, int fallback = INT_MIN);
long long getLongValueFromJson(const Json::Value& value, long long fallback);  ///< doesn't accept booleans
/// Doesn't accept booleans, nor values that the program has created from unsigned numbers.
float getFloatValueFromJson(const Json::Value& value, float fallback);
/// Returns whether the object has at least one of these keys.
bool hasAnyOf(const Json::Value& object, std::initializer_list<const char*> keys);
/// Returns the fallback if the value is no string.
std::string getStringValueFromJson(const Json::Value& value, std::string fallback = {});
