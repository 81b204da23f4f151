#pragma once
#include <ctime>

namespace host {

/// Returns the CPU time of this thread, in seconds. Waiting doesn't count.
inline double ownSeconds() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) + 1e-9 * static_cast<double>(time.tv_nsec);
}

}  // namespace host
