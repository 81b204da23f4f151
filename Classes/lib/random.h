#pragma once
#include <cstddef>
#include <cstdint>
#include <vector>

/// The game's one source of chance: a number from `low` up to, not including, `high`.
double qzRandomInRangef(float low, float high);
inline float qzBetween(float low, float high) { return static_cast<float>(qzRandomInRangef(low, high)); }
/// From 0 to 1, to be compared with how likely something is.
inline float qzChance() { return qzBetween(0, 1); }
/// One of so many places in a list; 0 when it is empty.
size_t qzRandomIndex(size_t count);

/// A recorded fight runs the same way everywhere: while the list is enabled, its numbers are drawn in
/// turn, over and over, each cut to the bounds. Setting one begins it anew.
void qzSetExternalRandList(std::vector<uint32_t> list, uint32_t lowest, uint32_t highest);
void qzSetExternalRandListEnabled(bool enabled);
