#include "engine/time/scheduler.h"

#include <gtest/gtest.h>

#include <limits>
#include <string>

#include "engine/core/make.h"

namespace engine {
namespace {

constexpr float kFrame = 1.f / 30;

/// Records its calls in order, and can run code in a call.
struct Ringer : Object {
  bool init(std::string* calls, char letter) {
    log = calls;
    name = letter;
    return true;
  }
  void ring(float seconds) {
    *log += name;
    last = seconds;
    if (then) then();
    ++rings;  // the object must still exist after `then`
  }
  void other(float) { *log += static_cast<char>(name + 1); }

  std::string* log = nullptr;
  char name = 0;
  float last = 0;
  int rings = 0;
  std::function<void()> then;
};

struct SchedulerTest : testing::Test {
  void frames(int count) {
    for (int i = 0; i < count; ++i) scheduler->advance(kFrame);
  }
  std::string after(int count) {
    calls.clear();
    frames(count);
    return calls;
  }
  ~SchedulerTest() override { endFrame(); }

  Ref<Scheduler> scheduler{make<Scheduler>()};
  std::string calls;
  Ref<Ringer> a{make<Ringer>(&calls, 'a')}, b{make<Ringer>(&calls, 'b')};
};

TEST_F(SchedulerTest, TimerIsCalledAtItsInterval) {
  struct {
    Timing timing;
    int frames, calls;
  } cases[] = {
      {{.interval = 0}, 5, 5},
      {{.interval = .02f}, 6, 6},  // shorter than a frame: once per tick
      {{.interval = .1f}, 30, 10},
      {{.interval = 1}, 30, 1},
      {{.interval = 1}, 29, 0},
      {{.interval = .1f, .times = 3}, 30, 3},
      {{.interval = 1, .times = 2, .delay = .1f}, 33, 2},
      {{.interval = std::numeric_limits<float>::max()}, 100, 0},
      {{.interval = std::numeric_limits<float>::infinity()}, 100, 0},
  };
  for (auto& [timing, count, expected] : cases) {
    scheduler->schedule(a.get(), &Ringer::ring, timing);
    EXPECT_EQ(after(count).size(), static_cast<size_t>(expected)) << "interval " << timing.interval;
    scheduler->cancelAll(a);
  }
}

TEST_F(SchedulerTest, TimerGetsTheTimeSinceItsLastCall) {
  scheduler->schedule(a.get(), &Ringer::ring, {.interval = .1f});
  frames(3);
  EXPECT_NEAR(a->last, .1f, 1e-6);
}

TEST_F(SchedulerTest, ChangingTheIntervalKeepsTheTimePassed) {
  scheduler->schedule(a.get(), &Ringer::ring, {.interval = 1});
  frames(15);
  scheduler->schedule(a.get(), &Ringer::ring, {.interval = .4f});
  EXPECT_EQ(after(1), "a");  // half a second has passed, so the shorter interval is over at once
  for (int i = 0; i < 12; ++i) {
    scheduler->schedule(a.get(), &Ringer::ring, {.interval = .1f});
    frames(1);
  }
  EXPECT_EQ(calls, "aaaaa");
}

TEST_F(SchedulerTest, CallsAreOrderedByPriorityThenByAdding) {
  scheduler->schedule(b.get(), &Ringer::ring, {.priority = 1});
  scheduler->schedule(b.get(), &Ringer::other);
  scheduler->schedule(a.get(), &Ringer::ring);
  scheduler->schedule(a.get(), &Ringer::other, {.priority = Scheduler::kFirst});
  EXPECT_EQ(after(1), "bcab");
}

TEST_F(SchedulerTest, PauseEndsWithTheLastTimer) {
  scheduler->pause(a);  // no effect, since it has no timer yet
  scheduler->schedule(a.get(), &Ringer::ring, {.interval = .1f});
  frames(2);
  scheduler->pause(a);
  scheduler->schedule(a.get(), &Ringer::other);
  EXPECT_EQ(after(30), "");
  scheduler->resume(a);
  EXPECT_EQ(after(1), "ab");  // time during the pause doesn't count, time before it does

  scheduler->pause(a);
  scheduler->cancelAll(a);
  scheduler->once(.1f, a.get(), &Ringer::ring);  // the pause ended with the last timer
  EXPECT_EQ(after(5), "a");
}

TEST_F(SchedulerTest, PausesByPriorityAndResumesThoseObjects) {
  scheduler->schedule(a.get(), &Ringer::ring, {.priority = -2});
  scheduler->schedule(b.get(), &Ringer::ring);
  auto stopped = scheduler->pauseFrom(0);
  EXPECT_EQ(after(2), "aa");
  scheduler->resume(stopped);
  EXPECT_EQ(after(1), "ab");
}

TEST_F(SchedulerTest, CallsMayChangeTimers) {
  a->then = [&] {
    scheduler->cancel(b.get(), &Ringer::ring);     // no longer called in this tick
    scheduler->schedule(b.get(), &Ringer::other);  // a new timer isn't called in this tick either
    scheduler->cancel(a.get(), &Ringer::ring);
    scheduler->schedule(a.get(), &Ringer::ring, {.interval = 2 * kFrame});  // sets its own timer again
  };
  scheduler->schedule(a.get(), &Ringer::ring);
  scheduler->schedule(b.get(), &Ringer::ring);
  EXPECT_EQ(after(1), "a");
  EXPECT_EQ(after(2), "cca");
}

TEST_F(SchedulerTest, HoldsObjectsUntilTheirLastTimerEnds) {
  Weak<Ringer> watched;
  {
    Ref<Ringer> loot(new Ringer);
    loot->init(&calls, 'l');
    watched = loot;
    scheduler->schedule(loot.get(), &Ringer::ring, {.interval = .1f, .times = 2});
  }
  EXPECT_EQ(watched->holders(), 1u);
  EXPECT_EQ(after(6), "ll");
  EXPECT_FALSE(watched);
}

TEST_F(SchedulerTest, MayAdvanceOrReleaseItselfInACall) {
  endFrame();  // now only the test holds it
  int depth = 0;
  a->then = [&] {
    if (++depth < 3) scheduler->advance(kFrame);
    if (depth == 3) scheduler = nullptr;
  };
  scheduler->schedule(a.get(), &Ringer::ring, {.priority = -2});
  scheduler->schedule(b.get(), &Ringer::ring);
  scheduler->advance(kFrame);
  EXPECT_EQ(calls, "abb");  // the running timer isn't called again by the inner tick
  depth = 2;
  scheduler->advance(kFrame);
  EXPECT_EQ(calls, "abba");
  EXPECT_FALSE(scheduler);
}

TEST_F(SchedulerTest, ReleaseInANestedTickStopsBothTicks) {
  endFrame();
  a->then = [&] { scheduler->advance(kFrame); };
  b->then = [&] { scheduler = nullptr; };
  for (const auto& ringer : {a, b}) scheduler->schedule(ringer.get(), &Ringer::ring);
  scheduler->advance(kFrame);
  EXPECT_EQ(calls, "ab");
}

TEST_F(SchedulerTest, AcceptsLambdas) {
  int ticks = 0;
  // the same place in the source: one timer
  for (int i = 0; i < 2; ++i) scheduler->schedule(a, [&](float) { ++ticks; });
  frames(2);
  EXPECT_EQ(ticks, 2);

  std::function<void(int)> set = [&](int value) {
    scheduler->schedule(b, [&, value](float) {
      ticks = value;
      if (value < 12) set(value + 1);  // inside its own call
    });
  };
  set(10);
  frames(5);
  scheduler->cancelAll(a);
  frames(1);
  EXPECT_EQ(ticks, 12);
}

}  // namespace
}  // namespace engine
