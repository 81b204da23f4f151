#pragma once
#include <cstdint>

namespace engine {

/// How a picture meets what is behind it: the factors of the source and of what was there. The
/// values are GL's own. Pictures are premultiplied, so a transparent pixel never adds anything.
struct Blend {
  uint16_t source = 1;            // one
  uint16_t destination = 0x0303;  // one minus source alpha
  bool operator==(const Blend&) const = default;

  static constexpr uint16_t kZero = 0, kOne = 1, kSourceColor = 0x0300, kOneMinusSourceColor = 0x0301,
                            kSourceAlpha = 0x0302, kOneMinusSourceAlpha = 0x0303, kDestinationAlpha = 0x0304,
                            kOneMinusDestinationAlpha = 0x0305, kDestinationColor = 0x0306,
                            kOneMinusDestinationColor = 0x0307;
};

/// Adds up: light, glow, sparks.
constexpr Blend kAdditive{Blend::kOne, Blend::kOne};

}  // namespace engine
