#pragma once
#include <atomic>
#include <functional>
#include <string>
#include <thread>

#include "engine/core/callback.h"
#include "engine/stage/director.h"

namespace engine {

/// In a run by script the next frame waits for the work's end: no time passes there but the frames'.
inline bool framesWaitForWork = false;

/// Something long, done on a thread of its own. Whoever wants it done holds it: letting go ends the work.
template <class Progress>
class BackgroundWork : public Object {
 public:
  /// Both are called on the main thread, in later frames.
  Callback<Progress> onProgress;
  Callback<const std::string&> onEnd;  ///< what went wrong, or an empty text

 protected:
  /// The work answers what went wrong, and gives up when it is asked to stop.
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
    const bool ended = ended_;  // asked first: then all that the worker said before is there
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
  std::string problem_;  // the worker's until it has ended
  std::jthread worker_;  // last: it stops and is waited for while the others still stand
};

}  // namespace engine
