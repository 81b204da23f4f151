#pragma once
#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/core/handles.h"

namespace engine {

class Font;
class Texture;

/// The texture with all characters that are shown, for each font, outline and blur. Since all labels use it, they can
/// share a draw call. When it is full, it is rebuilt with the characters that are still shown. If those need more room
/// than it has, some are left out.
class GlyphAtlas {
 public:
  struct Glyph {
    Rect place;      // in picture pixels relative to the pen, y up
    Rect inTexture;  // 0 to 1
  };
  /// Returns the character's place in the atlas, and draws it first if needed. Outline and blur are in picture pixels.
  Glyph find(const Font& font, char32_t character, float outline = 0, float blur = 0);

  /// Changes with each rebuild, which invalidates all results of `find`. Compare it before each drawing.
  uint32_t getAge();
  const Texture* getTexture() const;

 private:
  struct Shelf {
    int y, height, used;
  };
  Glyph add(const Font& font, char32_t character, int outline, int blur);
  Shelf* findRoom(int width, int height);
  Shelf* findShelf(int width, int height);
  void startAnew(int side);
  bool isTimeToStartAnew() const;

  Ref<Texture> texture_;
  std::vector<Shelf> shelves_;
  std::unordered_map<uint64_t, Glyph> glyphs_;
  uint32_t age_ = 0, losses_ = 0;
  bool leftOut_ = false;  // a character was left out
  // current frame, frame of the last rebuild, and minimum frames until the next one
  unsigned frame_ = 0, started_ = 0, lasts_ = 0;
};
GlyphAtlas& glyphAtlas();

}  // namespace engine
