#pragma once
#include <algorithm>
#include <chrono>
#include <thread>

#include "engine/stage/director.h"

namespace host {

/// Keeps the game to its own interval between frames, on screens that are faster.
class Pace {
 public:
  /// Sleeps until the next frame is due, and answers how long ago the last one was, in seconds.
  float wait() {
    std::this_thread::sleep_until(next_);
    const auto now = Clock::now();
    const Seconds interval(engine::director().getFrameInterval());
    next_ = std::max(next_ + std::chrono::duration_cast<Clock::duration>(interval), now);  // no hurry after a slow one
    return static_cast<float>(Seconds(now - std::exchange(last_, now)).count());
  }

 private:
  using Clock = std::chrono::steady_clock;
  using Seconds = std::chrono::duration<double>;
  Clock::time_point last_ = Clock::now(), next_ = last_;
};

}  // namespace host
