#include "Classes/lib/json.h"

#include <json/reader.h>
#include <json/writer.h>

#include <algorithm>
#include <cstdlib>
#include <memory>

namespace {

/// Truncates to an integer, limited to the range of the type.
long long whole(double number) {
  constexpr double kLimit = 9.2e18;
  return number >= kLimit ? LLONG_MAX : number <= -kLimit ? LLONG_MIN : static_cast<long long>(number);
}

}  // namespace

std::optional<Json::Value> parseJson(std::string_view text) {
  if (text.find('\0') != text.npos) return std::nullopt;  // jsoncpp would ignore everything after it
  Json::CharReaderBuilder rules;
  rules["failIfExtra"] = true;
  rules["collectComments"] = false;
  const std::unique_ptr<Json::CharReader> reader(rules.newCharReader());
  Json::Value value;
  try {
    if (reader->parse(text.data(), text.data() + text.size(), &value, nullptr)) return value;
  } catch (const Json::Exception&) {
    // jsoncpp throws at a depth of 1,000. Such a text counts as damaged.
  }
  return std::nullopt;
}

std::string jsonText(const Json::Value& value) {
  Json::StreamWriterBuilder rules;
  rules["indentation"] = "";
  rules["emitUTF8"] = true;
  return Json::writeString(rules, value);
}

// The functions below go by the value's stored type. jsoncpp's own functions treat integers as real numbers, too, and
// throw for other types.

long long getLongValueFromJson(const Json::Value& value, long long fallback) {
  switch (value.type()) {
    case Json::intValue:
      return value.asLargestInt();
    case Json::uintValue:
      return static_cast<long long>(value.asLargestUInt());
    case Json::realValue:
      return whole(value.asDouble());
    case Json::stringValue:
      return std::strtoll(value.asCString(), nullptr, 10);
    default:
      return fallback;
  }
}

int getIntValueFromJson(const Json::Value& value, int fallback) {
  return value.isBool() ? value.asBool() : static_cast<int>(getLongValueFromJson(value, fallback));
}

unsigned getUIntValueFromJson(const Json::Value& value, int fallback) {
  return static_cast<unsigned>(getIntValueFromJson(value, fallback));
}

float getFloatValueFromJson(const Json::Value& value, float fallback) {
  switch (value.type()) {
    case Json::intValue:
    case Json::realValue:
      return static_cast<float>(value.asDouble());
    case Json::stringValue:
      return static_cast<float>(std::strtod(value.asCString(), nullptr));
    default:
      return fallback;
  }
}

bool hasAnyOf(const Json::Value& object, std::initializer_list<const char*> keys) {
  return std::any_of(keys.begin(), keys.end(), [&](const char* key) { return object.isMember(key); });
}

std::string getStringValueFromJson(const Json::Value& value, std::string fallback) {
  return value.isString() ? value.asString() : std::move(fallback);
}
