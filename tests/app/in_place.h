#pragma once
#include "Classes/lib/registry.h"

/// As long as it lives, the game gets this T in place of its own.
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
