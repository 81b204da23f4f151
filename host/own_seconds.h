#pragma once
#include <ctime>

namespace host {

/// How long this thread has worked: others that need the machine don't count, nor what it has waited for.
inline double ownSeconds() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) + 1e-9 * static_cast<double>(time.tv_nsec);
}

}  // namespace host
