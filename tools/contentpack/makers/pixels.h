#pragma once
#include "engine/draw/image.h"

namespace contentpack {

/// Returns the index of a pixel's first byte.
inline size_t offset(const engine::Image& image, int x, int y) {
  return (static_cast<size_t>(y) * static_cast<size_t>(image.width) + static_cast<size_t>(x)) * 4;
}

/// Draws a picture over another; `left` and `top` are the position of its upper left corner. With a `step` of 2, only
/// every second pixel is drawn, so that the picture has half the size.
void drawOver(const engine::Image& picture, engine::Image& on, int left, int top, int step = 1);

}  // namespace contentpack
