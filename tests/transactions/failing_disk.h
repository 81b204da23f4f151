#pragma once
#include <functional>
#include <limits>

/// A simulated disk for all files that this test program writes. Writes are counted from 1.
struct FailingDisk {
  static constexpr int kNever = std::numeric_limits<int>::max();

  int fullFrom = kNever;       ///< this write and all later ones fail
  int diesAfter = kNever;      ///< after this write all others fail, and `dies` is called
  std::function<void()> dies;  ///< simulates the end of the phone's connections
  int written = 0;

  static FailingDisk& get() {
    static FailingDisk one;
    return one;
  }
};
