#pragma once
#include "Classes/lib/json.h"
#include "Classes/lib/server_time.h"

// What can be had once a day names that day in its request. The answer may come when it is over: then it costs the new
// one nothing.

inline Json::Value dayOfRequest() { return Json::Int64(qzGetGameDayStart()); }
/// `asked`: its fields. What names no day isn't bound to one.
inline bool isDayOver(const Json::Value& asked) {
  return asked.isMember("day") && getLongValueFromJson(asked["day"], 0) != qzGetGameDayStart();
}
