#pragma once
#include <deque>
#include <functional>
#include <future>
#include <memory>
#include <mutex>

namespace engine {

/// A thread pool, first in, first out. Its threads end when the queue is empty, so an idle pool costs nothing. Pools
/// are never destroyed.
class ThreadPool {
 public:
  explicit ThreadPool(unsigned most) : most_(most) {}  ///< maximum number of threads
  void add(std::function<void()> work);
  /// Queues work that returns a result.
  template <class Work>
  auto submit(Work work) {
    const auto task = std::make_shared<std::packaged_task<decltype(work())()>>(std::move(work));
    add([task] { (*task)(); });
    return task->get_future();
  }

 private:
  void work();

  const unsigned most_;
  std::mutex guard_;
  std::deque<std::function<void()>> waiting_;
  unsigned working_ = 0;
};

}  // namespace engine
