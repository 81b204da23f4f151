#pragma once
#include <condition_variable>
#include <deque>
#include <functional>
#include <map>
#include <mutex>
#include <string>

#include "engine/core/thread_pool.h"

namespace engine {

/// Writes files on its own thread, one after the other. Code that needs a finished write uses `afterwards`, or passes
/// `getNewest()` to `HttpClient::send`.
class Disk {
 public:
  /// Queues `work`, which writes that file. If an older write of the same file is still queued, this one replaces it.
  void write(const std::string& file, std::function<void()> work);

  unsigned getNewest() const;  ///< number of the newest queued write; 0: none yet
  bool hasWritten(unsigned number) const;
  /// Waits until all queued writes are done, which blocks the frame. Use this only at the start of the game, or when
  /// the process may end at any moment.
  void finish();

  /// Calls `work` in a later frame, when all writes queued so far are done. Main thread only.
  void afterwards(std::function<void()> work);

  /// True: `write` only returns when the file is written. For tests and scripted runs, which must be repeatable.
  void writeAtOnce(bool atOnce) { atOnce_ = atOnce; }

 private:
  void writeNow(const std::string& file);
  void lookEachFrame();
  void look();

  mutable std::mutex guard_;
  std::condition_variable changed_;
  std::map<std::string, std::function<void()>> waiting_;  // by file
  unsigned newest_ = 0, written_ = 0;
  bool atOnce_ = false;
  ThreadPool writer_{1};

  std::deque<std::pair<unsigned, std::function<void()>>> afterwards_;
  bool looking_ = false;
};

Disk& disk();

}  // namespace engine
