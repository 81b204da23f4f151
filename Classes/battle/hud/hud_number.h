#pragma once
#include "engine/text/bitmap_label.h"

/// Without its font a fight goes on, and shows no numbers.
inline engine::BitmapLabel* createHudNumber(std::string_view text, std::string_view font) {
  auto* number = engine::BitmapLabel::create(text, font);
  return number ? number : engine::make<engine::BitmapLabel>();
}
