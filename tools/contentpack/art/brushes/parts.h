#pragma once
#include <string_view>

#include "tools/contentpack/art/brushes/palette.h"

namespace art {

// What the pictures are put together from, so that all look like one game.

/// A coloured, glossy body in a gold rim: buttons, tabs, medals.
void raised(Drawing& drawing, const Shape& shape, const Dye& dye, float rim = 1.6f);
/// A surface that lies a little deeper than what is around it: paper to write on, slots, bars.
void sunken(Drawing& drawing, const Shape& shape, Color colour, Color edge = kWood);
void gilded(Drawing& drawing, const Shape& shape);  ///< a piece of gold leaf

/// How wide a picture of this height must be for these words.
float captionWidth(std::string_view text, float height);
/// Words around a place, filling that height with their outline. High ones are written with a brush.
Shape caption(std::string_view text, Point centre, float height);
void write(Drawing& drawing, std::string_view text, Point centre, float height, const Material& material);
/// The same, but lower when the words would be wider than this.
void writeWithin(Drawing& drawing, std::string_view text, Point centre, Size room, const Material& material);

// For words: on buttons, on what can't be used now, for titles.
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
