#pragma once
#include <algorithm>
#include <climits>
#include <cmath>

/// Rounds to this many decimal places, halves away from zero. With 0 places it truncates. In single precision, as for
/// all prices and attributes.
inline float FLOAT_TRUNCATION(float x, int digits) {
  if (digits < 1) return std::trunc(x);
  float power = 1;
  for (int i = 0; i < digits; ++i) power *= 10;
  return std::round(x * power) / power;
}
inline float FLOAT_TRUNCATION_2(float x) { return FLOAT_TRUNCATION(x, 2); }

/// Truncates to an integer, limited to the range of int.
inline int cutToInt(double x) { return static_cast<int>(std::clamp<double>(x, INT_MIN, INT_MAX)); }
