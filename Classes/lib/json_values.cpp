/*
 * Checks JSON values before conversion and extends error positions as nested reads return.
 */
#include "Classes/lib/json_values.h"

#include <cstdlib>

void Problems::locate(size_t first, const std::string& place) {
  // Inner levels come first: ".name" is added, then "[1]" before it, giving "[1].name".
  for (; first < size(); ++first) (*this)[first].insert(0, place);
}

namespace json_values {

bool isNumber(const Json::Value& value) {
  if (!value.isString()) return !value.isArray() && !value.isObject();
  const std::string text = value.asString();
  char* end = nullptr;
  std::strtod(text.c_str(), &end);
  // "12x" fails because parsing stops at the x; empty text would reach its end, so it is excluded
  // separately.
  return !text.empty() && end == text.c_str() + text.size();
}

bool isList(const Json::Value& value, Problems& problems) {
  if (value.isArray() || value.isNull()) return true;
  problems.push_back(": must be a list");
  return false;
}

}  // namespace json_values
