#pragma once
#include <cstddef>
#include <functional>
#include <type_traits>
#include <utility>

#include "engine/core/object.h"

namespace engine {

/// An owning reference, like `std::shared_ptr`. A plain pointer is only valid during the current call: to keep an
/// object, keep a Ref (owner) or a Weak (everything else). Members may use classes that are only declared.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  // Changes only the object's count, so const objects can be held, too.
  Ref(T* object) : object_(const_cast<std::remove_const_t<T>*>(object)) {
    if (object_) object_->hold();
  }
  Ref(const Ref& other) : object_(other.object_) {
    if (object_) object_->hold();
  }
  Ref(Ref&& other) noexcept : object_(std::exchange(other.object_, nullptr)) {}
  template <class U>
  requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other) : Ref(other.get()) {}
  ~Ref() {
    if (object_) object_->drop();
  }

  Ref& operator=(Ref other) noexcept {
    std::swap(object_, other.object_);  // the old object is released last, when the new one is already in place
    return *this;
  }

  T* get() const { return static_cast<T*>(object_); }
  T* operator->() const { return get(); }
  T& operator*() const { return *get(); }
  operator T*() const { return get(); }
  explicit operator bool() const { return object_ != nullptr; }

 private:
  Object* object_ = nullptr;  // the base class, so that headers can use an incomplete T
};

/// A weak reference: null once the object has been destroyed. Works for interfaces, too.
template <class T>
class Weak {
 public:
  Weak() = default;
  Weak(std::nullptr_t) {}
  Weak(T* object) : object_(object), block_(object ? static_cast<Watchable*>(object)->watch() : nullptr) {}
  template <class U>
  requires std::is_convertible_v<U*, T*> Weak(const Ref<U>& object) : Weak(object.get()) {}
  Weak(const Weak& other) : object_(other.object_), block_(other.block_) {
    if (block_) ++block_->watchers;
  }
  Weak(Weak&& other) noexcept
      : object_(std::exchange(other.object_, nullptr)), block_(std::exchange(other.block_, nullptr)) {}
  ~Weak() { Watchable::unwatch(block_); }

  Weak& operator=(Weak other) noexcept {
    std::swap(object_, other.object_);
    std::swap(block_, other.block_);
    return *this;
  }

  T* get() const { return block_ && block_->alive ? object_ : nullptr; }
  T* operator->() const { return get(); }
  operator T*() const { return get(); }
  explicit operator bool() const { return get() != nullptr; }

 private:
  T* object_ = nullptr;
  ControlBlock* block_ = nullptr;
};

/// Holds the object behind an interface, so that it isn't destroyed during a call. Does nothing if the object isn't
/// reference-counted.
template <class Interface>
Ref<Object> keepAlive(Interface* object) {
  return dynamic_cast<Object*>(object);
}

}  // namespace engine

template <class T>
struct std::hash<engine::Ref<T>> {
  size_t operator()(const engine::Ref<T>& ref) const { return std::hash<T*>()(ref.get()); }
};
