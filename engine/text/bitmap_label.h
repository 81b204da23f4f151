#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/stage/node.h"
#include "engine/text/bitmap_font.h"

namespace engine {

/// A line of characters from a picture: damage, combos, prices. Colour tints it.
class BitmapLabel : public Node {
 public:
  /// Null when there is no such font.
  static BitmapLabel* create(std::string_view text, std::string_view fontFile) {
    return make<BitmapLabel>(text, fontFile);
  }
  BitmapLabel() { setAnchorPoint({.5f, .5f}); }
  using Node::init;  ///< without a font, which shows nothing
  bool init(std::string_view text, std::string_view fontFile);

  const std::string& getString() const { return text_; }
  /// Characters that the font lacks are left out.
  virtual void setString(std::string_view text);

  bool hasColor() const override { return true; }
  void draw(Canvas& canvas) override;

 private:
  std::string text_;
  Ref<BitmapFont> font_;
  std::vector<const BitmapFont::Glyph*> glyphs_;  // the font's own
};

}  // namespace engine
