#include "engine/text/label.h"

#include "engine/text/font.h"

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
  font_ = fonts().find(fontName, fontSize);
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
  font_ = fonts().find(fontName_, fontSize_);
  layOut();
}

void Label::setFontSize(float points) {
  fontSize_ = points;
  font_ = fonts().find(fontName_, fontSize_);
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

void Label::setOutline(std::optional<TextOutline> outline) { outline_ = outline; }

void Label::setShadow(std::optional<TextShadow> shadow) { shadow_ = shadow; }

void Label::layOut() {
  layout_ = font_ ? layOutText(text_, *font_, box_) : TextLayout{box_.size, {}};
  setContentSize(layout_.size);
}

void Label::draw(Canvas&) {}

}  // namespace engine
