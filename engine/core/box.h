#pragma once
#include <string>
#include <utility>

#include "engine/core/make.h"

namespace engine {

/// A plain value as a counted object: the payload of an event, a node's user object.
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

/// box(3), box("text"): lives until the frame's end unless held.
template <class T>
Box<T>* box(T value) {
  return make<Box<T>>(std::move(value));
}
inline Box<std::string>* box(const char* text) { return make<Box<std::string>>(std::string(text)); }

/// The value inside, or null when the object is none or holds another kind.
///   if (auto* text = unbox<std::string>(payload)) ...
template <class T>
T* unbox(Object* object) {
  auto* box = dynamic_cast<Box<T>*>(object);
  return box ? &box->value : nullptr;
}

}  // namespace engine
