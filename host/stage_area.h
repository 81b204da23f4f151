#pragma once
#include <algorithm>
#include <cmath>

#include "engine/draw/gl/gl_device.h"
#include "engine/stage/director.h"

namespace host {

/// The area of the window that shows the stage: centred, as large as fits. It keeps the proportions of the first
/// window. If a later window has others, the rest stays black.
class StageArea {
 public:
  void fitInto(engine::Size window, engine::GlDevice& device) {
    window_ = window;
    const engine::Size stage = area_.size.width > 0 ? area_.size : window;
    area_.size = stage * std::min(window.width / stage.width, window.height / stage.height);
    area_.origin = {(window.width - area_.size.width) / 2, (window.height - area_.size.height) / 2};
    const auto pixels = [](float length) { return static_cast<int>(std::lround(length)); };
    device.setScreenArea(pixels(area_.minX()), pixels(area_.minY()), pixels(area_.size.width),
                         pixels(area_.size.height));
  }
  engine::Size getWindow() const { return window_; }  ///< in pixels
  /// Converts a pixel of the window, counted from its upper left corner, to stage points.
  engine::Point toStage(engine::Point pixel) const {
    const engine::Size points = engine::director().getWinSize();
    return {(pixel.x - area_.minX()) / area_.size.width * points.width,
            (window_.height - pixel.y - area_.minY()) / area_.size.height * points.height};
  }

 private:
  engine::Size window_;
  engine::Rect area_;  // in pixels, y up
};

}  // namespace host
