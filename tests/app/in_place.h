#pragma once
#include "Classes/lib/registry.h"

/// Replaces the game's object of type T with `one`, as long as this object exists.
template <class T>
class InPlace {
 public:
  explicit InPlace(T* one) { one_ = one; }
  ~InPlace() { Provider<T>::exchange(own_); }
  InPlace(const InPlace&) = delete;

 private:
  static inline T* one_ = nullptr;
  const typename Provider<T>::Give own_ = Provider<T>::exchange([]() -> T* { return one_; });
};
