#pragma once
#include <functional>

namespace engine {

/// Returns the current date and time in seconds since 1970. In scripted runs it advances with the frames, and each run
/// begins at the same date.
double wallClock();

/// Replaces the system's clock. The host uses this.
void setWallClock(std::function<double()> clock);

}  // namespace engine
