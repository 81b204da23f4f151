#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/core/geometry.h"
#include "engine/core/handles.h"
#include "engine/draw/texture.h"

namespace engine {

/// A font made of pictures: a .fnt text file says where each character is in a page picture. All lengths are in points.
class BitmapFont final : public Object {
 public:
  struct Glyph {
    Rect place;      // relative to the pen, which moves along the bottom of the line
    Rect inTexture;  // 0 to 1
    float advance;
  };
  /// Loads the font once and caches it. Returns null if the file is missing or damaged; damage is logged.
  static BitmapFont* load(std::string_view file);

  const Glyph* find(char32_t character) const;  ///< null if the font lacks the character
  float getLineHeight() const { return lineHeight_; }
  const Texture* getTexture() const { return texture_; }

 private:
  /// Returns what is wrong with the file, or `nullopt`.
  std::optional<std::string> read(std::string_view file);
  bool addGlyph(std::string_view line);

  Ref<Texture> texture_;
  float lineHeight_ = 0;
  std::unordered_map<char32_t, Glyph> glyphs_;
};

}  // namespace engine
