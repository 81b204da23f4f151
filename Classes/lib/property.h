#pragma once
#include <type_traits>
#include <utility>

#include "Classes/lib/cooked_num.h"
#include "engine/core/handles.h"

/// The return type of a getter: numbers are returned by value, handles as a plain pointer, all else as a const
/// reference.
template <class M>
struct Shown {
  using type = std::conditional_t<std::is_scalar_v<M>, M, const M&>;
};
template <class T>
struct Shown<QZCookedNum<T>> {
  using type = T;
};
template <class T>
struct Shown<engine::Ref<T>> {
  using type = T*;
};
template <class T>
struct Shown<engine::Weak<T>> {
  using type = T*;
};

/// Defines a member with a getter and a setter. Use it in the public part of a class. Both functions are virtual.
///   QZ_PROPERTY(unsigned, getRepeatTimes, setRepeatTimes, 1);
#define QZ_PROPERTY(Type, getter, setter, ...)                      \
 private:                                                           \
  Type getter##_{__VA_ARGS__};                                      \
                                                                    \
 public:                                                            \
  virtual Shown<Type>::type getter() const { return getter##_; }    \
  virtual void setter(Type value) { getter##_ = std::move(value); } \
  static_assert(true)
