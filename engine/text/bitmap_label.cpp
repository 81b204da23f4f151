/*
 * Turns a text into a row of glyph pointers when it is set, and draws them by moving a pen from
 * left to right.
 */
#include "engine/text/bitmap_label.h"

#include "engine/draw/canvas.h"
#include "engine/text/utf8.h"

namespace engine {

bool BitmapLabel::init(std::string_view text, std::string_view fontFile) {
  font_ = BitmapFont::load(fontFile);
  if (!font_) return false;
  // Named with its class, so that an override in a subclass isn't called.
  BitmapLabel::setString(text);
  return true;
}

void BitmapLabel::setString(std::string_view text) {
  text_ = text;
  // Without a font, only the text is kept.
  if (!font_) return;
  glyphs_.clear();
  float width = 0;
  for (const char32_t character : toCharacters(text))
    if (const auto* glyph = font_->find(character)) {
      glyphs_.push_back(glyph);
      width += glyph->advance;
    }
  // The width is the sum of the advances, which is where the pen ends in `draw`.
  setContentSize({width, font_->getLineHeight()});
}

void BitmapLabel::draw(Canvas& canvas) {
  if (glyphs_.empty() || getDisplayedOpacity() == 0) return;
  const Paint paint{font_->getTexture(), getShaderProgram(), getBlendFunc()};
  const uint32_t color = premultiplied(getDisplayedColor(), getDisplayedOpacity());
  Point pen;
  for (const auto* glyph : glyphs_) {
    canvas.picture(paint, {pen + glyph->place.origin, glyph->place.size}, glyph->inTexture, color);
    pen.x += glyph->advance;
  }
}

}  // namespace engine
