#pragma once
#include <atomic>
#include <functional>
#include <string>
#include <thread>

#include "engine/core/callback.h"
#include "engine/stage/director.h"

namespace engine {

/// True in scripted runs: the next frame then waits for the work to end, so that runs are repeatable.
inline bool framesWaitForWork = false;

/// Long-running work on its own thread. Hold a Ref to it: releasing the last one stops the work.
template <class Progress>
class BackgroundWork : public Object {
 public:
  /// The callbacks are called on the main thread, in later frames.
  Callback<Progress> onProgress;
  Callback<const std::string&> onEnd;  ///< with an error message, or an empty text

 protected:
  /// The work returns an error message or an empty text. It must end early when `stop` is requested.
  using Work = std::function<std::string(std::atomic<Progress>& done, std::stop_token stop)>;
  void start(Work work) {
    worker_ = std::jthread([this, work = std::move(work)](std::stop_token stop) {
      problem_ = work(done_, std::move(stop));
      ended_ = true;
    });
    director().runOnMain(Callback<>(this, &BackgroundWork::look));
  }

 private:
  void look() {
    if (framesWaitForWork) worker_.join();
    const bool ended = ended_;  // read first: everything that the worker wrote before is then visible
    const Progress done = done_;
    if (done != shown_) onProgress(shown_ = done);
    if (ended)
      onEnd(problem_);
    else
      director().runOnMain(Callback<>(this, &BackgroundWork::look));
  }

  Progress shown_ = 0;
  std::atomic<Progress> done_ = 0;
  std::atomic<bool> ended_ = false;
  std::string problem_;  // written by the worker until it has ended
  std::jthread worker_;  // last member: it is destroyed first, which stops the thread and waits for it
};

}  // namespace engine
