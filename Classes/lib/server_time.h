#pragma once
#include <cstdint>
#include <ctime>
#include <string>

#include "engine/time/clock.h"

/// Rules use the server's clock, never the device's: the last time that the server has sent, plus the time since then.
/// Times are seconds since 1970. Days and texts use the device's time zone.

void qzInitServerTimeStamp();  ///< uses the device's time until the server has sent its own
void qzUpdateServerTimeStamp(time_t serverTime);
/// Returns the server's time at the moment when the device's clock showed `deviceTime`, or 0 if that is unknown.
time_t qzGetServerTime(time_t deviceTime);
time_t qzGetServerNow();

inline constexpr time_t kSecondsPerDay = 24 * 3600;

/// Returns 1 if `a` is on a later day than `b`, 0 on the same day, -1 on an earlier day. Days begin `dayStartOffset`
/// seconds after midnight.
int qzGetDaysRelationship(time_t a, time_t b, time_t dayStartOffset = 0);
/// Returns 1 if the day is over, 0 if it is today, -1 if it is in the future.
int qzGetRelationshipBetweenTodayAndSpecifiedDay(time_t day, bool useServerTime, time_t dayStartOffset = 0);
/// The game's days begin at five in the morning. `qzGetGameDayStart` returns the start of the current one.
inline constexpr time_t kGameDayBegins = 5 * 3600;
time_t qzGetGameDayStart();
time_t qzGetTodayStartTime(bool useServerTime, time_t offset = 0);  ///< 00:00:00 and `offset` seconds
time_t qzGetTodayEndTime(bool useServerTime, time_t offset = 0);    ///< 23:59:59 and `offset` seconds

// Formats 3, 4 and 5 end with a space.
std::string qzGetTimeStringFormat1(time_t time);  ///< 1月2日 03:04:05
std::string qzGetTimeStringFormat2(time_t time);  ///< 2020年1月2日
std::string qzGetTimeStringFormat3(time_t time);  ///< 03:04:05
std::string qzGetTimeStringFormat4(time_t time);  ///< 03:04
std::string qzGetTimeStringFormat5(time_t time);  ///< 04:05, minutes and seconds
std::string qzGetTimeStringFormat6(time_t time);  ///< 1月2日 03:04
std::string qzGetTimeStringFormat7(time_t time);  ///< 1月2日
std::string qzGetTimeStringFormat8(time_t time);  ///< 1月2日 3时
/// Formats a duration: 25:01:01
std::string qzConvertSeceondsToStringFormat3(time_t seconds);

/// Measures how much time has passed.
class QZTimeDurationWatcher {
 public:
  void reStart() { start_ = engine::wallClock(); }
  int64_t getElapsedUS() const { return static_cast<int64_t>((engine::wallClock() - start_) * 1e6); }
  int64_t getElapsedMS() const { return getElapsedUS() / 1000; }
  int64_t getElapsedSecs() const { return getElapsedMS() / 1000; }

 private:
  double start_ = engine::wallClock();
};
