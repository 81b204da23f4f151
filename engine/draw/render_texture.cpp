/*
 * Lets code draw into a texture: on creation, on request and after a lost GL context. Each object
 * enters itself in a list that `restoreAll` walks, and `redraw` runs the stored callback with the
 * texture as the target, so it needs a successful `init` first.
 */
#include "engine/draw/render_texture.h"

#include <cmath>

#include "engine/draw/late_pictures.h"
#include "engine/stage/director.h"

namespace engine {
namespace {

std::vector<RenderTexture*>& living() {
  static auto* all = new std::vector<RenderTexture*>;
  return *all;
}

}  // namespace

RenderTexture::RenderTexture() { living().push_back(this); }
RenderTexture::~RenderTexture() { std::erase(living(), this); }

bool RenderTexture::init(Size points, Callback<Canvas&> drawing) {
  const Size pixels = points * director().getContentScaleFactor();
  // 33 points at a factor of 1.5 are 49.5 pixels, so the texture gets 50.
  const int width = static_cast<int>(std::ceil(pixels.width)), height = static_cast<int>(std::ceil(pixels.height));
  if (width <= 0 || height <= 0) return false;
  texture_ = Texture::createEmpty(width, height);
  drawing_ = drawing;
  redraw();
  return true;
}

void RenderTexture::redraw() {
  static Canvas betweenFrames;
  const Size size = texture_->getContentSize();
  Canvas* running = Canvas::current();
  // Within a frame, the running canvas is borrowed and only its target changes for a while. The
  // canvas kept here needs its own `begin` and `end`.
  Canvas& canvas = running ? *running : betweenFrames;
  if (!running) canvas.begin(size);
  canvas.pushTarget(texture_->getTarget(), size);
  canvas.clear({0, 0, 0, 0});
  drawing_(canvas);
  canvas.popTarget();
  if (!running) canvas.end();
}

void RenderTexture::restoreAll() {
  // render textures may draw any texture, so all must be loaded first
  if (!latePictures().areAllThere()) return director().runOnMain(restoreAll);
  // in the order of creation, since later ones may show earlier ones
  for (RenderTexture* picture : living()) picture->redraw();
}

}  // namespace engine
