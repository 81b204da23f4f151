/*
 * Runs queued work on detached threads, started on demand up to the maximum.
 */
#include "engine/core/thread_pool.h"

#include <thread>

namespace engine {

void ThreadPool::add(std::function<void()> work) {
  std::lock_guard lock(guard_);
  waiting_.push_back(std::move(work));
  if (working_ == most_) return;
  ++working_;
  std::thread([this] { this->work(); }).detach();
}

void ThreadPool::work() {
  std::unique_lock lock(guard_);
  while (!waiting_.empty()) {
    {
      // Destroyed before the lock is taken again, since captured objects may call `add` in their
      // destructors.
      const auto next = std::move(waiting_.front());
      waiting_.pop_front();
      lock.unlock();
      next();
    }
    lock.lock();
  }
  --working_;
}

}  // namespace engine
