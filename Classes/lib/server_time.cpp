#include "Classes/lib/server_time.h"

#include <algorithm>
#include <cstdio>
#include <limits>

#include "Classes/lib/cooked_num.h"
#include "engine/time/steady_clock.h"

namespace {

QZCookedNum<time_t> serverStamp, localStamp;  // 0 = none
QZCookedNum<time_t> steadyStamp;              // the steady clock at the moment of serverStamp
bool isFromServer = false;                    // false: serverStamp is 0, or the device's time

time_t steadyNow() { return static_cast<time_t>(engine::steadyClock()); }
time_t deviceNow() { return static_cast<time_t>(engine::wallClock()); }
time_t now(bool ofServer) { return ofServer ? qzGetServerNow() : deviceNow(); }

/// Limits a time from outside to a range that can't overflow in calculations.
time_t within(time_t time) {
  constexpr int64_t kYear10000 = 253'402'300'800, kLast = std::numeric_limits<time_t>::max();
  return std::clamp<time_t>(time, 0, static_cast<time_t>(std::min(kYear10000, kLast)));
}

void setClock(time_t serverTime) {
  serverStamp = serverTime;
  localStamp = deviceNow();
  steadyStamp = steadyNow();
}

tm local(time_t time) {
  time = within(time);
  tm parts{};
  localtime_r(&time, &parts);
  return parts;
}

time_t todayAt(int hour, int minute, int second, bool ofServer) {
  tm parts = local(now(ofServer));
  parts.tm_hour = hour, parts.tm_min = minute, parts.tm_sec = second;
  parts.tm_isdst = -1;  // unknown: the clocks may change on that day
  return std::mktime(&parts);
}

template <class... Parts>
std::string print(time_t time, const char* format, Parts... wanted) {
  tm parts = local(time);
  parts.tm_year += 1900;
  parts.tm_mon += 1;
  char text[128];
  std::snprintf(text, sizeof text, format, parts.*wanted...);
  return text;
}

}  // namespace

/// Uses the device's time until the server has sent its own. The device's clock may be ahead.
void qzInitServerTimeStamp() {
  isFromServer = false;
  setClock(within(deviceNow()));
}

/// Ignores times that are up to a minute old. They come from slow replies, and would start the previous day again. No
/// reply takes longer, so an even older time means that the clock was wrong, and is accepted.
void qzUpdateServerTimeStamp(time_t serverTime) {
  constexpr time_t kSlowestReply = 60;  // seconds; requests fail before that
  serverTime = within(serverTime);
  const time_t shown = qzGetServerNow(), behind = shown - serverTime;
  const bool isLate = isFromServer && 0 < behind && behind < kSlowestReply;
  setClock(isLate ? shown : serverTime);
  isFromServer = true;
}

time_t qzGetServerTime(time_t deviceTime) {
  if (serverStamp == 0 || localStamp == 0 || deviceTime < localStamp) return 0;
  return serverStamp + (within(deviceTime) - localStamp);
}

/// Counts on from the last known time with the steady clock, which changes of the device's clock don't affect.
time_t qzGetServerNow() { return serverStamp == 0 ? 0 : serverStamp + std::max<time_t>(0, steadyNow() - steadyStamp); }

int qzGetDaysRelationship(time_t a, time_t b, time_t dayStartOffset) {
  const auto day = [&](time_t time) {
    const tm parts = local(within(time) - dayStartOffset);
    return parts.tm_year * 366 + parts.tm_yday;
  };
  return (day(a) > day(b)) - (day(a) < day(b));
}

int qzGetRelationshipBetweenTodayAndSpecifiedDay(time_t day, bool useServerTime, time_t dayStartOffset) {
  return qzGetDaysRelationship(now(useServerTime), day, dayStartOffset);
}

time_t qzGetGameDayStart() {
  const time_t today = qzGetTodayStartTime(true, kGameDayBegins);
  return today > qzGetServerNow() ? today - kSecondsPerDay : today;
}
time_t qzGetTodayStartTime(bool useServerTime, time_t offset) { return todayAt(0, 0, 0, useServerTime) + offset; }
time_t qzGetTodayEndTime(bool useServerTime, time_t offset) { return todayAt(23, 59, 59, useServerTime) + offset; }

std::string qzGetTimeStringFormat1(time_t time) {
  return print(time, "%d月%d日 %02d:%02d:%02d", &tm::tm_mon, &tm::tm_mday, &tm::tm_hour, &tm::tm_min, &tm::tm_sec);
}
std::string qzGetTimeStringFormat2(time_t time) {
  return print(time, "%d年%d月%d日", &tm::tm_year, &tm::tm_mon, &tm::tm_mday);
}
std::string qzGetTimeStringFormat3(time_t time) {
  return print(time, "%02d:%02d:%02d ", &tm::tm_hour, &tm::tm_min, &tm::tm_sec);
}
std::string qzGetTimeStringFormat4(time_t time) { return print(time, "%02d:%02d ", &tm::tm_hour, &tm::tm_min); }
std::string qzGetTimeStringFormat5(time_t time) { return print(time, "%02d:%02d ", &tm::tm_min, &tm::tm_sec); }
std::string qzGetTimeStringFormat6(time_t time) {
  return print(time, "%d月%d日 %02d:%02d", &tm::tm_mon, &tm::tm_mday, &tm::tm_hour, &tm::tm_min);
}
std::string qzGetTimeStringFormat7(time_t time) { return print(time, "%d月%d日", &tm::tm_mon, &tm::tm_mday); }
std::string qzGetTimeStringFormat8(time_t time) {
  return print(time, "%d月%d日 %d时", &tm::tm_mon, &tm::tm_mday, &tm::tm_hour);
}

std::string qzConvertSeceondsToStringFormat3(time_t seconds) {
  char text[64];
  std::snprintf(text, sizeof text, "%02lld:%02d:%02d", static_cast<long long>(seconds / 3600),
                static_cast<int>(seconds / 60 % 60), static_cast<int>(seconds % 60));
  return text;
}
