#pragma once
#include <json/value.h>

/// Returns the result of `read`, or false if jsoncpp throws because a value has an unexpected type.
template <class Read>
bool readsWell(const Read& read) {
  try {
    return read();
  } catch (const Json::Exception&) {
    return false;
  }
}
