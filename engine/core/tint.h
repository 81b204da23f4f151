#pragma once
#include "engine/core/color.h"

namespace engine {

/// Multiplies two colours or opacities, with 255 as 1: white, or 255, leaves the other value unchanged.
constexpr uint8_t multiply(uint8_t a, uint8_t b) { return static_cast<uint8_t>(a * b / 255); }
constexpr Color multiply(Color a, Color b) { return {multiply(a.r, b.r), multiply(a.g, b.g), multiply(a.b, b.b)}; }

}  // namespace engine
