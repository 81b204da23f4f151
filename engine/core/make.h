#pragma once
#include <utility>

#include "engine/core/handles.h"

namespace engine {

/// Gives the object to the running frame, which holds it until its end.
void holdThisFrame(Ref<Object> object);

/// The frame's end: lets go of all that was made in it. Only the main loop calls this (and tests).
void endFrame();

/// A new T whose initialiser answered true, or null. It dies at the frame's end unless somebody
/// holds it by then.
///   return makeWith<QZSprite>([&](QZSprite& sprite) { return sprite.initWithFile(file); });
template <class T, class Initialise>
T* makeWith(Initialise&& initialise) {
  Ref<T> object(new T);
  if (!initialise(*object)) return nullptr;
  holdThisFrame(object);
  return object.get();
}

/// The same with T's own `init`:  make<QZCloud>(3, "white")
template <class T, class... Args>
T* make(Args&&... args) {
  return makeWith<T>([&](T& object) { return object.init(std::forward<Args>(args)...); });
}

/// The same for classes that have a constructor in place of an initialiser, and so never fail.
template <class T, class... Args>
T* fresh(Args&&... args) {
  Ref<T> object(new T(std::forward<Args>(args)...));
  holdThisFrame(object);
  return object.get();
}

}  // namespace engine
