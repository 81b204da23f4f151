#pragma once
#include <cstdint>

namespace engine {

/// The blend factors of the source and the destination, as OpenGL constants. Pictures have premultiplied alpha, so by
/// default transparent pixels don't change the destination.
struct Blend {
  uint16_t source = 1;            // GL_ONE
  uint16_t destination = 0x0303;  // GL_ONE_MINUS_SRC_ALPHA
  bool operator==(const Blend&) const = default;

  static constexpr uint16_t kZero = 0, kOne = 1, kSourceColor = 0x0300, kOneMinusSourceColor = 0x0301,
                            kSourceAlpha = 0x0302, kOneMinusSourceAlpha = 0x0303, kDestinationAlpha = 0x0304,
                            kOneMinusDestinationAlpha = 0x0305, kDestinationColor = 0x0306,
                            kOneMinusDestinationColor = 0x0307;
};

/// Adds the colours: for light, glow and sparks.
constexpr Blend kAdditive{Blend::kOne, Blend::kOne};

}  // namespace engine
