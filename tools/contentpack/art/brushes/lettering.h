#pragma once
#include <string>
#include <string_view>

#include "tools/contentpack/art/brushes/shape.h"

namespace art {

/// Written words: they stand on y = 0 and begin at x = 0.
struct Words {
  Shape shape;
  float width = 0;
};

/// A font's characters as shapes. Safe from any thread.
class Lettering {
 public:
  explicit Lettering(const std::string& file);
  ~Lettering();
  /// `size` is the height that the font was made for, in points.
  Words write(std::string_view text, float size) const;
  bool has(char32_t character) const;

 private:
  struct Face;
  Face* face_;
};

/// The font of the game's own texts.
inline constexpr const char* kTextFontFile = "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc";
const Lettering& textFont();
const Lettering& titleFont();  ///< written with a brush

}  // namespace art
