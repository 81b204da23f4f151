#pragma once
#include <json/value.h>

/// What `read` answers; false also when it meets a value of another kind than it looks into, for which jsoncpp throws.
template <class Read>
bool readsWell(const Read& read) {
  try {
    return read();
  } catch (const Json::Exception&) {
    return false;
  }
}
