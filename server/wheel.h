#pragma once
#include <json/value.h>

namespace server {

struct Visit;

/// Into a level of the ghost town, so often a day; `had` counts it: {"entries", "isIn"}. Whoever has got in and never
/// come out goes in again for nothing: the answer may have got lost, or his game has ended. False: he reads why.
bool letIn(Visit& visit, Json::Value& had);

/// Yesterday's place among all who went through the wheel brings him something: by mail, once he looks in again.
void rewardYesterdaysRun(Visit& visit);

}  // namespace server
