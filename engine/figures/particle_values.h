#pragma once
#include <json/value.h>

#include <array>

#include "engine/core/geometry.h"

namespace engine {

/// A random value for each particle: `value` plus or minus up to `variance`.
template <class T>
struct Varying {
  T value{}, variance{};
};

/// The settings of a particle system, which can be changed at any time. Times are in seconds, lengths in points, and
/// angles in degrees, with 0 to the right and 90 up. particle_values.cpp describes the file format.
struct ParticleValues {
  using Colors = std::array<float, 4>;  ///< red, green, blue, alpha, 0 to 255
  /// The reference that existing particles move with: nothing, the parent of the system, or the system itself.
  enum class Position { free, relative, grouped };
  /// Particles are thrown and accelerated, or circle around the system.
  enum class Mode { gravity, radius };

  Position position = Position::relative;
  Mode mode = Mode::gravity;
  float count = 50;     ///< maximum number of particles at a time
  float duration = -1;  ///< seconds of emission; negative: until `stop`
  Varying<float> life{1};
  Varying<float> angle{90};
  Point positionVariance;
  Varying<float> startSize{8}, endSize{8};
  Varying<float> startSpin, endSpin;  ///< degrees, clockwise
  Varying<Colors> startColor{{255, 255, 255, 255}}, endColor{{255, 255, 255, 0}};

  // Gravity mode. Radial acceleration points away from the system, tangential acceleration around it.
  Point gravity;
  Varying<float> speed{50}, radialAcceleration, tangentialAcceleration;

  // Radius mode. A particle starts at its angle and turns by `turn` degrees per second.
  Varying<float> startRadius{50}, endRadius, turn;

  /// Sets the values that the property list contains. Throws an error message if one is wrong.
  void read(const Json::Value& list);
};

}  // namespace engine
