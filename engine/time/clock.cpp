/*
 * Tells the time from the device's clocks, or from functions set in their place. Both getters look
 * up the shared `Clocks` on each call, so a replacement counts from the next call on, and an empty
 * function brings the default back.
 */
#include "engine/time/clock.h"

#include <chrono>
#include <ctime>

#include "engine/time/steady_clock.h"

namespace engine {
namespace {

struct Clocks {
  std::function<double()> wall, steady;
};
Clocks& others() {
  // Never destroyed, so the clocks can still be read at exit.
  static auto* clocks = new Clocks;
  return *clocks;
}

}  // namespace

static double deviceClock() {
  return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

/// Returns the seconds since the device was started, including standby.
static double upTime() {
  constexpr double kNano = 1e-9;
  timespec now{};
  clock_gettime(CLOCK_BOOTTIME, &now);
  return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * kNano;
}

double wallClock() { return others().wall ? others().wall() : deviceClock(); }

double steadyClock() {
  const Clocks& clocks = others();
  if (clocks.steady) return clocks.steady();
  if (clocks.wall) return clocks.wall();
  // Read once, at the first call that gets here. With a date of 1000 and an up time of 300 it
  // stays 700, so at 310 the result is 1010, even if the date was changed.
  static const double started = deviceClock() - upTime();
  return started + upTime();
}

void setWallClock(std::function<double()> clock) { others().wall = std::move(clock); }
void setSteadyClock(std::function<double()> clock) { others().steady = std::move(clock); }

}  // namespace engine
