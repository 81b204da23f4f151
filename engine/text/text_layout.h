#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"

namespace engine {

class Font;

enum class HorizontalAlignment : uint8_t { left, center, right };
enum class VerticalAlignment : uint8_t { top, center, bottom };

/// The size and alignment of a text. A side of 0 grows with the text. With a width, lines wrap. With a height, only the
/// lines that fit are shown.
struct TextBox {
  Size size;
  HorizontalAlignment horizontal = HorizontalAlignment::center;
  VerticalAlignment vertical = VerticalAlignment::top;
};

/// The pen position of a character, in picture pixels from the lower left corner of the box.
struct PlacedCharacter {
  char32_t character;
  int x, y;
};

struct TextLayout {
  Size size;  // rounded up to whole points where a side is 0, so that centred texts stay sharp
  std::vector<PlacedCharacter> characters;  // without blanks
};

TextLayout layOutText(std::string_view text, const Font& font, const TextBox& box);

/// A part of a text with its own font, or an inline gap of the width `room`.
struct TextRun {
  std::string_view text, fontName;
  float fontSize;
  float room = 0;  ///< if not 0: a gap of this width in points, instead of a text
};
/// The part of a run that is on one line.
struct RunPart {
  size_t run, line;
  std::string text;  ///< empty for a gap
  float x;           ///< in points from the start of the line
};
/// Lays the runs out as one text; lines may also break inside a run. Without a width, lines end only at line ends in
/// the text. If there are more than `most` lines, the last one ends in "…"; 0: no limit.
std::vector<RunPart> layOutRuns(const std::vector<TextRun>& runs, float width, size_t most = 0);

/// Returns the size in points of a label with this text.
Size measureText(std::string_view text, std::string_view fontName, float fontSize, Size dimensions = {});

}  // namespace engine
