#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/core/handles.h"

namespace engine {

/// The notification centre. `post` calls all observers of an event, in the order in which they were added, and then
/// returns. Observers are held weakly: destroyed ones are no longer called.
///   events().observe(this, kPlatformFailed, &QZLoginManager::platformFailed);
///   events().post(kPlatformFailed);
class Events {
 public:
  /// Calls the handler for each post of the event. An observer has one handler for each event: a second call replaces
  /// the handler and `from`. With `from`, only posts of that object count.
  template <class T, class Base>
  void observe(T* observer, std::string_view text, void (Base::*handler)(Object*), Object* from = nullptr) {
    add(observer, text, {static_cast<Method>(static_cast<void (T::*)(Object*)>(handler)), nullptr}, from);
  }
  template <class F>
  requires std::is_invocable_v<F&, Object*>
  void observe(Object* observer, std::string_view text, F handler, Object* from = nullptr) {
    add(observer, text, {nullptr, std::make_shared<std::function<void(Object*)>>(std::move(handler))}, from);
  }

  void forget(const Object* observer, std::string_view text);
  void forget(const Object* observer);
  bool isObserving(const Object* observer, std::string_view text) const;

  /// `payload` stays alive until all observers have been called. Observers added during a post aren't called in it, and
  /// removed ones are no longer called.
  void post(std::string_view text, Object* payload = nullptr);

 private:
  using Method = void (Object::*)(Object*);
  struct Handler {
    Method method = nullptr;
    std::shared_ptr<std::function<void(Object*)>> function;
  };
  struct Observer {
    const Object* identity;  // still identifies the observer while its destructor runs
    Weak<Object> object;
    Handler handler;
    Weak<Object> from;
    bool fromOne;
  };
  struct Topic {
    std::vector<Observer> observers;
    int posting = 0;
    bool left = false;
  };
  struct TextHash : std::hash<std::string_view> {
    using is_transparent = void;
  };

  /// Removed observers. They are destroyed after the loop, since the objects that their handlers hold may call back
  /// into `Events`.
  using Gone = std::vector<Observer>;

  void add(Object* observer, std::string_view text, Handler handler, Object* from);
  static void leave(Topic& topic, const Object* observer, Gone& gone);
  static void sweep(Topic& topic, Gone& gone);

  std::unordered_map<std::string, Topic, TextHash, std::equal_to<>> topics_;
};

Events& events();

}  // namespace engine
