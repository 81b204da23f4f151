#pragma once
#include <cstdint>
#include <ctime>
#include <string>

#include "engine/time/clock.h"

/// Rules go by the server's clock, never by the device's: the last time that the server sent, and
/// what has passed here since. Times are seconds since 1970; days and texts are the device's own.

void qzInitServerTimeStamp();  ///< no server time is known
void qzUpdateServerTimeStamp(time_t serverTime);
/// The server's time when the device's clock showed this; 0 when that is not known.
time_t qzGetServerTime(time_t deviceTime);
time_t qzGetServerNow();

inline constexpr time_t kSecondsPerDay = 24 * 3600;

/// 1 when the day of `a` is later than that of `b`, 0 for the same day, -1 when it is earlier. Days
/// begin that many seconds after midnight.
int qzGetDaysRelationship(time_t a, time_t b, time_t dayStartOffset = 0);
/// 1 when that day is over, 0 when it is today, -1 when it is still to come.
int qzGetRelationshipBetweenTodayAndSpecifiedDay(time_t day, bool useServerTime, time_t dayStartOffset = 0);
/// The game's days begin at five in the morning; the last time that one did.
inline constexpr time_t kGameDayBegins = 5 * 3600;
time_t qzGetGameDayStart();
time_t qzGetTodayStartTime(bool useServerTime, time_t offset = 0);  ///< 00:00:00 and `offset` seconds
time_t qzGetTodayEndTime(bool useServerTime, time_t offset = 0);    ///< 23:59:59 and `offset` seconds

// 3, 4 and 5 end in a blank.
std::string qzGetTimeStringFormat1(time_t time);  ///< 1月2日 03:04:05
std::string qzGetTimeStringFormat2(time_t time);  ///< 2020年1月2日
std::string qzGetTimeStringFormat3(time_t time);  ///< 03:04:05
std::string qzGetTimeStringFormat4(time_t time);  ///< 03:04
std::string qzGetTimeStringFormat5(time_t time);  ///< 04:05, minutes and seconds
std::string qzGetTimeStringFormat6(time_t time);  ///< 1月2日 03:04
std::string qzGetTimeStringFormat7(time_t time);  ///< 1月2日
std::string qzGetTimeStringFormat8(time_t time);  ///< 1月2日 3时
/// A duration: 25:01:01
std::string qzConvertSeceondsToStringFormat3(time_t seconds);

/// How long ago something was.
class QZTimeDurationWatcher {
 public:
  void reStart() { start_ = engine::wallClock(); }
  int64_t getElapsedUS() const { return static_cast<int64_t>((engine::wallClock() - start_) * 1e6); }
  int64_t getElapsedMS() const { return getElapsedUS() / 1000; }
  int64_t getElapsedSecs() const { return getElapsedMS() / 1000; }

 private:
  double start_ = engine::wallClock();
};
