#pragma once
#include <string>
#include <string_view>

#include "engine/core/geometry.h"

/// Returns whether a text consists of at least one Chinese character, and nothing else: the rule for names.
bool qzIsUTF8StringInZhHan(std::string_view text);

/// Replaces every `from` by `to`. Inserted texts aren't searched again.
void qzStringReplace(std::string& text, std::string_view from, std::string_view to);

/// Shortens a text to this many characters, with "…" at its end. For texts from other players and the server.
std::string qzShortenText(std::string text, size_t signs);
/// Shortens a text and replaces its line breaks with spaces. For texts from other players.
std::string qzParagraph(std::string text, size_t signs);
/// Shortens the name of another player or guild.
inline std::string qzForeignName(std::string name) {
  constexpr size_t kLongestName = 20;
  return qzParagraph(std::move(name), kLongestName);
}

/// Returns the size in points of a label with this text. A side of 0 is unlimited; at a fixed width, the text wraps.
engine::Size qzCaculateLabelSize(std::string_view text, std::string_view font, float size, engine::Size limit = {});
