#pragma once
#include <string_view>

#include "tools/contentpack/art/brushes/drawing.h"

namespace art {

constexpr Color kMoonlight(0x4d61a8);

// The colours of all screens: parchment in gilded wood, brown ink.
constexpr Color kInk(0x502505), kShadow(0x2a1003);
constexpr Color kPaperLight(0xfff8e6), kPaper(0xf7e8c6), kPaperDark(0xdfc391);
constexpr Color kGoldLight(0xfff0ae), kGold(0xe8b548), kGoldDark(0x9c5f17);
constexpr Color kWoodLight(0xb9763c), kWood(0x86481f), kWoodDark(0x4d240e);

/// A colour with its shades.
struct Dye {
  const char* name;
  Color light, full, dark;
};
/// Returns the colour that the text names. Any other text gets a random one, but the same one each time.
const Dye& dyeFor(std::string_view text);

Material lettering(const Dye& dye);
inline constexpr Material kGoldLeaf{kGoldLight, kGoldDark, 1.2f, .6f};

}  // namespace art
