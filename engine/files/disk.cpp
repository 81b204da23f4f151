#include "engine/files/disk.h"

#include <algorithm>

#include "engine/stage/director.h"

namespace engine {

Disk& disk() {
  static auto* one = new Disk;
  return *one;
}

void Disk::write(const std::string& file, std::function<void()> work) {
  if (atOnce_) return work();
  std::lock_guard lock(guard_);
  if (const auto same = std::ranges::find(waiting_, file, &Work::file); same != waiting_.end()) {
    same->write = std::move(work);
    return;
  }
  waiting_.push_back({file, std::move(work)});
  ++newest_;
  if (!std::exchange(writing_, true)) writer_ = std::async(std::launch::async, &Disk::writeAll, this);
}

void Disk::writeAll() {
  std::unique_lock lock(guard_);
  while (!waiting_.empty()) {
    {
      const Work work = std::move(waiting_.front());
      waiting_.pop_front();
      lock.unlock();
      work.write();
    }
    lock.lock();
    ++written_;
    changed_.notify_all();
  }
  writing_ = false;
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
  looking_ = false;
  while (!afterwards_.empty() && hasWritten(afterwards_.front().first)) {
    const auto work = std::move(afterwards_.front().second);
    afterwards_.pop_front();
    work();
  }
  if (!afterwards_.empty()) lookEachFrame();
}

}  // namespace engine
