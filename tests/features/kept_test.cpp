/*
 * Moves a fake clock and the server's time stamp together, renews two Kept objects and asks
 * whether they are still fresh. The default one goes stale after an hour, the one made with kDay
 * at five in the morning. Both tests put the real clock and stamp back at their end, because these
 * are shared with other tests.
 */
#include "Classes/features/kept.h"

#include <gtest/gtest.h>

namespace {

TEST(KeptTest, ExpiresAfterAnHourAndAtFiveInTheMorning) {
  const auto at = [](int hour, int minute) {
    // With tm_isdst at -1, mktime finds out itself whether summer time applies, so the hour is
    // local time.
    tm time{.tm_min = minute, .tm_hour = hour, .tm_mday = 2, .tm_mon = 5, .tm_year = 120, .tm_isdst = -1};
    engine::setWallClock([now = static_cast<double>(std::mktime(&time))] { return now; });
    qzUpdateServerTimeStamp(static_cast<time_t>(engine::wallClock()));
  };
  const struct {
    int since[2], now[2];
    bool hour, day;
  } cases[] = {{{8, 0}, {8, 59}, true, true},
               {{8, 0}, {9, 0}, false, true},
               {{4, 50}, {5, 0}, false, false},
               {{8, 1}, {8, 0}, false, false}};  // the clock was set back
  for (const auto& [since, now, hour, day] : cases) {
    SCOPED_TRACE(now[0]);
    Kept list, prizes(Kept::kDay);
    EXPECT_FALSE(list.isFresh());
    at(since[0], since[1]);
    list.renew(), prizes.renew();
    at(now[0], now[1]);
    EXPECT_EQ(list.isFresh(), hour);
    EXPECT_EQ(prizes.isFresh(), day);
    list.renew();
    Kept::expireAll();
    EXPECT_FALSE(list.isFresh());
    prizes.expire();
    EXPECT_FALSE(prizes.isFresh());
  }
  engine::setWallClock(nullptr);
  qzInitServerTimeStamp();
}

TEST(KeptTest, StaysFreshAfterALateReply) {
  constexpr time_t kNoon = 1'591'070'400;
  engine::setWallClock([] { return double{kNoon}; });
  Kept list;
  qzUpdateServerTimeStamp(kNoon);
  list.renew();
  // The server's time steps back one second behind the renewal while the wall clock stands still.
  qzUpdateServerTimeStamp(kNoon - 1);
  EXPECT_TRUE(list.isFresh());
  engine::setWallClock(nullptr);
  qzInitServerTimeStamp();
}

}  // namespace
