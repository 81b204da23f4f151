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

/// The notification centre: whoever posts a text calls all who observe it, in order of adding,
/// before `post` returns. Observers are watched, not held: a dead one is simply no longer called.
///   events().observe(this, kPlatformFailed, &QZLoginManager::platformFailed);
///   events().post(kPlatformFailed);
class Events {
 public:
  /// One handler for each observer and text: another one, or another `from`, takes its place. With
  /// `from`, only posts of that object reach it.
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

  /// `payload` lives at least until all have been called. Who comes to observe meanwhile hears the
  /// next post, who leaves hears no more.
  void post(std::string_view text, Object* payload = nullptr);

 private:
  using Method = void (Object::*)(Object*);
  struct Handler {
    Method method = nullptr;
    std::shared_ptr<std::function<void(Object*)>> function;
  };
  struct Observer {
    const Object* identity;  // tells them apart even in their destructors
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

  /// Those who left. Dying, what their handlers held may come back to the lists: they must outlive
  /// every loop over them.
  using Gone = std::vector<Observer>;

  void add(Object* observer, std::string_view text, Handler handler, Object* from);
  static void leave(Topic& topic, const Object* observer, Gone& gone);
  static void sweep(Topic& topic, Gone& gone);

  std::unordered_map<std::string, Topic, TextHash, std::equal_to<>> topics_;
};

Events& events();

}  // namespace engine
