#pragma once
#include <array>

/// Which parts of the player's data have changed. Each change has a number, so that an upload only settles
/// what it took along, not what changed while it was out.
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
  }
  /// Lowers those not raised again since that change, and answers which.
  int settle(unsigned change) {
    int settled = 0;
    for (int bit = 0; bit < kBits; ++bit)
      if (changes_[bit] && changes_[bit] <= change) settled |= 1u << bit, changes_[bit] = 0;
    return settled;
  }

  int get() const {
    int flags = 0;
    for (int bit = 0; bit < kBits; ++bit)
      if (changes_[bit]) flags |= 1u << bit;
    return flags;
  }
  unsigned getLastChange() const { return last_; }

 private:
  static constexpr int kBits = 32;
  std::array<unsigned, kBits> changes_{};  // 0 = none
  unsigned last_ = 0;
};
