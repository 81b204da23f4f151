#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Pixels in memory: RGBA, top row first.
struct Image {
  int width = 0, height = 0;
  std::vector<uint8_t> pixels;

  /// Colours come multiplied by their alpha, as everything here draws them. Damaged data gives
  /// nothing and says why in the log, naming `name`.
  static std::optional<Image> fromPng(std::string_view bytes, std::string_view name);
  /// The same without its pixels: cheap.
  static std::optional<Image> sizeOfPng(std::string_view bytes, std::string_view name);
  /// Writes the pixels as they are, without dates: the same pixels give the same bytes.
  std::string toPng() const;
};

}  // namespace engine
