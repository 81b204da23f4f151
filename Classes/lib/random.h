#pragma once
#include <cstddef>
#include <cstdint>
#include <iterator>
#include <utility>
#include <vector>

/// Returns a random number from `low` to `high`; `high` itself is rare, but possible. All random numbers in the game's
/// rules come from here.
double qzRandomInRangef(float low, float high);
inline float qzBetween(float low, float high) { return static_cast<float>(qzRandomInRangef(low, high)); }
/// Returns a number from 0 to 1, to compare with a probability.
inline float qzChance() { return qzBetween(0, 1); }
/// Returns a random index of a list with `count` entries; 0 if the list is empty.
size_t qzRandomIndex(size_t count);

/// Returns a random entry of a list, which must not be empty.
template <class List>
auto anyOf(const List& list) {
  return list[qzRandomIndex(std::size(list))];
}
/// Accepts a list in braces: `anyOf({-20.f, 0.f, 20.f})`.
template <class T, size_t n>
T anyOf(const T (&list)[n]) {
  return list[qzRandomIndex(n)];
}
/// Removes a random entry from a list, which must not be empty, and returns it.
template <class T>
T takeAny(std::vector<T>& list) {
  const auto at = list.begin() + static_cast<std::ptrdiff_t>(qzRandomIndex(list.size()));
  T taken = std::move(*at);
  list.erase(at);
  return taken;
}

/// Sets a list of recorded numbers. While it is enabled, it replaces the random numbers, so that a recorded fight runs
/// the same way everywhere. The numbers are used in order, again from the start after the last one, and are limited to
/// the bounds.
void qzSetExternalRandList(std::vector<uint32_t> list, uint32_t lowest, uint32_t highest);
void qzSetExternalRandListEnabled(bool enabled);
