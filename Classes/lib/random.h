#pragma once
#include <cstddef>
#include <cstdint>
#include <vector>

/// Returns a random number from `low` up to, but not including, `high`. All random numbers of the game come from here.
double qzRandomInRangef(float low, float high);
inline float qzBetween(float low, float high) { return static_cast<float>(qzRandomInRangef(low, high)); }
/// Returns a number from 0 to 1, to compare with a probability.
inline float qzChance() { return qzBetween(0, 1); }
/// Returns a random index of a list with `count` entries; 0 if the list is empty.
size_t qzRandomIndex(size_t count);

/// Sets a list of recorded numbers. While it is enabled, it replaces the random numbers, so that a recorded fight runs
/// the same way everywhere. The numbers are used in order, again from the start after the last one, and are limited to
/// the bounds.
void qzSetExternalRandList(std::vector<uint32_t> list, uint32_t lowest, uint32_t highest);
void qzSetExternalRandListEnabled(bool enabled);
