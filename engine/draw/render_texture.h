#pragma once
#include <functional>

#include "engine/draw/canvas.h"
#include "engine/draw/texture.h"

namespace engine {

/// A picture that is drawn by code, at any time, also between frames, with nodes that need not be on
/// stage:
///   picture->draw([&](Canvas& canvas) { canvas.clear({0, 0, 0, 0}); node->visit(canvas); });
/// It stands upside down in its texture: who shows it flips it (Sprite::setFlipY). What was drawn is
/// gone when the screen was lost; its maker then draws it again.
class RenderTexture final : public Object {
 public:
  static RenderTexture* create(Size points) { return make<RenderTexture>(points); }
  bool init(Size points);

  void draw(const std::function<void(Canvas&)>& drawing);
  Texture* getTexture() const { return texture_; }

 private:
  Ref<Texture> texture_;
};

}  // namespace engine
