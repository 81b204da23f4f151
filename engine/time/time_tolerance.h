#pragma once

namespace engine {

/// Tolerance in seconds for comparing a sum of frame times with a duration: rounding can leave the sum just below it,
/// which would add a frame.
constexpr double kTimeTolerance = 1e-4;

}  // namespace engine
