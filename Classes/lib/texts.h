#pragma once
#include <string>
#include <string_view>

#include "engine/core/geometry.h"

/// Whether a text is made of Chinese characters only, and of one at least: names must be.
bool qzIsUTF8StringInZhHan(std::string_view text);

/// Every `from` in it becomes `to`; what has been put in is not searched again.
void qzStringReplace(std::string& text, std::string_view from, std::string_view to);

/// So many signs at most; "…" stands for the rest. For texts from outside: the longest that anybody reads.
std::string qzShortenText(std::string text, size_t signs);
/// The same in one paragraph, for what strangers say.
std::string qzParagraph(std::string text, size_t signs);
/// What they are called.
inline std::string qzForeignName(std::string name) {
  constexpr size_t kLongestName = 20;
  return qzParagraph(std::move(name), kLongestName);
}

/// In points, as a label shows the text. A side of 0 is free, a fixed width makes it wrap.
engine::Size qzCaculateLabelSize(std::string_view text, std::string_view font, float size, engine::Size limit = {});
