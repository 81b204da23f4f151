#pragma once
#include <json/value.h>

#include <array>

#include "engine/core/geometry.h"

namespace engine {

/// A value that differs from one particle to the next, by up to its variance more or less.
template <class T>
struct Varying {
  T value{}, variance{};
};

/// What particles are like; each value may be changed at any time. Times in seconds, lengths in points; angles
/// count from the right, 90 is up. The file's format stands in particle_values.cpp.
struct ParticleValues {
  using Colors = std::array<float, 4>;  ///< red, green, blue, alpha, 0 to 255
  /// What those under way go along with: the stage, the system's parent, or the system itself.
  enum class Position { free, relative, grouped };
  /// Thrown into the air, or circling around the system's place.
  enum class Mode { gravity, radius };

  Position position = Position::relative;
  Mode mode = Mode::gravity;
  float count = 50;     ///< alive at once
  float duration = -1;  ///< how long new ones come; negative = until it is stopped
  Varying<float> life{1};
  Varying<float> angle{90};
  Point positionVariance;
  Varying<float> startSize{8}, endSize{8};
  Varying<float> startSpin, endSpin;  ///< degrees, clockwise
  Varying<Colors> startColor{{255, 255, 255, 255}}, endColor{{255, 255, 255, 0}};

  // Gravity mode. The two accelerations lead away from the system's place, and around it.
  Point gravity;
  Varying<float> speed{50}, radialAcceleration, tangentialAcceleration;

  // Radius mode. It begins at the angle and turns by so many degrees a second.
  Varying<float> startRadius{50}, endRadius, turn;

  /// Takes what the property list has; throws what is wrong with it.
  void read(const Json::Value& list);
};

}  // namespace engine
