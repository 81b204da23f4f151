#pragma once
#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/core/handles.h"

namespace engine {

class Font;
class Texture;

/// The one texture that holds every character shown, in each of its fonts, outlines and blurs: all
/// labels of a screen share a paint. Full, it starts anew with what still shows. Where more shows than it can hold, it
/// leaves characters out.
class GlyphAtlas {
 public:
  struct Glyph {
    Rect place;      // picture pixels from the pen, y up
    Rect inTexture;  // 0..1
  };
  /// Outline and blur in picture pixels.
  Glyph find(const Font& font, char32_t character, float outline = 0, float blur = 0);

  /// What `find` has told holds for as long as this stays the same. Ask before each drawing.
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
  bool leftOut_ = false;                          // some character had no room
  unsigned frame_ = 0, started_ = 0, lasts_ = 0;  // in which frame, and for how many it must do
};
GlyphAtlas& glyphAtlas();

}  // namespace engine
