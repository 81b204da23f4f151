#include "Classes/ui/texts/rich_text_format_label.h"

#include <algorithm>
#include <cstdlib>

#include "Classes/pictures/stroked_label_ttf.h"

namespace {

constexpr float kEmptyLine = 6;

/// The quoted value behind that word; nothing when the tag hasn't got it.
std::string_view valueOf(std::string_view tag, std::string_view word) {
  const size_t at = tag.find(word), open = at == tag.npos ? at : tag.find('"', at);
  if (open == tag.npos) return {};
  tag.remove_prefix(open + 1);
  return tag.substr(0, tag.find('"'));
}

/// "235,0,23"; missing parts are 0.
Color colorFrom(std::string_view value) {
  uint8_t parts[3] = {};
  for (uint8_t& part : parts) {
    const size_t comma = value.find(',');
    part = static_cast<uint8_t>(std::atoi(std::string(value.substr(0, comma)).c_str()));
    if (comma == value.npos) break;
    value.remove_prefix(comma + 1);
  }
  return {parts[0], parts[1], parts[2]};
}

QZRichTextContent styled(std::string_view tag, QZRichTextContent look) {
  if (const auto color = valueOf(tag, "color"); !color.empty()) look.colour = colorFrom(color);
  if (const auto font = valueOf(tag, "font"); !font.empty()) look.fontName = font;
  constexpr int kLargest = 100;  // whatever the server says
  if (const auto size = valueOf(tag, "size"); !size.empty())
    look.fontSize = std::clamp(std::atoi(std::string(size).c_str()), 1, kLargest);
  if (const auto stroke = valueOf(tag, "stroke"); !stroke.empty()) {
    look.hasStroke = true;
    look.strokeColour = colorFrom(stroke);
  }
  return look;
}

}  // namespace

bool QZRichTextFormatLabel::init(std::string_view text, std::string_view fontName, int fontSize, Color color) {
  setDefaultFont(std::string(fontName));
  setDefaultFontSize(fontSize);
  setDefaultFontColor(color);
  setString(text);
  return true;
}

QZRichTextContent QZRichTextFormatLabel::defaultLook() const {
  return {"", getDefaultFont(), getDefaultFontColor(), getDefaultFontSize()};
}

std::vector<QZRichTextContent> QZRichTextFormatLabel::parse(std::string_view text) const {
  std::vector<QZRichTextContent> pieces;
  QZRichTextContent look = defaultLook();
  bool inStyle = false;
  const auto take = [&](size_t length) {
    look.text = text.substr(0, length);
    text.remove_prefix(look.text.size());
    if (look.text.empty()) return;
    pieces.push_back(look);
    look.lineBreaks = 0;
  };
  while (!text.empty()) {
    take(text.find('<'));
    const size_t end = text.find('>');
    if (end == text.npos) {
      take(text.npos);
      break;
    }
    const std::string_view tag = text.substr(1, end - 1);
    const int breaks = look.lineBreaks;
    if (tag == "br") {
      ++look.lineBreaks;
    } else if (tag.starts_with("style")) {
      look = styled(tag, defaultLook());
      look.lineBreaks = breaks;
      inStyle = true;
    } else if (inStyle && tag.starts_with('/')) {
      look = defaultLook();
      look.lineBreaks = breaks;
      inStyle = false;
    } else {
      take(text.find('<', 1));
      continue;
    }
    text.remove_prefix(end + 1);
  }
  return pieces;
}

void QZRichTextFormatLabel::setString(std::string_view text) {
  removeAllChildren();
  Point cursor;
  float width = 0, firstHeight = 0, height = 0;
  for (const QZRichTextContent& piece : parse(text)) {
    auto* label = QZStrokedLabelTTF::create(piece.text, piece.fontName, static_cast<float>(piece.fontSize), {},
                                            HorizontalAlignment::left);
    label->setColor(piece.colour);
    if (piece.hasStroke) label->enableStroke(piece.strokeColour);
    label->setAnchorPoint({0, .5f});
    if (piece.lineBreaks > 0) cursor = {0, cursor.y - height - kEmptyLine * static_cast<float>(piece.lineBreaks - 1)};
    label->setPosition(cursor);
    addChild(label);
    cursor.x += label->getContentSize().width;
    width = std::max(width, cursor.x);
    height = label->getContentSize().height;
    if (firstHeight == 0) firstHeight = height;
  }
  setContentSize({width, firstHeight - cursor.y});
  for (const auto& label : getChildren())
    label->setPositionY(label->getPositionY() + getContentSize().height - firstHeight / 2);
}
