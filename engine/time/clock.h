#pragma once
#include <functional>

namespace engine {

/// The date and time in seconds since 1970, for all that the game reckons by the calendar. In a run by
/// script they go with the frames: each run begins at the same moment, and an hour passes in a second.
double wallClock();

/// The host's: keeps another time than the machine's.
void setWallClock(std::function<double()> clock);

}  // namespace engine
