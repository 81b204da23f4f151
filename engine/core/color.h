#pragma once
#include <cstdint>

namespace engine {

/// A colour without opacity, as used by nodes.
struct Color {
  uint8_t r = 255, g = 255, b = 255;
  bool operator==(const Color&) const = default;
};

/// A colour with opacity, as used by shapes and coloured layers.
struct ColorA {
  uint8_t r = 255, g = 255, b = 255, a = 255;
  ColorA() = default;
  ColorA(uint8_t r, uint8_t g, uint8_t b, uint8_t a = 255) : r(r), g(g), b(b), a(a) {}
  ColorA(Color c, uint8_t a = 255) : r(c.r), g(c.g), b(c.b), a(a) {}
  bool operator==(const ColorA&) const = default;
};

constexpr Color kWhite{255, 255, 255}, kBlack{0, 0, 0}, kYellow{255, 255, 0};

}  // namespace engine
