#pragma once
#include "Classes/lib/json.h"
#include "Classes/lib/server_time.h"

// Requests for daily rewards contain the day. So a late reply doesn't use up the reward of the next day.

inline Json::Value dayOfRequest() { return Json::Int64(qzGetGameDayStart()); }
/// Returns whether the day in a request's fields is over. False if they contain none.
inline bool isDayOver(const Json::Value& asked) {
  return asked.isMember("day") && getLongValueFromJson(asked["day"], 0) != qzGetGameDayStart();
}
