#include "Classes/ui/texts/rich_text_format_label.h"

#include <algorithm>
#include <cstdlib>

namespace {

/// Returns the quoted value after this word in a tag, or an empty text.
std::string_view valueOf(std::string_view tag, std::string_view word) {
  const size_t at = tag.find(word), open = at == tag.npos ? at : tag.find('"', at);
  if (open == tag.npos) return {};
  tag.remove_prefix(open + 1);
  return tag.substr(0, tag.find('"'));
}

/// Parses a colour such as "235,0,23". Missing parts are 0.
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

}  // namespace

bool QZRichTextFormatLabel::init(std::string_view text, std::string_view fontName, int fontSize, Color color,
                                 float width) {
  setDefaultFont(std::string(fontName));
  setDefaultFontSize(fontSize);
  setDefaultFontColor(color);
  if (!TextPieces::init(Pieces{}, width)) return false;
  setString(text);
  return true;
}

QZRichTextContent QZRichTextFormatLabel::defaultLook() const {
  const auto size = static_cast<float>(getDefaultFontSize());
  return {.look = {.size = size, .color = getDefaultFontColor(), .font = getDefaultFont()}};
}

QZRichTextContent QZRichTextFormatLabel::styled(std::string_view tag) const {
  QZRichTextContent piece = defaultLook();
  if (const auto color = valueOf(tag, "color"); !color.empty()) piece.look.color = colorFrom(color);
  if (const auto font = valueOf(tag, "font"); !font.empty()) piece.look.font = font;
  constexpr int kLargest = 100;  // limits sizes from the server
  if (const auto size = valueOf(tag, "size"); !size.empty())
    piece.look.size = static_cast<float>(std::clamp(std::atoi(std::string(size).c_str()), 1, kLargest));
  if (const auto stroke = valueOf(tag, "stroke"); !stroke.empty()) piece.outline = colorFrom(stroke);
  return piece;
}

void QZRichTextFormatLabel::setString(std::string_view text) {
  Pieces pieces;
  QZRichTextContent piece = defaultLook();
  std::string breaks;
  bool inStyle = false;
  const auto take = [&](size_t length) {
    if (const auto words = text.substr(0, length); !words.empty()) {
      piece.text = std::exchange(breaks, {}).append(words);
      pieces.push_back(piece);
      text.remove_prefix(words.size());
    }
  };
  while (!text.empty()) {
    take(text.find('<'));
    const size_t end = text.find('>');
    if (end == text.npos) {
      take(text.npos);
      break;
    }
    const std::string_view tag = text.substr(1, end - 1);
    if (tag == "br") {
      breaks += '\n';
    } else if (tag.starts_with("style")) {
      piece = styled(tag);
      inStyle = true;
    } else if (inStyle && tag.starts_with('/')) {
      piece = defaultLook();
      inStyle = false;
    } else {
      take(text.find('<', 1));
      continue;
    }
    text.remove_prefix(end + 1);
  }
  setPieces(pieces);
}
