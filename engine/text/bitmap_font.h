#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/core/geometry.h"
#include "engine/core/handles.h"
#include "engine/draw/texture.h"

namespace engine {

/// Characters drawn by artists: a page picture, and a .fnt file in its text form that says what lies
/// where. All figures are in points.
class BitmapFont final : public Object {
 public:
  struct Glyph {
    Rect place;      // from the pen, which moves along the line's lower edge
    Rect inTexture;  // 0..1
    float advance;
  };
  /// Read once for all who use it. Null when the file is missing or, which the log tells, damaged.
  static BitmapFont* load(std::string_view file);

  const Glyph* find(char32_t character) const;  ///< null when it has no such one
  float getLineHeight() const { return lineHeight_; }
  const Texture* getTexture() const { return texture_; }

 private:
  /// What is wrong with the file, or nothing.
  std::optional<std::string> read(std::string_view file);
  bool addGlyph(std::string_view line);

  Ref<Texture> texture_;
  float lineHeight_ = 0;
  std::unordered_map<char32_t, Glyph> glyphs_;
};

}  // namespace engine
