#include "engine/time/scheduler.h"

#include <algorithm>

#include "engine/time/time_tolerance.h"

namespace engine {
namespace {

/// Memory of deleted timers, reused for new ones.
std::vector<void*>& freeTimers() {
  static auto& memory = *new std::vector<void*>;  // never destroyed: the last timers are deleted at exit
  return memory;
}

}  // namespace

// A fight starts and ends timers all the time. Their memory is reused, so that a frame doesn't have to allocate any.
struct Scheduler::Target {
  Ref<Object> object;
  std::vector<Timer*> timers;
  bool paused = false;

  /// Entries of `targets_` whose object has no timer left, reused for other objects.
  using Entry = decltype(targets_)::node_type;
  static std::vector<Entry>& freeEntries() {
    static auto& entries = *new std::vector<Entry>;
    return entries;
  }
  static void release(Entry entry) {
    const Ref<Object> last = std::exchange(entry.mapped()->object, nullptr);  // may be destroyed when this returns
    entry.mapped()->timers.clear();
    freeEntries().push_back(std::move(entry));
  }
};

struct Scheduler::Timer {
  Target* target;  // null once the timer has ended
  Call call;
  double elapsed = 0;
  double wait;  // value of `elapsed` at the next call
  float interval;
  unsigned left;
  uint64_t born;  // tick in which the timer was added; the first call is in a later one
  bool calling = false;

  static void* operator new(size_t size) {
    if (freeTimers().empty()) return ::operator new(size);
    void* memory = freeTimers().back();
    freeTimers().pop_back();
    return memory;
  }
  static void operator delete(void* timer) { freeTimers().push_back(timer); }
};

Scheduler::Scheduler() = default;
Scheduler::~Scheduler() { cancelAll(); }

Scheduler::Timer* Scheduler::find(const Object* object, Method method, const void* kind) const {
  auto at = targets_.find(object);
  if (at == targets_.end()) return nullptr;
  for (Timer* timer : at->second->timers)
    if (timer->call.method == method && timer->call.kind == kind) return timer;
  return nullptr;
}

void Scheduler::set(Object* object, Call call, const Timing& timing) {
  if (Timer* timer = find(object, call.method, call.kind)) {
    // otherwise the timer is still waiting for its first call
    if (timer->wait == timer->interval) timer->wait = timing.interval;
    timer->interval = timing.interval;
    timer->call = std::move(call);
    return;
  }
  auto at = targets_.find(object);
  if (at == targets_.end()) {
    if (Target::freeEntries().empty()) {
      constexpr size_t kUsualTimers = 8;
      at = targets_.emplace(object, std::make_unique<Target>()).first;
      at->second->timers.reserve(kUsualTimers);
    } else {
      auto entry = std::move(Target::freeEntries().back());
      Target::freeEntries().pop_back();
      entry.key() = object;
      at = targets_.insert(std::move(entry)).position;
    }
    at->second->object = object;
    at->second->paused = timing.paused;
  }
  const auto& target = at->second;
  const float wait = timing.delay > 0 ? timing.delay : timing.interval;
  auto timer =
      std::make_unique<Timer>(Timer{target.get(), std::move(call), 0, wait, timing.interval, timing.times, tick_});
  target->timers.push_back(timer.get());
  timers_[timing.priority].push_back(std::move(timer));
}

void Scheduler::cancel(Object* target, Method method) {
  if (Timer* timer = find(target, method, nullptr)) end(*timer);
}

void Scheduler::end(Timer& timer) {
  Target* target = std::exchange(timer.target, nullptr);
  ended_ = true;
  std::erase(target->timers, &timer);
  if (!target->timers.empty()) return;
  // The object may be destroyed here, and cancel timers in its destructor. All lists must be consistent before that.
  Target::release(targets_.extract(target->object.get()));
}

void Scheduler::cancelAll(Object* object) {
  auto last = targets_.extract(object);
  if (last.empty()) return;
  for (Timer* timer : last.mapped()->timers) timer->target = nullptr;
  ended_ = true;
  Target::release(std::move(last));
}

void Scheduler::cancelAll() {
  auto targets = std::exchange(targets_, {});
  for (auto& [object, target] : targets)
    for (Timer* timer : target->timers) timer->target = nullptr;
  ended_ = true;
}

void Scheduler::pause(Object* object) {
  if (auto at = targets_.find(object); at != targets_.end()) at->second->paused = true;
}

void Scheduler::resume(Object* object) {
  if (auto at = targets_.find(object); at != targets_.end()) at->second->paused = false;
}

bool Scheduler::isPaused(Object* object) const {
  auto at = targets_.find(object);
  return at != targets_.end() && at->second->paused;
}

Scheduler::Targets Scheduler::pauseFrom(int priority) {
  Targets stopped;
  for (auto at = timers_.lower_bound(priority); at != timers_.end(); ++at)
    for (auto& timer : at->second)
      if (timer->target && !timer->target->paused) {
        timer->target->paused = true;
        stopped.push_back(timer->target->object);
      }
  return stopped;
}

void Scheduler::resume(const Targets& targets) {
  for (const auto& target : targets) resume(target.get());
}

void Scheduler::advance(float seconds) {
  Ref<Scheduler> self(this);  // a timer may release the battle that owns this scheduler
  const uint64_t tick = ++tick_;
  ++depth_;
  for (auto& [priority, timers] : timers_) {
    // By index, since calls may add timers. Only the outermost tick removes ended ones.
    for (size_t i = 0, count = timers.size(); i < count; ++i) {
      Timer& timer = *timers[i];
      // A timer that advances its own scheduler isn't called again from inside its call.
      if (!timer.target || timer.target->paused || timer.born >= tick || timer.calling) continue;
      timer.elapsed += seconds;
      if (timer.elapsed + kTimeTolerance >= timer.wait) call(timer);
      if (holders() == static_cast<uint32_t>(depth_))
        return void(--depth_);  // only running ticks still hold the scheduler: it has been dropped
    }
  }
  if (--depth_ == 0 && ended_) sweep();
}

void Scheduler::call(Timer& timer) {
  Ref<Object> target = timer.target->object;
  const auto seconds = static_cast<float>(std::exchange(timer.elapsed, 0));
  timer.wait = timer.interval;
  const Method method = timer.call.method;
  if (timer.left != Timing::kForever && --timer.left == 0) end(timer);
  timer.calling = true;  // ended timers are only deleted by the outermost tick
  if (method) {
    (target->*method)(seconds);
  } else {
    auto function = std::move(timer.call.function);
    function(seconds);
    if (!timer.call.function) timer.call.function = std::move(function);  // unless the call has set its own timer again
  }
  timer.calling = false;
}

void Scheduler::sweep() {
  ended_ = false;
  for (auto at = timers_.begin(); at != timers_.end();) {
    std::erase_if(at->second, [](const auto& timer) { return !timer->target; });
    at = at->second.empty() ? timers_.erase(at) : std::next(at);
  }
}

}  // namespace engine
