/*
 * Queues file writes for a single writer thread and tells when they are done. Each queued job
 * raises `newest_` and each finished one `written_`; since jobs run in order, comparing the two
 * numbers is enough. `look` does this on the main thread for the callbacks in `afterwards_`.
 */
#include "engine/files/disk.h"

#include <utility>

#include "engine/stage/director.h"

namespace engine {

Disk& disk() {
  static auto* one = new Disk;
  return *one;
}

void Disk::write(const std::string& file, std::function<void()> work) {
  if (atOnce_) return work();
  std::lock_guard lock(guard_);
  auto& waiting = waiting_[file];
  // An entry in `waiting_` means that a job for this file is still queued. Three quick writes of
  // one file thus need one job, which runs the last `work`.
  const bool hasItsTurn = waiting != nullptr;
  waiting = std::move(work);
  if (hasItsTurn) return;
  ++newest_;
  writer_.add([this, file] { writeNow(file); });
}

void Disk::writeNow(const std::string& file) {
  std::unique_lock lock(guard_);
  // Taken out before it runs, so that a write arriving meanwhile queues a new job.
  auto work = waiting_.extract(file);
  lock.unlock();
  work.mapped()();
  work = {};
  lock.lock();
  ++written_;
  changed_.notify_all();
}

unsigned Disk::getNewest() const {
  std::lock_guard lock(guard_);
  return newest_;
}

bool Disk::hasWritten(unsigned number) const {
  std::lock_guard lock(guard_);
  return written_ >= number;
}

void Disk::finish() {
  std::unique_lock lock(guard_);
  changed_.wait(lock, [this, last = newest_] { return written_ >= last; });
}

void Disk::afterwards(std::function<void()> work) {
  afterwards_.emplace_back(getNewest(), std::move(work));
  lookEachFrame();
}

void Disk::lookEachFrame() {
  if (!std::exchange(looking_, true)) director().runOnMain([this] { look(); });
}

void Disk::look() {
  // Reset first, so that a `work` that calls `afterwards` can request the next look.
  looking_ = false;
  while (!afterwards_.empty() && hasWritten(afterwards_.front().first)) {
    const auto work = std::move(afterwards_.front().second);
    afterwards_.pop_front();
    work();
  }
  if (!afterwards_.empty()) lookEachFrame();
}

}  // namespace engine
