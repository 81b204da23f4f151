#pragma once
#include <algorithm>
#include <array>

/// The parts of the player's data that have changed. Each change has a number. So an upload only clears flags that were
/// set before it was sent.
class SaveFlags {
 public:
  void raise(int flags) {
    ++last_;
    for (int bit = 0; bit < kBits; ++bit)
      if (flags & 1u << bit) changes_[bit] = last_;
  }
  void lower(int flags) {
    for (int bit = 0; bit < kBits; ++bit)
      if (flags & 1u << bit) changes_[bit] = 0;
    if (!get()) settled_ = last_;
  }
  /// Clears the flags that weren't set again after this change. Returns the cleared flags.
  int settle(unsigned change) {
    int settled = 0;
    for (int bit = 0; bit < kBits; ++bit)
      if (changes_[bit] && changes_[bit] <= change) settled |= 1u << bit, changes_[bit] = 0;
    settled_ = std::max(settled_, change);
    return settled;
  }

  int get() const {
    int flags = 0;
    for (int bit = 0; bit < kBits; ++bit)
      if (changes_[bit]) flags |= 1u << bit;
    return flags;
  }
  unsigned getLastChange() const { return last_; }
  /// Returns whether an upload still has to confirm this change.
  bool isUnsettled(unsigned change) const { return change > settled_; }

 private:
  static constexpr int kBits = 32;
  std::array<unsigned, kBits> changes_{};  // number of each flag's last change; 0 if the flag isn't set
  unsigned last_ = 0, settled_ = 0;
};
