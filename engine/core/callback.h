#pragma once
#include <functional>
#include <memory>
#include <utility>

#include "engine/core/handles.h"

namespace engine {

/// A handler: a member function of an object, or a lambda. The object is held weakly: once it has been destroyed, a
/// call does nothing. Objects that a lambda has captured aren't watched.
///   button->onTap({this, &QZLoginScene::openServerList});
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
      // Keeps the object alive until the call returns.
      if (Ref<Object> target = target_.get()) (target->*method_)(args...);
    } else if (function_) {
      auto function = function_;  // a copy, since the call may replace the handler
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
