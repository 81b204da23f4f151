#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/stage/node.h"
#include "engine/text/bitmap_font.h"

namespace engine {

/// A line of text in a bitmap font: damage, combos, prices. Its colour tints the pictures.
class BitmapLabel : public Node {
 public:
  /// Returns null if the font can't be loaded.
  static BitmapLabel* create(std::string_view text, std::string_view fontFile) {
    return make<BitmapLabel>(text, fontFile);
  }
  BitmapLabel() { setAnchorPoint({.5f, .5f}); }
  using Node::init;  ///< creates an empty label without a font
  bool init(std::string_view text, std::string_view fontFile);

  const std::string& getString() const { return text_; }
  /// Characters that the font lacks are left out.
  virtual void setString(std::string_view text);

  bool hasColor() const override { return true; }
  void draw(Canvas& canvas) override;

 private:
  std::string text_;
  Ref<BitmapFont> font_;
  std::vector<const BitmapFont::Glyph*> glyphs_;  // owned by the font
};

}  // namespace engine
