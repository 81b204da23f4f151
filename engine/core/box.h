#pragma once
#include <string>
#include <utility>

#include "engine/core/make.h"

namespace engine {

/// Wraps a plain value in a reference-counted object, for example as the payload of an event or the user object of a
/// node.
template <class T>
class Box final : public Object {
 public:
  bool init(T initial) {
    value = std::move(initial);
    return true;
  }
  bool isEqual(const Object* other) const override {
    auto* box = dynamic_cast<const Box*>(other);
    return box && box->value == value;
  }

  T value{};
};

/// Creates a box:  box(3), box("text"). It is destroyed at the end of the frame unless something holds a Ref to it.
template <class T>
Box<T>* box(T value) {
  return make<Box<T>>(std::move(value));
}
inline Box<std::string>* box(const char* text) { return make<Box<std::string>>(std::string(text)); }

/// Returns the value inside. Returns null if the object is null or holds a value of another type.
///   if (auto* text = unbox<std::string>(payload)) ...
template <class T>
T* unbox(Object* object) {
  auto* box = dynamic_cast<Box<T>*>(object);
  return box ? &box->value : nullptr;
}

}  // namespace engine
