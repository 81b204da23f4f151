#pragma once
#include <string>
#include <vector>

#include "host/own_seconds.h"

/// A limit that ./bench keeps to: how many times as long as another benchmark one may take. Where
/// nothing is named to compare with, the figure is what the benchmark counts under the bar's name.
///   const Bar kFrame{"frame against a bare loop", "Sprites/frame", "Sprites/bareLoop", 8};
struct Bar {
  Bar(std::string name, std::string measured, std::string against, double limit);

  std::string name, measured, against;
  double limit;
};

std::vector<const Bar*>& allBars();

/// Where benchmarks find the game's files, unless they make their own. Those put this back.
inline constexpr const char* kGameFiles = "build/assets/images/hd";

/// A phone is so many times as slow as the computer that measures.
inline constexpr double kPhone = 5;

using host::ownSeconds;
