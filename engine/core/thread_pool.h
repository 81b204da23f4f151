#pragma once
#include <deque>
#include <functional>
#include <future>
#include <memory>
#include <mutex>

namespace engine {

/// Threads that do work in the order in which it comes. They last only as long as there is some, and nobody waits for
/// them: the crew stays to the program's end.
class ThreadPool {
 public:
  explicit ThreadPool(unsigned most) : most_(most) {}  ///< threads at once
  void add(std::function<void()> work);
  /// The same for work that has an answer.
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
