#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "engine/draw/texture.h"

namespace engine {

/// Named rectangles of one texture, in pixels.
struct Atlas {
  /// Returns `nullopt` and logs the error if the file or its picture is missing or damaged.
  static std::optional<Atlas> read(std::string_view file);

  Ref<Texture> texture;
  std::map<std::string, Rect, std::less<>> pictures;
};

}  // namespace engine
