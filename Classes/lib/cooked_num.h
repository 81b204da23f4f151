#pragma once
#include <bit>
#include <cstdint>
#include <functional>
#include <type_traits>

/// The mask byte in every place of the word. It has a value from the start; the global manager draws
/// another one, once, before anything is worth hiding.
inline uint64_t qzCookedNumMask = 0xa7a7a7a7a7a7a7a7;

/// Numbers cooked before this read wrong until they are assigned again.
inline void qzSetCookedNumExchangeMask(uint8_t mask) { qzCookedNumMask = mask * uint64_t{0x0101010101010101}; }

/// A number that never stands in memory as it is, so that nobody finds it there: all that matters to
/// play and trade is kept in these. It reads and calculates like the plain number.
template <class T>
class QZCookedNum {
  using Bits = std::conditional_t<
      sizeof(T) == 8, uint64_t,
      std::conditional_t<sizeof(T) == 4, uint32_t, std::conditional_t<sizeof(T) == 2, uint16_t, uint8_t>>>;

 public:
  QZCookedNum(T value = {}) : cooked_(std::bit_cast<Bits>(value) ^ static_cast<Bits>(qzCookedNumMask)) {}

  QZCookedNum& operator=(T value) { return *this = QZCookedNum(value); }  // from a cooked one of another type, too

  T raw() const {
    const Bits bits = cooked_ ^ static_cast<Bits>(qzCookedNumMask);
    if constexpr (std::is_same_v<T, bool>)
      return bits != 0;  // under another mask it may be neither true nor false
    else
      return std::bit_cast<T>(bits);
  }
  operator T() const { return raw(); }

  QZCookedNum& operator+=(T other) { return *this = raw() + other; }
  QZCookedNum& operator-=(T other) { return *this = raw() - other; }
  QZCookedNum& operator*=(T other) { return *this = raw() * other; }
  QZCookedNum& operator/=(T other) { return *this = raw() / other; }
  QZCookedNum& operator--() { return *this -= 1; }

 private:
  Bits cooked_;
};

template <class T>
struct std::hash<QZCookedNum<T>> : std::hash<T> {};
