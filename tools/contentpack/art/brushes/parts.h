#pragma once
#include <string_view>

#include "tools/contentpack/art/brushes/palette.h"

namespace art {

// Common parts of pictures, so that all have the same style.

/// Draws a coloured, glossy body with a gold border: buttons, tabs, medals.
void raised(Drawing& drawing, const Shape& shape, const Dye& dye, float rim = 1.6f);
/// Draws a surface that is slightly lower than its surroundings: paper, slots, bars.
void sunken(Drawing& drawing, const Shape& shape, Color colour, Color edge = kWood);
void gilded(Drawing& drawing, const Shape& shape);  ///< a piece of gold leaf

/// Returns the width that a picture of this height needs for a text.
float captionWidth(std::string_view text, float height);
/// Returns the shape of a text around a centre, whose outline fills this height. Large texts use the brush font.
Shape caption(std::string_view text, Point centre, float height);
void write(Drawing& drawing, std::string_view text, Point centre, float height, const Material& material);
/// Draws a text, smaller if it would exceed the width.
void writeWithin(Drawing& drawing, std::string_view text, Point centre, Size room, const Material& material);

// Materials of texts: on buttons, on disabled buttons, and for titles.
inline constexpr Material kButtonWords{
    .top = 0xffffff, .bottom = 0xffe9b0, .outline = 0x4a2008, .outlineWidth = 1.1f, .shadow = .45f};
inline constexpr Material kDullWords{
    .top = 0xe8cf9e, .bottom = 0xc9a468, .outline = 0x4a2a12, .outlineWidth = 1, .shadow = .3f};
inline constexpr Material kTitleWords{.top = 0xfffbd6,
                                      .bottom = 0xf6a41c,
                                      .bevel = 1.2f,
                                      .light = .5f,
                                      .outline = 0x5e1a08,
                                      .outlineWidth = 1.5f,
                                      .shadow = .6f};

}  // namespace art
