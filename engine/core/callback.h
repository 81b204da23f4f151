#pragma once
#include <functional>
#include <memory>
#include <utility>

#include "engine/core/handles.h"

namespace engine {

/// What every handler takes: an object and its member function, or a lambda. The object is watched,
/// not held: once it has died, calling does nothing.
///   button->onTap({this, &QZBagBoard::useItem});
///   button->onTap([this](Object* sender) { ... });
template <class... Args>
class Callback {
 public:
  Callback() = default;
  Callback(std::nullptr_t) {}

  template <class T, class Base>
  Callback(T* target, void (Base::*method)(Args...))
      : target_(static_cast<Object*>(target)),
        method_(static_cast<Method>(static_cast<void (T::*)(Args...)>(method))) {}

  template <class F>
  requires std::is_invocable_v<F&, Args...> &&(!std::is_same_v<std::remove_cvref_t<F>, Callback>)Callback(F function)
      : function_(std::make_shared<Function>(std::move(function))) {}

  void operator()(Args... args) const {
    if (method_) {
      // The target may lose its last holder in there; it lives until the call is back.
      if (Ref<Object> target = target_.get()) (target->*method_)(args...);
    } else if (function_) {
      auto function = function_;  // the handler may be replaced in its own call
      (*function)(args...);
    }
  }

  explicit operator bool() const { return method_ ? bool(target_) : bool(function_); }
  Object* target() const { return target_; }

 private:
  using Method = void (Object::*)(Args...);
  using Function = std::function<void(Args...)>;
  Weak<Object> target_;
  Method method_ = nullptr;
  std::shared_ptr<Function> function_;
};

}  // namespace engine
