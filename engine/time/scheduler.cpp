#include "engine/time/scheduler.h"

#include <algorithm>

namespace engine {
namespace {

// A tenth of a millisecond: sums of frame times may fall short of an interval by rounding.
constexpr double kRounding = 1e-4;

/// Memory of timers that have ended.
std::vector<void*>& spares() {
  static auto& all = *new std::vector<void*>;  // outlives the last timer
  return all;
}

}  // namespace

struct Scheduler::Target {
  Ref<Object> object;
  std::vector<Timer*> timers;
  bool paused = false;

  // Many an object has its last timer end just before the next begins: its place in the books is used again.
  using Entry = decltype(targets_)::node_type;
  static std::vector<Entry>& spare() {
    static auto* all = new std::vector<Entry>;
    return *all;
  }
  static void close(Entry entry) {
    const Ref<Object> last = std::exchange(entry.mapped()->object, nullptr);  // it may die only when all is in order
    entry.mapped()->timers.clear();
    spare().push_back(std::move(entry));
  }
};

struct Scheduler::Timer {
  Target* target;  // none once it has ended
  Call call;
  double elapsed = 0;
  double wait;  // until the next call
  float interval;
  unsigned left;
  uint64_t born;  // the tick that set it doesn't call it
  bool calling = false;

  // They come and go all the time in a fight, and it doesn't wait for memory.
  static void* operator new(size_t size) {
    if (spares().empty()) return ::operator new(size);
    void* spare = spares().back();
    spares().pop_back();
    return spare;
  }
  static void operator delete(void* timer) { spares().push_back(timer); }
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
    if (timer->wait == timer->interval) timer->wait = timing.interval;  // else it still waits for its first call
    timer->interval = timing.interval;
    timer->call = std::move(call);
    return;
  }
  auto at = targets_.find(object);
  if (at == targets_.end()) {
    if (Target::spare().empty()) {
      constexpr size_t kUsual = 8;
      at = targets_.emplace(object, std::make_unique<Target>()).first;
      at->second->timers.reserve(kUsual);
    } else {
      auto entry = std::move(Target::spare().back());
      Target::spare().pop_back();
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
  // The object may die here and cancel in its destructor: the books must be closed by then.
  Target::close(targets_.extract(target->object.get()));
}

void Scheduler::cancelAll(Object* object) {
  auto last = targets_.extract(object);
  if (last.empty()) return;
  for (Timer* timer : last.mapped()->timers) timer->target = nullptr;
  ended_ = true;
  Target::close(std::move(last));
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
  Ref<Scheduler> self(this);  // a call may end the battle that owns this time
  const uint64_t tick = ++tick_;
  ++depth_;
  for (auto& [priority, timers] : timers_) {
    // By index: calls may add timers, and only the outermost tick sweeps.
    for (size_t i = 0, count = timers.size(); i < count; ++i) {
      Timer& timer = *timers[i];
      // One that advances its own scheduler is not called again from in there.
      if (!timer.target || timer.target->paused || timer.born >= tick || timer.calling) continue;
      timer.elapsed += seconds;
      if (timer.elapsed + kRounding >= timer.wait) call(timer);
      if (holders() == static_cast<uint32_t>(depth_))
        return void(--depth_);  // only its ticks hold it: its time is over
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
  timer.calling = true;  // timers end at once, but are only freed by the outermost tick
  if (method) {
    (target->*method)(seconds);
  } else {
    auto function = std::move(timer.call.function);
    function(seconds);
    if (!timer.call.function) timer.call.function = std::move(function);  // else it has set its own timer anew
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
