#pragma once
#include "Classes/lib/server_time.h"

/// Missions belong to a day that begins at five in the morning, by the server's clock.
namespace mission_day {

inline constexpr time_t kFive = 5 * 3600, kDay = 24 * 3600;

inline time_t begin() {
  const time_t today = qzGetTodayStartTime(true, kFive);
  return today > qzGetServerNow() ? today - kDay : today;
}
inline time_t end() { return begin() + kDay - 1; }
/// 1 when that time belongs to a day that is over, 0 when to today, -1 when to one that is still to come.
inline int relationTo(time_t time) { return qzGetRelationshipBetweenTodayAndSpecifiedDay(time, true, kFive); }

}  // namespace mission_day
