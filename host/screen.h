#pragma once
#include <memory>
#include <string>

#include "engine/core/geometry.h"
#include "engine/draw/gl/gl_device.h"
#include "engine/draw/image.h"
#include "host/stage_area.h"

struct SDL_Window;

namespace host {

/// The target that the game is drawn on: a window or an offscreen buffer. While there is none, the engine runs without
/// drawing.
class Screen {
 public:
  /// Returns null if there is no OpenGL ES 2, and logs the reason. Without a display the screen is hidden.
  static std::unique_ptr<Screen> open(const std::string& title, int width, int height);
  static std::unique_ptr<Screen> openHidden(int width, int height);
  ~Screen();

  /// Swaps the buffers, then adapts to the window's size if that has changed.
  void show();
  engine::Size getSize() const { return area_.getWindow(); }  ///< in pixels
  /// Converts a position in the window (0 to 1, y down) to stage points.
  engine::Point toStage(engine::Point part) const {
    return area_.toStage({part.x * getSize().width, part.y * getSize().height});
  }

  /// Returns the pixels drawn since the last `show`.
  engine::Image read();
  /// Turns drawing on or off. While it is off, there is nothing to `read`.
  void setWatched(bool watched) { device_.setWatched(watched); }

  /// Destroys the GL context, and creates a new one with all pictures and shaders. On phones this happens to a game
  /// that returns from the background.
  void loseContext();

 private:
  Screen() = default;
  bool start(const std::string& title, int width, int height, bool hidden);
  bool newContext();
  void measure();

  SDL_Window* window_ = nullptr;
  void* context_ = nullptr;
  engine::GlDevice device_;
  StageArea area_;
};

}  // namespace host
