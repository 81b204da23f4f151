#pragma once
#include <benchmark/benchmark.h>

#include <string>
#include <utility>
#include <vector>

#include "host/own_seconds.h"

/// A limit that ./bench checks: how many times longer a benchmark may take than another one. If `against` is empty, the
/// limit is for the counter that the benchmark stores under the bar's name.
///   const Bar kOwnWork{"a frame's own work against a bare loop", "Sprites/ownWork", "Sprites/bareLoop", 7};
struct Bar {
  Bar(std::string name, std::string measured, std::string against, double limit);

  std::string name, measured, against;
  double limit;
};

std::vector<const Bar*>& allBars();

/// The folder with the game's files. A benchmark that sets another search path must restore this one.
inline constexpr const char* kGameFiles = "build/assets/images/hd";

/// The assumed slowness of a phone: its programs take this many times longer than on this computer.
inline constexpr double kPhone = 5;

using host::ownSeconds;

/// A benchmark that only measures in its first round, since the same seeds give the same results.
///   BENCHMARK(once<climbAll>)->Name("Tower")->Iterations(1)->Repetitions(1);
template <void (*measure)()>
void once(benchmark::State& state) {
  static bool done = false;
  for (auto _ : state)
    if (!std::exchange(done, true)) measure();
}
