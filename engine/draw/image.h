#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// A picture in memory: RGBA, top row first.
struct Image {
  int width = 0, height = 0;
  std::vector<uint8_t> pixels;

  /// Reads a PNG; colours are premultiplied with alpha. Returns `nullopt` if the data is damaged, and logs the reason
  /// with `name`.
  static std::optional<Image> fromPng(std::string_view bytes, std::string_view name);
  /// Reads only the size, which is fast.
  static std::optional<Image> sizeOfPng(std::string_view bytes, std::string_view name);
  /// Encodes the pixels as a PNG. The same pixels always give the same bytes.
  std::string toPng() const;
};

}  // namespace engine
