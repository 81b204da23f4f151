#pragma once
#include <condition_variable>
#include <deque>
#include <functional>
#include <map>
#include <mutex>
#include <string>

#include "engine/core/thread_pool.h"

namespace engine {

/// Writes on a thread of its own, one file after the other: a disk may take longer than a frame. What relies on it
/// waits instead: a request (`HttpClient::send`), and all else in `afterwards`.
class Disk {
 public:
  /// `work` is to write that file. Of several that still wait for their turn only the newest is done.
  void write(const std::string& file, std::function<void()> work);

  unsigned getNewest() const;  ///< the number of what is to be written last; 0 = nothing yet
  bool hasWritten(unsigned number) const;
  /// Waits on the spot. Only for when the game may end any moment.
  void finish();

  /// Done in a later frame, once all that is to be written by now is on the disk. Main thread only.
  void afterwards(std::function<void()> work);

  /// For tests, and for runs by script, which must repeat exactly: whatever is to be written is so when the call
  /// returns.
  void writeAtOnce(bool atOnce) { atOnce_ = atOnce; }

 private:
  void writeNow(const std::string& file);
  void lookEachFrame();
  void look();

  mutable std::mutex guard_;
  std::condition_variable changed_;
  std::map<std::string, std::function<void()>> waiting_;  // by their files
  unsigned newest_ = 0, written_ = 0;
  bool atOnce_ = false;
  ThreadPool writer_{1};

  std::deque<std::pair<unsigned, std::function<void()>>> afterwards_;
  bool looking_ = false;
};

Disk& disk();

}  // namespace engine
