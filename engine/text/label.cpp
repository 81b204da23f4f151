/*
 * Shows text in two steps that are repeated only when needed. A change of text, font or box calls
 * `layOut`, which places the characters in whole pixels. `draw` then has `findGlyphs` look up
 * their pictures in the shared atlas, once for each layer, and keeps them until the atlas is
 * rebuilt. `atlasAge_` tells whether they are still valid; 0 marks them as outdated.
 */
#include "engine/text/label.h"

#include "engine/core/tint.h"
#include "engine/draw/canvas.h"
#include "engine/stage/director.h"
#include "engine/text/font.h"
#include "engine/text/glyph_atlas.h"

namespace engine {

Label::Label() { setAnchorPoint({.5f, .5f}); }
Label::~Label() = default;

bool Label::init() { return init("", "Helvetica", fontSize_); }

bool Label::init(std::string_view text, std::string_view fontName, float fontSize, Size dimensions,
                 HorizontalAlignment horizontal, VerticalAlignment vertical) {
  text_ = text;
  fontName_ = fontName;
  fontSize_ = fontSize;
  box_ = {dimensions, horizontal, vertical};
  layOut();
  return true;
}

void Label::setString(std::string_view text) {
  if (text == text_) return;
  text_ = text;
  layOut();
}

void Label::setFontName(std::string_view name) {
  fontName_ = name;
  font_ = nullptr;
  layOut();
}

void Label::setFontSize(float points) {
  fontSize_ = points;
  font_ = nullptr;
  layOut();
}

void Label::setDimensions(Size dimensions) {
  box_.size = dimensions;
  layOut();
}

void Label::setHorizontalAlignment(HorizontalAlignment alignment) {
  box_.horizontal = alignment;
  layOut();
}

void Label::setVerticalAlignment(VerticalAlignment alignment) {
  box_.vertical = alignment;
  layOut();
}

void Label::setOutline(std::optional<TextOutline> outline) {
  outline_ = outline;
  // An atlas in use has a higher age than 0, so the next `draw` looks up the pictures again. The
  // layout stays, since an outline doesn't change the advances.
  atlasAge_ = 0;
}

void Label::setShadow(std::optional<TextShadow> shadow) {
  shadow_ = shadow;
  atlasAge_ = 0;
}

void Label::layOut() {
  if (!font_) font_ = fonts().find(fontName_, fontSize_);  // the font file may have been added since the last call
  layout_ = font_ ? layOutText(text_, *font_, box_) : TextLayout{box_.size, {}};
  setContentSize(layout_.size);
  atlasAge_ = 0;
}

void Label::findGlyphs() {
  const float scale = director().getContentScaleFactor();
  const float outline = outline_ ? outline_->width * scale : 0;
  const auto add = [&](float outline, float blur, Point offset) {
    for (const auto& [character, x, y] : layout_.characters) {
      // A blank or left-out character gives an empty picture but still gets its entry, so that
      // each layer has as many as the layout has characters.
      const auto glyph = glyphAtlas().find(*font_, character, outline, blur);
      const Point pen{static_cast<float>(x), static_cast<float>(y)};
      // At scale 2, pixel 14 becomes point 7; the offset is already in points.
      pictures_.push_back(
          {{(pen + glyph.place.origin) / scale + offset, glyph.place.size * (1 / scale)}, glyph.inTexture});
    }
  };
  pictures_.clear();
  // The layers go from bottom to top, and `draw` must take them in the same order. The shadow
  // includes the outline's width.
  if (shadow_) add(outline, shadow_->blur * scale, shadow_->offset);
  if (outline_) add(outline, 0, {});
  add(0, 0, {});
}

void Label::draw(Canvas& canvas) {
  const uint8_t opacity = getDisplayedOpacity();
  if (layout_.characters.empty() || opacity == 0) return;
  // `find` may rebuild the atlas, which invalidates the characters found before it.
  for (int tries = 0; tries < 3 && atlasAge_ != glyphAtlas().getAge(); ++tries) {
    // Read before the search, so that a rebuild during it shows as a new age and the loop runs
    // again.
    atlasAge_ = glyphAtlas().getAge();
    findGlyphs();
  }
  // Fetched after the loop, since a rebuild replaces the texture.
  const Paint paint{glyphAtlas().getTexture(), getShaderProgram(), getBlendFunc()};
  auto next = pictures_.begin();
  const auto drawLayer = [&](uint32_t color) {
    for (size_t i = 0; i < layout_.characters.size(); ++i, ++next)
      canvas.picture(paint, next->place, next->inTexture, color);
  };
  if (shadow_) drawLayer(premultiplied(shadow_->color, multiply(shadow_->opacity, opacity)));
  if (outline_) drawLayer(premultiplied(outline_->color, opacity));
  drawLayer(premultiplied(getDisplayedColor(), opacity));
}

}  // namespace engine
