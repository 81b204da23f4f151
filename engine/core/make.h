#pragma once
#include <utility>

#include "engine/core/handles.h"

namespace engine {

/// Keeps the object alive until the end of the frame.
void holdThisFrame(Ref<Object> object);

/// Releases all objects created in this frame. Only the main loop and tests call this.
void endFrame();

/// Creates a T. Returns null if its initialiser returned false. The object is destroyed at the end of the frame unless
/// something holds a Ref to it.
///   return makeWith<QZSprite>([&](QZSprite& sprite) { return sprite.initWithFile(file); });
template <class T, class Initialise>
T* makeWith(Initialise&& initialise) {
  Ref<T> object(new T);
  if (!initialise(*object)) return nullptr;
  holdThisFrame(object);
  return object.get();
}

/// Creates a T with its own `init`:  make<Touch>(finger, place)
template <class T, class... Args>
T* make(Args&&... args) {
  return makeWith<T>([&](T& object) { return object.init(std::forward<Args>(args)...); });
}

/// Creates a T that has a constructor instead of an initialiser, and so can't fail.
template <class T, class... Args>
T* fresh(Args&&... args) {
  Ref<T> object(new T(std::forward<Args>(args)...));
  holdThisFrame(object);
  return object.get();
}

}  // namespace engine
