/*
 * Checks the game's clock, which starts from a time sent by the server and runs on by itself, and
 * the day arithmetic and formats built on it. The fixture fixes the time zone and replaces the
 * wall clock with a member that tests can set. Its destructor resets the server time, clock and
 * zone, since these are global and would reach other tests.
 */
#include "Classes/lib/server_time.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/time/steady_clock.h"

namespace {

constexpr time_t kMinute = 60, kHour = 3600, kDay = 24 * kHour;

/// Sets a time zone eight hours east of UTC.
struct ServerTime : testing::Test {
  ServerTime() {
    // POSIX counts offsets westwards, so -8 lies east of UTC.
    setenv("TZ", "CST-8", 1);
    tzset();
    // The clock reads the member at every call, so assigning device moves the time. It holds this,
    // so it must be removed before the fixture goes.
    engine::setWallClock([this] { return device; });
  }
  ~ServerTime() override {
    qzInitServerTimeStamp();
    engine::setWallClock(nullptr);
    unsetenv("TZ");
    tzset();
  }
  double device = 5000;

  static time_t at(int year, int month, int day, int hour = 0, int minute = 0, int second = 0) {
    // tm counts months from 0 and years from 1900. The -1 lets mktime find out about daylight
    // saving time.
    tm parts{second, minute, hour, day, month - 1, year - 1900, 0, 0, -1, 0, nullptr};
    return std::mktime(&parts);
  }
};

TEST_F(ServerTime, ContinuesFromTheServersTime) {
  EXPECT_EQ(qzGetServerNow(), 0);
  qzUpdateServerTimeStamp(1000);
  device += 300;
  EXPECT_EQ(qzGetServerNow(), 1300);
  device = 4999;
  // The server's 1000 arrived at device time 5000. One second earlier gives 0, not 999.
  EXPECT_EQ(qzGetServerTime(4999), 0) << "before the server said anything";
  qzUpdateServerTimeStamp(at(2020, 2, 28, 12));
  EXPECT_EQ(qzGetTodayStartTime(true, 5 * kHour), at(2020, 2, 28, 5));
  EXPECT_EQ(qzGetTodayEndTime(true), at(2020, 2, 28, 23, 59, 59));
  EXPECT_EQ(qzGetRelationshipBetweenTodayAndSpecifiedDay(at(2020, 2, 29), true), -1);
}

/// A change of the device's clock must not start the daily missions again.
TEST_F(ServerTime, IgnoresChangesOfTheDevicesClock) {
  double passed = 0;
  engine::setSteadyClock([&] { return passed; });
  qzUpdateServerTimeStamp(1000);
  for (const double odd : {4999., 0., 1e9}) {
    // Both clocks move, but the result follows the steady one: 1010, 1020, 1030.
    device = odd, passed += 10;
    EXPECT_EQ(qzGetServerNow(), 1000 + static_cast<time_t>(passed)) << odd;
  }
  // The lambda refers to a local variable, so it must not outlive this test.
  engine::setSteadyClock(nullptr);
}

/// A reply that was sent at 4:59 may arrive after five. The clock must not return to the day before.
TEST_F(ServerTime, ALateReplyNeverSetsTheClockBack) {
  constexpr time_t kNow = 100'000;
  // The cases build on each other. 20 or 59 seconds back is taken for a late reply and ignored;
  // one second ahead counts. From there, kNow - 60 is 61 seconds back and sets the clock, after
  // which kNow - 61 is just one second late.
  const struct {
    time_t sent, shows;
  } cases[] = {
      {kNow - 20, kNow}, {kNow - 59, kNow}, {kNow + 1, kNow + 1}, {kNow - 60, kNow - 60}, {kNow - 61, kNow - 60}};
  device = kNow + 30;
  qzInitServerTimeStamp();
  qzUpdateServerTimeStamp(kNow);
  EXPECT_EQ(qzGetServerNow(), kNow) << "the first time from the server always counts";
  for (const auto& [sent, shows] : cases) {
    qzUpdateServerTimeStamp(sent);
    EXPECT_EQ(qzGetServerNow(), shows) << sent;
  }
}

TEST_F(ServerTime, ExtremeTimesDontOverflow) {
  // The year of the first two doesn't fit into tm's int; that of 1L << 55, about 1.1 billion,
  // does.
  for (const time_t wild : {LONG_MAX, LONG_MIN, 1L << 55}) {
    qzUpdateServerTimeStamp(wild);
    qzGetServerTime(LONG_MAX);
    qzGetDaysRelationship(wild, 0, 5 * 3600);
    EXPECT_FALSE(qzGetTimeStringFormat2(wild).empty());
  }
}

TEST_F(ServerTime, DaysBeginAtTheGivenOffset) {
  const time_t midnight = at(2020, 1, 1);
  EXPECT_EQ(qzGetDaysRelationship(midnight - 1, midnight), -1);
  // With days that begin at one o'clock, 23:59:59 and midnight both belong to December 31.
  EXPECT_EQ(qzGetDaysRelationship(midnight - 1, midnight, kHour), 0);
  EXPECT_EQ(qzGetDaysRelationship(midnight, at(2019, 12, 31)), 1) << "another year";
}

TEST_F(ServerTime, MeasuresElapsedTime) {
  const QZTimeDurationWatcher watch;
  device += 2.5;
  EXPECT_EQ(watch.getElapsedMS(), 2500);
  EXPECT_EQ(watch.getElapsedSecs(), 2);
}

TEST_F(ServerTime, FormatsTimes) {
  const time_t time = at(2020, 1, 2, 3, 4, 5);
  EXPECT_EQ(qzGetTimeStringFormat1(time), "1月2日 03:04:05");
  EXPECT_EQ(qzGetTimeStringFormat2(time), "2020年1月2日");
  EXPECT_EQ(qzGetTimeStringFormat3(time), "03:04:05 ");
  EXPECT_EQ(qzGetTimeStringFormat4(time), "03:04 ");
  EXPECT_EQ(qzGetTimeStringFormat5(time), "04:05 ");
  EXPECT_EQ(qzGetTimeStringFormat6(time), "1月2日 03:04");
  EXPECT_EQ(qzGetTimeStringFormat7(time), "1月2日");
  EXPECT_EQ(qzGetTimeStringFormat8(time), "1月2日 3时");
  EXPECT_EQ(qzConvertSeceondsToStringFormat3(3725), "01:02:05");
  // Hours go on counting past a day: 24 + 1 = 25.
  EXPECT_EQ(qzConvertSeceondsToStringFormat3(kDay + kHour + kMinute + 1), "25:01:01");
}

}  // namespace
