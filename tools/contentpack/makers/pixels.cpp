/*
 * Blends one picture over another with straight alpha. The loop bounds skip what falls outside the
 * target, so a position may be negative.
 */
#include "tools/contentpack/makers/pixels.h"

#include <algorithm>

namespace contentpack {

void drawOver(const engine::Image& picture, engine::Image& on, int left, int top, int step) {
  for (int y = std::max(0, -top); y < std::min(picture.height / step, on.height - top); ++y)
    for (int x = std::max(0, -left); x < std::min(picture.width / step, on.width - left); ++x) {
      const uint8_t* over = &picture.pixels[offset(picture, x * step, y * step)];
      uint8_t* under = &on.pixels[offset(on, left + x, top + y)];
      const int rest = under[3] * (255 - over[3]) / 255, alpha = over[3] + rest;
      // Both pixels are transparent here, and the next line would divide by zero.
      if (alpha == 0) continue;
      for (int k = 0; k < 3; ++k) under[k] = static_cast<uint8_t>((over[k] * over[3] + under[k] * rest) / alpha);
      under[3] = static_cast<uint8_t>(alpha);
    }
}

}  // namespace contentpack
