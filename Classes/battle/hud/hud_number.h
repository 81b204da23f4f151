#pragma once
#include "engine/text/bitmap_label.h"

/// Creates a number. Returns an empty node if the font is missing, so that the fight still works.
inline engine::BitmapLabel* createHudNumber(std::string_view text, std::string_view font) {
  auto* number = engine::BitmapLabel::create(text, font);
  return number ? number : engine::make<engine::BitmapLabel>();
}
