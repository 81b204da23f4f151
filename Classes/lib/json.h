#pragma once
#include <json/value.h>

#include <climits>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>

/// Nothing when the text is no JSON, whole. Comments are allowed.
std::optional<Json::Value> parseJson(std::string_view text);
/// Without blanks.
std::string jsonText(const Json::Value& value);

// Server and tables are not strict: a number comes as a whole or a real one, as a truth value or as a
// text that begins with its digits. What is none of these, as a missing member, gives the fallback.
int getIntValueFromJson(const Json::Value& value, int fallback = INT_MIN);
unsigned getUIntValueFromJson(const Json::Value& value, int fallback = INT_MIN);
long long getLongValueFromJson(const Json::Value& value, long long fallback);  ///< but for truth values
float getFloatValueFromJson(const Json::Value& value, float fallback);         ///< the same
/// Whether it has one of these members at least.
bool hasAnyOf(const Json::Value& object, std::initializer_list<const char*> keys);
/// Only a text is one.
std::string getStringValueFromJson(const Json::Value& value, std::string fallback = {});
