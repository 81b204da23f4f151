#pragma once
#include <cstdint>
#include <functional>
#include <limits>
#include <map>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/core/handles.h"

namespace engine {

/// When a timer is called. The first call comes after one interval, or after `delay` if given.
struct Timing {
  static constexpr unsigned kForever = std::numeric_limits<unsigned>::max();

  float interval = 0;         ///< seconds between calls; 0: every tick; infinity or FLT_MAX: never
  unsigned times = kForever;  ///< number of calls
  float delay = 0;
  int priority = 0;     ///< smallest first; equal ones in the order of adding
  bool paused = false;  ///< start paused, if this is the first timer of the object
};

/// Calls functions at intervals. A timer is identified by an object and one of its member functions, or the place of a
/// lambda in the source. The scheduler holds the object while it has a timer. In each tick a timer is called at most
/// once, with the time since its last call.
///
/// The director has a scheduler that runs with the frames. A battle creates its own, so that it can run at another
/// speed, and calls `advance`.
class Scheduler final : public Object {
 public:
  /// Smaller than any other priority. The action manager uses it.
  static constexpr int kFirst = std::numeric_limits<int>::min();

  bool init() { return true; }
  Scheduler();
  ~Scheduler() override;

  /// Setting an existing timer again only changes its interval, and the values that a lambda has captured. The time
  /// that has passed still counts. To start over, cancel it first.
  template <class T, class Base>
  void schedule(T* target, void (Base::*tick)(float), const Timing& timing = {}) {
    set(target, Call{asMethod<T>(tick), nullptr, {}}, timing);
  }
  template <class F>
  requires std::is_invocable_v<F&, float>
  void schedule(Object* target, F function, const Timing& timing = {}) {
    set(target, Call{nullptr, kindOf<F>(), std::move(function)}, timing);
  }
  /// Calls the function once, after `delay` seconds.
  template <class T, class F>
  void once(float delay, T* target, F function) {
    schedule(target, function, {.times = 1, .delay = delay});
  }

  template <class T, class Base>
  void cancel(T* target, void (Base::*tick)(float)) {
    cancel(static_cast<Object*>(target), asMethod<T>(tick));
  }
  template <class T, class Base>
  bool isScheduled(T* target, void (Base::*tick)(float)) const {
    return find(target, asMethod<T>(tick), nullptr) != nullptr;
  }
  void cancelAll(Object* target);
  void cancelAll();

  /// Pauses all timers of the object, also those added while paused. This ends with its last timer. An object without
  /// timers can't be paused.
  void pause(Object* target);
  void resume(Object* target);
  bool isPaused(Object* target) const;

  /// Pauses all objects with a timer of this priority or a larger one. Returns those that weren't paused before.
  using Targets = std::vector<Ref<Object>>;
  Targets pauseFrom(int priority);
  void resume(const Targets& targets);

  /// Runs one tick. May be called several times in a frame, and inside a tick.
  void advance(float seconds);

 private:
  using Method = void (Object::*)(float);
  struct Call {
    Method method = nullptr;
    const void* kind = nullptr;  // identifies a lambda
    std::function<void(float)> function;
  };
  struct Timer;
  struct Target;

  template <class T, class Base>
  static Method asMethod(void (Base::*tick)(float)) {
    return static_cast<Method>(static_cast<void (T::*)(float)>(tick));
  }
  template <class F>
  static const void* kindOf() {
    static const char kind = 0;
    return &kind;
  }

  void set(Object* target, Call call, const Timing& timing);
  void cancel(Object* target, Method method);
  Timer* find(const Object* target, Method method, const void* kind) const;
  void call(Timer& timer);
  void end(Timer& timer);
  void sweep();

  std::map<int, std::vector<std::unique_ptr<Timer>>> timers_;  // by priority, then in the order of adding
  std::unordered_map<const Object*, std::unique_ptr<Target>> targets_;
  uint64_t tick_ = 0;
  int depth_ = 0;  // number of nested ticks
  bool ended_ = false;
};

}  // namespace engine
