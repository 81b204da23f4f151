#pragma once
#include <memory>
#include <string>

#include "engine/core/geometry.h"
#include "engine/draw/gl/gl_device.h"
#include "engine/draw/image.h"
#include "host/stage_area.h"

struct SDL_Window;

namespace host {

/// What the game is drawn on: a window, or pixels that nobody sees. While it is open the engine
/// draws on it; without one the engine runs on and draws nothing.
class Screen {
 public:
  /// Null when there is no OpenGL ES 2; the log says why. Without a display it is a hidden one.
  static std::unique_ptr<Screen> open(const std::string& title, int width, int height);
  static std::unique_ptr<Screen> openHidden(int width, int height);
  ~Screen();

  /// Brings what was drawn before people's eyes, then takes up the window's new size if it has one.
  void show();
  engine::Size getSize() const { return area_.getWindow(); }  ///< in pixels
  /// The place on the stage that lies at this part of the window (0 to 1, y down).
  engine::Point toStage(engine::Point part) const {
    return area_.toStage({part.x * getSize().width, part.y * getSize().height});
  }

  /// What has been drawn since the last `show`.
  engine::Image read();
  /// While nobody watches, drawing costs nothing and leaves nothing to read.
  void setWatched(bool watched) { device_.setWatched(watched); }

  /// Throws all pictures and shaders away and brings them back, as a phone does to a game that
  /// returns from the background.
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
