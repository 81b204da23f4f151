#include "engine/draw/render_texture.h"

#include <cmath>

#include "engine/stage/director.h"

namespace engine {

bool RenderTexture::init(Size points) {
  const Size pixels = points * director().getContentScaleFactor();
  const int width = static_cast<int>(std::ceil(pixels.width)), height = static_cast<int>(std::ceil(pixels.height));
  if (width <= 0 || height <= 0) return false;
  texture_ = Texture::createEmpty(width, height);
  return true;
}

void RenderTexture::draw(const std::function<void(Canvas&)>& drawing) {
  static Canvas betweenFrames;
  const Size size = texture_->getContentSize();
  Canvas* running = Canvas::current();
  Canvas& canvas = running ? *running : betweenFrames;
  if (!running) canvas.begin(size);
  canvas.pushTarget(texture_->getTarget(), size);
  drawing(canvas);
  canvas.popTarget();
  if (!running) canvas.end();
}

}  // namespace engine
