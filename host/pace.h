#pragma once
#include <algorithm>
#include <chrono>
#include <thread>

#include "engine/stage/director.h"

namespace host {

/// Limits the frame rate to the game's own, on screens that are faster.
class Pace {
 public:
  /// Sleeps until the next frame is due. Returns the seconds since the last frame.
  float wait() {
    std::this_thread::sleep_until(next_);
    const auto now = Clock::now();
    const Seconds interval(engine::director().getFrameInterval());
    next_ =
        std::max(next_ + std::chrono::duration_cast<Clock::duration>(interval), now);  // a late frame isn't caught up
    return static_cast<float>(Seconds(now - std::exchange(last_, now)).count());
  }

 private:
  using Clock = std::chrono::steady_clock;
  using Seconds = std::chrono::duration<double>;
  Clock::time_point last_ = Clock::now(), next_ = last_;
};

}  // namespace host
