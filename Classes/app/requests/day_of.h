#pragma once
#include "Classes/lib/json.h"
#include "Classes/lib/server_time.h"

// The request for something that is available once a day contains that day. If the reply comes on the next day, it
// doesn't use up that day's reward.

inline Json::Value dayOfRequest() { return Json::Int64(qzGetGameDayStart()); }
/// Returns whether the day in a request's fields is over. False if they contain none.
inline bool isDayOver(const Json::Value& asked) {
  return asked.isMember("day") && getLongValueFromJson(asked["day"], 0) != qzGetGameDayStart();
}
