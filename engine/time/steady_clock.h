#pragma once
#include <functional>

namespace engine {

/// The same as `wallClock` (clock.h) if nobody had set the device's clock since the game began, as players do, and the
/// net. So this one says how long ago something was.
double steadyClock();

/// For tests. Without one of its own it follows a wall clock that the host has set.
void setSteadyClock(std::function<double()> clock);

}  // namespace engine
