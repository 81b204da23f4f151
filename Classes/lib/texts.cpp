/*
 * Checks, replaces, shortens and measures UTF-8 texts. The checks work on bytes without decoding
 * characters, and measuring is left to the engine.
 */
#include "Classes/lib/texts.h"

#include "engine/text/text_layout.h"

bool qzIsUTF8StringInZhHan(std::string_view text) {
  const auto between = [&](size_t i, uint8_t low, uint8_t high) {
    const auto byte = static_cast<uint8_t>(text[i]);
    return byte >= low && byte <= high;
  };
  // The size check also keeps i + 2 within the text.
  if (text.empty() || text.size() % 3) return false;
  for (size_t i = 0; i < text.size(); i += 3)  // characters from U+4000 to U+9FFF have three bytes
    if (!between(i, 0xe4, 0xe9) || !between(i + 1, 0x80, 0xbf) || !between(i + 2, 0x80, 0xbf)) return false;
  return true;
}

void qzStringReplace(std::string& text, std::string_view from, std::string_view to) {
  // An empty pattern would be found at every position, and the loop would never end.
  if (from.empty()) return;
  for (size_t at = 0; (at = text.find(from, at)) != text.npos; at += to.size()) text.replace(at, from.size(), to);
}

std::string qzShortenText(std::string text, size_t signs) {
  // Bytes of the form 10xxxxxx continue a character, so counting the others counts characters. The
  // cut falls where one begins: "abc" with signs = 2 becomes "ab…".
  const auto beginsSign = [](char byte) { return (byte & 0xc0) != 0x80; };
  for (size_t i = 0, count = 0; i < text.size(); ++i)
    if (beginsSign(text[i]) && ++count > signs) return text.substr(0, i) + "…";
  return text;
}

std::string qzParagraph(std::string text, size_t signs) {
  text = qzShortenText(std::move(text), signs);
  for (char& c : text)
    if (c == '\n' || c == '\r') c = ' ';
  return text;
}

engine::Size qzCaculateLabelSize(std::string_view text, std::string_view font, float size, engine::Size limit) {
  return engine::measureText(text, font, size, limit);
}
