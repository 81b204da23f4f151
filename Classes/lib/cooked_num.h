#pragma once
#include <bit>
#include <cstdint>
#include <functional>
#include <type_traits>

/// The mask, repeated in each byte of the word. The global manager replaces this value by a random one at the start.
inline uint64_t qzCookedNumMask = 0xa7a7a7a7a7a7a7a7;

/// Sets another mask. Numbers that were stored before have wrong values until they are assigned again.
inline void qzSetCookedNumExchangeMask(uint8_t mask) { qzCookedNumMask = mask * uint64_t{0x0101010101010101}; }

/// An obfuscated number: its value never stands in memory as it is, so that memory scanners don't find it. Used for
/// everything that matters for fights and trade. It converts to and from a plain number.
template <class T>
class QZCookedNum {
  using Bits = std::conditional_t<
      sizeof(T) == 8, uint64_t,
      std::conditional_t<sizeof(T) == 4, uint32_t, std::conditional_t<sizeof(T) == 2, uint16_t, uint8_t>>>;

 public:
  QZCookedNum(T value = {}) : cooked_(std::bit_cast<Bits>(value) ^ static_cast<Bits>(qzCookedNumMask)) {}

  // Converts a plain number, or an obfuscated number of another type.
  QZCookedNum& operator=(T value) { return *this = QZCookedNum(value); }

  T raw() const {
    const Bits bits = cooked_ ^ static_cast<Bits>(qzCookedNumMask);
    if constexpr (std::is_same_v<T, bool>)
      return bits != 0;  // after a change of the mask, the byte may be neither 0 nor 1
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
