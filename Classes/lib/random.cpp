#include "Classes/lib/random.h"

#include <algorithm>
#include <cstdlib>

namespace {

struct Recorded {
  std::vector<uint32_t> numbers;
  uint32_t lowest = 0, highest = 0;
  size_t next = 0;
  bool enabled = false;
} recorded;

/// Returns the next recorded number as a value from 0 to 1. Rounding can give exactly 1.
double drawRecorded() {
  if (recorded.numbers.empty()) return 0;
  const uint32_t number = recorded.numbers[recorded.next];
  recorded.next = (recorded.next + 1) % recorded.numbers.size();
  // Single precision, as on the devices that recorded the numbers.
  return std::max(std::min(number, recorded.highest), recorded.lowest) /
         static_cast<double>(static_cast<float>(recorded.highest) + 1.f);
}

}  // namespace

double qzRandomInRangef(float low, float high) {
  if (low > high) return low;
  const double part = recorded.enabled ? drawRecorded() : static_cast<double>(lrand48()) / 2147483648.0;
  return part * static_cast<double>(high - low) + static_cast<double>(low);
}

size_t qzRandomIndex(size_t count) {
  const auto drawn = static_cast<size_t>(qzRandomInRangef(0, 1) * static_cast<double>(count));
  return count ? std::min(drawn, count - 1) : 0;  // recorded numbers may give exactly 1
}

void qzSetExternalRandList(std::vector<uint32_t> list, uint32_t lowest, uint32_t highest) {
  recorded = {std::move(list), lowest, highest, 0, recorded.enabled};
}

void qzSetExternalRandListEnabled(bool enabled) { recorded.enabled = enabled; }
