/*
 * Converts text between UTF-8, UTF-16 and whole characters; the decoders put U+FFFD in place of
 * damaged input. UTF-8 is decoded only in `next`, which the loops call until the text or their
 * limit ends. UTF-16 goes through whole characters in both directions, and so reuses the UTF-8
 * decoder and encoder.
 */
#include "engine/text/utf8.h"

namespace engine {
namespace {

constexpr char32_t kDamaged = 0xfffd;

/// Decodes the character at `at`, and moves `at` behind it.
char32_t next(std::string_view text, size_t& at) {
  const auto first = static_cast<uint8_t>(text[at++]);
  if (first < 0x80) return first;
  const int more = first >= 0xf0 ? 3 : first >= 0xe0 ? 2 : 1;
  if (first < 0xc2 || first > 0xf4) return kDamaged;
  // Keeps the value bits of the first byte: E2 82 AC starts with 2, then grows to 0x82 and 0x20AC.
  char32_t character = first & (0x3f >> more);
  for (int i = 0; i < more; ++i) {
    const size_t place = at + static_cast<size_t>(i);
    // `at` is only one byte further here, so the next call resumes right behind the first byte and
    // a valid character there isn't lost.
    if (place >= text.size() || (text[place] & 0xc0) != 0x80) return kDamaged;
    character = character << 6 | (text[place] & 0x3f);
  }
  constexpr char32_t kMin[] = {0, 0x80, 0x800, 0x10000};
  // Rejects encodings longer than needed, values beyond Unicode, and surrogates (0xD800 to
  // 0xDFFF).
  if (character < kMin[more] || character > 0x10ffff || (character >> 11) == 0x1b) return kDamaged;
  at += static_cast<size_t>(more);
  return character;
}

}  // namespace

std::u32string toCharacters(std::string_view utf8) {
  std::u32string characters;
  characters.reserve(utf8.size());
  for (size_t at = 0; at < utf8.size();) characters += next(utf8, at);
  return characters;
}

std::string toUtf8(std::u32string_view characters) {
  std::string text;
  text.reserve(characters.size() * 3);
  const auto byte = [&](char32_t value) { text += static_cast<char>(value); };
  for (const char32_t c : characters) {
    if (c < 0x80) {
      byte(c);
    } else if (c < 0x800) {
      byte(0xc0 | c >> 6), byte(0x80 | (c & 0x3f));
    } else if (c < 0x10000) {
      byte(0xe0 | c >> 12), byte(0x80 | (c >> 6 & 0x3f)), byte(0x80 | (c & 0x3f));
    } else {
      byte(0xf0 | c >> 18), byte(0x80 | (c >> 12 & 0x3f)), byte(0x80 | (c >> 6 & 0x3f)), byte(0x80 | (c & 0x3f));
    }
  }
  return text;
}

std::string shortened(std::string_view utf8, size_t characters) {
  size_t at = 0;
  // Steps by whole characters, so that the cut never splits a valid one.
  for (size_t i = 0; i < characters && at < utf8.size(); ++i) next(utf8, at);
  return std::string(utf8.substr(0, at)) + (at < utf8.size() ? "…" : "");
}

std::u16string toUtf16(std::string_view utf8) {
  std::u16string units;
  units.reserve(utf8.size());
  for (const char32_t c : toCharacters(utf8)) {
    // 0xD7C0 is 0xD800 - (0x10000 >> 10): U+1F600 becomes D83D DE00.
    if (c >= 0x10000) units += static_cast<char16_t>(0xd7c0 + (c >> 10));
    units += static_cast<char16_t>(c < 0x10000 ? c : 0xdc00 | (c & 0x3ff));
  }
  return units;
}

std::string fromUtf16(std::u16string_view units) {
  std::u32string characters;
  for (size_t i = 0; i < units.size(); ++i) {
    char32_t c = units[i];
    // 0 is no second surrogate, so a first one at the end counts as unpaired.
    const char32_t second = i + 1 < units.size() ? units[i + 1] : 0;
    if (c >> 10 == 0x36 && second >> 10 == 0x37) {
      c = 0x10000 + ((c & 0x3ff) << 10 | (second & 0x3ff));
      ++i;
    }
    characters += c >> 11 == 0x1b ? kDamaged : c;
  }
  return toUtf8(characters);
}

}  // namespace engine
