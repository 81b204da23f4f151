/*
 * Opens a visible or offscreen SDL window with an OpenGL ES 2 context, and makes its device the
 * one that the engine draws with. Both ways of opening share one start, which returns at the first
 * step that fails; the half-made screen is then destroyed. Each new context is announced to the
 * device before pictures and shaders are created again.
 */
#include "host/screen.h"

#include <SDL.h>

#include "engine/core/log.h"
#include "engine/draw/render_texture.h"
#include "engine/draw/shader.h"
#include "engine/stage/director.h"

namespace host {

std::unique_ptr<Screen> Screen::open(const std::string& title, int width, int height) {
  std::unique_ptr<Screen> screen(new Screen);
  return screen->start(title, width, height, false) ? std::move(screen) : nullptr;
}

std::unique_ptr<Screen> Screen::openHidden(int width, int height) {
  std::unique_ptr<Screen> screen(new Screen);
  return screen->start("", width, height, true) ? std::move(screen) : nullptr;
}

bool Screen::start(const std::string& title, int width, int height, bool hidden) {
  // SDL reads the hint when the video system starts, so it has to be set before.
  if (hidden) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  const auto fail = [] {
    engine::logError(std::string("no picture, the game runs on without: ") + SDL_GetError());
    return false;
  };
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return fail();
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
  // Never unloaded, nor is the video system: the drivers leak memory when they are unloaded.
  if (SDL_GL_LoadLibrary(nullptr) != 0) return fail();
  window_ = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                             SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  if (!window_ || !newContext()) return fail();
  const bool unseen = std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen";
  if (unseen && !hidden) engine::logInfo("no display: the game runs unseen");
  // An unseen screen has no display to wait for. On a visible one, swaps wait for the display's
  // refresh.
  SDL_GL_SetSwapInterval(unseen ? 0 : 1);
  measure();
  engine::Device::use(&device_);
  // Textures and shaders that were created before there was a screen.
  engine::Texture::restoreAll();
  engine::Shader::restoreAll();
  engine::RenderTexture::restoreAll();
  return true;
}

Screen::~Screen() {
  // After a failed start, another device may be in use, and the window or context may be null.
  if (&engine::Device::current() == &device_) engine::Device::use(nullptr);
  if (context_) SDL_GL_DeleteContext(context_);
  if (window_) SDL_DestroyWindow(window_);
}

bool Screen::newContext() {
  context_ = SDL_GL_CreateContext(window_);
  if (context_) device_.contextCreated();
  return context_ != nullptr;
}

void Screen::measure() {
  int width = 0, height = 0;
  // In pixels, which can be more than the window's own size: 960x640 may give 1920x1280 on a dense
  // display.
  SDL_GL_GetDrawableSize(window_, &width, &height);
  const engine::Size size{static_cast<float>(width), static_cast<float>(height)};
  if (size != getSize()) area_.fitInto(size, device_);
}

void Screen::show() {
  SDL_GL_SwapWindow(window_);
  measure();
}

engine::Image Screen::read() {
  const int width = static_cast<int>(getSize().width), height = static_cast<int>(getSize().height);
  return {width, height, device_.readPixels(0, width, height)};
}

void Screen::loseContext() {
  SDL_GL_DeleteContext(context_);
  // Without a new context, `context_` is null, so the destructor doesn't delete the old one again.
  if (newContext()) engine::director().screenRestored();
}

}  // namespace host
