#pragma once
#include <functional>

namespace engine {

/// Like `wallClock` (clock.h), but unaffected by changes of the device's clock. Use it to measure how long ago
/// something was.
double steadyClock();

/// Replaces the clock, for tests. By default it follows a wall clock that the host has set.
void setSteadyClock(std::function<double()> clock);

}  // namespace engine
