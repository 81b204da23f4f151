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

/// Where a text goes. A side of 0 is free: it becomes as long as the text needs. In a fixed width
/// lines wrap; in a fixed height only those lines show that have room.
struct TextBox {
  Size size;
  HorizontalAlignment horizontal = HorizontalAlignment::center;
  VerticalAlignment vertical = VerticalAlignment::top;
};

/// Where a character's pen stands, in picture pixels from the box's lower left corner.
struct PlacedCharacter {
  char32_t character;
  int x, y;
};

struct TextLayout {
  Size size;  // whole points where the box is free, so that a centred text lies on whole pixels
  std::vector<PlacedCharacter> characters;  // without blanks
};

TextLayout layOutText(std::string_view text, const Font& font, const TextBox& box);

/// A stretch of a text in a font of its own; or room for something else, as wide as a character.
struct TextRun {
  std::string_view text, fontName;
  float fontSize;
  float room = 0;  ///< in points, in place of a text
};
/// What of a run stands on one line.
struct RunPart {
  size_t run, line;
  std::string text;  ///< empty: the room
  float x;           ///< points from the line's beginning
};
/// Lines break as in one text, also inside of a run. Without a width only where the text has line ends. Of more than
/// `most` lines the last ends in "…"; 0 = all.
std::vector<RunPart> layOutRuns(const std::vector<TextRun>& runs, float width, size_t most = 0);

/// The size in points that a label of this text will have.
Size measureText(std::string_view text, std::string_view fontName, float fontSize, Size dimensions = {});

}  // namespace engine
