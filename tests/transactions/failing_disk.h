#pragma once
#include <functional>
#include <limits>

/// The disk of the phone that all tests of this program write to. Writes are counted from 1.
struct FailingDisk {
  static constexpr int kNever = std::numeric_limits<int>::max();

  int fullFrom = kNever;       ///< this one fails, and all that come later
  int diesAfter = kNever;      ///< then nothing is written any more, and `dies` is called
  std::function<void()> dies;  ///< the rest of the phone with it
  int written = 0;

  static FailingDisk& get() {
    static FailingDisk one;
    return one;
  }
};
