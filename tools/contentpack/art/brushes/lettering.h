#pragma once
#include <string>
#include <string_view>

#include "tools/contentpack/art/brushes/shape.h"

namespace art {

/// A text as a shape. It stands on y = 0 and begins at x = 0.
struct Words {
  Shape shape;
  float width = 0;
};

/// The characters of a font as shapes. Thread-safe.
class Lettering {
 public:
  explicit Lettering(const std::string& file);
  ~Lettering();
  /// `size`: the font size in points.
  Words write(std::string_view text, float size) const;
  bool has(char32_t character) const;

 private:
  struct Face;
  Face* face_;
};

/// The font of the game's own texts.
inline constexpr const char* kTextFontFile = "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc";
const Lettering& textFont();
const Lettering& titleFont();  ///< a brush font

}  // namespace art
