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

/// When a timer calls. The first call comes after one whole interval, or after `delay` if given.
struct Timing {
  static constexpr unsigned kForever = std::numeric_limits<unsigned>::max();

  float interval = 0;         ///< seconds between calls; 0 = every tick; infinity or FLT_MAX = never
  unsigned times = kForever;  ///< how many calls in all
  float delay = 0;
  int priority = 0;     ///< smallest first; ties in order of adding
  bool paused = false;  ///< when it is the target's first timer: begin paused
};

/// Calls objects as time goes by. A timer is an object and one of its member functions (or a lambda:
/// then the place in the source where it is written tells it apart). Its object is held as long as
/// it has a timer. Each tick a timer is called at most once, with all the time since its last call.
///
/// The director has one that runs with the frames; whoever needs a time of his own (a battle) makes
/// another and advances it by hand.
class Scheduler final : public Object {
 public:
  /// Smaller than any other: here the action manager has its place.
  static constexpr int kFirst = std::numeric_limits<int>::min();

  bool init() { return true; }
  Scheduler();
  ~Scheduler() override;

  /// A live timer that is set again only takes the new interval, and time already run counts: to
  /// start over, cancel it first.
  template <class T, class Base>
  void schedule(T* target, void (Base::*tick)(float), const Timing& timing = {}) {
    set(target, Call{asMethod<T>(tick), nullptr, {}}, timing);
  }
  template <class F>
  requires std::is_invocable_v<F&, float>
  void schedule(Object* target, F function, const Timing& timing = {}) {
    set(target, Call{nullptr, kindOf<F>(), std::move(function)}, timing);
  }
  /// One call, `delay` seconds from now.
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

  /// The mark belongs to the target's timers: a target without any can't be paused, and the mark
  /// goes with its last timer.
  void pause(Object* target);
  void resume(Object* target);
  bool isPaused(Object* target) const;

  /// Pauses all that have a timer of this priority or a larger one; answers those it stopped.
  using Targets = std::vector<Ref<Object>>;
  Targets pauseFrom(int priority);
  void resume(const Targets& targets);

  /// One tick. May be called several times a frame, and from inside a tick.
  void advance(float seconds);

 private:
  using Method = void (Object::*)(float);
  struct Call {
    Method method = nullptr;
    const void* kind = nullptr;  // of a lambda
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

  std::map<int, std::vector<std::unique_ptr<Timer>>> timers_;  // by priority, in order of adding
  std::unordered_map<const Object*, std::unique_ptr<Target>> targets_;
  uint64_t tick_ = 0;
  int depth_ = 0;  // ticks under way, one inside the other
  bool ended_ = false;
};

}  // namespace engine
