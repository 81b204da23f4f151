#pragma once
#include <cstddef>
#include <functional>
#include <type_traits>
#include <utility>

#include "engine/core/object.h"

namespace engine {

/// An owner's handle: the object lives as long as somebody has one. A plain pointer is a loan for
/// the running call; whoever keeps an object keeps a Ref (owner) or a Weak (everybody else).
/// Members may name classes that are only declared: completeness is needed where one is used.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) : object_(const_cast<std::remove_const_t<T>*>(object)) {  // holding changes nothing in it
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
    std::swap(object_, other.object_);  // the old one dies last, when the new one is in place
    return *this;
  }

  T* get() const { return static_cast<T*>(object_); }
  T* operator->() const { return get(); }
  T& operator*() const { return *get(); }
  operator T*() const { return get(); }
  explicit operator bool() const { return object_ != nullptr; }

 private:
  Object* object_ = nullptr;  // the base, so that T may be incomplete in headers
};

/// A watcher's handle: null as soon as the object has died. Works for interfaces too.
template <class T>
class Weak {
 public:
  Weak() = default;
  Weak(std::nullptr_t) {}
  Weak(T* object) : object_(object), pulse_(object ? static_cast<Watchable*>(object)->watch() : nullptr) {}
  template <class U>
  requires std::is_convertible_v<U*, T*> Weak(const Ref<U>& object) : Weak(object.get()) {}
  Weak(const Weak& other) : object_(other.object_), pulse_(other.pulse_) {
    if (pulse_) ++pulse_->watchers;
  }
  Weak(Weak&& other) noexcept
      : object_(std::exchange(other.object_, nullptr)), pulse_(std::exchange(other.pulse_, nullptr)) {}
  ~Weak() { Watchable::unwatch(pulse_); }

  Weak& operator=(Weak other) noexcept {
    std::swap(object_, other.object_);
    std::swap(pulse_, other.pulse_);
    return *this;
  }

  T* get() const { return pulse_ && pulse_->alive ? object_ : nullptr; }
  T* operator->() const { return get(); }
  operator T*() const { return get(); }
  explicit operator bool() const { return get() != nullptr; }

 private:
  T* object_ = nullptr;
  Pulse* pulse_ = nullptr;
};

}  // namespace engine

template <class T>
struct std::hash<engine::Ref<T>> {
  size_t operator()(const engine::Ref<T>& ref) const { return std::hash<T*>()(ref.get()); }
};
